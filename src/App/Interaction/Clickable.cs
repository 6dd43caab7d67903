namespace NV.Input;

public class PointerEventArgs : EventArgs
{
    public PointerEvent? EventData;
    public bool Force;
}

/// <summary>The pointer component of everything that a student can touch; so far only the one switch for all of them.</summary>
public class Clickable : Component
{
    static readonly PerRun<bool> _inputDisabled = new();

    /// <summary>While it is set, only what works when paused reacts.</summary>
    public static bool InputDisabled { get => _inputDisabled.Value; set => SetInputStatus(value, false); }

    public static void SetInputStatus(bool disable, bool preserveTimeoutTimer)
    {
        if (disable == _inputDisabled.Value) return;
        _inputDisabled.Value = disable;
        GlobalEventManager.Instance.Live?.InputStateChanged(disable, preserveTimeoutTimer);
    }
}
