using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>What is drawn: pictures, things and places by their names, and how they join in.</summary>
public static partial class Art
{
    /// <summary>
    /// A picture by its name: of a file beside the recipe, of a word, of the kit's art (see <see cref="Of"/> for those that are words,
    /// too), or an illustration such as "en-book-01/page-1". Without a height it has its own size.
    /// </summary>
    public static SceneObject Picture(string name, float height = 0, [CallerFilePath] string recipe = "")
    {
        var size = Ingredients.SizeOf(name, Path.GetDirectoryName(recipe)!);
        if (height > 0) size *= height / size.Y;
        return new(name) { new Sprite(name) { Size = Stage.Units(size.X, size.Y) } };
    }

    /// <summary>A thing or a character of the kit's art by its plain name, whatever words there are.</summary>
    public static SceneObject Of(string name, float height = 0, [CallerFilePath] string recipe = "") =>
        Picture(Ingredients.ThingOf(name, Path.GetDirectoryName(recipe)!), height, recipe);

    /// <summary>The shadow below what stands on the ground, as wide as that is.</summary>
    internal static SceneObject GroundShadow(SceneObject thing) =>
        Picture("ground-shadow", thing.Get<Sprite>()!.Size.X * Stage.PixelsPerUnit * 0.16f)
        .Beside(0, -3);

    /// <summary>A picture of one colour, to be given any.</summary>
    public static SceneObject Icon(string name, Color color, float size = 36) =>
        new(name) { new Sprite("icon-" + name) { Size = Stage.Units(size, size), Color = color } };

    /// <summary>Fills the screen, also beside the play area; white without a name. In odd windows it goes on as its mirror image.</summary>
    public static SceneObject Background(string name)
    {
        if (name == "") return Background(Colors.White);
        return new("Background") { new Sprite("background-" + name) { Order = -100 }, new PlaceBeyond() };
    }

    /// <summary>Fills the screen with a plain colour, also beside the play area.</summary>
    public static SceneObject Background(Color color) =>
        new("Background") { new Sprite(Plain) { Mode = PictureMode.Stretched, Size = Stage.Units(4000, 2400), Color = color,
            Order = -100 } };

    /// <summary>The one who asks the questions: "neutral", "happy", "thinking" or "surprised".</summary>
    public static SceneObject Mascot(string mood = "neutral", float size = 152) =>
        new("Mascot") { new Sprite("mascot-" + mood) { Size = Stage.Units(size, size) } };

    /// <summary>A white picture, to be given any colour and size.</summary>
    internal static Picture Plain => Shapes.Picture(new(8, 8, 0, Colors.White));

    internal static SceneObject Shaped(string name, Shape shape, Color? color = null) =>
        new(name) { new Sprite(Shapes.Picture(shape)) { Mode = PictureMode.Stretched, Size = Stage.Units(shape.Width, shape.Height),
            Color = color
            ?? Colors.White } };
}
