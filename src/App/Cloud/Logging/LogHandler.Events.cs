using System.Globalization;
using NV.Cloud.DTO;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Logging;

/// <summary>How much is sent, and what the logger tells by itself when a student comes, plays and goes.</summary>
public partial class LogHandler
{
    const int VERBOSE_LOGGING_LENGTH = 14; // days

    /// <summary>How many seconds a state that is logged lasts at least: nobody sees what is over sooner.</summary>
    const float ShortestState = 0.05f;

    /// <summary>Logs how much of the student's time is used.</summary>
    internal static void LogSession(string message, string reason)
    {
        var times = SessionTimes.Instance;
        ForceLog(new StudentSessionDetails
        {
            Message = message, Reason = reason, SessionElapsedTime = times.SessionElapsedTime.TotalSeconds,
            SessionPrescribedTime = times.SessionPrescribedTime.TotalSeconds, SessionPausedTime = times.SessionPausedTime.TotalSeconds,
        });
    }

    public void ApplyVerboseLogging(DateTime expiry)
    {
        Log.Warning("Applying verbose logging");
        _preferences.SetInt(PreferenceKeys.RemoteLogLevel, (int)LogLevel.Verbose);
        _preferences.SetInt(PreferenceKeys.ConsoleLogLevel, (int)LogLevel.Verbose);
        _preferences.SetString(PreferenceKeys.VerboseLogExpirationDate, expiry.ToFileTimeUtc().ToString(CultureInfo.InvariantCulture));
        SetUpLevels();
    }

    /// <summary>Switches on verbose logging for the longest time that a launch address may ask for.</summary>
    public void ApplyVerboseLogging() => ApplyVerboseLogging(Clock.Wall.GetUtcNow().UtcDateTime.AddDays(VERBOSE_LOGGING_LENGTH));

    public void Skip() => ForceLog(new LogEntry { Message = "Activity Skipped", Activity = _sessionData.Activity });
    public void DevModeEnabled() => ForceLog(new LogEntry { Message = "Dev Mode Enabled" });

    void SetUpLevels()
    {
        if (long.TryParse(_preferences.GetString(PreferenceKeys.VerboseLogExpirationDate), CultureInfo.InvariantCulture, out var expiry)
            && expiry < Clock.Wall.GetUtcNow().UtcDateTime.ToFileTimeUtc())
        {
            if (expiry != 0) Log.Warning("Disabling Verbose Logging");
            _preferences.SetString(PreferenceKeys.VerboseLogExpirationDate, "0");
            _preferences.ResetValue(PreferenceKeys.RemoteLogLevel);
            _preferences.ResetValue(PreferenceKeys.ConsoleLogLevel);
        }
        RemoteLogLevel = (LogLevel)_preferences.GetInt(PreferenceKeys.RemoteLogLevel);
        Log.ConsoleLevel = _preferences.GetInt(PreferenceKeys.ConsoleLogLevel);
    }

    void OnProductSelected(object? sender, ProductArgs args) => ProcessEarlyLogs();

    void OnSessionEnd(object? sender, SessionEndArgs args)
    {
        LogSession("Student Session Complete: ", args.Status.ToString());
        TakeCaptured();
        _isAcceptingLogs = false;
        SendLogBatchNow();
    }

    void OnLogin(object? sender, LoginArgs args) => ForceLog(new DeviceDetails
    {
        GpuVendor = Device.Graphics.Name, GpuVersion = Device.Graphics.DriverVersion, ScreenResolution = new(Screen.Width, Screen.Height),
        Message = "Device Details: ", Ram = Device.TotalMemory, CpuModel = Device.Processor, CpuSpeed = Device.ProcessorSpeed,
        CpuCores = Device.ProcessorCount, OperatingSystem = Device.OperatingSystem, DeviceModel = Device.Model, DeviceName = Device.Name,
        LaunchUrl = UrlParameterProvider.Mask(GlobalEventManager.Instance!.Get<UrlParameterProvider>()?.OpenedWith ?? ""),
    });

    void OnActivityReady(object? sender, EventArgs args)
    {
        var (activity, dataset) = (_sessionData.Activity, _sessionData.DataSetNum.ToString(CultureInfo.InvariantCulture));
        ForceLog(new LogEntry { Message = "Next Activity Details", Activity = activity });
        Log.Info($"{activity}:{dataset} - Total memory: {Device.TotalMemory} MB, used memory: {Device.UsedMemory} MB");
        ForceLog(new MemoryUsageDetails
        {
            Message = "Memory Stats", Activity = activity, Dataset = dataset, TotalMemory = Device.TotalMemory,
            UsedMemory = Device.UsedMemory, DeviceModel = Device.Model,
        });
        if (FrameRateLogger.Instance is not { } frames) return;
        Log.Info($"{activity}:{dataset} - {frames.GetFrameRateStats()}");
        ForceLog(new FrameRateDetails
        {
            Message = "Frame Rate Stats", Activity = activity, Dataset = dataset, AvgFrameRate = frames.AverageFrameRate,
            PeakFrameRate = frames.PeakFrameRate,
            LowestFrameRate = frames.LowestFrameRate, DeviceModel = Device.Model,
        });
    }

    /// <summary>Logs what the student did in the scene, and for how long: "Intro 1.2 s, Instruction 3.1 s, Question - 1 4.0 s".</summary>
    void OnLeave(object? sender, EventArgs args)
    {
        var scene = Scenes.Active.Name;
        if (!_sessionData.SessionActive || OwnScenes.IsStart(scene) || StudentStateManager.Instance.Live is not { } student) return;
        List<(string Name, float Time)> done = [];
        foreach (var (name, time) in student.GetStudentActivity.StudentStates.Select(static state => (state.Name, state.Time))
            .Append((student.CurrentStateAsString, student.TimeInStudentState)))
            if (done is [.., var last] && last.Name == name) done[^1] = (name, last.Time + time);
            else if (time >= ShortestState) done.Add((name, time));
        if (done.Count == 0) return;
        ForceLog(new LogEntry
        {
            Message = "Student States: " + string.Join(", ", done.Select(static state =>
                string.Create(CultureInfo.InvariantCulture, $"{state.Name} {state.Time:0.0} s"))),
            Activity = scene, Dataset = ActivityPlay.Latest.DataSetNum.ToString(CultureInfo.InvariantCulture),
        });
    }

    /// <summary>Reads for whom more is logged: "Organization:end,student id:end", the ends as file times.</summary>
    void OnSettingsChanged(object? sender, SettingsResponse settings)
    {
        foreach (var item in settings.VerboseLoggingEnabled.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            if (item.Split(':') is not [var who, var end] || !long.TryParse(end, CultureInfo.InvariantCulture, out var expiry)
                || expiry is < 0 or > 2650467743990000000)
            {
                Log.Error("Malformed VerboseLoggingEnabled setting received. " + item);
                continue;
            }
            if (who != "Organization" && who != _sessionData.StudentId) continue;
            ApplyVerboseLogging(DateTime.FromFileTimeUtc(expiry));
            return;
        }
    }
}
