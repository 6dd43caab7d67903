using System.Numerics;
using NV.Common;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Input;
using NV.Managers;
using NVEAutomation;

namespace NV.Player;

/// <summary>
/// A child who doesn't wait to be asked: gives right answers at any moment, taps words and loudspeakers while the voice speaks, taps
/// everywhere and everything twice, drags things off the window, presses keys, uses two fingers, changes the size of the window, pauses,
/// dawdles and leaves, on a machine that hangs now and then. It reaches the application like a real pointer and keyboard.
/// </summary>
sealed class Monkey
{
    const float Beyond = 0.2f; // the part of the screen around it that drags may reach
    static readonly Key[] _keys = [Key.Return, Key.Space, Key.Tab, Key.Escape, Key.LeftArrow, Key.RightArrow, Key.Backspace, Key.A, Key.E,
        Key.N, Key.Alpha1, Key.F2, Key.F6];

    static readonly (int, int)[] _windows = [(1280, 720), (1024, 768), (1680, 720), (720, 1280), (320, 240), (1920, 1080)];

    readonly PlayedStudent _student;
    readonly Random _random;
    readonly (int Weight, Action Do)[] _habits;

    public Monkey(PlayedStudent student, int seed)
    {
        (_student, _random) = (student, new(seed));
        _habits = [(60, AnswerRight), (15, Interrupt), (10, TapNext), (20, TapAnywhere), (30, TapSomething), (20, TapTwice),
            (10, TapTwoAtOnce), (15, Drag), (8, PressKey), (4, UseTwoFingers), (3, Hang), (2, Resize), (2, LookAway), (1, Dawdle)];
    }

    /// <summary>Goes on until the time is over or the activity has been left. No answer given may be forgotten meanwhile.</summary>
    public void Play(double seconds)
    {
        var (answers, skills) = (0, new List<string>());
        for (var end = Clock.RealNow + seconds; Clock.RealNow < end && _student.IsThere;)
        {
            Choose()();
            Wait(_random.NextDouble() * 0.6);
            _student.CheckProblems();
            var now = Answers.Instance.TotalAnswers;
            if (now < answers && _student.IsThere && skills.Except(Answers.Instance.SkillsScoredTo).Any()) // a game may sum up its turns
                throw _student.Stuck($"Of {answers} answers {answers - now} are forgotten");
            (answers, skills) = (now, Answers.Instance.SkillsScoredTo);
        }
    }

    /// <summary>Lets go of everything, and closes what it has opened.</summary>
    public void Stop()
    {
        PointerInput.ReportFocusLost();
        Wait(1); // its last tap may open the pause
        TimerManager.Instance!.RestartTimeoutTimer(false); // else it may be asked in the next moment whether it is still there
        for (var tries = 0; tries < 10 && StandsStill; tries++)
        {
            Press(Key.Escape);
            Wait(1);
        }
        if (StandsStill) throw _student.Stuck("The pause has no end");
        if (_student.HasLeft) Wait(3); // from home it may also have gone on to the sign-in
    }

    /// <summary>Whether time stands still: a pause may hide below other things that are open.</summary>
    static bool StandsStill => Clock.Scale == 0;

    Action Choose()
    {
        var left = _random.Next(_habits.Sum(habit => habit.Weight));
        return _habits.First(habit => (left -= habit.Weight) < 0).Do;
    }

    /// <summary>Gives a right answer, whether or not anybody waits for it.</summary>
    void AnswerRight()
    {
        List<Action> answers =
        [
            .. Things<Clickable>().Where(thing => CorrectAnswer.IsRight(thing.Object)).Select(Taps),
            .. PlayedStudent.Player.PointsOf(AutomationManager.ClickType.Correct).Select(place => TapsAt(new(place, 0))),
            .. Things<SmartText>().SelectMany(text => text.RightPlaces).Select(TapsAt),
            .. Things<IAutomatable>().Where(thing => thing is not SmartText).Select(thing => thing.Moves(true)?.FirstOrDefault())
                .OfType<HandMove>().Where(move => move.Thing != null).Select(Does),
        ];
        List<DropZone> zones = Things<DropZone>();
        if (zones.Count > 0) answers.AddRange(Things<Dragable>().Select(thing => (Action)(() => Drag(SyntheticPointer.PlaceOf(thing.Object),
            SyntheticPointer.PlaceOf(AutomationManager.PlaceToDrop(AutomationManager.ChooseZone(zones, thing.Object, isRight: true)))))));
        if (answers.Count == 0) return;
        var answer = answers[_random.Next(answers.Count)];
        answer();
        if (_random.Next(4) == 0) answer();
    }

    Action Taps(Component thing) => () => Click(SyntheticPointer.PlaceOf(thing.Object));
    Action TapsAt(Vector3 place) => () => Click(SyntheticPointer.PlaceOf(place));

    Action Does(HandMove move) => () =>
    {
        var from = move.At is { } place ? SyntheticPointer.PlaceOf(place) : SyntheticPointer.PlaceOf(move.Thing);
        if (move.Place is { } to) Drag(from, SyntheticPointer.PlaceOf(to));
        else Click(from);
        if (move.Text == "") return;
        PointerInput.ReportText(move.Text.TrimEnd('\n'));
        if (move.Text.EndsWith('\n')) Press(Key.Return);
    };

    /// <summary>Taps a word or a loudspeaker while the voice says something else.</summary>
    void Interrupt()
    {
        _student.Stepped.PlayUntil(() => AudioManager.IsListenedTo, 3);
        List<Action> speakers =
        [
            .. Things<Clickable>().Where(thing => thing.Object.Name == "speaker" || thing.Get<PlayAudioOnClick>() != null).Select(Taps),
            Taps(NavBarManager.Instance!.NavbarReplayInstructionButton),
        ], words = [.. Things<SmartText>().SelectMany(text => text.TextComponent.Layout.Words.Select(word =>
            TapsAt(text.CenterOfCharacter(text.TextComponent.Layout.Characters[word.First]))))];
        var sounds = words.Count > 0 && _random.Next(2) == 0 ? words : speakers;
        sounds[_random.Next(sounds.Count)]();
    }

    void TapNext() => Taps(NavBarManager.Instance!.NavbarNextButton)();

    /// <summary>All things of a type in the activity itself.</summary>
    static List<T> Things<T>() where T : class =>
        Scenes.FindAll<T>().FindAll(thing => ((Component)(object)thing).Object.Scene == Scenes.Active);

    void TapAnywhere() => Tap(Anywhere(0));

    void TapSomething() => Tap(Something());

    void Drag() => Drag(_random.Next(4) == 0 ? Anywhere(0) : Something(), _random.Next(2) == 0 ? Something() : Anywhere(Beyond));

    void Drag(Vector2 from, Vector2 to)
    {
        PointerInput.ReportButton(PointerEvent.Mouse, isDown: true, from);
        for (var (step, steps) = (1, _random.Next(2, 30)); step <= steps; step++)
        {
            _student.Stepped.Frame();
            PointerInput.ReportMove(Vector2.Lerp(from, to, step / (float)steps));
        }
        if (!IsOnScreen(to) && _random.Next(2) == 0) PointerInput.ReportLeft();
        else PointerInput.ReportButton(PointerEvent.Mouse, isDown: false, to);
    }

    void TapTwice()
    {
        var place = Something();
        Click(place);
        if (_random.Next(2) == 0) _student.Stepped.Frame();
        Click(place);
    }

    /// <summary>Taps two things in the same frame, with mouse and keys.</summary>
    void TapTwoAtOnce()
    {
        if (_random.Next(3) == 0) Press(Key.Return);
        Click(Something());
        Click(Something());
        if (_random.Next(3) == 0) Press(Key.Return);
    }

    /// <summary>Lets frames take long, as if the machine were busy with other things.</summary>
    void Hang()
    {
        for (var frames = _random.Next(1, 12); frames > 0; frames--)
        {
            _student.Stepped.Frame(seconds: 0.3);
            if (_random.Next(3) == 0) Click(Something());
        }
    }

    void Resize()
    {
        var (width, height) = _windows[_random.Next(_windows.Length)];
        Screen.Resize(width, height);
    }

    static void Click(Vector2 place)
    {
        PointerInput.ReportButton(PointerEvent.Mouse, isDown: true, place);
        PointerInput.ReportButton(PointerEvent.Mouse, isDown: false, place);
    }

    void PressKey() => Press(_keys[_random.Next(_keys.Length)]);

    void UseTwoFingers()
    {
        PointerInput.ReportFingerDown(0, Something());
        PointerInput.ReportFingerDown(1, Something());
        for (var step = 0; step < 10; step++)
        {
            _student.Stepped.Frame();
            PointerInput.ReportFingerMove(step % 2, Anywhere(0));
        }
        PointerInput.ReportFingerUp(0, Something());
        if (_random.Next(2) == 0) PointerInput.ReportFingerLost(1);
        else PointerInput.ReportFingerUp(1, Anywhere(0));
    }

    /// <summary>Lets another window come in front.</summary>
    void LookAway()
    {
        PointerInput.ReportButton(PointerEvent.Mouse, isDown: true, Something());
        _student.Stepped.Frame();
        PointerInput.ReportFocusLost();
    }

    void Dawdle() => Wait(_random.Next(5, 90));

    void Tap(Vector2 place)
    {
        PointerInput.ReportButton(PointerEvent.Mouse, isDown: true, place);
        Wait(_random.NextDouble() * 0.2);
        PointerInput.ReportButton(PointerEvent.Mouse, isDown: false, place);
    }

    void Press(Key key)
    {
        PointerInput.ReportKey(key, isDown: true);
        if (key is >= Key.A and <= Key.Z) PointerInput.ReportText(key.ToString().ToLowerInvariant());
        PointerInput.ReportKey(key, isDown: false);
    }

    void Wait(double seconds)
    {
        _student.Stepped.Play(seconds);
        Run.Current.WantsToQuit = false; // it has closed the window, and opens it again
    }

    /// <summary>A place where something can be touched, mostly in the activity itself.</summary>
    Vector2 Something()
    {
        var things = Scenes.FindAll<IPointerHandler>().ConvertAll(thing => ((Component)thing).Object);
        if (_random.Next(3) > 0) things.RemoveAll(thing => thing.Scene != Scenes.Active || thing.Get<Clickable>() is { Enabled: false });
        return things.Count == 0 ? Anywhere(0) : SyntheticPointer.PlaceOf(things[_random.Next(things.Count)]);
    }

    Vector2 Anywhere(float beyond) => new Vector2(Between(-beyond, 1 + beyond), Between(-beyond, 1 + beyond)) * Screen.Size;

    float Between(float from, float to) => from + (to - from) * _random.NextSingle();

    static bool IsOnScreen(Vector2 place) => place is { X: >= 0, Y: >= 0 } && place.X < Screen.Width && place.Y < Screen.Height;
}
