using NV.Input;

namespace NVEAutomation;

/// <summary>What a student could act on now: whoever waits for it registers it, whether or not the auto-player plays.</summary>
public partial class AutomationManager
{
    readonly HashSet<Clickable> _clickables = [], _clickablesWhenPaused = [];
    readonly Dictionary<SceneObject, HashSet<Clickable>> _groups = [];
    readonly HashSet<IAutomatable> _early = [], _late = [], _used = [];

    internal IReadOnlySet<Clickable> Clickables => _clickables;
    internal IReadOnlyDictionary<SceneObject, HashSet<Clickable>> Groups => _groups;
    internal IReadOnlySet<IAutomatable> Automatables(bool late) => late ? _late : _early;

    public void Track(Clickable? clickable)
    {
        if (clickable is not { IsOn: true }) return;
        _clickables.Add(clickable);
        if (clickable.WorksWhenPaused && clickable.Get<CorrectAnswer>() != null) _clickablesWhenPaused.Add(clickable);
    }

    public void Remove(Clickable clickable) => _clickables.Remove(clickable);

    /// <summary>Things of which one click is enough.</summary>
    public void TrackGroup(SceneObject parentObject, IEnumerable<Clickable> clickables) => _groups[parentObject] = [.. clickables];

    public void RemoveGroup(SceneObject parentObject) => _groups.Remove(parentObject);

    /// <summary>Something that answers by itself.</summary>
    /// <param name="runLate">Only when nothing else is left to do.</param>
    public void Track(IAutomatable auto, bool runLate) => (runLate ? _late : _early).Add(auto);

    /// <param name="trackRemoval">Remember that it has answered.</param>
    public void Remove(IAutomatable auto, bool trackRemoval)
    {
        _early.Remove(auto);
        _late.Remove(auto);
        if (trackRemoval) _used.Add(auto);
    }
}
