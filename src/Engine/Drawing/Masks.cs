using System.Runtime.InteropServices;
using SkiaSharp;

namespace NV.Engine;

/// <summary>The masks that one view sees.</summary>
sealed class Masks
{
    /// <param name="Matrix">Leads to the pixels of the screen, or to those of what was painted.</param>
    /// <param name="Version">Another one whenever it changes.</param>
    public readonly record struct Mask(DrawItem Item, SKMatrix Matrix, SortingGroup? Group, int Version = 0)
    {
        public bool IsFlat => Matrix is { Persp0: 0, Persp1: 0, Persp2: 1 };

        /// <summary>Whether it counts for what belongs to a group and lies in an area.</summary>
        public bool CountsFor(SortingGroup? group, SKRectI area) =>
            ReferenceEquals(Group, group) && Pixels.Meet(Pixels.Around(Pixels.Map(Matrix, Item.Extent)), area);
    }

    List<Mask> _list = [], _last = [];
    int _version;

    public void See(ReadOnlySpan<VisibleTree.Entry> masks, in ViewPort port)
    {
        (_list, _last) = (_last, _list);
        _list.Clear();
        foreach (var (component, around, _) in masks)
        {
            var sprite = (SpriteMask)component;
            if (!port.Shows(sprite.Object, around?.Canvas)) continue;
            var item = new DrawItem { Visual = sprite, Extent = sprite.Extent, Color = Color.White };
            if (item.Extent.Width <= 0 || item.Extent.Height <= 0) continue;
            sprite.Describe(ref item);
            var mask = new Mask(item, port.Pixels(sprite.Object), around?.NearestGroup);
            var last = _list.Count < _last.Count ? _last[_list.Count] : default;
            _list.Add(mask with { Version = mask == last with { Version = 0 } ? last.Version : ++_version });
        }
    }

    /// <summary>Those that count for what belongs to a group and lies in an area.</summary>
    public Mask[] In(SKRectI area, SortingGroup? group) => [.. _list.Where(mask => mask.CountsFor(group, area))];

    /// <summary>Another number whenever one of these comes, goes or changes.</summary>
    public int VersionIn(SKRectI area, SortingGroup? group)
    {
        var version = 0;
        foreach (ref readonly var mask in CollectionsMarshal.AsSpan(_list))
            if (mask.CountsFor(group, area)) version = version * 31 + mask.Version;
        return version;
    }

    /// <summary>Keeps only the part of a look that masks allow.</summary>
    /// <param name="area">What the look covers, where the masks lead.</param>
    public static void Apply(Surface look, SKRectI area, Mask[] masks, bool isInside, PixelPool pool)
    {
        var memory = pool.Take(4 * area.Width * area.Height, out var size);
        using (var bitmap = new SKBitmap())
        {
            bitmap.InstallPixels(new(area.Width, area.Height, SKColorType.Bgra8888, SKAlphaType.Premul), memory, 4 * area.Width);
            using var canvas = new SKCanvas(bitmap);
            canvas.Clear();
            foreach (var (item, matrix, _, _) in masks)
            {
                canvas.SetMatrix(SKMatrix.Concat(SKMatrix.CreateTranslation(-area.Left, -area.Top), matrix));
                item.Visual.Paint(canvas, item);
            }
            Blend.Mask(look, Surface.Of(bitmap), isInside);
        }
        pool.Return(memory, size);
    }
}
