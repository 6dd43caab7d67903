namespace NV.Activities.SilabasPracticaAvanzada;

/// <summary>
/// A drive along a road: things appear small where it meets the sky, grow and come nearer, the faster the car drives. A billboard stops
/// it, and asks.
/// </summary>
public class SilabasPracticaAvanzada : DatasetScript<SilabasPracticaAvanzadaQuestionData>
{
    /// <summary>How large a billboard has to be for the car to stop, and anything to be past the car.</summary>
    const float ReadableSize = 0.85f, PastSize = 2;

    internal float _speed, _speedTarget, _acceleration = 45;
    internal bool _accelerating;

    // Where things appear beside the road, and where they go; the same for the lanes and the dashes between them.
    internal SceneObject _spawnULL, _spawnULR, _spawnURL, _spawnURR, _spawnLLR, _spawnLLL, _spawnLRL, _spawnLRR;
    internal SceneObject _middleSpawn, _middleEnd, _middleEndLeft, _middleEndRight, _spawnDashLocator, _endDashLocator;
    internal SceneObject[] roadObjects = [], roadsideObjects = [], billboards = [];
    internal SceneObject roadDash;

    internal SceneObject _sunset, _moon, _sun, roadCurb, _car;

    /// <summary>How much the edge of the road trembles.</summary>
    internal float roadCurbSpeedDeformation = 0.03f;

    /// <summary>How far the car has to drive until the next thing appears, the next bump comes.</summary>
    internal float spawnTime = 5, maxSpawnTime = 5, dashTime = 5, curbStretchTime = 0.5f, roadBumpTime = 0.3f;

    /// <summary>The question on the billboard, which is seen only while the car stops there.</summary>
    internal SceneObject _question;

    /// <summary>How fast the car drives from one question to the next.</summary>
    internal float _cruise = 750;

    readonly Dictionary<SceneObject, MovingObject> _movingObjects = [];
    float spawnTimer, dashTimer, curbStretchTimer, roadBumpTimer;
    Tween? _currentJump;

    /// <summary>The billboard before which the car stops.</summary>
    SceneObject? _billboard;
    bool _isThere;

    /// <summary>Drives on to the billboard of a question.</summary>
    public IEnumerator<Wait> DriveTo(int questionNumber)
    {
        _question.IsActive = _isThere = false;
        SetupQuestion(questionNumber);
        SetSpeed(_cruise, false);
        SpawnBillboard();
        while (!_isThere) yield return Wait.Frame;
        _question.IsActive = true;
    }

    public void SetSpeed(float speed, bool instaneously)
    {
        _speedTarget = speed;
        _accelerating = !instaneously;
        if (instaneously) _speed = speed;
    }

    public SceneObject SpawnBillboard() =>
        Spawn(billboards.GetRandomObject(), _middleSpawn, _middleEnd, speedMod: 0.5f, isBillboard: true);

    /// <summary>Lets a thing stay where it is from now on.</summary>
    public void RemoveMovingObject(SceneObject go) => _movingObjects.Remove(go);

    internal void SpawnRoadObject() => Spawn(roadObjects.GetRandomObject(), _middleSpawn,
        new[] { _middleEnd, _middleEndLeft, _middleEndRight }.GetRandomObject(), speedMod: 2);

    internal void SpawnRoadsideObject()
    {
        var (from, to) = new[] { (_spawnULL, _spawnLLL), (_spawnULR, _spawnLLR), (_spawnURR, _spawnLRR), (_spawnURL, _spawnLRL) }
            .GetRandomObject();
        Spawn(roadsideObjects.GetRandomObject(), from, to, speedMod: 1);
    }

    internal void SpawnDash() => Spawn(roadDash, _spawnDashLocator, _endDashLocator, speedMod: 3);

    /// <summary>Hands the question on. One syllable is asked for: a whole passage gets a gap in its place, and others are filled.</summary>
    protected override void Carry(SilabasPracticaAvanzadaQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        var (passage, right) = (question.Passage, question.CorrectSyllables);
        string[] parts = Gaps.Open(passage).Split('…');
        if (parts.Length == 1 && Array.Find(right, syllable => syllable != "" && PlaceOf(syllable) >= 0) is { } missing)
            (passage, right) = ($"{passage[..PlaceOf(missing)]}…{passage[(PlaceOf(missing) + missing.Length)..]}", [missing]);
        else if (parts.Length > 2 && right.Length >= parts.Length - 1)
            (passage, right) = ($"{parts[0]}…{parts[1]}{string.Concat(right.Skip(1).Zip(parts.Skip(2), string.Concat))}", right[..1]);
        _gameplayFSM.Set(nameof(question.Passage), passage);
        _gameplayFSM.Set(nameof(question.CorrectSyllables), right);

        int PlaceOf(string syllable) => passage.IndexOf(syllable, StringComparison.InvariantCultureIgnoreCase);
    }

    protected override void FixedUpdate()
    {
        var driven = _speed * Clock.FixedDelta;
        Accelerate();
        var far = driven * Clock.FixedDelta;
        if (Passes(ref spawnTimer, far, spawnTime))
        {
            if (Chance.Float() < 0.3f) SpawnRoadObject();
            else SpawnRoadsideObject();
            spawnTime = Chance.Float(1, maxSpawnTime);
        }
        if (Passes(ref dashTimer, far, dashTime)) SpawnDash();
        if (Passes(ref roadBumpTimer, far, roadBumpTime)) CarBump();
        if (Passes(ref curbStretchTimer, far, curbStretchTime))
        {
            var size = Chance.Float(1 - roadCurbSpeedDeformation, 1 + roadCurbSpeedDeformation);
            roadCurb.LocalScale = new(size, size, 1);
        }
        _sunset.Position -= new Vector3(0, 0.001f * driven, 0);
        foreach (var light in (SceneObject[])[_sun, _moon]) light.Position -= new Vector3(0, 0.0005f * driven, 0);
        MoveAll(driven);
    }

    void Accelerate()
    {
        if (!_accelerating) return;
        var step = _acceleration * Clock.FixedDelta;
        _speed += Math.Clamp(_speedTarget - _speed, -step, step);
        _accelerating = _speed != _speedTarget;
    }

    void MoveAll(float driven)
    {
        foreach (var (thing, moving) in _movingObjects.ToArray())
        {
            if (thing.IsDestroyed)
            {
                _movingObjects.Remove(thing);
                continue;
            }
            var size = thing.LocalScale.X;
            if (moving.isBillboard && size > ReadableSize) StopAt(thing, moving);
            var way = (moving.EndingPos - moving.StartingPos) * (driven / 5000 * size * 10 * moving.speedMod);
            thing.Position += new Vector3(way, 0);
            var growth = driven * size * 0.003f * moving.GrowthMod * moving.speedMod;
            thing.LocalScale += new Vector3(growth, growth, 0);
            if (size > PastSize) Retire(thing);
        }
    }

    /// <summary>Lets the lamps of the billboard go on.</summary>
    public void Light() => _billboard.Live?.FindBelow("Lights")?.IsActive = true;

    void StopAt(SceneObject thing, MovingObject billboard)
    {
        _billboard = thing;
        billboard.isBillboard = _accelerating = false;
        _speed = _speedTarget = 0;
        _isThere = true;
        _gameplayFSM.Send("Question Ready");
    }

    /// <summary>Takes a thing away. One that has a machine of its own takes its leave by itself.</summary>
    void Retire(SceneObject thing)
    {
        if (thing.Get<StateMachine>() is { } machine)
        {
            machine.Send("OnDestroy");
            return;
        }
        _movingObjects.Remove(thing);
        thing.Destroy();
    }

    void CarBump()
    {
        if (_currentJump is { IsDone: false }) return;
        var height = Chance.Float(0.03f, 0.06f);
        _currentJump = Tween.MoveLocal(_car, Axis.Y, _car.LocalPosition.Y + height, height).Repeat(2, thereAndBack: true);
    }

    SceneObject Spawn(SceneObject template, SceneObject from, SceneObject to, float speedMod, bool isBillboard = false)
    {
        var moving = new MovingObject
        {
            StartingPos = new(from.Position.X, from.Position.Y), EndingPos = new(to.Position.X, to.Position.Y),
            StartingSize = new(0.03f, 0.03f, 0), GrowthMod = 1, speedMod = speedMod, isBillboard = isBillboard,
        };
        var thing = template.Copy(template.Parent, new(moving.StartingPos, template.Position.Z));
        (thing.LocalScale, thing.IsActive) = (moving.StartingSize with { Z = 1 }, true);
        thing.Index = template.Index; // what appears later is farther away
        _movingObjects.Add(thing, moving);
        return thing;
    }

    static bool Passes(ref float timer, float far, float limit)
    {
        timer += far;
        if (timer <= limit) return false;
        timer = 0;
        return true;
    }
}

/// <summary>Something beside or on the road, on its way to the car.</summary>
public class MovingObject
{
    public Vector2 StartingPos, EndingPos;
    public Vector3 StartingSize;
    public float GrowthMod, speedMod;

    /// <summary>Whether the car has yet to stop at it.</summary>
    public bool isBillboard;
}

public class SilabasPracticaAvanzadaQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", Passage = "";
    public string[] CorrectSyllables = [], DistractorSyllables = [];
}
