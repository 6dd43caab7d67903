namespace NV.Activities;

/// <summary>Bugs around a landmark, which fades while they are there.</summary>
public class TimeBugs : Component
{
    const float Faintest = 0.3f, ComingTime = 0.3f, Delay = 0.08f, LeavingTime = 0.7f, InJar = 0.6f;

    /// <summary>How large landmarks are shown, of how they are drawn, and the room in the dome.</summary>
    const float LandmarkSize = 0.7f, DomeWidth = 2.8f;

    internal SceneObject[] _bugs = [];

    /// <summary>The jar in which bugs are kept once they are caught.</summary>
    internal SceneObject _jar = null!;

    /// <summary>The bright dome that is seen once all bugs are caught.</summary>
    internal Sprite _bright = null!;

    /// <summary>The parts of the landmark.</summary>
    internal Sprite[] _landmark = [];

    int _count, _there, _left, _answered;

    /// <summary>Where a landmark stands in the dome: one is too far aside for it, another too high.</summary>
    public Vector3 InDome(Vector3 place) => place with { X = place.X > 1 ? -0.32f : place.X, Y = Math.Min(place.Y, -0.08f) };

    /// <summary>Shows the landmark, as large as its dome allows.</summary>
    public IEnumerator<Wait> ShowLandmark()
    {
        var size = Math.Min(LandmarkSize, DomeWidth / Math.Max(1, _landmark[0].Size.X));
        yield return Tween.Scale(_landmark[0].Object.Parent!, size, 0.5f);
    }

    /// <summary>Lets a bug come for each question, as far as there is room.</summary>
    public IEnumerator<Wait> Come(int count)
    {
        (_count, _there, _left, _answered) = (count, Math.Min(count, _bugs.Length), Math.Min(count, _bugs.Length), 0);
        Fade(1);
        foreach (var bug in _bugs.Take(_there))
        {
            bug.IsActive = true;
            bug.LocalScale = new(0, 0, 1);
            Tween.Scale(bug, 1, ComingTime);
            yield return Wait.Seconds(Delay);
        }
        yield return Wait.Seconds(ComingTime);
    }

    /// <summary>Lets the bugs laugh: they are glad of a wrong answer.</summary>
    public void Laugh()
    {
        const float Hop = 0.14f, Tilt = 20, Time = 0.12f;
        foreach (var (i, bug) in _bugs.Take(_left).Index())
        {
            bug.Jump(Hop);
            var side = i % 2 == 0 ? Tilt : -Tilt;
            _ = new Sequence
            {
                Tween.Spin(bug, side, Time), Tween.Spin(bug, -2 * side, 2 * Time), Tween.Spin(bug, 2 * side, 2 * Time),
                Tween.Spin(bug, -side, Time),
            };
        }
    }

    /// <summary>
    /// Lets a bug turn over and fall into the jar; the landmark gets stronger. Where there are more questions than bugs, some answers catch
    /// none.
    /// </summary>
    public IEnumerator<Wait> Leave()
    {
        _answered++;
        Fade(LeavingTime);
        if (_left <= _there - _there * _answered / _count) yield break;
        var bug = _bugs[--_left];
        Tween.Spin(bug, 540, LeavingTime);
        Tween.Scale(bug, InJar, LeavingTime);
        var place = new Vector3((_left % 3 - 1) * 0.32f, _left / 3 * 0.34f - 0.3f, 0);
        yield return Tween.Move(bug, _jar.Position with { Z = bug.Position.Z } + place, LeavingTime);
    }

    /// <summary>Lets the last bugs vanish, and the landmark jump for joy in its bright dome.</summary>
    public void Cheer()
    {
        foreach (var bug in _bugs.Take(_left)) Tween.Scale(bug, 0, LeavingTime); // nobody could ask for these
        _landmark[0].Object.Parent!.Jump(0.3f);
        Tween.Fade(_bright, 1, 0.5f);
    }

    void Fade(float seconds)
    {
        foreach (var part in _landmark) Tween.Fade(part, float.Lerp(1, Faintest, 1 - (float)_answered / Math.Max(1, _count)), seconds);
    }
}
