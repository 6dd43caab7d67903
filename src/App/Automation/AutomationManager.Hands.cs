using NV.Input;

namespace NVEAutomation;

/// <summary>Touches the screen for the auto-player. Places are pixels from the bottom left.</summary>
public interface IHand
{
    /// <param name="place">Read when it presses: things move.</param>
    IEnumerator<Wait> Tap(SceneObject thing, Func<Vector2> place);

    /// <summary>Does what the hand does after a tap, before it can do anything else.</summary>
    IEnumerator<Wait> Stay();

    /// <summary>Takes something where a way begins, and lets it go where that ends.</summary>
    IEnumerator<Wait> Drag(Func<IReadOnlyList<Vector2>> way);
}

/// <summary>
/// Lets the auto-player do with keys or with a hand what it otherwise tells things directly. What a hand doesn't get is reported, and then
/// done after all.
/// </summary>
public partial class AutomationManager
{
    /// <summary>The first words of a report about hands.</summary>
    internal const string HandFault = "With a hand, ";

    /// <summary>How often a child tries the same again, and the seconds between.</summary>
    const int Tries = 3;
    const float BetweenTries = 0.7f;

    /// <summary>How many seconds the hand waits for something that isn't ready.</summary>
    const float Patience = 2;

    /// <summary>How many seconds it takes until it is to be seen what comes of a move.</summary>
    const float MoveTime = 0.5f;

    /// <summary>How long a drag is at least, in pixels of a screen of 1280 × 720.</summary>
    const float ShortestWay = 12;

    Routine? _moving;

    /// <summary>Called before everything that keys or a hand do, with what they are to do.</summary>
    internal Action<HandMove>? Reaching { get; set; }

    bool IsMovingHand => _moving is { IsDone: false };

    bool HasHands => Options.UsesKeys || Options.Hand != null;

    /// <summary>Does moves with keys or a hand. Answers whether it has these, and there are any moves.</summary>
    bool ByHand(params IEnumerable<HandMove> moves)
    {
        if (!HasHands) return false;
        var left = moves.GetEnumerator();
        if (!left.MoveNext()) return false;
        _moving = Start(DoAll());
        return true;

        IEnumerator<Wait> DoAll()
        {
            for (var isLeft = true; isLeft;)
            {
                Reaching?.Invoke(left.Current);
                yield return Start(Options.Hand is { } hand ? Do(hand, left.Current) : Do(left.Current));
                if (Options.Hand != null) yield return Wait.RealSeconds(MoveTime);
                isLeft = left.MoveNext();
                for (var since = Clock.RealNow; isLeft && Options.TakesItsTime && Clock.RealNow - since < Options.ThinkingTime;)
                    yield return Wait.Frame;
            }
        }
    }

    /// <summary>The things that are in sight, for somebody who doesn't hurry past them; all if there are none.</summary>
    IEnumerable<T> Nearest<T>(IReadOnlyCollection<T> all) => Options.TakesItsTime
        && all.Where(static thing => thing is Component { Object: var seen } && IsSeen(new(seen))).ToList() is { Count: > 0 } near
            ? near : all;

    /// <summary>Whether the place of a move can be seen without scrolling.</summary>
    internal static bool IsSeen(HandMove move)
    {
        var place = move.At is { } point ? SyntheticPointer.PlaceOf(point) : Focus.PlaceOf(move.Thing).Center;
        return move.Thing.GetAbove<ScrollView>() is not { Viewport: { } window } || Focus.PlaceOf(window.Object).Contains(place);
    }

    IEnumerator<Wait> Do(IHand hand, HandMove move)
    {
        var thing = move.Thing;
        if (move.Text != "")
        {
            if (thing.Get<TextField>() != null) yield return Start(Tap(hand, thing, default));
            yield return Start(Write(thing, move.Text));
            yield break;
        }
        var wasRight = CorrectAnswer.IsRight(thing);
        yield return Start(Await(thing));
        // what passes by may have come back as another answer
        if (move is { Way: null, Place: null } && CorrectAnswer.IsRight(thing) != wasRight) yield break;
        yield return Start(move switch
        {
            { Way: { } way } => Drag(hand, thing, () => Along(way, thing)),
            { Place: { } place } => Drag(hand, thing, () => [SyntheticPointer.PlaceOf(thing),
                place.Get<DropZone>() is { } zone ? SyntheticPointer.PlaceOf(PlaceToDrop(zone)) : SyntheticPointer.PlaceOf(place)]),
            _ => Tap(hand, thing, move.At is { } point ? point - thing.Position : default),
        });
    }

    /// <summary>
    /// Waits until a thing can be used, is in sight, and stands still, unless it never does: some things are caught as they pass.
    /// </summary>
    static IEnumerator<Wait> Await(SceneObject thing)
    {
        for (var end = Clock.RealNow + Patience; !thing.IsDestroyed && !IsThere(thing) && Clock.RealNow < end;) yield return Wait.Frame;
        var last = default(Vector3);
        for (var end = Clock.RealNow + Patience; IsThere(thing) && thing.Get<Clickable>() is not { _answersToPress: true }
            && thing.Position != last && Clock.RealNow < end;)
        {
            last = thing.Position;
            yield return Wait.Frame;
        }
        for (var end = Clock.RealNow + LongestWay; IsThere(thing) && !Focus.IsInSight(thing) && Clock.RealNow < end;)
            yield return Wait.Frame;
    }

    /// <param name="offset">From the middle of the thing, if a part of it is meant.</param>
    IEnumerator<Wait> Tap(IHand hand, SceneObject thing, Vector3 offset)
    {
        var wasRight = CorrectAnswer.IsRight(thing);
        if (!IsSeen(new(thing, offset == default ? null : thing.Position + offset)) && thing.GetAbove<ScrollView>() is { } scroll)
        {
            scroll.ScrollTo(thing.Position + offset, 0);
            yield return Wait.Frame;
        }
        for (var end = Clock.RealNow + Patience; IsCovered(thing, Place()) && Clock.RealNow < end;) yield return Wait.Frame;
        var taken = thing.Get<Clickable>();
        for (var tries = 0; tries < Tries && IsThere(thing) && CorrectAnswer.IsRight(thing) == wasRight; tries++)
        {
            var (times, sleeps) = (0, false); // some take the press already, and sleep then
            var isTapped = taken is IDragStart { IsTapped: true };
            if (isTapped)
            {
                taken!.PointerClick += Count;
                taken.OnDisableEvent += Notice;
            }
            yield return Start(hand.Tap(thing, Place));
            yield return Wait.Frame;
            if (isTapped)
            {
                taken!.PointerClick -= Count;
                taken.OnDisableEvent -= Notice;
            }
            yield return Start(hand.Stay());
            if (times > 1 && !taken!._countsEachTap) Complain($"a tap on '{thing.Path}' counts {times} times.");
            if (times > 0 || sleeps || !isTapped || !IsThere(thing)) yield break;
            Complain($"a tap on '{thing.Path}' is lost{There(Place())}.");
            yield return Wait.RealSeconds(BetweenTries);

            void Count(object? sender, PointerEventArgs args) => times++;
            void Notice(object? sender, EventArgs args) => sleeps = true;
        }
        if (IsThere(thing) && CorrectAnswer.IsRight(thing) == wasRight) SyntheticPointer.Click(Place());

        Vector2 Place() => offset == default ? PlaceOn(thing) : SyntheticPointer.PlaceOf(thing.Position + offset);
    }

    IEnumerator<Wait> Drag(IHand hand, SceneObject thing, Func<IReadOnlyList<Vector2>> way)
    {
        var taken = thing.Get<Clickable>();
        for (var tries = 0; tries < Tries && IsThere(thing); tries++)
        {
            while (thing.Live?.Get<Dragable>() is { InReturnTween: true }) yield return Wait.Frame; // from a wrong place
            if (IsTooShort(way()[0], way()[^1])) yield break; // it lies there already
            var isTaken = false;
            if (taken != null) taken.DragStart += Notice;
            yield return Start(hand.Drag(way));
            yield return Wait.Frame;
            if (taken != null) taken.DragStart -= Notice;
            if (isTaken || !IsThere(thing)) yield break;
            Complain($"'{thing.Path}' isn't dragged{There(way()[0])}.");
            yield return Wait.RealSeconds(BetweenTries);

            void Notice(object? sender, PointerEventArgs args) => isTaken = true;
        }
    }

    static bool IsTooShort(Vector2 from, Vector2 to) => Vector2.Distance(from, to) < ShortestWay * Screen.Scale;

    static List<Vector2> Along(List<Vector2> way, SceneObject thing)
    {
        List<Vector2> places = [.. way.Select(point => SyntheticPointer.PlaceOf(new Vector3(point, 0)))];
        if (!PointerInput.HitsAt(places[0]).Exists(hit => hit.Object == thing || hit.Object?.IsBelow(thing) == true))
            places[0] = SyntheticPointer.PlaceOf(thing); // it has moved since
        return places;
    }

    /// <summary>Where to tap a thing: its middle, or where nothing that is in it would take the tap.</summary>
    static Vector2 PlaceOn(SceneObject thing)
    {
        var (middle, seen) = (SyntheticPointer.PlaceOf(thing), Focus.PlaceOf(thing));
        if (IsFree(middle)) return middle;
        Vector2[] sides = [new(0.1f, 0.5f), new(0.9f, 0.5f), new(0.5f, 0.1f), new(0.5f, 0.9f)];
        return sides.Select(side => seen.Min + side * seen.Size).Append(middle).First(place => IsFree(place) || place == middle);

        bool IsFree(Vector2 place) => PointerInput.HitsAt(place) is not [{ Object: { } hit }, ..]
            || hit.GetAbove<Clickable>() is not { Object: var taker } || taker == thing || !taker.IsBelow(thing);
    }

    static bool IsCovered(SceneObject thing, Vector2 place) => PointerInput.HitsAt(place) is [{ Object: { } seen }, ..]
        && seen != thing && !seen.IsBelow(thing) && !thing.IsBelow(seen);

    static string There(Vector2 place) => PointerInput.HitsAt(place) is [{ Object: { } seen }, ..] ? $", and '{seen.Path}' is there" : "";

    static void Complain(string fault) => Log.Warning(HandFault + fault);
}
