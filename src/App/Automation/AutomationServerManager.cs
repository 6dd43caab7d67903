namespace NVEAutomation;

public enum AutomationUpdateState { Failed, Complete, Update, Error, SessionCompleted }

/// <summary>Unknown stands for any type where one is asked for.</summary>
public enum AutomationJobType { Unknown, SimpleAutomation, StudentSequenceAutomation }

/// <summary>Jobs that play activities by order of a server. None runs here yet.</summary>
public static class AutomationServerManager
{
    public static string JobId => "";
    public static bool ShouldHandleSequence => false;

    public static bool IsAutomationJobExecuting(AutomationJobType jobType) => false;
    public static void QueueNextActivity() { }
    public static bool IsNextAnswerCorrect() => true;
}
