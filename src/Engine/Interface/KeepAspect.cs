namespace NV.Engine;

public enum AspectMode
{
    /// <summary>The height follows the width.</summary>
    Height,

    /// <summary>The width follows the height.</summary>
    Width,

    /// <summary>Makes it as large as the parent's rectangle holds.</summary>
    Inside,

    /// <summary>Makes it as small as covers the parent's rectangle.</summary>
    Around,
}

/// <summary>Keeps the shape of its rectangle.</summary>
public sealed class KeepAspect : LayoutPart
{
    internal AspectMode _mode;
    internal float _ratio = 1;

    public AspectMode Mode { get => _mode; set => _mode = value; }

    /// <summary>Its width divided by its height.</summary>
    public float Ratio { get => _ratio; set => _ratio = Math.Max(0.001f, value); }

    internal override void Place(int axis)
    {
        if (axis == 0 || Object.Rectangle is not { } rectangle) return;
        if (_mode == AspectMode.Height) SetSize(rectangle, 1, rectangle.Size.X / _ratio);
        else if (_mode == AspectMode.Width) SetSize(rectangle, 0, rectangle.Size.Y * _ratio);
        else if (Object.Parent?.Rectangle is { Size: var room })
        {
            float byWidth = room.X / _ratio, height = _mode == AspectMode.Inside ? Math.Min(room.Y, byWidth) : Math.Max(room.Y, byWidth);
            SetSize(rectangle, 0, height * _ratio);
            SetSize(rectangle, 1, height);
        }
    }
}
