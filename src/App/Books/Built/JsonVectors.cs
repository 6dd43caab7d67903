/// <summary>Two numbers of a book's document.</summary>
public class JsonVector2
{
    public float X, Y;

    public JsonVector2() { }
    public JsonVector2(Vector2 vector) => Vector = vector;

    public Vector2 Vector { get => new(X, Y); set => (X, Y) = (value.X, value.Y); }
}

/// <summary>Three numbers of a book's document.</summary>
public class JsonVector3
{
    public float X, Y, Z;

    public JsonVector3() { }
    public JsonVector3(Vector3 vector) => (X, Y, Z) = (vector.X, vector.Y, vector.Z);

    public Vector3 Vector => new(X, Y, Z);
}
