using NV.Animation;
using NV.Input;

namespace NV.Managers;

/// <summary>Stops the game's time and its input, and lets them go on.</summary>
sealed class GamePause(HubEvents hub, GameStates states)
{
    bool _standsStill, _isTelling;
    bool _hadNoInput; // when it began

    /// <summary>Pauses the game. If it is paused already, another pause only adds its state on top.</summary>
    public void Begin()
    {
        if (states.Top == GameState.Paused) return;
        states.Push(GameState.Paused);
        Settle();
    }

    public void End()
    {
        if (states.Top != GameState.Paused) return;
        states.Pop(true);
        Settle();
    }

    /// <summary>Closes all overlays, and ends the pause that they had.</summary>
    public void EndAll()
    {
        states.BeginAgain();
        Settle();
        Clickable.InputDisabled = false;
    }

    /// <summary>Allows input to the scene: now, or when the pause is over.</summary>
    public void AllowInput()
    {
        if (states.HavePause) _hadNoInput = false;
        else Clickable.InputDisabled = false;
    }

    /// <summary>
    /// Stops the game or lets it go on, as the states now say. If a listener changes the states again, the others hear of the first change
    /// before that one.
    /// </summary>
    void Settle()
    {
        if (_isTelling) return;
        _isTelling = true;
        while (_standsStill != states.HavePause)
        {
            _standsStill = !_standsStill;
            if (_standsStill) StandStill();
            else GoOn();
        }
        _isTelling = false;
    }

    void StandStill()
    {
        Log.Info("Paused");
        Clock.Scale = 0;
        _hadNoInput = Clickable.InputDisabled;
        Clickable.InputDisabled = true;
        AnimationTracker.PauseAll();
        Machines.Broadcast("Paused");
        hub.InvokePause();
    }

    void GoOn()
    {
        Log.Info("Resumed");
        Clock.Scale = 1;
        // it stays off if it was off before the pause; somebody may also have switched it on meanwhile
        if (!_hadNoInput) Clickable.InputDisabled = false;
        AnimationTracker.ResumeAll();
        Machines.Broadcast("Resumed After Pause");
        hub.InvokePauseEnd();
    }
}
