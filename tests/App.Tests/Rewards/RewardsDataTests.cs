using NV.Cloud;
using NV.Cloud.DTO;
using NV.Engine;
using NV.Logging;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Network.Response;
using NV.Settings;
using Xunit;
using static NV.Managers.BoosterBitsOperation;

namespace NV.App.Tests;

public class RewardsDataTests
{
    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(999, 1, 0.999f)]
    [InlineData(1000, 2, 0)]
    [InlineData(2600, 3, 0.6f)]
    public void Every_thousand_of_experience_is_a_level(int xp, int level, float part)
    {
        using var run = new SteppedRun();
        var rewards = new RewardsData(new() { XP = xp }, downloaded: true);
        Assert.Equal((level, part), (rewards.Level, rewards.PercentageOfNextLevelCompleted));
    }

    [Fact]
    public void Only_earned_bits_are_experience_and_each_change_is_told_and_logged_once()
    {
        using var run = new SteppedRun();
        var rewards = Singleton<RewardsData>.Instance;
        rewards.UpdateSerializedData(new() { BoosterBits = 40, XP = 900 }, downloaded: true);
        Scenes.Create("Test").Add(new("Logger") { new RewardsLogger() });
        var (told, lines) = (new List<string>(), new List<string>());
        rewards.BoosterBitsOperationPerformed += (_, args) =>
            told.Add($"{args.BoosterBitsOperation} {args.OldBits}>{args.NewBits} {args.OldXP}>{args.NewXP}");
        Log.Written += line => lines.Add(line.Message);

        rewards.RemoveBoosterBits(100, ItemBought);
        rewards.RefundOldBoosterBits(50, ItemSold);
        Assert.False(rewards.EarnedRewardsVisit);
        rewards.AddNewBoosterBits(1500, ActivityCompleted);

        Assert.Equal(["ItemBought 40>-60 900>900", "ItemSold -60>-10 900>900", "ActivityCompleted -10>1490 900>2400"], told);
        Assert.True(rewards is { EarnedRewardsVisit: true, StudentGainedLevel: true, PercentageOfMuseumVisitCompleted: 0.4f });
        Assert.Contains("Rewards Info: Old XP = 900, New XP = 2400, Old Bits = -10, New Bits = 1490, Booster Bits Operation = ActivityCompleted", lines);
        Assert.Equal(3, lines.Count(line => line.StartsWith("Rewards Info")));
    }

    [Fact]
    public void A_record_that_could_not_be_read_is_never_written_over()
    {
        using var cloud = SignedIn();
        Store(cloud, """{"BoosterBits":"many"}""");
        var answer = cloud.Await(CloudCommunication.GetStudentDataValue<RewardsDataSerializable>("StudentData"));
        Assert.False(answer.Success);

        var rewards = Singleton<RewardsData>.Instance;
        rewards.UpdateSerializedData(answer.Result, answer.Success);
        rewards.AddNewBoosterBits(10, ActivityCompleted);
        rewards.SaveChanges();
        cloud.Stepped.Play(1);
        Assert.Equal("""{"BoosterBits":"many"}""", Stored(cloud));

        rewards.UpdateSerializedData(null, downloaded: true);
        Cloud.SignIn.Change(); // somebody else's turn, whose record has not come yet
        rewards.SaveChanges();
        cloud.Stepped.Play(1);
        Assert.Equal("""{"BoosterBits":"many"}""", Stored(cloud));
    }

    /// <summary>Also where two machines show the same one.</summary>
    [Fact]
    public void A_grant_is_paid_once_and_none_is_lost()
    {
        using var cloud = SignedIn();
        SessionData.Instance.SessionActive = true;
        TeacherAssignedBoosterBits first = new() { amount = 3, activity = "A" }, second = new() { amount = 2, activity = "B" };
        var rewards = Singleton<RewardsData>.Instance;
        Grant(first);
        Refresh();
        Grant(first, first); // another one like it while the student plays
        rewards.PayTeacherBits(60);
        cloud.Stepped.Play(1);
        Assert.Equal([first], rewards.BitsAssignedFromTeacher!);

        Grant(second); // the other one has been paid elsewhere meanwhile
        rewards.PayTeacherBits(60);
        cloud.Stepped.Play(1);
        Assert.Equal([second], rewards.BitsAssignedFromTeacher!);
        Assert.Equal(0, rewards.XP);

        rewards.PayTeacherBits(40);
        cloud.Stepped.Play(1);
        Assert.Contains("""TeacherAssigned":[]""", Stored(cloud));
        Assert.Equal(40, rewards.XP);

        Store(cloud, """{"XP":40,"TeacherAssigned":[{"amount":5}]}"""); // for no activity
        Refresh();
        rewards.PayTeacherBits(100);
        cloud.Stepped.Play(1);
        Assert.Equal(140, rewards.XP);

        void Grant(params TeacherAssignedBoosterBits[] grants) =>
            Store(cloud, Common.JsonRecord.Write(new RewardsDataSerializable { TeacherAssigned = grants }));
        void Refresh()
        {
            var refresh = GlobalEventManager.Instance!.Start(rewards.UpdateTeacherBits());
            Assert.True(cloud.Stepped.PlayUntil(() => refresh.IsDone, 5));
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void What_was_to_be_saved_is_saved_however_the_student_leaves(bool signsOut)
    {
        using var cloud = SignedIn();
        Scenes.Active.Add(new("Session") { new SessionManager() });
        SessionData.Instance.SessionActive = true;
        var rewards = Singleton<RewardsData>.Instance;
        rewards.UpdateSerializedData(null, downloaded: true);
        rewards.AddNewBoosterBits(70, ActivityCompleted);
        rewards.SaveChanges();
        if (signsOut) GlobalEventManager.Instance!.Logout(false, false);
        else SessionManager.Instance!.ForceTokenReset(); // the next one begins after the session's end
        cloud.Stepped.Play(0.4);
        Assert.Equal(signsOut ? 70 : 0, rewards.XP);
        SignIn(cloud);
        Assert.StartsWith("""{"BoosterBits":70,"XP":70,""", Stored(cloud));
    }

    static CloudFixture SignedIn()
    {
        var cloud = new CloudFixture();
        EnginePreferencesProvider.Instance.SetString(PreferenceKeys.CloudSiteCode, "SCHOOL1");
        SignIn(cloud);
        return cloud;
    }

    static void SignIn(CloudFixture cloud) => Assert.True(cloud.Await(CloudCommunication.Authenticate("emma", "sun")).Success);
    static void Store(CloudFixture cloud, string json) =>
        Assert.True(cloud.Await(CloudCommunication.SetStudentDataJson("StudentData", json)).Success);
    static string Stored(CloudFixture cloud) => cloud.Await(CloudCommunication.GetStudentDataValue<string>("StudentData")).Result!;
}
