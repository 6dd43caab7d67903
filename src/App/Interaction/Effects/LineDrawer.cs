namespace NV.Input;

/// <summary>Draws a line behind its object, like a pen.</summary>
public class LineDrawer : Component
{
    internal Line _lineRenderer;

    /// <summary>How many units of the world points are apart at least: what is nearer to the point before moves the last one.</summary>
    internal float _minVertexDistance = 0.25f;

    /// <summary>Whether the line follows the object.</summary>
    public bool Drawing { get; set; }

    public Color LineColor
    {
        get => _lineRenderer.Gradient?.At(0) ?? _lineRenderer.Color;
        set => _lineRenderer.Gradient = value;
    }

    /// <summary>Begins a new line.</summary>
    public void Reset()
    {
        _lineRenderer.IsOn = true;
        _lineRenderer.Count = 0;
        SetPoint(Object.Position);
        IsOn = Drawing = true;
    }

    public void SetPoint(Vector3 position)
    {
        var count = _lineRenderer.Count;
        if (count >= 2 && Vector3.Distance(position, _lineRenderer[count - 2]) < _minVertexDistance) _lineRenderer.ReplaceLast(position);
        else _lineRenderer.Append(position);
    }

    protected override void Started()
    {
        if (Object.GetAbove<Clickable>() is { } pen) pen.Drag += (_, _) => Follow(); // also between two frames
    }

    protected override void SwitchedOn() => Reset();
    protected override void Update() => Follow();

    void Follow()
    {
        if (Drawing && Vector3.Distance(Object.Position, _lineRenderer[_lineRenderer.Count - 1]) > _minVertexDistance)
            SetPoint(Object.Position);
    }
}
