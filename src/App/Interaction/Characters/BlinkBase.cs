namespace NV.Animation;

/// <summary>Shuts a character's eyes for a moment now and then, for as long as it is on.</summary>
public abstract class BlinkBase : Component
{
    public float MinTimeBetweenBlinks = 1.8f, MaxTimeBetweenBlinks = 2.2f;

    float _left;

    protected bool Blinking { get; private set; }

    protected abstract float BlinkLength { get; }

    /// <summary>The shortest time between two blinks.</summary>
    protected virtual float LeastTimeBetween => 0.05f;

    /// <param name="left">How much of the blink is still to come: from 1 to 0.</param>
    protected abstract void ShowBlink(float left);

    public abstract void OpenEyes();

    public void StartBlinking()
    {
        (Blinking, _left) = (true, BlinkLength);
        ShowBlink(1);
    }

    public void StartCooldown()
    {
        (Blinking, _left) = (false, GetRandomBlinkCooldown());
        OpenEyes();
    }

    public float GetRandomBlinkCooldown() => Math.Max(Chance.Float(MinTimeBetweenBlinks, MaxTimeBetweenBlinks), LeastTimeBetween);

    protected override void Started() => StartCooldown();

    protected override void Update()
    {
        _left -= Clock.Delta;
        if (_left > 0)
        {
            if (Blinking) ShowBlink(_left / BlinkLength);
        }
        else if (Blinking) StartCooldown();
        else StartBlinking();
    }

    protected override void SwitchedOff()
    {
        if (Blinking) StartCooldown();
    }
}
