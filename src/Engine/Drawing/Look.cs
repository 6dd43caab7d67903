using SkiaSharp;

namespace NV.Engine;

/// <summary>What an item looks like on the screen, painted once and laid into the picture as often as needed.</summary>
sealed class Look(PixelPool pool)
{
    /// <summary>How many empty pixels lie around it, so that turned edges come out smooth.</summary>
    const int Margin = 1;

    /// <summary>How much larger or smaller than it was painted a look is shown while it grows.</summary>
    const float MostEnlarged = 1.3f, MostReduced = 0.45f;

    /// <summary>The same for one that has all pixels of its texture, so that another one would show no more.</summary>
    const float MostEnlargedWhole = 4;

    /// <summary>What is more times larger than the part that can be seen is painted in that part only.</summary>
    const int MostHidden = 4;

    DrawItem _item, _essence;
    SKMatrix _matrix;
    SKRectI _seen;
    Vector2 _phase;
    float _unit, _mostEnlarged = MostEnlarged;
    SKPicture? _recorded;
    nint _memory;
    int _size;

    /// <summary>The masks that it was painted with, where they lie to its own pixels.</summary>
    Masks.Mask[] _masks = [];

    /// <summary>
    /// What it covers, from the pixel in which the object's own point lies, or from the screen's corner if it is bound to its place.
    /// </summary>
    public SKRectI Area { get; private set; }

    /// <summary>
    /// Whether it was painted for one place on the screen: because of perspective, or because the whole would be too large.
    /// </summary>
    public bool IsBound { get; private set; }

    public bool IsPainted { get; private set; }

    /// <summary>The part of the area that can be seen when it stands still: upright pictures end with a whole pixel.</summary>
    public SKRectI Core { get; private set; }

    /// <summary>Whether the core has no clear pixel.</summary>
    public bool IsSolid { get; private set; }

    public Surface Surface => new(_memory, Area.Width, Area.Width, Area.Height);

    /// <summary>What its picture is part of.</summary>
    public Texture? Texture => (_item.Content as Picture)?.Texture;

    /// <summary>Whether its pixels can be painted on another thread.</summary>
    public bool CanBeRecorded => _item.Masks == null && _item.Visual is not Diorama;

    /// <summary>Whether it can show the item as it is now.</summary>
    /// <param name="isMoving">Then one that must be turned or stretched a little will do.</param>
    public bool Serves(in DrawItem item, in SKMatrix matrix, SKRectI seen, bool isMoving)
    {
        if (Essence(item) != _essence) return false;
        if (IsBound) return matrix == _matrix && seen == _seen && item.MasksVersion == _item.MasksVersion;
        if (matrix is not { Persp0: 0, Persp1: 0, Persp2: 1 }) return false;
        if (!isMoving) return matrix.ScaleX == _matrix.ScaleX && matrix.SkewX == _matrix.SkewX && matrix.SkewY == _matrix.SkewY
            && matrix.ScaleY == _matrix.ScaleY && PhaseOf(matrix) == _phase && MasksTo(item, matrix).AsSpan().SequenceEqual(_masks);
        return LargestStretch(Linear(_matrix), Linear(matrix)) is var stretch && stretch > MostReduced && stretch < _mostEnlarged
            && HaveMasksMovedAlong(item, matrix);
    }

    /// <summary>Makes it that of another item, to be painted when it is needed.</summary>
    /// <param name="seen">The pixels of the screen that may show it.</param>
    /// <param name="unit">How many of them a unit of the world is long.</param>
    /// <param name="isMoving">Then turned pictures are painted upright, which takes far less time, and turned when they are drawn.</param>
    public void Become(in DrawItem item, in SKMatrix matrix, SKRectI seen, float unit, bool isMoving)
    {
        var (essence, isFlat) = (Essence(item), matrix is { Persp0: 0, Persp1: 0, Persp2: 1 });
        var isGrowing = isMoving && !IsBound && essence == _essence;
        (_item, _essence, _seen, _unit, _mostEnlarged, IsPainted) = (item, essence, seen, unit, MostEnlarged, false);
        _matrix = matrix;
        if (isMoving && isFlat && (isGrowing || matrix is not { SkewX: 0, SkewY: 0 }) && item is { Visual: Sprite or Image, Masks: null })
        {
            var scale = new Vector2(new Vector2(matrix.ScaleX, matrix.SkewY).Length(), new Vector2(matrix.SkewX, matrix.ScaleY).Length());
            if (isGrowing) scale = ScaleOfTexture(item, scale);
            _matrix = AtRest(item, SKMatrix.CreateScale(scale.X, -scale.Y));
        }
        _phase = PhaseOf(_matrix);
        Area = isFlat ? Around(NearOrigin, item, unit) : default;
        _masks = MasksTo(item, matrix);
        IsBound = !isFlat || Pixels.Count(Area) > MostHidden * Pixels.Count(seen) + 4096
            || Array.Exists(_masks, static mask => !mask.IsFlat);
        if (IsBound) (_matrix, Area, _masks) = (matrix, Pixels.Common(Around(matrix, item, unit), seen), MasksOn(item, matrix));
        Core = isFlat && _matrix is { SkewX: 0, SkewY: 0 } && item is { Content: Picture, Effect: null }
            ? Pixels.Common(Pixels.Nearest(Pixels.Map(IsBound ? matrix : NearOrigin, item.Extent)), Area) : Area;
        var bytes = 4 * Area.Width * Area.Height;
        if (_size < bytes || _size > 4 * PixelPool.SizeFor(bytes)) Release();
    }

    /// <summary>
    /// The scale at which a picture that grows or shrinks has the pixels of its texture, or a half or a quarter of them: they only have to
    /// be copied, and last until it is twice as large.
    /// </summary>
    Vector2 ScaleOfTexture(in DrawItem item, Vector2 scale)
    {
        if (item is not { Visual: Sprite { Mode: not PictureMode.Tiled }, Content: Picture picture, Effect: null }
            || picture.Border != default || picture.Texture.IsSharp) return scale;
        var whole = picture.Area.Size / new Vector2(item.Extent.Width, item.Extent.Height);
        var share = Math.Max(scale.X / whole.X, scale.Y / whole.Y);
        if (share >= MostEnlargedWhole) return scale;
        if (share <= 0.5f) return whole * MathF.Pow(2, MathF.Floor(MathF.Log2(share)) + 1);
        _mostEnlarged = MostEnlargedWhole;
        return whole;
    }

    /// <summary>Records what the visual has to paint, for <see cref="Paint"/> to do it on any thread.</summary>
    public void Record()
    {
        using var recorder = new SKPictureRecorder();
        PaintItem(recorder.BeginRecording(new(0, 0, Area.Width, Area.Height)));
        _recorded = recorder.EndRecording();
    }

    public void Paint()
    {
        IsPainted = true;
        if (Area.Width <= 0 || Area.Height <= 0) return;
        using var bitmap = new SKBitmap();
        bitmap.InstallPixels(new(Area.Width, Area.Height, SKColorType.Bgra8888, SKAlphaType.Premul), _memory, 4 * Area.Width);
        using var canvas = new SKCanvas(bitmap);
        if (_item.Visual is not Diorama) canvas.Clear(); // that one writes each pixel
        if (!PaintStraight())
        {
            if (_recorded == null) PaintItem(canvas);
            else canvas.DrawPicture(_recorded);
        }
        _recorded?.Dispose();
        _recorded = null;
        _item.Effect?.Apply(Surface, _unit);
        if (_item.Masks != null) Masks.Apply(Surface, Area, _masks, _item.MaskInteraction == MaskInteraction.InsideMask, pool);
        var core = Core;
        core.Offset(-Area.Left, -Area.Top);
        IsSolid = Blend.IsSolid(Surface, core);
    }

    /// <summary>Gets the memory that painting needs.</summary>
    public void Prepare()
    {
        if (_memory == 0) _memory = pool.Take(4 * Area.Width * Area.Height, out _size);
    }

    /// <summary>Gives the memory back; the look can be painted again.</summary>
    public void Release()
    {
        IsPainted = false;
        if (_memory == 0) return;
        pool.Return(_memory, _size);
        (_memory, _size) = (0, 0);
    }

    /// <summary>Leads from the screen's pixels to those of the look, when the item stands as the matrix says.</summary>
    public bool TryGetWayBack(in SKMatrix matrix, out Matrix3x2 back)
    {
        const float Rounding = 1e-5f; // a hundredth of a pixel on the way across the screen
        if (!Matrix3x2.Invert(Linear(matrix), out var toOwn)) { back = default; return false; }
        var way = toOwn * Linear(_matrix);
        // What leans back with a camera that looks down stands upright but for rounding, and is then laid down in half the time.
        if (Math.Abs(way.M12) < Rounding && Math.Abs(way.M21) < Rounding) way.M12 = way.M21 = 0;
        back = Matrix3x2.CreateTranslation(-matrix.TransX, -matrix.TransY) * way
            * Matrix3x2.CreateTranslation(_phase.X - Area.Left, _phase.Y - Area.Top);
        return Math.Abs(back.M11) + Math.Abs(back.M12) + Math.Abs(back.M21) + Math.Abs(back.M22) < 4096;
    }

    /// <summary>
    /// Where an item is drawn that stands still: the edges of upright pictures on whole pixels, so that they are sharp and neighbours
    /// meet, and everything else with its own point on one.
    /// </summary>
    public static SKMatrix AtRest(in DrawItem item, SKMatrix matrix)
    {
        if (matrix is not { Persp0: 0, Persp1: 0, Persp2: 1 }) return matrix;
        var extent = item.Extent;
        if (item.Visual is Sprite or Image && Math.Abs(matrix.SkewX * extent.Height) + Math.Abs(matrix.SkewY * extent.Width) < 0.01f)
        {
            (matrix.SkewX, matrix.SkewY) = (0, 0);
            (matrix.ScaleX, matrix.TransX) = Fit(extent.Left, extent.Right, matrix.ScaleX, matrix.TransX);
            (matrix.ScaleY, matrix.TransY) = Fit(extent.Bottom, extent.Top, matrix.ScaleY, matrix.TransY);
        }
        else (matrix.TransX, matrix.TransY) = (MathF.Floor(matrix.TransX + 0.5f), MathF.Floor(matrix.TransY + 0.5f));
        return matrix;
    }

    static (float Scale, float Place) Fit(float from, float to, float scale, float place)
    {
        const float Parts = 256; // of a pixel: a picture of one size comes out the same wherever it stands
        float start = MathF.Floor(from * scale + place + 0.5f), end = MathF.Floor(to * scale + place + 0.5f);
        if (start == end)
        {
            if (Math.Abs((to - from) * scale) < 0.25f) return (scale, place);
            end += MathF.Sign(scale); // thin lines don't vanish
        }
        scale = (end - start) / (to - from);
        return (scale, MathF.Round((start - from * scale) * Parts) / Parts);
    }

    /// <summary>The pixels that an item may cover, margin included.</summary>
    public static SKRectI Around(in SKMatrix matrix, in DrawItem item, float unit)
    {
        var area = Pixels.Around(Pixels.Map(matrix, item.Extent));
        var margin = Margin + (item.Effect?.Margin(unit) ?? 0);
        return new(area.Left - margin, area.Top - margin, area.Right + margin, area.Bottom + margin);
    }

    void PaintItem(SKCanvas canvas)
    {
        canvas.SetMatrix(ToPixels);
        try { _item.Visual.Paint(canvas, _item); }
        catch (Exception exception) { Log.Exception(exception, _item.Visual); }
    }

    bool PaintStraight()
    {
        try { return _item.Visual.Paint(Surface, ToPixels, _item); }
        catch (Exception exception)
        {
            Log.Exception(exception, _item.Visual);
            return true;
        }
    }

    /// <summary>Leads from the object's own space to the look's pixels.</summary>
    SKMatrix ToPixels => SKMatrix.Concat(SKMatrix.CreateTranslation(-Area.Left, -Area.Top), IsBound ? _matrix : NearOrigin);

    /// <summary>Its matrix, moved so that the object's own point lies in the first pixel.</summary>
    SKMatrix NearOrigin => _matrix with { TransX = _phase.X, TransY = _phase.Y };

    /// <summary>The masks that count for an item, from the corner of the screen.</summary>
    Masks.Mask[] MasksOn(in DrawItem item, in SKMatrix matrix) =>
        item.Masks?.In(Around(matrix, item, _unit), item.MaskGroup) ?? [];

    /// <summary>The same, from the pixel in which the object's own point lies.</summary>
    Masks.Mask[] MasksTo(in DrawItem item, in SKMatrix matrix)
    {
        var masks = MasksOn(item, matrix);
        var (x, y) = (MathF.Floor(matrix.TransX), MathF.Floor(matrix.TransY));
        foreach (ref var mask in masks.AsSpan())
            mask = mask with { Matrix = mask.Matrix with { TransX = mask.Matrix.TransX - x, TransY = mask.Matrix.TransY - y },
                Version = 0 };
        return masks;
    }

    /// <summary>Whether all masks lie to the moving item as they did when it was painted.</summary>
    bool HaveMasksMovedAlong(in DrawItem item, in SKMatrix matrix)
    {
        const float MostBeside = 0.1f; // of a pixel
        if (item.Masks == null) return true;
        var masks = MasksTo(item, matrix);
        if (masks.Length != _masks.Length || !NearOrigin.TryInvert(out var back)) return false;
        var phase = PhaseOf(matrix);
        var way = SKMatrix.Concat(matrix with { TransX = phase.X, TransY = phase.Y }, back);
        for (var i = 0; i < masks.Length; i++)
        {
            if (masks[i].Item != _masks[i].Item) return false;
            var (now, then, extent) = (masks[i].Matrix, SKMatrix.Concat(way, _masks[i].Matrix), masks[i].Item.Extent);
            foreach (var corner in (ReadOnlySpan<SKPoint>)[new(extent.Left, extent.Bottom), new(extent.Left, extent.Top),
                new(extent.Right, extent.Bottom)])
                if (SKPoint.Distance(now.MapPoint(corner), then.MapPoint(corner)) > MostBeside) return false;
        }
        return true;
    }

    /// <summary>Where in its pixel the object's own point lies.</summary>
    static Vector2 PhaseOf(in SKMatrix matrix) =>
        new(matrix.TransX - MathF.Floor(matrix.TransX), matrix.TransY - MathF.Floor(matrix.TransY));

    /// <summary>What the pixels depend on: the place and part of the colour only count when they are laid into the picture.</summary>
    static DrawItem Essence(in DrawItem item) => item with { World = default, MasksVersion = 0, Color = item.Visual.IsTinted ? Color.White
        : item.Color.WithAlpha(1) };

    static Matrix3x2 Linear(in SKMatrix matrix) => new(matrix.ScaleX, matrix.SkewY, matrix.SkewX, matrix.ScaleY, 0, 0);

    /// <summary>How much longer the longest change makes a length; 0 when one of them is flat.</summary>
    static float LargestStretch(Matrix3x2 from, Matrix3x2 to)
    {
        if (!Matrix3x2.Invert(from, out var back)) return 0;
        var change = back * to;
        float a = change.M11, b = change.M12, c = change.M21, d = change.M22, sum = a * a + b * b + c * c + d * d, flat = a * d - b * c;
        return MathF.Sqrt((sum + MathF.Sqrt(Math.Max(0, sum * sum - 4 * flat * flat))) / 2);
    }
}
