namespace NV.Input;

/// <param name="rotation">Degrees since the last move, counter-clockwise.</param>
/// <param name="position">Where the pointer is, from the middle of the pad.</param>
public class JoyPadEventArgs(float rotation, Vector2 position) : EventArgs
{
    public float Rotation = rotation;
    public Vector2 Position = position;
}

/// <summary>A round pad that is turned by dragging around its middle. Whoever leaves it has to begin anew.</summary>
public class JoyPad : Component
{
    static readonly PerRun<SceneObject?> _selected = new();

    /// <summary>Follows the pointer a little.</summary>
    internal SceneObject? _visual;

    /// <summary>How much of the way it goes along, from 0 to 1.</summary>
    internal float _dampening = 0.25f;

    float? _previousAngle;

    public event EventHandler<JoyPadEventArgs>? OnRotationEvent;

    /// <summary>The pad that is being turned.</summary>
    public static SceneObject? Selected => _selected.Value.Live;

    public new void End()
    {
        (_previousAngle, _selected.Value) = (null, null);
        _visual.Live?.Position = Object.Position;
    }

    protected override void SwitchedOn()
    {
        if (Get<Clickable>() is not { } clickable) return;
        clickable.DragStart += OnDragStart;
        clickable.Drag += OnDrag;
        clickable.DragEnd += OnDragEnd;
    }

    protected override void SwitchedOff()
    {
        if (Get<Clickable>() is not { } clickable) return;
        clickable.DragStart -= OnDragStart;
        clickable.Drag -= OnDrag;
        clickable.DragEnd -= OnDragEnd;
    }

    void OnDragStart(object? sender, PointerEventArgs args)
    {
        (_previousAngle, _selected.Value) = (null, Object);
        args.EventData?.Use();
    }

    void OnDrag(object? sender, PointerEventArgs args)
    {
        if (Selected == null || args.EventData is not { } pointer || Camera.Main is not { } camera) return;
        pointer.Use();
        var way = camera.ScreenToWorld(pointer.Position) - Object.Position;
        var ray = new Vector2(way.X, way.Y);
        if (ray.Length() > (Get<CircleCollider>()?.Radius ?? float.PositiveInfinity))
        {
            End();
            return;
        }
        _visual.Live?.Position = Object.Position + new Vector3(ray * _dampening, 0);
        var angle = Angles.Wrap(MathF.Atan2(ray.Y, ray.X) * 180 / MathF.PI);
        // The shorter way round: from 350 to 10 is 20 on.
        if (_previousAngle is { } before) OnRotationEvent.RaiseEvent(this, new(Angles.Wrap(angle - before + 180) - 180, ray));
        _previousAngle = angle;
    }

    void OnDragEnd(object? sender, PointerEventArgs args)
    {
        if (Selected == null) return;
        End();
        args.EventData?.Use();
    }
}
