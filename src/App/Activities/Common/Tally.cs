namespace NV.Activities;

/// <summary>Things of a place of which one more wakes with each question that is done.</summary>
public class Tally : Component
{
    internal SceneObject[] _waiting = [], _awake = [];
    int _count;

    /// <summary>What will wake.</summary>
    public SceneObject? Next => _waiting.ElementAtOrDefault(_count);

    /// <summary>There are so many questions, and no more to wake.</summary>
    public void Expect(int count)
    {
        foreach (var thing in _waiting.Skip(count)) thing.IsActive = false;
    }

    public void Add()
    {
        if (_count >= _waiting.Length) return;
        (_waiting[_count].IsActive, _awake[_count].IsActive) = (false, true);
        _awake[_count++].Jump(0.1f);
    }
}
