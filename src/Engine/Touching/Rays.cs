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

    /// <summary>The nearest collider on a way through the world, each taken as a thin plate in its object's plane.</summary>
    public static RayHit? Cast(Vector3 from, Vector3 direction, float length, int mask = Layers.All)
    {
        RayHit? nearest = null;
        var way = Vector3.Normalize(direction) * length;
        foreach (var collider in TreeOrder.Of<Collider>())
        {
            if (!IsMeant(collider, mask) || !Matrix4x4.Invert(collider.Object.World, out var toLocal)) continue;
            var start = Vector3.Transform(from, toLocal);
            var localWay = Vector3.TransformNormal(way, toLocal);
            var at = -start.Z / localWay.Z;
            if (at is not (>= 0 and <= 1) || at * length >= nearest?.Distance) continue;
            var point = start + localWay * at;
            if (collider.ContainsLocal(new(point.X, point.Y))) nearest = new(collider, from + way * at, at * length);
        }
        return nearest;
    }

    /// <summary>All colliders at a point, in tree order.</summary>
    public static List<Collider> At(Vector2 point, int mask = Layers.All, float leastDepth = float.NegativeInfinity)
    {
        var found = new List<Collider>();
        foreach (var collider in TreeOrder.Of<Collider>())
            if (IsMeant(collider, mask) && collider.Object.Position.Z >= leastDepth && collider.Contains(point)) found.Add(collider);
        return found;
    }

    static bool IsMeant(Collider collider, int mask) => !collider.IsDestroyed && (mask >> collider.Object.Layer & 1) != 0;
}
