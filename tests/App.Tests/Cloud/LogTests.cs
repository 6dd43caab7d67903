using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Engine;
using NV.Logging;
using NV.Network.Cloud.Session;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

public class LogTests
{
    [Theory]
    [InlineData(0, "Error Assert Warning Info Exception"), InlineData(1, "Error Assert Warning Exception")]
    [InlineData(2, "Error Assert Exception"), InlineData(3, "Error Exception"), InlineData(4, "Exception")]
    public void The_console_shows_less_with_each_level(int level, string shown)
    {
        using var run = new SteppedRun();
        Log.ConsoleLevel = level;
        Assert.Equal(shown, string.Join(' ', Enum.GetValues<LogKind>().Where(Log.IsOnConsole)));
    }

    [Fact]
    public void Held_entries_never_get_the_name_of_a_later_student()
    {
        using var cloud = Begin();
        Write("emma", "hers, with ott=1234");
        SignIn.Change();
        Write("mateo", "his");
        Scenes.Active.Perform(new NV.FSMActions.ForceLog { Message = "its own" }, new NV.FSMActions.ForceLog());
        cloud.Stepped.Frame();
        LogHandler.Instance!.ProcessEarlyLogs();
        cloud.Stepped.Play(11);
        Assert.Equal(["hers, with ott=*** by NotLoggedIn", "his by mateo@", "its own by mateo@"], Arrived(cloud));
    }

    [Fact]
    public void A_batch_that_can_not_be_sent_waits_and_one_that_is_no_good_holds_nobody_up()
    {
        using var cloud = Begin();
        using var refuses = new FaultyServer(FaultyServer.Json("", "400 Bad Request"));
        LogHandler.Instance!.ProcessEarlyLogs();
        foreach (var (address, message) in new[] { (refuses.Address, "no good"), (new("http://127.0.0.1:9"), "too early"),
            (cloud.Cloud.Address, "in time") })
        {
            CloudDeployment.UseLocal(address);
            Write("emma", message);
            cloud.Stepped.Play(21); // with all attempts
        }
        cloud.Stepped.Play(90); // after each refusal it waits longer
        Assert.Equal(["too early by emma@", "in time by emma@"], Arrived(cloud));
    }

    [Fact]
    public void A_service_that_refuses_all_day_is_left_in_peace()
    {
        using var cloud = Begin();
        using var refuses = new FaultyServer(FaultyServer.Json("", "503 Service Unavailable"));
        CloudDeployment.UseLocal(refuses.Address);
        LogHandler.Instance!.ProcessEarlyLogs();
        for (var minute = 0; minute < 60; minute++)
        {
            Write("emma", new string('x', 100_000));
            cloud.Stepped.Play(60);
        }
        Assert.InRange(refuses.Requests, 10, 60);
        CloudDeployment.UseLocal(cloud.Cloud.Address);
        cloud.Stepped.Play(600);
        Assert.InRange(Arrived(cloud).Sum(entry => entry.Length), 100_000, 1_200_000);
    }

    [Fact]
    public void Machines_are_traced_unless_they_are_marked()
    {
        using var test = new ActionFixture();
        MachineTrace trace = new();
        test.Scene.Add(new("Trace") { trace });
        List<string> changes = [];
        trace.StateChangedHandler += (_, e) => changes.Add($"{e.FSM}: {e.PreviousState} > {e.NewState}");
        StateMachine seen = new("Seen") { States = [new("a"), new("b")] }, quiet = new("Quiet") { States = [new("a"), new("b")] };
        DoNotLogFsm marker = new();
        test.Scene.Add(new("seen") { seen });
        test.Scene.Add(new("quiet") { quiet, marker });
        test.Step();
        test.Step();
        foreach (var machine in new[] { seen, quiet }) machine.Force("b");
        test.Step();
        marker.IsOn = false;
        test.Step();
        Assert.Equal(["Seen:  > a", "Seen: a > b", "Quiet:  > b"], changes);
    }

    static CloudFixture Begin()
    {
        var cloud = new CloudFixture();
        Scenes.Active.Add(new("Log") { new LogHandler() });
        return cloud;
    }

    static void Write(string student, string message)
    {
        SessionData.Instance.UserName = student;
        LogHandler.ForceLog(new() { Message = message });
    }

    /// <summary>The test's own entries.</summary>
    static IEnumerable<string> Arrived(CloudFixture cloud) => cloud.Cloud.Arrived(ArrivalKind.Log).Reverse()
        .Select(arrival => JsonNode.Parse(arrival.Json)!)
        .Where(entry => (string?)entry["Severity"] == "Info").Select(entry => $"{entry["Message"]} by {entry["Username"]}");
}
