/*
 * Sends many requests to services started on this machine, and takes the main thread's share and
 * the whole time until all have ended. Measure sets up a folder, the services, a run and a
 * signed-in student, warms the code up, and then sends and plays. Each call has services and data
 * of its own, so rounds don't affect one another. Play drives the frames in which the requests
 * come to their end.
 */
using System.Diagnostics;
using Manager;
using NV.Cloud;
using NV.Engine;
using NV.Managers;
using NV.Services;
using NV.Settings;

namespace NV.Player;

/// <summary>Measures what talking to the services costs, against those on this machine.</summary>
static class CloudMeasures
{
    const int Rounds = 4; // the first ones run code that isn't optimised yet

    public static readonly Measure[] All =
    [
        new("cloud: main thread's time for a request", 0.3, "ms",
            () => Enumerable.Range(0, Rounds).Min(_ => Measure(200, static () => CloudCommunication.SendHeartbeat("{}")).MainThread)),
        new("cloud: 1,000 queued records arrive, in order", 2, "s",
            () => Measure(1000, static () => CloudCommunication.SetStudentDataJson("AvatarData", "{}")).Seconds),
    ];

    static (double MainThread, double Seconds) Measure(int count, Func<Common.Yieldable> send)
    {
        using var folder = Folders.Temporary();
        // Has to be there before the services start, as this folder is their content folder; a
        // catalogue without activities is enough for requests about students.
        File.WriteAllText(Path.Combine(folder.Path, "catalogue.json"), """{"activities":[]}""");
        var time = new SteppedTime();
        var cloud = LocalCloud.Start(new() { DataFolder = Path.Combine(folder.Path, "services"), ContentFolder = folder.Path, Time = time })
            .GetAwaiter().GetResult();
        using var stepped = new SteppedRun(new() { DataFolder = folder.Path, Seed = 1, Time = time });
        CloudDeployment.UseLocal(cloud.Address);
        Scenes.Create("Bench").Add(new("Managers") { new GlobalEventManager(), new NetworkRequestManager() });
        EnginePreferencesProvider.Instance.SetString(PreferenceKeys.CloudSiteCode, "SCHOOL1");
        // Signing in has to end before anything is sent, since the requests measured are those of
        // a student.
        Play(stepped, [CloudCommunication.Authenticate("emma", "sun")]);
        Play(stepped, [.. Enumerable.Range(0, 20).Select(_ => send())]); // code that runs for the first time

        var begun = Stopwatch.StartNew();
        // ToArray sends all of them at once; a lazy sequence would send nothing until Play looks
        // at it.
        var steps = Enumerable.Range(0, count).Select(_ => send()).ToArray();
        // The elapsed time is read before Play runs, so it holds only the sending; Play adds its
        // frames without the waiting between them. With 200 requests, 20 ms of sending and 30 ms
        // of frames give 0.25 ms each.
        var mainThread = begun.Elapsed + Play(stepped, steps);
        var seconds = begun.Elapsed.TotalSeconds;
        cloud.DisposeAsync().AsTask().GetAwaiter().GetResult();
        return (mainThread.TotalMilliseconds / count, seconds);
    }

    /// <summary>Plays until all steps have ended; answers how long the frames themselves took.</summary>
    static TimeSpan Play(SteppedRun stepped, Common.Yieldable[] steps)
    {
        var time = TimeSpan.Zero;
        while (!steps.All(step => step.IsComplete()))
        {
            // Waits for work in the background outside the timed part, so that it counts for the
            // seconds but not for the main thread.
            stepped.Run.AwaitWork();
            var begun = Stopwatch.GetTimestamp();
            stepped.Frame();
            time += Stopwatch.GetElapsedTime(begun);
        }
        return time;
    }
}
