namespace NV.Input;

/// <summary>A sheet, one unit high, on which the student draws with a pointer, by a soft brush or a grainy crayon.</summary>
public class DrawingArea : Component
{
    /// <summary>How many pixels a unit has.</summary>
    const int Dimensions = 256;

    /// <summary>How far two stamps of a line are apart, in pixels.</summary>
    const float Step = 2;

    /// <summary>How far a line of a letter goes, in pixels. What stays nearer is the blot of a hand that lies on the sheet.</summary>
    const float ShortestLine = 24;

    static readonly Color _blank = new(1, 1, 1, 0);

    public Color DrawingColor = Color.White;
    public DrawingAreaBrushType BrushType;

    /// <summary>The brush's radius in pixels, 1 to 120.</summary>
    internal int _brushSize = 6;

    /// <summary>How many units the sheet is wide.</summary>
    internal int _across = 1;

    /// <summary>The pivot of the pictures that are made of the drawing, each way from 0 to 1.</summary>
    internal Vector2 _pivotPoint;

    // A texture forgets the colour of what is transparent, which would make soft edges dark.
    Color[] _pixels = [];
    readonly HashSet<(int, int)> _passedPoints = [];
    Texture _texture2d = null!;
    Vector2? _lastPoint;

    /// <summary>Where a line has begun that may be a blot yet.</summary>
    Vector2? _start;
    bool _isWet; // drawn, but not yet seen

    public enum DrawingAreaBrushType { Round, Crayon }

    int Across => Dimensions * _across;

    /// <summary>Raised when a line begins, and when it ends.</summary>
    public event EventHandler? DrawingBegan, DrawingEnded;
    public event EventHandler? Erased;

    /// <summary>Whether there is more than dots and blots on it.</summary>
    public bool IsDrawn { get; private set; }

    public Vector2 GetPivotPoint() => _pivotPoint;

    public void UseColor(Color color) => DrawingColor = color;
    public void UseBrush(DrawingAreaBrushType brush) => BrushType = brush;

    public void Erase()
    {
        Fill(static (_, _) => _blank);
        IsDrawn = false;
        Erased.RaiseEvent(this, EventArgs.Empty);
    }

    /// <summary>Goes on from a picture of the same size; from an empty sheet without one.</summary>
    public void FromSprite(Picture? sprite)
    {
        var texture = sprite.Live?.Texture.Live;
        Fill((x, y) => texture != null && x < texture.Width && y < texture.Height ? texture[x, y] : _blank);
    }

    /// <summary>A copy of the drawing.</summary>
    public Picture GetDrawing()
    {
        var copy = new Texture(Across, Dimensions) { Name = "Drawing" };
        for (var i = 0; i < _pixels.Length; i++)
            if (_pixels[i].A > 0) copy[i % Across, i / Across] = _pixels[i];
        copy.Apply();
        return new(copy, pivot: _pivotPoint, pixelsPerUnit: Dimensions);
    }

    /// <summary>The pixel at a point of the world; false beside the sheet.</summary>
    public bool GetPointOnMesh(Vector3 world, out Vector2 pixel)
    {
        var local = Object.ToLocal(world);
        pixel = new(local.X * Dimensions + Across / 2, local.Y * Dimensions + Dimensions / 2);
        if (pixel is { X: >= 0, Y: >= 0 and <= Dimensions } && pixel.X <= Across) return true;
        _lastPoint = null;
        return false;
    }

    protected override void Created()
    {
        _pixels = new Color[Across * Dimensions];
        _texture2d = new(Across, Dimensions) { Name = "Canvas" };
        Array.Fill(_pixels, _blank);
        Object.GetOrAdd<Sprite>().Picture = new(_texture2d, pixelsPerUnit: Dimensions);
        var clickable = Object.GetOrAdd<Clickable>();
        clickable.PointerDown += OnPress;
        clickable.DragStart += OnDragStart;
        clickable.Drag += OnDrag;
        clickable.PointerUp += OnRelease;
        clickable.DragEnd += OnDragEnd;
        Object.GetOrAdd<KeyboardDrawing>();
    }

    protected override void LateUpdate()
    {
        if (_isWet) _texture2d.Apply();
        _isWet = false;
    }

    protected override void Destroyed() => _texture2d.Live?.Destroy();

    void OnPress(object? sender, PointerEventArgs args)
    {
        if (PointAt(args.EventData?.Position) is not { } point) return;
        Stamp(point);
        _lastPoint = point;
    }

    void OnDrag(object? sender, PointerEventArgs args)
    {
        if (PointAt(args.EventData?.Position) is not { } point) return;
        if (_lastPoint is { } last)
        {
            var distance = Vector2.Distance(last, point);
            if (distance <= Step) Stamp(point);
            else
                for (var at = 0f; at < distance; at += Step) Stamp(Vector2.Lerp(last, point, at / distance));
        }
        _lastPoint = point;
        if (_start is not { } start || Vector2.Distance(start, point) < ShortestLine) return;
        _start = null;
        IsDrawn = true;
        DrawingBegan.RaiseEvent(this, EventArgs.Empty);
    }

    /// <summary>The side of the hand may have come down since the finger did.</summary>
    void OnDragStart(object? sender, PointerEventArgs args) => _lastPoint = _start = PointAt(args.EventData?.PressPosition);

    void OnRelease(object? sender, PointerEventArgs args) => _lastPoint = null;

    void OnDragEnd(object? sender, PointerEventArgs args)
    {
        _lastPoint = null;
        DrawingEnded.RaiseEvent(this, EventArgs.Empty);
    }

    Vector2? PointAt(Vector2? place) => place is { } at && Camera.Main is { } camera
        && GetPointOnMesh(camera.ScreenToWorld(at), out var pixel) ? pixel : null;

    void Stamp(Vector2 point)
    {
        _isWet = true;
        var (x, y) = ((int)point.X, (int)point.Y);
        Blend(x, y, 1);
        if (BrushType == DrawingAreaBrushType.Round) StampRound(x, y);
        else StampCrayon(x, y);
    }

    /// <summary>Stamps rays that fade outwards.</summary>
    void StampRound(int x, int y)
    {
        var step = Math.Max(1, 120 / _brushSize);
        for (var angle = 0; angle < 360; angle += step)
        {
            var ray = ((float)angle).DegreeToVector2();
            for (var k = 0; _brushSize - 1 - k >= 1; k++)
                Blend((int)(x + ray.X * k), (int)(y + ray.Y * k), (_brushSize - 1f - k) / _brushSize);
        }
    }

    /// <summary>
    /// A crayon: it spreads from pixel to pixel, along the strongest ways first. Each pixel takes the strength of the way that reaches it
    /// first, which looks grainy.
    /// </summary>
    void StampCrayon(int x, int y)
    {
        _passedPoints.Clear();
        _passedPoints.Add((x, y));
        if (_brushSize <= 1) return;
        Visit(x, y + 1, _brushSize - 1);
        Visit(x + 1, y, _brushSize - 1);
        Visit(x, y - 1, _brushSize - 1);
        Visit(x - 1, y, _brushSize - 1);

        void Visit(int x, int y, int left)
        {
            if (x < 0 || x >= Across || y is < 0 or >= Dimensions || !_passedPoints.Add((x, y))) return;
            Blend(x, y, (float)left / _brushSize);
            if (left < 2) return;
            Visit(x, y + 1, left - 1);
            Visit(x + 1, y, left - 1);
            Visit(x, y - 1, left - 1);
            Visit(x - 1, y, left - 1);
        }
    }

    void Blend(int x, int y, float strength)
    {
        if (x < 0 || x >= Across || y is < 0 or >= Dimensions) return;
        ref var pixel = ref _pixels[y * Across + x];
        _texture2d[x, y] = pixel = Color.Lerp(pixel, DrawingColor, strength);
    }

    void Fill(Func<int, int, Color> color)
    {
        for (var i = 0; i < _pixels.Length; i++)
        {
            var (x, y) = (i % Across, i / Across);
            if (_pixels[i] != color(x, y)) _texture2d[x, y] = _pixels[i] = color(x, y);
        }
        _texture2d.Apply();
    }
}
