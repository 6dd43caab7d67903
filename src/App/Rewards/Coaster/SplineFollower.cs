namespace NV.Rewards.Coaster;

public class ControlPointArgs(ControlPoint point) : EventArgs
{
    public ControlPoint ControlPoint => point;
}

/// <summary>Moves its object along a spline, and tells what it comes to.</summary>
public class SplineFollower : Component
{
    float _distance;
    int _next;

    public event EventHandler<ControlPointArgs>? ControlPointReached;
    public event EventHandler? EndReached;

    /// <summary>How fast it goes, in units a second.</summary>
    public float Speed { get; set; }
    public bool IsPlaying { get; private set; }
    public TrackSpline? Spline { get; private set; }

    /// <param name="part">Of the whole spline.</param>
    public void PutOn(TrackSpline spline, float part)
    {
        (Spline, _distance, _next) = (spline, part * spline.Length, 0);
        while (_next < spline._controlPoints.Length && spline._controlPoints[_next]._distance < _distance) _next++;
        Refresh();
    }

    /// <summary>Goes to the first control point of a spline, which it passes with that.</summary>
    public ControlPointArgs? MoveTo(TrackSpline spline)
    {
        PutOn(spline, 0);
        if (spline._controlPoints is not [{ _distance: 0 } first, ..]) return null;
        _next = 1;
        return new(first);
    }

    public void Refresh()
    {
        if (Spline.Live is { } spline) (Object.Position, Object.Rotation) = spline.At(_distance);
    }

    public void Play() => IsPlaying = true;
    public void Pause() => IsPlaying = false;

    protected override void Update()
    {
        if (!IsPlaying || Spline.Live is not { } spline) return;
        _distance += Speed * Clock.Delta;
        while (Spline == spline && _next < spline._controlPoints.Length && spline._controlPoints[_next]._distance <= _distance)
            ControlPointReached.RaiseEvent(this, new(spline._controlPoints[_next++]));
        if (_distance > spline.Length)
        {
            var rest = _distance - spline.Length;
            _distance = spline.Length;
            EndReached.RaiseEvent(this, EventArgs.Empty);
            if (Spline != spline) _distance += rest; // it doesn't slow down where two meet
        }
        Refresh();
    }
}
