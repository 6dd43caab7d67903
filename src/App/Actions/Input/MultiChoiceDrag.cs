using NV.Input;
using NVEAutomation;

namespace NV.Actions.Input;

/// <summary>Waits until the student fills or empties a slot of a board. The auto-player learns which drags there are to make.</summary>
public class MultiChoiceDrag : ListeningAction
{
    public Var<SceneObject?>? ParentObject;

    /// <summary>The events for what has happened: without the first, the second is sent, and without that the third.</summary>
    public string? OnAllCorrect, OnComplete, OnChange;
    [Output] public Var<SceneObject?>? DroppedGameObject, ZoneGameObject;

    /// <summary>Doesn't wait where the student was quicker, and has filled all slots before.</summary>
    public Var<bool> TakesFull = false;

    readonly List<(SceneObject Choice, SceneObject Zone)> _tracked = [];
    DragMultipleChoice? _board;

    protected override bool Listen()
    {
        _board = ParentObject?.Value?.Get<DragMultipleChoice>();
        if (_board == null)
        {
            Log.Warning(ParentObject?.Value == null ? MultiChoiceParentAction.NoParent : MultiChoiceParentAction.NoBoard);
            return false;
        }
        _board.OnChange += OnSlotChange;
        if (AutomationManager.Instance.Live is { } player) OfferTo(player);
        return !(TakesFull.Value && _board.AllSlotsFilled());
    }

    protected override void StopListening()
    {
        _board.Live?.OnChange -= OnSlotChange;
        _board = null;
        foreach (var (choice, zone) in _tracked) AutomationManager.Instance.Live?.Remove(choice, zone);
        _tracked.Clear();
    }

    void OnSlotChange(object? sender, GameObjectArgs e)
    {
        DroppedGameObject?.Value = e.GameObject;
        ZoneGameObject?.Value = e.Triggered;
        if (!string.IsNullOrEmpty(OnAllCorrect) && _board!.AreAllCorrect()) Report(OnAllCorrect);
        else if (!string.IsNullOrEmpty(OnComplete) && _board!.AllSlotsFilled()) Report(OnComplete);
        else Report(OnChange);
    }

    /// <summary>Pairs choices with slots: as many as possible right or wrong, as the player wants it, and the rest somehow.</summary>
    void OfferTo(AutomationManager player)
    {
        var free = _board!.GetUnusedDraggables();
        var zones = _board.GetEmptyDropZones().Where(zone => zone.Get<DropZone>()!.IsOn).ToList();
        var corrects = _board.GetCorrects(true).Where(free.Contains).ToList();
        var isRight = player.UseCorrect;
        while (free.Count > 0 && zones.Count > 0)
        {
            SceneObject choice;
            List<SceneObject> targets;
            if (isRight && corrects.Count > 0)
            {
                choice = corrects.GetRandomObject();
                targets = [.. ZonesOf(choice).Intersect(zones)];
                corrects.Remove(choice);
                if (targets.Count == 0) continue;
            }
            else
            {
                isRight = false;
                var others = free.Except(corrects).ToList();
                choice = (others.Count > 0 ? others : free).GetRandomObject();
                targets = [.. zones.Except(ZonesOf(choice))];
                if (targets.Count == 0) targets = zones;
            }
            var zone = targets.GetRandomObject();
            player.Track(choice, zone);
            _tracked.Add((choice, zone));
            free.Remove(choice);
            corrects.Remove(choice);
            zones.Remove(zone);
        }
    }

    List<SceneObject> ZonesOf(SceneObject choice) => _board!.GetCorrespondingDropZones(choice) ?? [];
}
