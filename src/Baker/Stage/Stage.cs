using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>
/// The kit that recipes build their scenes from. All sizes and places are pixels of the 1280 × 720 pictures that show the design:
/// x to the right, y down, and a thing's place is its middle. <c>At</c> places it on the screen, <c>Beside</c> within what holds it.
/// </summary>
public static partial class Stage
{
    /// <summary>How many pixels of the design a unit of the world has.</summary>
    public const float PixelsPerUnit = 120;

    /// <summary>How many pixels a font size of 1 has: a tenth of a unit.</summary>
    internal const float PixelsPerFontSize = PixelsPerUnit / 10;

    internal const float MiddleX = 640, MiddleY = 360;

    /// <summary>The width of a card that doesn't touch the edges of a 4:3 window.</summary>
    internal const float WidestCard = 936;

    /// <summary>How wide each of two cards side by side is, and where they stand.</summary>
    internal const float HalfCard = WidestCard / 2 - 12, LeftX = MiddleX - WidestCard / 4 - 6, RightX = MiddleX + WidestCard / 4 + 6;

    internal static string Folder { get; } = Path.GetDirectoryName(File())!;

    /// <summary>Places a thing on the screen.</summary>
    public static SceneObject At(this SceneObject thing, float x, float y) => thing.Beside(x - MiddleX, y - MiddleY);

    /// <summary>A place on the screen, for things that move there.</summary>
    public static Vector3 OnScreen(float x, float y) => new Vector3(x - MiddleX, MiddleY - y, 0) / PixelsPerUnit;

    /// <summary>Places a thing inside another one, counted from the middle of that.</summary>
    public static SceneObject Beside(this SceneObject thing, float right, float down)
    {
        thing.LocalPosition = new(right / PixelsPerUnit, -down / PixelsPerUnit, thing.LocalPosition.Z);
        return thing;
    }

    /// <summary>Shows a thing larger or smaller than its picture.</summary>
    public static SceneObject Scaled(this SceneObject thing, float by)
    {
        thing.LocalScale *= new Vector3(by, by, 1);
        return thing;
    }

    /// <summary>Turns a thing by some degrees, counter-clockwise.</summary>
    public static SceneObject Turned(this SceneObject thing, float degrees)
    {
        thing.LocalAngle = degrees;
        return thing;
    }

    /// <summary>Lets a group turn and grow around a point of the screen; what is in it stays where it is.</summary>
    public static SceneObject Around(this SceneObject group, float x, float y)
    {
        var way = OnScreen(x, y) - group.LocalPosition;
        group.LocalPosition += way;
        foreach (var thing in group.Children) thing.LocalPosition -= way;
        return group;
    }

    /// <summary>Adds something behind all that a thing has already.</summary>
    public static SceneObject AddBehind(this SceneObject thing, SceneObject part)
    {
        thing.Add(part);
        part.Index = 0;
        return part;
    }

    /// <summary>Gives a thing the name by which scripts find it.</summary>
    public static SceneObject Named(this SceneObject thing, string name)
    {
        thing.Name = name;
        return thing;
    }

    /// <summary>
    /// Several things under one name; it stands in the middle of the screen, so that places within it are places on the screen.
    /// </summary>
    public static SceneObject Group(string name, params IEnumerable<SceneObject> things)
    {
        var group = new SceneObject(name);
        foreach (var thing in things) group.Add(thing);
        return group;
    }

    /// <summary>Several things side by side, in the middle of the screen.</summary>
    /// <param name="step">From the middle of one to that of the next.</param>
    public static SceneObject Row(string name, float y, float step, params SceneObject[] things)
    {
        for (var i = 0; i < things.Length; i++) things[i].Beside((i - (things.Length - 1) / 2f) * step, y - MiddleY);
        return Group(name, things);
    }

    /// <summary>Holds things that keep to the <see cref="Edge"/>s of the window, whatever its shape.</summary>
    public static SceneObject Screen(params SceneObject[] edges)
    {
        var screen = new SceneObject("Screen") { new Canvas { FillsScreen = true }, new Rectangle(800, 600) };
        foreach (var edge in edges) screen.Add(edge);
        return screen;
    }

    /// <summary>
    /// Things placed <see cref="Beside"/> a point of the window: 0, 0 is its upper left corner, 1, 1 the lower right one.
    /// </summary>
    public static SceneObject Edge(float x, float y, params SceneObject[] things)
    {
        var edge = new SceneObject("Edge") { new Rectangle(0, 0) { AnchorMin = new(x, 1 - y), AnchorMax = new(x, 1 - y) } };
        edge.LocalScale = new(100, 100, 1);
        foreach (var thing in things) edge.Add(thing);
        return edge;
    }

    internal static Vector2 Units(float width, float height) => new Vector2(width, height) / PixelsPerUnit;

    static string File([CallerFilePath] string file = "") => file;
}
