namespace NV.Engine;

/// <param name="Distance">From where the ray begins.</param>
public readonly record struct RayHit(Collider Collider, Vector3 Point, float Distance);

/// <summary>Finds colliders as they lie now.</summary>
public static class Rays
{
    /// <summary>The nearest collider on a way in the picture plane.</summary>
    public static RayHit? Cast(Vector2 from, Vector2 direction, float length, int mask = Layers.All)
    {
        RayHit? nearest = null;
        var way = Vector2.Normalize(direction) * length;
        foreach (var collider in TreeOrder.Of<Collider>())
        {
            if (!IsMeant(collider, mask) || collider.Outline.Cast(from, way) is not { } at || at * length >= nearest?.Distance) continue;
            nearest = new(collider, new(from + way * at, collider.Object.Position.Z), at * length);
        }
        return nearest;
    }

    static bool IsMeant(Collider collider, int mask) => !collider.IsDestroyed && (mask >> collider.Object.Layer & 1) != 0;
}
