namespace NV.Input;

/// <summary>What stands where, and what of it is right.</summary>
public partial class DragMultipleChoice
{
    /// <summary>The right choices, in the order of their slots.</summary>
    /// <param name="includeTranspositionGroups">Also those that may stand for them.</param>
    public SceneObject[] GetCorrects(bool includeTranspositionGroups)
    {
        var corrects = _draggables.Take(_results.Count).Select(draggable => draggable.Object);
        return includeTranspositionGroups ? [.. corrects.SelectMany(correct => GroupOf(correct) ?? [correct]).Distinct()] : [.. corrects];
    }

    /// <summary>The distractors among the choices.</summary>
    public SceneObject[] GetIncorrects() => [.. _draggables.Skip(_results.Count).Select(draggable => draggable.Object)];

    /// <summary>The zones where a choice is right; none for a distractor.</summary>
    public List<SceneObject>? GetCorrespondingDropZones(SceneObject choice)
    {
        if (GroupOf(choice) is { } group) return [.. group.Select(IndexOf).Where(index => index >= 0 && index < _locations.Count)
            .Select(index => _locations[index].Object)];
        var own = IndexOf(choice);
        return own < 0 || own >= _locations.Count ? null : [_locations[own].Object];
    }

    public bool IsInCorrectIndexWithTransposition(SceneObject? result, SceneObject? correct) =>
        result == correct || (result != null && correct != null && GroupOf(result)?.Contains(correct) == true);

    public bool AreAllCorrect()
    {
        var corrects = GetCorrects(false);
        return _orderMatters ? AreAllCorrectWithTransposition(corrects)
            : _results.TrueForAll(result => result != null && corrects.Contains(result));
    }

    public bool AreAllCorrectWithTransposition(SceneObject[] corrects) =>
        corrects.Length >= _results.Count && !_results.Where((result, i) => !IsInCorrectIndexWithTransposition(result, corrects[i])).Any();

    /// <summary>What is right in each slot or, if order doesn't matter, its own choice if that stands anywhere.</summary>
    public SceneObject?[] GetCorrectlyPlaced() => [.. _results.Select((result, i) =>
    {
        if (_orderMatters) return IsRight(i) ? result : null;
        return CorrectFor(i) is { } correct && _results.Contains(correct) ? correct : null;
    })];

    /// <summary>What is wrong in each slot.</summary>
    public SceneObject?[] GetIncorrectlyPlaced() => [.. _results.Select((result, i) =>
        result == null || (_orderMatters ? IsRight(i) : IndexOf(result) < _results.Count) ? null : result)];

    public bool AllSlotsFilled() => _results.TrueForAll(result => result != null);

    public bool AnyChoicesMade() => _results.Exists(result => result != null);

    public SceneObject[] GetEmptyDropZones() => [.. _locations.Take(_results.Count).Where((_, i) => _results[i] == null)
        .Select(zone => zone.Object)];

    /// <summary>The choices that can still be placed.</summary>
    public List<SceneObject> GetUnusedDraggables() =>
        [.. _draggables.Where(draggable => draggable.IsOn && draggable.Clickable.IsOn && !_results.Contains(draggable.Object))
            .Select(draggable => draggable.Object)];

    /// <summary>What stands in the slots, if asked for without the empty ones at the start or the end.</summary>
    public List<SceneObject?> GetResults(bool ignoreHeadNulls, bool ignoreTailNulls)
    {
        var first = ignoreHeadNulls ? _results.FindIndex(result => result != null) : 0;
        var last = ignoreTailNulls ? _results.FindLastIndex(result => result != null) : _results.Count - 1;
        return first < 0 || last < first ? [] : _results[first..(last + 1)];
    }

    public SceneObject? GetChoice(int location)
    {
        if (location < 0 || location >= _locations.Count) Log.Error("Choice is out of bounds of the drop zones.");
        else if (location < _results.Count) return _results[location].Live;
        return null;
    }

    public int GetIndexOfDropZone(DropZone zone) => _locations.IndexOf(zone);

    public SceneObject[] GetCorrectsBasedOnCorrectAnswerComponent() => MarkedAs(true);

    public SceneObject[] GetIncorrectsBasedOnCorrectAnswerComponent() => MarkedAs(false);

    SceneObject[] MarkedAs(bool isCorrect) =>
        [.. _draggables.Select(draggable => draggable.Object).Where(choice => choice.Get<CorrectAnswer>() is { } marker
            && marker.IsOn == isCorrect)];

    SceneObject? CorrectFor(int slot) => slot < _draggables.Count ? _draggables[slot].Object : null;

    bool IsRight(int slot) => _results[slot] != null && IsInCorrectIndexWithTransposition(_results[slot], CorrectFor(slot));

    /// <summary>Where a choice stands, or −1.</summary>
    int SlotOf(SceneObject? choice) => choice == null ? -1 : _results.IndexOf(choice);

    /// <summary>The first empty slot at that zone or, without any, its first one, or −1.</summary>
    int SlotAt(DropZone zone)
    {
        var empty = _results.Index().FirstOrDefault(slot => slot.Item == null && _locations[slot.Index] == zone, (-1, null)).Index;
        return empty >= 0 ? empty : _locations.IndexOf(zone);
    }

    bool HasRoom(DropZone zone) => SlotAt(zone) is >= 0 and var slot && slot < _results.Count && _results[slot] == null;

    int IndexOf(SceneObject choice) => _draggables.FindIndex(draggable => ReferenceEquals(draggable.Object, choice));

    List<SceneObject>? GroupOf(SceneObject choice) => _transpositionGroups.Find(group => group.Contains(choice));
}
