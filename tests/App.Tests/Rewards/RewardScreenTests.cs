using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Rewards;
using NV.Services;
using Xunit;
using static NV.Common.ProgressState;

namespace NV.App.Tests;

public class RewardScreenTests
{
    [Theory, InlineData(Product.NVW, "RewardScreen"), InlineData(Product.NT, "RewardScreenEsp")]
    public void Coins_are_collected_paid_once_and_followed_by_the_next_activity(Product product, string scene)
    {
        using var play = new RewardFixture(product);
        play.Have(new() { BoosterBits = 5, XP = 950 });
        var screen = play.Complete(Correct, Correct, Almost); // 20 + 20 + 10
        Assert.Equal((scene, 3, "5", "1", 0.95f), (Scenes.Active.Name, screen.Coins, screen._balanceText.Text, screen._scoreText.Text,
            screen._progressBar.Value));

        play.Await(() => RewardFixture.Next.Enabled);
        play.Stepped.Play(1);
        Assert.Equal((0, "55", "2", 0f), (screen.Coins, screen._balanceText.Text, screen._scoreText.Text, screen._progressBar.Value));
        Assert.True(screen.HasCollectedEnoughBitsForMuseum());

        SyntheticPointer.Click(RewardFixture.Next.Object);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        play.Await(() => RewardFixture.Hub.RewardSceneNameCheck() && Scenes.Loaded.Count == 1);
        play.Stepped.Play(1);
        Assert.True(RewardFixture.Hub.RewardSceneNameCheck());
        Assert.Single(play.Cloud.Arrived(ArrivalKind.Report));
        var stored = CloudCommunication.GetStudentDataValue<Cloud.DTO.RewardsDataSerializable>("StudentData");
        play.Await(stored.IsComplete);
        Assert.Equal((55, 1000), (stored.Result!.BoosterBits, stored.Result.XP));

        play.Stepped.Play(11); // a batch of the log leaves every ten seconds
        Assert.Contains(play.Cloud.Arrived(ArrivalKind.Log),
            entry => entry.Json.Contains($"\"Activity\":\"{scene}\"") && entry.Json.Contains("\"Student States: Reward "));
    }

    /// <summary>The child can do without it, and reads on, also after another try.</summary>
    [Theory, InlineData("SmoothieOperator"), InlineData("NoSuchGame")]
    public void A_game_that_does_not_come_holds_nobody_up(string game)
    {
        using var play = new RewardFixture();
        play.Have(new() { XP = 950, RewardsTutorialFinished = true, TimeForRewards = true });
        var screen = play.Complete(Correct);
        play.Await(() => RewardFixture.Next.Enabled);
        var source = Scenes.Source;
        Scenes.Source = name => name == game ? null : source!(name);
        screen.Start(screen.GoToMuseumActivity(game));
        var problem = Scenes.FindAll<DiagnosticsVisuals>().Single();
        play.Await(() => problem._goOnButton.Object.IsActiveInScene, 60);
        SyntheticPointer.Click(problem._retryButton.Object);
        play.Stepped.Play(1);
        play.Await(() => problem._goOnButton.Object.IsActiveInScene, 60);
        SyntheticPointer.Click(problem._goOnButton.Object);
        play.Await(() => Scenes.Find<RewardScreen>() is { } back && back != screen && RewardFixture.Next.Enabled, 60);
        Assert.False(problem._DeadScreen.IsActive);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        play.Await(() => RewardFixture.IsInActivity);
    }

    [Fact]
    public void A_pause_on_the_way_back_from_a_game_ends_with_its_screen()
    {
        using var play = new RewardFixture();
        play.Have(new() { XP = 950, RewardsTutorialFinished = true, TimeForRewards = true });
        var screen = play.Complete(Correct);
        play.Await(() => RewardFixture.Next.Enabled);
        screen.Start(screen.GoToMuseumActivity("SmoothieOperator"));
        play.Await(() => Scenes.Active.Name == "SmoothieOperator" && Scenes.Loaded.Count == 1);
        RewardFixture.Hub.ChangeActivity("RewardScreen", 1, 0, Language.None, null);
        RewardFixture.Hub.Pause();
        play.Await(() => !RewardFixture.Hub.RewardSceneNameCheck() && Scenes.Loaded.Count == 1);
        play.Stepped.Play(0.2);
        Assert.True(RewardFixture.Hub.IsPaused);
        RewardFixture.Hub.Resume();
        Assert.Equal((1f, GameState.Activity), (Clock.Scale, RewardFixture.Hub.GameplayState));
    }

    /// <summary>There is nothing to go on with: the time is over.</summary>
    [Fact]
    public void Who_gets_no_farewell_after_a_game_can_sign_out()
    {
        using var play = new RewardFixture();
        play.Have(new() { XP = 950, RewardsTutorialFinished = true, TimeForRewards = true });
        var screen = play.Complete(Correct);
        play.Await(() => RewardFixture.Next.Enabled);
        screen.Start(screen.GoToMuseumActivity("SmoothieOperator"));
        play.Await(() => Scenes.Active.Name == "SmoothieOperator" && Scenes.Loaded.Count == 1);
        var source = Scenes.Source;
        Scenes.Source = name => name == "EndOfSession" ? null : source!(name);
        RewardFixture.Hub.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeOverGracePeriod);
        var problem = Scenes.FindAll<DiagnosticsVisuals>().Single();
        play.Await(() => problem._choice.IsActiveInScene, 60);
        Assert.True(problem._leaveButton.Object.IsActiveInScene);
    }

    [Fact]
    public void With_nothing_to_collect_the_next_activity_comes_by_itself()
    {
        using var play = new RewardFixture();
        play.Complete();
        Assert.False(ProgressManager.Instance!.IsProgressBarActive());
        play.Await(() => RewardFixture.Hub.RewardSceneNameCheck() && Scenes.Loaded.Count == 1);
    }

    [Fact]
    public void Grants_are_paid_at_once_and_shown_one_after_the_other()
    {
        using var play = new RewardFixture();
        play.Have(new() { TeacherAssigned = [new() { amount = 3, activity = "StoryTime (L500)" }, new() { amount = 41, activity = "B" }] });
        var screen = play.Complete(Correct);
        var earned = RewardFixture.Rewards.XP - 880;
        Assert.Equal(earned, ProgressManager.Instance!.BitsRewardedLastActivity);
        play.Await(() => screen._teacherAwardedBitsActivityText.Text == "Story Time");
        Assert.Equal((3, false), (screen.Coins, RewardFixture.Next.Enabled));
        play.Await(() => screen._teacherAwardedBitsActivityText.Text == "B");
        Assert.Equal(40, screen.Coins); // there is no room for more
        play.Await(() => RewardFixture.Next.Enabled);
        Assert.Equal($"{earned + 880}", screen._balanceText.Text);
        Assert.Equal(44, SessionDataManager.Instance!.TotalBits[ProgressManager.BoosterBit.Silver]);
    }

    /// <summary>Every activity may be what a teacher has given them for.</summary>
    [Fact]
    public void Each_name_of_an_activity_has_room_on_the_card_of_a_grant()
    {
        using var play = new RewardFixture();
        var label = play.Complete(Correct)._teacherAwardedBitsActivityText.TextComponent;
        foreach (var activity in Catalogue.Load(BakedContent.Folder).Activities)
        {
            label.Text = RewardScreen.SplitCamelCase(activity.Activity);
            var size = label.Layout.Bounds.Size;
            Assert.True(size.X <= label.BoxSize.X && size.Y <= label.BoxSize.Y && label.Size >= label.MaxSize / 2,
                $"{label.Text}: {size} in {label.BoxSize}, {label.Size} of {label.MaxSize}");
        }
    }

    [Fact]
    public void The_bar_grows_through_several_levels_also_when_more_comes_meanwhile()
    {
        using var play = new RewardFixture();
        var screen = play.Complete(Correct);
        play.Await(() => RewardFixture.Next.Enabled);
        var (level, part) = (int.Parse(screen._scoreText.Text), RewardFixture.Rewards.XPInCurrentLevel);
        screen.IncreaseScore(2000);
        play.Stepped.Play(2);
        screen.IncreaseScore(500);
        play.Stepped.Play(10);
        Assert.Equal(level + 2, int.Parse(screen._scoreText.Text));
        Assert.Equal((part + 500) / 1000f, screen._progressBar.Value, 0.001f);
    }

    [Fact]
    public void A_report_that_does_not_arrive_can_be_sent_again()
    {
        using var play = new RewardFixture();
        CloudDeployment.UseLocal(new("http://127.0.0.1:9"));
        play.Complete(Correct);
        play.Await(() => Overlay.Top is DiagnosticsVisuals { _choice.IsActive: true }, 60);
        var failure = (DiagnosticsVisuals)Overlay.Top!;
        Assert.True(failure._leaveButton.Object.IsActiveInScene);
        CloudDeployment.UseLocal(play.Cloud.Address);
        play.Stepped.Play(0.5);
        SyntheticPointer.Click(failure._retryButton.Object);
        play.Await(() => RewardFixture.IsInActivity); // a quote has filled the time
        Assert.Null(Overlay.Top);
        Assert.Single(play.Cloud.Arrived(ArrivalKind.Report));
    }

    /// <summary>Whoever only looked in may choose again; whoever has played goes on, and the games open with the next level.</summary>
    [Fact]
    public void After_a_reward_game_comes_the_activity_that_was_dealt_before_it()
    {
        using var play = new RewardFixture();
        play.Have(new() { XP = 990 });
        play.Complete(Correct);
        play.Await(() => RewardFixture.Next.Enabled);
        var next = (SessionData.Instance.Activity, SessionData.Instance.DataSetNum);
        var skills = SessionData.Instance.ExpectedSkills;
        foreach (var hasPlayed in (bool[])[false, true])
        {
            play.Await(() => Scenes.Find<FloatingIsland>() != null && RewardFixture.Next.Enabled);
            play.Stepped.Play(1); // the first taps may be meant for coins
            Assert.True(NavBarManager.Instance!.NavbarPauseButton.Enabled);
            SyntheticPointer.Click(Scenes.Find<FloatingIsland>()!.Object);
            play.Await(() => Scenes.Active.Name == "SmoothieOperator" && Scenes.Loaded.Count == 1);
            Assert.Equal(GameState.Museum, RewardFixture.Hub.GameplayState);
            if (hasPlayed) RewardFixture.Rewards.ArrivedAtRewards();
            RewardFixture.Hub.ChangeActivity("RewardScreen", 1, 0, Language.None, null);
            play.Await(() => Scenes.Active.Name != "SmoothieOperator" && Scenes.Loaded.Count == 1);
        }
        play.Await(() => Scenes.Active.Name == next.Activity && Scenes.Loaded.Count == 1);
        Assert.Equal((next, GameState.Activity), ((SessionData.Instance.Activity, SessionData.Instance.DataSetNum),
            RewardFixture.Hub.GameplayState));
        Assert.Equal(skills, SessionData.Instance.ExpectedSkills);
        Assert.Single(play.Cloud.Arrived(ArrivalKind.Report));
        Assert.False(RewardFixture.Rewards.EarnedRewardsVisit);
    }

    [Fact]
    public void Who_hears_the_games_again_can_choose_one_at_once()
    {
        using var play = new RewardFixture();
        play.Have(new() { XP = 990 });
        play.Complete(Correct);
        play.Await(() => Scenes.Find<FloatingIsland>() != null && RewardFixture.Next.Enabled);
        play.Stepped.Play(1);
        SyntheticPointer.Click(NavBarManager.Instance!.NavbarReplayInstructionButton.Object);
        play.Stepped.Play(0.1);
        SyntheticPointer.Click(Scenes.Find<FloatingIsland>()!.Object);
        play.Await(() => Scenes.Active.Name == "SmoothieOperator");
    }

    /// <summary>In activities, help in the student's own language ends with the third time.</summary>
    [Fact]
    public void The_reward_speaks_the_students_own_language_however_often_the_next_activity_was_played()
    {
        using var play = new RewardFixture(); // with Mateo, who speaks Spanish at home
        var screen = play.Complete(Correct);
        SessionData.Instance.TimesThrough = 5;
        Assert.EndsWith("-es", Assert.Single(OwnLanguage.Of(screen._goOnClip)).Name);
    }

    [Fact]
    public void Games_stay_open_over_activities_and_sign_ins_until_one_is_played()
    {
        using var play = new RewardFixture();
        play.Have(new() { XP = 990 });
        play.Complete(Correct);
        play.Await(() => RewardFixture.Next.Enabled);
        SyntheticPointer.Click(RewardFixture.Next.Object); // by a slip
        play.Await(() => RewardFixture.IsInActivity);
        RewardFixture.Hub.Logout(true, false);
        play.Stepped.Play(2);
        play.SignIn();
        play.Choose(Product.NVW);
        play.Complete();
        play.Await(() => Scenes.Find<FloatingIsland>() != null && RewardFixture.Next.Enabled);
        Assert.False(RewardFixture.IsInActivity);
    }

    /// <summary>The farewell is due: what would begin now would have to be cut short.</summary>
    [Fact]
    public void Who_has_no_time_left_plays_next_time()
    {
        using var play = new RewardFixture();
        play.Have(new() { XP = 990, RewardsTutorialFinished = true });
        SessionTimes.Instance.StartSession(1);
        play.Complete(Correct);
        play.Await(() => Scenes.Active.Name == "EndOfSession" || RewardFixture.Next.Enabled);
        play.Stepped.Play(1);
        Assert.Null(Scenes.Find<FloatingIsland>());
        Assert.True(RewardFixture.Rewards.EarnedRewardsVisit);
    }

    /// <summary>A game may go on for some minutes then. The next activity would be cut short.</summary>
    [Fact]
    public void Whose_time_runs_out_in_a_game_gets_the_farewell_after_it()
    {
        using var play = new RewardFixture();
        PlayGame(play);
        SessionTimes.Instance.StartSession(1);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        play.Await(() => Scenes.Active.Name is not ("SmoothieOperator" or "RewardScreen"));
        Assert.Equal("EndOfSession", Scenes.Active.Name);
        Assert.Single(play.Cloud.Arrived(ArrivalKind.Report));
    }

    [Fact]
    public void What_a_teacher_gives_during_a_game_is_shown_after_it()
    {
        using var play = new RewardFixture();
        PlayGame(play);
        play.Have(new() { XP = 1040, RewardsTutorialFinished = true, TeacherAssigned = [new() { amount = 2, activity = "StoryTime" }] });
        SyntheticPointer.Click(RewardFixture.Next.Object);
        play.Await(() => Scenes.Find<RewardScreen>()?._teacherAwardedBitsActivityText.Text == "Story Time");
        play.Await(() => RewardFixture.Next.Enabled);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        play.Await(() => RewardFixture.IsInActivity);
    }

    /// <summary>When the last reward is shown, the cloud has counted the session already.</summary>
    [Fact]
    public void Minutes_of_today_count_once()
    {
        using var play = new RewardFixture();
        SessionTimes.Instance.StartSession(1);
        play.Stepped.Play(61);
        play.Complete(Correct);
        play.Stepped.Play(1);
        var pause = NavBarManager.Instance!._pauseScreenManager;
        pause.Open();
        Assert.Equal("Daily Minutes: 1", pause._sessionTime.Get<Label>()!.Text);
    }

    [Theory, InlineData(Product.NVW, "1 minute"), InlineData(Product.NT, "1 minuto")]
    public void The_farewell_leads_to_the_next_student(Product product, string time)
    {
        using var play = new RewardFixture(product);
        RewardFixture.Hub.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeNearlyExpired);
        play.Await(() => Scenes.Active.Name.StartsWith("EndOfSession", StringComparison.Ordinal) && RewardFixture.Next.Enabled
            && !NavBarManager.Instance!.LoadingOverlay.IsActive);
        Assert.Equal(Language.Spanish, SessionData.Instance.LanguageNVW); // in which the screens over it speak to Mateo
        var totals = Scenes.Find<SessionTotals>()!;
        totals.ShowTime("01:05");
        Assert.Equal(time, totals._time.Object.GetAbove<ScreenReaderElement>()!.Text);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        play.Await(() => Scenes.Find<LoginAdapter>() is { _canvasGroupPanel.Alpha: 1 });
        Assert.Equal(("", ""), (TokenData.Instance.access_token, SessionData.Instance.StudentName));
    }

    [Theory, InlineData(1, 0), InlineData(2, 0), InlineData(8, 0), InlineData(10, -18.75f), InlineData(12, -31)]
    public void Coins_overlap_when_there_are_many(int coins, float spacing)
    {
        using var run = new SteppedRun();
        var area = new Grid();
        var screen = new RewardScreen { _bitArea = area, Coins = coins };
        screen.AdjustSpacing();
        Assert.Equal(new(spacing, 0), area.Spacing);
    }

    /// <summary>After a new level. From then on the arrow leads back.</summary>
    static void PlayGame(RewardFixture play)
    {
        play.Have(new() { XP = 990, RewardsTutorialFinished = true });
        play.Complete(Correct);
        play.Await(() => Scenes.Find<FloatingIsland>() != null && RewardFixture.Next.Enabled);
        play.Stepped.Play(1); // the first taps may be meant for coins
        SyntheticPointer.Click(Scenes.Find<FloatingIsland>()!.Object);
        play.Await(() => Scenes.Active.Name == "SmoothieOperator" && Scenes.Loaded.Count == 1);
        RewardFixture.Rewards.ArrivedAtRewards();
        play.Await(() => RewardFixture.Next.Enabled);
    }
}
