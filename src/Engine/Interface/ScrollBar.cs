namespace NV.Engine;

/// <summary>
/// Shows and sets which part of something longer is seen. Its direction is the scene's: of an upright one, 0 may be either end.
/// </summary>
public sealed class ScrollBar : TrackControl
{
    /// <summary>The least part that the handle takes: it can be taken hold of however long the whole is.</summary>
    const float LeastSpan = 0.08f;

    internal float _value, _handleSize = 0.2f;

    public event EventHandler<float>? Changed;

    /// <summary>Where the handle is, from 0 to 1.</summary>
    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (value == _value || float.IsNaN(value)) return;
            _value = value;
            Place();
            Tell(Changed, value);
        }
    }

    /// <summary>How much is seen of the whole; 1 when there is nothing to scroll.</summary>
    public float HandleSize
    {
        get => _handleSize;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (value == _handleSize) return;
            _handleSize = value;
            Place();
        }
    }

    private protected override float Part { get => _value; set => Value = value; }
    private protected override float KeyStep => Math.Clamp(_handleSize / 2, 0.05f, 1);
    private protected override float Span => Math.Max(_handleSize, LeastSpan);
}
