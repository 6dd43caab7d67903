namespace NVEAutomation;

/// <summary>Ends a run that is stuck: in one state, in a circle of states, or a job in one scene.</summary>
public partial class AutomationManager
{
    /// <summary>How many seconds a machine may stay in one state.</summary>
    internal float maxTimeInState = 300;

    /// <summary>
    /// How often a state may be entered. Only when a second state has been entered more often than that, the machine runs in a circle.
    /// </summary>
    internal int maxLoopsInFsm = 500;

    readonly Dictionary<string, int> _entries = [];
    long _stateStart, _jobStart;

    void OnStateChanged(object? sender, StateChangedEventArgs args)
    {
        _stateStart = Clock.Wall.GetTimestamp();
        var state = args.FSM + args.NewState;
        _entries[state] = _entries.GetValueOrDefault(state) + 1;
    }

    void RestartTimers() => _stateStart = _jobStart = Clock.Wall.GetTimestamp();

    void RestartWatchdog()
    {
        _entries.Clear();
        RestartTimers();
    }

    bool IsStuck()
    {
        if (_entries.Values.Count(times => times > maxLoopsInFsm) <= 1
            && Clock.Wall.GetElapsedTime(_stateStart).TotalSeconds <= maxTimeInState
            && !(AutomationServerManager.HasJob
                && Clock.Wall.GetElapsedTime(_jobStart).TotalSeconds > Options.RunnerTimeout)) return false;
        var message = $"{_sessionData.Activity}:{_sessionData.DataSetNum} Automation appears to be stuck. Ending it.";
        Log.Error(message);
        if (GlobalEventManager.Instance is not { } hub) return true;
        hub.InvokeAutomationStateChanged(AutomationUpdateState.Failed, message);
        hub.Logout(clearAuthSession: true, returnToProductSelection: false);
        return true;
    }
}
