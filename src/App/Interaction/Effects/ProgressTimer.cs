namespace NV.Effects;

/// <summary>A bar that shows a part of its full length or height.</summary>
public class ProgressTimer : Component
{
    /// <summary>How slow a change can be: what is slower happens at once.</summary>
    const float LeastRate = 0.001f;

    /// <summary>The part of the whole that it moves in a second.</summary>
    internal float _rate;
    internal Direction _direction = Direction.Horizontal;

    float _displayProgress;
    Vector3 _originalScale;

    public enum Direction { Vertical, Horizontal }

    public void SetPercentage(float scale)
    {
        scale = Math.Clamp(scale, 0, 1);
        var target = _direction == Direction.Horizontal
            ? _originalScale with { X = scale * _originalScale.X } : _originalScale with { Y = scale * _originalScale.Y };
        Tween.Scale(Object, target, Math.Abs(_rate) < LeastRate ? 0 : Math.Abs((scale - _displayProgress) / _rate));
        _displayProgress = scale;
    }

    protected override void Created()
    {
        _originalScale = Object.LocalScale;
        Object.LocalScale = _direction == Direction.Horizontal ? new(0, 1, 1) : new(1, 0, 1);
    }
}
