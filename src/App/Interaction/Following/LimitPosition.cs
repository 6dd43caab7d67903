namespace NV.Common;

/// <summary>Keeps its object within a part of the world.</summary>
public class LimitPosition : Component
{
    public Vector2 Max = new(4, 3), Min = new(-4, -3);

    protected override void Update()
    {
        var place = Object.Position;
        var inside = Vector2.Max(Min, Vector2.Min(Max, new(place.X, place.Y)));
        if (inside.X != place.X || inside.Y != place.Y) Object.Position = new(inside, place.Z);
    }
}
