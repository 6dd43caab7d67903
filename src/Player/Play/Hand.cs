using System.Numerics;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NVEAutomation;

namespace NV.Player;

/// <summary>
/// A hand as children have them, for the auto-player: beside the finger that taps, others may rest on the screen; taps slip or take long,
/// or the finger comes back and stays until the next question; and there may be a pen or a mouse in it.
/// </summary>
sealed class Hand(string name) : IHand
{
    /// <summary>The numbers of its fingers; those that rest come after the last of them.</summary>
    const int Finger = 0, Staying = 1, Resting = 2;

    /// <summary>How many seconds taps, rests and pauses take.</summary>
    const float ShortTap = 0.1f, LongTap = 1.5f, BetweenTaps = 0.12f, Rests = 8, IsLifted = 0.6f, LongestStay = 6, Moment = 0.5f;

    /// <summary>How far a tap slips, in pixels of a screen of 1280 × 720, as all places here.</summary>
    const float Slip = 15;

    /// <summary>The places where a hand touches the screen that lies at its lower left edge, on the buttons there.</summary>
    static readonly Vector2[] _palm = [new(90, 60), new(150, 45), new(50, 40), new(200, 20), new(70, 15)];

    readonly Pointers _pointers = new();
    readonly Vector2[] _rests = new Vector2[_palm.Length];
    int _holds = Finger;
    float _tap = ShortTap, _slip;
    bool _stays, _tapsTwice, _isMeant, _isDown;
    Func<Vector2, Vector2>? _lies;

    /// <summary>The time when the palm is lifted, or put down again.</summary>
    double _next;

    public string Name => name;

    /// <summary>All hands. The others have to do as well as the first one.</summary>
    public static IEnumerable<Hand> All() =>
    [
        new("a mouse") { _holds = Pointers.Mouse },
        new("a hand that rests at the right") { _lies = static place => place with { X = 1280 - place.X } },
        new("a hand that rests at the left") { _lies = static place => place },
        new("taps that slip") { _slip = Slip },
        new("long taps") { _tap = LongTap },
        new("slow taps that come twice") { _tap = 0.4f, _tapsTwice = true },
        new("a finger that stays until the next question") { _stays = true },
        new("a pen") { _holds = Pointers.Pen },
    ];

    public IEnumerator<Wait> Tap(SceneObject thing, Func<Vector2> place)
    {
        _isMeant = thing.Get<Clickable>() is { _answersToPress: true }; // there each press is an answer
        var at = place();
        _pointers.Press(_holds, at);
        yield return Wait.RealSeconds(_tap);
        if (_slip > 0)
        {
            at.X += _slip * Screen.Scale * (at.X > Screen.Width / 2 ? -1 : 1);
            _pointers.Move(_holds, at);
            yield return Wait.Frame;
        }
        _pointers.Lift(_holds);
        if (!_tapsTwice) yield break;
        yield return Wait.RealSeconds(BetweenTaps);
        _pointers.Press(_holds, at);
        yield return Wait.RealSeconds(ShortTap);
        _pointers.Lift(_holds);
    }

    /// <summary>The finger comes back to where it was, and is lifted when the next question is there.</summary>
    public IEnumerator<Wait> Stay()
    {
        if (!_stays || _isMeant) yield break;
        var question = Question;
        _pointers.Press(Staying, _pointers.PlaceOf(_holds));
        for (var end = Clock.RealNow + LongestStay; Question == question && Clock.RealNow < end;) yield return Wait.Frame;
        if (Question == question || Question == "") // it may be meant as long as nothing new is asked
        {
            _pointers.Lose(Staying);
            yield break;
        }
        yield return Wait.RealSeconds(Moment);
        _pointers.Lift(Staying);
    }

    /// <summary>The number of the question that is asked; none after the last one.</summary>
    static string Question => TrackingManager.Instance is { Questions.Count: > 0 } tracking ? tracking.QuestionIdentifier : "";

    public IEnumerator<Wait> Drag(Func<IReadOnlyList<Vector2>> way)
    {
        const int Steps = 24;
        var places = way();
        var steps = places.Count > 2 ? 2 : Steps;
        _pointers.Press(_holds, places[0]);
        yield return Wait.RealSeconds(ShortTap);
        for (var step = 1; step <= steps * (places.Count - 1); step++)
        {
            var (last, part) = ((step - 1) / steps, ((step - 1) % steps + 1) / (float)steps);
            _pointers.Move(_holds, Vector2.Lerp(places[last], places[last + 1], part));
            yield return Wait.Frame;
        }
        yield return Wait.RealSeconds(ShortTap); // so that what it was brought to has noticed it
        _pointers.Lift(_holds);
    }

    /// <summary>Called before each frame: the palm is put down, lifted and put down again, and never lies quite still.</summary>
    /// <param name="isThere">Nobody rests a hand where nothing is played.</param>
    public void Rest(bool isThere)
    {
        if (_lies == null) return;
        CheckTaps();
        if (isThere ? Clock.RealNow >= _next : _isDown)
        {
            Vector2[] places = [.. _palm.Select(place => _lies(place) / new Vector2(1280, 720) * Screen.Size)];
            if (!_isDown && Array.Exists(places, IsOnTheMove)) return;
            _isDown = isThere && !_isDown;
            _next = Clock.RealNow + (_isDown ? Rests : IsLifted);
            for (var i = 0; i < _palm.Length; i++)
                if (_isDown) _pointers.Press(Resting + i, _rests[i] = places[i]);
                else _pointers.Lift(Resting + i);
        }
        else if (_isDown && Clock.Frame % 7 == 0)
        {
            var finger = (int)(Clock.Frame / 7 % _palm.Length);
            _pointers.Move(Resting + finger, _rests[finger] + new Vector2(Clock.Frame % 3, Clock.Frame % 2) * Screen.Scale);
        }
    }

    /// <summary>Whether something is there that is caught by a press: nobody lays a hand on that while it passes.</summary>
    static bool IsOnTheMove(Vector2 place) =>
        PointerInput.HitsAt(place).Exists(hit => hit.Object?.GetAbove<Clickable>() is { _answersToPress: true });

    /// <summary>Checks that nothing takes a finger that rests for one that taps.</summary>
    void CheckTaps()
    {
        const float Same = 0.05f;
        if (Clickable.LastClicked is { } thing
            && Array.Exists(_rests, place => Vector2.Distance(place, Clickable.LastClickedScreenLocation) < Same))
            Log.Warning($"{AutomationManager.HandFault}a finger that rests taps '{thing.Path}'.");
    }
}
