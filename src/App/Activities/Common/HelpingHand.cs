using NV.Input;

namespace NV.Activities;

/// <summary>
/// Shows how something is dragged: after the first instruction, and to whoever does nothing for a while. It is gone as soon as the student
/// touches anything.
/// </summary>
public class HelpingHand : Component
{
    const float Way = 1.1f, Pause = 0.4f;

    internal SceneObject _look = null!;

    Routine? _showing;
    SceneObject? _from, _to;
    Vector3 _start;

    /// <summary>
    /// Shows the way after the instruction, until the student has seen it once. If the student touches something first, it is shown again
    /// next time.
    /// </summary>
    public void ShowOnce(SceneObject from, SceneObject to)
    {
        (_from, _to, _start) = (from, to, from.Position);
        _showing ??= Start(ShowAfterVoice(from, to));
    }

    /// <summary>Shows how a thing is dragged towards the places, but ends between them, so that it gives no answer away.</summary>
    /// <param name="way">Comes to where the hand ends.</param>
    public void ShowTowards(IEnumerable<SceneObject> places, SceneObject thing, SceneObject way)
    {
        const float Part = 0.6f;
        var present = places.Where(place => place.IsActive).Select(place => place.Position).DefaultIfEmpty().ToList();
        way.Position = Vector3.Lerp(thing.Position, present.Aggregate((sum, place) => sum + place) / present.Count, Part);
        ShowOnce(thing, way);
    }

    /// <summary>
    /// Waits until nobody has spoken for a moment. A shorter pause may only be a gap between two parts of an instruction.
    /// </summary>
    public static IEnumerator<Wait> WaitForQuiet()
    {
        for (var quiet = 0f; quiet < Pause;)
        {
            yield return Wait.Frame;
            quiet = AudioManager.Instance is { } audio && audio.IsAudioPlayingInChannel(AudioChannel.Instruction) ? 0 : quiet + Clock.Delta;
        }
    }

    public Routine Show(SceneObject from, SceneObject to) => _showing = Start(Move(from, to));

    /// <summary>Shows the way whenever nobody has touched anything for a while, until it is told to stop.</summary>
    public void Repeat(SceneObject from, SceneObject to)
    {
        Stop();
        _showing = Start(ShowAgain(from, to));
    }

    protected override void SwitchedOn()
    {
        if (GlobalEventManager.Instance.Live is not { } hub) return;
        hub.ActivityComplete += OnActivityComplete;
        hub.OnTimeout += OnTimeout;
    }

    protected override void SwitchedOff()
    {
        if (GlobalEventManager.Instance.Live is not { } hub) return;
        hub.ActivityComplete -= OnActivityComplete;
        hub.OnTimeout -= OnTimeout;
    }

    /// <summary>Ends the help: once the activity is complete, nothing has to be dragged any more.</summary>
    void OnActivityComplete(object? sender, EventArgs e)
    {
        _from = null;
        Stop();
    }

    void OnTimeout(object? sender, EventArgs e)
    {
        if (_from is { IsDestroyed: false, IsActiveInScene: true } from && !IsDone(from)) _showing = Start(ShowAfterVoice(from, _to!));
    }

    /// <summary>Whether the thing has left its place: then somebody has dragged it already.</summary>
    bool IsDone(SceneObject thing)
    {
        const float Near = 1;
        return thing.Get<DragTile>()?.IsPlaced ?? Vector3.Distance(thing.Position, _start) > Near;
    }

    public void Stop()
    {
        _showing?.Stop();
        _look.IsActive = false;
    }

    IEnumerator<Wait> ShowAgain(SceneObject from, SceneObject to)
    {
        const float Rest = 2.5f;
        while (true)
        {
            foreach (var wait in WaitForQuiet()) yield return wait;
            foreach (var wait in Move(from, to)) yield return wait;
            for (var left = Rest; left > 0; left -= Clock.Delta)
            {
                if (Pointer.IsHeld) left = Rest;
                yield return Wait.Frame;
            }
        }
    }

    IEnumerator<Wait> Move(SceneObject from, SceneObject to)
    {
        _look.IsActive = true;
        Object.Position = from.Position with { Z = Object.Position.Z };
        yield return Wait.Seconds(Pause);
        Tween.Move(Object, to.Position with { Z = Object.Position.Z }, Way);
        for (var left = Way + Pause; left > 0 && !Pointer.WentDown; left -= Clock.Delta) yield return Wait.Frame;
        _look.IsActive = false;
    }

    IEnumerator<Wait> ShowAfterVoice(SceneObject from, SceneObject to)
    {
        for (var quiet = Start(WaitForQuiet()); !quiet.IsDone;)
        {
            if (Pointer.WentDown)
            {
                _showing = null;
                yield break;
            }
            yield return Wait.Frame;
        }
        yield return Show(from, to);
    }
}
