namespace NV.Engine;

/// <summary>Lays children out in cells of one size, line by line from the top left.</summary>
public sealed class Grid : Arrangement
{
    internal Vector2 _cell = new(100), _spacing;
    internal int _columns;

    public Vector2 Cell { get => _cell; set => _cell = value; }

    /// <summary>The space between two columns, and between two lines.</summary>
    public Vector2 Spacing { get => _spacing; set => _spacing = value; }

    /// <summary>How many cells a line has; 0 for as many as the width holds.</summary>
    public int Columns { get => _columns; set => _columns = value; }

    public override Vector2 PreferredSize
    {
        get
        {
            var count = Held.Count;
            var columns = ColumnsNow;
            var width = _columns > 0 ? LengthOf(0, Math.Min(count, columns)) + _padding.Left + _padding.Right : -1;
            return new(width, LengthOf(1, (count + columns - 1) / columns) + _padding.Top + _padding.Bottom);
        }
    }

    internal override bool Sizes(int axis) => true;

    internal override void Place(int axis)
    {
        if (Object.Rectangle is not { } rectangle) return;
        var held = Held;
        var columns = ColumnsNow;
        var (before, after) = PaddingOf(axis);
        var length = LengthOf(axis, axis == 0 ? Math.Min(held.Count, columns) : (held.Count + columns - 1) / columns);
        before += AlignmentOf(axis) * (rectangle.Size[axis] - before - after - length);
        for (var i = 0; i < held.Count; i++)
        {
            SetSize(held[i], axis, _cell[axis]);
            SetPlace(held[i], axis, before + (axis == 0 ? i % columns : i / columns) * (_cell[axis] + _spacing[axis]));
        }
    }

    int ColumnsNow => _columns > 0 ? _columns
        : Math.Max(1,
            (int)(((Object.Rectangle?.Size.X ?? 0) - _padding.Left - _padding.Right + _spacing.X + 0.01f) / (_cell.X + _spacing.X)));

    float LengthOf(int axis, int cells) => cells * _cell[axis] + Math.Max(0, cells - 1) * _spacing[axis];
}
