namespace NV.Logging;

/// <summary>A line of the remote log. The sender fills in what it has to say; the logger adds where and when.</summary>
public class LogEntry
{
    public string DeviceId = "", SessionId = "", Platform = "", Product = "", Version = "", Activity = "", Grade = "", VariantName = "",
        Dataset = "", TimeStamp = "", Severity = "", Message = "", Username = "", SiteCode = "", Stack = "", Server = "", MediaVersion = "",
        MediaServer = "", OrganizationIds = "", SupportLanguage = "", ActivitySource = "", Source = "";
}

public class DeviceDetails : LogEntry
{
    public int Ram;
    public string CpuModel = "";
    public int CpuSpeed, CpuCores;
    public string GpuVendor = "", GpuVersion = "";
    public bool SupportsAccelerometer;
    public string OperatingSystem = "", DeviceModel = "", DeviceName = "";
    public Vector2 ScreenResolution;
    public int ShaderGenerations;
    public string LaunchUrl = "";
}

/// <summary>Tells of a session's times, in seconds.</summary>
public class StudentSessionDetails : LogEntry
{
    public string Reason = "";
    public double SessionElapsedTime, SessionPrescribedTime, SessionPausedTime;
}

/// <summary>Tells how fast downloads were, in KB a second, and how long they took, in milliseconds.</summary>
public class MeasurementDetails : LogEntry
{
    public double Throughput;
    public int Elapsed;
    public ulong DownloadedBytes;
    public bool DelayedSession;
    public string OperatingSystem = "";
    public bool AllMediaServersErroredOrTimedOut;
}

/// <summary>Tells how much memory there is and is used, in MB.</summary>
public class MemoryUsageDetails : LogEntry
{
    public int TotalMemory, UsedMemory;
    public string DeviceModel = "";
}

public class DeviceCheckDetails : LogEntry
{
    public bool VideoSuccess, AnimationSuccess, RecordingSuccess;
}

public class FrameRateDetails : LogEntry
{
    public float AvgFrameRate, PeakFrameRate, LowestFrameRate;
    public string DeviceModel = "";
}

public class LoginDetails : LogEntry
{
    public string LoginType = "";
}

public class ActivityRating : LogEntry
{
    public int Rating;
}

public class FlagImpressionStat : LogEntry
{
    public string FlagKey = "", VariantKey = "";
}

public class GlossaryLogEntry : LogEntry
{
    public string GlossaryWord = "";
    public int Occurrence, PageNumber;
}

public class ClickedWordLogEntry : LogEntry
{
    public string ClickedWord = "";
    public int Occurrence, PageNumber;
}

public class TriggeredByDetails : LogEntry
{
    public string TriggerSource = "";
}

public class LoginMetricDetails : LogEntry
{
    public string LoginType = "", Type = "", SsoConnectionType = "", UserType = "";
}

public class RewardsDataDetails : LogEntry
{
    public int BoosterBits, XP;
    public string BoosterBitsOperation = "";
}

public enum Severity { Debug, Info, Warn, Error }

/// <summary>The least severity that is sent on.</summary>
public enum LogLevel { Verbose, Info, Warn, Error, None }

public enum Platform { iOS, Android, Chromebook, Windows, Web, EngineEditor, MacOsx, WebGL, WinStoreApp, ChromeApp, Unknown, Linux }

public struct LogEntries
{
    public LogEntry[] Logs;

    /// <summary>The entries as JSON, each with the fields of its own kind; nothing for no entries.</summary>
    public readonly string GetJsonArray() => Logs.IsNullOrEmpty() ? "" : JsonRecord.Write(Logs);
}
