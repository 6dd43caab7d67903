using NV.Activities.WordWarehouse;

namespace NV.Baker.English;

static class WordWarehouseScene
{
    /// <summary>The child sends each parcel to the shelf with the meaning of its word.</summary>
    [Recipe("2-4", Trains.Vocabulary)]
    static Activity WordWarehouse() => Stage.Activity<WordWarehouse>(skills: "Vocabulary", questions: Questions(), play: s =>
    {
        var (picture, word) = (new Sketch(), s.Text(q => q.TargetText));
        var parcel = picture.Thing("parcel", right: Motions.Becomes("parcel-open"));
        picture["fork"].RisesWith(parcel);
        return Stage.Play(Rounds.OverAll(s), picture.Mascot, Boards.Phrases(3, 366, 98, hasLines: true, between: 59).At(909, 352).Spoken()
            .Bring(parcel, to: () => Dragging.GapOnLine(126, 92, 0).Beside(-270, 3))
            .Ask(s, picture.Mascot.Asks("What does … mean?", BubbleAt.Above, 250), "What does this word mean?",
                es: "¿Qué significa esta palabra?", "Vocabulary", word, right: s.Text(q => q.TargetDefinition),
                s.Text(q => q.Distractor1Definition), s.Text(q => q.Distractor2Definition))
            .In(picture, parcel.Of(word))
            .Explained(picture.Mascot, word, Words().Select(known => (known.Text, known.Sentence))));
    });

    static Questionnaire Questions() => Questionnaire.OfDatasets(Datasets().Select(dataset => dataset.Select(word =>
        new WordWarehouseQuestionData
        {
            TargetText = word.Text, TargetDefinition = word.Meaning, Distractor1Definition = word.WrongMeanings[0],
            Distractor2Definition = word.WrongMeanings[1],
        }).ToArray()), first: 0).With(Words().Select(word => word.Sentence));

    /// <summary>Two datasets for each grade, of words with the shortest meanings: these stand on two lines of the rack.</summary>
    static IEnumerable<VocabularyWord[]> Datasets()
    {
        const int LongestWord = 9, Each = 8;
        return VocabularyWord.English.Where(word => word.Grade is "2" or "3" or "4" && word.Text.Length <= LongestWord)
            .GroupBy(word => word.Grade).SelectMany(grade => grade
                .OrderBy(word => word.WrongMeanings.Append(word.Meaning).Max(meaning => meaning.Length)).Take(2 * Each).InChanceOrder()
                .Chunk(Each));
    }

    static IEnumerable<VocabularyWord> Words() => Datasets().SelectMany(dataset => dataset);
}
