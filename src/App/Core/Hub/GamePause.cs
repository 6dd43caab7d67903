using NV.Animation;
using NV.Input;

namespace NV.Managers;

/// <summary>Stops the game's time and its input, and lets them go on.</summary>
sealed class GamePause(HubEvents hub, GameStates states)
{
    bool _hadNoInput; // when it began

    /// <summary>A pause over another one, on top of an open overlay, only joins the stack.</summary>
    public void Begin()
    {
        if (states.Top == GameState.Paused) return;
        var standsStill = states.HavePause;
        states.Push(GameState.Paused);
        if (standsStill) return;
        Log.Info("Paused");
        Clock.Scale = 0;
        _hadNoInput = Clickable.InputDisabled;
        Clickable.InputDisabled = true;
        AnimationTracker.PauseAll();
        Machines.Broadcast("Paused");
        hub.InvokePause();
    }

    public void End()
    {
        if (states.Top != GameState.Paused) return;
        states.Pop(true);
        if (!states.HavePause) GoOn();
    }

    /// <summary>Closes all overlays, and ends the pause that they had.</summary>
    public void EndAll()
    {
        var wasPaused = states.HavePause;
        states.BeginAgain();
        if (wasPaused) GoOn();
        Clickable.InputDisabled = false;
    }

    /// <summary>The scene can be touched: now, or when the pause is over.</summary>
    public void AllowInput()
    {
        if (states.HavePause) _hadNoInput = false;
        else Clickable.InputDisabled = false;
    }

    void GoOn()
    {
        Log.Info("Resumed");
        Clock.Scale = 1;
        if (!_hadNoInput) Clickable.InputDisabled = false; // otherwise it stays off, or was switched on meanwhile
        AnimationTracker.ResumeAll();
        Machines.Broadcast("Resumed After Pause");
        hub.InvokePauseEnd();
    }
}
