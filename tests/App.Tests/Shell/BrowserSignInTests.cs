using System.Net;
using System.Text.RegularExpressions;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

/// <summary>Signing in on the local cloud's pages, with a browser that does what a student's would.</summary>
public sealed partial class BrowserSignInTests : IDisposable
{
    readonly AppFixture _app = new(hasCloud: true, hasSignIn: true, flag: FlagManager.FLAG_KEY_PKCE_LOGIN);
    readonly HttpClient _browser = new(new SocketsHttpHandler { CookieContainer = new(), UseProxy = false });
    Uri _page = null!;
    string _text = "";

    static ULPLogin Screen => Scenes.FindAll<ULPLogin>().Single();

    [Fact]
    public async Task A_student_signs_in_picks_a_product_and_the_next_one_has_to_sign_in_again()
    {
        _app.AddActivity("One");
        await OpenPage();
        await SignIn("olivia", "moon");
        Assert.Contains("don't go together", _text);
        await SignIn("olivia", "star");
        Assert.Equal(("Hi, Olivia!", ""), (Heading, _app.Session.StudentName));
        await Follow("Nuvela Tildo");
        Assert.Contains("You can go back to Nuvela now.", _text);
        Assert.True(_app.Stepped.PlayUntil(() => _app.Session.StudentName == "Olivia", 10));
        Assert.True(_app.Stepped.Run.WantsToBeSeen);
        Assert.True(_app.Stepped.PlayUntil(() => _app.Log.Contains("Handle Product Selected called"), 10));
        Assert.Equal((Product.NT, LoginType.PKCE), (ProductSetting.Instance.Product, _app.Session.LaunchSource));

        _app.Hub.Logout(false, true);
        Assert.True(_app.Stepped.PlayUntil(() => IsChoosing, 10));

        _app.Hub.Logout(true, false);
        var signOut = SystemBrowser.LastAddress;
        Assert.True(_app.Stepped.PlayUntil(() => Scenes.FindAll<ULPLogin>().Exists(screen => screen._loadingIndicator.IsActive), 10));
        Assert.Equal(signOut, SystemBrowser.LastAddress); // the same tab goes on
        await Visit(signOut);
        Assert.Equal(("/signin", ""), (_page.AbsolutePath, TokenData.Instance.access_token));
    }

    [Fact]
    public async Task Whoever_is_still_signed_in_with_the_browser_is_not_taken_for_the_next_student()
    {
        await OpenPage();
        await SignIn("olivia", "star");
        _app.Hub.Logout(false, false); // as after the way to a web product
        _app.Stepped.Play(2);
        Assert.False(Screen._loadingIndicator.IsActive);
        Screen._openButton.Click();
        await Visit(SystemBrowser.LastAddress);
        Assert.Equal("/signin", _page.AbsolutePath);
        await SignIn("mateo", "luna");
        Assert.Equal("Hi, Mateo!", Heading);
    }

    [Fact]
    public async Task The_benchmark_opens_for_whom_Spanish_waits()
    {
        await OpenPage();
        await SignIn("sofia", "flor");
        await Follow("Nuvela Tildo");
        Assert.True(_app.Stepped.PlayUntil(() => SystemBrowser.LastAddress.Contains("web/benchmark?Auth=ott&Ott="), 10),
            SystemBrowser.LastAddress);
    }

    /// <summary>Her token doesn't come, at the identity service or for the way to the benchmark.</summary>
    [Theory, InlineData("connect/token"), InlineData("transfer/initiate")]
    public async Task What_one_student_was_about_to_open_is_not_for_the_next(string address)
    {
        _app.AddActivity("One");
        await OpenPage();
        await SignIn("sofia", "flor");
        using var connection = new Connection(_app.Cloud!.Address) { Replaces = (address, FaultyServer.Json("{}")) };
        CloudDeployment.UseLocal(connection.Address);
        await Follow("Nuvela Tildo");
        var problem = Scenes.FindAll<DiagnosticsVisuals>().Single();
        Assert.True(_app.Stepped.PlayUntil(() => Screen._tryAgainLoginPanel.IsActiveInScene || problem._choice.IsActiveInScene, 30),
            "there is nothing but a spinner");
        connection.Replaces = null;
        if (problem._choice.IsActiveInScene)
        {
            SyntheticPointer.Click(problem._retryButton.Object);
            Assert.True(_app.Stepped.PlayUntil(() => SystemBrowser.LastAddress.Contains("web/benchmark"), 10));
            return;
        }
        Assert.Equal(StaticData.InternetNotConnectedError, Screen._errorMessage.Text.English);
        Screen._tryLoginAgainButton.Click();
        await Visit(SystemBrowser.LastAddress);
        await SignIn("emma", "sun");
        await Follow("Nuvela Wordcraft");
        Assert.True(_app.Stepped.PlayUntil(() => _app.Log.Contains("Handle Product Selected called"), 10));
        Assert.Equal(("Emma", Product.NVW, LoginType.PKCE), (_app.Session.StudentName, ProductSetting.Instance.Product,
            _app.Session.LaunchSource));
        Assert.DoesNotContain("web/benchmark", SystemBrowser.LastAddress);
    }

    [Fact]
    public async Task A_code_counts_only_once_and_only_while_it_is_waited_for()
    {
        await OpenPage();
        DeepLinks.Open("nuvelapp://?loginstep=ProductSelected"); // too early
        Assert.True(Screen._openPanel.IsActive);
        Screen._editorLoginButton.Click(); // there is no code
        Assert.True(Screen._openPanel.IsActive);
        Screen._editorAuthCodeInputField.Text = "stolen";
        Screen._editorLoginButton.Click();
        Assert.True(_app.Stepped.PlayUntil(() => Screen._tryAgainLoginPanel.IsActive, 10));
        Assert.Equal("Failed To login via PCKE flow: invalid_grant", Screen._errorMessage.Text.English);
        Screen._tryLoginAgainButton.Click();
        Assert.True(Screen._openPanel.IsActive);
        await Visit(SystemBrowser.LastAddress);
        await SignIn("emma", "sun");
        Assert.Equal("Hi, Emma!", Heading);
        await Visit(WebViewManager.Instance!.ReturnAddress + "?code=of-another-tab&state=unknown");
        Assert.Equal("Hi, Emma!", Heading); // that tab may choose, too
    }

    /// <summary>The browser doesn't find the way back, and the student types what stands in its last address.</summary>
    [Fact]
    public async Task Whoever_types_the_code_chooses_a_product_here()
    {
        ProductSetting.Instance.Product = Product.NT; // of the last student
        await OpenPage();
        var address = LastAddress("mateo", "luna");
        GoOnDuring(address);
        Screen._editorAuthCodeInputField.Text = await address;
        Screen._editorLoginButton.Click();
        Assert.True(_app.Stepped.PlayUntil(() => IsChoosing, 10));
        Assert.Equal("Mateo", _app.Session.StudentName);
    }

    [Fact]
    public void Challenges_are_safe_in_addresses()
    {
        // the example of the standard
        Assert.Equal("E9Melhoa2OwvFrEMTJguCHaoeK1t8URWbuGJSstw-cM",
            ULPLogin.GenerateCodeChallenge("dBjftJeZ4CVP-mB92K27uhbUJU1p1r_wW1gFWFOEjXk"));
        Assert.Matches("^[a-z1-9]{128}$", ULPLogin.GenerateCodeVerifier());
    }

    public void Dispose()
    {
        _browser.Dispose();
        _app.Dispose();
    }

    static bool IsChoosing => Scenes.Find<ProductSelectionAdapter>()?._spanishProductButton.Object.IsActiveInScene == true;

    string Heading => Headings.Match(_text).Groups[1].Value;

    async Task OpenPage()
    {
        Assert.True(_app.Stepped.PlayUntil(() => SystemBrowser.LastAddress != "", 10), "the page doesn't open");
        await Visit(SystemBrowser.LastAddress);
        Assert.Equal("/signin", _page.AbsolutePath);
    }

    Task SignIn(string name, string password) => Show(_browser.PostAsync(new Uri(_page, "/signin"), Entries(name, password)));

    /// <summary>Where a browser stands that doesn't find the way back from the sign-in.</summary>
    async Task<string> LastAddress(string name, string password)
    {
        using var browser = new HttpClient(new SocketsHttpHandler { CookieContainer = new(), UseProxy = false, AllowAutoRedirect = false });
        using var signedIn = await browser.PostAsync(new Uri(_page, "/signin"), Entries(name, password));
        using var answer = await browser.GetAsync(new Uri(_page, signedIn.Headers.Location!));
        return answer.Headers.Location!.AbsoluteUri;
    }

    FormUrlEncodedContent Entries(string name, string password) => new(new Dictionary<string, string>
    {
        ["site"] = "SCHOOL1", ["name"] = name, ["password"] = password, ["next"] = Next.Match(_text).Groups[1].Value,
    });

    Task Follow(string link) => Visit(new Uri(_page, Regex.Match(_text, $"href=\"([^\"]*)\">{link}<").Groups[1].Value).AbsoluteUri);

    Task Visit(string address) => Show(_browser.GetAsync(address));

    async Task Show(Task<HttpResponseMessage> loading)
    {
        GoOnDuring(loading);
        using var page = await loading;
        Assert.True(page.IsSuccessStatusCode, page.ToString());
        (_page, _text) = (page.RequestMessage!.RequestUri!, WebUtility.HtmlDecode(await page.Content.ReadAsStringAsync()));
    }

    /// <summary>The application does its part for the browser, but no time passes, however long that takes.</summary>
    void GoOnDuring(Task loading)
    {
        for (; !loading.IsCompleted; Thread.Sleep(1)) _app.Stepped.Frame(0);
    }

    [GeneratedRegex("<h1>(.*?)</h1>")]
    private static partial Regex Headings { get; }

    [GeneratedRegex("name=\"next\" value=\"([^\"]*)\"")]
    private static partial Regex Next { get; }
}
