using System.Numerics;
using NV.Common;
using NV.Engine;
using NV.FSMActions.Accessibility;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public sealed class ScreenReaderTests : IDisposable
{
    /// <summary>Notes what is said, and speaks as long as the test wants.</summary>
    sealed class Voice : IReadingVoice
    {
        public readonly List<string> Said = [];
        public bool IsSpeaking { get; set; }
        public void Say(string text, Language language) => Said.Add(language == Language.Spanish ? $"es: {text}" : text);
        public void Say(AudioClip? clip) => Said.Add($"({clip?.Name})");
        public void Pause() { }
        public void Resume() { }
        public void Stop() => IsSpeaking = false;
    }

    readonly ActionFixture _test = new();
    readonly Voice _voice = new();

    public ScreenReaderTests()
    {
        (ScreenReader.IsOn, ScreenReader.Voice) = (true, _voice);
        var frame = new SceneObject("Frame") { new Rectangle() };
        _test.Scene.Add(new SceneObject("Camera") { new Camera() });
        _test.Scene.Add(new SceneObject("Reader") { new Canvas(), new Rectangle(800, 600),
            new ScreenReaderFocus { _frame = frame.Rectangle! }, frame });
        _test.Scene.Add(new SceneObject("Audio") { new AudioManager() });
        _test.Step();
        _test.Log.Clear();
    }

    public void Dispose() => _test.Dispose();

    SceneObject Thing(string name, float x, float y, ScreenReaderElement? element = null, params Component[] more)
    {
        var thing = new SceneObject(name) { new Rectangle(1, 1), element ?? new AccessibleButton_3D(), new Clickable() };
        foreach (var component in more) thing.Add(component);
        thing.LocalPosition = new(x, y, 0);
        return _test.Scene.Add(thing);
    }

    string Walk(int steps)
    {
        _voice.Said.Clear();
        for (var i = 0; i < steps; i++) Focus.Step();
        return string.Join(" | ", _voice.Said);
    }

    [Theory, InlineData("__________", "blank"), InlineData("le__e", "le blank e"), InlineData("The      ran.", "The blank ran."),
        InlineData("Please nnnnnnn it.", "Please blank it."), InlineData("com·par·tir", "com, par, tir")]
    public void Gaps_are_said(string text, string said)
    {
        ScreenReader.Say(text, Language.English);
        Assert.Equal([said], _voice.Said);
    }

    [Fact]
    public void Keys_go_through_all_elements_as_they_are_read_and_each_is_said()
    {
        Thing("fox", 2, 2);
        Thing("owl", -2, 2.2f, new ScreenReaderElement { Text = "An owl", Prefix = "picture", PrefixIsPostfix = true, HintText = "Look!",
            HasCustomHint = true });
        Thing("text", 0, 0, new ScreenReaderElement { OverridesVoice = true, Language = ScreenReaderLanguages.Spanish },
            new Label("<b>Hola</b>"));
        Thing("page-next", 0, -2, new ScreenReaderElement { Text = "Next page", OverridesVoice = true,
            Language = ScreenReaderLanguages.Spanish });
        Thing("off", 0, 0, new ScreenReaderElement { IsOn = false });
        Thing("hidden", 0, 0, null, new Group { Alpha = 0 });
        Thing("first", 3, -3, new ScreenReaderElement { ManualPositionOrder = 7 });
        Thing("Which one?", 0, -2.5f, new ScreenReaderElement { IsQuestion = true });
        Thing("in a shut drawer", 0, 1, null, new Label("Nobody sees it")).LocalScale = new(1, 0, 1);
        Assert.Equal("Which one? | first | An owl, picture, Look! | fox | es: Hola | es: Página siguiente | Which one?", Walk(7));
        ScreenReader.IsPaused = true;
        Assert.Equal("", Walk(1));
        ScreenReader.IsOn = false;
        Focus.Clear();
        Focus.Step();
        Assert.Null(Focus.Current); // there is nothing but what is read
    }

    [Fact]
    public void What_a_control_holds_is_said_and_what_keys_make_of_it()
    {
        Thing("speed", 0, 1, new ScreenReaderElement { Text = "Speed" }, new Slider { Value = 0.5f });
        var words = new Label("");
        var password = new TextField(words);
        Thing("Password", 0, -1, null, password).Add(new SceneObject("Area") { new Rectangle(1, 1),
            new SceneObject("Words") { new Rectangle(1, 1), words } });
        password.IsPassword = true;
        Assert.Equal("Speed, 50%", Walk(1));
        Focus.Send(new(Key.RightArrow));
        Assert.Equal(["Speed, 50%", "55%"], _voice.Said);
        password.Text = "sun";
        Assert.Equal("3 dots", Walk(1));
    }

    void Play(float seconds)
    {
        for (var until = Clock.RealNow + seconds; Clock.RealNow < until;) _test.Step();
    }

    static SoundYieldable Ask() => (SoundYieldable)AudioManager.Instance!.PlayAudioOnChannel(
        new AudioClip("question", new float[22_050], 1, 22_050), AudioChannel.Instruction);

    /// <summary>Also when the reader is switched off there.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_question_that_was_held_for_the_reader_stays_quiet_in_the_menu(bool staysOn)
    {
        Thing("cat", 0, 0);
        var question = Ask();
        Play(0.2f);
        Focus.Send(new(Key.Tab));
        _voice.IsSpeaking = true;
        GlobalEventManager.Instance!.Pause();
        _voice.IsSpeaking = false;
        ScreenReader.IsOn = staysOn;
        Play(0.5f);
        Assert.Equal((true, false), (question.Paused, question.IsOver));
        GlobalEventManager.Instance.Resume();
        Play(1.2f);
        Assert.Equal((true, false), (question.IsOver, question.WasCutShort));
    }

    [Fact]
    public void A_question_goes_on_after_something_that_says_itself()
    {
        Thing("page", 0, 0, null, new PlayAudioOnClick { AudioClip = new AudioClip("story", new float[22_050], 1, 22_050) });
        var question = Ask();
        Play(0.2f);
        _voice.IsSpeaking = true;
        Focus.Send(new(Key.Tab));
        Play(0.5f);
        Assert.Equal(["(story)"], _voice.Said);
        Assert.Equal((true, false), (question.Paused, question.IsOver));
        _voice.IsSpeaking = false;
        Play(1.2f);
        Assert.Equal((true, false), (question.IsOver, question.WasCutShort));
    }

    [Fact]
    public void What_waited_for_the_voice_of_a_scene_that_has_gone_is_not_said_in_the_next()
    {
        Ask();
        Play(0.2f);
        ScreenReader.Say("Place 3", Language.English);
        AudioManager.Instance!.Silence(_test.Scene);
        Play(1);
        Assert.Empty(_voice.Said);
    }

    /// <summary>Whoever can't see needs both, one after the other.</summary>
    [Fact]
    public void The_reader_waits_for_the_voice_of_the_activity()
    {
        foreach (var (i, name) in new[] { "cat", "hat", "mat" }.Index()) Thing(name, i, 0);
        Ask();
        Play(0.2f);
        Assert.Equal("", Walk(2));
        Assert.True(ScreenReader.IsSpeaking);
        _voice.IsSpeaking = true;
        Play(1.6f);
        Assert.Equal(["hat"], _voice.Said); // only where the child is by now

        Ask();
        Play(0.2f);
        Assert.False(_voice.IsSpeaking);
        Play(1.6f);
        Assert.Equal(["hat", "hat"], _voice.Said); // anew, for it was cut short
        _voice.IsSpeaking = true;
        PointerInput.ReportKey(Key.Return, true);
        PointerInput.ReportKey(Key.Return, false);
        Play(0.1f);
        Ask();
        Play(1.8f);
        Assert.Equal(2, _voice.Said.Count); // whoever has chosen it knows it
        Ask();
        Play(0.2f);
        Focus.Send(new(Key.Tab));
        Assert.Equal("mat", _voice.Said[^1]); // a key is answered at once
        Assert.True(AudioManager.Instance!.Voice!.Paused);
        _voice.IsSpeaking = false;
        Play(0.2f);
        Assert.False(AudioManager.Instance.Voice!.Paused); // and the question goes on
        AudioManager.Instance.Pause(); // in the menu it is heard at once
        Play(0.4f);
        Assert.Equal("cat", Walk(1));
    }

    /// <summary>A sentence of a story waits until that has been read; a new question doesn't, and then the card says what it has now.</summary>
    [Fact]
    public void What_a_key_asked_for_is_heard_to_its_end_unless_it_has_changed()
    {
        var element = new ScreenReaderElement { Text = "cat" };
        Thing("card", 0, 0, element);
        Focus.Send(new(Key.Tab));
        _voice.IsSpeaking = true;
        Play(0.1f);
        var sentence = Ask();
        Play(0.5f);
        Assert.Equal((true, true), (sentence.Paused, _voice.IsSpeaking));
        _voice.IsSpeaking = false;
        Play(1.5f);
        Assert.Equal((true, false), (sentence.IsOver, sentence.WasCutShort));

        Focus.Clear();
        Focus.Send(new(Key.Tab));
        _voice.IsSpeaking = true;
        element.Text = "hat";
        var question = Ask();
        Play(0.5f);
        Assert.Equal((false, false), (question.Paused, _voice.IsSpeaking));
        Play(1.5f);
        Assert.Equal(["cat", "cat", "hat"], _voice.Said);
    }

    /// <summary>Its next sentence is heard as it is told.</summary>
    [Fact]
    public void A_story_that_goes_on_is_not_read_again()
    {
        var element = new ScreenReaderElement { Text = "It rains." };
        _test.Scene.Add(new SceneObject("page") { new Rectangle(1, 1), element });
        Focus.Send(new(Key.Tab));
        _voice.IsSpeaking = true;
        element.Text = "The bees stay in.";
        Ask();
        Play(2);
        Assert.Equal(["It rains."], _voice.Said);
    }

    [Fact]
    public void Whoever_ticks_something_hears_it_and_a_card_without_its_text_is_passed_over()
    {
        Thing("Bubble", 0, 3, null, new Label(""));
        var box = Thing("box", 0, 0, new ScreenReaderElement { Text = "I read it." }, new Toggle()).Get<Toggle>()!;
        Assert.Equal("I read it.", Walk(1));
        box.Click();
        box.Click();
        box.Click();
        ScreenReader.Read(box.Object);
        Assert.Equal("I read it. | chosen | not chosen | chosen | I read it., chosen", string.Join(" | ", _voice.Said));
    }

    [Fact]
    public void Enter_clicks_what_a_button_stands_for_as_a_pointer_would()
    {
        SceneObject card = Thing("card", 1, 1, null, new Image(new Picture(new Texture(4, 4)))),
            text = Thing("text", -1, 1, null, new Label("one two") { Size = 3 }, new SmartText()),
            button = Thing("button", 2, 0, new AccessibleButton_3D { ReferenceObject = card });
        var clicks = new List<string>();
        foreach (var thing in new[] { card, text, button }) thing.Get<Clickable>()!.PointerClick += (_, _) => clicks.Add(thing.Name);
        // A key has no place, so it doesn't matter that the picture is transparent there; a pointer still goes through.
        card.Get<Clickable>()!._clickThroughAlpha = true;
        Assert.False(card.Get<Clickable>()!.HitSprite(new() { Hit = new(card, card.Position, default) }));
        void Press(SceneObject target)
        {
            Focus.Set(target);
            PointerInput.ReportKey(Key.Return, true);
            PointerInput.ReportKey(Key.Return, false);
            _test.Step();
        }

        Press(button);
        Press(text);
        card.IsActive = false;
        button.Get<ScreenReaderElement>()!.ReferenceObject = null;
        Press(button);
        Assert.Equal(["card", "text", "button"], clicks);
        var pressed = 0;
        var control = new PressButton();
        control.Clicked += (_, _) => pressed++;
        Press(Thing("control", 0, 0, new ScreenReaderElement(), control)); // though what is read comes first
        Assert.Equal(1, pressed);
        Assert.NotEqual(Vector2.Zero, Clickable.LastClickedScreenLocation);
    }

    [Fact]
    public void Words_of_a_text_become_buttons_and_its_lines_elements()
    {
        var label = new Label("A cat, a dog and a cat.\nThe cat sat.") { Size = 3 };
        var text = new SmartText();
        var thing = _test.Scene.Add(new SceneObject("text") { label, text });
        Var<SceneObject?[]> words = new([]);
        void Visit(string word) => _test.Enter(new AddGlossaryAccessibility { Text = thing, wordToAddAccessibility = word },
            new AddAccessibilityLabelLineByLine { labelGameobject = thing },
            new MakeWordsInSentenceAccessibleButtons { Sentence = thing, accessibleWords = words });
        Visit("cat");
        Visit("cat");
        Assert.Equal(3 + 2 + 10, thing.Children.Count());
        Assert.Equal(["cat", "cat", "cat", "A cat, a dog and a cat.", "The cat sat."], thing.Children.Take(5).Select(child => child.Name));
        Assert.Equal(10, words.Value.Length);
        var selected = new List<(string, int, int)>();
        text.OnWordSelected += (_, word) => selected.Add((word.Word, word.Instance, word.Index));
        foreach (var child in thing.Children.Take(3)) child.Get<AccessibleButton_3D>()!.OnInteract();
        Assert.Equal([("cat", 0, 2), ("cat", 1, 19), ("cat", 2, 28)], selected);
        Visit("dog");
        Assert.Equal(4 + 2 + 10, thing.Children.Count());
        label.Text = "The dog";
        Visit("dog");
        Assert.Equal(["dog", "The dog", "AccessibleButton 0", "AccessibleButton 1"], thing.Children.Select(child => child.Name));
    }

    [Fact]
    public void Speech_is_awaited_only_if_so_wanted_and_while_the_reader_is_on()
    {
        _voice.IsSpeaking = true;
        SayText waits = new() { TextToSay = "Hello", Wait = true }, goesOn = new() { TextToSay = "Bye" };
        _test.Enter(goesOn, new SayText { Optional = false }, waits);
        Assert.Equal((true, false), (goesOn.IsFinished, waits.IsFinished));
        _voice.IsSpeaking = false;
        _test.Step();
        Assert.True(waits.IsFinished);
        ScreenReader.IsPaused = true;
        _test.Enter(new SayText { TextToSay = "Silence" }, new SayText { TextToSay = "Anyway", SayOnPaused = true });
        Assert.Equal(["Bye", "Hello", "Anyway"], _voice.Said);
        Assert.Contains("Failed to say text, text is empty", _test.Log);
    }

    [Fact]
    public void Order_goes_by_place_row_by_row_if_so_wanted()
    {
        SceneObject[] grid = [Thing("d", 1, 0), Thing("b", 1, 1), Thing("c", 0, 0), Thing("a", 0, 1)];
        _test.Enter(new SetTraversalOrderOfArray { ElementGameObjects = grid!, isBoth = true });
        Assert.Equal([3, 1, 2, 0], grid.Select(thing => thing.Get<ScreenReaderElement>()!.ManualPositionOrder));
        _test.Enter(new SetTraversalOrderOfArray { ElementGameObjects = new([grid[0], grid[2], null]), isHorizontal = true,
            startTraversalOrder = 5, incrementBetweenElements = 2 });
        Assert.Equal((7, 5), (grid[0].Get<ScreenReaderElement>()!.ManualPositionOrder,
            grid[2].Get<ScreenReaderElement>()!.ManualPositionOrder));
    }

    [Fact]
    public void Scenes_say_more_of_an_element_and_tell_which_choice_is_taken()
    {
        SceneObject a = Thing("a", 0, 1), b = Thing("b", 0, 0), none = _test.Scene.Add(new SceneObject("none"));
        _test.Enter(new UpdateSelectedUnselectedStatus { SelectedGameObject = a, UnselectecdElementGameobjects = new([a, b]) },
            new SetAccessibilityHint { GameObject = b, HintText = "Tap it" }, new SetAltText { GameObject = none, AltText = "?" },
            new OnHoverSay { clickedElement = b, ContextToSay = "old" }, new OnHoverSay { clickedElement = b, ContextToSay = "new" },
            new SayElementText { clickedElement = none });
        Assert.Equal("a, selected | b, unselected, Tap it", string.Join(" | ", Walk(2).Split(" | ").Where(said => said is not "new")));
        _test.Step();
        Assert.Contains("new", _voice.Said);
        Assert.DoesNotContain("old", _voice.Said);
        Assert.Equal(["'none' has no screen-reader element", "This element should have an accessible Element"],
            _test.Log.Where(line => line.Contains("element")));
        ScreenReader.IsOn = false;
        _test.Enter(new EnableOrDisableAccessibilityElement { ElementToDisable = a });
        Assert.False(a.Get<ScreenReaderElement>()!.IsOn, "the reader would stop there once it is on again");
    }

    [Fact]
    public void Groups_are_passed_over_and_tell_what_has_changed()
    {
        SceneObject a = Thing("a", 0, 1), b = Thing("b", 0, 0), c = Thing("c", 0, -1), menu = new("menu") { new ScreenReaderGroup() };
        _test.Scene.Add(menu);
        a.MoveTo(menu);
        b.MoveTo(menu);
        for (var visit = 0; visit < 2; visit++)
        {
            _test.Enter(new EnableAccessibilityGroup { GameObject = menu, SetEnabled = false });
            Focus.Clear();
            Assert.Equal("c", Walk(2));
            _test.Enter(new EnableAccessibilityGroup { GameObject = menu }, new SelectAccessibilityElement { GameObject = b });
            Assert.Same(b, Focus.Current);
            _voice.Said.Clear();
            b.Get<ScreenReaderElement>()!.Text = $"b{visit}";
            _test.Enter(new RefreshUIGroupElement { ElementToRefresh = b }, new RefreshUIGroupElement { ElementToRefresh = a },
                new RefreshUIGroupElement { ElementToRefresh = c });
            Assert.Equal([$"b{visit}"], _voice.Said);
        }
        Assert.Contains("This element should have an accessible UI group root Element", _test.Log);
        _test.Enter(new EnableAccessibilityGroup { GameObject = c });
        Assert.Equal("'c' has no screen-reader group root", _test.Log[^1]);
    }

    [Fact]
    public void More_is_said_than_is_written_until_that_is_taken_back()
    {
        var thing = Thing("thing", 0, 0);
        _test.Enter(new GiveAccessibleContext { ContextToSay = "Hola", OverrideVoice = true,
            OverrideLanguage = ScreenReaderLanguages.Spanish }, new OnHoverSay { clickedElement = thing, ContextToSay = "more" });
        _test.Step();
        Assert.Equal(["es: Hola"], _voice.Said);
        _test.Enter(new RemoveOnHoverSay { clickedElement = thing }, new RemoveOnHoverSay());
        Focus.Step();
        _test.Step();
        Assert.Equal(["es: Hola", "thing"], _voice.Said);
        _voice.IsSpeaking = true;
        _test.Enter(new StopScreenReaderAudio());
        Assert.False(_voice.IsSpeaking);
    }

    [Fact]
    public void A_text_replaces_what_its_element_said_if_it_is_to()
    {
        var element = new ScreenReaderElement { Text = "old" };
        var text = new SmartText { OverrideAccessibilityText = true };
        _test.Scene.Add(new SceneObject("text") { new Label(), text, element });
        text.Text = "The <b>new</b> one";
        Assert.Equal("The new one", element.Text);
    }

    [Fact]
    public void The_window_speaks_with_the_voices_of_the_activities()
    {
        ScreenReader.Voice = new Player.SpeakingVoice();
        foreach (var (text, language) in new[] { ("Who is it?", Language.English), ("¿Quién es?", Language.Spanish) })
        {
            ScreenReader.Say("Something else", language);
            ScreenReader.Say(text, language);
            Assert.True(ScreenReader.IsSpeaking);
            AudioSource? player;
            while ((player = Scenes.FindAll<AudioSource>().Find(source => source.Object.Name == "ReadingVoice")) is not { IsPlaying: true })
            {
                Thread.Sleep(1);
                _test.Step();
            }
            Assert.InRange(player.Clip!.Length, 0.4f, 2);
            ScreenReader.Stop();
            Assert.False(ScreenReader.IsSpeaking);
        }
    }
}
