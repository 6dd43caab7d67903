using System.Reflection;
using NV.Activities;

/// <summary>Sounds, each with a picture whose word has it and two whose words don't.</summary>
public class MakingMusic : DatasetScript<MakingMusic.MakingMusicData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set<string[]>("targetLetters", [.. _datasetData.Select(question => question.TargetSounds)]);
        _gameplayFSM.Set<string[]>("skillNames", [.. _datasetData.Select(question => question.SkillName)]);
        _gameplayFSM.Set<string[]>("CorrectsAltText", [.. _datasetData.Select(question => question.CorrectsAltText)]);
    }

    public void QuestionSetUp(int queNumber) => SetupQuestion(queNumber);

    protected override void Carry(MakingMusicData question, int questionNumber)
    {
        _gameplayFSM.Set("distractor1AltText", question.Distractor1AltText);
        _gameplayFSM.Set("distractor2AltText", question.Distractor2AltText);
    }

    protected override bool MayLack(string field) => field is nameof(MakingMusicData.QuestionNumber) or nameof(MakingMusicData.Words);

    public class MakingMusicData
    {
        public string QuestionNumber = "", TargetSounds = "", SkillName = "", Words = "";

        /// <summary>What the pictures show.</summary>
        public string CorrectsAltText = "", Distractor1AltText = "", Distractor2AltText = "";
    }
}
