using NV.Cloud.DTO;
using NV.Engine;
using NV.Managers;
using NV.Settings;
using Nuvela.Activities.Media;
using Xunit;

namespace NV.App.Tests;

public class MediaServerTests
{
    const string Site = """
        { "hosts": { "API_ENDPOINT_URL": "api.school.example", "MEDIA_URL": "https://cdn.example/media/", "MEDIA_DOMAIN": "media.example",
          "REGIONAL_MEDIA_DOMAIN": "media-eu.example", "LEGACY_MEDIA_HOST": "oldmedia.example", "LEGACY_MEDIA_URL": "https://legacy.example/media/" } }
        """;

    [Theory]
    [InlineData("http://10.0.0.5/media/", "https://10-0-0-5.media.example/media/")]
    [InlineData("http://10.1.2.3:8080/x", "https://10-1-2-3.media.example/x/")]
    [InlineData("http://booster01/media/", "https://booster01.media.example:443/media/")]
    [InlineData("booster.school.org", "https://booster-school-org.media.example:443/")]
    [InlineData("https://10-0-0-5.media-eu.example/media", "https://10-0-0-5.media-eu.example/media/")]
    [InlineData("http://oldmedia.example/anything", "https://legacy.example/media/")]
    [InlineData("https://cdn.example/media/", "https://cdn.example/media/")]
    [InlineData("https://evil.example/media/", null)]
    [InlineData("https://media.example.evil.example/", null)]
    [InlineData("https://evilmedia.example/", null)]
    [InlineData("https://cdn.example@evil.example/", null)]
    [InlineData("https://evil.example/?localhost", null)]
    [InlineData("http://localhost:9/media/", null)]
    [InlineData("file:///etc/", null)]
    [InlineData("no address", null)]
    [InlineData("", null)]
    public void Content_comes_from_approved_hosts_only(string named, string? used)
    {
        var folder = Directory.CreateTempSubdirectory("nv-site").FullName;
        File.WriteAllText(Path.Combine(folder, "cloud.json"), Site);
        using (var run = new SteppedRun(new() { DataFolder = folder, ContentFolder = folder, Seed = 1 }))
            Assert.Equal(used == null ? [] : [used], MediaServerUrlConverter.GetValidServers([named], "media.example"));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_server_that_fails_makes_way_for_the_next()
    {
        using var content = new ContentFixture();
        var good = content.Servers.MediaServers.CurrentMediaServer;
        Assert.Equal([content.Cloud.Address + "media/"], content.Servers.MediaServers.Servers);
        content.Serve("one", ContentFixture.Texts("one/one", []));
        content.Servers.MediaServers.UpdateMediaServersList(["http://127.0.0.1:9/media/", good]);
        Assert.True(content.Load("One"));
        Assert.Equal(good, content.Servers.MediaServers.CurrentMediaServer);

        File.Delete(content.FileOf("one", "one_root"));
        content.Bundles.UnloadAllBundles();
        Assert.False(content.Load("One")); // four attempts
        Assert.Equal(2, content.Log.Count(line => line == "New media server selected: http://127.0.0.1:9/media/"));
    }

    [Fact]
    public void Where_a_branch_has_no_bundles_those_of_the_version_serve()
    {
        using var content = new ContentFixture();
        EnginePreferencesProvider.Instance.SetBoolean(PreferenceKeys.FallBackToMasterVersion, true);
        EnginePreferencesProvider.Instance.SetString(PreferenceKeys.BranchNameForBundles, "one");
        (content.Servers.Branch, content.Servers.FallbackVersion) = ("one", "v1");
        var server = content.Servers.MediaServers.CurrentMediaServer;
        Assert.Equal(server + "assetbundles/linux/one_root/one/one/one",
            content.Servers.GetUrlForAssetBundle("linux/one_root/one/one/one"));
        content.Run(content.Bundles.InitializeManifest("One", "", false)); // missing, so all servers fail
        Assert.Contains(content.Log, line => line.Contains("[GET] " + server + "assetbundles/linux/one_root/v1/one_root"));
        Assert.False(content.Servers.MediaServers.VersionFallbackEnabledAndActive);
    }

    [Fact]
    public void Of_a_schools_servers_the_first_to_answer_is_taken_and_remembered()
    {
        using var content = new ContentFixture();
        var servers = content.Servers.MediaServers;
        var own = content.Cloud.Address.ToString();
        var network = servers.CurrentMediaServer;
        servers.UpdateMediaServersList(["http://127.0.0.1:9/media/", own, network]);
        servers.SetMediaServer(network);
        content.Stepped.Play(59);
        Assert.Equal(network, servers.CurrentMediaServer);
        content.Stepped.Play(5);
        Assert.Equal(own, servers.CurrentMediaServer);
        Assert.Contains(own, EnginePreferencesProvider.Instance.GetString(PreferenceKeys.MediaServerString));
    }

    [Fact]
    public void A_list_made_by_hand_holds_against_the_settings_but_not_if_nothing_in_it_is_usable()
    {
        using var content = new ContentFixture();
        var network = content.Servers.MediaServers.CurrentMediaServer;
        content.Servers.SetPossibleMediaServers(["https://evil.example/"], true, "");
        Assert.Equal([network], content.Servers.MediaServers.Servers);
        Assert.Contains(content.Log, line => line.StartsWith("Content can't come from https://evil.example/"));

        var own = content.Cloud.Address + "school/";
        content.Servers.SetPossibleMediaServers([own], true, "");
        GlobalEventManager.Instance!.InvokeSettingsChanged(new SettingsResponse { mediaservers =
            [new() { urls = [content.Cloud.Address + "other/"] }] });
        Assert.Equal([own, network], content.Servers.MediaServers.Servers);
        EnginePreferencesProvider.Instance.SetString(PreferenceKeys.MediaServerString, """{"Servers":["https://evil.example/","file:///tmp/"],"_currentMediaServerIndex":1}""");

        using var next = content.Restart();
        Assert.Equal([network], next.Servers.MediaServers.Servers);
    }
}
