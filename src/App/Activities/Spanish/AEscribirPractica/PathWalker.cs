namespace NV.Activities;

/// <summary>Goes along a path for as long as it plays.</summary>
public class PathWalker : Component
{
    /// <summary>How fast it walks, in units a second.</summary>
    internal float _speed = 2.4f;

    MotionPath? _path;

    /// <summary>How far it is, from 0 at the beginning of the path to 1 at its end.</summary>
    public float Position { get; private set; }

    public bool IsPlaying { get; set; }

    public void Begin(MotionPath path, float position)
    {
        (_path, Position, IsPlaying) = (path, position, false);
        Object.Position = path.At(position) with { Z = Object.Position.Z };
    }

    protected override void Update()
    {
        if (_path is not { } path || !IsPlaying) return;
        Position = Math.Min(1, Position + _speed * Clock.Delta / path.Length);
        Object.Position = path.At(Position) with { Z = Object.Position.Z };
    }
}
