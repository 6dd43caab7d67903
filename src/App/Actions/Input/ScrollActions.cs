namespace NV.Actions.Input;

/// <summary>Waits until the student has scrolled to a place: to the bottom, if nothing else is said.</summary>
public class WaitForVerticalScroll : MachineAction
{
    const float Tolerance = 0.001f;

    public Var<SceneObject?>? ScrollViewHelper;
    public string? EventToFire;

    /// <summary>Where to scroll to; 1 is the top.</summary>
    public Var<float> TargetLocation = 0;

    /// <summary>Whether the way leads up.</summary>
    public Var<bool> CompareIsGreater = false;
    public Var<bool> Wait = true;

    UIScrollViewHelper? _view;

    protected override void Enter()
    {
        _view = ScrollViewHelper?.Value?.Get<UIScrollViewHelper>();
        if (_view == null) Log.Warning($"{Machine!.Describe()} waits for a scroll view that isn't there.");
        else
        {
            _view.ValueChanged += OnScrolled;
            _view.SetupAutomation(new(0, TargetLocation.Value));
            if (Wait.Value) return;
        }
        Finish();
    }

    protected override void Exit()
    {
        if (_view != null) _view.ValueChanged -= OnScrolled;
        _view = null;
    }

    void OnScrolled(object? sender, GenericEventArgs<Vector2> e)
    {
        var way = e.Value.Y - TargetLocation.Value;
        if (CompareIsGreater.Value ? way < -Tolerance : way > Tolerance) return;
        Send(EventToFire);
        Finish();
    }
}

/// <summary>Whether there is more than can be seen at once.</summary>
public class CanDoVerticalScroll : OneShotAction
{
    public Var<SceneObject?>? ScrollViewHelper;
    [Output] public Var<bool>? CanDoVerticallScroll;
    public string? CanScrollEvent, CannotScrollEvent;

    protected override void Act()
    {
        var canScroll = ScrollViewHelper?.Value?.Get<UIScrollViewHelper>()?.CanBeVerticalledScrolled() == true;
        CanDoVerticallScroll?.Value = canScroll;
        Send(canScroll ? CanScrollEvent : CannotScrollEvent);
    }
}
