using Script = NV.Activities.ReadAlongComprehension.ReadAlongComprehension;

namespace NV.Baker.English;

static class ReadAlongComprehensionScene
{
    const string Skill = "Reading comprehension";

    /// <summary>The child hears a piece of a book, and the puppet that knows the missing word throws up its arms.</summary>
    [Recipe("K-1", Trains.Texts)]
    static Activity ReadAlongComprehension() => Stage.Activity<Script>(skills: Skill, questions: Questions(), play: s =>
    {
        var (picture, play) = (new Sketch(), s._gameplayFSM);
        var (mascot, sentence) = (picture.Mascot, picture.Mascot.Tells(130, most: 550));
        var (gapped, right, whole) = (play.Text("gappedText"), s.Text(q => q.Answer), play.Text("Whole"));
        var again = Controls.RoundButton("speaker", Colors.Blue, 60).Reads("Hear the story again").At(1010, 476);
        var exercise = picture.DifferentAnswers("answer", Motions.Turns("happy"), Duck).Spoken().Ask(Rounds.OverAll(s), sentence,
            "Which puppet knows the missing word?", es: "¿Qué títere sabe la palabra que falta?", play.Text("skillName"), gapped,
            right: right, s.Text(q => q.Distractor1), s.Text(q => q.Distractor2)).In([.. picture.Layers, again]).Fills(sentence, right);
        exercise.Skills = [play.Text("skillName"), Skill];
        exercise.Recalls(play, s.Text(q => q.StoryText)).AfterHearing(mascot, sentence._bubble!, "Listen!", s.Text(q => q.StoryText),
            again, new Hide(sentence._gap));
        exercise.BeforeShow(new Show(sentence._gap));
        exercise.AfterTell(Call(sentence, t => t.With(right), whole), Call(mascot, m => m.Say(whole)));
        return Stage.Play(Rounds.OverAll(s) with { AreMixed = false }, mascot, exercise);
    });

    /// <summary>Ducks behind the ledge, and comes up again.</summary>
    static IEnumerable<ClipKeys> Duck(Moving puppet)
    {
        var low = new Vector3(1.04f, 0.72f, 1);
        return [new ScaleKeys(puppet.Stand, (0, Vector3.One), (0.2f, low), (0.8f, low), (1, Vector3.One))];
    }

    static Questionnaire Questions()
    {
        var sentences = Table.Beside("questions").Select(row => (Text: row["Question"], Word: row["Answer"])).ToList();
        return Questionnaire.Beside<Script.ReadAlongComprehensionQuestionData>(0).With(sentences
            .SelectMany(sentence => new[] { "…", sentence.Word }.Select(word =>
                sentence.Text.Replace("____", word, StringComparison.Ordinal))));
    }
}
