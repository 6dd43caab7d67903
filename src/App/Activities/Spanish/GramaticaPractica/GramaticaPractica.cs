namespace NV.Activities.GramaticaPractica;

/// <summary>Words of which one is right, in a sentence, for a picture, or by itself.</summary>
public class GramaticaPractica : DatasetScript<GramaticaPracticaQuestionData>
{
    /// <summary>The words that the scene has pictures for.</summary>
    internal string[] _pictured = [];

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "totalQuestions";

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _gameplayFSM.Set("useDistractor2", Array.Exists(_datasetData, question => question.Distractor2 != ""));
        _gameplayFSM.Set("usePromptText", Array.Exists(_datasetData, question => question.Prompt != null));
    }

    /// <summary>Hands the question on. "Kind" is 0 where a picture asks, 1 for a prompt, and 2 where only the words are there.</summary>
    protected override void Carry(GramaticaPracticaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set("Kind", !string.IsNullOrEmpty(question.Prompt) ? 1 : question.Target.IsAmong(_pictured) ? 0 : 2);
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
