using NV.Engine;
using NV.Managers;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

/// <summary>A child reads a passage into the microphone, with the panel of the bar.</summary>
public sealed class ReadAloudTests : IDisposable
{
    readonly SteppedApplication _application = new(BakedContent.Folder);
    readonly List<string> _said = [];

    public ReadAloudTests()
    {
        Assert.True(_application.Open("FluentReader"));
        AudioManager.Instance!.ClipPlayed += (_, e) => _said.Add(e.ClipToPlay.Name);
        Until("Wait");
    }

    static NavBarManager Bar => NavBarManager.Instance!;
    static StateMachine Module => Scenes.FindAll<StateMachine>().Single(machine => machine.Name == "Recording Module");

    public void Dispose() => _application.Dispose();

    /// <summary>The question is cut short, and nobody who speaks for a minute is asked whether there is somebody.</summary>
    [Fact]
    public void Nothing_is_heard_but_the_child_however_long_it_reads()
    {
        Tap(Bar.RecordModuleManager.RecordButton!.Object);
        _application.Stepped.Play(0.5);
        Assert.False(AudioManager.Instance!.AudioPlaying);
        _said.Clear();
        _application.Stepped.Play(80);
        Assert.Equal(("", "Record", false), (string.Join(", ", _said), Module.ActiveStateName, Bar.TimeoutScreen.IsOpen));
        Tap(Bar.RecordModuleManager.RecordButton.Object);
        Until("Choose");
        Assert.Equal(80.5, Module.Get<AudioClip>("Clip")!.Length, 0.5);
    }

    /// <summary>What was said before a pause is gone, so the child is invited to begin anew.</summary>
    [Fact]
    public void After_a_pause_the_child_can_record_again()
    {
        Tap(Bar.RecordModuleManager.RecordButton!.Object);
        _application.Stepped.Play(3);
        GlobalEventManager.Instance!.Pause();
        _application.Stepped.Play(1);
        GlobalEventManager.Instance.Resume();
        Until("Wait");
        Assert.False(Bar.RecordModuleManager.RecordingOverlay.IsActive);
        Tap(Bar.RecordModuleManager.RecordButton.Object);
        _application.Stepped.Play(3);
        Tap(Bar.RecordModuleManager.RecordButton.Object);
        Until("Choose");
        Assert.Equal(3, Module.Get<AudioClip>("Clip")!.Length, 0.2);
    }

    [Fact]
    public void A_take_can_be_sent_or_repeated_while_it_is_heard()
    {
        var panel = Bar.RecordModuleManager;
        Record();
        Tap(panel.ReplayRecordingButton!.Object);
        _application.Stepped.Play(1);
        Assert.True(AudioManager.Instance!.AudioPlaying);
        Record();
        Tap(panel.ReplayRecordingButton.Object);
        _application.Stepped.Play(1);
        Assert.True(AudioManager.Instance.AudioPlaying);
        Tap(Bar._nextButton.Object);
        _application.Stepped.Play(0.2);
        Assert.False(AudioManager.Instance.AudioPlaying);
        Until("Wait");

        void Record()
        {
            Tap(panel.RecordButton!.Object);
            _application.Stepped.Play(5);
            Tap(panel.RecordButton.Object);
            Until("Choose");
            Assert.Equal(5, Module.Get<AudioClip>("Clip")!.Length, 0.2);
        }
    }

    [Fact]
    public void The_screen_reader_says_the_passage_and_what_each_button_does()
    {
        var said = new List<string>();
        Log.Written += line =>
        {
            if (line.Message.StartsWith("Reading aloud: ", StringComparison.Ordinal)) said.Add(line.Message[15..]);
        };
        _application.Stepped.Play(2); // the panel is still on its way
        _application.Stepped.PlayUntil(() => !AudioManager.IsListenedTo, 20); // the reader would wait
        _application.Stepped.Play(0.5);
        ScreenReader.IsOn = true;
        for (var i = 0; i < 4; i++) Focus.Step();
        Assert.Equal(("Read this aloud.", "Record", "Play the recording"), (said[0], said[2], said[3]));
        Assert.Contains("Marta was the goalie", said[1]);
        Tap(Bar.RecordModuleManager.RecordButton!.Object);
        Until("Record");
        ScreenReader.Select(Bar.RecordModuleManager.RecordButton.Object, again: true);
        Assert.Equal("Stop", said[^1]);
    }

    void Until(string state) => Assert.True(_application.Stepped.PlayUntil(() => Module.ActiveStateName == state, 10),
        $"'{Module.ActiveStateName}' instead of '{state}'");

    static void Tap(SceneObject target) => SyntheticPointer.Click(SyntheticPointer.PlaceOf(target));
}
