using System.Numerics;
using NV.Actions.Audio;
using NV.Actions.Automation;
using NV.Actions.Engine;
using NV.Actions.Input;
using NV.Actions.Text;
using NV.Actions.Timers;
using NV.Activities;
using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.FSMActions.Accessibility;
using NV.FSMActions.Effects;
using NV.FSMActions.Engine;
using NV.FSMActions.Gameplay;
using NV.FSMActions.StudentStates;
using NV.Input;
using NV.Managers;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>Actions that few scenes use. A state may be visited again, and then nothing may be there twice.</summary>
public sealed class SecondVisitTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly SceneObject _thing, _low, _high;
    readonly Picture _picture = new(new Texture(40, 20));
    readonly AudioClip _clip = AudioFixture.Clip("a"), _other = AudioFixture.Clip("b");

    readonly Var<AudioClip?[]> _clips = new([]);
    readonly Var<SceneObject?[]> _found = new([]);
    readonly Var<bool> _answer = new(true);
    readonly Var<int> _number = new(0);

    public SecondVisitTests()
    {
        _test.Scene.Add(new SceneObject("Managers") { new AudioManager(), new TimerManager() });
        _test.Scene.Add(new SceneObject("Camera") { new Camera() });
        (_low, _high) = (Part("low", -1), Part("high", 1));
        _thing = new("thing")
        {
            new Label("one <link=\"two\">two</link> one") { Size = 1 }, new SmartText(), new BoxCollider(1, 1), new Clickable(),
            new AccessibleButton_3D { HasCustomHint = true }, _low, _high,
        };
        foreach (var part in new Component[] { new InteractiveAudio { AudioClips = [_clip] }, new NVButton(), new Diorama() })
            _high.Add(part);
        _high.Get<Sprite>()!.Mode = PictureMode.Stretched;
        _low.Add(new ProgressTimer());
        _test.Scene.Add(_thing);
        _test.Step();
        _test.Log.Clear();

        static SceneObject Part(string name, float y)
        {
            var part = new SceneObject(name)
            {
                new AccessibleButton_3D(), new BoxCollider(1, 1), new Clickable(), new Dragable(), new DropZone(), new Sprite(),
            };
            part.LocalPosition = new(0, y, 0);
            return part;
        }
    }

    public void Dispose() => _test.Dispose();

    /// <summary>What an action does to the thing, and how it is then.</summary>
    static readonly Dictionary<string, (Func<SecondVisitTests, MachineAction> Action, Func<SecondVisitTests, object?> Result, object? Then)>
        _cases = new()
    {
        ["elements off"] = (t => new EnableAccessibilityElements { Gameobject = t._thing, DoChildButtons = true, SetEnabled = false },
            t => t._thing.GetAllBelow<ScreenReaderElement>().Count(element => element.IsOn), 0),
        ["elements of an array off"] = (t => new EnableAccessibilityElementsArray { GameObjects = new([t._low, null]), SetEnabled = false },
            t => t._thing.GetAllBelow<ScreenReaderElement>().Count(element => element.IsOn), 2),
        ["prefix"] = (t => new SetAccessibilityPrefixText { GameObject = t._thing, Text = "picture" },
            t => t._thing.Get<ScreenReaderElement>()!.Prefix, "picture"),
        ["hint"] = (t => new ResetAccessibilityHint { GameObject = t._thing }, t => t._thing.Get<ScreenReaderElement>()!.HasCustomHint,
            false),
        ["turn"] = (t => new SetTraversalOrder { ElementGameobject = t._thing, traversalOrder = 4 },
            t => t._thing.Get<ScreenReaderElement>()!.ManualPositionOrder, 4),
        ["turns from the top"] = (t => new SetVerticalTraversalOrder { ElementParentGameobject = t._thing, startTraversalOrder = 5,
            isReorderOptions = false }, t => t._low.Get<ScreenReaderElement>()!.ManualPositionOrder
                - t._high.Get<ScreenReaderElement>()!.ManualPositionOrder, 2),
        ["clicks"] = (t => { Clickable.Unheard = t._low.Get<Clickable>(); return new ForgetClicks(); }, _ => Clickable.Unheard, null),
        ["hands off"] = (_ => new HandsOff(), _ => Clickable.AnswersNobody, true),
        ["focus"] = (t => new SetFocus { FocusOn = t._low }, _ => Focus.Current?.Name, "low"),
        ["quiet"] = (_ => new PauseAccessibilty { pauseAccessiblity = true }, _ => ScreenReader.IsPaused, true),

        ["clips"] = (t => new AddAudioClipsToGameObject { GameObject = t._thing, ClearThenAdd = true, AudioClips = [t._clip, t._other] },
            t => t._thing.GetAll<InteractiveAudio>().Sum(audio => audio.AudioClips.Count), 2),
        ["clips in two languages"] = (t => new AddClipsToInteractiveAudio { GameObject = t._thing, AudioClips = [t._clip],
            L2AudioClips = [t._other] }, t => t._thing.Get<InteractiveAudio>()!.L2Audio.Count, 1),
        ["clips of several"] = (t => new SetupMultipleInteractiveAudios { GameObjects = new([t._low, t._high]),
            AudioClips = new([t._clip, t._other]) },
            t => string.Concat(t._high.Get<InteractiveAudio>()!.AudioClips.Select(clip => clip!.Name)),
            "b"),

        ["what is said"] = (t => new GetAudiosFromGameObject { GameObject = t._high, StoreResult = t._clips },
            t => t._clips.Value.Length, 1),
        ["what is said in one language"] = (t => new GetInteractiveAudio { GameObject = t._high, StoreAudio = t._clips },
            t => t._clips.Value.Length, 1),
        ["when it is said"] = (t => new SetInteractiveAudioMode { GameObject = t._thing, InteractionState = InteractionStates.PointerDown },
            t => t._high.Get<InteractiveAudio>()!.InteractionMode, InteractionStates.PointerDown),
        ["said now"] = (t => new PlayAudioClipsFromGameObject { GameObject = t._high }, _ => AudioManager.Instance!.AudioPlaying, true),
        ["an outcome"] = (t => { AudioManager.Instance!._rightSound = t._clip; return new PlayOutcome { _isRight = true }; },
            _ => AudioManager.Instance!.AudioPlaying, true),
        ["the next step"] = (t => new NextStep { English = t._clip, MayStay = true },
            _ => string.Concat(AudioManager.Instance!.TimeoutAudio!.Select(clip => clip.Name)), "a"),
        ["no reader"] = (t => new IsAccessibilityEnabled { enabled = t._answer }, t => t._answer.Value, false),
        ["something"] = (t => new ObjectIsNull { compareObject = t._thing, storeResult = t._answer }, t => t._answer.Value, false),
        ["a clip"] = (t => new ObjectIsNull { compareObject = new Var<AudioClip?>(t._clip), storeResult = t._answer },
            t => t._answer.Value, false),

        ["a blinking word"] = (t => new BlinkLinksInArray { TextObjects = new([t._thing]) }, t => t._thing.GetAll<BlinkWord>().Count(), 1),
        ["blinking letters"] = (t => new BlinkASubstring { SmartText = t._thing, StartPosition = 1, Length = 2 },
            t => t._thing.GetAll<BlinkSubstring>().Count(), 1),
        ["a box around a word"] = (t => new FitBoxColliderToWordText { ColliderObject = t._low, SmartText = t._thing, Word = "one",
            Occurrence = 1 }, t => t._low.Get<BoxCollider>()!.Bounds.Center.X > t._thing.Position.X, true),
        ["texts"] = (t => new SetTextForGameObjects { gameObjects = new([t._thing]), strings = new(["new"]) },
            t => t._thing.Get<SmartText>()!.Text, "new"),

        ["dragging off"] = (t => new EnableDragables { GameObjects = new([t._low, null]), EnabledDrag = false },
            t => (t._low.Get<Dragable>()!.IsOn, t._high.Get<Dragable>()!.IsOn), (false, true)),
        ["dropping off"] = (t => new EnableDropZone { Gameobject = t._thing, ApplyToChildDropZones = true, EnabledDrag = false },
            t => t._thing.GetAllBelow<DropZone>().Count(zone => zone.IsOn), 0),
        ["dropping off for some"] = (t => new EnableDropZoneArray { DropZones = new([t._low]), EnabledDrag = false },
            t => t._thing.GetAllBelow<DropZone>().Count(zone => zone.IsOn), 1),
        ["a row"] = (t => new LayoutGroupLayout { ObjectsParent = t._thing, LayoutDirection = Vector2.UnitX, Padding = 1 },
            t => t._thing.GetAll<LayoutGroup>().Count(), 1),
        ["marked right"] = (t => new MarkGameObjectCorrect { GameObject = t._thing }, t => t._thing.GetAll<CorrectAnswer>()
            .Count(mark => mark.IsOn), 1),

        ["what the student does"] = (_ => new SwapStudentState { ToState = StudentState.Question }, _ =>
            StudentStateManager.Instance!.Pop(true), StudentState.Question),
        ["the player's drags"] = (_ => new AutomationSetDragTime { DragTime = 2 }, _ => AutomationManager.Instance!.Options.DragTime, 2f),
        ["the player's timers"] = (_ => new AutomationSetTimerTimeTo { TimeoutTime = 3 },
            _ => AutomationManager.Instance!.Options.ForceTimersTo,
            3f),
        ["the player's way on"] = (_ => new AutomationUseCenterButton { UseCenterButton = false },
            _ => AutomationManager.Instance!.Options.UseCenterButton, false),
        ["the next question"] = (t => new TakeQuestion { Turn = 2, Count = 3, First = 1, Order = new([]), Question = t._number },
            t => t._number.Value, 2),
        ["order in the records"] = (_ => new AnswerOrderOverride { OrderedNames = ["a", "b"] },
            _ => string.Concat(TrackingManager.Instance!.OrderOverride ?? []), "ab"),
        ["what was offered, in the records"] = (_ => new AnswerOffered { Offered = new(["a", "b"]), RightNames = ["b"] },
            _ => string.Concat(TrackingManager.Instance!.QuestionDistractorsOverride ?? []), "a"),
        ["distractors in the records"] = (_ => new AnswerDistractorOverride { DistractorNames = ["c"] },
            _ => string.Concat(TrackingManager.Instance!.QuestionDistractorsOverride ?? []), "c"),
        ["no time-out of its own"] = (_ => new ForceCustomTimeout(), _ => AudioManager.Instance!.ForceTimeout, true),
        ["a colour for the text"] = (t => new SetSmartTextColor { GameObject = t._thing, Color = Color.Red },
            t => t._thing.Get<Label>()!.Color,
            Color.Red),
        ["a colour for its highlights"] = (t => new SetSmartTextHighlightColor { GameObject = t._thing, Color = Color.Red },
            t => t._thing.Get<SmartText>()!.HighlightColor, Color.Red),
        ["what is below"] = (t => new GetChildren { Parent = t._thing, RequireActiveInScene = true, Children = t._found },
            t => string.Concat(t._found.Value.Select(child => child!.Name)), "lowhigh"),
        ["a part of the bar"] = (t => new ProgressTimerSetPercentage { ProgressTimer = t._low, Percentage = 0.25f },
            t => t._low.LocalScale.X, 0.25f),
        ["a stretched picture"] = (t => new SetSlicedSpriteSize { SpriteRendererGameObject = t._high, SpriteSize = new Vector2(3, 2) },
            t => t._high.Get<Sprite>()!.Size, new Vector2(3, 2)),
        ["pictures of a button"] = (t => new SetNVButtonSprites { Button = t._high, NormalSprite = t._picture },
            t => t._high.Get<Sprite>()!.Picture?.Size,
            new Vector2(0.4f, 0.2f)),
        ["light"] = (_ => new SetAmbientLight { SetColor = Color.Red, SetIntensity = 0.5f }, t => t._high.Get<Diorama>()!.Color,
            new Color(0.5f, 0, 0)),
        ["unseen"] = (t => new SetVisibility { GameObject = t._low, Visible = false }, t => (t._low.Get<Sprite>()!.IsOn, t._low.IsActive),
            (false, true)),
        ["all below faded"] = (t => new FadeRecursive { ObjectToFade = t._thing, to = 0.5f }, t => t._low.Get<Sprite>()!.Color.A, 0.5f),
        ["a highlight on condition"] = (t => new ConditionalHighlight { ObjectToHighlight = t._low, Condition = true },
            t => t._low.GetAll<SwapColor>().Count(swap => swap.IsOn), 1),
        ["no highlight on condition"] = (t => new ConditionalHighlight { ObjectToHighlight = t._low }, t => t._low.GetAll<SwapColor>()
            .Count(), 0),
        ["highlights on condition"] = (t => new ConditionalHighlightArray { ArrayToHighlight = new([t._low, null]), Condition = true },
            t => t._low.GetAll<SwapColor>().Count(swap => swap.IsOn), 1),
        ["highlights gone on condition"] = (t =>
        {
            HighlightHelpers.HighlightObject(Highlight.HighlightBehavior.Blink, t._low, false, Color.Red);
            return new ConditionalUnhighlightArray { ArrayToUnhighlight = new([t._low, null]), Condition = true };
        }, t => t._low.GetAll<SwapColor>().Count(swap => swap.IsOn), 0),
        ["an open question"] = (t => new EnterQuestionWithChoices { QuestionIdentifier = "a",
            CorrectAnswers = new SceneObject?[] { t._low },
            IncorrectAnswers = new SceneObject?[] { t._high, null } }, _ => StudentStateManager.Instance!.Pop(true), StudentState.Question),
        ["the player waits"] = (_ => new AutomationWait { WaitTime = 1 }, _ =>
        {
            var waits = AutomationManager.Instance!.Options.ForcedWait >= 59;
            AutomationManager.Instance.Options.ForcedWait = 0;
            return waits;
        }, true),
        ["the player's next answer"] = (t => new AutomationUseCorrect { UseCorrect = t._answer }, t => t._answer.Value, true),
        ["a word for the player"] = (t => new AddTrackedWord { SmartTextGameObject = t._thing, Word = "two" }, t => t.Selected(), "two0"),
        ["words for the player"] = (t => new SmartTextTrackWordsForAutomation { TextObject = t._thing, CorrectWords = new(["Two"]) },
            _ => (AutomationManager.Instance!.PointsOf(AutomationManager.ClickType.Correct).Count,
                AutomationManager.Instance.PointsOf(AutomationManager.ClickType.InCorrect).Count), (1, 2)),
        ["no words for the player"] = (t =>
        {
            t._thing.Get<SmartText>()!.TrackWordsForAutomation(["two"], []);
            return new SmartTextRemoveWordsForAutomation { TextObject = t._thing };
        }, _ => AutomationManager.Instance!.PointsOf(AutomationManager.ClickType.Correct).Count, 0),
        ["a text for the player"] = (t => new AutomateText { SmartTextGameObject = t._thing },
            _ => AutomationManager.Instance!.Automatables(late: false).Count, 1),
        ["none for the player"] = (t => new UntrackAutomatable { TargetGameObject = t._thing },
            _ => AutomationManager.Instance!.Automatables(late: false).Count, 0),
    };

    /// <summary>What the auto-player selects in the text.</summary>
    string Selected()
    {
        var selected = "";
        var text = _thing.Get<SmartText>()!;
        text.OnWordSelected += Keep;
        text.Automate(useCorrect: true);
        text.OnWordSelected -= Keep;
        return selected;

        void Keep(object? sender, WordInstanceArgs args) => selected += args.Word + args.Instance;
    }

    public static readonly TheoryData<string> Names = [.. _cases.Keys];

    [Theory, MemberData(nameof(Names))]
    public void Each_visit_leaves_the_same(string name)
    {
        var (action, result, then) = _cases[name];
        var visited = action(this);
        for (var visit = 0; visit < 2; visit++)
        {
            _test.Enter(visited);
            _test.Step();
            _test.Step();
            Assert.Equal(then, result(this));
        }
        Assert.DoesNotContain(_test.Log, line => line.Contains("Exception"));
    }

    /// <summary>Each takes half a second.</summary>
    static readonly Dictionary<string, Func<SecondVisitTests, MachineAction>> _lasting = new()
    {
        ["turn"] = t => new LookAt2D { gameObject = t._low, Target = t._high, duration = 0.5f, Wait = true, EventOnFinish = "Over" },
        ["fade"] = t => new Fade { ObjectToFade = t._thing, to = 0, duration = 0.5f },
        ["delay"] = _ => new Delay(0.5f),
        ["move"] = t => new MoveTo { Target = t._low, Position = new Vector3(1, 0, 0), Seconds = 0.5f },
        ["shake"] = _ => new CameraShake { CameraToShake = Camera.Main, Duration = 0.5f },
        ["clip"] = _ => new PlayAudioClip { AudioClip = AudioFixture.Clip("half", 0.5f) },
        ["word"] = t => new UnderlineWordFragment { SmartText = t._thing.Get<SmartText>(), Fragment = "two", Duration = 0.5f,
            WaitForCompletion = true },
        ["frames"] = _ => new WaitFrame { FramesToWait = 30 },
    };

    public static readonly TheoryData<string> Lasting = [.. _lasting.Keys];

    /// <summary>A state that is entered again while it is under way lasts its whole time from then on.</summary>
    [Theory, MemberData(nameof(Lasting))]
    public void What_takes_time_takes_it_anew_on_each_visit(string name)
    {
        var machine = new StateMachine("Test") { States = [new("Do") { _lasting[name](this), Flow.On("Over", "Done"), Flow.Then("Done") },
            new("Done")] };
        _test.Scene.Add(new SceneObject("machine") { machine });
        for (var visit = 0; visit < 3; visit++)
        {
            for (var frame = 0; frame < 20; frame++) _test.Step();
            Assert.Equal("Do", machine.ActiveStateName);
            if (visit < 2) machine.Force("Do");
        }
        for (var frame = 0; frame < 20; frame++) _test.Step();
        Assert.Equal("Done", machine.ActiveStateName);
    }

    [Fact]
    public void What_one_action_begins_another_ends()
    {
        Var<StudentState> was = new(default);
        var machine = new StateMachine("Later") { IsOn = false, States = [new("Begun")] };
        _thing.Add(machine);
        for (var visit = 0; visit < 2; visit++)
        {
            _test.Enter(new BlinkLinksInArray { TextObjects = new([_thing]) }, new PlayAudioClipsFromGameObject { GameObject = _high,
                WaitForCompletion = false }, new PushStudentState { ToState = StudentState.Question },
                new StartFsm { fsmToStart = machine });
            Assert.Equal((true, true, "Begun"), (_thing.Get<BlinkWord>()!.IsOn, AudioManager.Instance!.AudioPlaying,
                machine.ActiveStateName));
            _test.Enter(new StopBlinkingTextArray { TextObjects = new([_thing, null]) }, new StopAllAudio(),
                new PopStudentState { WasState = was });
            Assert.Equal((false, false, StudentState.Question), (_thing.Get<BlinkWord>()!.IsOn, AudioManager.Instance.AudioPlaying,
                was.Value));
        }
    }

    [Fact]
    public void What_a_state_says_of_the_student_ends_with_it()
    {
        var student = StudentStateManager.Instance!;
        student.SwapState(StudentState.Question, "1");
        var machine = new StateMachine("Test") { States = [new("Do") { new HoldStudentState { ToState = StudentState.Reward }, new Delay(0.5f),
            Flow.Then("Done") }, new("Done")] };
        _test.Scene.Add(new SceneObject("machine") { machine });
        for (var visit = 0; visit < 2; visit++)
        {
            _test.Step();
            Assert.Equal("Reward", student.CurrentStateAsString);
            student.Push(StudentState.Other, ""); // lies on it
            for (var frame = 0; frame < 40; frame++) _test.Step();
            Assert.Equal(("Done", StudentState.Other), (machine.ActiveStateName, student.Pop(true)));
            Assert.Equal("Question - 1", student.CurrentStateAsString);
            machine.Force("Do");
        }
        machine.Force("Done");
        GlobalEventManager.Instance!.Pause();
        machine.Force("Do"); // what was under way when the pause began
        GlobalEventManager.Instance.Resume();
        Assert.Equal("Reward", student.CurrentStateAsString);
        machine.Force("Done");
        Assert.Equal("Question - 1", student.CurrentStateAsString);
    }

    /// <summary>At once, while the focus by itself takes its time.</summary>
    [Fact]
    public void What_the_reader_comes_to_is_scrolled_into_view()
    {
        SceneObject far = new("far") { new Rectangle(100, 40), new ScreenReaderElement() },
            content = new("content") { new Rectangle(100, 1000), far }, viewport = new("viewport") { new Rectangle(100, 200), content };
        far.LocalPosition = new(0, -400, 0);
        var view = new ScrollView { Content = content.Rectangle, Viewport = viewport.Rectangle };
        _test.Scene.Add(new SceneObject("view") { new Rectangle(100, 200), view, viewport });
        _test.Step();
        var before = far.Position.Y;
        for (var visit = 0; visit < 2; visit++) _test.Enter(new AutoScrollVertical { AccessibleElementsParent = content });
        ScreenReader.IsOn = true;
        Focus.Set(far);
        _test.Step();
        Assert.True(far.Position.Y > before + 200, $"{before} {far.Position.Y}");
    }

    [Fact]
    public void Pictures_and_rectangles_take_their_size()
    {
        var image = _test.Scene.Add(new SceneObject("image") { new Rectangle(100, 100), new Image(_picture) });
        Var<Picture?> found = new(null);
        _test.Enter(new ResizeImageToSpriteAspectRatio { imageToResize = image }, new GetSprite { gameObject = image, Sprite = found });
        Assert.Equal((new(100, 50), _picture), (image.Rectangle!.Size, found.Value));
        _test.Enter(new RectTranformResize { ObjectWithRectTransform = image, Height = 20 });
        Assert.Equal(new(100, 20), image.Rectangle.Size);
    }
}
