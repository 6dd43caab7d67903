using NV.Input;

namespace NV.Activities;

/// <summary>
/// Brings answers and places together: the right answer goes to its place, or something is carried to the chosen answer, and back again if
/// that is wrong. Dragging one to the other chooses the answer, as a tap does.
/// </summary>
public class Way : Component
{
    /// <summary>Where the right answers go: all to one place, or each to the next, where it stays to be seen.</summary>
    internal SceneObject[] _places = [];

    /// <summary>The thing that comes to an answer.</summary>
    internal SceneObject? _carried;

    /// <summary>How far above an answer's middle it comes to rest.</summary>
    internal float _above;

    /// <summary>Where things can be dropped.</summary>
    internal DropZone[] _zones = [];
    internal float _seconds;

    /// <summary>Whether what goes anywhere flies in an arc, and bounces into its place.</summary>
    internal bool _isThrown;

    /// <summary>Whether wrong answers go to the place, too, and return.</summary>
    internal bool _triesAll;

    /// <summary>Whether nothing stays at the places when the next question comes.</summary>
    internal bool _isCleared;

    Vector3 _home;

    /// <summary>Copies of right answers that stay at each place, since the answer itself is needed for the next question.</summary>
    readonly Dictionary<SceneObject, SceneObject[]> _kept = [];

    /// <summary>An answer that has gone to the place for a while, because it is wrong or in a test; and where it came from.</summary>
    (SceneObject Answer, Vector3 Home)? _tried;
    SceneObject? _arrived;
    int _count;

    /// <summary>Puts the carried thing back before answers are dealt. A copy of the last right answer stays at its place.</summary>
    public virtual void Begin()
    {
        if (_isCleared) _count = 0;
        else if (_arrived.Live is { } arrived && _places.Length > 1)
        {
            var place = _places[(_count - 1) % _places.Length];
            var rest = (place.Position - arrived.Position) with { Z = 0 }; // it may still be on its way
            _kept[place] = [.. arrived.Children.Where(part => part.IsActive).ToList()
                .Select(part => part.Copy(Object.Parent, part.Position + rest))];
        }
        (_arrived, _tried) = (null, null);
        if (_carried.Live is not { } carried) return;
        carried.LocalPosition = _home;
        carried.Get<Animator>()?.Play("waits");
    }

    /// <summary>Carries what comes to an answer; before that the answer doesn't count.</summary>
    public IEnumerator<Wait> Meet(ChoiceCard answer)
    {
        if (_carried.Live is not { } carried) yield break;
        yield return Carry(carried, answer);
        carried.Get<Animator>()?.Play("right");
    }

    /// <summary>Sends the right answer to its place.</summary>
    public virtual void Go(ChoiceCard answer)
    {
        if (_places.Length == 0) return;
        var place = _places[_count++ % _places.Length];
        if (_kept.Remove(place, out var old))
            foreach (var part in old) part.Destroy();
        Move(Above(answer), place.Position);
        _arrived = answer.Object;
    }

    /// <summary>Something is carried to a wrong answer, too. An answer that is wrong stays where it is, or returns there.</summary>
    public IEnumerator<Wait> Try(ChoiceCard answer)
    {
        if (_carried.Live is { } carried) yield return Carry(carried, answer);
        if (_triesAll)
        {
            Visit(answer);
            yield return Wait.Seconds(_seconds);
        }
        while (answer.Get<Dragable>() is { InReturnTween: true }) yield return Wait.Frame;
    }

    /// <summary>
    /// Takes the chosen answer of a test to its place at once, and the one chosen before goes back. Something that is carried goes on to
    /// the new answer.
    /// </summary>
    public void Choose(ChoiceCard answer)
    {
        if (_carried.Live is { } carried) Carry(carried, answer);
        else Return();
        if (_places.Length > 0) Visit(answer);
    }

    /// <summary>Adds an answer to the board, to which things can be carried, too.</summary>
    public void Join(ChoiceCard answer)
    {
        if (_carried == null || answer.Object.GetBelow<DropZone>(withInactive: true) is not { } zone) return;
        _zones = [.. _zones, zone];
        zone.OnDropOnZone += OnDrop;
    }

    public virtual void Return()
    {
        if (_carried.Live is { } carried) Tween.MoveLocal(carried, _home, _seconds);
        if (_tried is { Answer.IsDestroyed: false } tried) Tween.Move(tried.Answer, tried.Home, _seconds).Ease(Ease.InOutSine);
        _tried = null;
    }

    protected override void Created()
    {
        if (_carried.Live is { } carried) _home = carried.LocalPosition;
    }

    /// <summary>Takes the thing from the keys: these choose the answer itself.</summary>
    protected override void Started() => _carried.Live?.Get<KeyboardPlacing>()?.IsOn = false;

    protected override void SwitchedOn()
    {
        foreach (var zone in _zones) zone.OnDropOnZone += OnDrop;
    }

    protected override void SwitchedOff()
    {
        foreach (var zone in _zones) zone.OnDropOnZone -= OnDrop;
    }

    /// <summary>Carries a thing to an answer; the wait ends when it is there.</summary>
    protected virtual Wait Carry(SceneObject thing, ChoiceCard answer)
    {
        var zone = Array.Find(_zones, zone => zone.Object.GetAbove<ChoiceCard>() == answer);
        // a group of a larger drawing isn't in the middle of that
        var middle = thing.Get<Sprite>() is { } look ? thing.ToWorld(new(look.Extent.Center, 0)) - thing.Position : default;
        Move(thing, (zone?.Object ?? answer.Object).Position + new Vector3(0, _above, 0) - middle);
        return Wait.Seconds(_seconds);
    }

    /// <summary>Sends an answer to the place, and notes where it belongs: a dropped one is still on its way back there.</summary>
    void Visit(ChoiceCard answer)
    {
        _tried = (answer.Object, Tweens.DestinationOf(answer.Object) ?? answer.Object.Position);
        Move(Above(answer), _places[0].Position);
    }

    /// <summary>Lifts an answer over the others while it moves.</summary>
    protected static SceneObject Above(ChoiceCard answer)
    {
        const float Depth = -0.5f;
        answer.Object.Position = answer.Object.Position with { Z = Depth };
        return answer.Object;
    }

    protected void Move(SceneObject thing, Vector3 to)
    {
        if (!_isThrown) Tween.Move(thing, to with { Z = thing.Position.Z }, _seconds).Ease(Ease.InOutSine);
        else
        {
            Tween.Move(thing, Axis.X, to.X, _seconds);
            Tween.Move(thing, Axis.Y, to.Y, _seconds).Ease(Ease.OutBack);
        }
    }

    /// <summary>Waits until the dropped thing is on its way back, and then chooses the answer, which takes the thing from there.</summary>
    static IEnumerator<Wait> Choose(Clickable answer)
    {
        yield return Wait.Frame;
        answer.Tap(SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(answer.Object)));
    }

    void OnDrop(object? sender, GameObjectArgs drop)
    {
        var chosen = (_carried == null ? drop.GameObject : drop.Triggered).Live?.GetAbove<ChoiceCard>();
        if (chosen?.Get<Clickable>() is { Enabled: true } answer) Start(Choose(answer));
    }
}
