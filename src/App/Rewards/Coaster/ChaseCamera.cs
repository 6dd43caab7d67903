namespace NV.Rewards.Coaster;

/// <summary>
/// Follows a cart from above and behind. The cart keeps its place in the picture, and the world turns around it, a little later than the
/// cart does.
/// </summary>
public class ChaseCamera : Component
{
    /// <summary>By how many degrees it looks down, and the part of its time after which most of a turn is followed.</summary>
    const float Down = 8.2f, Lag = 0.16f;

    /// <summary>The distance at which the cart has its full size.</summary>
    const float UsualDistance = 4;

    internal Camera _camera = null!;

    /// <summary>The cart in the world, and how it looks on the screen.</summary>
    internal SceneObject _cart = null!, _look = null!;

    /// <summary>The part that is turned away from the cart, and the target, which stands above it.</summary>
    internal SceneObject _root = null!, _target = null!;

    internal Horizon _horizon = null!;

    Quaternion _direction = Quaternion.Identity;

    /// <summary>How long it takes to follow, in seconds.</summary>
    public float ChaseTime { get; set; } = 1;

    /// <summary>Whether it follows the cart; otherwise it stays where it is and looks after it.</summary>
    public bool Follows { get; set; } = true;

    /// <summary>Takes its place at once.</summary>
    public void Reset()
    {
        (Follows, _direction) = (true, _cart.Rotation);
        LateUpdate();
    }

    protected override void LateUpdate()
    {
        if (Follows)
        {
            var part = ChaseTime <= 0 ? 1 : 1 - MathF.Exp(-Clock.Delta / (ChaseTime * Lag));
            _direction = Quaternion.Normalize(Quaternion.Slerp(_direction, _cart.Rotation, part));
            var (away, height) = (Vector3.Transform(Vector3.UnitY, _root.LocalRotation), _target.LocalPosition.Y);
            var lean = MathF.Asin(-away.X);
            var direction = _direction * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, lean);
            away = new Vector3(0, away.Y, away.Z) / MathF.Cos(lean) * height;
            _camera.Object.Rotation = direction * Quaternion.CreateFromAxisAngle(Vector3.UnitX, Down * MathF.PI / 180);
            _camera.Object.Position = _cart.Position + Vector3.Transform(away, direction);
        }
        _horizon.Show(_camera);
        PlaceLook();
    }

    void PlaceLook()
    {
        if (Camera.Main is not { } main) return;
        var seen = _camera.WorldToScreen(_cart.Position);
        if (seen.Z < 0.5f) return;
        var place = main.ScreenToWorld(new(seen.X, seen.Y));
        var scale = UsualDistance * MathF.Cos(MathF.PI / 6 - Down * MathF.PI / 180) / seen.Z;
        _look.Position = new(place.X, place.Y, _look.Position.Z);
        _look.LocalScale = new(scale, scale, 1);
    }
}

/// <summary>The place far behind a ride: it turns, sinks and rises with the view, and stands on its head in a loop.</summary>
public class Horizon : Component
{
    /// <summary>What lies higher or lower than this on the screen can't be seen any more, in units.</summary>
    const float Highest = 9;

    /// <summary>How far up the tiles reach from the horizon, and how wide most windows are.</summary>
    const float SkyHeight = 3.8f, WindowWidth = 11;

    /// <summary>The pictures that lie side by side, every second one mirrored.</summary>
    internal SceneObject[] _tiles = [];

    internal float _tileWidth;

    /// <summary>The sky over them, seen by whoever looks up.</summary>
    internal SceneObject _above = null!;

    public void Show(Camera camera)
    {
        var ahead = camera.Object.Forward;
        var (right, up) = (camera.Object.Right, camera.Object.Up);
        var level = MathF.Sqrt(ahead.X * ahead.X + ahead.Z * ahead.Z);
        var focus = 3 / MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        var roll = MathF.Atan2(right.Y, up.Y);
        var height = Math.Clamp(focus * ahead.Y / Math.Max(level, 0.001f), -Highest, Highest);
        Object.LocalAngle = -roll * 180 / MathF.PI;
        Object.LocalPosition = new(-height * MathF.Sin(roll), -height * MathF.Cos(roll), Object.LocalPosition.Z);

        _above.IsActive = height + WindowWidth / 2 * MathF.Abs(MathF.Sin(roll)) + 3 * MathF.Abs(MathF.Cos(roll)) > SkyHeight;

        // All around there are as many as the picture needs to fit to itself.
        var around = _tiles.Length * _tileWidth;
        var turned = MathF.Atan2(ahead.X, ahead.Z) / MathF.Tau * around;
        for (var i = 0; i < _tiles.Length; i++)
        {
            var x = i * _tileWidth - turned;
            x -= MathF.Round(x / around) * around;
            _tiles[i].LocalPosition = _tiles[i].LocalPosition with { X = x };
            _tiles[i].IsActive = MathF.Abs(x) < _tileWidth / 2 + 8;
        }
    }
}
