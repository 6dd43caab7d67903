namespace NV.Baker;

public static partial class Stage
{
    const string Face = "Face";

    /// <summary>A white card with soft shadow, for everything that is read or chosen. Its things go in <c>on</c>, placed from its middle.</summary>
    public static SceneObject Card(float width, float height, float radius = 36, params SceneObject[] on) =>
        Raised("Card", width, height, radius, Paper with { Lip = "#D9E0EA" }, lip: 7, Shadow.Card, on);

    /// <summary>A card with a picture, as answers are.</summary>
    public static SceneObject PictureCard(string picture, float width = 276, float height = 328, float radius = 36) =>
        Card(width, height, radius, Picture(picture, Math.Min(188, width * 0.68f)));

    /// <summary>A word to be tapped or dragged.</summary>
    public static SceneObject WordTile(string word, float width = 178, float height = 76) =>
        Raised(word, width, height, 20, Sun, lip: 5, Shadow.Button, Text(word, 40));

    /// <summary>A letter to be tapped or dragged.</summary>
    public static SceneObject LetterTile(string letter, float size = 84) =>
        Raised(letter, size, size, 20, Sun, lip: 6, Shadow.Button, Text($"<b>{letter}</b>", size * 0.57f));

    /// <summary>Where a word is missing, or was taken away.</summary>
    public static SceneObject Gap(float width = 178, float height = 76) =>
        new("Gap") { new Sprite(Shapes.Picture("gap", new(width, height, 18, "#E6EDF8") { Edge = 3, EdgeColor = "#A9BAD6", IsDotted = true })) };

    /// <summary>A flat area for things that belong together.</summary>
    public static SceneObject Panel(float width, float height, float radius = 24, Color? color = null) =>
        Shaped("Panel", $"flat-{radius}", new(width, height, radius, White), color ?? PaperColor);

    /// <summary>A face on a lip of its own shape.</summary>
    static SceneObject Raised(string name, float width, float height, float radius, Paint paint, float lip, Shadow shadow, params SceneObject[] on)
    {
        var look = $"{paint.Top.ToHex()}-{radius}";
        var face = Shaped(Face, $"face-{look}", new(width, height, radius, paint.Top, paint.Bottom) { Edge = paint.Edge == default ? 0 : 3, EdgeColor = paint.Edge });
        foreach (var thing in on) face.Add(thing);
        return new(name)
        {
            Shaped("Lip", $"lip-{look}-{shadow}", new(width, height + lip, radius, paint.Lip) { Shadow = shadow }).Beside(0, lip / 2),
            face,
        };
    }
}
