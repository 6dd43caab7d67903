using NV.Input;
using NV.Network.Cloud.Session;

namespace NV.Activities;

/// <summary>Brings balls into play, a few at once, and lets them lie in the rings where they belong.</summary>
public class Court : Component
{
    /// <summary>Where balls hop, in units from the middle.</summary>
    static readonly float[] _lanes = [1.45f, -2.75f, 3.05f, -1.35f];

    internal SortCourt _script = null!;
    internal TilePlace[] _rings = [];
    internal SortRing[] _looks = [];

    /// <summary>Shows how balls are dragged, to a place between the rings.</summary>
    internal HelpingHand _hand = null!;
    internal SceneObject _way = null!;

    SceneObject? _last;
    TilePlace? _lastRing;
    int _sorted;

    /// <summary>The balls that can be sorted now.</summary>
    public SceneObject[] Balls => [.. ToSort.Where(IsInPlay).Select(ball => ball.Object)];
    public SceneObject[] Rings => [.. _rings.Select(ring => ring.Object)];

    /// <summary>How many there are to sort: none where nobody could tell what belongs in a ring.</summary>
    public int Count => Rings.All(ring => NameOf(ring) != "") ? ToSort.Count() : 0;

    /// <summary>The balls to be sorted: all but the examples.</summary>
    IEnumerable<BouncingBall> ToSort => _script._optionsParent.Children.Where(ball => ball.Name is not ("option1" or "option2"))
        .Select(ball => ball.Get<BouncingBall>()!);

    /// <summary>Lays all balls out to be heard.</summary>
    public IEnumerator<Wait> Lay(SceneObject?[] examples)
    {
        while (ToSort.Any(ball => ball.Get<DragTile>()!.Word == "")) yield return Wait.Frame;
        MakeEqual();
        foreach (var example in examples) example!.Get<Clickable>()!.Enabled = false;
        foreach (var ball in ToSort)
        {
            ball.Get<CorrectAnswer>()!.AutomationClickOnce = true; // it can be heard again
            ball.Get<StateMachine>()!.Send("Lie");
        }
        Start(PointOut());
    }

    /// <summary>Points out which ball is still to be heard, to whoever hesitates.</summary>
    IEnumerator<Wait> PointOut()
    {
        const float Patience = 4;
        while (ToSort.Any(ball => !ball.IsHeard))
        {
            yield return Wait.Seconds(Patience);
            if (!AudioManager.IsListenedTo) ToSort.FirstOrDefault(ball => !ball.IsHeard)?.Object.Jump(0.3f);
        }
    }

    /// <summary>Notes that a ball was heard. Answers whether all have been.</summary>
    public bool Hear(SceneObject? picked)
    {
        if (picked.Live?.Get<BouncingBall>() is { } ball)
        {
            ball.IsHeard = true;
            ball.Object.Jump(0.2f);
            Tween.Scale(ball.Object, 0.7f, 0.3f); // the others stand out
        }
        return ToSort.All(ball => ball.IsHeard);
    }

    /// <summary>Shows where one example for each ring belongs; they don't stay.</summary>
    public IEnumerator<Wait> ShowExamples(SceneObject?[] examples)
    {
        const float Pause = 0.4f;
        foreach (var ball in ToSort)
        {
            ball.Get<Clickable>()!.Enabled = false;
            ball.Object.LocalScale = Vector3.Zero;
        }
        if (SessionData.Instance.TimesThrough > 0) // the child knows them
        {
            yield return Start(NameRings());
            yield break;
        }
        foreach (var (i, ball) in examples.OfType<SceneObject>().Index())
        {
            var (shown, ring) = (ball.Get<DragTile>()!, _rings[i]);
            ball.Get<SortingGroup>()!.Order = BouncingBall.Flying;
            ball.Position = ball.Position with { X = 0, Y = 0.9f };
            Tween.Scale(ball, 1, Pause);
            yield return shown.Start(shown.Say());
            yield return Tween.Move(ball, ring.NextSpot with { Z = ball.Position.Z }, 0.6f).Ease(Ease.InOutQuad);
            yield return Start(Welcome(ball, ring.Object));
            yield return Tween.Scale(ball, 0, Pause);
        }
    }

    /// <summary>Lets each ring shine and say its name: not all can read it.</summary>
    public IEnumerator<Wait> NameRings()
    {
        foreach (var ring in Rings)
        {
            yield return Start(Name(ring));
            yield return Wait.Seconds(0.3f);
        }
    }

    /// <summary>Brings balls into play: some are there at once, and the others wait.</summary>
    public void Fill()
    {
        MakeEqual();
        var inPlay = ToSort.Where(IsInPlay).Select(ball => ball.Lane).ToList();
        foreach (var (lane, ball) in _lanes.Except(inPlay).Zip(ToSort.Where(ball => !ball.IsThere).ToList())) ball.Enter(lane);
        foreach (var ball in ToSort) ball.Get<Clickable>()!.Enabled = IsInPlay(ball);
    }

    public void ShowHow()
    {
        if (Balls.FirstOrDefault() is { } ball) _hand.ShowOnce(ball, _way);
    }

    public void Open(bool isOpen)
    {
        foreach (var ring in _rings) ring.Get<DropZone>()!.IsOn = isOpen;
    }

    public bool Drop(SceneObject? ball, SceneObject? ring)
    {
        if (ball.Live is not { } dropped || ring.Live is not { } target) return false;
        (_last, _lastRing) = (dropped, target.Get<TilePlace>());
        TrackingManager.Instance.Live?.SayAnswer(NumberOf(dropped), In(target), Rings.Select(In), In(RingOf(dropped).Object));
        return _script.OptionOnSubmitted(dropped, target);

        string In(SceneObject ring) => $"{WordOn(dropped)} > {NameOf(ring)}";
    }

    /// <summary>The number of a ball's question: each is one of its own, and children choose which one comes next.</summary>
    public int NumberOf(SceneObject? ball) => ball.Live?.Get<BouncingBall>()?.Number ?? 0;

    /// <summary>How often that ball has been dropped into a ring, this time included.</summary>
    public int Try(SceneObject? ball) => ball.Live?.Get<BouncingBall>() is { } tried ? ++tried.Tries : 0;

    /// <summary>Refuses a ball, which says its word once more and hops back out.</summary>
    public IEnumerator<Wait> Refuse()
    {
        const float Seen = 0.5f;
        if (_last.Live is not { } ball) yield break;
        var tile = ball.Get<DragTile>()!;
        tile.Refuse();
        if (_lastRing.Live is { } ring) Tween.Move(ball, ring.NextSpot with { Z = ball.Position.Z }, 0.15f); // not before its name
        tile.Start(tile.Say());
        yield return Wait.Seconds(Seen);
        _script.GiveBack(ball);
    }

    /// <summary>Lets the last ball come to lie where it belongs.</summary>
    public IEnumerator<Wait> ShowRight()
    {
        if (_last.Live is not { } ball) yield break;
        var ring = RingOf(ball);
        ball.Get<StateMachine>()!.Send("Stop");
        ball.Get<Clickable>()!.Enabled = false; // it stays there
        ball.Get<SortingGroup>()!.Order = BouncingBall.Settled;
        ball.Position = ball.Position with { Z = _sorted++ * 0.01f }; // behind those that lie there
        ring.Take(ball.Get<DragTile>()!);
        ProgressManager.Instance.Live?.BringCoinFrom(ball);
        yield return Start(Welcome(ball, ring.Object));
    }

    protected override void Created()
    {
        foreach (var ring in Rings) ring.Get<Clickable>()!.PointerClick += (_, _) => Start(Name(ring));
    }

    IEnumerator<Wait> Name(SceneObject ring)
    {
        var look = _looks[Array.IndexOf(Rings, ring)];
        look.Shine(true);
        yield return Start(SpokenText.Read((_script.NameOf(ring), null)));
        look.Shine(false);
    }

    /// <summary>Lets the ring shine, and say what has come into it.</summary>
    IEnumerator<Wait> Welcome(SceneObject ball, SceneObject ring)
    {
        var look = _looks[Array.IndexOf(Rings, ring)];
        look.Shine(true);
        yield return Start(_script.SayWhere(ball, ring));
        look.Shine(false);
    }

    void MakeEqual() => WordPicture.MakeEqual(_script._optionsParent.Children.Select(ball => ball.Get<DragTile>()!));

    static bool IsInPlay(BouncingBall ball) => ball.IsThere && !ball.Get<DragTile>()!.IsPlaced;
    TilePlace RingOf(SceneObject ball) => _rings.First(ring => ring.Name.Says(ball.Get<DragTile>()!.Belongs));
    static string WordOn(SceneObject ball) => ball.Get<DragTile>()!.Word;
    static string NameOf(SceneObject ring) => ring.GetBelow<SmartText>()!.Text;
}

/// <summary>A ring on the ground: gold while it is glad.</summary>
public class SortRing : Component
{
    internal Sprite _back = null!, _front = null!;
    internal Picture[] _calm = [], _gold = [];

    public void Shine(bool isGlad) => (_back.Picture, _front.Picture) = isGlad ? (_gold[0], _gold[1]) : (_calm[0], _calm[1]);
}
