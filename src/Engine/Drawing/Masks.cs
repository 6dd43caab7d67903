using System.Runtime.InteropServices;
using SkiaSharp;

namespace NV.Engine;

/// <summary>The masks that one view sees.</summary>
sealed class Masks
{
    readonly record struct Mask(DrawItem Item, SKMatrix Matrix, SortingGroup? Group);

    List<Mask> _list = [], _last = [];

    /// <summary>Counts up whenever one of the masks changes.</summary>
    public int Version { get; private set; }

    public void See(ReadOnlySpan<VisibleTree.Entry> masks, in ViewPort port)
    {
        (_list, _last) = (_last, _list);
        _list.Clear();
        foreach (var (component, around, _) in masks)
        {
            var mask = (SpriteMask)component;
            if (!port.Shows(mask.Object, around?.Canvas)) continue;
            var item = new DrawItem { Visual = mask, World = mask.Object.World, Extent = mask.Extent, Color = Color.White };
            if (item.Extent.Width <= 0 || item.Extent.Height <= 0) continue;
            mask.Describe(ref item);
            _list.Add(new(item, port.Pixels(mask.Object), around?.NearestGroup));
        }
        if (!CollectionsMarshal.AsSpan(_list).SequenceEqual(CollectionsMarshal.AsSpan(_last))) Version++;
    }

    /// <summary>Keeps only the part of a look that the masks allow.</summary>
    /// <param name="area">Where on the screen the look lies.</param>
    /// <param name="of">The group to which what was painted belongs.</param>
    public void Apply(Surface look, SKRectI area, SortingGroup? of, bool isInside)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        foreach (var (item, matrix, group) in _list)
        {
            if (!ReferenceEquals(group, of)) continue;
            canvas.SetMatrix(SKMatrix.Concat(SKMatrix.CreateTranslation(-area.Left, -area.Top), matrix));
            item.Visual.Paint(canvas, item);
        }
        Blend.Mask(look, Surface.Of(bitmap), isInside);
    }
}
