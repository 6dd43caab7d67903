using NV.Cloud;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud;
using NV.Network.MediaSet;
using Xunit;

namespace NV.App.Tests;

public class DeploymentTests
{
    /// <summary>The list of activities brings configuration along, and may come from a school's own server.</summary>
    [Theory]
    [InlineData("new.api.school.example", "https://new.api.school.example/", "")]
    [InlineData("evil.example", "https://api.school.example/")]
    [InlineData("evil.example/?api.school.example", "https://api.school.example/")]
    [InlineData("api.school.example@evil.example", "https://api.school.example/")]
    [InlineData("evil.example://api.school.example", "https://api.school.example/")]
    [InlineData("https://api.school.example", "https://api.school.example/", "it isn't of the form of 'api.school.example'")]
    public void Downloaded_configuration_sends_no_password_to_another_site_and_the_log_says_so(string configured, string used,
        string reason = "cloud.json names no host of its domain")
    {
        var folder = Directory.CreateTempSubdirectory("nv-site").FullName;
        File.WriteAllText(Path.Combine(folder, "cloud.json"), """{ "hosts": { "API_ENDPOINT_URL": "api.school.example" } }""");
        using (new SteppedRun(new() { DataFolder = folder, Seed = 1 }))
        {
            Scenes.Create("Test").Add(new("Managers") { new GlobalEventManager(), new ActivityMetaManager() });
            ActivityMetaManager.Instance!.ParseActivityMetaJson($$"""{ "appConfig": [{ "Key": "API_ENDPOINT_URL", "Value": "{{configured}}" }] }""");
            var told = new List<string>();
            Log.Written += line => told.Add(line.Message);
            for (var i = 0; i < 2; i++) Assert.Equal(used, CloudUrlProvider.Instance.AuthApi);
            Assert.Equal(reason == "" ? [] : [$"The configuration's \"API_ENDPOINT_URL\" is left out: {reason}. It is '{configured}'."], told);
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>A school's code chooses among the site's environments, unless the run has one of its own.</summary>
    [Fact]
    public void A_site_code_leads_to_its_environment_and_a_missing_host_is_named()
    {
        using var app = new AppFixture(deployment: """{ "hosts": { "API_ENDPOINT_URL": "api.school.example" } }""");
        app.Session.SiteCode = "SCHOOL@test";
        Assert.Equal("https://testapi.school.example/", CloudUrlProvider.Instance.AuthApi);
        CloudUrlProvider.Instance.SetEnvironmentPrefix(Common.Environment.RC);
        Assert.Equal("https://rcapi.school.example/", CloudUrlProvider.Instance.AuthApi);
        Assert.Equal("https://rcmanager.missing.invalid/", CloudUrlProvider.Instance.ManagerApi);
        new CaliperRatingEvent("One", "1", 0.5f).GenerateEvents();
        app.Stepped.Play(1);
        foreach (var missing in (string[])["LEGACY_API_ENDPOINT_URL", "MEDIA_URL", "WEBGL_CLIENT_URL"])
            Assert.Single(app.Log, line => line == $"cloud.json names no \"{missing}\" among its hosts.");
    }

    /// <summary>The line that <c>./run lock</c> prints is enough.</summary>
    [Theory, InlineData("{0}"), InlineData("{{ {0} }}"), InlineData("{{ \"hosts\": {{}}, {0}, \"allowAutomation\": true }}")]
    public void A_deployment_says_only_what_it_wants(string file)
    {
        var folder = Directory.CreateTempSubdirectory("nv-site").FullName;
        File.WriteAllText(Path.Combine(folder, "cloud.json"), string.Format(null, file, "\"developerPassword\": \"hash\"") + "\n");
        using (new SteppedRun(new() { DataFolder = folder, Seed = 1 }))
            Assert.Equal(("hash", file.Contains("allow")),
                (CloudDeployment.Current.DeveloperPassword, CloudDeployment.Current.AllowsAutomation));
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("SCHOOL", true)]
    [InlineData("SCHOOL@test", true)]
    [InlineData("SCHOOL@127.0.0.1:5000_auto_http", true)]
    [InlineData("SCHOOL@evil.example_auto", false)]
    [InlineData("SCHOOL@localhost_cloud_auto_http", false)] // http://localhost_cloud
    [InlineData("SCHOOL@127.0.0.1_cloud", false)] // signing in would never end
    [InlineData("SCHOOL@127.0.0.1_http", false)] // http://127.0.0.1school.example
    [InlineData("SCHOOL@dev.example_auto", true, true)]
    [InlineData("SCHOOL@dev.example_Cloud_http", false, true)]
    public void A_site_code_names_an_environment_or_this_machine(string code, bool isAcceptable, bool isForDevelopers = false)
    {
        var folder = Directory.CreateTempSubdirectory("nv-site").FullName;
        if (isForDevelopers) File.WriteAllText(Path.Combine(folder, "cloud.json"), """{ "hosts": {}, "allowDeveloperHosts": true }""");
        using (new SteppedRun(new() { DataFolder = folder, Seed = 1 })) Assert.Equal(isAcceptable, SiteCodeInfo.IsAcceptable(code));
        Directory.Delete(folder, recursive: true);
    }
}
