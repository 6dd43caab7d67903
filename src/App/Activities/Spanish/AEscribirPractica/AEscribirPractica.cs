using NV.Activities;

/// <summary>
/// With each word that the child writes, a doodle walks on along a path that is painted before it, and picks up coins.
/// </summary>
public class AEscribirPractica : NV.Activities.DatasetScript<AEscribirPractica.QuestionData>
{
    const int Steps = 6;

    /// <summary>What lies farther to the right is out of sight: the walk begins where the path comes in.</summary>
    const float Edge = 3.25f;

    /// <summary>How far aside nothing is seen of the doodle, also in a wide window.</summary>
    const float Outside = 6;

    /// <summary>The coin that is copied.</summary>
    internal SceneObject CoinGo;
    internal AudioClip? CoinCollectSound;
    internal PathWalker _doodle, _line;

    /// <summary>A piece for each step, which grows behind the one who draws it.</summary>
    internal Line[] _painted = [];

    /// <summary>The object with a path for each theme, called "{theme} Spline", with a "Point" wherever it turns.</summary>
    internal SceneObject SplineParent;

    /// <summary>The labels, one for each step, and the paper from which its word comes.</summary>
    internal NV.Activities.WordPicture[] _labels = [];
    internal SceneObject _sheet;

    readonly List<float> _coinPositions = [];
    readonly List<SceneObject> _coins = [];
    MotionPath _path = new([default]);
    float _startTf;

    protected internal override int FirstQuestion => 0;

    /// <summary>Puts everybody at the beginning of the path, and coins onto its second half.</summary>
    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is not [var first, ..]) return;
        var spline = SplineParent.Child(first.Theme + " Spline") ?? SplineParent.Children[0];
        _path = new([.. spline.Children.Where(child => child.Name == "Point").Select(point => point.Position)], isSmooth: true);
        for (_startTf = 0; _startTf < 1 && _path.At(_startTf).X > Edge;) _startTf += 0.01f;
        foreach (var coin in _coins) coin.Live?.Destroy();
        _coins.Clear();
        _coinPositions.Clear();
        for (var step = 3; step <= 5; step++) _coinPositions.Add(GetPathPosition(step) + 0.1f);
        foreach (var (i, position) in _coinPositions.Index())
        {
            var coin = CoinGo.Copy(CoinGo.Parent, _path.At(position) with { Z = CoinGo.Position.Z });
            (coin.Name, coin.IsActive) = ($"Coin_{i}", true);
            _coins.Add(coin);
        }
        CoinGo.IsActive = false;
        _doodle.Begin(_path, _startTf);
        _line.Begin(_path, _startTf);
        foreach (var theme in SplineParent.Children) theme.IsActive = theme == spline;
        foreach (var piece in _painted) piece.Clear();
        foreach (var label in _labels) label.Object.IsActive = false;
    }

    /// <summary>Where a step ends, as a part of the path.</summary>
    public float GetPathPosition(int segmentNumber) =>
        Math.Min(_startTf + (1 - _startTf) / Steps * Math.Clamp(segmentNumber, 0, Steps), 1);

    /// <summary>Paints the path up to the end of a step.</summary>
    public IEnumerator<Wait> DrawLineTo(int segmentNumber)
    {
        var (target, piece) = (GetPathPosition(segmentNumber), _painted[Math.Clamp(segmentNumber, 1, Steps) - 1]);
        _line.IsPlaying = true;
        while (_line.Position < target)
        {
            piece.Append(_line.Object.Position);
            yield return Wait.Frame;
        }
        piece.Append(_line.Object.Position);
        _line.IsPlaying = false;
    }

    /// <summary>Lets the doodle walk to the end of a step. After the last one it leaves, on the side where its path ends.</summary>
    public IEnumerator<Wait> MoveDoodleTo(int segmentNumber)
    {
        var target = GetPathPosition(segmentNumber);
        _doodle.IsPlaying = true;
        while (_doodle.Position < target)
        {
            CollectCoins();
            yield return Wait.Frame;
        }
        CollectCoins();
        _doodle.IsPlaying = false;
        if (segmentNumber >= Steps) yield return Tween.MoveLocal(_doodle.Object, Axis.X, _path.At(1).X > 0 ? Outside : -Outside, 0.5f);
    }

    /// <summary>Lets the word fly from the paper to where its step is.</summary>
    public IEnumerator<Wait> ShowWord(int segmentNumber, string word)
    {
        var label = _labels[Math.Clamp(segmentNumber, 1, Steps) - 1];
        label.Object.IsActive = true;
        yield return Start(label.Show(word));
        var place = PlaceFor(label, segmentNumber);
        label.Object.Position = _sheet.Position with { Z = label.Object.Position.Z };
        yield return Tween.Move(label.Object, place with { Z = label.Object.Position.Z }, 0.6f);
    }

    /// <summary>A place for a word beside its step, where neither another word nor the doodle is, which stands at its end.</summary>
    Vector3 PlaceFor(NV.Activities.WordPicture label, int step)
    {
        const float beside = 0.75f, height = 0.9f, room = 1.05f, edge = 3.4f, lowest = -0.42f, near = 0.3f;
        const float doodleWidth = 0.95f, doodleHeight = 0.72f, doodleMiddle = 0.42f; // with half of the word around it
        var doodle = _path.At(GetPathPosition(step)) + new Vector3(0, doodleMiddle, 0);
        var places = ((float[])[0.36f, 0.2f, 0.5f, 0]).SelectMany(Beside).ToList();
        return Inside(places.Where(place => Vector3.Distance(place, Inside(place)) < near && IsFree(Inside(place)))
            .FirstOrDefault(places[0]));

        Vector3[] Beside(float part)
        {
            var middle = float.Lerp(GetPathPosition(step - 1), GetPathPosition(step), part);
            var place = _path.At(middle);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(_path.AngleAt(middle)));
            var aside = new Vector3(-sin, cos, 0) * (place.Y > height == cos > 0 ? -beside : beside); // into the hollow of the path
            return [place + aside, place - aside];
        }

        static Vector3 Inside(Vector3 place) =>
            place with { X = Math.Clamp(place.X, -edge, edge), Y = Math.Max(place.Y, lowest) }; // above the paper

        bool IsFree(Vector3 place) => (Math.Abs(place.X - doodle.X) > doodleWidth || Math.Abs(place.Y - doodle.Y) > doodleHeight)
            && !_labels.Any(other => other != label && other.Object.IsActive && Vector3.Distance(other.Object.Position, place) < room);
    }

    void CollectCoins()
    {
        var passed = _coinPositions.Count(position => position <= _doodle.Position);
        if (passed == 0) return;
        if (CoinCollectSound.Live is { } sound) AudioManager.Instance.Live?.PlayAudioOnChannel(sound, AudioChannel.MultiSound);
        for (var i = 0; i < passed; i++)
        {
            ProgressManager.Instance.Live?.AddOrangeCoins(5, 1);
            _coins[i].Live?.Destroy();
        }
        _coins.RemoveRange(0, passed);
        _coinPositions.RemoveRange(0, passed);
    }

    public class QuestionData
    {
        public int QuestionNumber;
        public string Theme = "", SkillName = "", Word = "";
    }
}
