using NV.Actions.Data;
using NV.Actions.Engine;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Managers;
using Xunit;
using static NV.Common.ProgressState;
using static NV.Managers.ProgressManager.BoosterBit;

namespace NV.App.Tests;

public sealed class ProgressTests : IDisposable
{
    readonly AppFixture _app = new();
    readonly RewardsData _rewards = Singleton<RewardsData>.Instance;

    public ProgressTests()
    {
        _app.Stepped.Frame();
        _rewards.UpdateSerializedData(new RewardsDataSerializable(), false);
    }

    static ProgressManager Progress => ProgressManager.Instance!;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Results_become_coins_that_are_paid_once()
    {
        Progress.PurpleCoinChance = -1;
        Play(Correct, Correct, Almost, Incorrect, Incomplete);
        Assert.Equal([Green, Green, Yellow, Red], Progress.RewardedBits);
        Assert.Equal((50, 50), (_rewards.BoosterBits, _rewards.XP));

        // An activity may go on and be complete again: only what is new is paid, and the reward shows all of it.
        Complete();
        Assert.Equal((4, 50), (Progress.RewardedBits.Count, _rewards.BoosterBits));
        Progress.GoToProgress(4, false);
        Progress.EnterProgress(Almost, true);
        Complete();
        Assert.Equal([Green, Green, Yellow, Red, Yellow], Progress.RewardedBits);
        Assert.Equal((60, 60), (_rewards.BoosterBits, Progress.BitsRewardedLastActivity));
        _app.Hub.FireRewardLeft();
        Assert.Empty(Progress.RewardedBits);

        // The chance counts for one activity, and a flawless run earns a coin more.
        Assert.Equal(0.25f, Progress.PurpleCoinChance);
        Progress.PurpleCoinChance = 1;
        Play(Correct, Correct);
        Assert.Equal([Purple, Purple, Blue], Progress.RewardedBits);
        Assert.Equal((230, 290), (Progress.BitsRewardedLastActivity, _rewards.BoosterBits));
    }

    /// <summary>Some activities have no steps, and pay only for what was found in them.</summary>
    [Fact]
    public void Steps_and_coins_of_an_earlier_activity_pay_nothing_in_the_next()
    {
        Play(Correct, Incorrect);
        Progress.AddOrangeCoins(50, 2); // and then the student leaves
        _app.AddActivity("One");
        _app.GoTo("One");
        var before = _rewards.XP;
        Complete();
        Assert.Equal((before, 0), (_rewards.XP, Progress.RewardedBits.Count));
    }

    [Fact]
    public void A_bar_pays_only_what_the_activity_gives_on_top()
    {
        Progress.SetupProgress(4, true);
        Progress.AddOrangeCoins(50, 1);
        Progress.AddOrangeCoins(50, 1);
        for (var i = 0; i < 5; i++) Progress.EnterProgress(Correct, true);
        _app.Stepped.Play(2);
        Assert.Equal((true, 1), (Progress.IsProgressBarActive(), Progress._slider.Value));
        Complete();
        Assert.Equal([Orange], Progress.RewardedBits);
        Assert.Equal((100, 100, 0), (Progress.RewardedOrangeBits, _rewards.BoosterBits, Progress.GetNumberOfOrangeCoins()));
    }

    [Theory]
    [InlineData(5, 0, 7 / 11f, 0)]
    [InlineData(5, 4, 1, 0)]
    [InlineData(13, 11, 1, 1)]
    [InlineData(13, 12, 0, -1)]
    [InlineData(35, 34, 16 / 17f, -1)] // more than the bar has by itself
    public void Coins_end_at_the_right_and_go_on_in_a_second_row(int count, int coin, float place, int row)
    {
        Progress.Begin(count, false);
        _app.Stepped.Frame();
        var area = Progress._progressContainer.Rectangle!.Rect;
        var width = Progress.ProgressElements[0].Object.Rectangle!.Size.X;
        var at = Progress.ProgressElements[coin].Object.LocalPosition;
        Assert.Equal(place, (at.X - area.Left - width / 2) / (area.Width - width), 3);
        Assert.Equal(row, Math.Sign(MathF.Round(at.Y - area.Center.Y)));
    }

    [Fact]
    public void Steps_that_dont_exist_change_nothing()
    {
        Progress.SetupProgress(24, false);
        Progress.SetupProgress(0, false);
        Progress.SetupProgress(25, false);
        Progress.GoToPreviousProgress();
        Assert.Equal(["Cannot create fewer than available progress elements.", "Cannot create more than available progress elements.",
            "No progress element at index: -1."], _app.Log.TakeLast(3));
        Assert.Equal(0, Selected);
        Progress.GoToProgress(3, true);
        Progress.GoToProgress(1, true);
        Assert.Equal(3, Selected);
        Progress.GoToProgress(24, false); // past the last one
        Assert.Equal(-1, Selected);
        Progress.EnterProgress(Correct, true);
        Assert.All(Progress.ProgressElements, step => Assert.Equal(Incomplete, step.State));
        Progress.Clear();
        Assert.False(Progress.IsProgressBarActive());
    }

    /// <summary>A machine corrects the last result, and reads what there is to be collected.</summary>
    [Fact]
    public void Machines_record_results_anew_and_read_what_was_earned()
    {
        Var<int> coins = new(0), bits = new(0), level = new(0);
        Var<bool> isNew = new(false);
        Enter(new SetupProgress { Count = 3 }, new SetPurpleBoosterBitChance { PurpleBitChance = 0 }, new SetProgress { Value = Correct });
        Enter(new ResetPreviousProgressByNumber { Value = 1 });
        Assert.Equal((Almost, 1), (Progress.ProgressElements[0].State, Selected));
        Enter(new SetProgressToPrevious());
        Assert.Equal(0, Selected);
        Enter(new SetProgressByNumber { Value = 0 }, new SetProgressByNumber { Value = 2 });
        Complete();
        Enter(new BoosterBitsToCollect { Coins = coins }, new GetCurrentBoosterBits { CurrentBoosterBits = bits },
            new GetPlayerLevel { PlayerLevel = level }, new NeedsTheTutorialVideo { SaveTo = isNew });
        Assert.Equal((2, _rewards.BoosterBits, 1, true), (coins.Value, bits.Value, level.Value, isNew.Value));
        _rewards.RewardSystemTutorialFinished = true;
        Enter(new NeedsTheTutorialVideo { SaveTo = isNew });
        Assert.False(isNew.Value);

        void Enter(params MachineAction[] actions)
        {
            Scenes.Active.Perform(actions);
            _app.Stepped.Frame();
        }
    }

    static int Selected => Progress.ProgressElements.FindIndex(step => step._outline.IsActive);

    void Play(params ProgressState[] results)
    {
        Progress.SetupProgress(results.Length, false);
        foreach (var result in results) Progress.EnterProgress(result, true);
        Complete();
    }

    void Complete()
    {
        _app.Hub.FireActivityComplete();
        _app.Stepped.Play(0.1);
    }
}
