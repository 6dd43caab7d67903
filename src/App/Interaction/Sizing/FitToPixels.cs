namespace NV.Input;

/// <summary>Gives a picture a certain size, whatever its own.</summary>
public class FitToPixels : Component
{
    internal Vector2 _desiredDimensions;
    public ScaleTo Type = ScaleTo.Pixels;

    /// <summary>Whether it fits into that size, and isn't stretched.</summary>
    internal bool _preserveAspect;

    public enum ScaleTo { Units, Pixels }

    /// <summary>Fits the object to the pixels. Call it again after the picture was changed.</summary>
    public void Fit()
    {
        if (Get<Sprite>()?.Picture is not { } picture) return;
        var wanted = Type == ScaleTo.Units ? _desiredDimensions * picture.PixelsPerUnit : _desiredDimensions;
        var scale = wanted / new Vector2(picture.Texture.Width, picture.Texture.Height);
        if (_preserveAspect) scale = new(Math.Min(scale.X, scale.Y));
        Object.LocalScale = new(scale, 1);
    }

    protected override void Created() => Fit();
}
