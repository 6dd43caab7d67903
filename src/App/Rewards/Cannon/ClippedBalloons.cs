namespace NV.Rewards.Cannon;

/// <summary>The balloons that hang on a flyer: the last one that came pops first.</summary>
public class ClippedBalloons : Component
{
    /// <summary>The places for balloons, each with its string, in the order in which they fill.</summary>
    internal SceneObject[] _places = [];

    /// <summary>The one that was found hangs on from the start.</summary>
    internal Picture _star = null!;

    readonly List<Picture> _held = [];

    public int Count => _held.Count;
    public int Capacity { get; private set; }
    public IReadOnlyList<Picture> Held => _held;

    public void Begin(int capacity, bool hasStar)
    {
        Capacity = Math.Min(capacity, _places.Length);
        _held.Clear();
        if (hasStar) _held.Add(_star);
        Show();
    }

    /// <summary>Ties a balloon on; false if there is no room.</summary>
    public bool Take(SceneObject balloon)
    {
        if (Count >= Capacity) return false;
        _held.Add(balloon.Get<Sprite>()!.Picture!);
        Show();
        return true;
    }

    /// <summary>Lets a balloon burst, and returns its picture; null if there is none.</summary>
    public Picture? Pop()
    {
        if (_held.LastOrDefault() is not { } last) return null;
        _held.RemoveAt(Count - 1);
        Show();
        return last;
    }

    void Show()
    {
        for (var i = 0; i < _places.Length; i++)
        {
            _places[i].IsActive = i < Count;
            if (i < Count) _places[i].GetBelow<Sprite>()!.Picture = _held[i];
        }
    }
}
