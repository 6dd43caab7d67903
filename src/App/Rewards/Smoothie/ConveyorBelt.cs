namespace NV.Rewards.Smoothie;

/// <summary>Brings fruit, as long as there is room. What may come depends on the level.</summary>
public class ConveyorBelt : Component
{
    /// <summary>The chance of the first option, on the scale of the weights.</summary>
    const int FirstChance = 30;

    /// <summary>How many units the belt moves for each unit of its speed, and lie from one slat to the next.</summary>
    const float WayPerSpeed = 2 / 3.5f, Slat = 44 / 120f;

    /// <summary>The kinds of fruit, asleep, the likeliest first; see <see cref="Pick"/>.</summary>
    internal FruitIcon[] _fruitOptions = [];

    /// <summary>The slats of the belt, which move by one and begin again.</summary>
    internal SceneObject _conveyorBelt = null!;

    internal SceneObject _fruitSpawnPosition = null!, _fruitSpawnContainer = null!;

    /// <summary>The first place lies one unit right of it.</summary>
    internal SceneObject FruitStop = null!;

    internal int _maxNumFruitProjectiles = 7;
    internal float _fruitPosWidth = 1, _fruitSpawnRate = 3, _fruitSpawnStartDelay = 6, _conveyorBeltStartSpeed = 3.5f;
    internal AudioClip? _conveyorBeltAudio;
    internal AudioSource _audioSource = null!;

    readonly List<FruitIcon> _fruitProjectileList = [];
    SceneObject[] _fruitProjectilePositions = [];
    double _lastFruitSpawnTime = double.MinValue;
    float _conveyorBeltSpeed = 3.5f, _beltStart, _way;
    bool _moveConveyorBelt, _cheatModeEnabled;
    FruitProjectile.FruitType? _cheatSelected;

    public bool SpawnFruitProjectiles { get; set; }
    public int CurrentLevel { get; set; } = 1;
    public IReadOnlyList<FruitIcon> Fruit => _fruitProjectileList;
    public float Speed => _conveyorBeltSpeed;

    public void StartGame()
    {
        SpawnFruitProjectiles = true;
        Start(WaitToSpawnFruit());
    }

    /// <summary>The clock waits until there is something to throw.</summary>
    public IEnumerator<Wait> WaitToSpawnFruit()
    {
        yield return Wait.Seconds(_fruitSpawnStartDelay);
        TimeManager.Instance?.runGameTimer = true;
    }

    public void EndGame()
    {
        foreach (var icon in _fruitProjectileList) icon.Object.Destroy();
        _fruitProjectileList.Clear();
        _moveConveyorBelt = false;
    }

    public void SetConveyorBeltSpeed(float speedOffset, float currentLevel) =>
        _conveyorBeltSpeed = _conveyorBeltStartSpeed - speedOffset * currentLevel;

    public void RemoveFruit(FruitIcon fp)
    {
        _fruitProjectileList.Remove(fp);
        RepositionFruit();
    }

    public void RepositionFruit()
    {
        for (var i = 0; i < _fruitProjectileList.Count; i++) _fruitProjectileList[i].RollTo(i, _fruitProjectilePositions[i]);
    }

    public void RepositionFruitWait(float wait) => Start(WaitToRepositionFruit(wait));

    public IEnumerator<Wait> WaitToRepositionFruit(float wait)
    {
        yield return Wait.Seconds(wait);
        RepositionFruit();
    }

    public void AddNewFruit()
    {
        var template = Array.Find(_fruitOptions, option => option.fruitType == _cheatSelected) ?? Pick(_fruitOptions, CurrentLevel);
        if (template == null) return;
        var thing = template.Object.Copy(_fruitSpawnContainer, _fruitSpawnPosition.Position);
        thing.LocalScale = Vector3.One;
        thing.IsActive = true;
        var icon = thing.Get<FruitIcon>()!;
        _fruitProjectileList.Add(icon);
        icon.RollTo(_fruitProjectileList.Count - 1, _fruitProjectilePositions[_fruitProjectileList.Count - 1]);
        if (_cheatSelected != null) (_cheatModeEnabled, _cheatSelected) = (false, null);
    }

    /// <summary>
    /// Picks one of the options that the level allows. Weights fall from option to option, and by how much is the chance of the next one.
    /// Where none is allowed, the one that is allowed first is taken.
    /// </summary>
    internal static FruitIcon? Pick(FruitIcon[] options, int level)
    {
        var chances = options.Select((option, i) => option.minAllowedLevel > level ? 0
            : i == 0 ? FirstChance : Math.Max(0, options[i - 1].weight - option.weight)).ToArray();
        var place = Chance.Int(0, chances.Sum());
        for (var i = 0; i < options.Length; i++)
            if ((place -= chances[i]) < 0) return options[i];
        return options.MinBy(option => option.minAllowedLevel);
    }

    protected override void Started()
    {
        _beltStart = _conveyorBelt.LocalPosition.X;
        _fruitProjectilePositions = [.. Enumerable.Range(0, _maxNumFruitProjectiles).Select(i =>
        {
            var place = new SceneObject("fruitPos" + i.ToString(System.Globalization.CultureInfo.InvariantCulture));
            _fruitSpawnContainer.Add(place);
            place.LocalPosition = FruitStop.LocalPosition + new Vector3(1 + i * _fruitPosWidth, 0, 0);
            return place;
        })];
    }

    protected override void Update()
    {
        if (SpawnFruitProjectiles && _fruitProjectileList.Count < _maxNumFruitProjectiles
            && Clock.Now > _lastFruitSpawnTime + _fruitSpawnRate)
        {
            _lastFruitSpawnTime = Clock.Now;
            AddNewFruit();
        }
        MoveConveyorBelt();
        if (_fruitProjectileList.Count > 0) _moveConveyorBelt = _fruitProjectileList[^1].move;
        CheatMode();
    }

    void MoveConveyorBelt()
    {
        if (!_moveConveyorBelt || GlobalEventManager.Instance is { IsPaused: true })
        {
            _audioSource.Stop();
            return;
        }
        _way = (_way + _conveyorBeltSpeed * WayPerSpeed * Clock.Delta) % Slat;
        _conveyorBelt.LocalPosition = _conveyorBelt.LocalPosition with { X = _beltStart - _way };
        if (_audioSource.IsPlaying || _conveyorBeltAudio.Live is not { } sound) return;
        (_audioSource.Clip, _audioSource.Volume) = (sound, AudioManager.Instance.Live?.SFXVolume ?? 1);
        _audioSource.Play();
    }

    /// <summary>Lets testers choose the next fruit, whatever the level: Control and Y, then a digit.</summary>
    void CheatMode()
    {
        if (Keys.IsHeld(Key.LeftControl) && Keys.WentDown(Key.Y)) _cheatModeEnabled = !_cheatModeEnabled;
        if (!_cheatModeEnabled) return;
        for (var digit = 0; digit <= 8; digit++)
            if (Keys.WentDown(Key.Alpha0 + digit))
                _cheatSelected = digit switch
                {
                    6 => FruitProjectile.FruitType.Potion, 7 => FruitProjectile.FruitType.Target, _ => (FruitProjectile.FruitType)digit,
                };
    }
}
