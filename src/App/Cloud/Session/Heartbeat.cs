using NV.Settings;

namespace NV.Network.Cloud.Session;

/// <summary>Tells the session service how far a session is.</summary>
public class Heartbeat
{
    readonly SessionData _sessionData = SessionData.Instance;
    readonly SessionTimes _sessionTimes = SessionTimes.Instance;

    public static Heartbeat Instance => Singleton<Heartbeat>.Instance;

    public string BuildHeartbeatJson(SessionEndingStatus? status = null)
    {
        var data = status == null ? new HeartbeatData() : new HeartbeatDataWithStatus
        {
            Status = status switch { SessionEndingStatus.SessionTimeNearlyExpired => "normal",
                SessionEndingStatus.SessionTimeOverGracePeriod => "forced", _ => "userforced" },
        };
        data.SessionTime = (int)_sessionTimes.SessionElapsedTime.TotalSeconds;
        data.StartTime = _sessionTimes.SessionStartTime == default
            ? default(DateTime).ToString("o") : _sessionTimes.SessionStartTime.ToString("o");
        data.EndTime = Clock.Wall.GetLocalNow().ToString("o");
        data.PrescribedSessionTime = (int)Math.Clamp(_sessionData.SessionTime * 60L, 0, int.MaxValue);
        data.ProductTag = ProductSetting.Instance.LegacyProduct.ToString();
        return JsonRecord.Write(data);
    }
}

public class HeartbeatData
{
    public int SessionTime;
    public string StartTime = "", EndTime = "";
    public int PrescribedSessionTime;
    public string ProductTag = "";

    public override string ToString() =>
        $"\nSessionTime: {SessionTime}\nStartTime: {StartTime}\nEndTime: {EndTime}\nPrescribedSessionTime: {PrescribedSessionTime}\nProductTag: {ProductTag}";
}

public class HeartbeatDataWithStatus : HeartbeatData
{
    public string Status = "";

    public override string ToString() => $"{base.ToString()}\nStatus: {Status}";
}
