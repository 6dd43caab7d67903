using NV.Input;

namespace NV.Activities.Velosilabas;

/// <summary>Lets things with syllables drift across the sky, one after the other, until all of a question have passed.</summary>
public class Flight : Component
{
    /// <summary>How many seconds lie between two fliers, how many units they fly in one, and where nothing can be seen of them.</summary>
    const float Step = 1.15f, Speed = 1.7f, Outside = 8;

    /// <summary>How long one that was caught is seen; one that was wrongly tapped stops while it shakes.</summary>
    const float LeaveTime = 1.6f, ShakeTime = 0.32f;

    static readonly float[] _heights = [0.6f, -1.1f, -0.3f];

    /// <summary>Where the first ones of a question are at once, so that nobody waits before an empty sky.</summary>
    static readonly float[] _first = [1.6f, 3.7f, 5.9f];

    internal ChoiceCard[] _fliers = [];
    internal Velosilabas _script = null!;
    internal string _skill = "";

    readonly HashSet<ChoiceCard> _caught = [];
    int _launched, _right, _wrong;

    /// <summary>
    /// How the present question went, for its coin and its score: wrong ones count, however many right ones were too fast for the child.
    /// Whoever has caught none doesn't know the syllable.
    /// </summary>
    public int Misses => _right == 0 ? Math.Max(2, _wrong) : _wrong;

    public bool IsKnown => Misses == 0;

    /// <summary>Sets the syllable's sound, which no caption writes before it flies by.</summary>
    public void SetSound(AudioClip? clip) => SubtitleManager.Instance.Live?.Unwritten = [clip];

    /// <summary>Sends the syllables out. The script tells the machine when all are gone.</summary>
    public void Begin()
    {
        _launched = _right = _wrong = 0;
        Start(Launch());
    }

    /// <summary>Takes a syllable that was tapped: it rises if it is right, and shakes if not.</summary>
    public void Take(SceneObject? tapped)
    {
        if (tapped.Live?.Get<ChoiceCard>() is not { } flier) return;
        flier.IsOpen = false;
        flier.Start(Say(flier));
        if (flier.Number > 0)
        {
            _wrong++;
            Tweens.Grab(flier.Object); // it shakes where it is, not where it flies
            flier.ShowWrong();
        }
        else
        {
            _right++;
            _caught.Add(flier);
            flier.ShowRight();
            Tween.MoveLocal(flier.Object, Axis.X, flier.Object.LocalPosition.X - 0.6f, LeaveTime);
        }
    }

    /// <summary>Says a syllable. After a wrong one, that which was asked for is heard again, unless the next is tapped by then.</summary>
    IEnumerator<Wait> Say(ChoiceCard flier)
    {
        yield return flier.Start(flier.Say());
        if (flier.Number > 0 && !AudioManager.IsListenedTo) yield return Start(SpokenText.Say(_script.CorrectSyllable));
    }

    IEnumerator<Wait> Launch()
    {
        while (true)
        {
            while (_fliers.All(flier => flier.Object.IsActive) || (_script.FliersLeft == 0 && _fliers.Any(flier => flier.Object.IsActive)))
                yield return Wait.Frame;
            var free = Array.Find(_fliers, flier => !flier.Object.IsActive)!;
            free.Object.LocalPosition = free.Object.LocalPosition with { X = Outside };
            free.Object.IsActive = true;
            _script.SetupFlier(free.Object);
            if (!free.Object.IsActive) yield break;
            free.Start(Fly(free, _launched < _first.Length ? _first[_launched] : Outside, _heights[_launched % _heights.Length]));
            if (++_launched >= _first.Length) yield return Wait.Seconds(Step);
        }
    }

    IEnumerator<Wait> Fly(ChoiceCard flier, float from, float height)
    {
        yield return flier.Start(flier.Prepare(flier.Word, CorrectAnswer.IsRight(flier.Object) ? 0 : 1, _skill));
        flier.Object.LocalPosition = new(from, height, flier.Object.LocalPosition.Z);
        Tween.Scale(flier.Object, 1, ChoiceBoard.DealTime);
        while (flier.Object.LocalPosition.X > -Outside && !_caught.Contains(flier))
        {
            var way = flier.Object.LocalPosition.X + Outside;
            yield return Tween.MoveLocal(flier.Object, Axis.X, -Outside, way / Speed).Ease(Ease.Linear);
            if (flier.Object.LocalPosition.X > -Outside && !_caught.Contains(flier)) yield return Wait.Seconds(ShakeTime);
        }
        if (_caught.Remove(flier)) yield return Wait.Seconds(LeaveTime);
        flier.Object.IsActive = false;
    }
}
