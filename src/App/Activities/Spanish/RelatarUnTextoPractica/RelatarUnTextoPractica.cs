namespace NV.Activities.RelatarUnTextoPractica;

/// <summary>What happens in a story first, next and last, among things that don't happen in it.</summary>
public class RelatarUnTextoPractica : DatasetScript<RelatarUnTextoPracticaQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "LUT/TotalQuestions";

    /// <summary>The story that the present question is about; "" if there is none of its number.</summary>
    public string StoryOf(string[] texts)
    {
        var number = _gameplayFSM.Get<int>("LUT/BookNumber");
        if (texts.ElementAtOrDefault(number - 1) is { } story) return story;
        PassOver.Because($"there is no story of the 'BookNumber' {number}, only 1 to {texts.Length}");
        return "";
    }

    /// <summary>Whether a field may be empty: some stories have but two parts.</summary>
    protected override bool MayLack(string field) => field == nameof(RelatarUnTextoPracticaQuestionData.Target3);
}

public class RelatarUnTextoPracticaQuestionData
{
    [Variable("LUT/DatasetOptions")] public string DatasetType = "";
    [Variable("LUT/SkillName")] public string SkillName = "";
    [Variable("LUT/BookNumber", IsNumber = true)] public string BookNumber = "";
    [Variable("LUT/Question")] public string Question = "";
    [Variable("LUT/Target1")] public string Target1 = "";
    [Variable("LUT/Target2")] public string Target2 = "";
    [Variable("LUT/Target3")] public string Target3 = "";
    [Variable("LUT/Distractor1")] public string Distractor1 = "";
    [Variable("LUT/Distractor2")] public string Distractor2 = "";
}
