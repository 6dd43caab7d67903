namespace NV.Engine;

/// <summary>What the picture is drawn on: the window's inside, or a plain bitmap of the same kind.</summary>
public static class Screen
{
    static readonly PerRun<(int Width, int Height)> _size = new(() => (1280, 720));

    /// <summary>Its width in pixels, as many as the device really has.</summary>
    public static int Width => _size.Value.Width;
    public static int Height => _size.Value.Height;
    public static Vector2 Size => new(Width, Height);

    /// <summary>
    /// How many of its pixels make one of a screen of 1280 × 720. The latter measure how far a hand has to go: that is alike on every
    /// display.
    /// </summary>
    public static float Scale => Camera.PlayAreaHeight(Size) / 720;

    /// <summary>The next frame is drawn at this size; the host calls it when its window changes.</summary>
    public static void Resize(int width, int height) => _size.Value = (Math.Max(1, width), Math.Max(1, height));
}
