using NV.Input;

namespace NV.Activities;

/// <summary>
/// Tiles and the places where they belong: the parts of a whole in order, pairs, groups. What is dropped right stays; anything else goes
/// back.
/// </summary>
public class PlacingBoard : Component
{
    internal DragTile[] _tiles = [];
    internal TilePlace[] _places = [];

    /// <summary>
    /// The distances from tile to tile and from place to place, if they stand in a row in the middle of the screen; 0 where each keeps its
    /// own place.
    /// </summary>
    internal float _tileStep, _placeStep;

    /// <summary>
    /// Whether each tile counts as a question of its own, with its own coin. Tiles that the child hasn't placed get their coins at the end.
    /// </summary>
    internal bool _countsEach;

    /// <summary>Whether a right tile isn't said here, because something else says it.</summary>
    internal bool _isToldElsewhere;

    /// <summary>Whether all tiles are said after the question, for children who can't read them yet.</summary>
    internal bool _saysAll;

    /// <summary>Shows how tiles are dragged to their places.</summary>
    internal HelpingHand? _hand;
    internal SceneObject? _way;

    /// <summary>Where the tiles wait, and where their places are.</summary>
    Vector3[] _homes = [], _placeHomes = [];
    bool _areHeard;
    readonly Dictionary<string, string> _groupNames = [];

    /// <summary>Says the word of the tile that was dropped last.</summary>
    Routine? _saying;

    /// <summary>Whether there are tiles to drag, and places for them.</summary>
    public bool IsDealt { get; private set; }

    public bool IsDone => Choices.AllSlotsFilled();

    /// <summary>The tiles that can be dragged.</summary>
    public SceneObject[] Tiles => [.. _tiles.Select(tile => tile.Object)];
    public SceneObject[] Places => [.. _places.Select(place => place.Object)];

    List<DragTile> Present => [.. _tiles.Where(tile => tile.Object.IsActive)];

    DragMultipleChoice Choices => Get<DragMultipleChoice>()!;

    /// <summary>Deals the parts of a whole, which belong into their order, and wrong parts, which belong nowhere.</summary>
    public IEnumerator<Wait> DealInOrder(string[] parts, string[] wrong)
    {
        parts = Array.FindAll(parts, part => part != "");
        return Deal([.. parts, .. wrong], [.. parts, .. wrong.Select(_ => "")], parts, []);
    }

    /// <summary>Deals words, each of which belongs to the partner of the same number.</summary>
    public IEnumerator<Wait> DealPairs(string[] words, string[] partners) => Deal(words, partners, partners, partners, () =>
    {
        foreach (var (place, (partner, word)) in _places.Zip(partners.Zip(words))) place.Write(partner, word);
        WordPicture.MakeEqual(_places.Take(partners.Length).Select(place => place._written).OfType<Label>(), _places[0].Object.Scale.X);
    });

    /// <summary>Deals words, each of which belongs to the group of the same number, as one of several.</summary>
    public IEnumerator<Wait> DealGroups(string[] words, string[] groups) =>
        DealGroupsOf(words, groups, [.. groups.Distinct(Wording.Comparer)]);

    /// <summary>Deals words to all groups that there are, in the order of their places: to some of them nothing may belong.</summary>
    public IEnumerator<Wait> DealGroupsOf(string[] words, string[] groups, string[] all) => Deal(words, groups, all, all);

    /// <summary>Deals the words of two groups.</summary>
    public IEnumerator<Wait> DealTwoGroups(string first, string[] words, string second, string[] others) =>
        DealGroups([.. words, .. others], [.. words.Select(_ => first), .. others.Select(_ => second)]);

    /// <summary>Deals those words of two groups that are wanted; all, where nothing says which.</summary>
    public IEnumerator<Wait> DealSomeOf(string[] wanted, string first, string[] words, string second, string[] others)
    {
        bool IsWanted(string word) => wanted.Length == 0 || word.IsAmong(wanted);
        return DealTwoGroups(first, [.. words.Where(IsWanted)], second, [.. others.Where(IsWanted)]);
    }

    /// <summary>Takes everything away until new tiles are dealt.</summary>
    public void Clear()
    {
        foreach (var part in _tiles.Select(tile => tile.Object).Concat(_places.Select(place => place.Object))) part.IsActive = false;
    }

    public void ShowHow()
    {
        if (_saysAll && !_areHeard) Start(SayAll());
        else ShowHand();
    }

    /// <summary>Says all tiles and what stands on places, until something is touched or dropped.</summary>
    IEnumerator<Wait> SayAll()
    {
        const float Larger = 1.12f, Time = 0.1f;
        _areHeard = true;
        WordPicture[] all = [.. Present, .. _places.Where(place => place.Object.IsActive).Select(place => place._heading)
            .OfType<WordPicture>()];
        if (AudioManager.Instance is { TimeoutAudio: { } question } audio) // who asks for help hears them, too
            audio.TimeoutAudio = [.. question, .. all.Select(word => word.Clip).OfType<AudioClip>()];
        yield return Start(HelpingHand.WaitForQuiet());
        foreach (var word in all)
        {
            var size = word.Object.LocalScale.X;
            Tween.Scale(word.Object, size * Larger, Time);
            var isTaken = false;
            for (var said = word.Start(word.Say()); !said.IsDone && !isTaken;)
            {
                yield return Wait.Frame;
                isTaken = Pointer.WentDown || Present.Exists(tile => tile.Tries > 0);
            }
            Tween.Scale(word.Object, size, Time);
            if (isTaken) yield break;
        }
        ShowHand();
    }

    void ShowHand()
    {
        if (_hand.Live is not { } hand || Present.Find(tile => !tile.IsPlaced) is not { } tile) return;
        hand.ShowTowards(_places.Select(place => place.Object), tile.Object, _way!);
    }

    /// <summary>
    /// Judges a tile that was dropped, and lets it stay or sends it back. If it is right, the place says what it shows; else the tile says
    /// its word.
    /// </summary>
    public bool Drop(SceneObject? tile, SceneObject? place)
    {
        if (tile.Live?.Get<DragTile>() is not { IsPlaced: false } dropped || place.Live?.Get<TilePlace>() is not { } target) return false;
        dropped.Tries++;
        StandIn(dropped, target);
        Choices.InsertAndSetItem(target.Get<DropZone>()!, dropped.Get<Dragable>()!);
        var isRight = dropped.IsPlaced;
        if (!isRight)
        {
            dropped.Refuse();
            target.Refuse();
        }
        if (isRight && _isToldElsewhere) return true;
        var heard = isRight && target._heading.Live is { } heading ? heading : dropped;
        _saying = heard.Start(heard.Say());
        return isRight;
    }

    /// <summary>
    /// Lets a tile stand in for another one with the same text, which belongs there: the two swap the places where they belong, and nobody
    /// can see a difference.
    /// </summary>
    void StandIn(DragTile tile, TilePlace place)
    {
        if (tile.Belongs != place.Name && Present.Find(other => !other.IsPlaced && other.Belongs == place.Name
            && other.Object.Name == tile.Object.Name) is { } equal) tile.ChangePartsWith(equal);
    }

    /// <summary>The place of a tile's word among those that were dealt, from 1 on.</summary>
    public int NumberOf(SceneObject? tile) => tile.Live?.Get<DragTile>()?.Number ?? 0;

    /// <summary>How often that tile was dropped on a place, the last time included.</summary>
    public int TriesOf(SceneObject? tile) => tile.Live?.Get<DragTile>()?.Tries ?? 0;

    /// <summary>Waits until the tile's word has been heard: the question would cut it short.</summary>
    public IEnumerator<Wait> HearOut()
    {
        if (_saying is { IsDone: false }) yield return _saying;
    }

    /// <summary>Gives a name to a group whose place shows no text, for the records and the screen reader. Call it before dealing.</summary>
    public void NameGroup(string group, string name) => _groupNames[group] = name;

    /// <summary>Tells the records what is dropped where, and all that would be right.</summary>
    public void Record(SceneObject? tile, SceneObject? place)
    {
        if (TrackingManager.Instance is not { } tracking) return;
        if (tile.Live?.Get<DragTile>() is { } moved && place.Live?.Get<TilePlace>() is { } target) StandIn(moved, target);
        if (_countsEach && tile.Live?.Get<DragTile>() is { } dropped)
        {
            string To(TilePlace? place) => Describe(dropped.Object.Name, place);
            tracking.SayAnswer(dropped.Number, To(place.Live?.Get<TilePlace>()),
                _places.Where(place => place.Object.IsActive).Select(To), To(Array.Find(_places, place => place.Name == dropped.Belongs)));
            return;
        }
        tracking.QuestionChoice = [Describe(tile.Live?.Name, place.Live?.Get<TilePlace>())];
        tracking.QuestionTargetsOverride = [.. Present.Where(known => known.Belongs != "").Select(known => Describe(known.Object.Name,
            Array.Find(_places, place => place.Name == known.Belongs && place.Object.IsActive)))];
        tracking.OrderOverride = [.. Present.Select(known => known.Object.Name)];
        tracking.QuestionDistractorsOverride = [.. Present.Where(known => known.Belongs == "").Select(known => known.Object.Name)];
    }

    /// <summary>Places a tile that the child has dropped wrong too often, and the child goes on with the others.</summary>
    public void HelpWith(SceneObject? tile, int mostMisses)
    {
        if (tile.Live?.Get<DragTile>() is { IsPlaced: false } dropped && dropped.Tries >= mostMisses) Bring(dropped);
    }

    /// <summary>Places all tiles that are left.</summary>
    public IEnumerator<Wait> ShowRight()
    {
        const float Step = 0.25f;
        foreach (var tile in Present)
            if (Bring(tile)) yield return Wait.Seconds(Step);
        ProgressManager.Instance.Live?.BringCoinFrom(Object);
    }

    protected override void Created()
    {
        if (Get<DragMultipleChoice>() == null) Object.Add(new DragMultipleChoice { _shuffleChoices = false, _disallowIncorrects = true });
        Choices.OnChange += OnPlaced;
        _homes = [.. _tiles.Select(tile => tile.Object.LocalPosition)];
        _placeHomes = [.. _places.Select(place => place.Object.LocalPosition)];
    }

    /// <summary>Moves a tile to its place. False if it has no place, or lies there already.</summary>
    bool Bring(DragTile tile)
    {
        var drag = tile.Get<Dragable>()!;
        if (Choices.IndexOfNextCorrectEmptyDropZoneForDragable(drag) is not (>= 0 and var slot)) return false;
        Choices.SetChoice(drag, Choices._locations[slot], slot);
        if (_countsEach) ProgressManager.Instance.Live?.EnterProgress(ProgressState.Incorrect, advanceToNext: true);
        return true;
    }

    void OnPlaced(object? sender, GameObjectArgs e)
    {
        if (e.GameObject.Live?.Get<DragTile>() is not { } tile) return;
        var depth = tile.Get<Dragable>()!.StartPosition.Z; // it still has that of held tiles, which are to pass before it
        tile.Object.Position = tile.Object.Position with { Z = depth };
        e.Triggered!.Get<TilePlace>()!.Take(tile);
    }

    string Describe(string? tile, TilePlace? place) =>
        $"{tile} > {(place == null ? "-" : place._heading.Live is { } heading ? heading.Word
            : _groupNames.GetValueOrDefault(place.Name) ?? $"{1 + Array.IndexOf(_places, place)}")}";

    /// <param name="belongs">For each tile the name of its place.</param>
    /// <param name="headings">What the places show, if anything.</param>
    IEnumerator<Wait> Deal(string[] words, string[] belongs, string[] places, string[] headings, Action? arrange = null)
    {
        Clear();
        var order = Enumerable.Range(0, words.Length).Where(i => words[i] != "").ToList();
        order.ShuffleInRow(number => words[number]);
        (IsDealt, _areHeard) = (order.Count > 0 && places.Length > 0 && order.Count + places.Length > 2, false);
        if (!IsDealt)
        {
            PassOver.Because(order.Count == 0 ? "there is nothing to be put anywhere" : "there is only one place for the only answer");
            yield break;
        }
        (_tiles, _places) = (_tiles.Grown(order.Count), _places.Grown(places.Length));
        var (rests, size) = _homes.Arranged(order.Count, _tileStep, Crowding.SizeOf(_tiles[0]));
        var (spots, placeSize) = _placeHomes.Arranged(places.Length, _placeStep, Crowding.SizeOf(_places[0]));
        size = Math.Min(size, placeSize); // what fits below fits in there
        var preparations = new List<Routine>();
        for (var i = 0; i < places.Length; i++)
        {
            _places[i].Open(places[i]);
            _places[i].Get<DropZone>()!._name = _groupNames.GetValueOrDefault(places[i], "");
            (_places[i].Object.LocalPosition, _places[i].Object.LocalScale) = (spots[i], new(size, size, 1));
            if (i < headings.Length && _places[i]._heading.Live is { } heading) preparations.Add(heading.Start(heading.Show(headings[i])));
        }
        arrange?.Invoke();
        foreach (var (i, number) in order.Index())
        {
            var tile = _tiles[i];
            tile.Object.IsActive = true;
            tile.Object.LocalPosition = rests[i];
            tile.Number = number + 1;
            preparations.Add(tile.Start(tile.Prepare(words[number], Array.Find(places, belongs[number].Says) ?? "")));
        }
        Choose();
        foreach (var preparation in preparations) yield return preparation;
        WordPicture.MakeEqual(Present);
        foreach (var tile in Present)
        {
            Tween.Scale(tile.Object, size, ChoiceBoard.DealTime);
            yield return Wait.Seconds(ChoiceBoard.DealStep);
        }
        yield return Wait.Seconds(ChoiceBoard.DealTime);
    }

    /// <summary>Tells each place which tiles belong there. Equal tiles may stand for each other.</summary>
    void Choose()
    {
        var (tiles, placed, slots) = (Present, new List<DragTile>(), new List<DropZone>());
        foreach (var place in _places.Where(place => place.Object.IsActive))
        {
            var fitting = tiles.Where(tile => tile.Belongs == place.Name).Take(place.IsForOne ? 1 : tiles.Count).ToList();
            placed.AddRange(fitting);
            slots.AddRange(fitting.Select(_ => place.Get<DropZone>()!));
            tiles.RemoveAll(fitting.Contains);
        }
        tiles.InsertRange(0, placed);
        Choices.ResetDraggablesAndLocations([.. tiles.Select(tile => tile.Get<Dragable>()!)], slots);
        Choices.GroupEqual([.. tiles.Select(tile => tiles.Find(first => first.Object.Name == tile.Object.Name)!.Belongs)]);
        foreach (var slot in slots) slot.IsOn = true; // the activity listens there
    }
}
