using System.Runtime.CompilerServices;

namespace NV.Baker.Tests;

/// <summary>The tables of pictures that lie in this folder, each as a still picture for a second.</summary>
static class Sketches
{
    [Recipe]
    static ProgramScene AllSketches()
    {
        var play = new StateMachine("Play");
        var pictures = Directory.GetFiles(Folder(), "*.tsv").Order(StringComparer.Ordinal).Select(Draw).ToList();
        play.States =
        [
            .. pictures.Select((picture, i) => new State($"{i}")
            {
                new Hide(pictures[Math.Max(i - 1, 0)]), new Show(picture), new Delay(1), Then($"{i + 1}"),
            }),
            new($"{pictures.Count}"),
        ];
        return new("Sketches") { play, pictures };
    }

    static SceneObject Draw(string table)
    {
        var name = Path.GetFileNameWithoutExtension(table);
        var sketch = new Sketch(name, table);
        var picture = Stage.Group(name, [Art.Background(sketch.Place), .. sketch.Layers.Select(layer => layer.Thing),
            Texts.Of(name, 33).At(640, 690)]);
        picture.IsActive = false;
        return picture;
    }

    static string Folder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
