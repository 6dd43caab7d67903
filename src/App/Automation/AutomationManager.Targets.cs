using NV.Input;

namespace NVEAutomation;

/// <summary>What a student could act on now. Whatever waits for the student registers it, even if the auto-player is off.</summary>
public partial class AutomationManager
{
    public enum ClickType { Correct, InCorrect, Progress }

    readonly HashSet<Clickable> _clickables = [], _clickablesWhenPaused = [], _clickedClickables = [];
    readonly Dictionary<SceneObject, HashSet<Clickable>> _groups = [];
    readonly HashSet<DropZone> _dropZones = [];
    readonly HashSet<Vector2>[] _points = [[], [], []];
    readonly HashSet<Vector2> _clickedPoints = [];
    readonly HashSet<IAutomatable> _early = [], _late = [], _used = [];
    readonly List<DragPair> _drags = [];
    readonly HashSet<Director> _timelines = [];
    readonly List<string> _texts = [];

    /// <summary>A way along which something has to be dragged.</summary>
    public class DragPair
    {
        public SceneObject? From, To;
        public int Steps = 10;

        List<Vector2>? _path;

        /// <summary>The way from one object to the other, as they lie when it is first asked for.</summary>
        public List<Vector2> Path { get => _path ??= [.. Way()]; init => _path = value; }

        IEnumerable<Vector2> Way()
        {
            Vector2 from = Flat(From!.Position), to = Flat(To!.Position);
            for (var step = 0; step < Steps; step++) yield return Vector2.Lerp(from, to, step / (float)Steps);
            yield return to;
            yield return to; // so that what lies there has noticed it before it is let go
        }
    }

    /// <summary>The number of sounds and films that can be skipped. Each takes itself off when it ends.</summary>
    public int SkipableItems { get; set => field = Math.Max(0, value); }

    internal IReadOnlySet<Clickable> Clickables => _clickables;
    internal IReadOnlyDictionary<SceneObject, HashSet<Clickable>> Groups => _groups;

    internal IReadOnlySet<IAutomatable> Automatables(bool late) => late ? _late : _early;
    internal IReadOnlySet<Vector2> PointsOf(ClickType type) => _points[(int)type];

    public void Track(Clickable? clickable)
    {
        if (clickable.Live is not { IsOn: true } target) return;
        _clickables.Add(target);
        if (target.WorksWhenPaused && target.Get<CorrectAnswer>() != null) _clickablesWhenPaused.Add(target);
    }

    /// <summary>Removes a target. One that works during a pause stays known for pauses.</summary>
    public void Remove(Clickable clickable)
    {
        if (!clickable.IsKept) _clickables.Remove(clickable);
    }

    /// <summary>Adds things of which one click is enough.</summary>
    public void TrackGroup(SceneObject parentObject, IEnumerable<Clickable> clickables) => _groups[parentObject] = [.. clickables];

    public void RemoveGroup(SceneObject parentObject) => _groups.Remove(parentObject);

    public void Track(DropZone? dropZone)
    {
        if (dropZone.Live is { IsOn: true } zone) _dropZones.Add(zone);
    }

    public void Remove(DropZone dropZone) => _dropZones.Remove(dropZone);

    /// <summary>Adds a place in the world to be clicked. If the same place is right in another question, it may be clicked again.</summary>
    public void Track(Vector2 point, ClickType type)
    {
        if (type == ClickType.Correct) _clickedPoints.Remove(point);
        _points[(int)type].Add(point);
    }

    public void Remove(Vector2 point, ClickType type) => _points[(int)type].Remove(point);

    /// <summary>Adds an object that has to be dragged to another one.</summary>
    public void Track(SceneObject from, SceneObject to, int steps = 10) => _drags.Add(new() { From = from, To = to, Steps = steps });

    /// <summary>Adds a way through the world along which something has to be dragged.</summary>
    public void Track(IEnumerable<Vector2> points, int steps = 10) => _drags.Add(new() { Path = [.. points], Steps = steps });

    public void Remove(SceneObject from, SceneObject to) => _drags.RemoveAll(drag => ReferenceEquals(drag.From, from)
        && ReferenceEquals(drag.To, to));

    /// <summary>Adds something that answers by itself.</summary>
    /// <param name="runLate">Only when nothing else is left to do.</param>
    public void Track(IAutomatable? auto, bool runLate)
    {
        if (auto.Live is { } target) (runLate ? _late : _early).Add(target);
    }

    /// <param name="trackRemoval">Remember that it has answered.</param>
    public void Remove(IAutomatable auto, bool trackRemoval)
    {
        _early.Remove(auto);
        _late.Remove(auto);
        if (trackRemoval) _used.Add(auto);
    }

    /// <summary>Adds a text to be typed.</summary>
    public void Track(string typeThis) => _texts.Add(typeThis);

    public void Remove(string typeThis) => _texts.Remove(typeThis);

    /// <summary>Adds something that plays and is to be brought to its end.</summary>
    public void Track(Director director) => _timelines.Add(director);

    public void Remove(Director director) => _timelines.Remove(director);

    public void ResetAlreadyClicked()
    {
        _clickedClickables.Clear();
        _clickedPoints.Clear();
        _used.Clear();
        _incorrectAttempts = 0;
    }

    /// <summary>Lets things that have answered by themselves do so again.</summary>
    public void ResetAutomatables()
    {
        _early.UnionWith(_used);
        _used.Clear();
    }

    void ForgetTargets()
    {
        _clickables.Clear();
        _clickablesWhenPaused.Clear();
        _dropZones.Clear();
        foreach (var points in _points) points.Clear();
        _early.Clear();
        _late.Clear();
        _drags.Clear();
        _timelines.Clear();
        _texts.Clear();
        foreach (var parent in _groups.Keys)
            if (parent.IsDestroyed) _groups.Remove(parent);
    }

    static Vector2 Flat(Vector3 point) => new(point.X, point.Y);
}
