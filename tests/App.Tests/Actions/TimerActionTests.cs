using NV.Actions.Audio;
using NV.Actions.Timers;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using Xunit;

namespace NV.App.Tests;

public sealed class TimerActionTests : IDisposable
{
    readonly AudioFixture _audio = new();
    readonly List<string> _heard = [];
    readonly TimerManager _timers = new() { CanTimeout = true };

    public TimerActionTests()
    {
        _audio.Scene.Add(new("Timers") { _timers });
        string[] events = ["TimedOut", "TimeoutAudioFinished", "Timer2Expired"];
        _audio.Scene.Add(new("Listener") { new StateMachine("Listener") { States =
            [new("Start"), .. events.Select(name => new State(name))], Always = [.. events.Select(name => new Transition(name, name))] } });
        Machines.StateChanged += (machine, _, entered) =>
        {
            if (machine.Name == "Listener" && entered.Name != "Start") _heard.Add(entered.Name);
        };
        _audio.Run.Frame();
    }

    public void Dispose() => _audio.Dispose();

    static AudioClip Clip(string name, float seconds = 1) => AudioFixture.Clip(name, seconds);

    void Enter(params MachineAction[] actions)
    {
        _audio.Scene.Perform(actions);
        _audio.Run.Frame();
    }

    [Fact]
    public void A_countdown_is_shown_and_stays_at_0_when_it_has_run_out()
    {
        var text = new SmartText();
        var display = _audio.Scene.Add(new SceneObject("display") { new Label(), text });
        Var<float> left = new(-1), never = new(-1);
        void Look() => Enter(new GetTimeRemaining { TimerNumber = 2, TimeRemaining = left },
            new GetTimeRemaining { TimerNumber = 3, TimeRemaining = never },
            new DisplayTimeRemaining { TimerNumber = 2, TimerDisplay = display });
        Enter(new StartTimer { TimerNumber = 2, Duration = 90 });
        _audio.Run.Frame();
        Look();
        Assert.Equal("01:30", text.Text);
        _audio.Run.Play(30.2); // 59.8 s don't show as 00:60
        Look();
        Assert.Equal("01:00", text.Text);
        _audio.Run.Play(61);
        Look();
        Assert.Equal(("00:00", 0, 0), (text.Text, left.Value, never.Value));
        Assert.Single(_heard, "Timer2Expired");
        Enter(new ResetTimer { TimerNumber = 2 });
        _audio.Run.Frame();
        Look();
        Assert.InRange(left.Value, 89, 90);
        Assert.Equal("Timer Number must be between 0 (inclusive) and 4 (exclusive).", new PauseTimer { TimerNumber = 4 }.ErrorCheck());
        Assert.Null(new PauseTimer { TimerNumber = 3 }.ErrorCheck());
    }

    [Fact]
    public void The_idle_time_is_as_long_as_a_sound_and_then_the_prompt_is_said()
    {
        Enter(new SetTimeoutTime { Audio = Clip("song", 3), ExtraWait = 2, AddDefaultTime = true },
            new SetTimeoutAudio { AudioClip = Clip("prompt", 4) });
        Assert.Equal(20, _timers.TimeoutTime);
        _audio.Run.Play(23.5);
        Assert.Empty(_heard);
        _audio.Run.Play(1);
        Assert.Equal(["TimedOut"], _heard);
        Assert.Equal("prompt", _audio.Playing);
        _audio.Run.Play(4.5);
        Assert.Equal(["TimedOut", "TimeoutAudioFinished"], _heard);
    }

    [Fact]
    public void Machines_handle_a_time_out_in_the_way_that_is_set()
    {
        _audio.Manager.TimeoutAudio = [Clip("old")];
        Enter(new SetTimeoutFSM { DesiredTimeout = TimeoutNumber.Three, TimeoutNow = true });
        Assert.Equal(["TimedOut"], _heard);
        Assert.Equal((TimeoutNumber.Three, true), (Machines.Global<TimeoutNumber>("CurrentTimeout").Value, _audio.Manager.ForceTimeout));
        Assert.Null(_audio.Manager.TimeoutAudio);
        Enter(new SetTimeoutInterval { Duration = 5 });
        _audio.Run.Play(5.5);
        Assert.Equal(["TimedOut", "TimedOut", "TimeoutAudioFinished"], _heard);
    }

    /// <summary>What a machine does with the idle time, and which events come within the next 16 seconds.</summary>
    static readonly Dictionary<string, (MachineAction[] Actions, string Heard)> _idle = new()
    {
        ["held"] = ([new PauseTimeout()], ""),
        ["held and begun anew"] = ([new PauseTimeout(), new RestartTimeout()], "TimedOut TimeoutAudioFinished"),
        ["held for good"] = ([new PauseTimeout { DisableUntilResumed = true }, new RestartTimeout()], ""),
        ["held for good and let go on"] = ([new PauseTimeout { DisableUntilResumed = true }, new ResumeTimeout()],
            "TimedOut TimeoutAudioFinished"),
    };

    public static readonly TheoryData<string> Idle = [.. _idle.Keys];

    [Theory, MemberData(nameof(Idle))]
    public void The_idle_time_is_held_and_goes_on(string name)
    {
        Enter(new SetTimeoutInterval());
        _audio.Run.Play(5);
        Enter(_idle[name].Actions);
        _audio.Run.Play(16);
        Assert.Equal(_idle[name].Heard, string.Join(' ', _heard));
    }

    [Fact]
    public void Time_outs_count_until_somebody_is_there()
    {
        Enter(new SetTimeoutInterval());
        _audio.Run.Play(31);
        Enter(new RestartTimeout { PreservePauseCount = true });
        Assert.Equal(2, _timers.NumberOfTimeouts);
        Enter(new RestartTimeout());
        Assert.Equal(0, _timers.NumberOfTimeouts);
        Enter(new StartTimer { TimerNumber = 2, Duration = 1 }, new PauseTimer { TimerNumber = 2 }, new ResumeTimer { TimerNumber = 1 });
        _audio.Run.Play(2);
        Assert.DoesNotContain("Timer2Expired", _heard);
        Enter(new ResumeTimer { TimerNumber = 2 });
        _audio.Run.Play(2);
        Assert.Contains("Timer2Expired", _heard);
    }

    [Theory, InlineData(Language.English, "a2 b2"), InlineData(Language.Spanish, "a2 b1 c1")]
    public void Prompts_come_in_the_language_that_suits_the_student(Language support, string expected)
    {
        SessionData.Instance.SupportLanguage = support;
        Enter(new SetLanguageTimeoutAudioSequence { L1AudioClips = [new(null), Clip("b1"), Clip("c1")],
            L2AudioClips = [Clip("a2"), Clip("b2")] });
        Assert.Equal(expected, string.Join(' ', _audio.Manager.TimeoutAudio!.Select(clip => clip.Name)));
        Enter(new SetLanguageTimeoutAudio { TranslatedL1Audio = Clip("own"), DefaultL2Audio = Clip("product") });
        Assert.Equal(support == Language.English ? "product" : "own", Assert.Single(_audio.Manager.TimeoutAudio!).Name);
    }

    [Fact]
    public void The_last_instruction_is_said_again()
    {
        _audio.Manager.TimeoutAudio = [Clip("again")];
        var replay = new ReplayLastInstruction();
        Enter(replay);
        _audio.Run.Play(0.5);
        Assert.Equal(("again", false), (_audio.Playing, replay.IsFinished));
        _audio.Run.Play(1);
        Assert.True(replay.IsFinished);
    }
}
