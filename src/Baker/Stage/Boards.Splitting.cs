using System.Runtime.CompilerServices;

namespace NV.Baker;

public static partial class Boards
{
    /// <summary>A word with each letter on a thing of the art, and a bar of the art that is dragged between two of them.</summary>
    /// <param name="step">From one letter to the next; long words shrink until they fit the width.</param>
    public static SplitThings SplitThings(string thing, float height, float step, string bar, float barHeight, float width = 900,
        [CallerFilePath] string recipe = "")
    {
        const int MostLetters = 14;
        const float Size = 60, Gap = 52;
        var word = Texts.Fitting(Size, width, color: Color.Clear);
        word.Add(new SmartText());
        var look = Art.Of(bar, barHeight, recipe);
        look.Add(new BoxCollider());
        look.Add(new Clickable());
        look.LocalPosition += new Vector3(0, 0, -0.2f);
        var splitter = new WordSplitter { SplitterSprite = look.Get<Clickable>()!, _cell = step / Size, _gap = Gap / Size };
        word.Add(splitter);
        SceneObject[] things = [.. Enumerable.Range(0, MostLetters)
            .Select(_ => Prompts.Thing(thing, height, Stage.MiddleX, Stage.MiddleY, recipe: recipe).Object)];
        var shown = new SplitThings { _splitter = splitter, _things = things, _fontSize = Size / Stage.PixelsPerFontSize };
        Stage.Group("SplitWord", [.. things, word, look.Reads("Bar")]).Add(shown);
        return shown;
    }
}
