using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using nkast.Aether.Physics2D.Dynamics;
using Flat = nkast.Aether.Physics2D.Common.Vector2;
using Solid = nkast.Aether.Physics2D.Dynamics.Body;
using Vector2 = System.Numerics.Vector2;
using Vector3 = System.Numerics.Vector3;

namespace NV.Engine;

/// <summary>
/// A thing with weight: it falls, flies when it is thrown, and bounces off others of its kind. Its shape is that of all colliders on and
/// below its object, but for triggers. Whoever moves the object puts it there; it goes on from that place.
/// </summary>
public sealed class Weight : Component
{
    /// <summary>Whether it stays where it is put, and others bounce off it.</summary>
    internal bool _isFixed;

    /// <summary>Whether it never turns.</summary>
    internal bool _isUpright;

    /// <summary>How much it feels of <see cref="Throw.Gravity"/>.</summary>
    internal float _gravity = 1;

    /// <summary>The part of its speed that is left after a bounce.</summary>
    internal float _bounce = 0.3f;
    internal float _friction = 0.4f;

    /// <summary>How heavy each square unit is, against that of others.</summary>
    internal float _density = 1;

    Solid? _solid;
    Vector3 _shown;
    Vector2 _before, _speed;
    float _angleBefore, _spin;

    /// <summary>Raised when it has run into something: with the other one, and how fast they came together.</summary>
    public event Action<Weight, float>? Hit;

    /// <summary>How fast it moves, in units a second.</summary>
    public Vector2 Speed
    {
        get => _solid is { } solid ? From(solid.LinearVelocity) : _speed;
        set
        {
            _speed = value;
            _solid?.LinearVelocity = To(value);
        }
    }

    /// <summary>How fast it turns, in degrees a second, counter-clockwise.</summary>
    public float Spin
    {
        get => _solid is { } solid ? float.RadiansToDegrees(solid.AngularVelocity) : _spin;
        set
        {
            _spin = value;
            _solid?.AngularVelocity = float.DegreesToRadians(value);
        }
    }

    /// <summary>Whether nothing moves it any more until something hits it.</summary>
    public bool IsAtRest => _solid is { Awake: false };

    internal bool IsMoving => _solid is { BodyType: BodyType.Dynamic, Awake: true };

    internal void Enter(World world)
    {
        _solid = new() { BodyType = _isFixed ? BodyType.Kinematic : BodyType.Dynamic, FixedRotation = _isUpright, Tag = this };
        _solid.IgnoreGravity = true; // each has its own
        foreach (var collider in Object.GetAllBelow<Collider>())
            if (!collider.IsTrigger) AddShape(_solid, collider);
        foreach (var part in _solid.FixtureList)
        {
            (part.Restitution, part.Friction) = (_bounce, _friction);
            part.OnCollision += (own, other, _) =>
            {
                Physics.Note(this, (Weight)other.Body.Tag);
                return true;
            };
        }
        world.Add(_solid);
        Place();
        (Speed, Spin) = (_speed, _spin);
    }

    internal void Leave(World world)
    {
        if (_solid == null) return;
        (_speed, _spin) = (default, 0);
        world.Remove(_solid);
        _solid = null;
    }

    internal void BeforeStep()
    {
        if (Object.Position != _shown) Place();
        if (!IsMoving) return;
        _solid!.ApplyForce(To(new(0, Throw.Gravity * _gravity * _solid.Mass)));
        (_before, _angleBefore, _speed) = (From(_solid.Position), _solid.Rotation, Speed);
    }

    /// <summary>The speed of the last step's beginning, before anything was hit.</summary>
    internal Vector2 SpeedBefore => _speed;

    internal void RunHit(Weight other, float speed) => Hit?.Invoke(other, speed);

    /// <summary>Shows it between the last two steps, so that it moves evenly at any frame rate.</summary>
    /// <param name="part">Of the way from one to the other.</param>
    internal void Show(float part)
    {
        if (_solid is not { BodyType: BodyType.Dynamic } solid || (!solid.Awake && part < 1)) return;
        var place = Vector2.Lerp(_before, From(solid.Position), part);
        Object.Position = new(place, Object.Position.Z);
        if (!_isUpright) Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.Lerp(_angleBefore, solid.Rotation, part));
        _shown = Object.Position;
    }

    /// <summary>Takes over where somebody has put the object.</summary>
    void Place()
    {
        var turned = Vector3.Transform(Vector3.UnitX, Object.Rotation);
        _shown = Object.Position;
        _solid!.SetTransform(To(new(_shown.X, _shown.Y)), MathF.Atan2(turned.Y, turned.X));
        (_before, _angleBefore, _solid.Awake) = (From(_solid.Position), _solid.Rotation, true);
    }

    void AddShape(Solid solid, Collider collider)
    {
        // as seen from the object, in the size of the world
        Matrix4x4.Invert(Matrix4x4.CreateFromQuaternion(Object.Rotation) * Matrix4x4.CreateTranslation(Object.Position), out var toOwn);
        var own = collider.Object.World * toOwn;
        var points = collider.Shape.ToArray().Select(point => To(Vector2.Transform(point, own))).ToArray();
        var scale = Vector3.Abs(collider.Object.Scale);
        var radius = collider.Rounding * Math.Max(scale.X, scale.Y);
        if (radius > 0)
            foreach (var point in points) solid.CreateFixture(new CircleShape(radius, _density) { Position = point });
        if (points.Length < 2) return;
        if (radius > 0) points = Sides(points[0], points[^1], radius);
        var corners = new Vertices(points);
        corners.ForceCounterClockWise();
        foreach (var piece in corners.IsConvex() && corners.Count <= nkast.Aether.Physics2D.Settings.MaxPolygonVertices
            ? [corners] : Triangulate.ConvexPartition(corners, TriangulationAlgorithm.Bayazit))
            solid.CreateFixture(new PolygonShape(piece, _density));
    }

    /// <summary>What lies between the round ends of a capsule.</summary>
    static Flat[] Sides(Flat from, Flat to, float radius)
    {
        var along = to - from;
        if (along.Length() < 1e-4f) along = new(1e-4f, 0);
        var side = Vector2.Normalize(new Vector2(-along.Y, along.X)) * radius;
        return [from - To(side), to - To(side), to + To(side), from + To(side)];
    }

    static Flat To(Vector2 vector) => new(vector.X, vector.Y);
    static Vector2 From(Flat vector) => new(vector.X, vector.Y);
}
