namespace NV.Managers;

/// <summary>What the application is doing, with the overlays on top of it. Whoever listens to the hub hears of each change.</summary>
sealed class GameStates(HubEvents hub)
{
    readonly StateStack<GameState> _stack = new(GameState.Login);

    public GameState Top => _stack.Top;

    /// <summary>Whether something is paused, though another overlay may lie on it.</summary>
    public bool HavePause => _stack.Contains(GameState.Paused);

    public void Push(GameState state)
    {
        _stack.Push(state);
        hub.InvokeStateChanged(state);
    }

    public GameState Pop(bool fireEvent)
    {
        var left = _stack.Pop();
        if (fireEvent && _stack.Count > 0) hub.InvokeStateChanged(Top);
        return left;
    }

    /// <summary>Removes an overlay, even if another one lies on top of it.</summary>
    public void Leave(GameState state)
    {
        if (_stack.Remove(state)) hub.InvokeStateChanged(Top);
    }

    /// <summary>
    /// Replaces what the application is doing. The overlays stay, so that an open screen can still close and end its pause.
    /// </summary>
    public void Enter(GameState state)
    {
        _stack.Replace(state, static state => state is GameState.Paused or GameState.TechnicalDetails or GameState.Error
            or GameState.TeacherMode);
        hub.InvokeStateChanged(state);
    }

    /// <summary>Leaves all states, overlays too.</summary>
    public void BeginAgain()
    {
        _stack.Clear();
        Push(GameState.Login);
    }
}
