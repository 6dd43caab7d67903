using NV.Input;
using NVEAutomation;

namespace NV.Activities.GoForTheGold;

/// <summary>
/// Each word that is found lets the student walk on through a mine, whose corridors lead around walls and through portals, and gather gold.
/// </summary>
public class GoForTheGold : DatasetScript<GoForTheGold.GoForTheGoldQuestionData>, IAutomatable
{
    /// <summary>How near to its last place a finger may move without taking a new aim.</summary>
    const float Near = 0.02f;

    internal StateMachine _gameFSM = null!, _playerFSM = null!, _scoreboardFSM = null!, _outroFSM = null!;

    /// <summary>The words to choose from, in their places on the screen.</summary>
    internal NVButton[] _wordbuttons = [];
    internal SceneObject _player = null!;

    /// <summary>Takes the finger while the game is played.</summary>
    internal Clickable _playerClickable = null!;
    internal SceneObject[] _gold = [];

    /// <summary>Tells how much of a map's gold is gathered.</summary>
    internal SmartText _goldText = null!;

    /// <summary>The mover that knows the corridors of the present map.</summary>
    internal GridMover _corridors = null!;

    /// <summary>How much gold ends a walk, unless the time is over before that.</summary>
    internal int _goldForWord = 3;
    internal float _walkTime = 30;

    /// <summary>Shows how to walk, the first time.</summary>
    internal HelpingHand _hand = null!;

    /// <summary>Rises in the end, the higher, the more gold was gathered.</summary>
    internal SceneObject _pile = null!;

    /// <summary>What is seen while a word is asked for, and while the student walks.</summary>
    internal SceneObject _question = null!, _mine = null!;

    /// <summary>The maps, of which one is seen.</summary>
    internal SceneObject[] _maps = [];

    /// <summary>The object that holds the places where gold may lie.</summary>
    internal SceneObject _goldSpawn = null!;

    float _playerSpeed = 1;
    bool _gamePlaying;

    /// <summary>The portal out of which the walker has come, until it is left.</summary>
    Portal? _arrival;
    Vector3 _lastPosition;
    Tween? _playerTweener;
    int _found, _gathered;

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "ProgressUnits";

    /// <summary>Starts the walk. Its own machine moves the walker from map to map; others hear of gold.</summary>
    public void StartGame()
    {
        _gamePlaying = true;
        _playerSpeed = _gameFSM.Get<float>("PlayerSpeed");
    }

    public void EndGame()
    {
        PausePlayerAnim();
        _gamePlaying = false;
    }

    public void PausePlayerAnim()
    {
        _playerTweener?.Stop();
        _player.Get<Animator>()?.IsOn = false;
    }

    /// <summary>Lets gold lie at any of the given places.</summary>
    public void PlaceGold(SceneObject goldSpawn)
    {
        var places = goldSpawn.Children.Select(place => place.Position).ToList();
        places.Shuffle();
        foreach (var (piece, place) in _gold.Zip(places)) (piece.IsActive, piece.Position) = (true, place with { Z = piece.Position.Z });
        CountGold();
    }

    /// <summary>Counts a piece that was gathered. After the last one, another map comes.</summary>
    public void AddGold()
    {
        _found++;
        _gathered++;
        _scoreboardFSM.Send("AddGold");
        CountGold();
        if (_gold.All(piece => !piece.IsActive)) ChangeMap();
    }

    /// <summary>Brings the walker to the other end of a portal. Whoever arrives has to leave it before it works again.</summary>
    public void Warp(Portal source, Portal destination, bool enteringPortal)
    {
        if (!enteringPortal)
        {
            if (source == _arrival) _arrival = null;
            return;
        }
        if (_arrival.Live != null) return;
        _arrival = destination;
        PausePlayerAnim();
        _playerFSM.Set("CurrentPortal", source.Object);
        _playerFSM.Set("DestinationPortal", destination.Object);
        _playerFSM.Set("PortalPosition", destination.Object.Position with { Z = -1 });
        _playerFSM.Send("PlayerWarp");
    }

    /// <summary>Lets the walker vanish in one portal, and come out of the other.</summary>
    public IEnumerator<Wait> Travel(Vector3 place)
    {
        const float time = 0.3f;
        yield return Tween.Scale(_player, 0, time);
        PausePlayerAnim(); // a finger or a key may have sent it on meanwhile, at the end that it leaves now
        _player.Position = place with { Z = _player.Position.Z };
        yield return Tween.Scale(_player, 1, time);
        _lastPosition = default;
    }

    /// <summary>Finds out how high the gold lies in the end, and how long it takes to rise.</summary>
    public void CalculateGoldPile()
    {
        var amount = _outroFSM.Get<int>("GoldAmount");
        _outroFSM.Set("GoldYPos", amount * 0.0044f - 2.34f);
        _outroFSM.Set("PileMoveDuration", amount * 0.02f);
    }

    public bool HasGold => _gathered > 0;

    public IEnumerator<Wait> ShowPile()
    {
        const int worth = 15;
        const float longest = 4;
        _outroFSM.Set("GoldAmount", _gathered * worth);
        CalculateGoldPile();
        (_question.IsActive, _pile.IsActive) = (false, true);
        var time = _outroFSM.Get<float>("PileMoveDuration");
        Tween.Move(_pile, Axis.Y, _outroFSM.Get<float>("GoldYPos"), time);
        yield return Wait.Seconds(Math.Min(time, longest)); // much gold goes on rising while the child is praised
    }

    /// <summary>Shows the present map, with gold in it and the walker in its middle.</summary>
    public void ShowMap()
    {
        var index = _gameFSM.Get<int>("MapIndex");
        foreach (var (i, map) in _maps.Index()) map.IsActive = i == index;
        _corridors.MapArea();
        _corridors.Avoid(_mine.GetAllBelow<Portal>().Select(portal => portal.Object)); // only who wants to travel does
        _player.Position = new(_corridors.PlaceOf((5, 3)), _player.Position.Z);
        PlaceGold(_goldSpawn);
    }

    /// <summary>The student walks until enough gold has been found for this word, or for as long as that should take.</summary>
    public IEnumerator<Wait> Walk()
    {
        (_question.IsActive, _mine.IsActive, _found) = (false, true, 0);
        if (!_maps.Any(map => map.IsActive)) ShowMap();
        StartGame();
        if (Nearest is { } gold) _hand.ShowOnce(_player, gold);
        AutomationManager.Instance.Live?.Track(this, false);
        if (ScreenReader.IsActive) ScreenReader.Say("Press Enter to walk to the gold.", Language.English);
        var end = Clock.Now + _walkTime;
        while (_found < _goldForWord && Clock.Now < end) yield return Wait.Frame;
        AutomationManager.Instance.Live?.Remove(this, false);
        EndGame();
        _hand.Stop();
        yield return Wait.Seconds(0.6f);
        (_question.IsActive, _mine.IsActive) = (true, false);
    }

    public void Automate(bool useCorrect)
    {
        WalkToGold();
        Start(GoOn());

        IEnumerator<Wait> GoOn()
        {
            while (_playerTweener is { IsDone: false }) yield return Wait.Frame;
            if (_gamePlaying) AutomationManager.Instance.Live?.Track(this, false);
        }
    }

    public IEnumerable<HandMove> Moves(bool useCorrect)
    {
        while (_gamePlaying) yield return new(_player, Text: "\n");
    }

    protected override void Started()
    {
        _playerClickable.PointerDown += (_, e) => WalkToPointer(e);
        _playerClickable.Drag += (_, e) => WalkToPointer(e, isHeld: true);
        _playerClickable.PointerUp += (_, _) => PausePlayerAnim();
    }

    protected override void Update()
    {
        if (!_gamePlaying) return;
        Gather();
        if (Keys.WentDown(Key.Return)) WalkToGold(); // who can't see the corridors gets there, too
        var way = new Vector2(Held(Key.RightArrow) - Held(Key.LeftArrow), Held(Key.UpArrow) - Held(Key.DownArrow));
        if (way != default) Step(way.X != 0 ? way with { Y = 0 } : way);

        static int Held(Key key) => Keys.IsHeld(key) ? 1 : 0;
    }

    SceneObject? Nearest => _gold.Where(piece => piece.IsActive).MinBy(piece => Vector3.Distance(piece.Position, _player.Position));

    void WalkToGold()
    {
        if (Nearest is { } gold) WalkTo(gold.Position);
    }

    void CountGold() => _goldText.SetText($"{_gold.Count(piece => !piece.IsActive)} / {_gold.Length}", false);

    void Gather()
    {
        const float reach = 0.4f;
        foreach (var piece in _gold)
        {
            if (!piece.IsActive || Vector2.Distance(Flat(piece), Flat(_player)) > reach) continue;
            piece.IsActive = false;
            if (ScreenReader.IsActive) ScreenReader.Say("gold", Language.English);
            AddGold();
        }
    }

    void WalkToPointer(PointerEventArgs e, bool isHeld = false)
    {
        if (!_gamePlaying || e.EventData is not { } pointer || Camera.Main is not { } camera) return;
        var point = camera.ScreenToWorld(pointer.Position);
        // a finger that stays on a portal, or trembles at its edge, has brought the walker through it, and not back
        if (isHeld && _arrival.Live is { } end
            && Vector2.Distance(Flat(end._portalDestination.Object), new(point.X, point.Y)) < 0.75f * _corridors.StepSize.X)
            return;
        if (_playerTweener is { IsDone: false } && Vector3.Distance(point, _lastPosition) < Near) return;
        WalkTo(point);
    }

    /// <summary>Walks to a point along the corridors, never through walls.</summary>
    void WalkTo(Vector3 point)
    {
        _lastPosition = point;
        var (from, to) = (_corridors.WorldToGrid(_player.Position), _corridors.WorldToGrid(point));
        if (from.X < 0 || to.X < 0 || _corridors.FindPath(from, to) is not { } steps) return;
        PausePlayerAnim();
        var cell = _corridors.PlaceOf(from);
        List<Vector3> way = [_player.Position];
        // Who is already on the way to the next cell doesn't turn back first.
        if (steps.Count == 0 || Vector2.Dot(steps.Peek(), Flat(_player) - cell) <= 0) way.Add(At(cell));
        foreach (var step in steps) way.Add(At(cell += step * _corridors.StepSize));
        var path = new MotionPath(way);
        if (path.Length < Near) return;
        _player.Get<Animator>()?.IsOn = true;
        _playerTweener = Tween.Follow(_player, path).AtSpeed(_playerSpeed).Ease(Ease.Linear);

        Vector3 At(Vector2 place) => new(place, _player.Position.Z);
    }

    /// <summary>Goes from one cell to the next, as the keys do.</summary>
    void Step(Vector2 way)
    {
        if (_playerTweener is { IsDone: false }) return;
        var (x, y) = _corridors.WorldToGrid(_player.Position);
        if (x < 0 || _corridors.FindPath((x, y), (x + (int)way.X, y + (int)way.Y)) is not { Count: 1 }) return;
        WalkTo(new(_corridors.PlaceOf((x, y)) + way * _corridors.StepSize, 0));
    }

    void ChangeMap()
    {
        const int maps = 5;
        var old = _gameFSM.Get<int>("MapIndex");
        var index = (old + Chance.Int(1, maps)) % maps;
        PausePlayerAnim();
        _gameFSM.Set("MapIndex", index);
        _playerFSM.Send("PlayerMapTransition");
    }

    static Vector2 Flat(SceneObject thing) => new(thing.Position.X, thing.Position.Y);

    public class GoForTheGoldQuestionData
    {
        public string SkillName = "", Target = "", Distractor_1 = "", Distractor_2 = "";
    }
}

/// <summary>Lets whoever steps on it come out of the other portal of its colour.</summary>
public class Portal : Component
{
    internal GoForTheGold _goForTheGold;
    internal Portal _portalDestination;

    protected override void TriggerEnter(Collider other) => Warp(other, true);
    protected override void TriggerExit(Collider other) => Warp(other, false);

    void Warp(Collider other, bool isEntering)
    {
        if (other.Object.Name == "Player" && Object.IsActiveInScene) _goForTheGold.Warp(this, _portalDestination, isEntering);
    }
}
