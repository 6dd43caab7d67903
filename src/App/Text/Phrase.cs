using NV.Input;

namespace NV.Common;

public enum PhraseState { Plain, Chosen, Right, Wrong }

/// <summary>
/// A link of a <see cref="LinkedPassage"/> as a thing of its own, named after its words. It lies behind them on each line that they take
/// up, and can be hovered, tapped, reached by keys and marked. Pulled, it scrolls the passage, or comes out of it.
/// </summary>
public class Phrase : Component, IDragStart, IDrag, IDragEnd
{
    /// <summary>How many seconds a tap takes at most: later a hand only lies there.</summary>
    internal const float LongestTap = 2.5f;

    internal LinkedPassage _passage = null!;
    internal PhraseGround[] _grounds = [];

    /// <summary>Where it lies in its text, line by line.</summary>
    internal List<Rect> Lines { get; private set; } = [];

    /// <summary>The least width of its first line, so that the words around a gap stay where they are.</summary>
    internal float LeastWidth { get; init; }

    Clickable _clickable = null!;
    Control _control = null!;
    PhraseState _state;
    Color? _tint;
    double? _pressedAt;

    /// <summary>The thing that is dragged in its place.</summary>
    Clickable? _taken;

    /// <summary>The id of its link.</summary>
    public string Id { get; internal init; } = "";

    /// <summary>The place of its first character as laid out, and how many there are.</summary>
    public int First { get; internal init; }
    public int Count { get; internal init; }

    /// <summary>What has been judged can't be tapped again.</summary>
    public PhraseState State
    {
        get => _state;
        set
        {
            _state = value;
            IsOpen = value <= PhraseState.Chosen;
            Show();
        }
    }

    /// <summary>Whether somebody is tapping it, or drags it out.</summary>
    internal bool IsPressed => _taken != null || Clock.RealNow - _pressedAt < LongestTap;

    /// <summary>Whether it can be tapped.</summary>
    public bool IsOpen { get => _control.IsInteractable; set => _clickable.Enabled = _control.IsInteractable = value; }

    /// <summary>A colour in place of its state's own look.</summary>
    public Color? Tint
    {
        get => _tint;
        set
        {
            if (value == _tint) return;
            _tint = value;
            Show();
        }
    }

    /// <summary>Lays it behind the lines of its words, with as many grounds as there are.</summary>
    /// <param name="radius">Of their corners.</param>
    internal void Lie(List<Rect> lines, float radius)
    {
        Lines = lines;
        var first = lines[0];
        (Object.Rectangle!.Size, Object.Rectangle.AnchoredPosition) = (first.Size, first.Center);
        foreach (var ground in _grounds.Skip(lines.Count)) ground.Object.Destroy();
        _grounds = [.. lines.Select((line, i) =>
        {
            var ground = _grounds.ElementAtOrDefault(i);
            if (ground == null) Object.Add(new SceneObject("Line") { new Rectangle(0, 0), (ground = new PhraseGround { Order = -1 }) });
            (ground.Object.Rectangle!.Size, ground.Object.Rectangle.AnchoredPosition) = (line.Size, line.Center - first.Center);
            ground._radius = radius;
            return ground;
        })];
        if (_control != null) Show();
    }

    protected override void Created()
    {
        (_clickable, _control) = (Get<Clickable>()!, Get<Control>()!);
        _control.StateChanged += OnStateChanged;
        _clickable.PointerClick += OnClick;
        _clickable.DragStart += static (_, _) => { }; // else it would count as tapped after a pull
        Show();
    }

    void OnStateChanged(object? sender, EventArgs e)
    {
        _pressedAt = _control.State.HasFlag(ControlState.Pressed) ? _pressedAt ?? Clock.RealNow : null;
        Show();
    }

    void Show()
    {
        const ControlState active = ControlState.Hovered | ControlState.Pressed | ControlState.Focused;
        var look = _tint is { } tint ? PhraseLook.Of(tint) : _passage.LookOf(_state, (_control.State & active) != 0);
        foreach (var ground in _grounds) ground.Look = look;
    }

    void OnClick(object? sender, PointerEventArgs e) => _passage.Tell(this);

    void IDragStart.DragStart(PointerEvent e)
    {
        _taken = _clickable.Enabled ? _passage.TakeOut?.Invoke(Object, e) : null;
        if (_taken.Live is { } taken) taken.OnBeginDrag(e);
        else _passage.View?.DragStart(e); // also by what can't be tapped any more
    }

    void IDrag.Drag(PointerEvent e)
    {
        if (_taken.Live is { } taken) taken.OnDrag(e);
        else _passage.View?.Drag(e);
    }

    void IDragEnd.DragEnd(PointerEvent e)
    {
        if (_taken.Live is { } taken) taken.OnEndDrag(e);
        else _passage.View?.DragEnd(e);
        _taken = null;
    }
}
