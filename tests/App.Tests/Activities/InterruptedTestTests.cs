using System.Diagnostics;
using System.Globalization;
using System.Text.Json.Nodes;
using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Player;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

/// <summary>A student answers the 40 questions of a test while the program ends again and again, at any moment.</summary>
public class InterruptedTestTests
{
    const string KilledFolder = "NV_KILLED_FOLDER", Activity = "PreAndPlacementTest";
    const int LongTest = 2;

    /// <summary>How often it ends; more than usual if so wanted.</summary>
    static readonly int? _lives = int.TryParse(System.Environment.GetEnvironmentVariable("NV_LIVES"), out var lives) ? lives : null;

    [Fact]
    public void The_report_says_what_was_clicked_however_often_the_program_ended() => Check(_lives ?? 10, (folder, life, luck) =>
        Live(folder, life, luck.Next(600)));

    /// <summary>The same with a process that gets no chance to close anything.</summary>
    [Fact]
    public void The_report_says_what_was_clicked_however_often_the_program_was_killed() => Check(_lives ?? 3, (folder, _, luck) =>
    {
        using var process = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "NV.App.Tests"),
            ["-method", $"*.{nameof(Answers_until_it_is_killed)}", "-explicit", "only"])
        {
            RedirectStandardOutput = true, Environment = { [KilledFolder] = folder },
        })!;
        var before = Clicks(folder).Length;
        while (Clicks(folder).Length == before && !process.HasExited) Thread.Sleep(2);
        Thread.Sleep(luck.Next(200));
        process.Kill();
        process.WaitForExit();
    });

    [Fact(Explicit = true)]
    public void Answers_until_it_is_killed() =>
        Live(System.Environment.GetEnvironmentVariable(KilledFolder)!, System.Environment.ProcessId, frames: 100_000);

    static void Check(int lives, Action<string, int, Random> live)
    {
        var folder = Directory.CreateTempSubdirectory("nv-test").FullName;
        try
        {
            var luck = new Random(lives);
            for (var life = 0; life < lives; life++) live(folder, life, luck);
            Live(folder, lives, frames: 100_000);
            CheckReports(folder);
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    /// <summary>Signs in and answers until the frames are over, or a test has been reported and the next activity is there.</summary>
    static void Live(string folder, int seed, int frames)
    {
        using var application = new SteppedApplication(BakedContent.Folder, seed: seed, dataFolder: folder);
        using var told = new StreamWriter(new FileStream(ClicksFile(folder), FileMode.Append, FileAccess.Write, FileShare.ReadWrite))
        {
            AutoFlush = true,
        };
        var luck = new Random(seed);
        application.Cloud.Deal("zoe", "NVE", Activity, LongTest); // the same turn until it is reported
        if (!Step(() => Scenes.Find<LoginAdapter>() is { _canvasGroupPanel.IsInteractable: true })) return;
        var card = Scenes.Find<LoginAdapter>()!;
        card.SetSiteCode("SCHOOL1");
        card.SetCredentials("zoe", "wave");
        card.Login();
        if (!Step(() => Scenes.Find<ProductSelectionAdapter>() != null)) return;
        Scenes.Find<ProductSelectionAdapter>()!.TransitionToInternalProduct(Product.NVW);
        if (!Step(() => Scenes.Active.Name is not ("Root" or "") && Scenes.Find<ProductSelectionAdapter>() == null)) return;
        if (Scenes.Active.Name != Activity) return; // a test of an earlier life was reported just now

        var check = NavBarManager.Instance!.NavbarNextButton;
        TestChoices? player = null;
        long? submitted = null;
        while (Step(() => check.IsOn || Scenes.Find<TestChoices>() is { } next && next != player
            && next.Get<StateMachine>()!.ActiveStateName == "Ask"))
        {
            if (check.IsOn) // that was all
            {
                SyntheticPointer.Click(check.Object);
                Step(() => !Directory.EnumerateFiles(Path.Combine(folder, "completed"), "*.json").Any());
                return;
            }
            player = Scenes.Find<TestChoices>()!;
            var question =
                $"{SessionData.Instance.TestSection!.TestSectionInstanceId} {player.Object.GetAbove<TestRunner>()!.Question.TestQuestionId}";
            var answers = player._answers.Where(answer => answer.Object.IsActive).ToList();
            if (submitted is { } time) Assert.InRange(Now - time, 0, 100); // until the next question can be answered
            told.WriteLine($"{question} ask {Now}");
            for (var clicks = luck.Next(1, 4); clicks > 0; clicks--)
            {
                var answer = answers[luck.Next(answers.Count)].Object;
                SyntheticPointer.Click(answer);
                told.WriteLine($"{question} click {answer.Name}");
                for (var pause = luck.Next(4); pause > 0; pause--)
                    if (!Step(() => true)) return;
            }
            submitted = Now;
            told.WriteLine($"{question} submit {Now}");
            SyntheticPointer.Click(check.Object);
            if (!Step(() => player.IsDestroyed)) return;
            told.WriteLine($"{question} taken");
        }

        bool Step(Func<bool> condition)
        {
            while (frames-- > 0)
            {
                application.Stepped.Frame();
                if (condition()) return true;
            }
            return false;
        }
    }

    static long Now => Clock.Wall.GetLocalNow().ToUnixTimeMilliseconds();
    static string ClicksFile(string folder) => Path.Combine(folder, "clicks.txt");

    static string[] Clicks(string folder)
    {
        if (!File.Exists(ClicksFile(folder))) return [];
        using var reader = new StreamReader(new FileStream(ClicksFile(folder), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
    }

    static void CheckReports(string folder)
    {
        List<JsonNode> reports;
        var cloud = LocalCloud.Start(new() { DataFolder = Path.Combine(folder, "services"), ContentFolder = BakedContent.Folder })
            .GetAwaiter().GetResult();
        reports = [.. cloud.Arrived(ArrivalKind.Report).Select(report => JsonNode.Parse(report.Json)!["CompletedActivityData"]!)
            .Where(data => (string?)data["Activity"] == Activity).Select(data => data["TestSectionInstance"]!)];
        cloud.DisposeAsync().AsTask().GetAwaiter().GetResult();

        var clicks = Clicks(folder).Select(line => line.Split(' ')).ToLookup(line => line[0]);
        Assert.NotEmpty(reports);
        Assert.Equal(reports.Count, reports.DistinctBy(report => (string?)report["TestSectionInstanceId"]).Count());
        foreach (var report in reports)
        {
            var answers = report["TestQuestionInstances"]!.AsArray().ToDictionary(answer => (string)answer!["TestQuestionId"]!);
            var asked = clicks[(string)report["TestSectionInstanceId"]!].GroupBy(line => line[1]).ToList();
            Assert.Equal(40, answers.Count);
            Assert.Equal(answers.Keys.Order(), asked.Select(question => question.Key).Order());
            Assert.Equal(asked.Count, clicks[(string)report["TestSectionInstanceId"]!].Where(line => line[2] == "ask")
                .Select(line => line[1]).Aggregate(new List<string>(), (seen, next) => seen.LastOrDefault() == next ? seen
                    : [.. seen, next])
                .Count); // a question that was left comes first the next time
            foreach (var question in asked)
                CheckAnswer(answers[question.Key]!, [.. question.Select(line => (line[2], line.ElementAtOrDefault(3) ?? ""))]);
        }
    }

    /// <summary>What was done after the question was asked for the last time is what counts.</summary>
    static void CheckAnswer(JsonNode answer, List<(string What, string Which)> done)
    {
        Assert.DoesNotContain(done.SkipWhile(step => step.What != "taken"), step => step.What == "ask");
        var last = done.FindLastIndex(step => step.What == "ask");
        var clicks = done.Skip(last).Where(step => step.What == "click").Select(step => step.Which).ToList();
        long start = long.Parse(done[last].Which, CultureInfo.InvariantCulture),
            end = long.Parse(done.FindLast(step => step.What == "submit").Which, CultureInfo.InvariantCulture);
        foreach (var option in answer["TestOptionInstances"]!.AsArray())
        {
            var id = (string)option!["TestOptionId"]!;
            Assert.Equal((id, clicks.Count(click => click == id), clicks[^1] == id),
                (id, (int)option["ClickCount"]!, (bool)option["IsSelected"]!));
            var (least, most) = clicks[^1] == id ? (end - start - 1, end - start + 50) : (0, 0); // the clicks count whole milliseconds
            Assert.InRange((int)option["ResponseLatency"]!, least, most);
        }
        Assert.Equal(4, answer["TestOptionInstances"]!.AsArray().Count);
        Assert.Equal(end / 1000, DateTimeOffset.ParseExact((string)answer["TimeCompleted"]!, "MM/dd/yyyy HH:mm:sszzz",
            CultureInfo.InvariantCulture).ToUnixTimeSeconds(), 1d);
    }
}
