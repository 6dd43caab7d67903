using NV.Activities.VocabularioDeLecturaIntroduccionG2;

namespace NV.Baker.Spanish;

static class VocabularioDeLecturaIntroduccionG2Scene
{
    /// <summary>
    /// A word stands up out of a book with its picture and its syllables. The child hears what it means, and finds its sentence.
    /// </summary>
    [Recipe("1-2", Trains.Vocabulary)]
    static Activity VocabularioDeLecturaIntroduccionG2() =>
        Stage.Activity<VocabularioDeLecturaIntroduccionG2>(questions: Questions(), skills: StoryWords.Skill, play: s =>
    {
        var (picture, syllables) = (new Sketch(), s._gameplayFSM.Text("Syllables"));
        var (word, meaning) = (picture.Thing("word", Shows.Picture), Prompts.Written(985, 170, 230, 196, 30));
        var sentences = Boards.Papers(isDrawn: true, Shows.Word, [(400, 470, 336, 200), (872, 470, 336, 200)]);
        Layer known = word.Of(s.Text(q => q.TargetWord)), inParts = word.Also("", syllables, isSilent: true);
        var exercise = sentences.Spoken().Ask(s, meaning, "Where does the word belong?", es: "¿Dónde va la palabra?", StoryWords.Skill,
                s.Text(q => q.TargetWordExplanation), right: s.Text(q => q.ClozeSentence1Target), s.Text(q => q.Clozesentence2Distractor))
            .In([.. picture.Layers, Paper.Card(262, 220, 32).At(985, 170), known, inParts,
                picture.Mascot.Asks("¿Dónde va?", BubbleAt.Above, 236, above: 84).Of("")]);
        picture.Mascot.With(word);
        exercise.AfterTell(Call(sentences, b => b.Fill(s.Text(q => q.ClozeSentenceWord))));
        exercise.Before =
        [
            [new Hide(sentences.Object, meaning.Object), new Join(s.Texts(q => q.TargetWordSyllables), syllables, "·"),
                known.Show!, inParts.Show!],
            [Call(word, w => w.Say())],
        ];
        exercise.BeforeShow(new Show(sentences.Object, meaning.Object));
        return Stage.Play(s, picture.Mascot, exercise);
    });

    /// <summary>The second sentence belongs to another word with the same article: a different one would tell which is right.</summary>
    static Questionnaire Questions() => Questionnaire.OfDatasets(StoryWords.All.Select((word, i) =>
        new VocabularioDeLecturaIntroduccionG2QuestionData
        {
            TargetWord = word.Row["word"], TargetWordSyllables = word.Syllables, TargetWordExplanation = word.Row["meaning"],
            ClozeSentenceWord = word.Row["word"],
            ClozeSentence1Target = StoryWords.Gapped(word.Row),
            Clozesentence2Distractor = StoryWords.Gapped(StoryWords.All.Concat(StoryWords.All).Skip(i + 1)
                .First(other => other.Row["article"] == word.Row["article"]).Row),
        }).Chunk(StoryWords.Each)).With(StoryWords.All.Select(word => StoryWords.Gapped(word.Row).Replace("…", word.Row["word"])));
}
