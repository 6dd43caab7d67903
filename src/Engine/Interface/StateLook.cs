namespace NV.Engine;

/// <summary>How one part of a control goes along with its state: it comes and goes, changes its colour, rises and sinks.</summary>
public sealed class StateLook
{
    const float PressTime = 0.08f, ReleaseTime = 0.15f;

    public SceneObject Part;

    /// <summary>The states in which the part is there.</summary>
    public ControlState ShownIn = ControlState.Any;

    /// <summary>The colours of what is drawn on the part in each state; a clear one leaves it its own.</summary>
    public Color HoveredColor, PressedColor, DisabledColor;

    /// <summary>How far it stands above its place, in its parent's units; negative numbers sink it.</summary>
    public float HoveredRise, PressedRise;

    // What it has done to the part: a copy that is made meanwhile has to undo it, too.
    internal Color _ownColor;
    internal bool _isTinted;
    internal float _rise;

    internal StateLook() => Part = null!;
    public StateLook(SceneObject part) => Part = part;

    internal void Show(ControlState state)
    {
        if (Part == null) return;
        if (ShownIn != ControlState.Any) Part.IsActive = (ShownIn & state) != 0;
        if (Part.Get<Visual>() is not { } visual) return;
        var color = Choose(state, HoveredColor, PressedColor, DisabledColor);
        if (color != default)
        {
            if (!_isTinted) _ownColor = visual.Color;
            visual.Color = color;
        }
        else if (_isTinted) visual.Color = _ownColor;
        _isTinted = color != default;
    }

    /// <summary>Goes on to where the part stands in a state; true when it is there.</summary>
    internal bool Move(ControlState state, float seconds)
    {
        if (Part == null) return true;
        var target = Choose(state, HoveredRise, PressedRise, 0);
        if (target == _rise) return true;
        var way = Math.Max(Math.Abs(HoveredRise - PressedRise), Math.Max(Math.Abs(HoveredRise), Math.Abs(PressedRise)));
        var step = way * seconds / ((state & ControlState.Pressed) != 0 ? PressTime : ReleaseTime);
        var next = Math.Abs(target - _rise) <= step ? target : _rise + MathF.CopySign(step, target - _rise);
        Part.LocalPosition += new Vector3(0, next - _rise, 0);
        _rise = next;
        return next == target;
    }

    static T Choose<T>(ControlState state, T hovered, T pressed, T disabled) where T : struct =>
        (state & ControlState.Hovered) != 0 ? hovered : (state & ControlState.Pressed) != 0 ? pressed : (state & ControlState.Disabled) != 0
            ? disabled : default;
}
