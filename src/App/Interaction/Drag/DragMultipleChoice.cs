using Mode = NV.Common.MultiChoiceInputInteractionMode;

namespace NV.Input;

/// <summary>
/// Slots that the student fills with choices: letters of a word, words of a sentence. Choice number i belongs in slot i; those beyond
/// the last slot are distractors.
/// </summary>
public partial class DragMultipleChoice : Component
{
    const string MultipleComponentsWarning =
        "Multiple DragMultipleChoice components may subscribe to the same DropZone events. This might lead to unwanted behavior. Each DragMultipleChoice component should reference a different set of dropzones.";

    internal List<Dragable> _draggables = [];

    /// <summary>The slots, in order. A zone that takes several choices stands there once for each.</summary>
    internal List<DropZone> _locations = [];

    /// <summary>What is highlighted and hidden in place of the zones; may be empty.</summary>
    internal List<SceneObject> _locationSprites = [];

    /// <summary>Whether a choice counts only in its own slot.</summary>
    internal bool _orderMatters = true;

    internal bool _shuffleChoices = true, _shuffleDropZones;

    /// <summary>Which choices may stand for each other, by their numbers: "(0,1)-(2,3)".</summary>
    internal string _transpositionRules = "";

    /// <summary>Whether a choice can be placed only where it is right.</summary>
    internal bool _disallowIncorrects;

    /// <summary>Whether slots beyond the expected answers stay usable.</summary>
    internal bool _allowUnusedLocations;

    /// <summary>Whether what still touches its slot can be placed elsewhere.</summary>
    internal bool _allowInsertsWhereZonesAreTouching;

    internal Mode _insertMode, _removeMode;

    /// <summary>Whether a clicked choice takes its zone's depth, too.</summary>
    internal bool _shouldTweenZPosWhenClicked = true;

    /// <summary>Whether a drop on a filled slot swaps the two.</summary>
    internal bool _swapMode;

    internal float _swapDuration = 0.5f;
    internal Color _highlightColor = Color.White;
    internal bool _dontColorSwapOnHover;

    readonly List<SceneObject> _locked = [];
    List<Vector3> _startLocations = [];
    List<SceneObject?> _results = [];
    List<List<SceneObject>> _transpositionGroups = [];
    PointerEventArgs? _lastHandledPointerEvent;

    /// <summary>Raised when a slot was filled or emptied.</summary>
    public event EventHandler<GameObjectArgs>? OnChange;

    public bool OrderMatteers { get => _orderMatters; set => _orderMatters = value; }
    public bool ShuffleChoices { get => _shuffleChoices; set => _shuffleChoices = value; }
    public bool ShuffleDropZones { get => _shuffleDropZones; set => _shuffleDropZones = value; }
    public bool DisallowIncorrects { get => _disallowIncorrects; set => _disallowIncorrects = value; }

    /// <summary>Begins anew with empty slots.</summary>
    public void Setup()
    {
        CleanUpEventHandlers();
        if (_shuffleChoices) ShuffleChoicePositions();
        if (_shuffleDropZones) ShuffleDropZonePositions();
        ResetStartLocations();
        foreach (var draggable in _draggables)
        {
            Free(draggable);
            if (_removeMode.HasFlag(Mode.Click)) draggable.Clickable.PointerClick += RemoveOnClick;
            if (_removeMode.HasFlag(Mode.Drag)) draggable.Released += RemoveOnDrag;
            if (_insertMode.HasFlag(Mode.Click)) draggable.Clickable.PointerClick += InsertOnClick;
        }
        ParseTranspositionRules(_transpositionRules);
        foreach (var zone in _locations.Distinct())
        {
            zone.IsOn = _insertMode.HasFlag(Mode.Drag);
            if (!zone.IsOn) continue;
            zone.OnEnterDropZone += LocationOnOnEnterDropZone;
            zone.OnExitDropZone += LocationOnOnExitDropZone;
            zone.OnDropOnZone += LocationOnOnDropOnZone;
        }
        _results = [.. _locations.Select(_ => (SceneObject?)null)];
    }

    public void SetDraggables(Dragable[] draggables)
    {
        CleanUpEventHandlers();
        _draggables = [.. draggables];
    }

    public void SetLocations(DropZone[] locations)
    {
        CleanUpEventHandlers();
        _locations = [.. locations];
    }

    public void ResetDraggablesAndLocations(List<Dragable> draggables, List<DropZone> locations)
    {
        CleanUpEventHandlers();
        if (_locationSprites.Count > 0 && locations.TrueForAll(_locations.Contains)) // each keeps its own
            _locationSprites = [.. locations.Select(zone => GetHighlightableDropZoneGameObject(zone.Object))];
        (_draggables, _locations) = (draggables, locations);
        Setup();
    }

    public void CleanUpEventHandlers()
    {
        foreach (var draggable in _draggables)
        {
            draggable.Clickable.PointerClick -= RemoveOnClick;
            draggable.Clickable.PointerClick -= InsertOnClick;
            draggable.Released -= RemoveOnDrag;
        }
        foreach (var zone in _locations)
        {
            zone.OnEnterDropZone -= LocationOnOnEnterDropZone;
            zone.OnExitDropZone -= LocationOnOnExitDropZone;
            zone.OnDropOnZone -= LocationOnOnDropOnZone;
        }
    }

    /// <summary>Reads which choices may stand for each other.</summary>
    public void ParseTranspositionRules(string rules) => _transpositionGroups = [.. rules.Split('-').Select(ParseGroup)];

    /// <summary>Lets choices that say the same stand for each other.</summary>
    /// <param name="said">By each choice.</param>
    public void GroupEqual(IReadOnlyList<string> said) => ParseTranspositionRules(string.Join('-', said.Index()
        .GroupBy(choice => choice.Item, choice => choice.Index).Where(group => group.Count() > 1)
        .Select(group => $"({string.Join(',', group)})")));

    /// <summary>Makes the places where the choices are now, or are just going, those to which they return.</summary>
    public void ResetStartLocations()
    {
        _startLocations = [.. _draggables.Select(draggable => Tweens.DestinationOf(draggable.Object) ?? draggable.Object.Position)];
        for (var i = 0; i < _draggables.Count; i++) _draggables[i].StartPosition = _draggables[i].Home = _startLocations[i];
    }

    public void ShuffleChoicePositions()
    {
        KillAllDraggableTweens();
        Shuffle(_draggables);
        ResetStartLocations();
    }

    public void ShuffleDropZonePositions() => Shuffle(_locations.Distinct());

    protected override void Created() => Setup();

    protected override void Destroyed() => CleanUpEventHandlers();

    void Shuffle(IEnumerable<Component> things) => Object.GetOrAdd<LayoutGroup>()
        .ShuffleLocations([.. things.Select(thing => thing.Object)]);

    /// <summary>An empty item ends the group.</summary>
    List<SceneObject> ParseGroup(string group)
    {
        List<SceneObject> members = [];
        foreach (var item in group.Trim('(', ')').Split(',').TakeWhile(item => item != ""))
        {
            if (int.TryParse(item, out var index) && index < _draggables.Count) members.Add(_draggables[index].Object);
            else Log.Error($"'{Object.Name}' has no choice number '{item}'.");
        }
        return members;
    }
}
