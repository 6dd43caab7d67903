namespace NV.Managers;

/// <summary>States that lie on top of each other.</summary>
/// <param name="none">What an empty stack shows.</param>
sealed class StateStack<T>(T none)
{
    readonly List<T> _states = [];

    public int Count => _states.Count;
    public T Top => Count > 0 ? _states[^1] : none;

    public void Push(T state) => _states.Add(state);

    /// <summary>Takes the highest state off. Popping an empty stack is an error that ends the caller's operation.</summary>
    public T Pop()
    {
        if (Count == 0)
        {
            Log.Error("One does not simply pop an empty state.");
            throw new InvalidOperationException("There is no state to leave.");
        }
        var top = Top;
        _states.RemoveAt(Count - 1);
        return top;
    }

    /// <summary>Replaces the top state; on an empty stack, just adds one.</summary>
    public void Replace(T state) => Replace(state, static _ => false);

    /// <summary>Replaces the topmost state that is no overlay. Overlays stay on top of it.</summary>
    public void Replace(T state, Predicate<T> isOverlay)
    {
        var replaced = _states.FindLastIndex(candidate => !isOverlay(candidate));
        if (replaced < 0) _states.Insert(0, state);
        else _states[replaced] = state;
    }

    /// <summary>Takes out a state, the topmost one if it is there several times; false when it isn't there.</summary>
    public bool Remove(T state)
    {
        var place = _states.LastIndexOf(state);
        if (place >= 0) _states.RemoveAt(place);
        return place >= 0;
    }

    public bool Contains(T state) => _states.Contains(state);
    public void Clear() => _states.Clear();
}
