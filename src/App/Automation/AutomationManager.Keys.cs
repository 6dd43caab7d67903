using NV.Input;

namespace NVEAutomation;

/// <summary>
/// Plays with keys alone, like somebody who can only hear where the focus is. Everything that keys don't reach is reported, and then tapped
/// after all.
/// </summary>
public partial class AutomationManager
{
    /// <summary>The first words of a report about keys.</summary>
    internal const string KeyFault = "With keys alone, ";

    /// <summary>How many seconds it waits between keys, for a word to be said, and for a thing to come into sight.</summary>
    const float BetweenKeys = 0.1f, LongestWord = 0.8f, LongestWay = 10;

    /// <summary>How many arrow keys are pressed within one thing at most.</summary>
    const int MostArrows = 60;

    /// <summary>How near a word or a line has to be to where it should be.</summary>
    const float Near = 0.06f;

    IEnumerator<Wait> Do(HandMove move) => move switch
    {
        { Text: not "" } => Write(move.Thing, move.Text),
        { Way: { } way } => Follow(move.Thing, way),
        { Place: { } place } => Bring(move.Thing, place),
        { At: { } point } => UsePart(move.Thing, point),
        _ => Use(move.Thing),
    };

    IEnumerator<Wait> Use(SceneObject thing)
    {
        var wasRight = CorrectAnswer.IsRight(thing);
        yield return Start(GoTo(thing));
        if (CorrectAnswer.IsRight(thing) != wasRight) yield break; // its answer has changed meanwhile
        if (Focus.Current == thing) Press(Key.Return);
        else if (IsThere(thing)) SyntheticPointer.Click(thing);
        yield return Start(Hear());
    }

    /// <summary>Chooses a word or a letter of a text with keys.</summary>
    IEnumerator<Wait> UsePart(SceneObject text, Vector3 point)
    {
        yield return Start(GoTo(text));
        if (text.Get<KeyboardWords>() is { } words) yield return Start(Steer(words, point));
        if (Focus.Current == text) Press(Key.Return);
        else if (IsThere(text)) SyntheticPointer.Click(SyntheticPointer.PlaceOf(point));
        yield return Start(Hear());
    }

    IEnumerator<Wait> Bring(SceneObject thing, SceneObject place)
    {
        yield return Start(GoTo(thing));
        while (thing.Get<Dragable>() is { InReturnTween: true }) yield return Wait.Frame; // from a wrong place
        if (Focus.Current != thing) yield break;
        Press(Key.Return);
        yield return Start(Hear());
        if (thing.Get<KeyboardPlacing>() is not { IsHeld: true } placing) yield break; // it has gone there by itself
        for (var presses = 0; presses < MostArrows && placing.Over != place; presses++)
        {
            var way = Flat(place.Position - thing.Position);
            var (across, up) = (way.X < 0 ? Key.LeftArrow : Key.RightArrow, way.Y < 0 ? Key.DownArrow : Key.UpArrow);
            Press(Math.Abs(way.X) > Math.Abs(way.Y) ^ presses % 3 == 2 ? across : up);
            yield return Start(Hear());
        }
        if (placing.Over != place) Tell($"'{thing.Path}' can't be brought to '{place.Path}'.");
        Press(Key.Return);
        yield return Start(Hear());
    }

    /// <summary>Moves something step by step along a way, with keys.</summary>
    IEnumerator<Wait> Follow(SceneObject thing, List<Vector2> way)
    {
        yield return Start(GoTo(thing));
        if (Focus.Current != thing || thing.Get<KeyboardTarget>() is not { } hand) yield break;
        if (hand is KeyboardPlacing placing)
        {
            if (placing.NearestTo(way[^1]) is { } place) yield return Start(Bring(thing, place));
            yield break;
        }
        if (hand is KeyboardSplitting { Splitter: { } splitter })
        {
            var cut = splitter.CutAt(way[^1].X);
            for (var presses = 0; presses < MostArrows && splitter.GetSplitIndex() != cut; presses++)
            {
                Press(splitter.GetSplitIndex() < cut ? Key.RightArrow : Key.LeftArrow);
                yield return Start(Hear());
            }
            yield break;
        }
        var draws = hand is KeyboardDrawing;
        if (draws) yield return Start(Steer(hand, new(way[0], 0)));
        if (draws) Press(Key.Return);
        foreach (var point in draws ? way : way[^1..]) yield return Start(Steer(hand, new(point, 0)));
        if (draws) Press(Key.Return);
        yield return Start(Hear());
    }

    /// <summary>Presses arrows until the keys are where they should be, or come no nearer.</summary>
    IEnumerator<Wait> Steer(KeyboardTarget hand, Vector3 point)
    {
        for (var (presses, vain) = (0, 0); presses < MostArrows && vain < 2 && Focus.Current == hand.Object; presses++)
        {
            if (hand.Area is not { } here || here.Face.Contains(Flat(point))) break;
            var way = Flat(point - here.Center);
            var isAcross = Math.Abs(way.Y) < here.Size.Y / 2 || (Math.Abs(way.X) > Math.Abs(way.Y) && hand is not KeyboardWords) ^ vain > 0;
            Press(isAcross ? way.X < 0 ? Key.LeftArrow : Key.RightArrow : way.Y < 0 ? Key.DownArrow : Key.UpArrow);
            yield return Start(Hear());
            vain = hand.Area is { } next && IsNearer(Flat(point - next.Center)) ? 0 : vain + 1;

            // to another line first: there the word may lie further aside
            bool IsNearer(Vector2 left) => left.Length() < way.Length() - Near / 2
                || (hand is KeyboardWords && Math.Abs(left.Y) < Math.Abs(way.Y) - Near / 2);
        }
    }

    IEnumerator<Wait> Write(SceneObject field, string text)
    {
        if (field.Get<TextField>() != null)
        {
            yield return Start(GoTo(field));
            PointerInput.ReportText(text);
            yield break;
        }
        foreach (var letter in text)
        {
            Press(letter switch { '\n' => Key.Return, ' ' => Key.Space, _ => KeyOf(letter) }, letter == '\n' ? "" : letter.ToString());
            yield return Start(Hear());
        }
    }

    /// <summary>Listens until enough has been said to know what has the focus.</summary>
    static IEnumerator<Wait> Hear()
    {
        yield return Wait.RealSeconds(BetweenKeys);
        for (var end = Clock.RealNow + LongestWord; ScreenReader.IsSpeaking && Clock.RealNow < end;) yield return Wait.Frame;
    }

    /// <summary>Presses Tab until a thing has the focus, and listens. If the thing is still coming onto the screen, it waits.</summary>
    IEnumerator<Wait> GoTo(SceneObject thing)
    {
        for (var end = Clock.RealNow + LongestWay; IsThere(thing) && !Focus.IsInSight(thing) && Clock.RealNow < end;)
            yield return Wait.Frame;
        var passed = new HashSet<SceneObject>();
        for (var again = 0; again <= 2 * passed.Count + 2 && Focus.Current != thing && IsThere(thing);)
        {
            Press(Key.Tab);
            yield return Start(Hear());
            if (Focus.Current is { } stop && passed.Add(stop))
            {
                CheckSound(stop, thing);
                continue;
            }
            again++; // where things move, Tab may reach some of them twice
            if (Focus.Container is { } cover && !thing.IsBelow(cover)) Press(Key.Return); // what lies over it may be closed so
        }
        if (Focus.Current != thing && IsThere(thing)) Tell($"'{thing.Path}' can't be reached.");
    }

    /// <summary>
    /// Checks that a thing says what it is, and that no wrong answer sounds like the right one. Single letters may, since they are known by
    /// their order.
    /// </summary>
    void CheckSound(SceneObject stop, SceneObject wanted)
    {
        if (!ScreenReader.IsActive || stop.Get<PlayAudioOnClick>() != null) return;
        var text = ScreenReader.TextOf(stop, ScreenReader.ContentLanguage);
        if (text == "") Tell($"nothing says what '{stop.Path}' is.");
        var isForAuthors = text.Contains('/') || text.Contains('#')
            || (char.IsUpper(text.FirstOrDefault()) && !ShellTexts.Has(text) && stop.Get<ScreenReaderElement>() is { Text: "" });
        if (isForAuthors && text == stop.Name && ScreenReaderElement.WrittenOn(stop) == "") Tell($"'{stop.Path}' only says its name.");
        if (text.Length > 1 && CorrectAnswer.IsRight(wanted) && stop.Get<CorrectAnswer>() is { IsOn: false, AdvanceActivity: false }
            && stop.Get<Clickable>() is not { IsAwaited: false } // else it belongs to another question
            && text == ScreenReader.TextOf(wanted, ScreenReader.ContentLanguage)) Tell($"right and wrong answers both say '{text}'.");
    }

    static void Press(Key key, string text = "")
    {
        PointerInput.ReportKey(key, isDown: true);
        if (text != "") PointerInput.ReportText(text);
        PointerInput.ReportKey(key, isDown: false);
    }

    static Key KeyOf(char letter) => Enum.TryParse<Key>(char.ToUpperInvariant(letter).ToString(), out var key) ? key : Key.Semicolon;

    static bool IsThere(SceneObject thing) => thing is { IsDestroyed: false, IsActiveInScene: true }
        && thing.Get<Clickable>() is not { Enabled: false };

    static void Tell(string fault) => Log.Warning(KeyFault + fault);
}
