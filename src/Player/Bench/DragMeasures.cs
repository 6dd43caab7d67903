using System.Numerics;
using NV.Common;
using NV.Engine;
using NV.Input;

namespace NV.Player;

/// <summary>Measures a board on which a student drags, without drawing.</summary>
static class DragMeasures
{
    public static readonly Measure[] All =
    [
        new("dragging: a piece carried over a board of 40 pieces and 20 zones", 0.3, "ms", () => CarryPiece(reports: 1)),
        new("dragging: the same with a mouse that tells of 16 places a frame", 0.6, "ms", () => CarryPiece(reports: 16)),
    ];

    static double CarryPiece(int reports)
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Board");
        scene.Add(new("Camera") { new Camera() });
        var zones = Rows<DropZone>(20, 0.5f);
        var pieces = Rows<Dragable>(40, -2.5f);
        scene.Add(new("Slots")
        {
            new DragMultipleChoice { _draggables = pieces, _locations = zones, _insertMode = MultiChoiceInputInteractionMode.Drag },
        });
        run.Play(1);
        SyntheticPointer.Press(SyntheticPointer.PlaceOf(pieces[0].Object));
        var frame = 0;
        return Measure.Milliseconds(60, () =>
        {
            for (var i = 0; i < reports; i++)
                SyntheticPointer.Move(SyntheticPointer.PlaceOf(new Vector3(4 * MathF.Sin((frame + (float)i / reports) / 30), 0.7f, 0)));
            frame++;
            run.Frame();
        });

        List<T> Rows<T>(int count, float y) where T : Component, new() => [.. Enumerable.Range(0, count).Select(i =>
        {
            var part = new T();
            scene.Add(new($"{typeof(T).Name} {i}") { new Sprite(), new BoxCollider(0.8f, 0.4f), part }).Position =
                new(i % 10 - 4.5f, y + i / 10 * 0.5f, 0);
            return part;
        })];
    }
}
