using NV.Cloud;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.MediaSet;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public class ActivityListTests
{
    [Fact]
    public void The_list_and_its_configuration_are_there_after_the_start()
    {
        using var content = new ContentFixture();
        var manager = ActivityMetaManager.Instance!;
        var list = manager.ActivityCollection;
        // the first of a name, and what stands in for another
        Assert.Equal(["One", "Two", "TwoOld"], list.GetAllActivityInfos().Select(entry => entry.ActivityName));
        Assert.Equal(("FirstOne", "One", "Else"), (list.GetSequenceNameBySceneName("One"), list.GetSceneNameBySequenceName("FirstOne"),
            list.GetSceneNameBySequenceName("Else")));
        Assert.Equal(("One", "Two", null),
            (list.GetActivityInfo("one")?.ActivityName, list.GetActivityInfo("Two_Secondary", true)?.ActivityName,
            list.GetActivityInfo("Two_Secondary")));
        Assert.Equal(["FirstOne"], manager.ClientActivitiesSupported.SupportedActivities.Select(activity => activity.Activity));
        Assert.NotEqual("none", manager.GetConfigOrDefault("A", "none"));
        Assert.NotEqual("", EnginePreferencesProvider.Instance.GetString(PreferenceKeys.AppVersion));

        var english = manager.ClientActivitiesSupported.ClientActivitySupport;
        ActivityMetaManager.SetActivityCollectionProduct(Product.NT);
        Assert.Equal(("Spanish", english + 1),
            (manager.ClientActivitiesSupported.Product, manager.ClientActivitiesSupported.ClientActivitySupport));
    }

    /// <summary>Also when it is closed before it knows, and started again.</summary>
    [Theory, InlineData("slow", false), InlineData("slow", true), InlineData("dead", false), InlineData("dead", true)]
    public void An_updated_program_waits_until_it_knows_which_content_is_its_own(string network, bool isStartedAgain)
    {
        using var first = new ContentFixture(before: _ =>
        {
            var preferences = EnginePreferencesProvider.Instance;
            preferences.SetString(PreferenceKeys.AppVersion, "0.9");
            preferences.SetString(PreferenceKeys.MediaVersion, "old");
        });
        using var content = isStartedAgain ? first.Restart(_ => { }) : first;
        using var connection = new Connection(content.Cloud.Address) { IsBroken = network == "dead" };
        if (network == "slow") connection.Holds = "v1.0/metaversion";
        CloudDeployment.UseLocal(connection.Address);
        content.Stepped.Play(network == "slow" ? 5 : 60);
        Assert.DoesNotContain("Using activity meta version: old", content.Log);

        connection.IsBroken = false;
        if (network == "slow") BadNetworkTests.Release(content.Stepped, connection, () => Version() is not ("" or "old"));
        Assert.True(content.Stepped.PlayUntil(() => ActivityMetaManager.Instance!.HasActivities, 60));
        Assert.NotEqual("old", Version());

        static string Version() => EnginePreferencesProvider.Instance.GetString(PreferenceKeys.MediaVersion);
    }

    [Theory]
    [InlineData("")]
    [InlineData("no list")]
    public void Without_the_list_nobody_goes_on_but_all_do_once_it_comes(string text)
    {
        byte[] good = [];
        using var content = new ContentFixture(before: content =>
        {
            good = File.ReadAllBytes(content.FileOf("activitymeta", "activitymeta"));
            if (text == "") File.Delete(content.FileOf("activitymeta", "activitymeta"));
            else content.Serve("activitymeta", ContentFixture.Texts("activitymeta", [], ("ActivityMeta", text)));
        });
        var (failures, isWaitingOver) = (new List<string>(), false);
        content.Stepped.Frame();
        Diagnostics.Instance!.HardFailed += (_, e) => failures.Add(e.Value);
        ActivityMetaManager.Instance!.WaitForActivityCollectionPopulation(() => isWaitingOver = true);
        Assert.True(content.Stepped.PlayUntil(() => failures.Count > 0, 30));
        Assert.Equal((false, "Could not load Activity Meta."), (isWaitingOver, failures[0]));

        var bundle = BundleFile.Read(good);
        content.Serve("activitymeta", bundle);
        Assert.True(content.Stepped.PlayUntil(() => isWaitingOver, 30));
        Assert.True(ActivityMetaManager.Instance.HasActivities);
    }

    /// <summary>They know the new version before its list can be loaded.</summary>
    [Fact]
    public void A_program_that_is_open_can_be_used_once_the_services_suit_it()
    {
        const string List = "activitymeta";
        BundleFile good = null!;
        using var content = new ContentFixture(before: content =>
        {
            good = BundleFile.Read(File.ReadAllBytes(content.FileOf(List, List)));
            content.Serve(List, ContentFixture.Texts(List, [], ("ActivityMeta",
                $$"""{ "appConfig": [{ "Key": "{{ForcedPopupUI.ConfigKeyHardError}}", "Value": "Update!" }] }""")));
            Directory.CreateDirectory(content.FileOf(List, "otherversion"));
            foreach (var file in (string[])[List, List + "_root"])
                File.Move(content.FileOf(List, file), content.FileOf(List, "otherversion/" + file));
            File.WriteAllText(content.FileInContent("version"), "0.9");
        });
        Assert.True(content.Stepped.PlayUntil(() => ActivityMetaManager.Instance!.HasActivities, 10));
        File.Delete(content.FileInContent("version"));
        content.Stepped.Play(20);
        Assert.Empty(ActivityMetaManager.Instance!.ActivityCollection.GetAllActivityInfos());
        content.Serve(List, good);
        Assert.True(content.Stepped.PlayUntil(() => ActivityMetaManager.Instance.ActivityCollection.GetAllActivityInfos().Count > 0, 20));
    }
}
