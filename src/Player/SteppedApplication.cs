using System.Collections.Concurrent;
using NV.Cloud;
using NV.Engine;
using NV.Managers;
using NV.Network.MediaSet;
using NV.Services;
using SkiaSharp;

namespace NV.Player;

/// <summary>
/// The whole application without a window, on a clock stepped by hand, with services of its own in a folder that is gone afterwards:
/// for pictures, the auto-player, measures and tests.
/// </summary>
sealed class SteppedApplication : IDisposable
{
    /// <summary>A hum that swells and fades like syllables, for the microphone.</summary>
    static readonly float[] _voice = [.. Enumerable.Range(0, 12000)
        .Select(i => 0.3f * MathF.Sin(i * 0.12f) * MathF.Pow(MathF.Sin(i * MathF.PI / 3000), 2))];

    readonly Folders.TemporaryFolder? _temporary;

    /// <param name="dataFolder">Of an earlier run that goes on here, and stays.</param>
    /// <param name="hasMicrophone">With which the student can be heard.</param>
    public SteppedApplication(string contentFolder, string launchAddress = "", int seed = 1, string? dataFolder = null,
        bool hasMicrophone = true)
    {
        dataFolder ??= (_temporary = Folders.Temporary()).Path;
        var time = new SteppedTime();
        Cloud = LocalCloud.Start(new() { DataFolder = Path.Combine(dataFolder, "services"), ContentFolder = contentFolder, Time = time })
            .GetAwaiter().GetResult();
        Stepped = new(new() { DataFolder = dataFolder, ContentFolder = contentFolder, LaunchAddress = launchAddress, Seed = seed,
            Time = time, Voice = hasMicrophone ? _voice : [] });
        CloudDeployment.UseLocal(Cloud.Address);
        Scenes.Load("Root");
        if (!Stepped.PlayUntil(() => GlobalEventManager.Instance != null, 10))
            throw new InvalidOperationException("The first scene doesn't start the application.");
    }

    public LocalCloud Cloud { get; }
    public SteppedRun Stepped { get; }

    /// <summary>Changes to an activity without the sequencer. Answers whether it has come.</summary>
    /// <param name="data">What the sequencer would send along.</param>
    public bool Open(string activity, int dataset = 1, Dictionary<string, string>? data = null)
    {
        var hub = GlobalEventManager.Instance!;
        var isThere = false;
        void Loaded(object? sender, EventArgs e) => isThere = Scenes.Active.Name.Equals(activity, StringComparison.OrdinalIgnoreCase);
        hub.OnSceneLoaded += Loaded;
        if (!Stepped.PlayUntil(() => ActivityMetaManager.Instance!.HasActivities, 20)) return false;
        hub.ChangeActivity(activity, dataset, 0, Common.Language.None, data);
        Stepped.PlayUntil(() => isThere, 20);
        hub.OnSceneLoaded -= Loaded;
        return isThere;
    }

    /// <summary>Plays each of many things in an application of its own, as many at once as there are processors.</summary>
    public static void ForEach<T>(IEnumerable<T> all, Action<T> play)
    {
        // each keeps a thread busy while its services need others
        ThreadPool.GetMinThreads(out var least, out var others);
        ThreadPool.SetMinThreads(Math.Max(least, 4 * System.Environment.ProcessorCount), others);
        // one by one: with a handful at a time, the last thread would have several left when all others are done
        Parallel.ForEach(Partitioner.Create(all, EnumerablePartitionerOptions.NoBuffering),
            new() { MaxDegreeOfParallelism = System.Environment.ProcessorCount }, play);
    }

    /// <summary>Keeps what the screen shows, as a PNG file.</summary>
    /// <param name="marks">What is drawn over it.</param>
    public static void SavePicture(string file, Action<SKCanvas>? marks = null)
    {
        using var picture = Display.Picture();
        if (marks != null)
        {
            using var canvas = new SKCanvas(picture);
            marks(canvas);
        }
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
    }

    public void Dispose()
    {
        Stepped.Dispose();
        Cloud.DisposeAsync().AsTask().GetAwaiter().GetResult();
        _temporary?.Dispose();
    }
}
