using System.Numerics;
using NV.Common;
using NV.Engine;
using NV.Input;

namespace NV.App.Tests;

/// <summary>A stepped run with a scene of boxes that are dragged and dropped by real pointer events; a box is one unit wide.</summary>
sealed class DragFixture : IDisposable
{
    public readonly SteppedRun Stepped = new();
    public readonly Scene Scene = Scenes.Create("Test");

    /// <summary>What happened, as "zone event thing".</summary>
    public readonly List<string> Heard = [];

    Vector2 _pointer;

    public DragFixture() => Scene.Add(new("Camera") { new Camera() });

    public void Dispose() => Stepped.Dispose();

    /// <summary>A sleeping box with its components.</summary>
    public static SceneObject Box(string name, float x, float y, params Component[] components)
    {
        var box = new SceneObject(name) { new BoxCollider(1, 1) };
        foreach (var component in components) box.Add(component);
        box.LocalPosition = new(x, y, 0);
        return box;
    }

    public Dragable AddDragable(string name, float x, float y, DropZoneBehavior behavior = DropZoneBehavior.TWEEN_TO_CENTER_OF_DROP_ZONE)
    {
        var dragable = new Dragable { dropZoneBehavior = behavior };
        Scene.Add(Box(name, x, y, dragable));
        dragable.OnDroppedNotOnDropZone += (_, args) => Heard.Add($"none drop {args.GameObject}");
        return dragable;
    }

    public DropZone AddZone(string name, float x, float y, DropZone? zone = null)
    {
        zone ??= new();
        Scene.Add(Box(name, x, y, zone));
        zone.OnEnterDropZone += (_, args) => Heard.Add($"{args.Triggered} enter {args.GameObject}");
        zone.OnExitDropZone += (_, args) => Heard.Add($"{args.Triggered} exit {args.GameObject}");
        zone.OnDropOnZone += (_, args) => Heard.Add($"{args.Triggered} drop {args.GameObject}");
        zone.OnDropWrongObject += (_, args) => Heard.Add($"{args.Triggered} wrong {args.GameObject}");
        return zone;
    }

    /// <summary>What was heard since the last look.</summary>
    public string[] Listen()
    {
        string[] heard = [.. Heard];
        Heard.Clear();
        return heard;
    }

    public static Vector2 PlaceOf(float x, float y) => SyntheticPointer.PlaceOf(new Vector3(x, y, 0));

    /// <summary>Presses the thing and moves far enough for a drag.</summary>
    public void Take(Component thing)
    {
        Stepped.Frame();
        var place = SyntheticPointer.PlaceOf(thing.Object);
        SyntheticPointer.Press(place);
        SyntheticPointer.Move(place + new Vector2(12, 0));
        SyntheticPointer.Move(place);
        _pointer = place;
    }

    /// <summary>Carries what is held there, slowly enough that everything notices it.</summary>
    public void Carry(float x, float y)
    {
        const int Steps = 8;
        var (from, to) = (_pointer, PlaceOf(x, y));
        for (var step = 1; step <= Steps; step++)
        {
            SyntheticPointer.Move(_pointer = Vector2.Lerp(from, to, step / (float)Steps));
            Stepped.Frame();
        }
    }

    public void Drop(Component thing, float x, float y)
    {
        Take(thing);
        Carry(x, y);
        SyntheticPointer.Release();
        Stepped.Play(1.5);
    }
}
