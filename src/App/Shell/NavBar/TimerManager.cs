namespace NV.Managers;

/// <summary>The idle time-out and the general timers of activities; none runs yet.</summary>
public class TimerManager : Component
{
    static readonly ManagerInstance<TimerManager> _instance = new();

    public static TimerManager? Instance => _instance.Value;

    public void StartTimeOutTimer(List<AudioClip>? clips) { }
    public void RestartTimeoutTimer(bool force) { }
    public void EnableTimeout(bool enable) { }
    public void PauseTimeoutTimer(bool disableTimeout) { }
    public void ForceAllTimeout() { }
    public void ForceTimeout() { }

    protected override void Created() => _instance.Claim(this);
}
