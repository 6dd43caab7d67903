namespace NV.Activities.GramaticaPractica;

/// <summary>Words of which one is right, in a sentence or for a picture.</summary>
public class GramaticaPractica : DatasetScript<GramaticaPracticaQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "totalQuestions";

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set("useDistractor2", Array.Exists(_datasetData, question => question.Distractor2 != ""));
        _gameplayFSM.Set("usePromptText", Array.Exists(_datasetData, question => question.Prompt != null));
    }

    /// <summary>Where the others have a sentence, nobody knows what a word without one is chosen for.</summary>
    protected override void Carry(GramaticaPracticaQuestionData question, int questionNumber)
    {
        LacksText |= string.IsNullOrEmpty(question.Prompt) && _gameplayFSM.Get<bool>("usePromptText");
        base.Carry(question, questionNumber);
    }

    protected override bool MayLack(string field) => field == nameof(GramaticaPracticaQuestionData.Distractor2);
}

public class GramaticaPracticaQuestionData
{
    public int QuestionNumber;
    [Variable("skillName")] public string SkillName = "";
    [Variable("gameMode", OfFirst = true)] public string Game = "";

    /// <summary>What the word is chosen for.</summary>
    [Variable("prompt")] public string? Prompt;
    [Variable("target")] public string Target = "";
    [Variable("distractor1")] public string Distractor1 = "";
    [Variable("distractor2")] public string Distractor2 = "";
}
