using NV.Input;

namespace NV.Effects;

/// <summary>Something that goes there and back for as long as it is on. It can be tied to its object's <see cref="Clickable"/>.</summary>
public abstract class PulseBase : Component
{
    public bool RequireClickableEnabled;

    Clickable? _clickable;
    Tween? _sequence;

    protected abstract Tween Begin();

    /// <summary>Puts back what the pulse changed.</summary>
    protected abstract void Restore();

    protected override void Created()
    {
        _clickable = Get<Clickable>();
        if (RequireClickableEnabled && _clickable != null) _clickable.OnEnableEvent += OnClickableEnabled;
    }

    protected override void SwitchedOn()
    {
        // no event tells when input that is off for all, such as during an instruction, is on again
        if (_sequence == null && (!RequireClickableEnabled || _clickable.Live is { IsOn: true })) _sequence = Begin();
    }

    protected override void SwitchedOff()
    {
        if (_sequence == null) return;
        _sequence.Stop();
        _sequence = null;
        Restore();
    }

    protected override void Destroyed()
    {
        if (_clickable != null) _clickable.OnEnableEvent -= OnClickableEnabled;
    }

    void OnClickableEnabled(object? sender, EventArgs e)
    {
        if (IsOn) SwitchedOn();
    }
}
