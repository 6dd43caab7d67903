namespace NV.Engine;

/// <summary>One thing on the screen, as plain data: it is compared with the last frame's to find what changed.</summary>
public record struct DrawItem
{
    public Visual Visual;
    public Matrix4x4 World;
    public Rect Extent;
    public Color Color;

    /// <summary>What is shown: a picture, a layout.</summary>
    public object? Content;

    /// <summary>Counts up whenever the same content looks different.</summary>
    public long Version;

    public Effect? Effect;
    internal int EffectVersion;

    /// <summary>The masks that count for it.</summary>
    internal Masks? Masks;
    internal int MasksVersion;
    internal MaskInteraction MaskInteraction;
    internal SortingGroup? MaskGroup;
}
