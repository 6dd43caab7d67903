using NV.Actions.Data;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public class DataActionTests
{
    [Fact]
    public void A_scene_that_runs_by_itself_gets_the_first_dataset()
    {
        using var test = new ActionFixture();
        Var<int> dataset = new(0), times = new(0);
        var session = SessionData.Instance;
        session.SetDataset(5);
        test.Enter(new GetDataset { Dataset = dataset, TimesPlayed = times });
        Assert.Equal((1, 0, 1, 5), (dataset.Value, times.Value, session.DataSetNum, session.PreviousDataSetNum));

        (session.Activity, session.TimesThrough) = ("Anything", 4);
        session.SetDataset(3);
        test.Enter(new GetDataset { Dataset = dataset, TimesPlayed = times });
        Assert.Equal((3, 4), (dataset.Value, times.Value));
    }

    [Fact]
    public void Data_is_kept_unless_it_may_be_overwritten()
    {
        using var test = new ActionFixture();
        Var<string> value = new("as it was");
        test.Enter(
            new GetActivitySpecificDatas { Key = "Mode", Value = value },
            new SetActivitySpecificDatas { Key = "Mode", Value = "easy" },
            new SetActivitySpecificDatas { Key = "Mode", Value = "hard", Overwrite = false },
            new SetActivitySaveData { Key = "Page", Value = "3" });
        Assert.Equal("as it was", value.Value);
        Assert.Equal("easy", SessionData.Instance.ActivitySpecificData["Mode"]);
        Assert.Equal("3", SessionData.Instance.ActivitySaveData["Page"]);
    }

    [Theory, InlineData(Language.English, 9, false), InlineData(Language.Spanish, 2, false), InlineData(Language.Spanish, 3, true)]
    public void A_translation_is_on_demand_once_the_activity_is_known(Language support, int timesThrough, bool isOnDemand)
    {
        using var test = new ActionFixture();
        ProductSetting.Instance.Product = Product.NVW;
        (SessionData.Instance.SupportLanguage, SessionData.Instance.TimesThrough) = (support, timesThrough);
        Var<bool> flag = new(!isOnDemand), isEnglish = new(false);
        test.Enter(new GetPlayerLanguage { TranslateFlagIsAvailable = flag, IsEnglishFirstLanguage = isEnglish });
        Assert.Equal((isOnDemand, support == Language.English), (flag.Value, isEnglish.Value));
    }

    [Fact]
    public void Bits_are_spent_and_given_back_only_as_far_as_they_go()
    {
        using var test = new ActionFixture();
        var rewards = Singleton<RewardsData>.Instance;
        (rewards.BoosterBits, rewards.XP) = (96, 100);
        Var<bool> refund = new(false), removal = new(false), isSaved = new(true);
        test.Enter(new AddBoosterBits { BitsToAdd = 5, AreNewBits = false, AddFailed = refund },
            new RemoveBoosterBits { BitsToRemove = 97, RemoveFailed = removal });
        Assert.Equal((true, true, 96), (refund.Value, removal.Value, rewards.BoosterBits));

        test.Enter(
            new RemoveBoosterBits { BitsToRemove = 96, RemoveFailed = removal },
            new AddBoosterBits { BitsToAdd = 5, AreNewBits = false, AddFailed = refund },
            new AddBoosterBits { BitsToAdd = 10 }, new SaveRewardsData { SaveSuccessful = isSaved, Wait = true });
        Assert.Equal((false, false, 15, 110), (refund.Value, removal.Value, rewards.BoosterBits, rewards.XP));
        Assert.False(isSaved.Value); // it was never read
    }
}
