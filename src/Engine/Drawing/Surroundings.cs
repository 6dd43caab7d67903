using SkiaSharp;

namespace NV.Engine;

/// <summary>What visuals inherit from the objects above them. Visuals that inherit the same share one object of this type.</summary>
sealed class Surroundings
{
    readonly Surroundings? _above;
    readonly SceneObject _owner;
    readonly Group? _group;
    readonly Clip? _clip;

    readonly int _index;

    Surroundings(Surroundings? above, SceneObject owner, int index, Canvas? canvas, Group? group, Clip? clip, SortingGroup? sorting)
    {
        (_above, _owner, _index, _group, _clip) = (above, owner, index, group, clip);
        Canvas = canvas ?? above?.Canvas;
        Sorting = sorting;
        SortedAbove = above is { Sorting: null } ? above.SortedAbove : above;
        SortingDepth = (SortedAbove?.SortingDepth ?? 0) + (sorting is null ? 0 : 1);
    }

    /// <summary>The nearest canvas around it.</summary>
    public Canvas? Canvas { get; }

    /// <summary>The sorting group on this very object, if there is one.</summary>
    public SortingGroup? Sorting { get; }

    /// <summary>The surroundings of the next object above that has a sorting group.</summary>
    public Surroundings? SortedAbove { get; }

    /// <summary>The innermost sorting group around the visuals here.</summary>
    public SortingGroup? NearestGroup => Sorting ?? SortedAbove?.Sorting;

    /// <summary>The number of sorting groups around the visuals here.</summary>
    public int SortingDepth { get; }

    /// <summary>The opacity of all groups together.</summary>
    public float Alpha { get; private set; }

    /// <summary>The pixels that the view leaves to what is here, from the top left.</summary>
    public SKRectI Area { get; private set; }

    /// <summary>Whether no group lets pointers through.</summary>
    public bool BlocksPointer { get; private set; }

    /// <summary>The order of the sorting group as a whole.</summary>
    public DrawOrder Order { get; private set; }

    /// <summary>The object's own, or what it shares with its parent.</summary>
    public static Surroundings? Of(SceneObject target, Surroundings? above, int index)
    {
        Canvas? canvas = null;
        Group? group = null;
        Clip? clip = null;
        SortingGroup? sorting = null;
        foreach (var component in target.Components)
        {
            if (!component.IsOn) continue;
            switch (component)
            {
                case Canvas found: canvas = found; break;
                case Group found: group = found; break;
                case Clip found: clip = found; break;
                case SortingGroup found: sorting = found; break;
            }
        }
        return canvas is null && group is null && clip is null && sorting is null ? above
            : new(above, target, index, canvas, group, clip, sorting);
    }

    /// <summary>Works out what is inherited as a view sees it; those above come first.</summary>
    public void Settle(in ViewPort port)
    {
        Alpha = (_above?.Alpha ?? 1) * (_group?.Alpha ?? 1);
        Area = _above?.Area ?? port.Area;
        if (_clip is not null) Area = Pixels.Common(Area, Pixels.Nearest(Pixels.Map(port.Pixels(_owner), _clip.Area)));
        BlocksPointer = _above is not { BlocksPointer: false } && _group is not { BlocksPointer: false };
        if (Sorting is not null) Order = new(null, Sorting.SortingLayer, Sorting.Order, port.View.ToScreen(_owner.Position).Z, _index);
    }
}
