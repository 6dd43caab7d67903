namespace NV.Engine;

/// <summary>What masks do to a visual.</summary>
public enum MaskInteraction { None, InsideMask, OutsideMask }

/// <summary>
/// Shows nothing itself: visuals with a <see cref="Visual.MaskInteraction"/> are seen only where its picture is, or only elsewhere.
/// In a sorting group it counts for that group alone.
/// </summary>
public sealed class SpriteMask : Sprite
{
    public SpriteMask() { }

    public SpriteMask(Picture? picture) : base(picture) { }
}
