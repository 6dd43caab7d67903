using NV.Input;

namespace NVEAutomation;

/// <summary>Plays at a child's speed, and knows when a child could do anything.</summary>
public partial class AutomationManager
{
    double _couldSince = -1, _idleSince;

    /// <summary>Whether anything is there that the student could do now, or is doing.</summary>
    internal bool CanAct { get; private set; }

    void PlayLikeAChild()
    {
        if (IsMovingHand)
        {
            (CanAct, _couldSince) = (true, -1);
            return;
        }
        if (_isDragging || _path.Count > 0)
        {
            CanAct = true;
            if (!Clickable.AnswersNobody) _ = _isDragging ? DragToZone() : DragAlong();
            return;
        }
        var (isAsked, next) = (IsAsked(), NavBarManager.Instance?.NavbarNextButton);
        if (isAsked) _idleSince = Clock.RealNow;
        // a text is handed in without anybody waiting for it
        var sends = !isAsked && Clock.RealNow - _idleSince > 0.5 && next is { IsWorking: true, Enabled: true };
        CanAct = isAsked || sends;
        if (!CanAct || (Options.Listens && AudioManager.Instance is { InstructionAndSingleSource.IsPlaying: true })) _couldSince = -1;
        else if (_couldSince < 0) _couldSince = Clock.RealNow;
        if (_couldSince < 0 || Clock.RealNow - _couldSince < Options.ThinkingTime) return;
        _framesSinceAction = int.MinValue;
        if (sends)
        {
            if (!ByHand(new HandMove(next!.Object))) next.Tap(SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(next.Object)));
            TakeAction(1);
        }
        else
            _ = (!Clickable.AnswersNobody && (Ask(_early) || ClickThing() || ClickPoint() || DragAlong() || DragToZone())) || TypeText()
                || (!Clickable.AnswersNobody && Ask(_late));
        if (_framesSinceAction == int.MinValue) return; // it found nothing after all
        _couldSince = -1;
    }

    /// <summary>Whether anybody waits for the student.</summary>
    bool IsAsked()
    {
        if (_texts.Count > 0) return true;
        if (Clickable.AnswersNobody) return false;
        var isPaused = GlobalEventManager.Instance is { IsPaused: true };
        return _early.Concat(_late).Any(static auto => auto.Live is Component { IsWorking: true } or not (null or Component))
            || (isPaused ? _clickablesWhenPaused : _clickables).Any(thing => thing.IsWorking && !_clickedClickables.Contains(thing)
                && thing.Get<CorrectAnswer>() is { } answer && (answer.IsOn || !isPaused))
            || _points[(int)ClickType.Progress].Count > 0 || _points[(int)ClickType.Correct].Except(_clickedPoints).Any()
            || _points[(int)ClickType.InCorrect].Except(_clickedPoints).Any()
            || _drags.Exists(static drag => drag is { From: null or { IsDestroyed: false }, To: null or { IsDestroyed: false } })
            || (_dropZones.Any(static zone => zone is { IsDestroyed: false, Object.IsActiveInScene: true })
                && Scenes.FindAll<Dragable>().Exists(static thing => thing.IsWorking && thing.Clickable.IsOn));
    }
}
