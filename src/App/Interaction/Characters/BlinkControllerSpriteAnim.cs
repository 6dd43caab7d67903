namespace NV.Animation;

/// <summary>Blinks with pictures, from open eyes to shut ones: they are played there and back.</summary>
public class BlinkControllerSpriteAnim : BlinkBase
{
    public PictureFrames BlinkAnimation;
    public float BlinkTime = 0.2f;

    protected override float BlinkLength => BlinkTime;

    public override void OpenEyes() => BlinkAnimation.Frame = 0;

    /// <summary>The last step back, to open eyes, is the end of the blink.</summary>
    protected override void ShowBlink(float left)
    {
        var last = BlinkAnimation.Count - 1;
        var step = (int)MathF.Round(left * (2 * last - 1));
        BlinkAnimation.Frame = step <= last ? step : 2 * last - step;
    }
}
