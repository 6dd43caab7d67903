namespace NV.Network.Cloud.DTO.AutomationInstructions;

public class SimpleAutomationInstructions
{
    public AutomatedActivity[] activities = [];
}

/// <summary>An activity by its name, with its datasets in order, and how it is answered.</summary>
public class AutomatedActivity
{
    public string activityName = "", activityMode = "";
    public int[] dataSets = [];
}

public class StudentSequencingInstructions
{
    public string studentId = "", studentPw = "";

    /// <summary>How many answers in a row are right, and how many are wrong after them. Then it begins anew.</summary>
    public int correctAnswers, incorrectAnswers;
    public int sessionCount, sessionMinutes;
    public string siteCode = "";
}
