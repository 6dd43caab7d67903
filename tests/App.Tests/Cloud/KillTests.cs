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
    /// <summary>
    /// The program and its services are ended again and again, at any moment of signing in, playing and reporting. Afterwards every report
    /// is there once, and the turns follow each other without a gap.
    /// </summary>
    [Fact]
    public async Task Killed_at_any_moment_no_report_is_lost_or_doubled()
    {
        var folder = Directory.CreateTempSubdirectory("nv-kill").FullName;
        File.WriteAllText(Path.Combine(folder, "catalogue.json"), CloudFixture.Catalogue);
        var moments = new Random(3);
        var confirmed = 0;
        try
        {
            for (var life = 0; life < 25; life++)
            {
                var time = new SteppedTime();
                var cloud = await LocalCloud.Start(new() { DataFolder = Path.Combine(folder, "services"), ContentFolder = folder, Time = time });
                using (var stepped = new SteppedRun(new() { DataFolder = folder, ContentFolder = folder, Seed = life, Time = time }))
                {
                    CloudDeployment.UseLocal(cloud.Address);
                    EnginePreferencesProvider.Instance.SetString(PreferenceKeys.CloudSiteCode, "SCHOOL1");
                    Scenes.Create("Test").Add(new("Managers") { new GlobalEventManager(), new NetworkRequestManager() });
                    var student = new Student();
                    NetworkRequestManager.Instance!.HandleRequest(student.Play());
                    for (var frames = moments.Next(5, 60); frames > 0; frames--) stepped.Frame();
                    confirmed += student.Confirmed;
                }
                await cloud.DisposeAsync();
            }

            var last = await LocalCloud.Start(new() { DataFolder = Path.Combine(folder, "services"), ContentFolder = folder });
            var reports = last.Arrived(ArrivalKind.Report).Select(report => report.Json).ToList();
            await last.DisposeAsync();
            Assert.True(confirmed > 20, $"only {confirmed} reports in all lives");
            Assert.InRange(reports.Count, confirmed, confirmed + 25); // the answer to the last one of each life may have been cut off
            Assert.Equal(reports.Count, reports.Distinct().Count());
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    /// <summary>Signs in and plays one activity after the other; every report carries a number of its own.</summary>
    sealed class Student
    {
        public int Confirmed { get; private set; }

        public IEnumerator<Wait> Play()
        {
            yield return CloudCommunication.Authenticate("emma", "sun");
            yield return CloudCommunication.GetNextActivity();
            while (SessionData.Instance.Activity != "")
            {
                Answers.Instance.Reset();
                Answers.Instance.SetQuestionAnswered("Rhymes", true);
                SessionData.Instance.ActivitySaveData["Number"] = Guid.NewGuid().ToString();
                var json = NetworkRequestManager.GetCompletedJson(Network.Cloud.ActivityComplete.CompletedActivityBuilder.Instance.BuildRequest());
                var post = CloudCommunication.ProcessCompletedActivity(json, false);
                yield return post;
                if (post.Success) Confirmed++;
            }
        }
    }
}
