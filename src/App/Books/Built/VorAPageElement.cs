/// <summary>A text or a picture on a page of a built book.</summary>
public class VorAPageElement : IAfterDeserialize
{
    const float DefaultHeight = 6;

    static readonly Color _highlight = new(1, 0.62f, 0.02f);

    /// <summary>What it is: "Text" or "Image".</summary>
    public string Type = "";

    public JsonVector2 Position = new();

    /// <summary>By how many degrees it is turned.</summary>
    public JsonVector3 Rotation = new();

    /// <summary>Counts only if it has a depth.</summary>
    public JsonVector3 Scale = new();

    public string Text = "";

    /// <summary>The picture's name, which its object gets, too.</summary>
    public string ImageName = "";

    /// <summary>The sound that is heard when the picture is clicked.</summary>
    public string AssociatedAudio = "";

    /// <summary>The size of the text's box.</summary>
    public JsonVector2 Bounds = new();

    /// <summary>The most that the text may have.</summary>
    public float FontSize;

    /// <summary>The name of a <see cref="TextAlignment"/>.</summary>
    public string Align = "";

    public string Color = "", HighlightColor = "";

    /// <summary>What the screen reader says for a picture.</summary>
    public string AltText = "";

    /// <summary>Whether the picture can be clicked, and changes when the pointer comes.</summary>
    public bool Highlight;

    public JsonVector2 HighlightScale = new();

    internal Vector3 ScaleValue => Scale.Z == 0 ? Vector3.One : Scale.Vector;
    internal Vector2 BoundsValue => new(Bounds.X, Bounds.Y > 0 ? Bounds.Y : DefaultHeight);
    internal Color ColorValue => NV.Engine.Color.TryParse(Color, out var color) ? color : NV.Engine.Color.White;
    internal Color HighlightColorValue => NV.Engine.Color.TryParse(HighlightColor, out var color) ? color : _highlight;

    /// <exception cref="System.Text.Json.JsonException">There is none of that name.</exception>
    internal TextAlignment Alignment => Align == "" ? TextAlignment.TopLeft
        : Enum.TryParse<TextAlignment>(Align, ignoreCase: true, out var alignment) && !char.IsAsciiDigit(Align[0]) ? alignment
        : throw new System.Text.Json.JsonException($"'{Align}' is no alignment.");

    public void AfterDeserialize()
    {
        if (HighlightScale.Vector == default) HighlightScale.Vector = Vector2.One;
    }
}
