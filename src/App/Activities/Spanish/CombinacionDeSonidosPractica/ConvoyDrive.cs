namespace NV.Activities.CombinacionDeSonidosPractica;

/// <summary>
/// Cars or boats that hop while their parts are heard. For the right answer they join into a long one with the whole word while dots run
/// ahead to its picture; then all drive there along their way.
/// </summary>
public class ConvoyDrive : SpokenParts
{
    const float DotTime = 0.15f, JoinedTime = 0.5f, DriveTime = 1.2f, HopHeight = 0.06f, HalfTurn = 180;

    internal ChoiceBoard _stations = null!;

    /// <summary>The engine, and what follows it.</summary>
    internal SceneObject[] _convoy = [];

    /// <summary>The cars, and the long one that they make, which is too long for bends.</summary>
    internal SceneObject _cars = null!, _joined = null!;

    internal SceneObject[] _dots = [];
    internal AudioClip _whistle = null!;

    /// <summary>Whether it is seen from the side, and doesn't turn with its way: only its engine looks left or right.</summary>
    internal bool _staysJoined;

    /// <summary>The points of the rails, from where trains come to the first picture.</summary>
    internal Vector3[] _rails = [];

    /// <summary>How many points at the end of the rails belong to the branch, which each picture has.</summary>
    internal int _branch;

    Vector3[] _homes = [];
    bool _isDriving;

    /// <summary>Brings all that has left back to where trains arrive.</summary>
    public void Return()
    {
        foreach (var (part, home) in _convoy.Zip(_homes))
        {
            Tweens.Stop(part);
            part.LocalPosition = home;
            Turn(part, 0);
        }
        foreach (var dot in _dots) dot.IsActive = false;
        Join(false);
        _isDriving = false;
    }

    public IEnumerator<Wait> Leave()
    {
        var aside = new Vector3(_stations.RightCard.Object.Position.X - _rails[^1].X, 0, 0);
        var way = new MotionPath([.. _rails[..^_branch], .. _rails[^_branch..].Select(point => point + aside)]);
        var starts = Array.ConvertAll(_convoy, part => _rails[0].X - part.Position.X); // the first rails are straight
        var length = way.Length - starts[0];
        Join(true);
        _joined.Jump(HopHeight);
        foreach (var (i, dot) in _dots.Index())
        {
            dot.Position = way.At((starts[0] + length * PartOf(i)) / way.Length) with { Z = dot.Position.Z };
            dot.IsActive = true;
            if (i % 3 == 0) yield return Wait.Seconds(DotTime * 3 / _dots.Length);
        }
        yield return Wait.Seconds(JoinedTime - DotTime);
        if (!_staysJoined) Join(false);
        _isDriving = true;
        for (var time = 0f; time < DriveTime; time += Clock.Delta)
        {
            var part = time / DriveTime;
            part = part * part * (3 - 2 * part);
            foreach (var (thing, start) in _convoy.Zip(starts))
            {
                var at = (start + length * part) / way.Length;
                thing.Position = way.At(at) with { Z = thing.Position.Z };
                Turn(thing, way.AngleAt(at) - HalfTurn);
            }
            foreach (var (i, dot) in _dots.Index()) dot.IsActive = PartOf(i) > part;
            yield return Wait.Frame;
        }
        _isDriving = false;

        float PartOf(int dot) => (dot + 1f) / _dots.Length;
    }

    void Join(bool areJoined) => (_cars.IsActive, _joined.IsActive) = (!areJoined, areJoined);

    /// <summary>Lets the train whistle, and stay where it is.</summary>
    public void Whistle()
    {
        _convoy[0].Shake();
        AudioManager.Instance.Live?.PlayAudioOnChannel(_whistle, AudioChannel.MultiSound);
    }

    protected override void Created() => _homes = Array.ConvertAll(_convoy, part => part.LocalPosition);

    /// <summary>Lets a part hop as it is heard, but not while the convoy drives.</summary>
    protected override void Stir(SceneObject thing)
    {
        if (!_isDriving) thing.Jump(HopHeight);
    }

    /// <summary>Turns a car. On its way back the parts would be read in the wrong order: the cars are blank then.</summary>
    void Turn(SceneObject part, float angle)
    {
        var isBack = MathF.Cos(angle * MathF.PI / HalfTurn) < -0.01f;
        if (_staysJoined)
        {
            if (part == _convoy[0]) part.LocalScale = new(isBack ? -1 : 1, 1, 1);
            return;
        }
        part.LocalAngle = angle;
        part.GetBelow<SmartText>(withInactive: true)?.Object.IsActive = !isBack;
    }
}
