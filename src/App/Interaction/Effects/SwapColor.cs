using NV.Input;

namespace NV.Effects;

/// <summary>
/// Highlights an object with a colour: for good, or blinking in game time, perhaps with a rest in each period. Whatever it is made of
/// gets its own colour back afterwards.
/// </summary>
public class SwapColor : Component
{
    public Color HighlightColor = Color.Clear;
    public bool Blink;

    /// <summary>Keeps quiet while the object can't be clicked.</summary>
    public bool RequireClickable;

    internal float _interval = 0.3f;

    /// <summary>The share of each period that blinks.</summary>
    internal float _dutyCycle = 1;

    /// <summary>How many blinks a period has.</summary>
    internal int _period = 100;

    RestingLook _rest;
    Clickable? _clickable;
    float _time;
    int _cyclesBeforeDowntime, _currentCycle;

    public Color Color
    {
        get => Object.LookColor;
        set
        {
            if (!IsDisabledClickable) Object.LookColor = value;
        }
    }

    public bool IsDisabledClickable => RequireClickable && _clickable.Live is not { Enabled: true };

    /// <summary>Takes the highlight colour, with or without blinking.</summary>
    public void Highlight(Color color, bool blink = false)
    {
        HighlightColor = color;
        Color = color;
        IsOn = true;
        Blink = blink;
    }

    /// <summary>Works even if the object can't be clicked any more, so that no highlight stays behind.</summary>
    public void RevertColor() => Object.LookColor = _rest.Color;

    public void ResetDutyCycle()
    {
        _cyclesBeforeDowntime = Math.Clamp((int)((1 - _dutyCycle) * _period), 0, _period);
        _currentCycle = _period;
    }

    protected override void Created()
    {
        _clickable = Get<Clickable>();
        _rest = new(Object);
    }

    protected override void SwitchedOn()
    {
        _time = 0;
        ResetDutyCycle();
    }

    protected override void Update()
    {
        if (!Blink || IsDisabledClickable || (_time += Clock.Delta) < _interval) return;
        _time = 0;
        _currentCycle--;
        Color = _currentCycle >= _cyclesBeforeDowntime && Color.IsNear(_rest.Color) ? HighlightColor : _rest.Color;
        if (_currentCycle <= 0) ResetDutyCycle();
    }

    protected override void SwitchedOff()
    {
        Blink = false;
        RevertColor();
    }
}
