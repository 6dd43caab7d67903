namespace NV.Input;

/// <summary>Makes the area in which an object can be touched as large as what is seen of it.</summary>
public class AutoAdjustCollider : Component
{
    /// <summary>How much larger than a picture the area is; that of interface elements is as large as they are.</summary>
    public Vector2 ScaleFactor = Vector2.One;

    /// <summary>Makes the collider fit. Call it again after the object was changed.</summary>
    public void CropCollider()
    {
        if (Get<BoxCollider>() is not { } collider) return;
        if (Object.Rectangle is { } rectangle)
            (collider.Size, collider.Offset) = (rectangle.Size, rectangle.Size * (new Vector2(0.5f) - rectangle.Pivot));
        else if (Get<Sprite>() is { Picture: not null } sprite) collider.Size = sprite.Extent.Size * ScaleFactor;
    }

    protected override void SwitchedOn() => CropCollider();
}
