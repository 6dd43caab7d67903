using NV.Cloud;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

/// <summary>
/// Signing in while one of the services fails, each in every way: the child plays within ten seconds if it can do without that service.
/// Otherwise it reads what is wrong, and gets on with another try as soon as the service is back.
/// </summary>
public class BadNetworkTests
{
    const string Offline = StaticData.InternetNotConnectedError, Later = "Error Code: 500. Please try again later.", Silent = "silent";

    /// <summary>Whole answers, and what the card says when a service that can't be done without gives them.</summary>
    static readonly Dictionary<string, (string Answer, string Told)> _faults = new()
    {
        [Silent] = ("", Offline),
        ["closes"] = (" ", Offline),
        ["no HTTP"] = ("hello", Offline),
        ["cut off"] = ("HTTP/1.1 200 OK\r\nContent-Length: 500\r\n\r\n{\"access_token\":\"", Offline),
        ["login page"] = ("HTTP/1.1 200 OK\r\nContent-Type: text/html\r\nConnection: close\r\n\r\n<html>Please sign in to the network", Offline),
        ["page of no type"] = ("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n\uFEFF\n<!doctype html>Blocked", Offline),
        ["sent elsewhere"] = ("HTTP/1.1 302 Found\r\nLocation: http://127.0.0.1:9/\r\nContent-Length: 0\r\nConnection: close\r\n\r\n", Offline),
        ["wants a login"] = (FaultyServer.Json("{}", "511 Network Authentication Required"), Offline),
        ["empty"] = (FaultyServer.Json(""), Offline),
        ["no content"] = ("HTTP/1.1 204 No Content\r\nConnection: close\r\n\r\n", Offline),
        ["{}"] = (FaultyServer.Json("{}"), Offline),
        ["null"] = (FaultyServer.Json("null"), Offline),
        ["[]"] = (FaultyServer.Json("[]"), Offline),
        ["malformed"] = (FaultyServer.Json("{\"a\":[[1,"), Offline),
        ["wrong record"] = (FaultyServer.Json("{\"status\":\"ok\",\"user\":{\"id\":7}}"), Offline),
        ["wrong types"] = (FaultyServer.Json("""{"access_token":5,"products":{},"selectedContent":[],"username":{},"evaluationResults":7}"""), Offline),
        ["error"] = (FaultyServer.Json("", "500 Internal Server Error"), Later),
        ["error page"] = ("HTTP/1.1 500 Internal Server Error\r\nContent-Type: text/html\r\nConnection: close\r\n\r\n<html>Oops", Later),
    };

    public static TheoryData<string> Faults => [.. _faults.Keys];

    [Theory, MemberData(nameof(Faults))]
    public void Whatever_one_service_says_the_child_plays_or_reads_why_not(string fault)
    {
        using var app = new AppFixture(hasCloud: true, hasSignIn: true);
        app.AddActivity("One");
        using var connection = new Connection(app.Cloud!.Address);
        CloudDeployment.UseLocal(connection.Address);
        Assert.True(app.Stepped.PlayUntil(() => ActivityMetaManager.Instance!.HasActivities, 10));
        Log.Written += line => // time goes on only where no answer will come
        {
            if (line.Message.StartsWith("Attempting network", StringComparison.Ordinal))
                app.Stepped.Patience = connection.Swallows is { } silent && line.Message.Contains(silent) ? TimeSpan.Zero : TimeSpan.FromMinutes(1);
        };
        var (answer, told) = _faults[fault];

        foreach (var (address, isNeeded) in (ReadOnlySpan<(string, bool)>)[
            ("connect/token", true), ("v2.2/students/", true), ("permissions/", true), ("sequenceAssignment", true),
            ("v2.2/settings", false), ("evaluation/batch", false), ("studentData/", false), ("v0.1/session/", false), ("v0.2/logs", false)])
        {
            if (fault == Silent) connection.Swallows = address;
            else connection.Replaces = (address, answer);
            var expected = !isNeeded ? "plays" : address is "connect/token" or "v2.2/students/" ? told : "can try again";
            Assert.Equal((address, expected), (address, SignIn(app, isNeeded ? 90 : 10)));

            (connection.Swallows, connection.Replaces) = (null, null);
            if (expected == "can try again") SyntheticPointer.Click(Problem._retryButton.Object);
            else if (isNeeded) Assert.Equal("plays", SignIn(app, 10));
            Assert.Equal((address, "plays"), (address, Play(app, 10)));
            Assert.False(Problem._DeadScreen.IsActive);
            app.Hub.Logout(true, false);
            app.WaitFor("Root", 10);
        }
    }

    static DiagnosticsVisuals Problem => Scenes.FindAll<DiagnosticsVisuals>().Single();

    static string SignIn(AppFixture app, double mostSeconds)
    {
        var card = Scenes.FindAll<LoginAdapter>().Single();
        Assert.True(app.Stepped.PlayUntil(() => card._canvasGroupPanel is { Alpha: 1, IsInteractable: true }, 5), "the card can't be used");
        card.SetSiteCode("SCHOOL1");
        card.SetCredentials("emma", "sun");
        card.Login();
        return Play(app, mostSeconds);
    }

    /// <summary>Chooses English as soon as that can be chosen, and tells what the child has in the end.</summary>
    static string Play(AppFixture app, double mostSeconds)
    {
        var seen = "nothing";
        app.Stepped.PlayUntil(() =>
        {
            if (Scenes.Find<ProductSelectionAdapter>() is { _wordcraftProductButton: { Object.IsActiveInScene: true } english })
                SyntheticPointer.Click(english.Object);
            seen = app.SceneNames == "One" ? "plays" : Problem is { _DeadScreen.IsActive: true, _choice.IsActive: true } ? "can try again"
                : Scenes.Find<LoginAdapter>() is { _loginErrorBox.IsActiveInScene: true } card ? card._errorMessage.Text.English : "nothing";
            return seen != "nothing";
        }, mostSeconds);
        return seen;
    }
}
