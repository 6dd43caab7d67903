using System.Diagnostics;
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

    /// <summary>
    /// The program and its services are ended again and again, at any moment of signing in, playing and reporting. Afterwards every report
    /// is there once.
    /// </summary>
    [Fact]
    public async Task Ended_at_any_moment_no_report_is_lost_or_doubled()
    {
        var moments = new Random(3);
        await Check(lives: 25, async (folder, life) =>
        {
            var confirmed = 0;
            await Live(folder, life, moments.Next(5, 60), () => confirmed++);
            return confirmed;
        });
    }

    /// <summary>The same with a process that gets no chance to close anything.</summary>
    [Fact]
    public async Task Killed_at_any_moment_no_report_is_lost_or_doubled()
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
            var told = Path.Combine(folder, "confirmed");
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

    /// <summary>Runs in a process of its own; for each report that is confirmed it adds a byte to a file.</summary>
    [Fact(Explicit = true)]
    public async Task Plays_until_it_is_killed()
    {
        var folder = Environment.GetEnvironmentVariable(Folder)!;
        using var told = new FileStream(Path.Combine(folder, "confirmed"), FileMode.Append, FileAccess.Write, FileShare.ReadWrite,
            bufferSize: 0);
        await Live(folder, life: 0, frames: 20_000, () => told.WriteByte(1));
    }

    /// <param name="live">Plays until the end of a life, and says how many reports were confirmed in it.</param>
    static async Task Check(int lives, Func<string, int, Task<int>> live)
    {
        var folder = Directory.CreateTempSubdirectory("nv-kill").FullName;
        File.WriteAllText(Path.Combine(folder, "catalogue.json"), CloudFixture.Catalogue);
        try
        {
            var confirmed = 0;
            for (var life = 0; life < lives; life++) confirmed += await live(folder, life);

            var last = await LocalCloud.Start(Services(folder));
            var reports = last.Arrived(ArrivalKind.Report).Select(report => report.Json).ToList();
            await last.DisposeAsync();
            Assert.True(confirmed >= lives, $"only {confirmed} reports in all lives");
            Assert.InRange(reports.Count, confirmed, confirmed + lives); // the answer to the last one of each life may have been cut off
            Assert.Equal(reports.Count, reports.Distinct().Count());
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    static async Task Live(string folder, int life, int frames, Action confirmed)
    {
        var time = new SteppedTime();
        var cloud = await LocalCloud.Start(Services(folder) with { Time = time });
        using (var stepped = new SteppedRun(new() { DataFolder = folder, ContentFolder = folder, Seed = life, Time = time }))
        {
            CloudDeployment.UseLocal(cloud.Address);
            EnginePreferencesProvider.Instance.SetString(PreferenceKeys.CloudSiteCode, "SCHOOL1");
            Scenes.Create("Test").Add(new("Managers") { new GlobalEventManager(), new NetworkRequestManager() });
            NetworkRequestManager.Instance!.HandleRequest(Play(confirmed));
            for (; frames > 0; frames--) stepped.Frame();
        }
        await cloud.DisposeAsync();
    }

    static LocalCloudOptions Services(string folder) => new() { DataFolder = Path.Combine(folder, "services"), ContentFolder = folder };

    /// <summary>Signs in and plays one activity after the other; every report carries a number of its own.</summary>
    static IEnumerator<Wait> Play(Action confirmed)
    {
        yield return CloudCommunication.Authenticate("emma", "sun");
        yield return CloudCommunication.GetNextActivity();
        while (SessionData.Instance.Activity != "")
        {
            Answers.Instance.Reset();
            Answers.Instance.SetQuestionAnswered("Rhymes", true);
            SessionData.Instance.ActivitySaveData["Number"] = Guid.NewGuid().ToString();
            var json =
                NetworkRequestManager.GetCompletedJson(Network.Cloud.ActivityComplete.CompletedActivityBuilder.Instance.BuildRequest());
            var post = CloudCommunication.ProcessCompletedActivity(json, false);
            yield return post;
            if (post.Success) confirmed();
        }
    }
}
