using NV.Effects;
using NV.Input;
using NV.Network.Cloud.Session;

namespace NVEAutomation;

/// <summary>
/// What the auto-player does, one thing at a time, and how long it waits between them. It reaches things by the same events as a pointer.
/// </summary>
public partial class AutomationManager
{
    const float ShortestFrame = 1 / 240f;

    readonly SessionData _sessionData = SessionData.Instance;
    int _framesToWait, _framesSinceAction;

    /// <summary>Called just before it answers, when everything looks as a student sees it before an answer.</summary>
    internal Action? Acting { get; set; }

    /// <summary>Does nothing for this many seconds, at least a tenth.</summary>
    public void ForceWaitFor(float seconds) =>
        Options.ForcedWait += (int)(Math.Max(seconds, 0.1f) / Math.Max(Clock.RealDelta, ShortestFrame));

    /// <summary>Waits as after an action, or for a part of that time.</summary>
    public void TakeAction(float rate) => (_framesToWait, _framesSinceAction) = ((int)(Options.WaitForFrames * rate), 0);

    protected override void Update()
    {
        UpdateMarkers();
        if (Options.ThinkingTime > 0)
        {
            PlayLikeAChild();
            return;
        }
        _framesToWait--;
        _framesSinceAction++;
        if (Options.ForcedWait >= 1) Options.ForcedWait--;
        else if (_framesToWait <= 0 && _framesSinceAction >= Options.FramesUntilAction && !IsStuck()) Act();
    }

    /// <summary>Tries its steps in order. The first one that finds something to do ends the turn.</summary>
    void Act()
    {
        FinishTweens();
        if (Acting != null && !_isDragging && _path.Count == 0 && IsAsked()) Acting();
        _ = CutTimers() || (!Clickable.AnswersNobody && (Ask(_early) || ClickThing() || ClickPoint() || DragAlong() || DragToZone()))
            || (!Options.SkipAudioLast && SkipAudio()) || EndTimeline() || TypeText() || (!Clickable.AnswersNobody && Ask(_late))
            || (Options.SkipAudioLast && SkipAudio()) || SkipItems();
    }

    /// <summary>Counts an action, for steps that end with it.</summary>
    bool Acted()
    {
        TakeAction(1);
        return true;
    }

    void FinishTweens()
    {
        if (!Options.SkipTweens || Tweens.FinishAll() is not (> 0 and var finished)) return;
        Log.Info($"Automation completed {finished} tweens.");
        TakeAction(0.5f);
    }

    bool CutTimers() => TimerManager.Instance is { } timers && timers.AutomationForceTimeout(Options.ForceTimersTo);

    bool Ask(HashSet<IAutomatable> pass)
    {
        pass.RemoveWhere(auto => auto.Live == null);
        if (pass.Count == 0) return false;
        var chosen = Nearest(pass).GetRandomObject();
        var isRight = UseCorrect;
        if (HasHands && chosen.Moves(isRight) is { } moves)
        {
            if (chosen is not IAutomatableInSteps) Remove(chosen, trackRemoval: true);
            return ByHand(moves);
        }
        Callbacks.Run(chosen.Automate, isRight);
        TakeAction(1);
        var goesOn = pass == _early && chosen is IAutomatableInSteps;
        if (!goesOn || chosen is IAutomatableInSteps { DoneAutomating: true }) Remove(chosen, trackRemoval: true);
        return !goesOn;
    }

    bool ClickThing()
    {
        if (!Options.ShouldClickThings || ChooseThing() is not { } chosen) return false;
        var parent = chosen.Object.Parent.Live;
        if (parent != null && _groups.TryGetValue(parent, out var group)) _clickedClickables.UnionWith([chosen, .. group]);
        else if (chosen.Get<CorrectAnswer>()!.AutomationClickOnce) _clickedClickables.Add(chosen);
        Log.Info("Auto-Clicking on: " + chosen.Object.Name);
        CheckKeys(chosen.Object);
        CheckHelp(chosen);
        var pointer = SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(chosen.Object));
        CreateNewPointVisualization(Flat(chosen.Get<BoxCollider>()?.Bounds.Center ?? chosen.Object.Position));
        if (!ByHand(new HandMove(chosen.Object))) chosen.Tap(pointer);
        return Acted();
    }

    /// <summary>Checks that keys reach a thing, and that it says what it is.</summary>
    static void CheckKeys(SceneObject target)
    {
        if (target.Get<CorrectAnswer>() is { AdvanceActivity: false } && target.Get<PlayAudioOnClick>() == null
            && ScreenReader.TextOf(target, ScreenReader.ContentLanguage) == "") Log.Warning($"Nothing says what '{target.Path}' is.");
        if (target.Get<Clickable>() is { Enabled: true, IsAwaited: true }
            && !target.GetAll<IFocusable>().Any(static focusable => focusable.CanFocus))
            Log.Warning($"Keys don't get to '{target.Path}'.");
    }

    /// <summary>Checks that help names the next step, for students who can't see what has lit up.</summary>
    static void CheckHelp(Clickable next)
    {
        if (next.Get<ScreenReaderElement>() is not { Look: not "" and var look }
            || GlobalEventManager.Instance?.RewardSceneNameCheck() != true) return;
        if (next == NavBarManager.Instance?.nextButton && next.Get<PulseScale>() is not { IsOn: true }) return; // it goes on by itself, too
        var help = string.Join(' ', AudioManager.Instance?.TimeoutAudio?.Select(SubtitleManager.CaptionOf) ?? []);
        if (!new[] { Language.English, Language.Spanish }.Any(language => help.Contains(ShellTexts.Show(look, language))))
            Log.Warning($"The {look} is the next step, and help only says '{help}'.");
    }

    Clickable? ChooseThing()
    {
        var isPaused = GlobalEventManager.Instance is { IsPaused: true };
        var things = (isPaused ? _clickablesWhenPaused : _clickables)
            .Where(thing => thing.IsWorking && !_clickedClickables.Contains(thing) && thing.Get<CorrectAnswer>() is { } answer
                && (answer.IsOn || !isPaused)).ToList();
        if (!Options.UseCenterButton && NavBarManager.Instance is { } bar) things.Remove(bar.nextButton);
        // An open dialog comes first: a child can't tap what it covers.
        if (Focus.Container is { } dialog && things.FindAll(thing => thing.Object.IsBelow(dialog)) is { Count: > 0 } open) things = open;
        if (things.Count == 0) return null;
        if (things.Find(thing => thing.Get<CorrectAnswer>()!.AdvanceActivity) is { } advancing) return advancing;
        var isRight = UseCorrect;
        var wanted = things.FindAll(thing => thing.Get<CorrectAnswer>()!.IsOn == isRight);
        if (wanted.Count == 0) return Options.UseStrictChoiceMode ? null : things.GetRandomObject();
        UpdateNumIncorrectAttempts(isRight);
        return Nearest(wanted).GetRandomObject();
    }

    bool ClickPoint()
    {
        if (ChoosePoint() is not { } point) return false;
        Log.Info($"{Clock.Frame}  Auto-Clicking point: {point}");
        _clickedPoints.Add(point);
        CreateNewPointVisualization(point);
        var pointer = PointerAt(point);
        if (PointerInput.HitsAt(pointer.Position).Select(hit => hit.Object!.GetAbove<IPointerClick>())
            .FirstOrDefault(target => target != null) is not { } target) return false;
        if (target is Component { Object: var touched })
        {
            CheckKeys(touched);
            if (ByHand(new HandMove(touched, At: new(point, 0)))) return Acted();
        }
        if (target is Clickable clickable) clickable.Tap(pointer);
        else target.PointerClick(pointer);
        return Acted();
    }

    Vector2? ChoosePoint()
    {
        HashSet<Vector2> progress = _points[(int)ClickType.Progress], right = _points[(int)ClickType.Correct],
            wrong = _points[(int)ClickType.InCorrect];
        if (progress.Count > 0)
        {
            var next = progress.GetRandomObject();
            progress.Remove(next);
            return next;
        }
        List<Vector2> rightLeft = [.. right.Except(_clickedPoints)], wrongLeft = [.. wrong.Except(_clickedPoints)];
        if (rightLeft.Count + wrongLeft.Count == 0) return null;
        var isRight = UseCorrect || (wrongLeft.Count == 0 && !Options.UseStrictChoiceMode);
        var left = isRight ? rightLeft : wrongLeft;
        if (left.Count == 0) return null;
        var point = left.GetRandomObject();
        right.Remove(point);
        wrong.Remove(point);
        UpdateNumIncorrectAttempts(isRight);
        return point;
    }

    bool SkipAudio()
    {
        if (!Options.SkipAudios || AudioManager.Instance is not { AudioPlaying: true } audio) return false;
        audio.Interupt();
        return Acted();
    }

    bool EndTimeline()
    {
        if (_timelines.FirstOrDefault() is not { } timeline || timeline.Live is not { IsPlaying: true }) return false;
        timeline.Time = timeline.Duration;
        Remove(timeline);
        return Acted();
    }

    bool TypeText()
    {
        if (_texts.Count == 0) return false;
        var text = _texts.GetRandomObject();
        _texts.Remove(text);
        var isRight = UseCorrect;
        UpdateNumIncorrectAttempts(isRight);
        if (!isRight) text = text == "a" ? "b" : "a";
        Log.Info("typing: " + text);
        if (!ByHand(new HandMove(Object, Text: text))) KeyboardInputManager.Instance?.SendKeyPressedEvent(text);
        return Acted();
    }

    bool SkipItems()
    {
        if (SkipableItems == 0) return false;
        GlobalEventManager.Instance?.Interupt();
        return Acted();
    }

    static PointerEvent PointerAt(Vector2 point) => SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(new Vector3(point, 0)));
}
