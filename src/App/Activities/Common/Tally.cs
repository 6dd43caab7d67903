namespace NV.Activities;

/// <summary>Shows things of a place, of which one more wakes with each question that is done.</summary>
public class Tally : Component
{
    internal SceneObject[] _waiting = [], _awake = [];
    int _count;

    /// <summary>The thing that will wake with the next right answer.</summary>
    public SceneObject? Next => _waiting.ElementAtOrDefault(_count);

    /// <summary>Takes the number of questions: only as many things wait to be woken.</summary>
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
