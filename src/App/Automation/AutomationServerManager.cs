namespace NVEAutomation;

/// <summary>Jobs that play activities by order of a server. None runs here yet.</summary>
public static class AutomationServerManager
{
    public static string JobId => "";
    public static bool ShouldHandleSequence => false;

    public static void QueueNextActivity() { }
}
