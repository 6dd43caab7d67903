using SkiaSharp;

namespace NV.Engine;

/// <summary>The masks that one view sees. They never change: other masks are another object, by which one notices.</summary>
sealed class Masks
{
    readonly List<(DrawItem Item, SKMatrix Matrix, Surroundings? Group)> _list = [];

    /// <summary>The given ones if they are the same still.</summary>
    public static Masks? See(ReadOnlySpan<VisibleTree.Entry> masks, in ViewPort port, Masks? last)
    {
        if (masks.Length == 0) return null;
        var now = new Masks();
        foreach (var (component, around, _) in masks)
        {
            var mask = (SpriteMask)component;
            if (!port.Shows(mask.Object, around?.Canvas)) continue;
            var item = new DrawItem { Visual = mask, World = mask.Object.World, Extent = mask.Extent, Color = Color.White };
            if (item.Extent.Width <= 0 || item.Extent.Height <= 0) continue;
            mask.Describe(ref item);
            now._list.Add((item, port.Pixels(mask.Object), GroupOf(around)));
        }
        return last != null && last._list.SequenceEqual(now._list) ? last : now;
    }

    /// <summary>Leaves of a look what masks allow.</summary>
    /// <param name="area">Where on the screen the look lies.</param>
    public unsafe void Apply(Surface look, SKRectI area, Surroundings? around, bool isInside)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        foreach (var (item, matrix, group) in _list)
        {
            if (!ReferenceEquals(group, GroupOf(around))) continue;
            canvas.SetMatrix(SKMatrix.Concat(SKMatrix.CreateTranslation(-area.Left, -area.Top), matrix));
            item.Visual.Paint(canvas, item);
        }
        var mask = Surface.Of(bitmap);
        for (var y = 0; y < area.Height; y++)
        {
            uint* pixels = look.Row(y), masks = mask.Row(y);
            for (var x = 0; x < area.Width; x++) pixels[x] = Blend.Scale(pixels[x], isInside ? masks[x] >> 24 : 255 - (masks[x] >> 24));
        }
    }

    static Surroundings? GroupOf(Surroundings? around) => around is { Sorting: null } ? around.SortedAbove : around;
}
