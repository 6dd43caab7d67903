namespace NV.Activities.PalabrasYSorpresas;

/// <summary>Scribbles over a picture, which appears where the crayon has been: it draws the picture's mask.</summary>
public class Crayon : Component
{
    /// <summary>How many dots the mask has each way.</summary>
    const int Dots = 96;

    const int Strokes = 9;
    const float StrokeTime = 0.16f, Thickness = 0.13f;

    /// <summary>Where the tip is, from the crayon's middle.</summary>
    static readonly Vector3 _tip = new(-0.65f, 0.665f, 0);

    internal SpriteMask _mask = null!;

    Texture _drawn = null!;
    Vector2 _last;
    bool _isDrawing;

    /// <summary>Draws from one side to the other and back, upwards.</summary>
    public IEnumerator<Wait> Draw(float startX, float endX, float curY, float endY)
    {
        Begin();
        Object.LocalPosition = Object.LocalPosition with { X = startX, Y = curY };
        _last = Tip;
        _isDrawing = true;
        for (var stroke = 1; stroke <= Strokes; stroke++)
            yield return Tween.MoveLocal(Object, Object.LocalPosition with
            {
                X = stroke % 2 == 0 ? startX : endX, Y = float.Lerp(curY, endY, (float)stroke / Strokes),
            }, StrokeTime);
        _isDrawing = false;
        Mark(_ => true);
        Object.LocalScale = default;
    }

    /// <summary>Hides the picture, to be drawn again.</summary>
    public void Begin()
    {
        for (var i = 0; i < Dots * Dots; i++) _drawn[i % Dots, i / Dots] = Color.Clear;
        _drawn.Apply();
        Object.LocalScale = Vector3.One;
    }

    protected override void Created() => _mask.Picture = new(_drawn = new(Dots, Dots) { Name = "Drawn" }, pixelsPerUnit: Dots);

    protected override void LateUpdate()
    {
        if (!_isDrawing) return;
        var (from, to) = (_last, Tip);
        Mark(point => Vector2.Distance(point, Nearest(point, from, to)) < Thickness);
        _last = to;
    }

    protected override void Destroyed() => _drawn.Live?.Destroy();

    /// <summary>Where the tip is on the mask, from its middle.</summary>
    Vector2 Tip => new(Object.LocalPosition.X + _tip.X - _mask.Object.LocalPosition.X,
        Object.LocalPosition.Y + _tip.Y - _mask.Object.LocalPosition.Y);

    void Mark(Func<Vector2, bool> isDrawn)
    {
        for (var y = 0; y < Dots; y++)
            for (var x = 0; x < Dots; x++)
                if (isDrawn((new Vector2(x + 0.5f, y + 0.5f) / Dots - new Vector2(0.5f)) * _mask.Size)) _drawn[x, y] = Color.White;
        _drawn.Apply();
    }

    static Vector2 Nearest(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        return way == default ? from : from + way * Math.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1);
    }
}
