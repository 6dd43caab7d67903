using NV.Effects;
using NV.Input;
using NVEAutomation;

namespace NV.Actions.Input;

/// <summary>Waits for what is dragged to or from some drop zones. A zone that something is held over can take another colour.</summary>
public abstract class DropZoneWait : WaitingAction
{
    /// <summary>The colour of a zone below something; none changes no colour.</summary>
    public Var<Color>? HoverColor = new Color(0, 1, 1);

    /// <summary>Whether no zone keeps that colour once the state is left.</summary>
    public Var<bool> RevertToNormalColor = false;

    readonly List<DropZone> _zones = [];

    protected IReadOnlyList<DropZone> Zones => _zones;

    protected abstract DragInteractionStates Awaited { get; }

    /// <param name="isOffered">The auto-player may drop something there.</param>
    protected void Await(DropZone zone, bool isOffered)
    {
        _zones.Add(zone);
        zone.OnEnterDropZone += OnEnter;
        zone.OnExitDropZone += OnExit;
        zone.OnDropOnZone += OnDrop;
        zone.OnDropWrongObject += OnWrongDrop;
        if (isOffered) AutomationManager.Instance.Live?.Track(zone);
    }

    /// <summary>Called when what is awaited has happened.</summary>
    protected abstract void Hear(GameObjectArgs drag);

    /// <summary>Called when something was dropped that the zone doesn't want.</summary>
    protected virtual void HearWrong(GameObjectArgs drag) { }

    protected abstract void BeginHover(SceneObject zone, Color color);
    protected abstract void EndHover(SceneObject zone);
    protected abstract void RevertColors();

    protected override void StopListening()
    {
        foreach (var zone in _zones)
        {
            zone.OnEnterDropZone -= OnEnter;
            zone.OnExitDropZone -= OnExit;
            zone.OnDropOnZone -= OnDrop;
            zone.OnDropWrongObject -= OnWrongDrop;
            AutomationManager.Instance.Live?.Remove(zone);
        }
        _zones.Clear();
        if (RevertToNormalColor.Value) RevertColors();
    }

    protected static SwapColor Highlight(SceneObject target, Color color)
    {
        var highlight = target.GetOrAdd<SwapColor>();
        highlight.RequireClickable = false;
        highlight.Highlight(color);
        return highlight;
    }

    // Colours come first: what is heard may lead out of the state.

    void OnEnter(object? sender, GameObjectArgs e)
    {
        if (HoverColor is { } color) BeginHover(e.Triggered!, color.Value);
        if (Awaited == DragInteractionStates.DragIntoZone) Hear(e);
    }

    void OnExit(object? sender, GameObjectArgs e)
    {
        if (HoverColor != null) EndHover(e.Triggered!);
        if (Awaited == DragInteractionStates.DragOutOfZone) Hear(e);
    }

    void OnDrop(object? sender, GameObjectArgs e)
    {
        if (Awaited == DragInteractionStates.DropOnZone) Hear(e);
    }

    void OnWrongDrop(object? sender, GameObjectArgs e) => HearWrong(e);
}
