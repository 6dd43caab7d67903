using NV.Engine;
using NV.Managers;
using NV.Scripts.Video;

namespace NV.Player;

/// <summary>Films from the local media server, with the system's library, in the frames that a window would have.</summary>
static class FilmMeasures
{
    const int Rounds = 5;

    static readonly Lazy<Figures> _figures = new(Take);

    public static readonly Measure[] All =
    [
        new("film: the first of a process, until it is seen", 200, "ms", () => _figures.Value.First),
        new("film: a later one, until it is seen", 100, "ms", () => _figures.Value.Later),
        new("film: from 'play' until it moves", 100, "ms", () => _figures.Value.Play),
        new("film: what running costs, part of a core", 10, "%", () => _figures.Value.Load),
    ];

    readonly record struct Figures(double First, double Later, double Play, double Load);

    /// <summary>Takes all figures, each in its best round: the machine has other things to do, too.</summary>
    static Figures Take()
    {
        using var folder = Folders.Temporary();
        using var run = new Run(new() { DataFolder = folder.Path, ContentFolder = Folders.Content });
        using var entered = run.Enter();
        using var application = Application.Start(run)!;
        ActivityMeasures.Begin(run, application);
        var (screen, player) = (new Sprite { Size = new(8, 6) }, new FilmPlayer());
        Scenes.Active.Add(new SceneObject("Film") { screen, player, new VideoPlayer() });
        Wait(() => false, 0.1); // an activity's first film comes this much later than its scene
        var (opened, played, waiting, running) = (new List<double>(), new List<double>(), new List<double>(), new List<double>());
        foreach (var film in Directory.GetFiles(Path.Combine(Folders.Content, "videos"), "studio-*", SearchOption.AllDirectories)
            .Take(1 + Rounds))
        {
            player.Open(MediaServerSelector.Instance!.GetVideoMediaServer() + Path.GetRelativePath(Folders.Content, film));
            opened.Add(Wait(() => screen.Picture != null, 10));
            waiting.Add(Load());
            var first = screen.Picture;
            player.Play();
            played.Add(Wait(() => screen.Picture != first, 10));
            running.Add(Load());
            player.Close();
        }
        return new(opened[0], opened.Skip(1).Min(), played.Min(), running.Min() - waiting.Min());

        double Wait(Func<bool> condition, double mostSeconds) => ActivityMeasures.Play(run, condition, mostSeconds).Time;

        double Load()
        {
            var before = System.Environment.CpuUsage.TotalTime;
            return 100 / Wait(() => false, 1) * (System.Environment.CpuUsage.TotalTime - before).TotalMilliseconds;
        }
    }
}
