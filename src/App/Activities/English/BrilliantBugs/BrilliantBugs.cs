namespace NV.Activities.BrilliantBugs;

/// <summary>Words and the sentences that they belong in, each at the same place of its list.</summary>
public class BrilliantBugs : DatasetScript<BrilliantBugs.BrilliantBugsData>
{
    protected internal override int FirstQuestion => 0;

    /// <summary>What can be offered beside the word of a sentence. Where the dataset has too few words, those of others follow.</summary>
    public string[] WordsNotIn(string sentence)
    {
        const int Least = 2;
        string[] own = Others(_datasetData);
        return own.Distinct().Count() >= Least ? own
            : [.. own, .. JSONHelper.DatasetsIn(_json.Text).SelectMany(dataset => Others(Read(dataset)))];

        string[] Others(IEnumerable<BrilliantBugsData> questions) =>
            [.. questions.Select(question => question.TargetWord).Where(word => sentence.PlaceOf(word) == null)];
    }

    public class BrilliantBugsData : IChecksItself
    {
        public int QuestionNumber;
        [Variable("Skills", OfAll = true)] public string SkillName = "";
        [Variable("Words", OfAll = true)] public string TargetWord = "";
        [Variable("Sentences", OfAll = true)] public string TargetSentence = "";

        string? IChecksItself.Fault => TargetSentence.PlaceOf(TargetWord) != null ? null
            : $"'{TargetWord}' isn't in '{TargetSentence}'.";
    }
}
