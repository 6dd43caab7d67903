using System.Buffers.Binary;
using System.Numerics;
using NV.Activities.DecodableBooks;
using NV.Activities.DictadosPractica;
using NV.Cloud;
using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.FSMActions;
using NV.FSMActions.Data;
using NV.FSMActions.Gameplay;
using NV.Input;
using NV.Managers;
using NV.Player;
using NV.Recording;
using NV.Services;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

public sealed class RecordingTests
{
    [Theory]
    [InlineData(0, 44)]
    [InlineData(21, 44)]
    [InlineData(100, 200)]
    public void A_recording_is_a_file_whose_header_says_how_long_it_is(int values, int length)
    {
        var file = AudioClipExtensions.GetWavBytes([.. Enumerable.Range(0, values).Select(i => i / 100f)], 12000, 1);
        Assert.Equal((length, length - 8, length - 44),
            (file.Length, BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(4)), BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(40))));
        if (values > 50) Assert.Equal((short)(0.5f * short.MaxValue), BinaryPrimitives.ReadInt16LittleEndian(file.AsSpan(100)));
    }

    [Fact]
    public void Trailing_silence_is_cut_and_an_all_silent_take_is_one_value()
    {
        using var run = new SteppedRun();
        var clip = new AudioClip("clip", 1000, 1, 12000);
        Assert.Equal(1, clip.TrimSilence(0).Samples);
        clip.SetSamples([0, 0.5f, 0, -0.1f]);
        Assert.Equal([0, 0.5f, 0, -0.1f], clip.TrimSilence(0).GetData());
    }

    [Fact]
    public void The_screen_reader_is_not_heard_on_a_recording()
    {
        using var app = new AppFixture();
        ScreenReader.IsOn = true;
        ScreenReader.Say("Record", Common.Language.English);
        Assert.True(ScreenReader.IsSpeaking);
        RecordingManager.Instance!.Start(RecordingManager.Instance.StartRecording("story"));
        Assert.False(ScreenReader.IsSpeaking);
    }

    [Fact]
    public void What_a_student_says_arrives_value_for_value_and_a_new_take_during_the_upload_arrives_too()
    {
        float[] voice = [.. Enumerable.Range(1, 5000).Select(i => MathF.Sin(i) / 2)];
        using var app = new AppFixture(hasCloud: true, voice: voice);
        app.AddActivity("One");
        app.Session.SiteCode = "SCHOOL1";
        app.SignIn("emma", "sun");
        app.Session.SessionActive = true;
        var cloud = app.Cloud!;
        var recorder = RecordingManager.Instance!;

        Say("story|1", 2);
        recorder.UploadRecordings();
        Say("story|1", 1);
        Assert.True(app.Stepped.PlayUntil(() => cloud.Recordings().Count == 1, 20));
        app.Stepped.Play(1);
        recorder.UploadRecordings();
        Assert.True(app.Stepped.PlayUntil(() => cloud.Recordings().Count == 2, 20));

        var (name, sound) = cloud.Recordings()[0];
        Assert.EndsWith("(story)", name);
        var heard = sound.Skip(44).Chunk(2).Select(pair => BinaryPrimitives.ReadInt16LittleEndian(pair)).ToList();
        Assert.InRange(heard.Count, 2 * 12000 - 400, 2 * 12000 + 800);
        Assert.Equal(heard, heard.Select((_, i) => (short)(voice[(i + 22) % voice.Length] * short.MaxValue)));
        Assert.True(cloud.Recordings()[1].Sound.Length < sound.Length);
        Assert.NotNull(recorder.GetSavedRecording("story|1"));

        recorder.Start(recorder.StartRecording("held"));
        app.Stepped.Play(0.5);
        Assert.NotEqual(0, Volume());
        app.Hub.Pause();
        Assert.Equal(0, Volume());
        app.Hub.Resume();

        float Volume()
        {
            Var<float> volume = new(-1);
            Scenes.Active.Perform(new GetRecordingVolume { SaveTo = volume });
            app.Stepped.Frame();
            return volume.Value;
        }

        Say("a", 1);
        Say("b", 1);
        Say("b", 1, sendsBefore: true); // the first take is still in line when there is a new one
        Assert.True(app.Stepped.PlayUntil(() => cloud.Recordings().Count == 4, 20));
        Assert.All(cloud.Recordings(), sent => Assert.Contains(sent.Sound.Skip(44), value => value != 0));

        recorder.Start(recorder.StartRecording("first"));
        app.Stepped.Play(1);
        recorder.StopRecording(null, save: false);
        Say("second", 2); // at once
        Assert.Equal([1, 2], new[] { "first", "second" }.Select(title => MathF.Round(recorder.GetSavedRecording(title)!.Length)));
        app.GoTo("One");
        Assert.Null(recorder.GetSavedRecording("story|1"));

        app.Session.SessionActive = true;
        Say("last", 1);
        recorder.UploadRecordings();
        app.Hub.Logout(true, false);
        Assert.True(app.Stepped.PlayUntil(() => cloud.Recordings().Count == 6, 20), "what was said right before the child left is lost");

        void Say(string title, float seconds, bool sendsBefore = false)
        {
            recorder.Start(recorder.StartRecording(title));
            app.Stepped.Play(seconds);
            if (sendsBefore) recorder.UploadRecordings();
            var isDone = false;
            recorder.StopRecording(_ => isDone = true, save: true);
            Assert.True(app.Stepped.PlayUntil(() => isDone, 1));
        }
    }

    [Fact]
    public void What_a_muted_microphone_records_is_not_sent()
    {
        using var app = new AppFixture(hasCloud: true, voice: [0]);
        app.Session.SiteCode = "SCHOOL1";
        app.SignIn("emma", "sun");
        app.Session.SessionActive = true;
        var recorder = RecordingManager.Instance!;
        recorder.Start(recorder.StartRecording("story"));
        app.Stepped.Play(1);
        recorder.StopRecording(null, save: true);
        app.Stepped.Play(0.1);
        recorder.UploadRecordings();
        Assert.True(Outbox.Instance.IsEmpty);
    }

    /// <summary>Neither the scene nor the student has to wait for the connection.</summary>
    [Fact]
    public void What_was_handed_in_without_a_connection_arrives_after_it_is_back()
    {
        using var app = new AppFixture(hasCloud: true, voice: [0.5f]);
        using var connection = new Connection(app.Cloud!.Address);
        app.AddActivity("One");
        app.Session.SiteCode = "SCHOOL1";
        app.SignIn("emma", "sun");
        app.Session.SessionActive = true;
        CloudDeployment.UseLocal(connection.Address);
        connection.IsBroken = true;
        var recorder = RecordingManager.Instance!;
        Scenes.Active.Perform(new UploadWriting { Writing = "A stork!", Instructions = "What is it?" }, new UploadWriting());
        app.Stepped.Frame();
        TrackingManager.Instance!.SetupQuestion(ScoredQuestionType.NoDistractor, "1", ["cat"], [], []);
        TrackingManager.Instance.ScoreQuestion("Rhymes", correct: true);
        app.Session.SetActivity("One");
        app.Hub.FireActivityComplete();
        foreach (var title in (string[])["first", "second"])
        {
            recorder.Start(recorder.StartRecording(title));
            app.Stepped.Play(1);
            recorder.StopRecording(null, save: true);
            app.Stepped.Play(0.1);
            recorder.UploadRecordings();
        }
        app.Stepped.Play(60);
        Assert.Empty(app.Cloud.Recordings());

        connection.IsBroken = false;
        app.GoTo("One");
        Assert.True(app.Stepped.PlayUntil(() => app.Cloud.Recordings().Count == 2, 20));
        app.Stepped.Play(20);
        Assert.Equal(2, app.Cloud.Recordings().Count);
        Assert.Contains("Rhymes", Assert.Single(app.Cloud.Arrived(ArrivalKind.Tracking)).Json);
        var writing = Assert.Single(app.Cloud.Arrived(ArrivalKind.Artifact)).Json;
        Assert.Contains("A stork!", writing);
        Assert.Contains("What is it?", writing);
        Assert.True(Outbox.Instance.IsEmpty);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Reading_aloud_counts_only_where_it_can_be_heard(bool hasMicrophone)
    {
        using var application = new SteppedApplication(BakedContent.Folder, hasMicrophone: hasMicrophone);
        Assert.True(application.Open("FluentReader"));
        var answers = -1;
        GlobalEventManager.Instance!.ActivityComplete += (_, _) => answers = Answers.Instance.TotalAnswers;
        AutomationManager.Instance!.IsOn = true;
        var module = Scenes.Find<RecordingSteps>()!.Get<StateMachine>()!;
        Assert.True(application.Stepped.PlayUntil(() => module.ActiveStateName == "Choose", 300));
        Assert.Equal(hasMicrophone, NavBarManager.Instance!.RecordModuleManager.ReplayRecordingButton!.Enabled);
        Assert.True(application.Stepped.PlayUntil(() => answers >= 0, 600));
        Assert.Equal(hasMicrophone ? 3 : 0, answers);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_button_that_ends_a_recording_lights_up_for_whoever_says_nothing(bool isHeard)
    {
        using var application = new SteppedApplication(BakedContent.Folder, hasMicrophone: isHeard);
        Assert.True(application.Open("FluentReader"));
        var (module, button) = (Scenes.Find<RecordingSteps>()!.Get<StateMachine>()!, NavButtons.RecordAndStop.Find()!);
        Assert.True(application.Stepped.PlayUntil(() => module.ActiveStateName == "Wait", 60));
        SyntheticPointer.Click(button.Object);
        application.Stepped.Play(12);
        Assert.Equal(("Record", !isHeard), (module.ActiveStateName, button.Get<PulseScale>()!.IsOn));
    }

    /// <summary>A scribble earns its coin and is no mastered letter; a text is kept as it was written.</summary>
    [Theory]
    [InlineData("AlphabetActionScript", "drawn")]
    [InlineData("ApplicationStation", "I read it twice, and this is what I think.")]
    public void What_nobody_judges_is_recorded_and_counts_for_no_skill(string activity, string answer)
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open(activity));
        var isComplete = false;
        GlobalEventManager.Instance!.ActivityComplete += (_, _) => isComplete = true;
        AutomationManager.Instance!.IsOn = true;
        Assert.True(application.Stepped.PlayUntil(() => isComplete, 600));
        Assert.Equal(0, Answers.Instance.TotalAnswers);
        Assert.All(TrackingManager.Instance!.Uploaded!.ScoreData, question =>
        {
            var attempt = question.Attempts.Single();
            Assert.Equal(("NoDistractor", "", true, answer), (question.DataType, question.SkillName, attempt.Correct, attempt.Choice.Single()));
        });
        Assert.DoesNotContain(ProgressManager.BoosterBit.Red, ProgressManager.Instance!.RewardedBits);
    }

    [Fact]
    public void A_sheet_that_was_wiped_clean_is_not_handed_in()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("DictadosPractica"));
        var (sheet, next) = (Scenes.Find<DrawingArea>()!, NavBarManager.Instance!.NavbarNextButton);
        Assert.True(application.Stepped.PlayUntil(() => Scenes.Find<DictadosPractica>()!._gameplayFSM.ActiveStateName == "Sentence 1: Listen", 90));
        foreach (var isWiped in (bool[])[true, false])
        {
            var place = sheet.Object.Position;
            SyntheticPointer.Press(SyntheticPointer.PlaceOf(place));
            application.Stepped.Play(0.1);
            SyntheticPointer.Move(SyntheticPointer.PlaceOf(place + new Vector3(0.5f, 0, 0)));
            application.Stepped.Play(0.1);
            SyntheticPointer.Release();
            application.Stepped.Play(0.5);
            Assert.True(next.Enabled);
            if (!isWiped) continue;
            sheet.Erase();
            application.Stepped.Play(0.5);
            Assert.False(next.Enabled);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_book_offers_to_hear_oneself_only_after_one_could_be_heard(bool hasMicrophone)
    {
        using var application = new SteppedApplication(BakedContent.Folder, hasMicrophone: hasMicrophone);
        Assert.True(application.Open("DecodableBooks", 1, new() { ["Mode"] = "record" }));
        var book = Scenes.Find<DecodableBook>()!;
        AutomationManager.Instance!.IsOn = true;
        Assert.True(application.Stepped.PlayUntil(() => book.Get<StateMachine>()!.ActiveStateName == "Choose", 300));
        Assert.Equal((true, hasMicrophone), (book._recordButton.Enabled, book._playButton.Enabled));
    }
}
