namespace NV.Managers;

/// <summary>
/// A screen over everything else. Only the topmost one gets keys and hears "back". Screens that pause the game share one pause, which ends
/// when the last of them closes.
/// </summary>
public abstract class Overlay : Component
{
    static readonly PerRun<List<Overlay>> _open = new(() => []);

    /// <summary>The area of the scene in which keys stayed before, such as a dialog.</summary>
    static readonly PerRun<SceneObject?> _keyAreaBefore = new();

    SceneObject? _root, _focusBefore;
    bool _turnTimeoutButtonOnAfterPause, _translateFlagEnabled; // whether the bar's buttons could be used before

    /// <summary>The one that was opened last, if any is open.</summary>
    public static Overlay? Top => _open.Value.FindLast(static overlay => overlay.IsShown);

    /// <summary>Hands "back" to the open screen on top; false when there is none.</summary>
    public static bool TakeBack()
    {
        if (Top is not { } top) return false;
        top.GoBack();
        return true;
    }

    protected virtual bool PausesGame => true;

    /// <summary>Whether what lies behind it is dim, and can't be touched.</summary>
    protected virtual bool HasVeil => true;

    /// <summary>The object in which keys stay.</summary>
    protected virtual SceneObject? KeyArea => _root;

    /// <summary>What is used most; keys begin there.</summary>
    protected abstract SceneObject? MainButton { get; }

    /// <summary>Does what is due when somebody wants to leave the screen.</summary>
    protected abstract void GoBack();

    /// <summary>Shows the screen on top of all others.</summary>
    protected void Enter(SceneObject root)
    {
        var bar = NavBarManager.Instance;
        (_turnTimeoutButtonOnAfterPause, _translateFlagEnabled) = bar == null ? default
            : (bar.TimedOutButtonEnabled, bar.TranslateButtonEnabled);
        if (Top == null) _keyAreaBefore.Value = Focus.Container;
        (_root, _focusBefore) = (root, Focus.Current);
        _open.Value.Remove(this);
        _open.Value.Add(this);
        root.IsActive = true;
        ShowTop();
        Focus.Set(MainButton, Focus.IsShown);
        if (PausesGame) GlobalEventManager.Instance!.Pause();
    }

    /// <summary>Takes the screen away, and ends the pause if no other one needs it.</summary>
    /// <param name="isSeen">It goes by itself, and can be seen until then.</param>
    /// <param name="goesBack">Keys are where they were before it came.</param>
    protected void Leave(bool isSeen = false, bool goesBack = true)
    {
        if (!_open.Value.Remove(this)) return;
        _root!.IsActive = isSeen;
        ShowTop();
        if (goesBack && _focusBefore.Live is { IsActiveInScene: true } before) Focus.Set(before, Focus.IsShown);
        if (!PausesGame || _open.Value.Exists(static overlay => overlay is { IsShown: true, PausesGame: true })) return;
        TimerManager.Instance.Live?.RestartTimeoutTimer(false);
        var hub = GlobalEventManager.Instance!;
        while (hub.GameplayState == GameState.Paused) hub.Resume(); // each screen that was opened over another state has its own
        if (NavBarManager.Instance is not { } bar) return;
        if (_turnTimeoutButtonOnAfterPause) bar.TimedOutButtonEnabled = true;
        if (_translateFlagEnabled) bar.TranslateButtonEnabled = true;
    }

    protected override void Destroyed() => _open.Value.Remove(this);

    bool IsShown => !IsDestroyed && _root.Live is { IsActiveInScene: true };

    /// <summary>Puts the veil behind the screen on top, and keeps keys in that screen.</summary>
    protected static void ShowTop()
    {
        var top = Top;
        Focus.Container = top == null ? _keyAreaBefore.Value : top.KeyArea;
        var order = 0;
        foreach (var overlay in _open.Value) overlay._root!.GetOrAdd<SortingGroup>().Order = order += 2;
        if (NavBarManager.Instance?._veil is not { } veil) return;
        veil.IsActive = top is { HasVeil: true };
        veil.GetOrAdd<SortingGroup>().Order = order - 1;
    }
}
