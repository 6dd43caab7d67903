namespace NV.Logging;

/// <summary>Collects lines for the remote log and sends them in batches.</summary>
public class LogHandler : Component
{
    public static void ForceLog(LogEntry entry) { }
    public static List<LogEntry> GetAutomationLogs() => [];
}
