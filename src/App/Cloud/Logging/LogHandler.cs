using System.Collections.Concurrent;
using System.Globalization;
using NV.Cloud;
using NV.Common.Yieldables;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Logging;

/// <summary>
/// The remote log. It takes lines of the engine and entries from everywhere, adds who, what and where, and sends them in batches. Before a
/// product is chosen and after the end of a session, entries wait; they never get the name of a later student.
/// </summary>
public partial class LogHandler : Component
{
    const int BatchInterval = 10; // seconds
    const string NotLoggedIn = "NotLoggedIn";

    /// <summary>
    /// The most entries that wait. On a machine without a connection, the oldest are dropped, so that they don't fill the memory.
    /// </summary>
    const int MostEntries = 5000, MostCharacters = 1 << 20;

    /// <summary>How many batches later the next try comes at most: after each refusal it comes later.</summary>
    const int LongestPause = 60;

    static readonly ManagerInstance<LogHandler> _instance = new();
    static readonly PerRun<List<Held>> _beforeCreation = new(() => []);

    readonly ConcurrentQueue<LogLine> _captured = new();
    readonly List<Held> _earlyLogEntries = [], _earlyForcedLogEntries = _beforeCreation.Value;
    readonly SessionData _sessionData = SessionData.Instance;
    readonly EnginePreferencesProvider _preferences = EnginePreferencesProvider.Instance;
    List<LogEntry> _logEntries = [], _automationLogEntries = [];
    bool _isAcceptingLogs;
    string _deviceId = "";
    int _pause = 1;

    /// <summary>An entry that waits, and the sign-in under which it was written.</summary>
    readonly record struct Held(LogEntry Entry, int SignIn);

    public static LogHandler? Instance => _instance.Value;

    /// <summary>The least severity of engine lines that are sent.</summary>
    public LogLevel RemoteLogLevel { get; internal set; } = LogLevel.Info;

    /// <summary>Adds an entry, whatever the level of the log.</summary>
    public static void ForceLog(LogEntry entry)
    {
        if (Instance is { } logger) logger.Force(new(entry, SignIn.Number));
        else _beforeCreation.Value.Add(new(entry, SignIn.Number));
    }

    /// <summary>The entries since the last call, for a running automation job.</summary>
    public static List<LogEntry> GetAutomationLogs()
    {
        if (Instance is not { } logger) return [];
        var entries = logger._automationLogEntries;
        logger._automationLogEntries = [];
        return entries;
    }

    /// <summary>Starts to send, beginning with the entries that have waited.</summary>
    public void ProcessEarlyLogs()
    {
        TakeCaptured();
        _isAcceptingLogs = true;
        foreach (var held in _earlyLogEntries) Accept(held);
        _earlyLogEntries.Clear();
        foreach (var held in _earlyForcedLogEntries) Force(held);
        _earlyForcedLogEntries.Clear();
    }

    /// <summary>An entry as a batch of its own, for callers that make sure themselves that it arrives.</summary>
    public string MakeBatch(LogEntry entry)
    {
        entry.Severity = nameof(Severity.Info);
        Enrich(entry, true);
        return new LogEntries { Logs = [entry] }.GetJsonArray();
    }

    public void SendLogBatchNow() => Start(Upload());

    public void SendCaliperLogsNow(List<string>? events)
    {
        if (events is { Count: > 0 }) Start(UploadCaliper(events));
    }

    public static Severity ConvertLogType(LogKind type) => type switch
    {
        LogKind.Info => Severity.Debug,
        LogKind.Warning => Severity.Warn,
        LogKind.Error or LogKind.Assert or LogKind.Exception => Severity.Error,
        _ => Severity.Info,
    };

    public bool UploadLogType(Severity severity) => (int)severity >= (int)RemoteLogLevel;

    public Platform GetPlatForm() => SetPlatformFromParams(_preferences.GetString(PreferenceKeys.Platform),
        OperatingSystem.IsWindows() ? Platform.Windows : OperatingSystem.IsMacOS() ? Platform.MacOsx
            : OperatingSystem.IsLinux() ? Platform.Linux : Platform.Unknown);

    public static Platform SetPlatformFromParams(string text, Platform fallback) =>
        Enum.TryParse<Platform>(text, ignoreCase: true, out var platform) && Enum.IsDefined(platform) && platform != Platform.Unknown
            ? platform : fallback;

    protected override void Created() => _instance.Claim(this);
    protected override void SwitchedOn() => Log.Written += Capture;
    protected override void SwitchedOff() => Log.Written -= Capture;

    protected override void Started()
    {
        using (Preferences.Together())
        {
            _deviceId = _preferences.DeviceId;
            SetUpLevels();
        }
        Start(SendBatches());
        var hub = GlobalEventManager.Instance!;
        hub.OnSessionEnd += OnSessionEnd;
        hub.ActivityReady += OnActivityReady;
        hub.OnLogin += OnLogin;
        hub.OnSettingsChanged += OnSettingsChanged;
        hub.OnProductSelected += OnProductSelected;
        hub.OnLeave += OnLeave;
    }

    protected override void Update() => TakeCaptured();

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is not { } hub) return;
        hub.OnSessionEnd -= OnSessionEnd;
        hub.ActivityReady -= OnActivityReady;
        hub.OnLogin -= OnLogin;
        hub.OnSettingsChanged -= OnSettingsChanged;
        hub.OnProductSelected -= OnProductSelected;
        hub.OnLeave -= OnLeave;
    }

    /// <summary>Takes a line of the log, which comes from any thread.</summary>
    void Capture(LogLine line)
    {
        if (UploadLogType(ConvertLogType(line.Kind))) _captured.Enqueue(line);
    }

    void TakeCaptured()
    {
        while (_captured.TryDequeue(out var line))
        {
            var entry = new LogEntry { Message = line.Message, Stack = line.Trace, Severity = ConvertLogType(line.Kind).ToString() };
            if (_isAcceptingLogs) Accept(new(entry, SignIn.Number));
            else Hold(_earlyLogEntries, new(entry, SignIn.Number));
        }
    }

    void Force(Held held)
    {
        if (!_isAcceptingLogs)
        {
            Hold(_earlyForcedLogEntries, held);
            return;
        }
        if (held.Entry.Severity == "") held.Entry.Severity = nameof(Severity.Info);
        Accept(held);
    }

    static void Hold(List<Held> list, Held held)
    {
        if (list.Count == MostEntries) list.RemoveAt(0);
        list.Add(held);
    }

    void Accept(Held held)
    {
        Enrich(held.Entry, held.SignIn == SignIn.Number);
        _logEntries.Add(held.Entry);
        if (NVEAutomation.AutomationServerManager.HasJob) _automationLogEntries.Add(held.Entry);
    }

    void Enrich(LogEntry entry, bool isOfThisStudent)
    {
        if (entry is LoginMetricDetails metric)
        {
            if (metric.Message == "") metric.Message = "Logging metric data";
        }
        else (entry.Source, entry.Product) = ("Client", ProductSetting.Instance.Product.ToString());
        entry.Message = Secrets.Mask(entry.Message);
        entry.Server = Secrets.Mask(entry.Server);
        entry.TimeStamp = Clock.Wall.GetUtcNow().UtcDateTime.ToString("o");
        entry.Platform = GetPlatForm().ToString();
        entry.Version = _preferences.GetString(PreferenceKeys.AppVersion);
        entry.MediaVersion = _preferences.GetString(PreferenceKeys.MediaVersion);
        entry.DeviceId = _deviceId;
        entry.MediaServer = MediaServerSelector.CurrentServer;
        entry.Username = NotLoggedIn;
        if (!isOfThisStudent) return;
        entry.SupportLanguage = _sessionData.SupportLanguage.ToString();
        if (_sessionData.UserName != "") entry.Username = $"{_sessionData.UserName}@{_sessionData.SiteCode}";
        Fill(ref entry.SiteCode, _sessionData.SiteCode);
        Fill(ref entry.SessionId, _sessionData.SessionId.ToString());
        Fill(ref entry.Activity, _sessionData.Activity);
        Fill(ref entry.Grade, _sessionData.GradeLevel.ToString());
        Fill(ref entry.VariantName, _sessionData.VariantSceneName);
        Fill(ref entry.Dataset, _sessionData.DataSetNum.ToString(CultureInfo.InvariantCulture));
        Fill(ref entry.OrganizationIds, _sessionData.OrganizationIds);
        Fill(ref entry.ActivitySource, _sessionData.ActivitySource.ToString());

        static void Fill(ref string field, string value)
        {
            if (field == "") field = value;
        }
    }

    IEnumerator<Wait> SendBatches()
    {
        while (true)
        {
            yield return Wait.RealSeconds(BatchInterval * _pause);
            yield return Start(Upload());
        }
    }

    /// <summary>
    /// Entries that can't be sent now go with the next batch. A batch that the service refuses for good is dropped, or it would hold up all
    /// later ones.
    /// </summary>
    IEnumerator<Wait> Upload()
    {
        TakeCaptured();
        if (_logEntries.Count == 0) yield break;
        var entries = Newest(_logEntries);
        _logEntries = [];
        var upload = CloudCommunication.UploadLogs(new LogEntries { Logs = [.. entries] }.GetJsonArray());
        yield return upload;
        _pause = upload.Success ? 1 : Math.Min(_pause * 2, LongestPause);
        if (upload is { Success: false, Response.ResponseCode: not (400 or 413) }) _logEntries = Newest([.. entries, .. _logEntries]);
    }

    static List<LogEntry> Newest(List<LogEntry> entries)
    {
        var (first, characters) = (entries.Count, 0);
        while (first > 0 && entries.Count - first < MostEntries && characters < MostCharacters)
        {
            first--;
            characters += entries[first].Message.Length + entries[first].Stack.Length;
        }
        return entries[first..];
    }

    static IEnumerator<Wait> UploadCaliper(List<string> events)
    {
        NetworkRequestYieldable<string> upload = CloudCommunication.UploadCaliperLogs($"[{string.Join(", ", events)}]");
        yield return upload;
        if (!upload.Success) Log.Error("Error Sending Caliper Events: " + upload.Response?.Error);
    }
}
