using NV.Activities.VocabularioDeLecturaPracticaG2;

namespace NV.Baker.Spanish;

static class VocabularioDeLecturaPracticaG2Scene
{
    /// <summary>The child lends each guest of the bus the book with the word that its sentence lacks.</summary>
    [Recipe("1-2", Trains.Vocabulary)]
    static Activity VocabularioDeLecturaPracticaG2() => Stage.Activity<VocabularioDeLecturaPracticaG2>(questions: Questions(), play: s =>
    {
        var (picture, word) = (new Sketch(), s.Text(q => q.TargetWordText));
        var words = s._gameplayFSM.Declare<string[]>("Words", []);
        var guests = new Guests { _waiting = picture["guest"], _glad = picture["thanks"] };
        guests._waiting.Add(guests);
        var answers = picture.Answers("answer").Spoken().GoTo(picture.PlaceOn("guest", 982, 366), triesAll: true);
        var sentence = Cast.Mascot().At(788, 152).Tells(130, BubbleAt.Left, 430);
        var meaning = Prompts.Shown(480, 140, 32);
        meaning.Object.At(432, 342);
        var lends = answers.Ask(s, sentence, "Which book is it?", es: "¿Qué libro es?", s.Text(q => q.SkillName),
                s.Text(q => q.ContextSentencefromintro), right: word, among: words, Call(s, s => s.AllTexts("TargetWordText"), words),
                Call(guests, g => g.Come()))
            .In([.. picture.Layers, new(guests.Object, Tell: Call(guests, g => g.Thank())), meaning]).Fills(sentence, word);
        lends.BeforeShow(new Hide(meaning.Object));
        lends.AfterHelps(Call(picture.Mascot, m => m.Say(s.Text(q => q.AccompanyingText)))); // what the word means
        lends.Remark = [new Show(meaning.Object), Call(meaning, m => m.Tell(s.Text(q => q.AccompanyingText))), new Delay(1)];
        lends.CanSkipRemark = true;
        return Stage.Play(s, picture.Mascot, lends);
    }).SharingWords();

    static Questionnaire Questions() => Questionnaire.Of(StoryWords.All.Select(word => new VocabularioDeLecturaPracticaG2QuestionData
    {
        SkillName = StoryWords.Skill, AccompanyingText = word.Row["meaning"], TargetWordText = word.Row["word"],
        ContextSentencefromintro = StoryWords.Gapped(word.Row),
    }), StoryWords.Each);
}
