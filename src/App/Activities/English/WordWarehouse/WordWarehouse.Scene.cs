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

    static Questionnaire Questions() => Questionnaire.OfDatasets(Datasets().Select(dataset => dataset.Select((word, i) =>
    {
        var wrong = Wrong(word, i, dataset);
        return new WordWarehouseQuestionData
        {
            TargetText = word.Text, TargetDefinition = word.Meaning, Distractor1Definition = wrong[0], Distractor2Definition = wrong[1],
        };
    }).ToArray()), first: 0).With(Words().Select(word => word.Sentence));

    /// <summary>
    /// What a word doesn't mean: by turns of any length, longer than the right meaning, and shorter, so that nobody can tell that by its
    /// length.
    /// </summary>
    static string[] Wrong(VocabularyWord word, int number, VocabularyWord[] dataset)
    {
        var all = word.WrongMeanings.Concat(dataset.Where(other => other != word && other.Part == word.Part && !word.IsLike(other))
            .Select(other => other.Meaning)).ToList();
        string[] wrong = (number % 3) switch
        {
            1 => [.. all.Where(meaning => meaning.Length > word.Meaning.Length).Take(2)],
            2 => [.. all.Where(meaning => meaning.Length < word.Meaning.Length).Take(2)],
            _ => [],
        };
        return wrong.Length == 2 ? wrong : word.WrongMeanings;
    }

    /// <summary>
    /// Two datasets for each grade, and for each addition to it, of words with the shortest meanings: these stand on two lines of the rack.
    /// </summary>
    static IEnumerable<VocabularyWord[]> Datasets()
    {
        const int LongestWord = 9, Each = 8;
        return VocabularyWord.English.Where(word => word.Grade is "2" or "3" or "4" && word.Text.Length <= LongestWord)
            .GroupBy(word => (word.Addition, word.Grade)).SelectMany(grade => grade
                .OrderBy(word => word.WrongMeanings.Append(word.Meaning).Max(meaning => meaning.Length)).Take(2 * Each).InChanceOrder()
                .Chunk(Each)).Where(set => set.Length == Each);
    }

    static IEnumerable<VocabularyWord> Words() => Datasets().SelectMany(dataset => dataset);
}
