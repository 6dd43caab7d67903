namespace NV.Engine;

/// <summary>Where an object is: y up, z away from the viewer, 100 picture pixels to a unit.</summary>
public sealed partial class SceneObject
{
    Vector3 _localPosition, _localScale = Vector3.One;
    Quaternion _localRotation = Quaternion.Identity;
    Matrix4x4 _world;
    bool _isWorldStale = true; // then that of everything below is, too

    /// <summary>The object's rectangle in the interface layer, which then decides on x and y.</summary>
    public Rectangle? Rectangle { get; private set; }

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (_localPosition == value) return;
            _localPosition = value;
            Moved();
            Rectangle?.Follow();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            _localRotation = value;
            Moved();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value) return;
            _localScale = value;
            Moved();
        }
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? _localRotation : Parent.Rotation * _localRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>The scale in the world; exact as long as nothing above is turned and stretched at once.</summary>
    public Vector3 Scale
    {
        get => Parent is null ? _localScale : Parent.Scale * _localScale;
        set
        {
            var above = Parent?.Scale ?? Vector3.One;
            LocalScale = new(Divide(value.X, above.X), Divide(value.Y, above.Y), Divide(value.Z, above.Z));
        }
    }

    /// <summary>Its rotation below the parent: degrees about x, y and z, 0 to 360, turned in the order z, x, y.</summary>
    public Vector3 LocalAngles
    {
        get => Angles.Of(_localRotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    /// <summary>Its angle below the parent: degrees in the picture plane, counter-clockwise.</summary>
    public float LocalAngle
    {
        get => LocalAngles.Z;
        set => LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, value * MathF.PI / 180);
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>Leads from the object's own space to the world.</summary>
    public Matrix4x4 World
    {
        get
        {
            if (!_isWorldStale) return _world;
            _world = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation);
            _world.Translation = _localPosition;
            if (Parent is not null) _world *= Parent.World;
            _isWorldStale = false;
            return _world;
        }
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(World, out var inverse) ? Vector3.Transform(world, inverse) : FlatToLocal(world);

    /// <summary>Something squeezed to nothing along one axis has no inverse: that axis then reads 0.</summary>
    Vector3 FlatToLocal(Vector3 world)
    {
        var turned = Vector3.Transform(world - Position, Quaternion.Inverse(Rotation));
        var scale = Scale;
        return new(Divide(turned.X, scale.X), Divide(turned.Y, scale.Y), Divide(turned.Z, scale.Z));
    }

    /// <summary>Moves x and y as a rectangle says, which need not follow.</summary>
    internal void SetFlatPosition(Vector2 position)
    {
        if (_localPosition.X == position.X && _localPosition.Y == position.Y) return;
        _localPosition = new(position, _localPosition.Z);
        Moved();
    }

    void Moved()
    {
        if (_isWorldStale) return;
        _isWorldStale = true;
        foreach (var child in _children) child.Moved();
    }

    static float Divide(float value, float by) => by == 0 ? 0 : value / by;
}
