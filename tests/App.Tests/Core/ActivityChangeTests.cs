using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.MediaSet;
using Xunit;

namespace NV.App.Tests;

public class ActivityChangeTests
{
    [Fact]
    public void A_change_tells_its_steps_in_order_and_leaves_the_new_scene_alone()
    {
        using var app = new AppFixture();
        app.AddActivity("One", new SceneObject("sleepy") { new WaitForLoading() });
        var steps = new List<string>();
        app.Hub.OnStateChanged += (_, e) => steps.Add(e.Value.ToString());
        app.Hub.ActivityReady += (_, _) => steps.Add("ready");
        app.Hub.OnSceneChange += (_, e) => steps.Add($"{e.PreviousScene}>{e.NextScene}");
        app.Hub.OnSceneLoaded += (_, _) => steps.Add("loaded " + app.SceneNames);

        app.GoTo("One", waits: false);
        app.WaitFor("Root One");
        app.Stepped.Play(1);
        Assert.Equal(["Activity", "ready", "Root>One"], steps);
        Scenes.Find<WaitForLoading>()!.IsDone = true;
        app.WaitFor("One");
        Assert.Equal("loaded One", steps[^1]);

        app.AddActivity("Two");
        var frame = Clock.Frame;
        app.GoTo("Two");
        Assert.InRange(Clock.Frame - frame, 1, 6); // a tenth of a second
        Assert.NotNull(NavBarManager.Instance);

        app.Session.SupportLanguage = Language.Spanish;
        app.Hub.ChangeActivity("Two", 2, 3, Language.None, null); // the only scene, loaded anew
        var first = Scenes.Loaded[0];
        Assert.True(app.Stepped.PlayUntil(() => !first.IsLoaded, 5));
        Assert.Equal(("Two", Language.Spanish, 2, 0), (app.SceneNames, app.Session.SupportLanguage, app.Session.DataSetNum,
            app.Session.ActivitySpecificData.Count));
    }

    [Fact]
    public void An_activity_that_was_left_does_not_go_on_beside_the_next()
    {
        using var app = new AppFixture();
        app.AddActivity("One", new SceneObject("game") { new StateMachine("Gameplay") { States = [new("Play")] } });
        app.AddActivity("Two", new SceneObject("hangs") { new WaitForLoading() });
        app.GoTo("One");
        var game = Assert.Single(Machines.Running, machine => machine.Name == "Gameplay");
        app.GoTo("Two", waits: false);
        Assert.False(game.IsOn);
    }

    /// <summary>It is stopped when the change begins, and whoever reads line by line takes that for the end of a line.</summary>
    [Fact]
    public void Who_reads_aloud_falls_silent_with_the_scene()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.AddActivity("Two");
        app.GoTo("One");
        Scenes.Active.Add(new("reader") { new Reader() });
        app.Stepped.Play(0.1);
        Assert.True(AudioManager.Instance!.AudioPlaying);
        app.GoTo("Two");
        app.Stepped.Play(0.1);
        Assert.False(AudioManager.Instance.AudioPlaying);
    }

    sealed class Reader : Component
    {
        protected override void Started() => Start(Read());

        static IEnumerator<Wait> Read()
        {
            while (true)
            {
                var line = AudioManager.Instance!.PlayAudioOnChannel(AudioFixture.Clip("line", 10), AudioChannel.SingleSound);
                while (!line.IsComplete()) yield return Wait.Frame;
            }
        }
    }

    [Fact]
    public void The_latest_request_wins_whatever_the_earlier_ones_are_doing()
    {
        using var app = new AppFixture();
        app.AddActivity("One", new SceneObject("hangs") { new WaitForLoading() });
        app.AddActivity("Two");
        app.AddActivity("Three");
        app.GoTo("One", waits: false);
        app.GoTo("Two", waits: false);
        app.GoTo("Three");
        app.Stepped.Play(1);
        Assert.Equal("Three", app.SceneNames);
        Assert.Equal(["three_root", "three/three"], LoadedActivityBundles());

        app.GoTo("One", waits: false);
        app.WaitFor("Three One");
        app.GoTo("Two");
        Assert.Equal(["two_root", "two/two"], LoadedActivityBundles());
    }

    [Fact]
    public void A_reward_screen_stays_until_its_next_button()
    {
        using var app = new AppFixture();
        app.AddActivity("RewardScreen");
        app.AddActivity("One");
        app.AddActivity("Two");
        app.GoTo("RewardScreen");
        var ready = 0;
        app.Hub.ActivityReady += (_, _) => ready++;
        app.GoTo("One", waits: false);
        app.Stepped.Play(1);
        Assert.Equal((1, "RewardScreen"), (ready, app.SceneNames));
        app.Hub.LoadNextScene();
        app.WaitFor("One");

        app.GoTo("RewardScreen");
        app.GoTo("Two", waits: false);
        app.Hub.LoadNextScene(); // before the content is there
        app.WaitFor("Two");
        app.GoTo("RewardScreen");
        app.GoTo("One", waits: false);
        app.Stepped.Play(0.5);
        app.Hub.ChangeActivity(forceLoad: true);
        app.WaitFor("One");
    }

    [Theory]
    [InlineData("Missing", false)]
    [InlineData("Broken", true)]
    public void What_cannot_be_loaded_leaves_the_old_scene_and_a_way_out(string activity, bool hasBundles)
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        if (hasBundles) app.AddActivity([activity, "Other"]); // its scene is then cut off
        app.GoTo("One");
        Scenes.Source = hasBundles ? name => name == activity ? null : Bundle.BuildScene(name) : Scenes.Source;
        var failures = new List<string>();
        Diagnostics.Instance!.InternetFailed += (_, e) => failures.Add(e.Value);
        app.GoTo(activity, waits: false);
        Assert.True(app.Stepped.PlayUntil(() => failures.Contains("Error loading bundles for scene: " + activity), 20));
        Assert.Equal(("One", true, true), (app.SceneNames, Diagnostics.Instance.Recoverable, Camera.Main != null));

        app.Hub.Pause(); // as the failure screen does
        app.Hub.PushState(GameState.Error);
        app.Hub.PopAndAssert(GameState.Error);
        app.Hub.Logout(true, false);
        app.WaitFor("Root");
        app.GoTo("One");
    }

    /// <summary>
    /// All of it came: a book whose number doesn't exist, or no scene. It is dealt a few times; if the sequencer has reasons to deal it for
    /// ever, nobody who has gone stays signed in.
    /// </summary>
    [Theory, InlineData(true, false), InlineData(false, false), InlineData(true, true)]
    public void What_nobody_can_play_gives_way_to_something_else(bool hasScene, bool isBegun)
    {
        const string name = "vamosaleer";
        using var student = new RewardFixture(Product.NT);
        student.Cloud.Deal("mateo", "Spanish", name);
        var source = Scenes.Source;
        Scenes.Source = scene => scene != name ? source(scene) : hasScene ? WithoutBook(source(scene)!) : null;
        var failures = new List<string>();
        Diagnostics.Instance!.HardFailed += (_, e) => failures.Add(e.Value);
        student.Complete(ProgressState.Correct);
        if (isBegun) student.Await(CloudCommunication.SaveActivityProgress(new()
        {
            Activity = name, Product = "Spanish", ActivitySavedDataCollection = [new() { Key = "Page", Value = "1" }],
        }).IsComplete);
        student.Await(() => RewardFixture.Next.Enabled);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        if (isBegun) student.Await(() => TokenData.Instance.access_token == "" && Scenes.Find<LoginAdapter>() != null, 700);
        else student.Await(() => RewardFixture.IsInActivity && Scenes.Active.Name != name && Diagnostics.Instance!.Retry == null, 60);
        Assert.StartsWith(hasScene ? "Failed to load bookdata" : "Error loading bundles", failures[0]);

        static async Task<IReadOnlyList<SceneObject>> WithoutBook(Task<IReadOnlyList<SceneObject>> building)
        {
            var roots = await building;
            var script = roots.SelectMany(root => root.GetAllBelow<NV.Books.GlossaryBook>(withInactive: true)).Single();
            script._json = new() { Text = System.Text.RegularExpressions.Regex.Replace(script._json.Text, @"""BookNumber"":\s*""\d+""", "\"BookNumber\":\"999\"") };
            return roots;
        }
    }

    /// <summary>The content that one student no longer waits for must not come between the next one and the first activity.</summary>
    [Fact]
    public void A_change_that_nobody_wants_any_more_disturbs_nobody()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        var troubles = new List<string>();
        Diagnostics.Instance!.InternetFailed += (_, e) => troubles.Add(e.Value);
        app.GoTo("Missing", waits: false);
        app.Stepped.Play(1);
        Assert.True(Diagnostics.Instance.ProblemsExist);

        app.Hub.Logout(true, false);
        app.Stepped.Play(1);
        app.GoTo("One", waits: false);
        app.WaitFor("One", 0.5);
        app.Stepped.Play(14);
        Assert.Empty(troubles);
        Assert.False(Diagnostics.Instance.ProblemsExist);
        Assert.Equal(["one_root", "one/one"], LoadedActivityBundles());
    }

    [Fact]
    public void What_failed_can_be_tried_again()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        app.GoTo("Late", waits: false);
        Assert.True(app.Stepped.PlayUntil(() => Overlay.Top is DiagnosticsVisuals { _choice.IsActive: true }, 20));
        app.AddActivity("Late");
        SyntheticPointer.Click(((DiagnosticsVisuals)Overlay.Top!)._retryButton.Object);
        app.WaitFor("Late");
        Assert.Null(Overlay.Top);
    }

    [Fact]
    public void What_a_scene_loads_besides_goes_with_it()
    {
        using var app = new AppFixture();
        foreach (var name in (string[])["One", "Two", "Book", "Other"]) app.AddActivity(name);
        app.GoTo("One");
        var script = new WaitForLoading { IsDone = true };
        Scenes.Active.Add(new("Script") { script });
        script.Start(Read());
        app.Stepped.Play(1);
        Assert.Equal(["one_root", "one/one", "book_root", "book/book", "other_root", "other/other"], LoadedActivityBundles());
        app.GoTo("Two");
        Assert.Equal(["two_root", "two/two"], LoadedActivityBundles());

        IEnumerator<Wait> Read()
        {
            var loader = SceneLoader.Instance!;
            yield return loader.Start(loader.LoadBundles("Book", ["book/book"]));
            yield return loader.Start(loader.LoadBundles("Other", ["other/other"]));
            yield return loader.Start(loader.LoadBundles("Book", ["book/book"])); // and again
        }
    }

    [Fact]
    public void Signing_out_works_under_any_pile_of_screens_and_from_a_scene_that_hangs()
    {
        using var app = new AppFixture();
        app.AddActivity("One", new SceneObject("hangs") { new WaitForLoading() });
        app.GoTo("One", waits: false);
        app.WaitFor("Root One");
        app.Hub.Pause();
        app.Hub.PushState(GameState.TechnicalDetails);
        app.Hub.Pause();
        Assert.Equal((0f, false), (Clock.Scale, app.Hub.InputEnabled));
        app.Session.SessionActive = true;
        var ends = new List<SessionEndingStatus>();
        app.Hub.OnSessionEnd += (_, e) => ends.Add(e.Status);
        app.Hub.OnLogout += (_, _) => throw new InvalidOperationException("a broken part");

        app.Hub.Logout(true, false);
        app.Stepped.Frame();
        app.Hub.Pause(); // a request fails on the way out
        app.Hub.PushState(GameState.Error);
        app.WaitFor("Root");
        Assert.Equal((1f, true, GameState.Login), (Clock.Scale, app.Hub.InputEnabled, app.Hub.GameplayState));
        Assert.Equal([SessionEndingStatus.ForcedExit], ends);
        Assert.Equal((1, 1), (Scenes.FindAll<GlobalEventManager>().Count, Scenes.FindAll<NavBarManager>().Count));
    }

    /// <summary>Also while the next scene takes the place of the last. It is nobody's by then, and what still wants another comes too late.</summary>
    [Fact]
    public void Whoever_signs_out_during_a_change_of_activity_is_out()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.AddActivity("Two");
        var completed = 0;
        app.Hub.ActivityComplete += (_, _) => completed++;
        for (var moment = 0; moment < 10; moment++)
        {
            app.GoTo("One");
            app.GoTo("Two", waits: false);
            for (var frames = moment; frames > 0; frames--) app.Stepped.Frame();
            app.Hub.Logout(true, false);
            for (var frames = 0; frames < 25; frames++)
            {
                app.Stepped.Frame();
                app.Hub.FireActivityComplete();
                app.GoTo("One", waits: false);
            }
            Assert.Equal((moment, 0), (moment, completed));
            app.Stepped.Play(1);
            Assert.Equal((moment, "Root"), (moment, app.SceneNames));
        }
    }

    [Fact]
    public void A_pause_holds_below_other_screens_and_over_a_change_of_activity()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        var heard = new List<string>();
        app.Hub.OnPause += (_, _) => heard.Add("pause");
        app.Hub.OnPauseEnd += (_, _) => heard.Add("end");
        Clickable.InputDisabled = true;
        app.Hub.Pause();
        app.Hub.Pause();
        app.Hub.PushState(GameState.Error);
        app.Hub.Pause();
        app.Hub.Resume();
        app.Hub.Resume(); // Error lies above
        Assert.Equal((0f, GameState.Error), (Clock.Scale, app.Hub.GameplayState));
        app.Hub.PopAndAssert(GameState.Error);

        app.Hub.ChangeActivity(forceLoad: true);
        var old = Scenes.Loaded[0];
        Assert.True(app.Stepped.PlayUntil(() => !old.IsLoaded, 5));
        Assert.True(app.Hub.IsPaused);
        app.Hub.Resume();
        Assert.Equal((1f, GameState.Activity, true), (Clock.Scale, app.Hub.GameplayState, app.Hub.InputEnabled));
        Assert.Equal(["pause", "end"], heard);

        app.Hub.Pause();
        Clickable.InputDisabled = false; // an instruction ended when a sound of the settings was heard
        app.Hub.Resume();
        Assert.True(app.Hub.InputEnabled);
    }

    /// <summary>Each hears of both in their order, and in the end time runs.</summary>
    [Theory, InlineData("state"), InlineData("pause"), InlineData("signs out")]
    public void Whoever_ends_a_pause_as_it_begins_leaves_none_behind(string moment)
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        var heard = new List<string>();
        if (moment == "pause") app.Hub.OnPause += (_, _) => app.Hub.Resume();
        else
            app.Hub.OnStateChanged += (_, e) =>
            {
                if (e.Value != GameState.Paused) return;
                if (moment == "state") app.Hub.Resume();
                else app.Hub.Logout(true, false);
            };
        app.Hub.OnPause += (_, _) => heard.Add("pause");
        app.Hub.OnPauseEnd += (_, _) => heard.Add("end");
        app.Hub.Pause();
        Assert.Equal((1f, false), (Clock.Scale, app.Hub.IsPaused));
        Assert.Equal(moment == "pause" ? ["pause", "end"] : [], heard);
    }

    [Fact]
    public void The_lowest_variant_up_to_the_students_grade_is_shown_and_its_content_goes_with_it()
    {
        using var app = new AppFixture();
        app.AddActivity(["One", "OneThird", "OneFirst"]);
        app.AddActivity("Two");
        ActivityMetaManager.Instance!.ParseActivityMetaJson("""
            [{ "ActivityName": "One", "SequenceName": "One", "Datasets": [1], "Variants": [
              { "VariantActivity": "OneThird", "VariantReason": "Grade Level", "VariantValue": "Third", "IsEnabled": true },
              { "VariantActivity": "OneFirst", "VariantReason": "Grade Level", "VariantValue": "First", "IsEnabled": true },
              { "VariantActivity": "OneOff", "VariantReason": "Grade Level", "VariantValue": "PreK", "IsEnabled": false },
              { "VariantActivity": "OneOdd", "VariantReason": "Mood", "VariantValue": "PreK", "IsEnabled": true }] }]
            """);
        ActivityMetaManager.Instance.PopulateActivityCollections();
        app.Session.GradeLevel = GradeLevel.Fifth;
        app.GoTo("One", waits: false);
        app.WaitFor("OneFirst");
        Assert.Equal("OneFirst", app.Session.VariantSceneName);
        app.GoTo("Two");
        Assert.Equal(["two_root", "two/two"], LoadedActivityBundles());
        app.Session.GradeLevel = GradeLevel.Kindergarten;
        app.GoTo("One");
        Assert.Equal("", app.Session.VariantSceneName);
    }

    [Fact]
    public void Keys_work_for_those_who_may_use_them()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        var (back, skips, inputs) = (0, 0, 0);
        app.Hub.NavigateBack += (_, _) => back++;
        app.Hub.Skip += (_, _) => skips++;
        app.Hub.OnInput += (_, _) => inputs++;
        Press(Key.Escape);
        Press(Key.F8);
        app.Hub.IsAdmin = true;
        Press(Key.F8);
        Assert.Equal((1, 1, 3), (back, skips, inputs));

        void Press(Key key)
        {
            PointerInput.ReportKey(key, isDown: true);
            app.Stepped.Frame();
            PointerInput.ReportKey(key, isDown: false);
            app.Stepped.Frame();
        }
    }

    static string[] LoadedActivityBundles() =>
        [.. Bundle.Loaded.Select(bundle => bundle.Name).Where(name => name.Contains("_root") || name.Contains('/'))
        .Where(name => !name.StartsWith("prefabs"))];
}
