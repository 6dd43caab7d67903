/// <summary>A place on the page of a book, with y down.</summary>
public class DecodableBookJSONPoint
{
    public float X, Y;

    /// <summary>The place on the page with y up.</summary>
    public Vector2 Position => new(X, -Y);
}
