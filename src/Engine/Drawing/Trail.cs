namespace NV.Engine;

/// <summary>Draws the way of its object as a line, which vanishes from its end like that of a falling star.</summary>
public sealed class Trail : Component
{
    internal Line _line = null!;

    /// <summary>How long each point stays.</summary>
    internal float _seconds = 0.5f;

    readonly List<(double Time, Vector3 Place)> _points = [];

    public void Clear()
    {
        _points.Clear();
        _line.Clear();
    }

    protected override void SwitchedOn() => Clear();

    protected override void SwitchedOff() => Clear();

    protected override void LateUpdate()
    {
        var place = Object.Position;
        if (_points.Count == 0 || _points[^1].Place != place) _points.Add((Clock.Now, place));
        _points.RemoveAll(point => point.Time < Clock.Now - _seconds);
        _line.SetPoints([.. _points.Select(static point => point.Place)]);
    }
}
