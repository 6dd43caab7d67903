namespace NV.Animation;

/// <summary>Blinks with eyelids that are shown over open eyes.</summary>
public class Blink_Controller : BlinkBase
{
    public SceneObject[] EyeLidSprites = [];
    public float EyeClosedTime = 0.2f;

    protected override float BlinkLength => EyeClosedTime;

    public void SetEyelidVisibility(bool isVisible)
    {
        foreach (var lid in EyeLidSprites) lid.Live?.IsActive = isVisible;
    }

    public override void OpenEyes() => SetEyelidVisibility(false);

    protected override void ShowBlink(float left) => SetEyelidVisibility(true);
}
