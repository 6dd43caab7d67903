using NV.Input;

namespace NV.Activities.LluviaDePalabras;

/// <summary>Lets words fall from a row of places, one after the other.</summary>
public class LluviaDePalabras : DatasetScript<LluviaDePalabrasQuestionData>
{
    internal ObjectPool _objectPool = null!;

    /// <summary>How many seconds there are from one drop to the next.</summary>
    internal float _timeBetween = 1.7f;
    internal SceneObject[] _spawnLocations = [];

    bool _spawnObjects;

    /// <summary>How often rain has begun or ended: whoever still waits for an earlier end has nothing to clear away any more.</summary>
    int _changes;
    int spawnLocationIndex;
    Timer? _spawnTimer;
    Tween[] _fading = [];

    protected internal override string? CountVariable => null;

    /// <summary>Whether nothing falls, as somebody speaks.</summary>
    internal static bool IsHeld => AudioManager.IsListenedTo;

    public void StartSpawn()
    {
        _changes++;
        FadeObjects(1, 0);
        _spawnObjects = true;
        SetTimer();
    }

    public IEnumerator<Wait> StopSpawn()
    {
        var change = ++_changes;
        _spawnObjects = false;
        FadeObjects(0, 1);
        yield return Wait.Seconds(1);
        if (change == _changes) _objectPool.DisableObjectsInPool();
    }

    public void Restart() => _spawnTimer?.Restart();

    public SceneObject? SpawnNewObject()
    {
        if (_spawnLocations.Length == 0)
        {
            Log.Warning("Spawner has no locations defined.");
            return null;
        }
        var spawned = _objectPool.GetObject();
        spawned.Position = _spawnLocations[spawnLocationIndex].Position;
        spawnLocationIndex = (spawnLocationIndex + 1) % _spawnLocations.Length;
        return spawned;
    }

    public void FadeObjects(float alpha, float duration)
    {
        foreach (var fading in _fading) fading.Stop();
        _fading = [.. _objectPool.Object.GetAllBelow<Visual>(withInactive: true).Select(part => Tween.Fade(part, alpha, duration))];
    }

    public void RepositionChildren(SceneObject parent, Vector3 newPos)
    {
        foreach (var child in parent.Children) child.Position = newPos;
    }

    protected override void Started() => SetTimer();

    protected override void Update()
    {
        if (!_spawnObjects || IsHeld || !_spawnTimer!.Tick(Clock.Delta)) return;
        SpawnNewObject();
        _spawnTimer.Restart();
    }

    protected override void Destroyed() => _spawnTimer?.Dispose();

    void SetTimer()
    {
        _spawnTimer?.Dispose();
        _spawnTimer = new(_timeBetween);
    }
}

public class LluviaDePalabrasQuestionData
{
    [Variable("words", OfAll = true)] public string TargetWord1 = "";
}
