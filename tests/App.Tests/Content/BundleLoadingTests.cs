using System.Security.Cryptography;
using AssetBundles;
using NV.Common;
using NV.Engine;
using NV.Network.Cloud.Session;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public class BundleLoadingTests
{
    [Fact]
    public void What_was_fetched_once_needs_no_server_after_a_restart_and_a_damaged_copy_is_fetched_again()
    {
        using var first = new ContentFixture();
        first.Serve("one", ContentFixture.Texts("one/one", [], ("story", "The red hen")));
        Assert.True(first.Load("One"));
        Assert.Equal("The red hen", first.Text("story"));
        var served = first.FileOf("one", "one/one");
        File.Move(served, served + ".away");

        using var second = first.Restart();
        Assert.True(second.Load("One"));
        Assert.Single(second.Log, line => line.StartsWith("Pulling cached bundle http") && line.EndsWith("one/one"));
        var kept = second.Cached.Single(file => new FileInfo(file).Length == new FileInfo(served + ".away").Length);
        File.WriteAllBytes(kept, File.ReadAllBytes(kept)[..^3]);
        File.Move(served + ".away", served);

        using var third = second.Restart();
        Assert.True(third.Load("One"));
        Assert.Equal("The red hen", third.Text("story"));
        Assert.Equal(File.ReadAllBytes(served), File.ReadAllBytes(kept));
    }

    [Fact]
    public void On_a_disk_that_is_nearly_full_nothing_is_kept()
    {
        var folder = Directory.CreateTempSubdirectory("cache").FullName;
        var (known, other) = (new string('a', 32), new string('b', 32));
        new BundleCache(folder).Keep(known, [1]);
        var full = new BundleCache(folder, leastFree: 1L << 60);
        Assert.True(full.Has(known));
        full.Keep(other, [1]);
        full.Trim();
        Assert.True(SpinWait.SpinUntil(() => !full.Has(known), TimeSpan.FromSeconds(20)));
        Assert.False(full.Has(other));
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("cut off")]
    [InlineData("changed")]
    [InlineData("a page")]
    [InlineData("another bundle")]
    [InlineData("missing")]
    [InlineData("missing", "one/one_ds.1")]
    public void A_bundle_that_is_not_what_the_manifest_promises_is_neither_used_nor_kept(string damage, string bundle = "one/one")
    {
        using var content = new ContentFixture();
        content.Serve("one", ContentFixture.Texts("one/one", ["one/one_ds.1"], ("story", "The red hen")),
            ContentFixture.Texts("one/one_ds.1", []));
        var file = content.FileOf("one", bundle);
        var bytes = File.ReadAllBytes(file);
        var kept = content.Cached.Length + 1; // the other one comes
        File.Delete(file);
        if (damage != "missing")
            File.WriteAllBytes(file, damage switch
            {
                "cut off" => bytes[..(bytes.Length / 2)],
                "changed" => [.. bytes[..^1], (byte)(bytes[^1] + 1)],
                "a page" => "<html>Sign in to the school's network</html>"u8.ToArray(),
                _ => ContentFixture.Texts("one/one", [], ("story", "Somebody else's")).Write(),
            });
        Assert.False(content.Load("One"));
        Assert.Equal((false, kept), (content.Bundles.IsAssetBundleDownloaded(bundle), content.Cached.Length));
        Assert.Equal(4,
            content.Log.Count(line => line.StartsWith(damage == "missing" ? "Failed Request Code [404]"
            : "Asset bundle downloaded but is malformed: http")));
        Assert.Contains(content.Log, line => line.StartsWith($"Failed to download bundle: {bundle} "));

        File.WriteAllBytes(file, bytes); // and the next try works
        Assert.True(content.Load("One"));
    }

    [Fact]
    public void What_is_not_listed_fails_instead_of_leaving_the_last_activitys_bundles_to_the_next()
    {
        using var content = new ContentFixture();
        content.Serve("one", ContentFixture.Texts("one/one", []));
        Assert.True(content.Load("One"));
        Assert.False(content.Load("Unheard")); // not in the list of activities
        content.Serve("two", ContentFixture.Texts("two/other", []));
        Assert.False(content.Load("Two")); // its scene is not in its manifest
        var problems = new List<string>();
        Diagnostics.Instance!.HardFailed += (_, e) => problems.Add(e.Value);
        File.Delete(content.FileOf("two", "two_root"));
        content.Bundles.UnloadAllBundles();
        Assert.False(content.Load("Two"));
        Assert.Equal(["No Manifest Found."], problems);
    }

    [Theory]
    [InlineData(Language.None, "3", "one/one one/words_ds.3")]
    [InlineData(Language.English, "1", "one/one one/words_ds.1")]
    [InlineData(Language.Spanish, "3", "one/one one/words_ds.3 one/help_lang.spanish one/story.spanish_3 one/extra")]
    [InlineData(Language.Korean, "9", "one/one")]
    public void Bundles_come_in_the_variants_for_language_and_dataset_that_exist(Language language, string dataset, string expected)
    {
        using var content = new ContentFixture();
        string[] needed = ["one/words_ds.1", "one/help_lang.english", "one/story.english_1"];
        string[] others = ["one/words_ds.3", "one/help_lang.spanish", "one/extra"];
        content.Serve("one", [ContentFixture.Texts("one/one", needed), ContentFixture.Texts("one/story.spanish_3", ["one/extra"]),
            .. needed.Concat(others).Select(name => ContentFixture.Texts(name, []))]);
        SessionData.Instance.SupportLanguage = language;
        Assert.True(content.Load("One", dataset));
        Assert.Equal(expected.Split(' ').Order(), content.Bundles.LoadedAssetBundles.Where(name => name.StartsWith("one/")).Order());
    }

    [Fact]
    public void A_bundle_that_two_activities_use_is_fetched_once_and_goes_with_the_last()
    {
        using var content = new ContentFixture();
        var shared = ContentFixture.Texts("shared", [], ("both", "shared"));
        content.Serve("one", ContentFixture.Texts("one/one", ["shared"], ("questions", "of one"), ("rest", "of one")), shared);
        content.Serve("two", ContentFixture.Texts("two/two", ["shared"], ("questions", "of two")), shared);
        Assert.True(content.Load("One") && content.Load("Two"));
        Assert.Equal(("of two", "of one", "shared"), (content.Text("questions"), content.Text("rest"), content.Text("both")));
        Assert.Null(content.Bundles.GetBundleNameForAsset("rest", limitToCurrentActivity: true));

        content.Bundles.UnloadBundlesForScene("One");
        Assert.Equal((null, "shared"), (content.Text("rest"), content.Text("both")));
        content.Bundles.UnloadBundlesForScene("Two");
        Assert.Equal(["activitymeta_root", "activitymeta"], content.Bundles.LoadedAssetBundles);
    }

    [Fact]
    public void Whoever_asks_for_a_bundle_on_its_way_waits_for_it_and_nobody_keeps_one_whose_scene_has_gone()
    {
        using var content = new ContentFixture();
        content.Serve("one", ContentFixture.Texts("one/one", []));
        content.Run(content.Bundles.InitializeManifest("One", "", false));
        var first = content.Bundles.Start(content.Bundles.LoadAssetBundle("one/one"));
        var second = content.Bundles.Start(content.Bundles.LoadAssetBundle("one/one"));
        Assert.Equal((false, false, null), (first.IsDone, second.IsDone, content.Bundles.GetLoadedAssetBundle("one/one")));
        Assert.True(content.Stepped.PlayUntil(() => second.IsDone, 5));
        Assert.True(content.Bundles.IsAssetBundleDownloaded("one/one"));
        Assert.Single(content.Log, line => line == "Download URL: linux/one_root/v1/one/one");

        content.Bundles.UnloadBundlesForScene("One");
        content.Run(content.Bundles.InitializeManifest("One", "", false));
        var third = content.Bundles.Start(content.Bundles.LoadAssetBundle("one/one"));
        content.Bundles.UnloadBundlesForScene("One");
        Assert.True(content.Stepped.PlayUntil(() => third.IsDone, 5));
        Assert.DoesNotContain(Bundle.Loaded, bundle => bundle.Name.StartsWith("one"));
    }

    [Fact]
    public void What_is_still_being_baked_is_waited_for_and_wanted_first()
    {
        using var content = new ContentFixture();
        content.Serve("one", ContentFixture.Texts("one/one", []));
        var (news, wanted) = (content.FileInContent(".baking"), content.FileInContent(".wanted"));
        File.WriteAllText(news, $"{System.Environment.ProcessId}\ntwo 0\none 40\n");
        var loading = content.Bundles.Start(content.Bundles.InitializeManifest("One", "", false));
        Await(() => BundleExchange.Percent == 40);
        Assert.Equal("one", File.ReadLines(wanted).Last());
        Assert.False(loading.IsDone);

        File.WriteAllText(news, $"{System.Environment.ProcessId}\ntwo 0\n");
        Await(() => loading.IsDone);
        Assert.Equal((true, -1), (content.Bundles.ManifestAvailable, BundleExchange.Percent));

        // The server is asked again by the clock on the wall, and frames go on meanwhile, as in a window.
        void Await(Func<bool> condition)
        {
            for (var frames = 0; !condition(); frames++)
            {
                Assert.True(frames < 10_000, "it never comes");
                Thread.Sleep(5);
                content.Stepped.Run.Frame(0.001);
            }
        }
    }

    /// <summary>One that only keeps the line open would keep the child waiting for ever.</summary>
    [Theory]
    [InlineData(16_000, 0, true)]
    [InlineData(1, 0, false)]
    [InlineData(12_000, 2, true, "http://127.0.0.1:9/media/")] // the only one that is there
    public void A_slow_server_has_time_for_a_large_bundle_as_long_as_it_brings_some_of_it(int part, int retries, bool comes,
        params string[] others)
    {
        using var content = new ContentFixture();
        using var connection = new Connection(content.Cloud.Address) { Trickles = part };
        content.Serve("one", ContentFixture.Texts("one/one", [], ("story", Convert.ToHexString(RandomNumberGenerator.GetBytes(500_000)))));
        content.Servers.MediaServers.UpdateMediaServersList([connection.Address + "media/", .. others]);
        var download = YieldableHelpers.AssetBundleYieldable("linux/one_root/v1/one/one", "", null, retries);
        for (var until = Clock.RealNow + 200; !download.IsComplete() && Clock.RealNow < until; content.Stepped.Run.Frame(0.05)) Thread.Sleep(5);
        Assert.Equal((true, comes), (download.IsComplete(), download.Success));
    }

    /// <summary>The school's own one has failed once, and the far one has been the current one since.</summary>
    [Fact]
    public void A_slow_server_makes_way_for_a_quick_one_that_stands_before_it()
    {
        using var content = new ContentFixture();
        using var connection = new Connection(content.Cloud.Address) { Trickles = 400 };
        content.Serve("one", ContentFixture.Texts("one/one", [], ("story", Convert.ToHexString(RandomNumberGenerator.GetBytes(500_000)))));
        var (servers, quick) = (content.Servers.MediaServers, content.Cloud.Address + "media/");
        servers.UpdateMediaServersList([quick, connection.Address + "media/"]);
        servers.UseNextMediaServerIfAny();
        var download = YieldableHelpers.AssetBundleYieldable("linux/one_root/v1/one/one", "", null, 3);
        for (var until = Clock.RealNow + 200; !download.IsComplete() && Clock.RealNow < until; content.Stepped.Run.Frame(0.05)) Thread.Sleep(5);
        Assert.Equal((true, quick), (download.Success, servers.CurrentMediaServer));
    }

    [Theory]
    [InlineData("feature", "linux/one_root/feature/one_root")]
    [InlineData("../../secret", "linux/one_root/v1/one_root")]
    public void A_branch_is_one_folder(string branch, string expected)
    {
        using var content = new ContentFixture();
        content.Serve("one", ContentFixture.Texts("one/one", []));
        EnginePreferencesProvider.Instance.SetString(PreferenceKeys.BranchNameForBundles, branch);
        Assert.True(content.Load("One"));
        Assert.Contains("Download URL: " + expected, content.Log);
    }
}
