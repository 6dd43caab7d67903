namespace NV.Rewards.Coaster;

/// <summary>A way on which a cart rides. It knows at each place where it leads and what is up there.</summary>
public class TrackSpline : Component
{
    /// <summary>The points of the way in the object's own space, each as far from the next as all others.</summary>
    internal Vector3[] _points = [];

    /// <summary>What is up at each point, seen by the rider.</summary>
    internal Vector3[] _ups = [];

    /// <summary>The points that were set, in their order.</summary>
    internal ControlPoint[] _controlPoints = [];

    public float Length => (_points.Length - 1) * Step;

    float Step => _points.Length > 1 ? Vector3.Distance(_points[0], _points[1]) : 0;

    /// <summary>The place in the world, and the direction in which a cart stands there.</summary>
    public (Vector3 Place, Quaternion Direction) At(float distance)
    {
        var at = Math.Clamp(distance / Step, 0, _points.Length - 1.001f);
        var (point, part) = ((int)at, at % 1);
        var direction = Quaternion.Slerp(DirectionAt(_points, _ups, point), DirectionAt(_points, _ups, point + 1), part);
        return (Object.ToWorld(Vector3.Lerp(_points[point], _points[point + 1], part)),
            Quaternion.Normalize(Object.Rotation * direction));
    }

    /// <summary>The rotation at a point: ahead is z, up is y.</summary>
    internal static Quaternion DirectionAt(Vector3[] points, Vector3[] ups, int point)
    {
        var ahead = Vector3.Normalize(points[Math.Min(point + 1, points.Length - 1)] - points[Math.Max(point - 1, 0)]);
        var right = Vector3.Normalize(Vector3.Cross(ups[point], ahead));
        var up = Vector3.Cross(ahead, right);
        return Quaternion.CreateFromRotationMatrix(new(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, ahead.X, ahead.Y, ahead.Z, 0,
            0, 0, 0, 1));
    }
}

/// <summary>The splines of a section, in the order in which they are ridden.</summary>
public class TrackSplines : Component
{
    public List<TrackSpline> Splines = [];
}
