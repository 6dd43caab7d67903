using NV.Activities;

/// <summary>Sounds, each with a picture whose word has it and two whose words don't.</summary>
public class MakingMusic : DatasetScript<MakingMusic.MakingMusicData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    public void QuestionSetUp(int queNumber) => SetupQuestion(queNumber);

    protected override bool MayLack(string field) => field is nameof(MakingMusicData.QuestionNumber) or nameof(MakingMusicData.Words);

    public class MakingMusicData
    {
        public string QuestionNumber = "", Words = "";
        [Variable("targetLetters", OfAll = true)] public string TargetSounds = "";
        [Variable("skillNames", OfAll = true)] public string SkillName = "";

        /// <summary>What the pictures show, for those who can't see them.</summary>
        [Variable("CorrectsAltText", OfAll = true)] public string CorrectsAltText = "";
        [Variable("distractor1AltText")] public string Distractor1AltText = "";
        [Variable("distractor2AltText")] public string Distractor2AltText = "";
    }
}
