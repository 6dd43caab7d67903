namespace NV.Common;

/// <summary>Places objects in a row, each by its own size, or shuffles them among the places where they stand.</summary>
public class LayoutGroup : Component
{
    /// <summary>The objects to lay out; without any, those right below this one.</summary>
    internal List<SceneObject> _objects = [];

    /// <summary>Where the row leads; zero leaves everything where it is.</summary>
    public Vector2 LayoutDirection;

    /// <summary>The gap between two objects.</summary>
    public float Padding;

    internal bool _shuffleLocations;

    /// <summary>Whether the middle of the row, not its start, lies on this object.</summary>
    internal bool _centerOnParent;

    /// <summary>The least size with which an object counts.</summary>
    internal Vector2 _minimumBounds;

    internal Vector2 _offset;

    public void Layout() => Layout(_objects);

    public void Layout(IReadOnlyList<SceneObject> objects) => Layout(objects, LayoutDirection, Padding, false);

    public void Layout(IReadOnlyList<SceneObject> objects, Vector2 direction, float padding, bool centerOnParent)
    {
        if (IsNone(direction)) return;
        var cursor = _offset;
        foreach (var target in objects)
        {
            GetSize(target, out var size, out var pivot);
            size = Vector2.Max(size, _minimumBounds);
            if (size.X <= 0 || size.Y <= 0) continue;
            var step = direction * size;
            var anchor = new Vector2(direction.X < 0 ? 1 - pivot.X : pivot.X, direction.Y < 0 ? 1 - pivot.Y : pivot.Y);
            target.LocalPosition = new(cursor + step * anchor, 0);
            cursor += step + direction * padding;
        }
        if (!centerOnParent) return;
        var half = (cursor - direction * padding) / 2;
        foreach (var target in objects) target.LocalPosition -= new Vector3(half, 0);
    }

    /// <summary>What an object counts with: its picture's size or its rectangle's.</summary>
    /// <param name="pivot">Which part of it lies on its position.</param>
    public void GetSize(SceneObject target, out Vector2 size, out Vector2 pivot)
    {
        (size, pivot) = (default, new(0.5f));
        if (target.Get<Sprite>() is { Picture: { } picture } sprite)
            (size, pivot) = (sprite.Size * new Vector2(target.LocalScale.X, target.LocalScale.Y), picture.Pivot);
        else if (target.Rectangle is { } rectangle) (size, pivot) = (rectangle.Size, rectangle.Pivot);
        else Log.Warning($"Unknown object: {target.Name}");
    }

    /// <summary>Moves each object to where one of them stood; returns which one that was, for each of them.</summary>
    public List<SceneObject> ShuffleLocations(IReadOnlyList<SceneObject> objects)
    {
        var places = objects.Select(target => (target.Position, Object: target)).ToList();
        places.Shuffle();
        for (var i = 0; i < objects.Count; i++) objects[i].Position = places[i].Position;
        return [.. places.Select(place => place.Object)];
    }

    protected override void Started()
    {
        if (_objects.Count == 0) _objects = [.. Object.Children];
        if (!IsNone(LayoutDirection)) Layout(_objects, LayoutDirection, Padding, _centerOnParent);
        else if (_shuffleLocations) ShuffleLocations(_objects);
    }

    static bool IsNone(Vector2 direction) => direction.LengthSquared() < 1e-10f;
}
