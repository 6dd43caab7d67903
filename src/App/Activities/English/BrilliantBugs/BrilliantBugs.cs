namespace NV.Activities.BrilliantBugs;

/// <summary>Words and the sentences that they belong in, each at the same place of its list.</summary>
public class BrilliantBugs : DatasetScript<BrilliantBugs.BrilliantBugsData>
{
    protected internal override int FirstQuestion => 0;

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
