using System.Runtime.CompilerServices;

namespace NV.Baker;

public static partial class Stage
{
    /// <summary>
    /// A picture by its name: of a file beside the recipe, of the kit's art, or of a word. Without a height it has its own size.
    /// </summary>
    public static SceneObject Picture(string name, float height = 0, [CallerFilePath] string recipe = "")
    {
        var size = Ingredients.SizeOf(name, Path.GetDirectoryName(recipe)!);
        if (height > 0) size *= height / size.Y;
        return new(name) { new Sprite(name) { Size = Units(size.X, size.Y) } };
    }

    /// <summary>A picture of one colour, to be given any.</summary>
    public static SceneObject Icon(string name, Color color, float size = 36) => new(name) { new Sprite("icon-" + name) { Size = Units(size, size), Color = color } };

    /// <summary>Fills the screen, also beside the play area.</summary>
    public static SceneObject Background(string name) => new("Background") { new Sprite("background-" + name) { Order = -100 } };

    /// <summary>The same for a plain colour.</summary>
    public static SceneObject Background(Color color) =>
        new("Background") { new Sprite(Plain) { Mode = PictureMode.Stretched, Size = Units(4000, 2400), Color = color, Order = -100 } };

    /// <summary>The one who asks the questions: "neutral", "happy", "thinking" or "surprised".</summary>
    public static SceneObject Mascot(string mood = "neutral", float size = 152) => new("Mascot") { new Sprite("mascot-" + mood) { Size = Units(size, size) } };

    /// <summary>White, to be given any colour and size.</summary>
    static Picture Plain => Shapes.Picture(new(8, 8, 0, White));
}
