using NV.Cloud;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network;
using NV.Network.Cloud;
using NV.Player;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public class LaunchAddressTests
{
    static UrlParameterProvider Provider => GlobalEventManager.Instance!.Get<UrlParameterProvider>()!;
    static EnginePreferencesProvider Preferences => EnginePreferencesProvider.Instance;

    [Fact]
    public void An_address_names_the_activity_and_hands_on_what_only_the_activity_knows()
    {
        using var app =
            new AppFixture("nuvelapp://?activity=Foo&DATASET=3&Mode=Hard%3D1%26more&empty&two==&language=French&grade=99&framerate=-5&automationrate=NaN&product=7");
        var info = Provider.GetActivityStartupInfo()!;
        Assert.Equal(("Foo", 3, Language.French), (info.Activity, info.DataSet, info.Language));
        Assert.Equal([("Mode", "Hard=1&more"), ("empty", ""), ("two", "")],
            info.ActivitySpecificData.Select(entry => (entry.Key, entry.Value)));
        Assert.Equal((GradeLevel.Other, 20, Product.NVW), (app.Session.GradeLevel, Clock.FrameRate, ProductSetting.Instance.Product));
    }

    [Theory]
    [InlineData("0", 1)]
    [InlineData("45", 45)]
    [InlineData("Infinity", int.MaxValue)]
    [InlineData("long", -1)]
    public void Session_time(string value, int minutes)
    {
        using var app = new AppFixture("nuvelapp://?sessiontime=" + value);
        DeepLinks.Open("nuvelapp://?sessiontime=" + value); // a double tap
        Assert.Equal(minutes, Preferences.GetInt(PreferenceKeys.OverrideSessionTime));
        DeepLinks.Open("nuvelapp://?loginstep=productselected");
        Assert.Equal(-1, Preferences.GetInt(PreferenceKeys.OverrideSessionTime));
    }

    [Fact]
    public void Links_tell_what_came_and_count_once_until_the_student_leaves()
    {
        using var app = new AppFixture();
        var (links, changes) = (0, 0);
        Provider.OnDeepLink += (_, e) => links += e.urlParameterProvider.GetLoginStep() == LoginStep.ProductSelected ? 1 : 100;
        Provider.OnUrlChange += (_, _) => changes++;
        DeepLinks.Open("nuvelapp://?code=a%2Bb&loginstep=productselected");
        DeepLinks.Open("nuvelapp://?code=a%2Bb&loginstep=productselected");
        Assert.Equal((1, 0, "a+b"), (links, changes, Provider.GetAuthCodeForPKCELogin()));
        app.Hub.Logout(true, false);
        Assert.Equal("", Provider.GetAuthCodeForPKCELogin());
        DeepLinks.Open("nuvelapp://?code=a%2Bb&loginstep=productselected");
        Assert.Equal((2, 0), (links, changes));
        DeepLinks.Open("nuvelapp://?responsedetails=abc%3D%3D&signature=s");
        Assert.Equal((2, 1, "abc=="), (links, changes, SSOLoginDetails.Instance.ResponseDetails));
    }

    /// <summary>Nobody signs in for it, so nobody signs out.</summary>
    [Fact]
    public void A_link_opens_its_activity_again_once_that_has_been_played()
    {
        const string activity = "IntroductionToRhyme", link = "nuvelapp://?activity=" + activity;
        using var application = new SteppedApplication(BakedContent.Folder, link);
        Await(activity);
        GlobalEventManager.Instance!.FireActivityComplete();
        NavBarManager.Instance!.LoadNextScene();
        Await("Root");
        application.Stepped.Play(1);
        DeepLinks.Open(link);
        Await(activity);

        void Await(string scene) => Assert.True(application.Stepped.PlayUntil(() => Scenes.Active.Name == scene && Scenes.Loaded.Count == 1,
            20), $"{scene} doesn't come");
    }

    /// <summary>A second start may hand its address over while the first one still loads.</summary>
    [Fact]
    public void A_link_that_comes_before_the_application_listens_is_kept()
    {
        using var stepped = new SteppedRun();
        var heard = new List<string>();
        DeepLinks.Open("nuvelapp://?activity=Foo");
        DeepLinks.Activated += heard.Add;
        DeepLinks.Activated += heard.Add;
        Assert.Equal(["nuvelapp://?activity=Foo"], heard);
    }

    [Fact]
    public void A_new_address_signs_out_whoever_is_at_work_and_keeps_its_token_for_the_next()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        SSOLoginDetails.Instance.ResponseDetails = SSOLoginDetails.Instance.Signature = "waiting";
        DeepLinks.Open("nuvelapp://?ott=ticket");
        app.WaitFor("Root");
        Assert.Equal("ticket", Provider.GetOtt());
    }

    [Fact]
    public void A_link_changes_product_school_and_services_only_for_the_next_student()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        app.Session.SiteCode = "OWN";
        app.Hub.InvokeProductSelected(ProductSetting.Instance.Product = Product.NVW);
        List<(Product, string, string)> seen = [];
        app.Hub.OnSessionEnd += (_, _) => Look();
        DeepLinks.Open("nuvelapp://?product=NT&sitecode=OTHER&env=test&activity=One");
        app.WaitFor("Root");
        Look();
        Assert.Equal([(Product.NVW, "OWN", ""), (Product.NT, "OTHER", "test")], seen);

        void Look() => seen.Add((ProductSetting.Instance.Product, app.Session.SiteCode, CloudUrlProvider.Instance.EnvironmentPrefix));
    }

    [Fact]
    public void Repeated_and_broken_parameters_are_told_and_secrets_are_not()
    {
        using var app = new AppFixture();
        app.Log.Clear();
        DeepLinks.Open("nuvelapp://?dataset=1&dataset=2&c%6Fde=se,cret1&PassWord=se;cret2%20more&redirecturl=https%3A%2F%2Fa%2F%3Fott%3Dsecret3%26x%3D1&responsedetails=secret4&x=%zz");
        Assert.Equal((2, "se,cret1"), (Provider.GetActivityStartupInfo()!.DataSet, Provider.GetAuthCodeForPKCELogin()));
        Assert.Contains(app.Log, line => line.Contains("'dataset' stands twice"));
        DeepLinks.Open("http://:bad?code=secret5");
        Assert.Contains(app.Log, line => line.Contains("can't be read"));
        Assert.DoesNotContain(app.Log, line => line.Contains("cret"));
        DeepLinks.Open("nuvelapp://?activity=x%0AInfo%3A%20more");
        Assert.Equal("x Info: more", Provider.GetActivityStartupInfo()!.Activity);
    }

    [Fact]
    public void What_developers_choose_is_theirs_and_no_address_binds_later_runs()
    {
        const string address = "nuvelapp://?env=test&branchname=evil&usestreamingassets&fallbackmaster=true&mediaserver=https%3A%2F%2Fevil&automate=1&automationrunnerid=7";
        using var app = new AppFixture(address, readsContentFolder: false);
        Assert.Equal(("TEST", "", false, false), Choices());
        Assert.False(Provider.StartAutomationRunner || NVEAutomation.AutomationManager.Instance!.IsOn);
        Assert.Equal("PRODUCTION", Engine.Preferences.Get(PreferenceKeys.Environment, "PRODUCTION"));
        DeepLinks.Open("nuvelapp://?sitecode=SCHOOL2%40127.0.0.1:9_http");
        Assert.Equal(("SCHOOL2", "TEST"), (Engine.Preferences.Get(PreferenceKeys.CloudSiteCode, ""), Choices().Item1));
        DeepLinks.Open("nuvelapp://?env=nowhere");
        DeepLinks.Open("nuvelapp://?env=77");
        Assert.Equal("TEST", Choices().Item1);
        Assert.Contains(app.Log, line => line.Contains("received NOWHERE . Using : TEST"));

        app.Hub.IsAdmin = true;
        DeepLinks.Open(address);
        Assert.Equal(("TEST", "evil", true, true), Choices());
        Assert.True(Provider.StartAutomationRunner && NVEAutomation.AutomationManager.Instance.IsOn);
        Assert.False(Engine.Preferences.Has(PreferenceKeys.BranchNameForBundles));

        static (string, string, bool, bool) Choices() => (Preferences.GetString(PreferenceKeys.Environment),
            Preferences.GetString(PreferenceKeys.BranchNameForBundles),
            Preferences.GetBoolean(PreferenceKeys.UseStreamingAssetsPath), Preferences.GetBoolean(PreferenceKeys.FallBackToMasterVersion));
    }

    [Theory]
    [InlineData("http://127.0.0.1:81/web/benchmark?a=1", true)]
    [InlineData("http://127.0.0.1:82/web/benchmark", false)]
    [InlineData("http://127.0.0.1:81@evil.example/", false)]
    public void A_student_is_sent_on_to_pages_of_ours_only(string page, bool isOurs)
    {
        using var app = new AppFixture("nuvelapp://?redirecturl=" + Uri.EscapeDataString(page));
        CloudDeployment.UseLocal(new("http://127.0.0.1:81"));
        Assert.Equal(isOurs ? page : "", Provider.GetRedirectURL());
    }

    [Theory]
    [InlineData("https://testapp.example/?x=app", "TEST")]
    [InlineData("https://rcapp.example/?x=testapp", "RC")]
    [InlineData("https://example/?activity=app", "PRODUCTION")]
    public void The_host_of_a_page_tells_the_environment(string address, string environment)
    {
        using var app = new AppFixture(address);
        Assert.Equal(environment, Preferences.GetString(PreferenceKeys.Environment));
    }
}
