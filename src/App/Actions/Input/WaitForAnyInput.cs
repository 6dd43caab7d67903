using NV.Input;
using NVEAutomation;
using ClickType = NVEAutomation.AutomationManager.ClickType;

namespace NV.Actions.Input;

/// <summary>Waits until anything on or below an object is touched, also what is shown only later.</summary>
public class WaitForAnyInput : PointerWait
{
    public Var<SceneObject?>? ParentObject;
    [Output] public Var<SceneObject?>? StoreClickedGameObject;

    /// <summary>Whether one click is enough for all of them when the auto-player plays.</summary>
    public Var<bool> AutomationOnlyClickOne = false;

    /// <summary>
    /// What was clicked last counts, too, if nobody waited then: children don't wait until a wrong answer has been explained. The same
    /// thing once more is no further answer.
    /// </summary>
    public bool TakesEarly;

    Clickable? _last;
    readonly List<(Vector2 Place, ClickType Type)> _points = [];
    SceneObject? _group;

    protected override bool IsAutomated =>
        !IsOptional && InteractionType is (InteractionStates.PointerClick or InteractionStates.PointerDown);

    protected override bool Listen()
    {
        var parent = ParentObject?.Value;
        foreach (var clickable in parent?.GetAllBelow<Clickable>(withInactive: true) ?? []) Await(clickable);
        if (Clickables.Count == 0)
        {
            Log.Warning($"Requires an object with Clickable children! {Machine!.Describe()} has none.");
            return false;
        }
        if (AutomationOnlyClickOne.Value) AutomationManager.Instance.Live?.TrackGroup(_group = parent!, Clickables);
        if (TakesEarly && Clickable.Unheard is { Enabled: true } early && early != _last && Clickables.Contains(early))
        {
            TrackingManager.Instance.Live?.TrackChoice(early.Object); // another one may have been pressed since
            Hear(early);
        }
        return true;
    }

    protected internal override string? ErrorCheck() => CheckParent(ParentObject) ?? base.ErrorCheck();

    /// <summary>A text of which single words are clicked is offered by its first letter.</summary>
    protected override void Offer(Clickable clickable)
    {
        if (!clickable.Object.IsActiveInScene) return;
        if (clickable.Get<SmartText>() is not { } text || !(text.PerWordClickable || text.ReturnClickedLetter)) base.Offer(clickable);
        else if (text.ForcedTextInfo.Characters is [var first, ..])
        {
            var place = text.CenterOfCharacter(first);
            _points.Add((new(place.X, place.Y), clickable.Get<CorrectAnswer>() is { IsOn: true } ? ClickType.Correct
                : ClickType.InCorrect));
            AutomationManager.Instance.Live?.Track(_points[^1].Place, _points[^1].Type);
        }
    }

    protected override void Store(Clickable touched)
    {
        _last = touched;
        if (StoreClickedGameObject == null) return;
        if (InteractionType == InteractionStates.PointerClick) StoreClickedGameObject.Value = Clickable.LastClicked;
        else if (InteractionType is InteractionStates.PointerDown or InteractionStates.DragStart)
            StoreClickedGameObject.Value = touched.Object; // another finger may have pressed something else before it was dragged
        else if (InteractionType == InteractionStates.PointerUp) StoreClickedGameObject.Value = Clickable.LastPointerUp;
    }

    protected override void StopListening()
    {
        base.StopListening();
        var player = AutomationManager.Instance.Live;
        foreach (var (place, type) in _points) player?.Remove(place, type);
        _points.Clear();
        if (!ReferenceEquals(_group, null)) player?.RemoveGroup(_group); // also if it has been destroyed
        _group = null;
    }
}
