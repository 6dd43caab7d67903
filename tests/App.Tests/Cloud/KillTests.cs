using System.Diagnostics;
using System.Text.Json.Nodes;
using Manager;
using NV.Cloud;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Services;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public class KillTests
{
    const string Folder = "NV_KILLED_FOLDER";

    const int Earned = 10;

    /// <summary>
    /// The program and its services are ended again and again, at any moment of signing in, playing, paying and reporting. After the next
    /// sign-in every completed activity is reported and paid once.
    /// </summary>
    [Fact]
    public async Task Ended_at_any_moment_nothing_completed_is_lost_or_doubled()
    {
        var moments = new Random(3);
        await Check(lives: 25, async (folder, life) =>
        {
            var completed = 0;
            await Live(folder, life, moments.Next(5, 60), () => completed++);
            return completed;
        });
    }

    /// <summary>Recordings that were handed in arrive once, too, and whole; nobody else sends them.</summary>
    [Fact]
    public async Task Ended_at_any_moment_no_recording_is_lost_or_doubled()
    {
        var folder = Directory.CreateTempSubdirectory("nv-kill").FullName;
        File.WriteAllText(Path.Combine(folder, "catalogue.json"), CloudFixture.Catalogue);
        try
        {
            var moments = new Random(5);
            var handedIn = 0;
            const int lives = 25;
            for (var life = 0; life < lives; life++)
                await Live(folder, life, stepped =>
                {
                    var before = handedIn;
                    NetworkRequestManager.Instance!.HandleRequest(Speak());
                    Assert.True(stepped.PlayUntil(() => handedIn > before, 10));
                    for (var frames = life == lives - 1 ? 0 : moments.Next(40); frames > 0; frames--) stepped.Frame();
                });
            await Live(folder, lives, stepped =>
            {
                NetworkRequestManager.Instance!.HandleRequest(SignIn("mateo", "luna"));
                stepped.Play(2);
                Assert.NotEmpty(Left());
                NetworkRequestManager.Instance!.HandleRequest(SignIn());
                Assert.True(stepped.PlayUntil(() => Left().Length == 0, 60), "something is never sent");
            });

            var last = await LocalCloud.Start(Services(folder));
            Assert.Equal(Enumerable.Range(0, handedIn).Select(number => ($"{number}", number)),
                last.Recordings().Select(sent => (sent.Name, BitConverter.ToInt32(sent.Sound))).OrderBy(sent => sent.Item2));
            await last.DisposeAsync();

            IEnumerator<Wait> Speak()
            {
                for (var steps = SignIn(); steps.MoveNext();) yield return steps.Current;
                while (true)
                {
                    Outbox.Instance.Add(new SpokenWork(new() { RecordingDatas = [new() { Name = $"{handedIn}" }] },
                        BitConverter.GetBytes(handedIn)));
                    handedIn++;
                    yield return Wait.Seconds(0.1f);
                }
            }

            string[] Left() => Directory.GetFiles(Path.Combine(folder, "outbox"));
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    /// <summary>The process gets no chance to close anything.</summary>
    [Fact]
    public async Task Killed_at_any_moment_nothing_completed_is_lost_or_doubled()
    {
        var moments = new Random(4);
        await Check(lives: 5, async (folder, _) =>
        {
            using var process = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "NV.App.Tests"),
                ["-method", $"*.{nameof(Plays_until_it_is_killed)}", "-explicit", "only"])
            {
                RedirectStandardOutput = true,
                Environment = { [Folder] = folder },
            })!;
            var told = Path.Combine(folder, "completed.count");
            var before = Count();
            while (Count() < before + 3 && !process.HasExited) await Task.Delay(5);
            await Task.Delay(moments.Next(100));
            process.Kill();
            await process.WaitForExitAsync();
            Assert.True(Count() >= before + 3, "it has ended by itself");
            return Count() - before;

            int Count() => File.Exists(told) ? (int)new FileInfo(told).Length : 0;
        });
    }

    /// <summary>Runs in a process of its own; for each activity that is complete it adds a byte to a file.</summary>
    [Fact(Explicit = true)]
    public async Task Plays_until_it_is_killed()
    {
        var folder = Environment.GetEnvironmentVariable(Folder)!;
        using var told = new FileStream(Path.Combine(folder, "completed.count"), FileMode.Append, FileAccess.Write, FileShare.ReadWrite,
            bufferSize: 0);
        await Live(folder, life: 0, frames: 20_000, () => told.WriteByte(1));
    }

    /// <param name="live">Plays until the end of a life, and says how many activities were completed in it.</param>
    static async Task Check(int lives, Func<string, int, Task<int>> live)
    {
        var folder = Directory.CreateTempSubdirectory("nv-kill").FullName;
        File.WriteAllText(Path.Combine(folder, "catalogue.json"), CloudFixture.Catalogue);
        try
        {
            var completed = 0;
            for (var life = 0; life < lives; life++) completed += await live(folder, life);

            var earned = 0;
            await Live(folder, lives, stepped =>
            {
                NetworkRequestManager.Instance!.HandleRequest(SignIn());
                Assert.True(stepped.PlayUntil(() => SessionData.Instance.Activity != "" && IsEmpty(), 60), "something is never sent");
                earned = Singleton<RewardsData>.Instance.XP;

                bool IsEmpty() => !Directory.EnumerateFiles(Path.Combine(folder, "outbox")).Any();
            });

            var last = await LocalCloud.Start(Services(folder));
            var reports = last.Arrived(ArrivalKind.Report).Select(report => (string?)JsonNode.Parse(report.Json)!["CompletedActivityData"]!
                ["ActivitySavedDataCollection"]![0]!["Value"]).ToList();
            await last.DisposeAsync();
            Assert.True(completed >= lives, $"only {completed} activities in all lives");
            Assert.InRange(reports.Count, completed, completed + lives); // one of each life may have been kept, but not told
            Assert.Equal(reports.Count, reports.Distinct().Count());
            Assert.Equal(reports.Count * Earned, earned);
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    static Task Live(string folder, int life, int frames, Action completed) => Live(folder, life, stepped =>
    {
        NetworkRequestManager.Instance!.HandleRequest(Play(completed));
        for (; frames > 0; frames--) stepped.Frame();
    });

    static async Task Live(string folder, int life, Action<SteppedRun> live)
    {
        var time = new SteppedTime();
        var cloud = await LocalCloud.Start(Services(folder) with { Time = time });
        using (var stepped = new SteppedRun(new() { DataFolder = folder, ContentFolder = folder, Seed = life, Time = time }))
        {
            CloudDeployment.UseLocal(cloud.Address);
            EnginePreferencesProvider.Instance.SetString(PreferenceKeys.CloudSiteCode, "SCHOOL1");
            Scenes.Create("Test").Add(new("Managers") { new GlobalEventManager(), new NetworkRequestManager() });
            live(stepped);
        }
        await cloud.DisposeAsync();
    }

    static LocalCloudOptions Services(string folder) => new() { DataFolder = Path.Combine(folder, "services"), ContentFolder = folder };

    /// <summary>Signs in and plays one activity after the other; each carries a number of its own.</summary>
    static IEnumerator<Wait> Play(Action completed)
    {
        for (var steps = SignIn(); steps.MoveNext();) yield return steps.Current;
        while (SessionData.Instance.Activity != "")
        {
            ActivityPlay.Begin();
            Answers.Instance.Reset();
            Answers.Instance.SetQuestionAnswered("Rhymes", true);
            SessionData.Instance.ActivitySaveData["Number"] = Guid.NewGuid().ToString();
            var rewards = Singleton<RewardsData>.Instance;
            rewards.AddNewBoosterBits(Earned, BoosterBitsOperation.ActivityCompleted);
            Outbox.Instance.Complete(rewards.TakeUnsaved());
            completed();
            yield return Wait.Frame;
            yield return Outbox.Instance.Send(Outbox.Instance.TakeReport(), sessionComplete: false);
        }
    }

    static IEnumerator<Wait> SignIn(string name = "emma", string password = "sun")
    {
        yield return CloudCommunication.Authenticate(name, password);
        for (var steps = LoginHelper.SetStudentData(Common.LoginType.Manual); steps.MoveNext();) yield return steps.Current;
        Outbox.Instance.SendAll();
        yield return CloudCommunication.GetNextActivity();
    }
}
