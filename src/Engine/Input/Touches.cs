namespace NV.Engine;

public enum TouchPhase { Began, Moved, Still }

/// <param name="Position">Pixels from the bottom left.</param>
public readonly record struct Touch(int Id, Vector2 Position, TouchPhase Phase);

/// <summary>The fingers on the screen, in the order in which they came. Even the shortest tap is listed for one frame.</summary>
public static class Touches
{
    sealed class Finger(int id)
    {
        public readonly PointerTrack Track = new(id);
        public TouchPhase Phase;
        public bool IsLifted;
    }

    static readonly PerRun<List<Finger>> _fingers = new(() => []);

    public static int Count => _fingers.Value.Count;

    public static Touch At(int index)
    {
        var finger = _fingers.Value[index];
        return new(finger.Track.Id, finger.Track.Position, finger.Phase);
    }

    internal static bool HaveBegun => _fingers.Value.Exists(static finger => finger.Phase == TouchPhase.Began);
    internal static bool AreActing => _fingers.Value.Exists(static finger => finger.Track.IsActing);

    /// <summary>
    /// Takes the other fingers on the screen for a hand that rests, while somebody taps or drags with one. Those that came well after it
    /// still count: it may itself have been a hand that rolls.
    /// </summary>
    internal static void LetRest(PointerEvent except)
    {
        foreach (var finger in _fingers.Value)
            if (finger.Track.Event is var other && other != except && other.PressedAt - except.PressedAt <= PointerEvent.QuickTap)
                other.IsResting = true;
    }

    internal static void BeginFrame()
    {
        var fingers = _fingers.Value;
        fingers.RemoveAll(static finger => finger.IsLifted);
        foreach (var finger in fingers) finger.Phase = TouchPhase.Still;
    }

    internal static void Press(int id, Vector2 place)
    {
        Lift(id, static track => track.Lose()); // one whose end was never reported
        var finger = new Finger(id);
        _fingers.Value.Add(finger);
        PointerInput.Place = place;
        finger.Track.Press(place);
    }

    internal static void Move(int id, Vector2 place)
    {
        if (Find(id) is not { } finger) return;
        if (finger.Phase == TouchPhase.Still) finger.Phase = TouchPhase.Moved;
        if (ReferenceEquals(finger, _fingers.Value[^1])) PointerInput.Place = place;
        finger.Track.Move(place);
    }

    internal static void Release(int id, Vector2 place) => Lift(id, track =>
    {
        track.Release(place);
        track.Leave();
    });

    internal static void Lose(int id) => Lift(id, static track => track.Lose());

    /// <summary>Lets go of all fingers, since nobody may tell when they are lifted.</summary>
    internal static void LoseAll()
    {
        foreach (var finger in _fingers.Value.ToArray()) Lose(finger.Track.Id);
    }

    static void Lift(int id, Action<PointerTrack> end)
    {
        if (Find(id) is not { } finger) return;
        end(finger.Track);
        finger.IsLifted = true;
        if (finger.Phase != TouchPhase.Began) _fingers.Value.Remove(finger);
    }

    static Finger? Find(int id)
    {
        foreach (var finger in _fingers.Value)
            if (finger.Track.Id == id && !finger.IsLifted) return finger;
        return null;
    }
}
