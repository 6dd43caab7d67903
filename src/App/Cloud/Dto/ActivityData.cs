using NV.Network.Cloud.Session;
using NVEAutomation;

namespace NV.Cloud.DTO;

/// <summary>The sequencer's answer. Taking it in makes the assigned activity the current one.</summary>
public class ActivityData : IAfterDeserialize
{
    public ActivityInfo selectedContent = new();
    public ActivityDiagnosticData diagnosticData = new();
    public TestSection? testSection;

    public void AfterDeserialize() => SessionData.Instance.TestSection = testSection;
}

public class ActivityInfo : IAfterDeserialize
{
    /// <summary>The activity's name, as the sequencer has it.</summary>
    public string activity = "";
    public int dataSetNum, timesPlayed;
    public ActivitySpecificData[] activitySpecificDatas = [];

    public Dictionary<string, string> ActivitySpecificData { get; private set; } = [];

    public void AfterDeserialize()
    {
        var session = SessionData.Instance;
        session.SetActivity(activity);
        session.SetDataset(dataSetNum);
        session.TimesThrough = timesPlayed;
        foreach (var data in activitySpecificDatas) ActivitySpecificData[data.name] = data.value;
        session.ActivitySpecificData = ActivitySpecificData;
        session.ActivitySaveData = [];
        session.TestSectionInstance = null;
        Outbox.Instance.KnowProgress();
        if (ActivitySpecificData.TryGetValue("TestMode", out var mode)) ChooseAnswers(mode.ToLowerInvariant());
    }

    /// <summary>How the auto-player is to answer.</summary>
    static void ChooseAnswers(string mode)
    {
        var choice = mode switch { "incorrectonly" => AutomationManager.Mode.IncorrectOnly, "correctonly" =>
            AutomationManager.Mode.CorrectOnly, _ => AutomationManager.Mode.Random };
        Log.Info("Setting TestMode: " + choice);
        if (AutomationManager.Instance is { } player) player.Options.InitialChoiceMode = choice;
    }
}

public class ActivitySpecificData
{
    public string name = "", value = "";
}

public class ActivityDiagnosticData : IAfterDeserialize
{
    public ExpectedSkill[] expectedSkillsToBeScored = [];

    /// <summary>Whether the activity comes from a teacher's playlist.</summary>
    public bool isPlayListContent;

    public void AfterDeserialize()
    {
        SessionData.Instance.ExpectedSkills = expectedSkillsToBeScored;
        SessionData.Instance.UpdateActivitySource(isPlayListContent);
    }
}

public enum SkillType { Percentage, Mastery, MasteryScoresWithResponseData }

public class ExpectedSkill : IAfterDeserialize
{
    public string skillId = "", skillType = "";

    public SkillType Type { get; private set; }

    public void AfterDeserialize() => Type = skillType.ToEnum<SkillType>();
}

/// <summary>One value that an activity keeps for the student.</summary>
public class ActivitySavedData
{
    public string Key = "", Value = "";
}
