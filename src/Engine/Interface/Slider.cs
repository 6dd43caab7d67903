namespace NV.Engine;

/// <summary>Chooses a number from a range.</summary>
public sealed class Slider : TrackControl
{
    internal float _min, _max = 1, _value;
    internal bool _isWhole;

    /// <summary>Raised when the value is another one now, whoever set it.</summary>
    public event EventHandler<float>? Changed;

    /// <summary>Its number, always within the range; others become the nearest that is possible.</summary>
    public float Value
    {
        get => _value;
        set
        {
            if (_isWhole) value = MathF.Round(value);
            value = Math.Clamp(value, _min, Math.Max(_min, _max));
            if (value == _value || float.IsNaN(value)) return;
            _value = value;
            Place();
            Tell(Changed, value);
        }
    }

    public float Min { get => _min; set => SetRange(value, _max); }
    public float Max { get => _max; set => SetRange(_min, value); }

    public bool WholeNumbers
    {
        get => _isWhole;
        set
        {
            _isWhole = value;
            Value = _value;
        }
    }

    /// <summary>The value's place in the range, from 0 to 1.</summary>
    public float NormalizedValue
    {
        get => _max > _min ? (_value - _min) / (_max - _min) : 0;
        set => Value = _min + value * (_max - _min);
    }

    public void SetRange(float min, float max)
    {
        (_min, _max) = (min, max);
        Value = _value;
        Place();
    }

    private protected override float Part { get => NormalizedValue; set => NormalizedValue = value; }
    private protected override float KeyStep => _isWhole && _max > _min
        ? Math.Max(1, MathF.Round((_max - _min) / 20)) / (_max - _min) : 0.05f;
}
