namespace NV.Baker;

public static partial class Stage
{
    /// <summary>A picture by its name: of the kit's art, of a file beside the recipe, or of a word. Without a height it is shown at its own size.</summary>
    public static SceneObject Picture(string name, float height = 0) => new(name) { new Sprite(name) { Size = Units(height, height) } };

    /// <summary>A picture of one colour, to be given any.</summary>
    public static SceneObject Icon(string name, Color color, float size = 36) => new(name) { new Sprite("icon-" + name) { Size = Units(size, size), Color = color } };

    /// <summary>Fills the screen, also beside the play area.</summary>
    public static SceneObject Background(string name) => new("Background") { new Sprite("background-" + name) { Order = -100 } };

    /// <summary>The one who asks the questions: "neutral", "happy", "thinking" or "surprised".</summary>
    public static SceneObject Mascot(string mood = "neutral", float size = 152) => new("Mascot") { new Sprite("mascot-" + mood) { Size = Units(size, size) } };
}
