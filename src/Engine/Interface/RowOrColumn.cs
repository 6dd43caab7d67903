namespace NV.Engine;

/// <summary>Lays children out one after the other.</summary>
public abstract class RowOrColumn : Arrangement
{
    internal float _spacing;
    internal Axis _sized, _stretched;

    readonly int _along;
    readonly List<float> _lengths = [];

    private protected RowOrColumn(int along) => _along = along;

    /// <summary>The space between two children.</summary>
    public float Spacing { get => _spacing; set => _spacing = value; }

    /// <summary>The axes on which children get the size that they ask for; on others they keep their own.</summary>
    public Axis Sized { get => _sized; set => _sized = value; }

    /// <summary>Where children that are sized also take up all room that is left.</summary>
    public Axis Stretched { get => _stretched; set => _stretched = value; }

    public override Vector2 PreferredSize
    {
        get
        {
            var held = Held;
            var size = new Vector2(_padding.Left + _padding.Right, _padding.Top + _padding.Bottom);
            size[_along] += _spacing * Math.Max(0, held.Count - 1);
            var across = 0f;
            foreach (var child in held)
            {
                var wanted = _sized == default ? child.Size : Preferred(child);
                size[_along] += Sizes(_along) ? wanted[_along] : child.Size[_along];
                across = Math.Max(across, Sizes(1 - _along) ? wanted[1 - _along] : child.Size[1 - _along]);
            }
            size[1 - _along] += across;
            return size;
        }
    }

    internal override bool Sizes(int axis) => Has(_sized, axis);

    internal override void Place(int axis)
    {
        if (Object.Rectangle is not { } rectangle) return;
        var (before, after) = PaddingOf(axis);
        var room = rectangle.Size[axis] - before - after;
        if (axis == _along) PlaceAlong(axis, before, room);
        else
            foreach (var child in Held)
            {
                if (Sizes(axis)) SetSize(child, axis, Has(_stretched, axis) ? room : Math.Min(room, Preferred(child)[axis]));
                SetPlace(child, axis, before + AlignmentOf(axis) * (room - child.Size[axis]));
            }
    }

    void PlaceAlong(int axis, float at, float room)
    {
        var held = Held;
        float wanted = 0, least = 0, weight = 0;
        _lengths.Clear();
        foreach (var child in held)
        {
            _lengths.Add(Sizes(axis) ? Preferred(child)[axis] : child.Size[axis]);
            wanted += _lengths[^1];
            least += LeastOf(child, axis);
            weight += WeightOf(child, axis);
        }
        room -= _spacing * Math.Max(0, held.Count - 1);
        if (Sizes(axis))
        {
            var spare = weight > 0 ? Math.Max(0, room - wanted) / weight : 0;
            var share = wanted > room && wanted > least ? Math.Clamp((room - least) / (wanted - least), 0, 1) : 1;
            for (var i = 0; i < held.Count; i++)
            {
                var from = LeastOf(held[i], axis);
                SetSize(held[i], axis, from + (_lengths[i] - from) * share + spare * WeightOf(held[i], axis));
            }
            if (weight > 0 || wanted > room) wanted = room;
        }
        at += AlignmentOf(axis) * (room - wanted);
        foreach (var child in held)
        {
            SetPlace(child, axis, at);
            at += child.Size[axis] + _spacing;
        }
    }

    float WeightOf(Rectangle child, int axis) =>
        child.Object.Get<LayoutElement>() is { } element && element.Weight[axis] >= 0 ? element.Weight[axis] : Has(_stretched, axis) ? 1
            : 0;

    static float LeastOf(Rectangle child, int axis) => child.Object.Get<LayoutElement>()?.MinSize[axis] ?? 0;
    static bool Has(Axis axes, int axis) => ((int)axes >> axis & 1) != 0;
}

/// <summary>Lays children out from left to right.</summary>
public sealed class Row() : RowOrColumn(0);

/// <summary>Lays children out from top to bottom.</summary>
public sealed class Column() : RowOrColumn(1);
