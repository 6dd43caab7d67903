using NVEAutomation;

namespace NV.Input;

/// <summary>
/// Lets an object from a pool appear at one of some places, at once and then each time after a while, for as long as it is on.
/// </summary>
public class Spawner : Component
{
    static readonly PerRun<Dictionary<Spawner, HashSet<SceneObject>>> _spawnedObjectMap = new(() => []);

    /// <summary>Where new things come from; without one, it is the pool on the same object.</summary>
    internal ObjectPool? _objectPool;

    /// <summary>How many seconds lie between two things.</summary>
    internal float _timeBetween;

    /// <summary>How much is added to the place at most.</summary>
    internal Vector2 _randomOffset;

    internal SceneObject[] _spawnLocations = [];

    /// <summary>Whether it takes one place after another, not any.</summary>
    internal bool _spawnInOrder;

    int _currentSpawnLocation;
    Timer? _spawnTimer;

    /// <summary>Whether it comes from any spawner.</summary>
    public static bool IsSpawnedObject(SceneObject go) => _spawnedObjectMap.Value.Values.Any(spawned => spawned.Contains(go));

    /// <summary>Begins anew at the first place, at once.</summary>
    public void StartSpawn()
    {
        _currentSpawnLocation = 0;
        SetTimer(new(_timeBetween));
        SpawnNewObject();
    }

    public void StopSpawn()
    {
        if (_spawnTimer != null) IsOn = false;
    }

    public void Pause() => _spawnTimer?.Pause();
    public void Resume() => _spawnTimer?.Resume();
    public void Restart() => _spawnTimer?.Restart();

    /// <param name="useRemainingTime">What is left of the running time comes off the first new one.</param>
    public void SetNewTimeBetween(float time, bool useRemainingTime)
    {
        _timeBetween = time;
        if (_spawnTimer is not { TimeRemaining: var remaining }) return; // it begins with the new time
        SetTimer(new(time));
        if (useRemainingTime) _spawnTimer!.TimeRemaining = time - remaining;
    }

    public SceneObject? SpawnNewObject()
    {
        if (_spawnLocations.Length == 0)
        {
            Log.Warning($"Spawner on object '{Object.Name}' has no location defined");
            return null;
        }
        var place = NextLocation().Position;
        if (_randomOffset.LengthSquared() >= 1e-10f)
            place += new Vector3(Chance.Float(0, _randomOffset.X), Chance.Float(0, _randomOffset.Y), 0);
        var spawned = _objectPool!.GetObject();
        spawned.Position = place;
        if (!_spawnedObjectMap.Value.TryGetValue(this, out var all)) _spawnedObjectMap.Value.Add(this, all = []);
        all.Add(spawned);
        foreach (var clickable in _objectPool.Object.GetAllBelow<Clickable>()) AutomationManager.Instance.Live?.Track(clickable);
        return spawned;
    }

    /// <summary>What it has spawned and is still there; null if it never has.</summary>
    public List<SceneObject>? GetSpawnedObjects() =>
        _spawnedObjectMap.Value.TryGetValue(this, out var all)
            ? [.. all.Where(static spawned => spawned is { IsDestroyed: false, IsActive: true })] : null;

    /// <summary>Marks the right answers: only what has one of these ids is one.</summary>
    public void UpdateCorrectAnswer(string[] tags)
    {
        foreach (var spawned in GetSpawnedObjects() ?? [])
            if (spawned.Get<CorrectAnswer>() is { } marker) marker.IsOn = tags.Contains(marker.Id);
    }

    protected override void Created() => _objectPool = _objectPool.Live ?? Get<ObjectPool>();

    protected override void SwitchedOn() => StartSpawn();

    protected override void Update()
    {
        if (!_spawnTimer!.Tick(Clock.Delta)) return;
        _spawnTimer.Restart();
        SpawnNewObject();
    }

    protected override void SwitchedOff()
    {
        foreach (var clickable in Object.GetAllBelow<Clickable>(withInactive: true)) AutomationManager.Instance.Live?.Remove(clickable);
    }

    protected override void Destroyed()
    {
        _spawnedObjectMap.Value.Remove(this);
        _spawnTimer?.Dispose();
    }

    SceneObject NextLocation()
    {
        if (!_spawnInOrder) return _spawnLocations.GetRandomObject();
        var location = _spawnLocations[_currentSpawnLocation];
        _currentSpawnLocation = (_currentSpawnLocation + 1) % _spawnLocations.Length;
        return location;
    }

    void SetTimer(Timer timer)
    {
        _spawnTimer?.Dispose();
        _spawnTimer = timer;
    }
}
