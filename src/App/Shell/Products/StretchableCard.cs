namespace NV.Managers;

/// <summary>A card that can be given another width; what stands at its sides goes along, also on one that lies over it.</summary>
public class StretchableCard : Component
{
    internal SceneObject[] _sides = [];

    /// <param name="width">In interface units.</param>
    public void SetWidth(float width)
    {
        var rectangle = Object.Rectangle!;
        var (old, ratio) = (rectangle.Size.X, width / rectangle.Size.X);
        if (ratio == 1) return;
        foreach (var sprite in Object.GetAllBelow<Sprite>(withInactive: true))
            if (IsAsWide(sprite.Size.X)) sprite.Size *= new Vector2(ratio, 1);
        foreach (var collider in Object.GetAllBelow<BoxCollider>(withInactive: true))
            if (IsAsWide(collider.Size.X)) collider.Size *= new Vector2(ratio, 1);
        foreach (var side in Object.GetAllBelow<StretchableCard>(withInactive: true).SelectMany(card => card._sides))
            side.LocalPosition += new Vector3(Math.Sign(side.LocalPosition.X) * (width - old) / 200, 0, 0);
        rectangle.Size = rectangle.Size with { X = width };

        // Whether it has the card's width, in interface units or those of the world.
        bool IsAsWide(float size) => MathF.Abs(size - old) < 0.1f || MathF.Abs(size - old / 100) < 0.001f;
    }
}
