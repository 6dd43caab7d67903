using NV.Input;
using NVEAutomation;

namespace NV.Actions.Input;

/// <summary>Lets two buttons turn the pages of a text, for as long as its state lasts.</summary>
public class EnablePageFlip : OneShotAction
{
    public Var<SceneObject?>? PageForwardButton, PageBackwardButton, PagedTextObject;

    /// <summary>Whether the last page lets the student go on; otherwise it keeps the next button off.</summary>
    public Var<bool> EnableNextButton = false;

    Clickable? _forward, _backward;
    Label? _text;

    protected override void Act()
    {
        _text = PagedTextObject?.Value?.Get<SmartText>()?.TextComponent;
        (_forward, _backward) = (PageForwardButton?.Value?.Get<Clickable>(), PageBackwardButton?.Value?.Get<Clickable>());
        if (_text == null) Log.Warning("PagedTextObject must have a SmartText component.");
        else if (_forward == null || _backward == null) Log.Warning("Page buttons must have a Clickable component.");
        else
        {
            _forward.PointerClick += PageForward;
            _backward.PointerClick += PageBackward;
            _forward._countsEachTap = _backward._countsEachTap = true;
            AutomationManager.Instance?.Track(_forward);
            AutomationManager.Instance?.Track(_backward);
            ShowButtons();
        }
    }

    protected override void Exit()
    {
        _forward.Live?.PointerClick -= PageForward;
        _backward.Live?.PointerClick -= PageBackward;
    }

    void ShowButtons()
    {
        _forward!.Enabled = _text!.Page != _text.PageCount;
        _backward!.Enabled = _text.Page != 1;
    }

    void PageForward(object? sender, PointerEventArgs args)
    {
        _text!.Page++;
        ShowButtons();
        if (_text.Page < _text.PageCount || NavBarManager.Instance?.NavbarNextButton is not { } next) return;
        next.Enabled = EnableNextButton.Value;
        if (EnableNextButton.Value) AutomationManager.Instance?.Track(next);
    }

    void PageBackward(object? sender, PointerEventArgs args)
    {
        _text!.Page--;
        ShowButtons();
    }
}

/// <summary>Waits until something is swept in a direction.</summary>
public class Swipe : ListeningAction
{
    public Var<SceneObject?>? SwipeObject;
    public string RightEvent = "", UpEvent = "", LeftEvent = "", DownEvent = "";

    SwipeInput? _input;

    protected override bool Listen()
    {
        _input = SwipeObject?.Value?.Get<SwipeInput>();
        _input.Live?.SwipedAngle += OnSwiped;
        return _input != null;
    }

    protected override void StopListening() => _input.Live?.SwipedAngle -= OnSwiped;

    void OnSwiped(object? sender, FloatEventData args) => Report(SwipeInput.DirectionOf(args.Float) switch
    {
        ArrowDirections.Right => RightEvent,
        ArrowDirections.Up => UpEvent,
        ArrowDirections.Left => LeftEvent,
        _ => DownEvent,
    });
}

/// <summary>Waits until something touches an object, stops touching it, or goes on doing so.</summary>
public class OnTriggerable : ListeningAction
{
    public Trigger2DType Trigger;
    public Var<SceneObject?>? Triggerable;

    /// <summary>The name or tag that a thing must have, if given.</summary>
    public Var<string> CompareName = "", TagName = "";
    public string SendEvent = "";
    [Output] public Var<SceneObject?>? StoreGameObject;

    Triggerable? _triggerable;

    protected override bool Listen()
    {
        _triggerable = Triggerable?.Value?.GetOrAdd<Triggerable>();
        switch (Trigger)
        {
            case Trigger2DType.OnTriggerEnter: _triggerable.Live?.TriggerEnter2DEvent += OnTouch; break;
            case Trigger2DType.OnTriggerExit: _triggerable.Live?.TriggerExit2DEvent += OnTouch; break;
            default: _triggerable.Live?.TriggerStay2DEvent += OnTouch; break;
        }
        if (_triggerable == null) Log.Error("Requires an object with a Triggerable component!");
        return _triggerable != null;
    }

    protected override void StopListening()
    {
        if (_triggerable.Live is not { } triggerable) return;
        triggerable.TriggerEnter2DEvent -= OnTouch;
        triggerable.TriggerExit2DEvent -= OnTouch;
        triggerable.TriggerStay2DEvent -= OnTouch;
    }

    void OnTouch(object? sender, TriggerableEventArgs args)
    {
        var other = args.OtherGameObject;
        if (CompareName.Value != "" && other.Name != CompareName.Value && (TagName.Value == "" || other.Tag != TagName.Value)) return;
        StoreGameObject?.Value = other;
        Report(SendEvent);
    }
}

public enum Trigger2DType { OnTriggerEnter, OnTriggerExit, OnTriggerStay }
