// The course: segments of rows with three lanes, filled by a walk that is the same for the same seed.
public partial class VocabDash
{
    /// <summary>How many rows there are from the last gate to the finish.</summary>
    const int FinishLength = 20;

    /// <summary>How many rows there are from a gate to the first one behind it.</summary>
    const int GateLength = 8;

    /// <summary>What is in a lane of a row. One can jump over an obstacle, but not over what fills its place.</summary>
    public enum Items { Obstacle, Full, Powerup, Vocab, Gate, Empty }

    readonly List<SceneObject> _items = [];
    List<Items[]> _segmentMap = [];
    Random _random = null!;
    int _segmentLength = NormalRun, _timesWrong;

    /// <summary>How many kinds of fruit lie in rows; the finish has all three.</summary>
    protected virtual int FruitKinds => 2;

    /// <summary>Lays the next segment up to its gate, or the finish once all questions have been asked.</summary>
    public IEnumerator<Wait> Generate(int length)
    {
        _questionNumber++;
        _segmentLength = length;
        if (MoreQuestions)
        {
            _segmentMap = [.. Enumerable.Range(1, length).Select(row => Row(row < length ? Items.Empty : Items.Gate))];
            yield return Start(GenerateSegment());
            var gate = Place(_gatePool, new(0, 0, _nextGateAt - _distanceRun + _segmentLength));
            _gateAnimator = gate.Get<Animator>();
            GateIsPlaced(_gateAnimator);
        }
        else
        {
            _segmentLength = FinishLength;
            _nextGateAt += 1.25f;
            yield return Start(EndSegment(FinishLength));
        }
        _monkeyAtTheGate = false;
        _nextGateAt += _segmentLength + GateLength;
    }

    protected virtual void GateIsPlaced(Animator? gate) { }

    IEnumerator<Wait> GenerateSegment()
    {
        for (var i = 0; i < _segmentLength - 4; i += 3)
        {
            int what = _random.Next(0, 22), lane = _random.Next(0, 3);
            switch (what)
            {
                case < 5: SpawnFruits(lane, FruitKinds, i); break;
                case < 7:
                    if (!SpawnFallenTiki(i)) break;
                    if (_questionNumber > 0)
                    {
                        SpawnVocab(lane, i, GetWord());
                        _segmentMap[i][lane] = Items.Obstacle; // the word hangs above it
                    }
                    i += 3;
                    break;
                case < 11: SpawnStandingTiki(AtASide(), i); break;
                case < 13:
                    if (_questionNumber > 0) SpawnVocab(AtASide(), i, GetWord());
                    else SpawnFruits(lane, 2, i);
                    break;
                case < 18:
                    SpawnRock(lane, i);
                    if (_random.Next(0, 3) != 0) break;
                    SpawnRock((lane + 1) % 3, i);
                    i++;
                    break;
                default: continue;
            }
            if (i % 5 == 0) yield return Wait.Frame;
        }
    }

    /// <summary>Lays the way from the last gate to the finish. Whoever never answered wrong finds fruit all along it.</summary>
    IEnumerator<Wait> EndSegment(int length)
    {
        for (var row = 0; row < length - 1 && _timesWrong == 0; row++)
        {
            for (var lane = 0; lane < 3; lane++)
                if (Chance.Int(0, 5) is var kind and <= 2) SpawnFruit(lane, kind, row);
            yield return Wait.Frame;
        }
        yield return Wait.Frame;
        _endPiece.Position = new(0, 0, length + 1);
        _endPiece.IsActive = true;
        _items.Add(_endPiece);
    }

    void SpawnMorePath(float z)
    {
        var piece = _pathPool.GetObject();
        piece.Name = $"Path_{_pathList.Count}";
        piece.Position = new(0, 0, z);
        _pathList.Add(piece);
    }

    void SpawnFruits(int lane, int kinds, int z)
    {
        var kind = Chance.Int(0, kinds);
        for (var row = z; row < z + 3; row++) SpawnFruit(lane, kind, row);
    }

    bool SpawnFruit(int lane, int fruitType, int z)
    {
        if (z >= _segmentMap.Count || _segmentMap[z][lane] != Items.Empty) return false;
        var fruit = Place(fruitType switch { 0 => _fruit1Pool, 1 => _fruit2Pool, _ => _fruit3Pool }, new(GetLaneX(lane), 0.2f, z));
        ShowShadow(fruit, true);
        Tween.Spin(fruit, new Vector3(0, 360, 0), 2).Ease(Ease.Linear).Repeat();
        _segmentMap[z][lane] = Items.Powerup;
        return true;
    }

    bool SpawnRock(int lane, int z) => SpawnInLane(_rockPool, lane, z, Items.Obstacle);
    bool SpawnStandingTiki(int lane, int z) => SpawnInLane(_standingTikiPool, lane, z, Items.Full);

    /// <summary>Places something in the first free row from there on.</summary>
    bool SpawnInLane(NV.Input.ObjectPool pool, int lane, int z, Items item)
    {
        var row = _segmentMap.FindIndex(z, row => row[lane] == Items.Empty);
        if (row < 0) return false;
        Place(pool, new(GetLaneX(lane), 0, row));
        _segmentMap[row][lane] = item;
        return true;
    }

    /// <summary>Lays a fallen tree across all lanes, where there is room to jump over it.</summary>
    bool SpawnFallenTiki(int z)
    {
        if (Array.Exists(_segmentMap[z], item => item is not (Items.Vocab or Items.Empty))) return false;
        for (var before = 1; before <= 4; before++)
            if (LaneBlocked(z - before)) return false;
        Place(_fallenTikiPool, new(GetLaneX(1), 0, z));
        _segmentMap[z] = Row(Items.Obstacle);
        return true;
    }

    /// <summary>Places a word. One that would follow another one in its lane moves to the next lane.</summary>
    void SpawnVocab(int lane, int z, string word)
    {
        if (z > 2 && Enumerable.Range(z - 3, 3).Any(row => _segmentMap[row][lane] == Items.Vocab)) lane = (lane + 1) % 3;
        Place(_vocabPool, new(GetLaneX(lane), 0, z)).GetBelow<SmartText>()!.Text = word;
        _segmentMap[z][lane] = Items.Vocab;
    }

    bool LaneBlocked(int z) => z >= 0 && Array.TrueForAll(_segmentMap[z], static item => item is Items.Obstacle or Items.Full);

    float GetLaneX(int lane) => _lanes[lane].Position.X;

    int AtASide() => _random.Next(0, 2) * 2;

    SceneObject Place(NV.Input.ObjectPool pool, Vector3 position)
    {
        var item = pool.GetObject();
        item.Position = position;
        _items.Add(item);
        return item;
    }

    /// <summary>Brings everything closer, and takes away what is behind the eye.</summary>
    void UpdateItems(float deltaZ)
    {
        foreach (var item in _items)
        {
            item.Position -= new Vector3(0, 0, deltaZ);
            if (item.Position.Z < MinZ) item.IsActive = false;
        }
        _items.RemoveAll(static item => !item.IsActive);
    }

    static Items[] Row(Items item) => [item, item, item];
}
