using System.Runtime.InteropServices;
using SkiaSharp;

namespace NV.Engine;

/// <summary>
/// Puts the picture together. Every frame it lists what is shown, compares it with what was, and draws only the regions that differ.
/// </summary>
sealed class Painter : IDisposable
{
    const int Bands = 8;

    /// <summary>How many pixels make further threads worth it, to paint and to lay: with fewer, these would cost more time.</summary>
    const int WorthPaintingTogether = 400_000, WorthLayingTogether = 1_000_000;

    /// <summary>The most bytes for painted looks that are kept, in addition to four times the size of the screen.</summary>
    const long MostBytes = 48 << 20;

    readonly Regions _changed = new();
    readonly Camera? _only;
    readonly List<Look> _toPaint = [];
    readonly List<Texture> _textures = [];
    readonly HashSet<Component> _failed = [];
    readonly Action<int> _drawBand, _paintLook;
    readonly VisibleTree _tree = new();
    readonly List<Masks> _masks = []; // of each port
    readonly List<(int Place, SKRectI Area)> _solid = []; // among what is shown
    List<ViewPort> _ports = [], _lastPorts = [];
    List<Shown> _shown = [], _lastShown = [];
    SKBitmap? _bitmap;
    Surface _surface;
    int _frame;

    /// <param name="only">Draws what this camera alone sees, switched on or not, and nothing behind it.</param>
    public Painter(Camera? only = null) => (_only, _drawBand, _paintLook) = (only, DrawBand, index => _toPaint[index].Paint());

    /// <summary>The memory for the pixels of looks.</summary>
    public PixelPool Pool { get; } = new();

    /// <summary>What the screen shows.</summary>
    public SKBitmap Bitmap => _bitmap ??= new(new SKImageInfo(Screen.Width, Screen.Height, SKColorType.Bgra8888, SKAlphaType.Premul));

    /// <summary>What cameras and canvases show, for those who look for something in it.</summary>
    public VisibleTree Tree => _tree;

    /// <summary>What the last frame drew anew.</summary>
    public Regions Changed => _changed;

    /// <param name="isAtRest">Everything is drawn as if it stood still.</param>
    public void Draw(bool isAtRest = false)
    {
        _frame++;
        var whole = new SKRectI(0, 0, Screen.Width, Screen.Height);
        _changed.Begin(whole);
        if (_bitmap == null || _bitmap.Width != Screen.Width || _bitmap.Height != Screen.Height)
        {
            _bitmap?.Dispose();
            _bitmap = null;
            _changed.Add(whole);
        }
        _tree.Read();
        (_ports, _lastPorts) = (_lastPorts, _ports);
        if (_only is null) _tree.List(_ports);
        else
        {
            _ports.Clear();
            _ports.Add(ViewPort.Of(_only));
        }
        if (!HasSameGround()) _changed.Add(whole);

        (_shown, _lastShown) = (_lastShown, _shown);
        _shown.Clear();
        while (_masks.Count < _ports.Count) _masks.Add(new());
        for (var i = 0; i < _ports.Count; i++)
        {
            _masks[i].See(_tree.Masks, _ports[i]);
            List(_ports[i], _masks[i], isAtRest);
        }
        CompareOrder();
        Forget();
        DrawChanged();
    }

    /// <summary>Draws everything again, without painting anything anew.</summary>
    public void Redraw()
    {
        var whole = new SKRectI(0, 0, Screen.Width, Screen.Height);
        _changed.Begin(whole);
        _changed.Add(whole);
        DrawChanged();
    }

    public void Dispose()
    {
        foreach (var shown in _shown) Forget(shown);
        Pool.Dispose();
        _bitmap?.Dispose();
    }

    bool HasSameGround()
    {
        if (_ports.Count != _lastPorts.Count) return false;
        for (var i = 0; i < _ports.Count; i++)
        {
            ViewPort port = _ports[i], last = _lastPorts[i];
            if (!ReferenceEquals(port.Owner, last.Owner) || port.Area != last.Area || port.Background != last.Background) return false;
        }
        return true;
    }

    void List(in ViewPort port, Masks masks, bool isAtRest)
    {
        _tree.Settle(port);
        var first = _shown.Count;
        var isSorted = true;
        foreach (ref readonly var entry in _tree.Visuals)
        {
            Shown? shown = null;
            try { shown = Show(port, masks, entry, isAtRest); }
            catch (Exception exception)
            {
                if (_failed.Add(entry.Component)) Log.Exception(exception, entry.Component); // once, not with every frame
            }
            if (shown == null) continue;
            isSorted &= _shown.Count == first || _shown[^1].Order.CompareTo(shown.Order) < 0;
            _shown.Add(shown);
        }
        if (!isSorted) CollectionsMarshal.AsSpan(_shown)[first..].Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    /// <summary>Updates how one view shows a visual. Null if nothing of it can be seen.</summary>
    Shown? Show(in ViewPort port, Masks masks, in VisibleTree.Entry entry, bool isAtRest)
    {
        var visual = (Visual)entry.Component;
        var around = entry.Around;
        if (!port.Shows(visual.Object, around?.Canvas)) return null;
        var color = visual.Color;
        if (around is not null) color = color with { A = color.A * around.Alpha };
        var seen = around?.Area ?? port.Area;
        if (color.A <= 0 || seen.Width <= 0 || seen.Height <= 0) return null;
        var item = new DrawItem { Visual = visual, World = visual.Object.World, Extent = visual.Extent, Color = color };
        var distance = port.View.ToScreen(item.World.Translation).Z;
        if (!port.View.Sees(distance))
        {
            if (!visual.IsDeep) return null;
            distance = Math.Clamp(distance, port.View.Near, port.View.Far);
        }
        var unit = port.View.ScaleAt(distance);
        var matrix = visual.Place(port, ref item);
        if (item.Extent.Width <= 0 || item.Extent.Height <= 0) return null;
        if (visual.Effect is { } effect) (item.Effect, item.EffectVersion) = (effect, effect.Version);
        var area = Look.Around(matrix, item, unit);
        if (!Pixels.Meet(area, seen)) return null;
        if (visual.MaskInteraction != MaskInteraction.None)
            (item.Masks, item.MasksVersion, item.MaskInteraction, item.MaskGroup) = (masks, masks.VersionIn(area, around?.NearestGroup),
                visual.MaskInteraction, around?.NearestGroup);
        visual.Describe(ref item);

        var shown = Find(visual, port.Owner);
        shown.Order = new(around, visual.SortingLayer, visual.Order, distance, entry.Index);
        Compare(shown, item, matrix, seen, unit, isAtRest);
        return shown;
    }

    Shown Find(Visual visual, Component viewer)
    {
        ref var place = ref visual.Shown;
        while (place != null)
        {
            if (ReferenceEquals(place.Painter, this) && ReferenceEquals(place.Viewer, viewer)) return place;
            place = ref place.Next;
        }
        return place = new(this, viewer);
    }

    void Compare(Shown shown, in DrawItem item, in SKMatrix matrix, SKRectI seen, float unit, bool isAtRest)
    {
        var isNew = shown.Frame != _frame - 1;
        shown.Frame = _frame;
        if (!isNew && !shown.IsMoving && matrix == shown.Matrix && seen == shown.Seen && item == shown.Item) return;

        // What is turned and as large as the screen, such as the horizon of a ride, hardly comes to stand still.
        var isMoving = !isAtRest && (isNew ? matrix is not { SkewX: 0, SkewY: 0 }
            && Pixels.Count(Look.Around(matrix, item, unit)) > WorthLayingTogether : matrix != shown.Matrix);
        var tint = item.Visual.IsTinted ? item.Color : Color.White.WithAlpha(item.Color.A);
        var drawn = isMoving ? matrix : Look.AtRest(item, matrix);
        var serves = shown.Look.Serves(item, drawn, seen, isMoving);
        if (!isNew) _changed.Add(Pixels.Common(shown.Bounds, shown.Seen));
        (shown.Item, shown.Matrix, shown.Tint, shown.Seen, shown.IsMoving) = (item, matrix, tint, seen, isMoving);
        if (!serves) shown.Look.Become(item, drawn, seen, unit, isMoving);
        (shown.X, shown.Y) = shown.Look.IsBound ? (0, 0) : ((int)MathF.Floor(drawn.TransX), (int)MathF.Floor(drawn.TransY));
        if (isMoving) shown.Bounds = Look.Around(matrix, item, unit);
        else
        {
            shown.Bounds = shown.Look.Core;
            shown.Bounds.Offset(shown.X, shown.Y);
        }
        _changed.Add(Pixels.Common(shown.Bounds, seen));
    }

    /// <summary>Finds visuals that now lie in front of or behind others than before: they have to be drawn again.</summary>
    void CompareOrder()
    {
        var highest = -1;
        for (var i = 0; i < _shown.Count; i++)
        {
            var shown = _shown[i];
            if (shown.Rank > highest) highest = shown.Rank;
            else if (shown.Rank >= 0) _changed.Add(Pixels.Common(shown.Bounds, shown.Seen));
            shown.Rank = i;
        }
    }

    /// <summary>Lets go of what is no longer shown.</summary>
    void Forget()
    {
        foreach (var shown in _lastShown)
        {
            if (shown.Frame == _frame) continue;
            _changed.Add(Pixels.Common(shown.Bounds, shown.Seen));
            Forget(shown);
        }
    }

    static void Forget(Shown shown)
    {
        shown.Look.Release();
        ref var place = ref shown.Item.Visual.Shown;
        while (!ReferenceEquals(place, shown)) place = ref place!.Next;
        place = shown.Next;
    }

    /// <summary>Draws the changed regions. If there is much to draw, each of several threads draws a band of the screen.</summary>
    void DrawChanged()
    {
        if (_changed.List.Count == 0) return;
        _surface = Surface.Of(Bitmap);
        PaintLooks();
        _solid.Clear();
        for (var i = 0; i < _shown.Count; i++)
            if (_shown[i].Solid is { IsEmpty: false } area) _solid.Add((i, area));
        long pixels = 0;
        foreach (var region in _changed.List) pixels += CountLaid(region);
        if (pixels >= WorthLayingTogether) Parallel.For(0, Bands, _drawBand);
        else
            foreach (var region in _changed.List) Draw(region);
        SaveMemory();
    }

    /// <summary>
    /// Paints the looks that the changed regions need and that aren't painted yet; if there are many, on several threads.
    /// </summary>
    void PaintLooks()
    {
        _toPaint.Clear();
        long pixels = 0;
        foreach (var shown in _shown)
        {
            if (shown.Look.IsPainted || !IsChanged(shown)) continue;
            shown.Look.Prepare();
            pixels += Pixels.Count(shown.Look.Area);
            _toPaint.Add(shown.Look);
        }
        Decode();
        if (pixels < WorthPaintingTogether || _toPaint.Count == 1)
        {
            foreach (var look in _toPaint) look.Paint();
            return;
        }
        for (var i = _toPaint.Count - 1; i >= 0; i--)
        {
            var look = _toPaint[i];
            if (look.CanBeRecorded)
            {
                look.Record();
                continue;
            }
            look.Paint();
            _toPaint.RemoveAt(i);
        }
        Parallel.For(0, _toPaint.Count, _paintLook);
    }

    /// <summary>Decodes textures that weren't made ready before, at least several at a time.</summary>
    void Decode()
    {
        _textures.Clear();
        foreach (var look in _toPaint)
            if (look.Texture is { IsDecoded: false } texture && !_textures.Contains(texture)) _textures.Add(texture);
        if (_textures.Count > 1) Parallel.ForEach(_textures, static texture => texture.Decode());
    }

    bool IsChanged(Shown shown)
    {
        var area = Pixels.Common(shown.Bounds, shown.Seen);
        foreach (var region in _changed.List)
            if (Pixels.Meet(region, area)) return true;
        return false;
    }

    /// <summary>Drops the larger looks above the limit. They are painted anew when they are needed.</summary>
    void SaveMemory()
    {
        var most = MostBytes + 4L * 4 * _surface.Width * _surface.Height;
        if (Pool.UsedBytes <= most) return;
        var average = Pool.UsedBytes / 4 / _shown.Count;
        foreach (var shown in _shown)
            if (Pool.UsedBytes > most && Pixels.Count(shown.Look.Area) >= average) shown.Look.Release();
    }

    /// <summary>The approximate number of pixels that all looks have in a region.</summary>
    long CountLaid(SKRectI region)
    {
        var hiding = Hiding(region);
        var pixels = 0L;
        for (var i = hiding < 0 ? 0 : _solid[hiding].Place; i < _shown.Count; i++)
            pixels += Pixels.Count(Pixels.Common(region, Pixels.Common(_shown[i].Bounds, _shown[i].Seen)));
        return pixels;
    }

    /// <summary>The frontmost solid thing that covers more than half of a region, or -1.</summary>
    int Hiding(SKRectI region)
    {
        for (var i = _solid.Count - 1; i >= 0; i--)
            if (2 * Pixels.Count(Pixels.Common(region, _solid[i].Area)) > Pixels.Count(region)) return i;
        return -1;
    }

    void DrawBand(int band)
    {
        var area = new SKRectI(0, _surface.Height * band / Bands, _surface.Width, _surface.Height * (band + 1) / Bands);
        foreach (var region in _changed.List)
            if (Pixels.Meet(region, area)) Draw(Pixels.Common(region, area));
    }

    /// <summary>Draws a region. Nothing is drawn behind a solid thing, such as the background of an activity, or a film.</summary>
    void Draw(SKRectI region)
    {
        if (region.Width <= 0 || region.Height <= 0) return;
        var hiding = Hiding(region);
        if (hiding < 0)
        {
            Draw(region, -1);
            return;
        }
        var solid = Pixels.Common(region, _solid[hiding].Area);
        Draw(solid, _solid[hiding].Place);
        Draw(region with { Bottom = solid.Top });
        Draw(region with { Top = solid.Bottom });
        Draw(new SKRectI(region.Left, solid.Top, solid.Left, solid.Bottom));
        Draw(new SKRectI(solid.Right, solid.Top, region.Right, solid.Bottom));
    }

    /// <param name="solid">The place of what hides all behind it, or -1.</param>
    void Draw(SKRectI region, int solid)
    {
        var to = _surface;
        // Nor is anything behind the background of a view.
        var first = solid < 0 ? _ports.Count - 1 : 0;
        while (first > 0 && (_ports[first].Background.A < 1 || Pixels.Common(region, _ports[first].Area) != region)) first--;
        if (solid < 0 && first <= 0 && _only is null) Blend.Fill(to, region, Color.Black);
        var next = Math.Max(solid, 0);
        for (var i = 0; i < _ports.Count; i++)
        {
            var port = _ports[i];
            if (solid >= next && !ReferenceEquals(_shown[solid].Viewer, port.Owner)) continue;
            if (i < first)
            {
                while (next < _shown.Count && ReferenceEquals(_shown[next].Viewer, port.Owner)) next++;
                continue;
            }
            if (solid < next && port.Background.A > 0) Blend.Fill(to, Pixels.Common(region, port.Area), port.Background);
            for (; next < _shown.Count && ReferenceEquals(_shown[next].Viewer, port.Owner); next++) _shown[next].Draw(to, region);
        }
    }
}
