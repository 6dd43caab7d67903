using System.Globalization;
using System.Numerics;
using NV.DebugTools;
using NV.Engine;
using NV.Managers;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public class DeveloperLockTests
{
    static readonly string _hash = PasswordHash.Of("Öffne dich");

    static string Site(string hash) => $$"""{ "hosts": {}, "developerPassword": "{{hash}}" }""";

    [Fact]
    public void Only_the_password_opens_the_tools_and_they_can_be_locked_again()
    {
        using var app = new AppFixture(deployment: Site(_hash));
        app.Stepped.Frame();
        var (opened, box) = (0, NavBarManager.Instance!._passwordBox);
        foreach (var (typed, opens) in new[] { ("", false), ("öffne dich", false), (_hash, false), ("Öffne dich", true) })
        {
            PressChord(app);
            box.DoWhenAuthorized(() => opened++);
            var field = Assert.IsType<PasswordPanel>(Overlay.Top)._passwordField;
            Assert.True(field.IsFocused);
            PointerInput.ReportText(typed);
            Press(app, Key.Return);
            Assert.Equal((opens, opens ? 1 : 0, ""), (app.Hub.IsAdmin, opened, field.Text));
            Assert.Equal(opens, Overlay.Top == null);
        }
        box.DoWhenAuthorized(() => opened++);
        Assert.Equal(2, opened);
        box.Unauthorize();
        box.DoWhenAuthorized(() => opened++);
        Assert.Equal((2, false), (opened, app.Hub.IsAdmin));
        Press(app, Key.Escape);
        Assert.Null(Overlay.Top);
    }

    [Fact]
    public void The_password_is_remembered_for_a_week_and_nothing_else_opens_the_tools()
    {
        using (var app = new AppFixture(deployment: Site(_hash)))
        {
            var now = Clock.Wall.GetUtcNow().UtcDateTime;
            foreach (var (stored, opens) in new[]
            {
                (Days(-6), true), (Days(-8), false), (Days(1), false), (Days(40000), false), ("", false), ("soon", false),
                (DateTime.MinValue.ToString(CultureInfo.InvariantCulture), false),
            })
                Assert.True(opens == IsOpenAfterStart(app, stored), stored);
            string Days(double days) => now.AddDays(days).ToString(CultureInfo.InvariantCulture);
        }
        foreach (var none in new[] { "", "Öffne dich", "0::", "1::" })
        {
            using var app = new AppFixture(deployment: Site(none));
            Assert.False(IsOpenAfterStart(app, Clock.Wall.GetUtcNow().UtcDateTime.ToString(CultureInfo.InvariantCulture)) && none == "");
            app.Hub.IsAdmin = false;
            foreach (var typed in new[] { "", none })
            {
                PressChord(app);
                PointerInput.ReportText(typed);
                Press(app, Key.Return);
                Assert.False(app.Hub.IsAdmin);
            }
        }
    }

    /// <summary>A hand in one corner opens nothing, and nobody stays locked out by what a child has opened.</summary>
    [Fact]
    public void Three_corners_open_the_lock_and_a_tap_beside_it_or_a_sign_out_takes_it_away()
    {
        using (var app = new AppFixture())
        {
            Touch(app, new(20, 20), new(1260, 20), new(20, 700));
            Assert.Null(Overlay.Top);
        }
        using (var app = new AppFixture(deployment: Site(_hash)))
        {
            Touch(app, new(1200, 20), new(1230, 40), new(1260, 20));
            Assert.Null(Overlay.Top);
            for (var way = 0; way < 2; way++)
            {
                Touch(app, new(20, 20), new(1260, 20), new(20, 700));
                app.Stepped.Play(0.5);
                Touch(app, new Vector2(640, 260)); // on it
                Assert.IsType<PasswordPanel>(Overlay.Top);
                if (way == 0) Touch(app, new Vector2(60, 400));
                else app.Hub.Logout(true, false);
                app.Stepped.Frame();
                Assert.Null(Overlay.Top);
            }
        }
    }

    static void Touch(AppFixture app, params Vector2[] places)
    {
        for (var finger = 0; finger < places.Length; finger++) PointerInput.ReportFingerDown(finger, places[finger]);
        app.Stepped.Frame();
        for (var finger = 0; finger < places.Length; finger++) PointerInput.ReportFingerUp(finger, places[finger]);
        app.Stepped.Frame();
    }

    static bool IsOpenAfterStart(AppFixture app, string stored)
    {
        EnginePreferencesProvider.Instance.SetString(PreferenceKeys.DevMenuPassword, stored);
        var box = Scenes.Active.Add(new("Lock") { new PasswordBox() });
        app.Stepped.Frame();
        box.Destroy();
        return app.Hub.IsAdmin;
    }

    static void PressChord(AppFixture app) => Press(app, Key.LeftShift, Key.LeftControl, Key.E);

    static void Press(AppFixture app, params Key[] keys)
    {
        foreach (var key in keys) PointerInput.ReportKey(key, isDown: true);
        app.Stepped.Frame();
        foreach (var key in keys) PointerInput.ReportKey(key, isDown: false);
        app.Stepped.Frame();
    }
}
