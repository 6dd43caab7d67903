namespace NV.Input;

/// <summary>Gives its object another place, size and turn each time it appears. Each range is its least and its greatest value.</summary>
public class Randomize : Component
{
    /// <summary>The ranges of what is added to the place that the object has in the scene.</summary>
    public Vector2 PositionX, PositionY, PositionZ;

    /// <summary>The size itself: a range left at 0 makes the object vanish.</summary>
    public Vector2 ScaleX, ScaleY, ScaleZ;

    /// <summary>The ranges of its rotation, in degrees.</summary>
    public Vector2 RotationX, RotationY, RotationZ;

    Vector3 _position;

    public void Randomizer()
    {
        Object.LocalPosition = _position + Draw(PositionX, PositionY, PositionZ);
        Object.LocalScale = Draw(ScaleX, ScaleY, ScaleZ);
        Object.Rotation = Angles.ToRotation(Draw(RotationX, RotationY, RotationZ));
    }

    protected override void Created() => _position = Object.LocalPosition;

    protected override void SwitchedOn() => Randomizer();

    static Vector3 Draw(Vector2 x, Vector2 y, Vector2 z) => new(Chance.Float(x.X, x.Y), Chance.Float(y.X, y.Y), Chance.Float(z.X, z.Y));
}
