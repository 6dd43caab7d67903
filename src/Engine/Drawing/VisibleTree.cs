/*
 * Keeps flat lists of visuals, masks and pointer targets and answers from them what is drawn, hit
 * or covered. Read gathers the lists, and List makes the views in the order they are painted.
 * Because the inherited values in the shared Surroundings hold for one view at a time, HitsAt and
 * Survey settle them anew for each view before testing and sorting its entries. PlaceOf and AreaOf
 * for an object need neither step, since they only project its bounds through the front view that
 * shows it.
 */
using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>
/// Everything that can be seen or hit, in tree order, with what it inherits; gathered anew only after the tree has changed.
/// </summary>
sealed class VisibleTree
{
    /// <param name="Index">Its place in the tree, among all components.</param>
    public readonly record struct Entry(Component Component, Surroundings? Around, int Index);

    readonly List<Entry> _visuals = [], _masks = [], _targets = [];
    /// <summary>
    /// Parents stand before their children, as Settle reads the values already worked out above.
    /// </summary>
    readonly List<Surroundings> _places = [];
    /// <summary>
    /// Null is kept too, for objects that inherit nothing.
    /// </summary>
    readonly Dictionary<SceneObject, Surroundings?> _placeOf = [];
    readonly List<Camera> _cameras = [];
    /// <summary>
    /// HitsAt, Survey and ToScreen all refill this list, so none of them may be called while
    /// another loops over it.
    /// </summary>
    readonly List<ViewPort> _ports = [];
    readonly List<(DrawOrder Order, PointerHit Hit)> _found = [];
    Component[] _components = [];

    /// <summary>
    /// The span looks into the list itself: call Read first, and don't hold it across a later Read.
    /// </summary>
    public ReadOnlySpan<Entry> Visuals => CollectionsMarshal.AsSpan(_visuals);
    public ReadOnlySpan<Entry> Masks => CollectionsMarshal.AsSpan(_masks);

    public void Read()
    {
        var components = TreeOrder.Of<Component>();
        // The same array means an unchanged tree, so the lists stay as they are.
        if (ReferenceEquals(components, _components)) return;
        _components = components;
        _visuals.Clear();
        _masks.Clear();
        _targets.Clear();
        _places.Clear();
        _placeOf.Clear();
        for (var i = 0; i < components.Length; i++)
        {
            var component = components[i];
            if (component is not (Visual or Collider or PointerBlocker)) continue;
            var entry = new Entry(component, PlaceOf(component.Object, i), i);
            if (component is SpriteMask) _masks.Add(entry);
            else if (component is Visual) _visuals.Add(entry);
            // An object can enter more than once, say with a collider and a visual, and is then
            // hit once for each.
            if (component is Collider || component.Object.Rectangle is not null) _targets.Add(entry);
        }
    }

    /// <summary>Lists cameras by rising depth, then the canvases that lie over the screen.</summary>
    public void List(List<ViewPort> ports)
    {
        ports.Clear();
        _cameras.Clear();
        foreach (var camera in TreeOrder.Of<Camera>())
        {
            // Equal depths keep their tree order: with depths 0, 1, 0 the third camera moves
            // before the second but stays behind the first.
            var place = _cameras.Count;
            while (place > 0 && _cameras[place - 1].Depth > camera.Depth) place--;
            _cameras.Insert(place, camera);
        }
        foreach (var camera in _cameras) ports.Add(ViewPort.Of(camera));
        foreach (var canvas in TreeOrder.Of<Canvas>())
            if (canvas.IsOverScreen) ports.Add(ViewPort.Of(canvas));
    }

    /// <summary>Works out what is inherited, as one view sees it.</summary>
    public void Settle(in ViewPort port)
    {
        foreach (var place in _places) place.Settle(port);
    }

    /// <summary>Finds what lies at a place, from front to back.</summary>
    public void HitsAt(Vector2 screen, List<PointerHit> hits)
    {
        hits.Clear();
        Read();
        List(_ports);
        // The last view is painted on top, so going backwards puts its hits first; sorting is only
        // needed within a view.
        for (var i = _ports.Count - 1; i >= 0; i--)
        {
            var port = _ports[i];
            if (!port.View.Area.Contains(screen)) continue;
            Settle(port);
            _found.Clear();
            foreach (var target in _targets)
                if (Hits(port, target, screen) is { } world)
                    _found.Add((OrderOf(port, target), new(target.Component.Object, world, screen)));
            _found.Sort(static (a, b) => b.Order.CompareTo(a.Order));
            foreach (var (_, hit) in _found) hits.Add(hit);
        }
    }

    /// <summary>Finds all that is on the screen, from back to front.</summary>
    public void Survey(List<OnScreen> found)
    {
        found.Clear();
        Read();
        List(_ports);
        var seen = new List<(DrawOrder Order, OnScreen Shown)>();
        foreach (var port in _ports)
        {
            Settle(port);
            seen.Clear();
            foreach (var entry in _visuals)
                if (Look(port, entry) is { } sight) seen.Add((OrderOf(port, entry), sight));
            seen.Sort(static (a, b) => a.Order.CompareTo(b.Order));
            foreach (var (_, sight) in seen) found.Add(sight);
        }
    }

    static OnScreen? Look(in ViewPort port, in Entry entry)
    {
        var visual = (Visual)entry.Component;
        // The third part of ToScreen is the distance, tested here against the near and far limits.
        if (!port.Shows(visual.Object, entry.Around?.Canvas) || !port.View.Sees(port.View.ToScreen(visual.Object.Position).Z)) return null;
        var extent = visual is Label { Layout: var text } ? text.Bounds : visual.Extent;
        var opacity = visual.Color.A * (entry.Around?.Alpha ?? 1);
        if (opacity <= 0 || extent.Width <= 0 || extent.Height <= 0) return null;
        var matrix = port.Pixels(visual.Object);
        var place = Pixels.Map(matrix, extent);
        var seen = entry.Around?.Area ?? port.Area;
        return new(visual, Upright(place, port.ScreenHeight), Upright(seen, port.ScreenHeight), opacity, port.View.IsFlat)
            { Matrix = matrix };

        static Rect Upright(SkiaSharp.SKRect area, int height) =>
            Rect.FromEdges(area.Left, height - area.Bottom, area.Right, height - area.Top);
    }

    public Vector2 PlaceOf(SceneObject target)
    {
        var place = ToScreen(target, BoundsOf(target).Center);
        return new(place.X, place.Y);
    }

    public Rect AreaOf(SceneObject target)
    {
        // Two opposite corners of the world bounds are projected, and they become the edges on the
        // screen.
        var bounds = BoundsOf(target);
        Vector3 from = ToScreen(target, bounds.Min), to = ToScreen(target, bounds.Max);
        return Rect.FromEdges(from.X, from.Y, to.X, to.Y);
    }

    /// <summary>
    /// Takes the first it finds: collider, visual, rectangle, or else a box without size at the
    /// object's position.
    /// </summary>
    static Bounds BoundsOf(SceneObject target) => target.Get<Collider>()?.Bounds ?? target.Get<Visual>()?.Bounds
        ?? (target.Rectangle is { Rect: var area }
            ? Bounds.FromCorners(target.ToWorld(new(area.Left, area.Bottom, 0)), target.ToWorld(new(area.Right, area.Top, 0)))
            : Bounds.FromCorners(target.Position, target.Position));

    Vector3 ToScreen(SceneObject target, Vector3 place)
    {
        var canvas = target.GetAbove<Canvas>();
        List(_ports);
        // The last view that shows the object is the one in front.
        var port = _ports.FindLast(port => port.Shows(target, canvas));
        // Without such a view, FindLast gives an empty ViewPort with no owner, and the result is
        // zero.
        return port.Owner is null ? default : port.View.ToScreen(place);
    }

    /// <summary>Where in the world the target is hit, if it is.</summary>
    static Vector3? Hits(in ViewPort port, in Entry target, Vector2 screen)
    {
        var hit = target.Component.Object;
        if (hit.Layer == Layers.IgnorePointer || !port.Shows(hit, target.Around?.Canvas)) return null;
        // The area counts rows from the top, the pointer from the bottom: at a height of 100, y 0
        // is row 99.
        if (target.Around is { } around
            && (!around.BlocksPointer || !around.Area.Contains((int)screen.X, port.ScreenHeight - 1 - (int)screen.Y))) return null;
        var point = port.View.PointOn(hit, screen);
        // A plane seen edge-on gives no finite point; the sum tests both parts at once.
        if (!float.IsFinite(point.X + point.Y)) return null;
        // A target that is no collider was only listed because it has a rectangle.
        var isHit = target.Component is Collider collider ? collider.ContainsLocal(point) : hit.Rectangle!.Rect.Contains(point);
        return isHit ? hit.ToWorld(new(point, 0)) : null;
    }

    static DrawOrder OrderOf(in ViewPort port, in Entry target)
    {
        // A collider or blocker borrows layer and order from a visual on its object, so hits sort
        // as the picture does; without one both are 0.
        var visual = target.Component as Visual ?? target.Component.Get<Visual>();
        return new(target.Around, visual?.SortingLayer ?? 0, visual?.Order ?? 0, port.View.ToScreen(target.Component.Object.Position).Z,
            target.Index);
    }

    /// <summary>
    /// Climbs to the root first, then adds what each object brings itself. An ancestor takes the
    /// index of the component through which it was first reached, so a sorting group first met at
    /// component 7 is ordered as 7.
    /// </summary>
    Surroundings? PlaceOf(SceneObject target, int index)
    {
        if (_placeOf.TryGetValue(target, out var known)) return known;
        var above = target.Parent is null ? null : PlaceOf(target.Parent, index);
        var place = Surroundings.Of(target, above, index);
        if (place is not null && !ReferenceEquals(place, above)) _places.Add(place);
        return _placeOf[target] = place;
    }
}
