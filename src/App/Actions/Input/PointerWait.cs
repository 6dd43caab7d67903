using NV.Input;
using NVEAutomation;

namespace NV.Actions.Input;

/// <summary>Waits until one of some things is touched.</summary>
public abstract class PointerWait : WaitingAction
{
    public InteractionStates InteractionType;

    /// <summary>Whether the student may touch it, and the auto-player need not.</summary>
    public bool IsOptional;

    readonly List<Clickable> _clickables = [];
    InteractionStates _subscribed;

    /// <summary>Whether the auto-player may click what is awaited.</summary>
    protected virtual bool IsAutomated => InteractionType == InteractionStates.PointerClick && !IsOptional;

    protected IReadOnlyList<Clickable> Clickables => _clickables;

    /// <summary>What is wrong with the object below which something is to be touched.</summary>
    protected static string? CheckParent(Var<SceneObject?>? parent) =>
        parent is null or { IsLiteral: true, Value: null } ? "'ParentObject' must be set" : null;

    protected void Await(Clickable clickable)
    {
        _subscribed = InteractionType;
        clickable.Subscribe(_subscribed, OnInteraction);
        _clickables.Add(clickable);
        if (InteractionType is InteractionStates.PointerClick or InteractionStates.PointerDown) KeyboardTapping.Reach(clickable);
        if (IsAutomated) Offer(clickable);
    }

    protected virtual void Offer(Clickable clickable) => AutomationManager.Instance.Live?.Track(clickable);

    /// <summary>Stores what was touched.</summary>
    protected virtual void Store(Clickable touched) { }

    /// <param name="pointer">None for a press that only repeats.</param>
    protected virtual void Store(Clickable touched, PointerEvent? pointer) => Store(touched);

    protected override void StopListening()
    {
        foreach (var clickable in _clickables)
        {
            clickable.Unsubscribe(_subscribed, OnInteraction);
            if (IsAutomated) AutomationManager.Instance.Live?.Remove(clickable);
        }
        _clickables.Clear();
    }

    protected void Hear(Clickable touched, PointerEvent? pointer = null)
    {
        Clickable.Unheard = null;
        Store(touched, pointer);
        Report();
    }

    void OnInteraction(object? sender, PointerEventArgs e) => Hear((Clickable)sender!, e.EventData);
}
