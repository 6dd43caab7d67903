using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

/// <summary>From signing in up to the product, with the real services.</summary>
public sealed class ProductSelectionTests : IDisposable
{
    readonly AppFixture _app = new(hasCloud: true, hasSignIn: true);

    static ProductSelectionAdapter Screen => Scenes.FindAll<ProductSelectionAdapter>().Single();
    static ExternalProductLauncher Launcher => ExternalProductLauncher.Instance!;

    /// <summary>Products by name, locked ones in brackets, from left to right.</summary>
    static string Offered => string.Join(' ', Screen._buttonContent.Object.Children.Where(card => card.IsActiveInScene)
        .OrderByDescending(card => card.Position.Y).ThenBy(card => card.Position.X)
            .Select(card => card.Get<Clickable>()!.Enabled ? card.Name : $"[{card.Name}]"));

    [Theory]
    [InlineData("emma", "sun", "Nuvela Wordcraft", "")]
    [InlineData("mateo", "luna", "Nuvela Wordcraft Nuvela Tildo", "")]
    [InlineData("olivia", "star", "Nuvela Wordcraft Nuvela Tildo Folio Sextant Rilo", "")]
    [InlineData("noah", "moon", "", "No products have been assigned to this student.")]
    [InlineData("lucas", "tree", "[Nuvela Wordcraft] Sextant", "One or more assigned products are not available for this student.")]
    public void Students_see_what_is_assigned_to_them(string name, string password, string offered, string banner)
    {
        SignIn(name, password);
        Assert.Equal(offered, Offered);
        Assert.Equal(banner != "", Screen._assessmentPrompt.IsActiveInScene);
        Assert.StartsWith(banner, Screen._assessmentProductLink.Text);
    }

    [Fact]
    public void A_child_without_a_product_hears_whom_to_ask()
    {
        SignIn("noah", "moon");
        _app.Stepped.Play(2);
        Assert.StartsWith("The screen says: hi-there-is-nothing-for-you", _app.Log.Last(line => line.StartsWith("The screen says")));
        Assert.DoesNotContain(_app.Log, line => line.StartsWith("The screen says: hi-what"));
        Assert.Equal("Hi, Noah!", Screen._userName.Text.English);
    }

    [Fact]
    public void An_own_product_is_chosen_by_keys_and_leads_on()
    {
        SignIn("mateo", "luna");
        Press(Key.Tab);
        Press(Key.Return);
        Assert.Equal((Product.NT, "", true), (ProductSetting.Instance.Product, Offered, Screen._loadingSpinner.IsActiveInScene));
    }

    [Fact]
    public void A_web_product_opens_once_with_a_token_that_no_log_shows_and_signs_out()
    {
        SignIn("olivia", "star");
        Screen.TransitionToExternalProduct(ExternalProduct.Folio);
        Screen.TransitionToExternalProduct(ExternalProduct.STX);
        Assert.True(_app.Stepped.PlayUntil(() => SystemBrowser.LastAddress != "", 5));
        Assert.StartsWith($"{_app.Cloud!.Address}web/folio?ott=", SystemBrowser.LastAddress);
        Assert.DoesNotContain(_app.Log, line => line.Contains(SystemBrowser.LastAddress.Split("ott=")[1]));
        WaitForSignIn();
        Assert.Equal(("", false), (TokenData.Instance.access_token, NavBarManager.Instance!._navBarButtons.IsActiveInScene));
        SignIn("emma", "sun");
        Assert.Equal("Nuvela Wordcraft", Offered);
    }

    [Theory]
    [InlineData(ExternalProduct.Folio, "500 Internal Server Error", "{}")]
    [InlineData(ExternalProduct.Folio, "200 OK", "{}")]
    [InlineData(ExternalProduct.Numo, "200 OK", """{"code":"a","Code":"a"}""")] // has no page
    [InlineData(ExternalProduct.Unknown, "200 OK", "{}")]
    public void A_launch_that_fails_leads_back_to_the_choice(ExternalProduct product, string status, string answer)
    {
        SignIn("olivia", "star");
        var offered = Offered;
        using (var server = new FaultyServer(FaultyServer.Json(answer, status)))
        {
            CloudDeployment.UseLocal(server.Address);
            Screen.TransitionToExternalProduct(product);
            Assert.True(_app.Stepped.PlayUntil(() => Offered == offered, 60));
        }
        Assert.Equal("", SystemBrowser.LastAddress);
        CloudDeployment.UseLocal(_app.Cloud!.Address);
        Screen.TransitionToExternalProduct(ExternalProduct.Rilo);
        Assert.True(_app.Stepped.PlayUntil(() => SystemBrowser.LastAddress.Contains("web/rilo?ott="), 5));
    }

    [Fact]
    public void A_launch_without_an_answer_is_told_like_any_bad_connection()
    {
        SignIn("olivia", "star");
        using var connection = new Connection(_app.Cloud!.Address) { Swallows = "transfer/initiate" };
        CloudDeployment.UseLocal(connection.Address);
        Screen.TransitionToExternalProduct(ExternalProduct.Folio);
        var problem = Scenes.FindAll<DiagnosticsVisuals>().Single();
        Assert.True(_app.Stepped.PlayUntil(() => problem._slowStatus.IsActiveInScene, 20), "there is nothing but a spinner");
        Assert.True(_app.Stepped.PlayUntil(() => problem._choice.IsActiveInScene, 60));
        Assert.Equal(StaticData.InternetNotConnectedError, problem._advice.Text.English);
        _app.Hub.InvokeFlagsEvaluated(); // from a slow service
        Assert.Same(problem._retryButton.Object, Focus.Current);
        connection.Swallows = null;
        SyntheticPointer.Click(problem._retryButton.Object);
        Assert.Equal("", Offered); // whatever else was begun would end when the browser opens
        Assert.True(_app.Stepped.PlayUntil(() => SystemBrowser.LastAddress.Contains("web/folio?ott="), 5));
    }

    [Fact]
    public void Whose_sign_in_has_run_out_at_a_launch_signs_in_again()
    {
        SignIn("olivia", "star");
        TokenData.Instance.access_token += "x";
        TokenData.Instance.refresh_token += "x";
        Screen.TransitionToExternalProduct(ExternalProduct.Folio);
        WaitForSignIn();
        Assert.Equal(StaticData.SignInAgain, Scenes.Find<LoginAdapter>()!._errorMessage.Text.English);
    }

    [Fact]
    public void Whoever_signs_out_during_a_launch_leaves_nothing_to_the_next()
    {
        SignIn("olivia", "star");
        Launcher.SetOverrideURL($"{_app.Cloud!.Address}web/other?Auth=orbit");
        Screen.TransitionToExternalProduct(ExternalProduct.Folio);
        _app.Hub.Logout(true, false);
        SignIn("sofia", "flor");
        Assert.Equal("", SystemBrowser.LastAddress);
        Screen.TransitionToExternalProduct(ExternalProduct.QuilletBenchmark);
        Assert.True(_app.Stepped.PlayUntil(() => SystemBrowser.LastAddress.Contains("web/benchmark?Auth=ott&Ott="), 5));
    }

    [Theory]
    [InlineData("{0}web/other?Auth=orbit", "{0}web/other?Auth=ott&Ott=")]
    [InlineData("https://elsewhere.example/web?Auth=orbit", "{0}web/benchmark?Auth=ott&Ott=")]
    public void A_token_goes_only_to_pages_of_these_services(string asked, string opened)
    {
        SignIn("sofia", "flor");
        Launcher.SetOverrideURL(string.Format(null, asked, _app.Cloud!.Address));
        Launcher.SetProductToLaunch(ExternalProduct.QuilletBenchmark);
        Assert.True(Launcher.LaunchQueuedExternalProduct());
        Assert.False(Launcher.LaunchQueuedExternalProduct());
        Assert.True(_app.Stepped.PlayUntil(() => SystemBrowser.LastAddress != "", 5));
        Assert.StartsWith(string.Format(null, opened, _app.Cloud.Address), SystemBrowser.LastAddress);
    }

    [Fact]
    public void A_locked_product_explains_itself_and_leads_to_its_assessment()
    {
        SignIn("lucas", "tree");
        Focus.Set(Focus.Current); // keys are in use
        Press(Key.UpArrow);
        Press(Key.Return);
        Assert.Equal("Sextant K-12 assessment required!", Screen._hoverPromptTitleTextBox.Text.English);
        Assert.Same(Screen._testLauncherButton.Object, Focus.Current);
        Press(Key.Escape);
        Assert.Equal((false, false, "Locked"), (Screen._explanation.IsActive, _app.Stepped.Run.WantsToQuit, Focus.Current?.Name));
        Press(Key.Return);
        Press(Key.Return);
        Assert.True(_app.Stepped.PlayUntil(() => SystemBrowser.LastAddress.Contains("web/sextant?ott="), 5));
    }

    [Theory]
    [InlineData(LoginType.SSO, "", "Enabled", "NVW")]
    [InlineData(LoginType.SSO, "Spanish", "Enabled", "NT")]
    [InlineData(LoginType.Manual, "Spanish", "Disabled", "NT")]
    [InlineData(LoginType.Manual, "Folio", "Enabled", "web/folio")]
    [InlineData(LoginType.PKCE, "", "Enabled", "NVW")]
    [InlineData(LoginType.Manual, "", "Enabled", "")]
    public void Who_came_for_a_product_goes_there_at_once(LoginType type, string requested, string status, string opened)
    {
        SignIn("sofia", "flor");
        var chosen = "";
        Screen.OnProductSelected += (_, args) => chosen = args.SelectedProduct.ToString();
        TokenData.Instance.requested_product = requested;
        AvailableProducts.Instance.Initialize(new()
        {
            products =
            [
                new() { product = "NVE", status = "Enabled" }, new() { product = "Folio", status = "Enabled" },
                new() { product = "Spanish", status = status, disabledReason = "PendingAssessmentLockout",
                    assessmentLockout = new() { provider = "Spanish", status = "None" } },
            ],
        });
        Screen.Initialize(type);
        _app.Stepped.PlayUntil(() => SystemBrowser.LastAddress != "", 1);
        if (opened.StartsWith("web", StringComparison.Ordinal)) Assert.Contains(opened, SystemBrowser.LastAddress);
        else Assert.Equal((opened, ""), (chosen, SystemBrowser.LastAddress));
    }

    [Fact]
    public void Who_comes_from_a_school_page_for_locked_Spanish_takes_its_benchmark()
    {
        WaitForSignIn();
        _app.Hub.Get<UrlParameterProvider>()!.HandleUrl(_app.Cloud!.SingleSignOnLink("sofia", "Spanish"));
        Assert.True(_app.Stepped.PlayUntil(() => SystemBrowser.LastAddress.Contains("web/benchmark?Auth=ott&Ott="), 10));
    }

    public void Dispose() => _app.Dispose();

    void SignIn(string name, string password)
    {
        WaitForSignIn();
        Scenes.FindAll<LoginManager>().Single()
            .HandleStartLogin(null, new() { UserName = name, Password = password, SiteCode = "SCHOOL1" });
        Assert.True(_app.Stepped.PlayUntil(() => Scenes.FindAll<ProductSelectionAdapter>().Count == 1, 10), $"{name} is not signed in");
        _app.Stepped.Frame();
    }

    void WaitForSignIn() =>
        Assert.True(_app.Stepped.PlayUntil(() => Scenes.FindAll<LoginAdapter>() is [{ _canvasGroupPanel.Alpha: 1 }], 10),
        "there is no way back to signing in");

    void Press(Key key)
    {
        PointerInput.ReportKey(key, true);
        PointerInput.ReportKey(key, false);
        _app.Stepped.Frame();
    }
}
