using System.Numerics;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

/// <summary>The drawn keyboard and the real one, and the stars that the bar asks for.</summary>
public sealed class DrawnKeyboardTests : IDisposable
{
    readonly AppFixture _app = new();

    public DrawnKeyboardTests()
    {
        foreach (var name in (string[])["One", "RewardScreen"]) _app.AddActivity(name);
        _app.GoTo("One");
        _app.Stepped.Frame();
    }

    static KeyboardManager Keyboard => NavBarManager.Instance!.KeyboardManager;

    public void Dispose() => _app.Dispose();

    StateMachine Enter(params MachineAction[] actions)
    {
        var machine = new StateMachine("Test") { States = [new("State") { actions, On("Leave", "Left"), Then("Done") }, new("Left"),
            new("Done")] };
        Scenes.Active.Add(new SceneObject("Machine") { machine });
        _app.Stepped.Frame();
        return machine;
    }

    static Transition On(string name, string state) => Flow.On(name, state);
    static Transition Then(string state) => Flow.Then(state);

    [Fact]
    public void A_word_is_typed_on_the_drawn_keyboard_as_on_the_real_one()
    {
        var label = new Label();
        var helper = new InputFieldHelper { _inputField = new(label) };
        Scenes.Active.Add(new SceneObject("field") { new Canvas(), new Rectangle(300, 50), helper._inputField, helper,
            new SceneObject("text") { new Rectangle(300, 50), label } });
        _app.Stepped.Frame();
        Focus.Set(helper.Object);
        Keyboard.OpenKeyboardModule(null);
        _app.Stepped.Play(1.2);
        for (var taps = 0; taps < 2; taps++) // which bring the keys, and take them away
        {
            SyntheticPointer.Click(Keyboard.KeyboardButton.Object);
            _app.Stepped.Play(1.2);
            PointerInput.ReportText("x");
            _app.Stepped.Frame();
        }
        Assert.Equal("xx", helper.Text);
        helper.Text = "";
        Keyboard.DisplayKeyboard(KeyboardManager.KeyboardType.Spanish, null);
        _app.Stepped.Play(1.2);
        Tap("á");
        foreach (var (finger, letter) in "rbol".Index()) // each is let go after the next one is pressed
        {
            PointerInput.ReportFingerDown(finger, SyntheticPointer.PlaceOf(Key(letter.ToString())!.Object));
            if (finger > 0) PointerInput.ReportFingerUp(finger - 1, SyntheticPointer.PlaceOf(Key("rbol"[finger - 1].ToString())!.Object));
            _app.Stepped.Play(0.05);
        }
        PointerInput.ReportFingerUp(3, default);
        _app.Stepped.Frame();
        var (left, right) = (SyntheticPointer.PlaceOf(Key("r")!.Object), SyntheticPointer.PlaceOf(Key("t")!.Object));
        foreach (var place in new[] { Vector2.Lerp(left, right, 0.4f), Vector2.Lerp(left, right, 0.6f) }) // both near their common edge
        {
            PointerInput.ReportFingerDown(0, place);
            _app.Stepped.Play(0.1);
            PointerInput.ReportFingerUp(0, place);
            _app.Stepped.Play(0.1);
        }
        Tap("Space");
        SyntheticPointer.Click(Keyboard.SpanishKeyboard.GetAllBelow<Clickable>().Find(key => key.Object.Name == "Caps")!.Object);
        Tap("Ñ");
        Tap("a"); // there are only capital letters now
        Tap("Backspace");
        PointerInput.ReportText("ñ");
        _app.Stepped.Frame();
        Assert.Equal("árbolrt ñ", helper.Text);
        foreach (var key in (string[])["Signs", "¿", "7", "»", "Signs", "Q"])
            SyntheticPointer.Click(Keyboard.SpanishKeyboard.GetAllBelow<Clickable>().Find(found => found.Object.Name == key)!.Object);
        Assert.Equal("árbolrt ñ¿7»Q", helper.Text);

        void Tap(string key)
        {
            if (Key(key) is { } found) SyntheticPointer.Click(found.Object);
        }
        static Clickable? Key(string name) => Keyboard.SpanishClickables.Find(key => key.Object.Name == name);
    }

    [Fact]
    public void A_keyboard_that_is_called_while_it_leaves_comes_back()
    {
        Keyboard.OpenKeyboardModule(() => Keyboard.DisplayKeyboard(KeyboardManager.KeyboardType.English, null));
        _app.Stepped.Play(1.2);
        Keyboard.ResetToDefaultState();
        _app.Stepped.Play(0.3); // it still slides in
        var calls = 0;
        Keyboard.OpenKeyboardModule(() => calls++);
        Keyboard.DisplayKeyboard(KeyboardManager.KeyboardType.Spanish, () => calls++);
        _app.Stepped.Play(1.2);
        Assert.Equal((2, true, true, true, false), (calls, Keyboard.KeyboardOpen, Keyboard.KeyboardModule.IsActive,
            Keyboard.SpanishKeyboard.IsActive, Keyboard.EnglishKeyboard.IsActive));
        Keyboard.ResetToDefaultState();
        _app.Stepped.Play(0.3); // it still slides in
        Keyboard.OpenKeyboardModule(null);
        Keyboard.ResetToDefaultState(); // while it comes
        _app.Stepped.Play(1.2);
        Assert.Equal((false, false), (Keyboard.KeyboardOpen, Keyboard.KeyboardModule.IsActive));
    }

    [Fact]
    public void Machines_want_capitals_and_take_the_stars_away()
    {
        var rating = NavBarManager.Instance!.StudentRatingManager;
        for (var visit = 0; visit < 2; visit++)
        {
            var machine = Enter(new OpenStudentRatingModule(), new DisplayKeyboard { KeyboardType = KeyboardManager.KeyboardType.English });
            _app.Stepped.Play(1.2);
            Assert.Equal("Done", machine.ActiveStateName);
            var open = rating._studentRatingPanel.Rectangle!.AnchoredPosition.Y;
            Enter(new TurnCapsOnOrOff { activate = true });
            Assert.Contains(Keyboard.EnglishClickables, key => key.Object.Name == "Q");
            Enter(new TurnCapsOnOrOff());
            Assert.Contains(Keyboard.EnglishClickables, key => key.Object.Name == "q");
            machine = Enter(new CloseStudentRatingModule(), new HideKeyboard());
            Assert.Equal("State", machine.ActiveStateName);
            _app.Stepped.Play(1.2);
            Assert.Equal("Done", machine.ActiveStateName);
            Assert.NotEqual(open, rating._studentRatingPanel.Rectangle.AnchoredPosition.Y);
        }
        Assert.Equal("Done", Enter(new CloseStudentRatingModule()).ActiveStateName); // already
    }

    [Fact]
    public void Whoever_types_is_there()
    {
        var label = new Label();
        var helper = new InputFieldHelper { _inputField = new(label) };
        Scenes.Active.Add(new SceneObject("field") { new Canvas(), new Rectangle(300, 50), helper._inputField, helper,
            new SceneObject("text") { new Rectangle(300, 50), label } });
        _app.Stepped.Frame();
        var timers = TimerManager.Instance!;
        timers.CanTimeout = true;
        timers.StartTimeOutTimer(null);
        foreach (var isInField in (bool[])[true, true, false, false])
        {
            _app.Stepped.Play(10);
            Focus.Set(isInField ? helper.Object : null);
            if (isInField) PointerInput.ReportText("a");
            else PointerInput.ReportKey(Key.B, true);
            _app.Stepped.Frame();
            PointerInput.ReportKey(Key.B, false);
        }
        Assert.Equal(("aa", 0), (helper.Text, timers.NumberOfTimeouts));
        _app.Stepped.Play(20);
        Assert.Equal(1, timers.NumberOfTimeouts);
    }

    [Fact]
    public void What_a_keyboard_calls_back_may_bring_or_hide_it_again_and_nobody_waits_for_ever()
    {
        var calls = "";
        Keyboard.DisplayKeyboard(KeyboardManager.KeyboardType.English, () => calls += "a");
        Assert.False(Keyboard.EnglishKeyboard.Child("Top/Parts/BottomRow") is { IsActiveInScene: true });
        _app.Stepped.Play(0.3); // it still slides in
        Keyboard.HideKeyboard(() => Keyboard.DisplayKeyboard(KeyboardManager.KeyboardType.Spanish, () => calls += "c"));
        Keyboard.DisplayKeyboard(KeyboardManager.KeyboardType.Spanish, () => calls += "b");
        _app.Stepped.Play(1.2);
        Assert.Equal(("acb", true, false), (calls, Keyboard.SpanishKeyboard.IsActive, Keyboard.EnglishKeyboard.IsActive));
        _app.GoTo("RewardScreen");
        _app.Stepped.Play(1);
        Assert.False(Keyboard.KeyboardOpen || Keyboard.SpanishKeyboard.IsActive);
    }

    [Theory]
    [InlineData("a", true, false, "a")]
    [InlineData("Space", true, false, "Space")]
    [InlineData("Space", true, true, " ")]
    [InlineData("Return", true, false, null)]
    [InlineData("Return", true, true, "Return")]
    [InlineData("RightArrow", false, false, "RightArrow")]
    public void Keys_that_are_not_wanted_are_passed_over(string key, bool onlyLetters, bool permitsAll, string? stored)
    {
        Var<string> typed = new("-");
        var machine = Enter(new DesktopKeyPress { StoreValue = typed, AlphanumericInputOnly = onlyLetters, PermitSpace = permitsAll,
            PermitEnter = permitsAll });
        KeyboardInputManager.Instance!.SendKeyPressedEvent(key);
        _app.Stepped.Frame();
        Assert.Equal((stored ?? "-", stored == null ? "State" : "Done"), (typed.Value, machine.ActiveStateName));
    }

    [Fact]
    public void Arrows_have_letters_in_their_places_and_a_key_may_have_to_go_down_and_up()
    {
        var up = Enter(new NavigationKeyPress { DesiredDirection = ArrowDirections.Up });
        KeyboardInputManager.Instance!.SendKeyPressedEvent("d");
        Assert.Equal("State", up.ActiveStateName);
        KeyboardInputManager.Instance.SendKeyPressedEvent("W");
        _app.Stepped.Frame();
        Assert.Equal("Done", up.ActiveStateName);

        var pressed = Enter(new DesktopDefinedKeyPress { Character = "B", inputType = DesktopDefinedKeyPress.InputType.KEY_PRESSED });
        PointerInput.ReportKey(Key.B, true);
        _app.Stepped.Frame();
        Assert.Equal("State", pressed.ActiveStateName);
        PointerInput.ReportKey(Key.B, false);
        _app.Stepped.Play(0.05);
        Assert.Equal("Done", pressed.ActiveStateName);
    }

    [Fact]
    public void Every_third_activity_is_rated_before_the_way_goes_on()
    {
        TokenData.Instance = new() { access_token = "a" };
        var rating = NavBarManager.Instance!.StudentRatingManager;
        Assert.Equal([false, false, true, false, false, false, false, false, true],
            new[] { "A", "B", "C", "DecodableBooks", "decodablebooks", "DecodableBooks", "DecodableBooks", "DecodableBooks", "X" }
                .Select(activity => rating.ShouldRateThisTime(activity, false)));
        Assert.True(rating.ShouldRateThisTime("A", devMode: true));

        for (var i = 0; i < 2; i++) rating.ShouldRateThisTime("A", false);
        NavBarManager.Instance.PromptStudentRating(this, EventArgs.Empty);
        _app.Stepped.Play(1);
        Assert.Equal("One", _app.SceneNames);
        Assert.Equal([rating._studentRatingPanel.Get<ScreenVoice>()!.Greeting!], AudioManager.Instance!.TimeoutAudio!); // not the arrow
        var stars = rating._studentRatingPanel.Get<StarRating>()!;
        SyntheticPointer.Click(stars._done.Object); // not before there are stars
        var slide = SyntheticPointer.Drag(new([stars._stars[1].Object.Position, stars._stars[3].Object.Position]), 4);
        while (slide.MoveNext()) _app.Stepped.Frame();
        Assert.Equal("art/star art/star art/star art/star star-empty", string.Join(' ', stars._looks.Select(star => star.Picture!.Name)));
        _app.Stepped.Play(1);
        Assert.Equal([stars._goesOn.Greeting!], AudioManager.Instance!.TimeoutAudio!); // and no longer asked for stars
        Assert.Equal((false, true), (stars._asks.Get<AudioSource>()!.IsPlaying, stars._goesOn.Get<AudioSource>()!.IsPlaying));
        SyntheticPointer.Click(stars._done.Object);
        _app.WaitFor("RewardScreen");
        Assert.False(rating._studentRatingPanel.IsActive);

        for (var turn = 0; turn < 2; turn++) // whoever skips it at once is asked the next time, too
        {
            _app.GoTo("One", waits: false);
            _app.Hub.ChangeActivity(forceLoad: true);
            _app.WaitFor("One");
            _app.Stepped.Frame();
            for (var i = 0; i < 2; i++) rating.ShouldRateThisTime("A", false);
            NavBarManager.Instance.PromptStudentRating(this, EventArgs.Empty);
            _app.Stepped.Play(0.3); // it still slides in
            Assert.True(rating._studentRatingPanel.IsActive);
            SyntheticPointer.Click(rating._skipButton.Object);
            _app.WaitFor("RewardScreen");
            _app.Stepped.Play(1);
        }
    }
}
