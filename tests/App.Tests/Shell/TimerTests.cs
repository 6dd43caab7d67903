using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public sealed class TimerTests : IDisposable
{
    readonly AppFixture _app = new();
    readonly StateMachine _machine = new("Listener");
    readonly List<string> _heard = [];

    public TimerTests()
    {
        var events = new[] { "TimedOut", "Timer0Expired", "Timer3Expired" };
        _machine.States = [new("Start"), .. events.Select(name => new State(name))];
        _machine.Always = [.. events.Select(name => new Transition(name, name))];
        Machines.StateChanged += (machine, _, entered) =>
        {
            if (machine == _machine && entered.Name != "Start") _heard.Add(entered.Name);
        };
        _app.AddActivity("One");
        _app.GoTo("One");
        Scenes.Active.Add(new("Machine") { _machine });
        _app.Stepped.Frame();
    }

    static TimerManager Timers => TimerManager.Instance!;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Countdowns_tell_machines_once_and_ignore_numbers_they_dont_have()
    {
        Timers.StartTimer(4, 5);
        Timers.StartTimer(-1, 5);
        Timers.StartTimer(0, 1);
        Timers.StartTimer(3, 2);
        _app.Stepped.Play(0.5);
        Timers.PauseTimer(3);
        Assert.Equal((0, 0), (Timers.GetTimeRemaining(4), Timers.GetTimeRemaining(-1)));
        Assert.InRange(Timers.GetTimeRemaining(0), 0.49f, 0.53f);
        _app.Stepped.Play(3);
        Assert.Equal(["Timer0Expired"], _heard);
        Assert.Equal(1, Timers.GetTimeRemaining(0));
        Assert.False(Timers.AutomationForceTimeout(0));
        Assert.True(Timers.AutomationForceTimeout(0.5f));
        Timers.ResumeTimer(3);
        _app.Stepped.Play(1);
        Assert.Equal(["Timer0Expired", "Timer3Expired"], _heard);
    }

    [Fact]
    public void Idling_repeats_the_instruction_three_times_then_asks_who_is_there_and_signs_out()
    {
        _app.Session.UserName = "mateo";
        _app.Session.StudentName = "Mateo";
        Timers.RestartTimeoutTimer(false);
        _app.Stepped.Play(46);
        Assert.Equal((3, false), (_heard.Count(name => name == "TimedOut"), _app.Hub.IsPaused));
        _app.Stepped.Play(15);
        var screen = NavBarManager.Instance!.TimeoutScreen;
        Assert.Equal((3, true, true), (_heard.Count, screen.IsOpen, _app.Hub.IsPaused));
        Assert.Equal("Hi, Mateo!", screen._userNameHeader.Text.English);

        _app.Hub.InvokeNavigateBack();
        Assert.Equal((false, false, 0), (screen.IsOpen, _app.Hub.IsPaused, Timers.NumberOfTimeouts));

        Timers.ForcePauseTimeout();
        _app.Stepped.Play(1.5);
        Assert.EndsWith(" in 9:58", screen._timerText.Text.English);
        _app.Stepped.Play(592);
        Assert.EndsWith(" in 6s", screen._timerText.Text.English);
        _app.Stepped.Play(9);
        _app.WaitFor("Root");
        Assert.Equal((false, false), (screen.IsOpen, _app.Hub.IsPaused));
    }

    /// <summary>Instead of being told in the middle of it to listen.</summary>
    [Fact]
    public void Who_hears_a_story_is_not_idle()
    {
        Timers.RestartTimeoutTimer(false);
        AudioManager.Instance!.PlayAudioOnChannel(new AudioClip("story", 400000, 1, 10000), AudioChannel.SingleSound);
        _app.Stepped.Play(40);
        Assert.Empty(_heard);
        _app.Stepped.Play(16);
        Assert.Single(_heard);
    }

    [Fact]
    public void The_idle_time_has_room_for_instructions_and_waits_while_it_is_disabled()
    {
        Timers.TimeoutTime = 0;
        Timers.UpdateMultipier(3);
        Assert.Equal(45, Timers.TimeoutTime);
        Timers.UpdateMultipier(1);
        Timers.StartTimeOutTimer([new AudioClip("clip", 40000, 1, 10000), null!]);
        _app.Stepped.Play(18.5);
        Assert.Empty(_heard);
        _app.Stepped.Play(1);
        Assert.Single(_heard);

        // Whoever reads has nothing to tap.
        SceneObject text = new("Text") { new LongText() };
        Scenes.Active.Add(text);
        Assert.Equal(60, Timers.TimeoutTime);
        text.IsActive = false;
        Assert.Equal(15, Timers.TimeoutTime);

        // Disabling refuses to restart it, but doesn't stop it.
        Timers.EnableTimeout(false);
        _app.Stepped.Play(10);
        Timers.RestartTimeoutTimer(false);
        Assert.Equal(1, Timers.NumberOfTimeouts);
        Timers.EnableTimeout(true);

        // Without input nobody can answer.
        Clickable.InputDisabled = true;
        _app.Stepped.Play(100);
        Assert.Single(_heard);
        Clickable.InputDisabled = false;
        _app.Stepped.Play(20);
        Assert.Equal(2, _heard.Count);
    }
}
