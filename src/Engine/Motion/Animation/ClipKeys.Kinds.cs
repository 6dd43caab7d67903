/*
 * Ties the shared key logic of ClipKeys to one property each. Get reads the property, once when
 * the rest value is noted and again for each partial blend step; Set writes the value for the
 * present time. Each property has its own class because IsSame compares exact types: position and
 * scale keys share a base type and may share a target, yet must not count as the same.
 */
namespace NV.Engine;

/// <summary>Where a thing is below its parent.</summary>
public sealed class PositionKeys : ClipKeys<SceneObject, Vector3>
{
    internal PositionKeys() { }
    public PositionKeys(SceneObject target, params (float At, Vector3 Position)[] keys) : base(target, keys) { }

    protected override Vector3 Get(SceneObject target) => target.LocalPosition;
    protected override void Set(SceneObject target, Vector3 value) => target.LocalPosition = value;
}

/// <summary>
/// Keys given as one number set the depth scale to 1.
/// </summary>
public sealed class ScaleKeys : ClipKeys<SceneObject, Vector3>
{
    internal ScaleKeys() { }
    public ScaleKeys(SceneObject target, params (float At, Vector3 Scale)[] keys) : base(target, keys) { }

    /// <summary>How large a thing is, alike in width and height.</summary>
    public ScaleKeys(SceneObject target, params (float At, float Scale)[] keys)
        : base(target, [.. keys.Select(key => (key.At, new Vector3(key.Scale, key.Scale, 1)))]) { }

    protected override Vector3 Get(SceneObject target) => target.LocalScale;
    protected override void Set(SceneObject target, Vector3 value) => target.LocalScale = value;
}

/// <summary>Changes angles: degrees in the picture plane, counter-clockwise; more than 360 are full turns.</summary>
public sealed class AngleKeys : ClipKeys<SceneObject, float>
{
    internal AngleKeys() { }
    public AngleKeys(SceneObject target, params (float At, float Angle)[] keys) : base(target, keys) { }

    /// <summary>
    /// Only blending into a state or to rest goes through Approach. Between keys the plain Mix
    /// runs, so keys of 0 and 720 make two full turns.
    /// </summary>
    protected override float Get(SceneObject target) => target.LocalAngle;
    protected override void Set(SceneObject target, float value) => target.LocalAngle = value;

    /// <summary>Turns from one angle to the other by the shortest way.</summary>
    protected override float Approach(float from, float to, float part) => from + (Angles.Wrap(to - from + 180) - 180) * part;
}

/// <summary>
/// Sets the whole colour, alpha included, so keys meant only to fade must repeat the hue.
/// </summary>
public sealed class ColorKeys : ClipKeys<Visual, Color>
{
    internal ColorKeys() { }
    public ColorKeys(Visual target, params (float At, Color Color)[] keys) : base(target, keys) { }

    protected override Color Get(Visual target) => target.Color;
    protected override void Set(Visual target, Color value) => target.Color = value;
}

/// <summary>Shows one picture after the other.</summary>
public sealed class PictureKeys : ClipKeys<Sprite, Picture?>
{
    internal PictureKeys() { }
    public PictureKeys(Sprite target, params (float At, Picture? Picture)[] keys) : base(target, keys) { }

    protected override Picture? Get(Sprite target) => target.Picture;
    protected override void Set(Sprite target, Picture? value) => target.Picture = value;
    /// <summary>
    /// Keeps the earlier picture until the next key's time: with keys at 0 and 0.5, time 0.4 still
    /// shows the first. An ease that overshoots 1 switches sooner. The base Mix would throw, as
    /// Mixing knows no pictures.
    /// </summary>
    protected override Picture? Mix(Picture? from, Picture? to, float part) => part < 1 ? from : to;
    protected override Picture? Approach(Picture? from, Picture? to, float part) => to;
}
