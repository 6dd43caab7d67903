using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network;
using NV.Network.MediaSet;
using SkiaSharp;
using Xunit;
using ZXing;
using ZXing.QrCode;

namespace NV.App.Tests;

/// <summary>The sign-in screen as a student uses it, with keys, against the local services.</summary>
public class LoginTests
{
    static LoginAdapter Card => Scenes.FindAll<LoginAdapter>().Single();
    static string Shown => Card._errorMessage.Text.English;

    [Fact]
    public void A_student_types_a_wrong_password_then_the_right_one()
    {
        using var app = Open();
        Type(app, "SCHOOL1", Key.Return, "emma", Key.Tab, "moon", Key.Return);
        Assert.True(app.Stepped.PlayUntil(() => Card._loginErrorBox.IsActive, 5));
        Assert.Equal((StaticData.UserPassLoginError, "", "emma"), (Shown, Card._password.Text, Card._username.Text));
        Assert.Equal((false, Card._password.Object), (Card._loginButton.IsInteractable, Focus.Current));

        var card = Card;
        card._webCamDialog.IsActive = true;
        Type(app, "sun", Key.Return);
        Assert.False(card._webCamDialog.IsActive); // the next child's card would take this one's place
        WaitForProducts(app);
        Assert.Equal(("Emma", "", LoginType.Manual), (app.Session.StudentName, card._password.Text, app.Session.LaunchSource));
        Assert.DoesNotContain(app.Log, line => line.Contains("moon") || line.Contains("=sun"));
        Assert.DoesNotContain("sun", File.ReadAllText(Path.Combine(app.Stepped.Run.Options.DataFolder, "preferences.json")));
    }

    [Theory]
    [InlineData("rivera", "school", StaticData.TeacherLoginError, true)]
    [InlineData("liam", "rock", StaticData.UserLockedError, false)]
    [InlineData("nobody", "x", StaticData.UserPassLoginError, false)]
    public void Whoever_is_refused_is_told_why_and_is_not_signed_in(string name, string password, string reason, bool showsPortal)
    {
        using var app = Open("SCHOOL1");
        Type(app, name, Key.Tab, password, Key.Return);
        Assert.True(app.Stepped.PlayUntil(() => Card._loginErrorBox.IsActive, 5));
        Assert.Equal((reason, showsPortal, ""),
            (Shown, Card._portalButton.Object.IsActive, TokenData.Instance.access_token + app.Session.StudentId));
        if (!showsPortal) return;
        Focus.Set(Card._username.Object);
        Type(app, Key.Tab);
        Assert.Same(Card._password.Object, Focus.Current); // not the button that stands between them on the screen
        Card._portalButton.Click();
        Assert.EndsWith("productSelection", SystemBrowser.LastAddress);
    }

    [Fact]
    public void Site_codes_that_name_another_host_get_no_password()
    {
        using var app = Open("SCHOOL1");
        foreach (var code in (string[])["SCHOOL1@evil.example_http", "A@B@C"])
        {
            Card.SetSiteCode(code);
            Card.SetCredentials("emma", "sun");
            Card.Login();
            Assert.Equal(StaticData.SiteCodeError, Shown);
        }
        Assert.Equal("SCHOOL1", app.Session.SiteCode);
        Assert.DoesNotContain(app.Log, line => line.Contains("connect/token"));
    }

    [Fact]
    public void The_site_code_stays_until_somebody_changes_it()
    {
        using var app = Open("SCHOOL1");
        Assert.Equal((true, "Site Code:", Card._username.Object), (Card._sitecodeDisplay.Object.IsActive,
            Card._siteCodeHeader.Text.English, Focus.Current));
        Card._editSiteCodeButton.GetBelow<PressButton>()!.Click();
        Assert.Equal((false, "Site Code", Card._sitecodeInput.Object), (Card._sitecodeDisplay.Object.IsActive,
            Card._siteCodeHeader.Text.English, Focus.Current));
        Type(app, "SCHOOL9", Key.Return);
        Assert.Equal("SCHOOL9", app.Session.SiteCode);
        Assert.True(app.Stepped.PlayUntil(() => Shown == StaticData.SiteCodeError, 10));
    }

    [Theory]
    [InlineData("sitecode SCHOOL1 username emma password sun", "Emma")]
    [InlineData("PASSWORD: sun x myUserName: emma", "Emma")]
    [InlineData("username emma", "")]
    [InlineData("sitecode SCHOOL2", "")]
    [InlineData("username  password sun", "")]
    [InlineData("password sun username", "")]
    public void Cards(string text, string student)
    {
        using var app = Open("SCHOOL1");
        Callbacks.Run(Card._webCamDialog.Get<WebCam>()!.ProcessQRCodeString, text);
        app.Stepped.Play(2);
        Assert.Equal((student, student == "" ? default : LoginType.QR), (app.Session.StudentName, app.Session.LaunchSource));
        if (text.Contains("SCHOOL2")) Assert.Equal("SCHOOL2", Card._sitecodeDisplay.Text);
    }

    /// <summary>A poster hangs behind the child, somebody else's card lies farther away, and another one is on the same sheet.</summary>
    [Fact]
    public void The_nearest_card_signs_in_whatever_other_codes_are_in_view()
    {
        var file = Path.GetTempFileName();
        Film(file, ("Never tell your password to anybody, and ask for a new sitecode", 950, 300, 400, 0),
            ("username mateo password luna sitecode SCHOOL1", 150, 200, 140, 0),
            ("username olivia password star sitecode SCHOOL1", 170, 560, 185, 35),
            ("username emma password sun sitecode SCHOOL1", 450, 450, 180, 35));
        using var app = Open("SCHOOL1", file);
        Card._webCamDialog.IsActive = true;
        WaitForProducts(app);
        Assert.Equal(("Emma", LoginType.QR), (app.Session.StudentName, app.Session.LaunchSource));
        File.Delete(file);
    }

    /// <summary>It lies nearer, too. Its owner gets in again only if nobody else shows a card.</summary>
    [Theory, InlineData("Emma"), InlineData("Mateo")]
    public void A_card_that_was_left_lying_there_does_not_sign_in_for_the_next_child(string next)
    {
        var file = Path.GetTempFileName();
        (string, float, float, float, float) left = ("username mateo password luna sitecode SCHOOL1", 600, 360, 300, 0);
        Film(file, left);
        using var app = Open("SCHOOL1", file);
        Card._scanButton.Click();
        WaitForProducts(app);
        app.Hub.Logout(true, false);
        app.Stepped.Play(2);
        if (next == "Emma") Film(file, left, ("username emma password sun sitecode SCHOOL1", 1000, 300, 180, 10));
        Card._scanButton.Click();
        app.Stepped.Play(2);
        Assert.Equal(next == "Emma" ? next : "", app.Session.StudentName);
        WaitForProducts(app);
        Assert.Equal(next, app.Session.StudentName);
        File.Delete(file);
    }

    /// <summary>Somebody mistypes the code, and once more after the card has been read.</summary>
    [Fact]
    public void A_double_tap_opens_the_reader_and_a_site_code_is_read_each_time()
    {
        var file = Path.GetTempFileName();
        Film(file, ("sitecode SCHOOL1", 640, 360, 300, 0));
        using var app = Open("SCHOOL1", file);
        for (var visit = 0; visit < 2; visit++)
        {
            Card.SetSiteCode("SCHOOL7");
            app.Stepped.Play(1);
            for (var taps = 0; taps < 2; taps++)
            {
                PointerInput.ReportFingerDown(0, SyntheticPointer.PlaceOf(Card._scanButton.Object));
                app.Stepped.Play(0.1);
                PointerInput.ReportFingerUp(0, SyntheticPointer.PlaceOf(Card._scanButton.Object));
                app.Stepped.Play(0.1);
            }
            Assert.True(Card._webCamDialog.IsActive);
            Assert.True(app.Stepped.PlayUntil(() => Card.SiteCode == "SCHOOL1", 5));
            app.Stepped.Play(1);
            Card._scanButton.Click();
            Assert.False(Card._webCamDialog.IsActive);
        }
        File.Delete(file);
    }

    /// <summary>At every stage of a sign-in: before the answer, while the records load, after it.</summary>
    [Fact]
    public void Who_leaves_in_the_middle_leaves_nothing_behind()
    {
        using var app = Open("SCHOOL1");
        for (var frames = 0; frames < 16; frames += 3)
        {
            Type(app, "sofia", Key.Tab, "flor", Key.Return);
            app.Stepped.Play(frames * SteppedRun.FrameTime);
            app.Hub.Logout(true, false);
            app.Stepped.Play(2);
            Assert.Equal(("Root", "", ""), (app.SceneNames, TokenData.Instance.access_token, Card._username.Text));
            Assert.Equal((true, 1f, false), (Card._canvasGroupPanel.IsInteractable, Card._canvasGroupPanel.Alpha,
                Card._loginErrorBox.IsActive));
        }
        Type(app, "mateo", Key.Tab, "luna", Key.Return);
        WaitForProducts(app);
        Assert.Equal("Mateo", app.Session.StudentName);
    }

    [Fact]
    public void Without_a_connection_the_card_says_so_and_can_be_used_again()
    {
        using var app = Open("SCHOOL1");
        CloudDeployment.UseLocal(new("http://127.0.0.1:9/"));
        Type(app, "emma", Key.Tab, "sun", Key.Return);
        Assert.True(app.Stepped.PlayUntil(() => Card._loginErrorBox.IsActive, 20));
        Assert.Equal(StaticData.InternetNotConnectedError, Shown);
        CloudDeployment.UseLocal(app.Cloud!.Address);
        Type(app, "sun", Key.Return);
        WaitForProducts(app);
    }

    [Theory]
    [InlineData("500 Internal Server Error", "", "Error Code: 500. Please try again later.")]
    [InlineData("200 OK", "null", StaticData.InternetNotConnectedError)]
    [InlineData("200 OK", "{}", StaticData.InternetNotConnectedError)]
    public void Whoever_has_a_token_but_no_record_is_not_signed_in(string status, string answer, string error)
    {
        using var app = Open("SCHOOL1");
        using var server = new FaultyServer(FaultyServer.Json(answer, status));
        Engine.Log.Written += line =>
        {
            if (line.Message == "Making session request for StudentData") CloudDeployment.UseLocal(server.Address);
        };
        Type(app, "emma", Key.Tab, "sun", Key.Return);
        Assert.True(app.Stepped.PlayUntil(() => Card._loginErrorBox.IsActive, 60));
        Assert.Equal((error, ""), (Shown, TokenData.Instance.access_token + app.Session.StudentId));
    }

    [Fact]
    public void A_sequencer_that_does_not_know_the_activities_is_told_of_them()
    {
        using var app = Open("SCHOOL1");
        app.AddActivity("One");
        Type(app, "ethan", Key.Tab, "frog", Key.Return);
        WaitForProducts(app);
        Scenes.FindAll<ProductSelectionAdapter>().Single().TransitionToInternalProduct(Product.NVW);
        app.WaitFor("One", 20);
        Assert.Equal(GameState.Activity, app.Hub.GameplayState); // no failure screen over it
    }

    [Fact]
    public void Back_home_a_student_picks_another_product_without_a_password()
    {
        using var app = Open("SCHOOL1");
        app.AddActivity("One");
        Type(app, "mateo", Key.Tab, "luna", Key.Return);
        WaitForProducts(app);
        Scenes.FindAll<ProductSelectionAdapter>().Single().TransitionToInternalProduct(Product.NVW);
        app.WaitFor("One", 20);
        NavBarManager.Instance!._pauseScreenManager.Open();
        app.Stepped.Play(1);
        SyntheticPointer.Click(NavBarManager.Instance._pauseScreenManager._logoutButton.Object);
        app.WaitFor("Root", 10);
        WaitForProducts(app);
        Assert.Equal(("Mateo", LoginType.Manual), (app.Session.StudentName, app.Session.LaunchSource));
        app.Hub.Logout(true, false);
        app.Stepped.Play(2);
        Assert.Equal((true, ""), (Card._canvasGroupPanel.IsInteractable, TokenData.Instance.access_token));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_school_page_signs_its_student_in(bool isPlatform)
    {
        using var app = Open();
        DeepLinks.Open(app.Cloud!.SingleSignOnLink("mia", "Spanish", isPlatform));
        WaitForProducts(app);
        Assert.Equal(("Mia", "Ms. Rivera", "Spanish", LoginType.SSO),
            (app.Session.StudentName, app.Session.ImpersonatorName, TokenData.Instance.requested_product, app.Session.LaunchSource));
        Assert.False(SSOLoginDetails.Instance.IsSSO);
        Assert.Contains("Ms. Rivera is impersonating user: Mia@SCHOOL1", app.Log);
    }

    [Fact]
    public void The_banner_of_a_teacher_stays_until_the_sign_out_and_is_not_for_the_next()
    {
        using var app = Open("SCHOOL1");
        app.AddActivity("EndOfSession");
        Type(app, "mia", Key.Tab, "rose", Key.Return);
        WaitForProducts(app);
        var banner = Scenes.FindAll<AssistModeManager>().Single()._bannerPanel;
        app.Hub.InvokeProductSelected(Product.NVW);
        app.Hub.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeNearlyExpired);
        app.WaitFor("EndOfSession");
        app.Stepped.Play(1);
        Assert.True(banner.IsActive);
        app.Hub.Logout(true, false);
        Assert.False(banner.IsActive);
    }

    [Fact]
    public void A_new_address_takes_the_place_of_whoever_has_signed_in_and_a_token_counts_once()
    {
        using var app = Open("SCHOOL1");
        var link = LinkOfOlivia(app);
        Type(app, "mateo", Key.Tab, "luna", Key.Return);
        WaitForProducts(app);

        DeepLinks.Open(link);
        Assert.True(app.Stepped.PlayUntil(() => app.Session.StudentName == "Olivia", 10), app.Session.StudentName);
        DeepLinks.Open(link); // a slow double tap
        app.Stepped.Play(2);
        Assert.Equal("Olivia", app.Session.StudentName);
        app.Hub.Logout(true, false);
        app.Stepped.Play(2);
        DeepLinks.Open(link);
        Assert.True(app.Stepped.PlayUntil(() => Shown == "Failed to redeem one time token", 20));
    }

    [Fact]
    public void A_link_that_failed_without_a_connection_signs_in_when_it_is_opened_again()
    {
        using var app = Open("SCHOOL1");
        var link = LinkOfOlivia(app);
        using var connection = new Connection(app.Cloud!.Address) { IsBroken = true };
        CloudDeployment.UseLocal(connection.Address);

        DeepLinks.Open(link);
        Assert.True(app.Stepped.PlayUntil(() => Shown == StaticData.InternetNotConnectedError, 60), Shown);
        connection.IsBroken = false;
        DeepLinks.Open(link);
        WaitForProducts(app);
    }

    [Theory]
    [InlineData("nuvelapp://?activity=One&dataset=2&ott=unused", true)]
    [InlineData("nuvelapp://?activity=One&dataset=7", false)]
    public void An_address_leads_straight_to_an_activity(string address, bool isValid)
    {
        using var app = new AppFixture(address, hasCloud: true, hasSignIn: true);
        app.AddActivity("One");
        ActivityMetaManager.Instance!.ParseActivityMetaJson("""[{ "ActivityName": "One", "SequenceName": "First", "Datasets": [1, 2] }]""");
        ActivityMetaManager.Instance.PopulateActivityCollections();
        if (isValid) app.WaitFor("One", 10);
        else
        {
            Assert.True(app.Stepped.PlayUntil(() => Shown == "Invalid Activity Specified.", 10));
            Assert.Equal(1, Card._canvasGroupPanel.Alpha);
        }
    }

    [Fact]
    public void Screens_speak_the_chosen_language_and_keep_the_values_in_their_texts()
    {
        using var app = Open("SCHOOL1");
        var product = Settings.ProductSetting.Instance.Product;
        Card.ShowErrorMessage(ShellTexts.With($"Error Code: {503}. Please try again later."));
        Assert.Equal("Error Code: 503. Please try again later.", Card._errorMessage.Label.Text);
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(Scenes.FindAll<LanguageSwitch>().Single()._spanish.Object));
        app.Stepped.Frame();
        Assert.Same(Card._username.Object, Focus.Current); // writing goes on
        Assert.Equal("Código de error: 503. Inténtalo de nuevo más tarde.", Card._errorMessage.Label.Text);
        Assert.Equal("Código escolar:", Card._siteCodeHeader.Label.Text);
        Assert.Equal(product, Settings.ProductSetting.Instance.Product);
        app.Hub.Logout(true, false);
        Assert.Equal(Language.English, ShellTexts.Language); // nobody else has chosen Spanish
    }

    [Fact]
    public void Whoever_types_a_password_sees_that_caps_lock_is_on()
    {
        using var app = Open("SCHOOL1");
        var notice = Card._password.Object.Get<CapsLockNotice>()!._notice;
        Press(KeyModifiers.CapsLock);
        Assert.False(notice.IsActive); // the name is written first, and can be read
        Type(app, "emma", Key.Tab);
        Press(KeyModifiers.CapsLock);
        Assert.True(notice.IsActive);
        Press(KeyModifiers.None);
        Assert.False(notice.IsActive);

        void Press(KeyModifiers modifiers)
        {
            PointerInput.ReportKey(Key.S, true, modifiers);
            app.Stepped.Frame();
        }
    }

    /// <summary>Writes what the camera sees: codes with their middles, sizes and turns.</summary>
    static void Film(string file, params (string Text, float X, float Y, float Size, float Turned)[] codes)
    {
        using var picture = new SKBitmap(1280, 720);
        using var canvas = new SKCanvas(picture);
        canvas.Clear(SKColors.LightGray);
        foreach (var (text, x, y, size, turned) in codes)
        {
            var code = new QRCodeWriter().encode(text, BarcodeFormat.QR_CODE, 0, 0);
            canvas.Save();
            canvas.Translate(x, y);
            canvas.RotateDegrees(turned);
            canvas.Scale(size / code.Width);
            canvas.Translate(-code.Width / 2f, -code.Height / 2f);
            canvas.DrawRect(0, 0, code.Width, code.Height, new() { Color = SKColors.White });
            for (var i = 0; i < code.Width * code.Height; i++)
                if (code[i % code.Width, i / code.Width]) canvas.DrawRect(i % code.Width, i / code.Width, 1, 1, new());
            canvas.Restore();
        }
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
    }

    static AppFixture Open(string siteCode = "", string cameraPicture = "")
    {
        var app = new AppFixture(hasCloud: true, hasSignIn: true, cameraPicture: cameraPicture);
        Assert.True(app.Stepped.PlayUntil(() => Card._canvasGroupPanel.Alpha == 1 && ActivityMetaManager.Instance!.HasActivities, 10),
            "the card doesn't come");
        app.Session.SiteCode = siteCode;
        if (siteCode != "") Card.SetSiteCode(siteCode);
        app.Stepped.Frame();
        return app;
    }

    static void Type(AppFixture app, params object[] input)
    {
        foreach (var entry in input)
        {
            if (entry is string text) PointerInput.ReportText(text);
            else
            {
                PointerInput.ReportKey((Key)entry, true);
                PointerInput.ReportKey((Key)entry, false);
            }
            app.Stepped.Frame();
        }
    }

    /// <summary>With it she signs in once, from the sign-in screen or in place of somebody else.</summary>
    static string LinkOfOlivia(AppFixture app)
    {
        Type(app, "olivia", Key.Tab, "star", Key.Return);
        WaitForProducts(app);
        var token = CloudCommunication.GenerateOneTimeUseTokenNvAuth();
        Assert.True(app.Stepped.PlayUntil(token.IsComplete, 10));
        app.Hub.Logout(true, false);
        app.Stepped.Play(2);
        return "nuvelapp://?ott=" + token.Result!.OTTCode;
    }

    static void WaitForProducts(AppFixture app) =>
        Assert.True(app.Stepped.PlayUntil(() => Scenes.FindAll<ProductSelectionAdapter>().Exists(products => products.Object.IsActive), 10),
            "no products are shown");
}
