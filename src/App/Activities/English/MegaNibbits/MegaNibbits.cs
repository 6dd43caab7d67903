using NV.Activities;

public class MegaNibbits : SyllableDecoder<MegaNibbits.megaNibbitsData>
{
    protected internal override string? CountVariable => null;

    protected override Question ToQuestion(megaNibbitsData record) => new()
    {
        Text = record.TargetWord, Syllables = GetSyllables(record.Syllables),
        Commercial = record.Commercial.ToLowerInvariant() is "" or "null" ? "" : "commercial" + record.Commercial,
    };

    protected override string SkillOf(megaNibbitsData record) => record.SkillName;

    protected override void Tell(Syllable syllable) => _gameplayFSM.Set("CurrentSilent", syllable.Silent);

    protected override bool MayLack(string field) => field == nameof(megaNibbitsData.Commercial);

#pragma warning disable CS8981 // content knows it by this name
    public class megaNibbitsData
#pragma warning restore CS8981
    {
        public int QuestionNumber;
        public string[] TargetWords = [];
        public string TargetWord = "", SkillName = "", Distractor1 = "", Distractor2 = "";
        public string Syllables = "";

        /// <summary>The name of the advertisement that is shown with the question; empty or "null" for none.</summary>
        public string Commercial = "";
    }
}
