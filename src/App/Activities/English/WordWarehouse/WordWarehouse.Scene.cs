using NV.Activities.WordWarehouse;

namespace NV.Baker.English;

static class WordWarehouseScene
{
    /// <summary>The child sends each parcel to the shelf with the meaning of its word.</summary>
    [Recipe]
    static Activity WordWarehouse() => Stage.Activity<WordWarehouse>(skills: "Vocabulary", questions: Questions(), play: s =>
    {
        s._gameplayFSM.Text("Text1");
        s._gameplayFSM.Text("Text2");
        var (picture, word) = (new Sketch(), s.Text(q => q.TargetText));
        var parcel = picture.Thing("parcel", right: Stage.Becomes("parcel-open"));
        picture["fork"].RisesWith(parcel);
        return Stage.Play(Rounds.OverAll(s), picture.Mascot, Stage.Phrases(3, 366, 98, hasLines: true, between: 59).At(909, 352)
            .Bring(parcel, to: () => Stage.GapOnLine(126, 92, 0).Beside(-270, 3))
            .Ask(s, picture.Mascot.Asks("What does it mean?", BubbleAt.Above, 250), "What does this word mean?",
                es: "¿Qué significa esta palabra?", "Vocabulary", word, right: s.Text(q => q.TargetDefinition),
                s.Text(q => q.Distractor1Definition), s.Text(q => q.Distractor2Definition))
            .In(picture, parcel.Of(word)));
    });

    static Questionnaire Questions() => Questionnaire.Of(Table.Of("en-vocabulary").Select(row => new WordWarehouseQuestionData
    {
        TargetText = row["word"], TargetDefinition = row["meaning"], Distractor1Definition = row["wrong_meaning_1"],
        Distractor2Definition = row["wrong_meaning_2"],
    }).Take(24), each: 6, first: 0);
}
