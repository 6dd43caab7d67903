namespace NV.Animation;

/// <summary>Blinks with eyelids that are shown over open eyes.</summary>
public class Blink_Controller : BlinkBase
{
    public SceneObject[] EyeLidSprites = [];
    public float EyeClosedTime = 0.2f;

    /// <summary>The shortest time between two blinks.</summary>
    public float MinBlinkDuration = 0.05f;

    protected override float BlinkLength => EyeClosedTime;
    protected override float LeastTimeBetween => MinBlinkDuration;

    public void SetEyelidVisibility(bool isVisible)
    {
        foreach (var lid in EyeLidSprites) lid.Live?.IsActive = isVisible;
    }

    public override void OpenEyes() => SetEyelidVisibility(false);

    protected override void ShowBlink(float left) => SetEyelidVisibility(true);
}
