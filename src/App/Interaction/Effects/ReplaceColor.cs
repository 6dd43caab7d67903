namespace NV.Effects;

/// <summary>A range of reds in a picture, and the colour that takes its place.</summary>
public class SwappableGradientColor
{
    /// <summary>The reds at both ends of the range.</summary>
    public Color First, Last;
    public Color DestinationColor;
}

/// <summary>Shows a group of pictures in other colours: a pixel's red chooses the new one.</summary>
public class ReplaceColor : Component
{
    internal SceneObject[] _swappableGameObjects = [];
    internal SwappableGradientColor[] _replaceGradient = [];

    readonly Effect _swap = new(Effect.Palette);
    readonly List<(Sprite Sprite, Effect? Before)> _spriteRenderers = [];
    Texture _colorSwapTexure = null!;

    public void Initialize()
    {
        _colorSwapTexure = new(256, 1) { IsSharp = true };
        _spriteRenderers.Clear();
        foreach (var target in _swappableGameObjects)
            foreach (var sprite in target.GetAllBelow<Sprite>(withInactive: true)) _spriteRenderers.Add((sprite, sprite.Effect));
        foreach (var range in _replaceGradient)
        {
            int from = Red(range.First), to = Red(range.Last);
            for (var red = Math.Min(from, to); red <= Math.Max(from, to); red++) _colorSwapTexure[red, 0] = range.DestinationColor;
        }
        _colorSwapTexure.Apply();
        _swap.Set(Effect.SwapTexture, _colorSwapTexure);
    }

    public void ResetAllSpriteMaterials()
    {
        foreach (var (sprite, before) in _spriteRenderers)
            if (!sprite.IsDestroyed) sprite.Effect = before;
    }

    protected override void Created() => Initialize();

    protected override void SwitchedOn()
    {
        foreach (var (sprite, _) in _spriteRenderers) sprite.Effect = _swap;
    }

    protected override void SwitchedOff() => ResetAllSpriteMaterials();
    protected override void Destroyed() => _colorSwapTexure.Destroy();

    static int Red(Color color) => (int)MathF.Round(Math.Clamp(color.R, 0, 1) * 255);
}
