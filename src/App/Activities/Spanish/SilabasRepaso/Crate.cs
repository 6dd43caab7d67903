namespace NV.Activities.silabasrepaso;

/// <summary>Stands in its place until something hits it hard.</summary>
public class Crate : Component
{
    /// <summary>How fast a force of 1 makes the crate.</summary>
    const float SpeedOfForce = 0.019f;

    /// <summary>What is on the answer's crate.</summary>
    internal Visual? icon;

    internal bool isTopCrate;
    internal Weight rb;
    internal SilabasRepaso _masterScript;

    Vector3 startPosition;
    Quaternion startRotation;

    /// <summary>Puts the crate back where it stood at the beginning.</summary>
    public void ResetPosition()
    {
        rb.IsOn = false;
        (Object.Position, Object.Rotation) = (startPosition, startRotation);
    }

    /// <summary>Drives the crate away from a place, and upwards.</summary>
    public void HitCrate(float force, Vector3 pos, float radius, float upMod)
    {
        rb.IsOn = true;
        var way = (Object.Position - pos) * new Vector3(0.5f, 1, 0) + new Vector3(0, upMod * 0.12f, 0);
        var strength = force * SpeedOfForce * Math.Max(0, 1 - way.Length() / radius);
        rb.Speed = way.Length() < 1e-3f ? new(0, strength) : new Vector2(way.X, way.Y) / way.Length() * strength;
        rb.Spin = -way.X * 120;
    }

    /// <summary>Tells that something has reached the crate.</summary>
    public void Touch(SceneObject other)
    {
        if (other.Name == "Projectile") _masterScript.HitCrate();
    }

    internal void Fade(float alpha, float duration)
    {
        foreach (var look in Object.GetAllBelow<Visual>()) Tween.Fade(look, alpha, duration);
    }

    internal void Tint(Color color)
    {
        foreach (var look in Object.GetAllBelow<Sprite>()) look.Color = color;
    }

    protected override void Started() => (startPosition, startRotation) = (Object.Position, Object.Rotation);
}
