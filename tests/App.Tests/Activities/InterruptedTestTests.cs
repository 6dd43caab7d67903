using System.Diagnostics;
using System.Globalization;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using NV.Activities;
using NV.Cloud;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Player;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

/// <summary>A student answers the questions of a test while the program ends again and again, at any moment.</summary>
public class InterruptedTestTests
{
    const string KilledFolder = "NV_KILLED_FOLDER", English = "PreAndPlacementTest", Spanish = "TestFramework";

    static readonly Test _long = new(English, 2, 40);

    /// <summary>How often it ends; more than usual if so wanted.</summary>
    static readonly int? _lives = int.TryParse(System.Environment.GetEnvironmentVariable("NV_LIVES"), out var lives) ? lives : null;

    /// <param name="frames">In which the program ends.</param>
    [Theory]
    [InlineData(English, 2, 40, 600)] // one of four cards
    [InlineData(English, 24, 3, 250)] // lines in order
    [InlineData(English, 25, 4, 250)] // a sentence of a text
    [InlineData(Spanish, 2, 4, 250)] // pieces of a word
    public void The_report_says_what_was_clicked_however_often_the_program_ended(string activity, int dataset, int questions, int frames)
    {
        var test = new Test(activity, dataset, questions, IsOrdered: activity == Spanish || dataset == 24);
        Check(test, _lives ?? 10, (folder, life, luck) => Live(folder, life, luck.Next(frames), test));
    }

    /// <summary>
    /// A few questions here, a few there, and one of the two machines often can't save how far the test is. What it still has when the
    /// student comes back gives way to what was answered on the other one.
    /// </summary>
    [Fact]
    public void The_report_says_what_was_clicked_last_on_whichever_machine()
    {
        var test = _long with { Machines = 2 };
        Check(test, lives: 12, (folder, life, luck) => Live(folder, life, frames: 20_000, test, most: luck.Next(1, 5)));
    }

    /// <summary>Mateo speaks Spanish at home. He is told how it goes before anything is asked.</summary>
    [Fact]
    public void A_placement_test_begins_with_its_introduction_in_the_language_that_helps()
    {
        using var student = new RewardFixture();
        student.Cloud.Deal("mateo", "NVE", "PreAndPlacementTest", 27);
        RewardFixture.Hub.Logout(false, true);
        student.Await(() => Scenes.Find<ProductSelectionAdapter>() != null);
        var heard = new List<string>();
        AudioManager.Instance!.AudioQueued += (_, sound) => heard.AddRange(sound.AudioToPlay.Select(clip => clip!.Name));
        student.Choose(Product.NVW);
        student.Stepped.Play(2);
        Assert.Equal("Choose an answer. Then tap the green check..own", Assert.Single(heard));
        Assert.Equal(Language.English, ShellTexts.Language);
        RewardFixture.Hub.Logout(false, true);
        student.Await(() => Scenes.Find<ProductSelectionAdapter>() != null);
        student.Choose(Product.NT);
        Assert.Equal(Language.Spanish, ShellTexts.Language);
    }

    [Fact]
    public void A_clock_that_is_set_during_a_test_changes_no_response_time_nor_the_order_of_the_answers()
    {
        using var student = new RewardFixture();
        student.Cloud.Deal("mateo", "NVE", "PreAndPlacementTest", 2);
        RewardFixture.Hub.Logout(false, true);
        student.Await(() => Scenes.Find<ProductSelectionAdapter>() != null);
        student.Choose(Product.NVW);
        for (var answers = 1; answers <= 2; answers++)
        {
            student.Await(() => Scenes.Find<TestChoices>() is { } shown && shown.Get<StateMachine>()!.ActiveStateName == "Ask", 60);
            student.Stepped.Play(5);
            ((SteppedTime)Clock.Wall).Set(TimeSpan.FromHours(-3 * answers));
            SyntheticPointer.Click(Scenes.Find<TestChoices>()!._answers[0].Object);
            student.Await(() => NavBarManager.Instance!.NavbarNextButton.IsOn);
            SyntheticPointer.Click(NavBarManager.Instance!.NavbarNextButton.Object);
            student.Await(() => student.Cloud.Arrived(ArrivalKind.Progress).Count == answers);
        }
        var saved = JsonNode.Parse(student.Cloud.Arrived(ArrivalKind.Progress)[0].Json)!["ActivitySavedDataCollection"]!.AsArray();
        var answered = (string)saved.Single(entry => (string?)entry!["Key"] == "TestSectionInstance")!["Value"]!;
        Assert.InRange(Regex.Matches(answered, """ResponseLatency":(-?\d+)""").Sum(time => int.Parse(time.Groups[1].Value)), 9800, 11000);
        string[] times = [.. Regex.Matches(answered, """Time\w+":"([^"]+)""").Select(time => time.Groups[1].Value)];
        Assert.Equal(4, times.Length);
        Assert.Equal(times.Order(StringComparer.Ordinal), times);
    }

    /// <summary>The process gets no chance to close anything.</summary>
    [Fact]
    public void The_report_says_what_was_clicked_however_often_the_program_was_killed() => Check(_long, _lives ?? 3, (folder, _, luck) =>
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
        Live(System.Environment.GetEnvironmentVariable(KilledFolder)!, System.Environment.ProcessId, frames: 100_000, _long);

    static void Check(Test test, int lives, Action<string, int, Random> live)
    {
        var folder = Directory.CreateTempSubdirectory("nv-test").FullName;
        try
        {
            var luck = new Random(lives);
            for (var life = 0; life < lives; life++) live(folder, life, luck);
            Live(folder, lives, frames: 100_000, test);
            CheckReports(folder, test);
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    /// <summary>Signs in and answers until the frames are over, or a test has been reported and the next activity is there.</summary>
    /// <param name="most">After how many questions the student leaves.</param>
    static void Live(string folder, int seed, int frames, Test test, int most = int.MaxValue)
    {
        var luck = new Random(seed);
        var machine = most < int.MaxValue ? luck.Next(test.Machines) : 0;
        var data = test.Machines == 1 ? folder : DataFolder(folder, machine);
        using var application = new SteppedApplication(BakedContent.Folder, seed: seed, dataFolder: data);
        using var connection = new Connection(application.Cloud.Address);
        if (machine == 0 && most < int.MaxValue && luck.Next(3) > 0)
            connection.Replaces = ("activitySavedData", FaultyServer.Json("", "500 Internal Server Error"));
        if (test.Machines > 1) CloudDeployment.UseLocal(connection.Address);
        using var told = new StreamWriter(new FileStream(ClicksFile(folder), FileMode.Append, FileAccess.Write, FileShare.ReadWrite))
        {
            AutoFlush = true,
        };
        var breaks = seed % 4 == 2 && frames < 100_000 ? luck.Next(frames) : -1;
        var (student, password, product) = test.Activity == Spanish ? ("mateo", "luna", Product.NT) : ("zoe", "wave", Product.NVW);
        application.Cloud.Deal(student, product == Product.NT ? "Spanish" : "NVE", test.Activity, test.Dataset); // until it is reported
        if (!Step(() => Scenes.Find<LoginAdapter>() is { _canvasGroupPanel.IsInteractable: true })) return;
        var card = Scenes.Find<LoginAdapter>()!;
        card.SetSiteCode("SCHOOL1");
        card.SetCredentials(student, password);
        card.Login();
        if (!Step(() => Scenes.Find<ProductSelectionAdapter>() != null)) return;
        Scenes.Find<ProductSelectionAdapter>()!.TransitionToInternalProduct(product);
        if (!Step(() => Scenes.Active.Name is not ("Root" or "") && Scenes.Find<ProductSelectionAdapter>() == null)) return;
        if (Scenes.Active.Name != test.Activity) return; // a test of an earlier life was reported just now

        var check = NavBarManager.Instance!.NavbarNextButton;
        TestPlayer? player = null;
        long? submitted = null;
        while (Step(() => check.IsOn || Scenes.Find<TestPlayer>() is { } next && next != player
            && next.Get<StateMachine>()!.ActiveStateName is "Ask" or "Wait For Drag"))
        {
            if (check.IsOn) // that was all
            {
                SyntheticPointer.Click(check.Object);
                Step(() => !Directory.EnumerateFiles(Path.Combine(data, "outbox"), "*.activity").Any());
                return;
            }
            player = Scenes.Find<TestPlayer>()!;
            var asked = player.Object.GetAbove<TestRunner>()!.Question;
            var question = $"{SessionData.Instance.TestSection!.TestSectionInstanceId} {asked.TestQuestionId}";
            if (submitted is { } time) Assert.InRange(Now - time, 0, 100); // until the next question can be answered
            told.WriteLine($"{question} ask {Now}");
            for (var clicks = luck.Next(1, 4); clicks > 0 || Chosen(player).Count == 0; clicks--)
            {
                var (option, touch) = Touch(player, luck);
                while (touch.MoveNext())
                    if (!Step(() => true)) return;
                told.WriteLine($"{question} click {option}");
                for (var pause = luck.Next(4); pause > 0; pause--)
                    if (!Step(() => true)) return;
            }
            if (!Step(() => check.IsOn)) return;
            submitted = Now;
            told.WriteLine($"{question} submit {Now} {string.Join(',', Chosen(player))}");
            SyntheticPointer.Click(check.Object);
            if (!Step(() => player.IsDestroyed)) return;
            told.WriteLine($"{question} taken");
            if (--most > 0) continue;
            application.Stepped.Play(0.1); // the answer is on its way
            return;
        }

        bool Step(Func<bool> condition)
        {
            while (frames-- > 0)
            {
                if (frames == breaks) application.Cloud.DisposeAsync().AsTask().Wait(); // from now on nothing reaches it
                application.Stepped.Frame();
                if (condition()) return true;
            }
            if (frames > -10 && seed % 3 == 0) // some sign out, and are at the sign-in screen when it ends
            {
                frames = -10;
                GlobalEventManager.Instance!.Logout(true, false);
                application.Stepped.Play(luck.Next(3));
            }
            return false;
        }
    }

    /// <summary>Of one machine; all have the same services.</summary>
    static string DataFolder(string folder, int machine)
    {
        var own = Directory.CreateDirectory(Path.Combine(folder, $"{machine}")).FullName;
        var services = Directory.CreateDirectory(Path.Combine(folder, "services")).FullName;
        if (!Directory.Exists(Path.Combine(own, "services"))) Directory.CreateSymbolicLink(Path.Combine(own, "services"), services);
        return own;
    }

    /// <summary>Clicks or drags something. Answers which option it is.</summary>
    static (string Option, IEnumerator<Wait> Touch) Touch(TestPlayer player, Random luck)
    {
        switch (player)
        {
            case TestChoices choices:
                var answer = Any(choices._answers.Where(answer => answer.Object.IsActive)).Object;
                return (answer.Name, Do(() => SyntheticPointer.Click(answer)));
            case TestPieces pieces:
                var piece = Any(pieces._pieces.Where(piece => piece.Object.IsActive)).Object;
                var elsewhere = pieces._places.Where(place => place.Object.IsActive
                    && !place.Get<Collider>()!.Contains(new(piece.Position.X, piece.Position.Y)));
                return (piece.Name, Drag(piece, Any(elsewhere).Object));
            case TestWidget { _widget: OrderableList list }:
                var lines = list.Object.Children.Where(line => line.Get<OrderableElement>() != null && line.IsActive).ToList();
                var line = Any(lines);
                return (line.Name, Drag(line, Any(lines.Where(other => other != line))));
            default:
                var phrase = Any(player.Object.GetBelow<LinkedPassage>()!.Phrases);
                var text = phrase.Object.GetAbove<MultiSelectText>()!;
                return (OptionOf(player, text.LineOf(phrase)), Do(() => text.Get<SmartText>()!.SelectLinkAt(phrase.First)));
        }

        T Any<T>(IEnumerable<T> things) => things.ElementAt(luck.Next(things.Count()));

        static IEnumerator<Wait> Drag(SceneObject thing, SceneObject place)
        {
            for (var drag = SyntheticPointer.Drag(new([thing.Position, place.Position]), 4); drag.MoveNext();) yield return Wait.Frame;
            for (var frames = 20; frames > 0; frames--) yield return Wait.Frame; // others make room
        }

        static IEnumerator<Wait> Do(Action touch)
        {
            touch();
            yield return Wait.Frame;
        }
    }

    /// <summary>As the screen shows it.</summary>
    static List<string> Chosen(TestPlayer player) => player switch
    {
        TestChoices choices => [.. choices._answers.Where(answer => answer.Object.IsActive && answer.IsChosen)
            .Select(answer => answer.Object.Name)],
        TestPieces pieces => [.. pieces._board.GetResults(false, true).Select(piece => piece.Live?.Name).OfType<string>()],
        TestWidget { _widget: OrderableList { NumberSelected: > 0 } list } => [.. list.GetStudentObjectNameResponseOrder()],
        TestWidget { _widget: MultiSelectText text } => text.ChosenTexts.ConvertAll(line => OptionOf(player, line)),
        _ => [],
    };

    static string OptionOf(TestPlayer player, string text) =>
        player.Object.GetAbove<TestRunner>()!.Question.TestQuestionTestOptions.Single(option => option.Text == text).TestOptionId;

    static long Now => Clock.Wall.GetLocalNow().ToUnixTimeMilliseconds();
    static string ClicksFile(string folder) => Path.Combine(folder, "clicks.txt");

    static string[] Clicks(string folder)
    {
        if (!File.Exists(ClicksFile(folder))) return [];
        using var reader = new StreamReader(new FileStream(ClicksFile(folder), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
    }

    static void CheckReports(string folder, Test test)
    {
        List<JsonNode> reports;
        var cloud = LocalCloud.Start(new() { DataFolder = Path.Combine(folder, "services"), ContentFolder = BakedContent.Folder })
            .GetAwaiter().GetResult();
        reports = [.. cloud.Arrived(ArrivalKind.Report).Select(report => JsonNode.Parse(report.Json)!["CompletedActivityData"]!)
            .Where(data => (string?)data["Activity"] == test.Activity).Select(data => data["TestSectionInstance"]!)];
        cloud.DisposeAsync().AsTask().GetAwaiter().GetResult();

        var clicks = Clicks(folder).Select(line => line.Split(' ')).ToLookup(line => line[0]);
        Assert.NotEmpty(reports);
        Assert.Equal(reports.Count, reports.DistinctBy(report => (string?)report["TestSectionInstanceId"]).Count());
        foreach (var report in reports)
        {
            var answers = report["TestQuestionInstances"]!.AsArray().ToDictionary(answer => (string)answer!["TestQuestionId"]!);
            var asked = clicks[(string)report["TestSectionInstanceId"]!].GroupBy(line => line[1]).ToList();
            Assert.Equal(test.Questions, answers.Count);
            Assert.Equal(answers.Keys.Order(), asked.Select(question => question.Key).Order());
            if (test.Machines == 1) Assert.Equal(asked.Count, clicks[(string)report["TestSectionInstanceId"]!].Where(line => line[2] == "ask")
                .Select(line => line[1]).Aggregate(new List<string>(), (seen, next) => seen.LastOrDefault() == next ? seen
                    : [.. seen, next])
                .Count); // a question that was left comes first the next time
            foreach (var question in asked)
                CheckAnswer(answers[question.Key]!, [.. question.Select(line => (line[2], line.ElementAtOrDefault(3) ?? ""))],
                    question.Last(line => line[2] == "submit")[4].Split(','), test);
        }
    }

    /// <summary>What was done after the question was asked for the last time is what counts.</summary>
    static void CheckAnswer(JsonNode answer, List<(string What, string Which)> done, string[] chosen, Test test)
    {
        var isOrdered = test.IsOrdered;
        if (test.Machines == 1) Assert.DoesNotContain(done.SkipWhile(step => step.What != "taken"), step => step.What == "ask");
        var last = done.FindLastIndex(step => step.What == "ask");
        var clicks = done.Skip(last).Where(step => step.What == "click").Select(step => step.Which).ToList();
        long start = long.Parse(done[last].Which, CultureInfo.InvariantCulture),
            end = long.Parse(done.FindLast(step => step.What == "submit").Which, CultureInfo.InvariantCulture);
        var options = answer["TestOptionInstances"]!.AsArray();
        if (isOrdered) Assert.Equal(chosen, options.Select(option => (string)option!["TestOptionId"]!));
        else Assert.Equal(4, options.Count);
        foreach (var option in options)
        {
            var id = (string)option!["TestOptionId"]!;
            Assert.Equal((id, clicks.Count(click => click == id)), (id, (int)option["ClickCount"]!));
            if (!isOrdered) Assert.Equal((id, chosen[0] == id), (id, (bool)option["IsSelected"]!));
            var (least, most) = chosen.Contains(id) ? (end - start - 1, end - start + 50) : (0, 0); // the clicks count whole milliseconds
            Assert.InRange((int)option["ResponseLatency"]!, least, most);
        }
        Assert.Equal(end / 1000, DateTimeOffset.ParseExact((string)answer["TimeCompleted"]!, "MM/dd/yyyy HH:mm:sszzz",
            CultureInfo.InvariantCulture).ToUnixTimeSeconds(), 1d);
    }

    /// <summary>What is played, and how many questions it has.</summary>
    /// <param name="IsOrdered">The record has what was chosen, in its order; else all options.</param>
    readonly record struct Test(string Activity, int Dataset, int Questions, bool IsOrdered = false, int Machines = 1);
}
