using System.Globalization;
using NV.Engine;
using NV.Managers;
using NV.Rewards.Coaster;
using NV.Services;

namespace NV.Player;

/// <summary>
/// What it takes to draw an activity on the screen of a usual laptop while somebody plays it: the processor time of each frame, in
/// milliseconds.
/// </summary>
/// <param name="Median">Of the frames in which something was drawn.</param>
/// <param name="Slowest">The twentieth that took longest takes at least this, but for frames in which a new question appears.</param>
sealed record PlayedFrames(double Median, double Slowest)
{
    public const int Width = 1920, Height = 1080;

    /// <summary>
    /// How many seconds are played, and how many for a measure; and how many of them count as those in which a question appears.
    /// </summary>
    const double Played = 40, Measured = 14, Appearing = 0.5;

    /// <summary>
    /// Those that come nearest to what the laptops of schools can draw: a median of 8 milliseconds, and twice as much for the slowest
    /// twentieth.
    /// </summary>
    public static readonly Measure[] All =
    [
        .. new[] { "VocabDash", "RecognizeEverydayWords" }.Select(static name =>
            Measure(name, () => Of(PlayCommand.Choose([name]).First(), Measured))),
        Measure("a ride", Ride),
    ];

    /// <summary>Draws the first questions of an activity's first dataset.</summary>
    public static PlayedFrames Of(CatalogueActivity activity, double seconds = Played)
    {
        using var student = new PlayedStudent(Folders.Content, seed: 1);
        student.Begin(activity, activity.Played[0]);
        PlayedStudent.Player.Options.ThinkingTime = 1;
        PlayedStudent.Player.IsOn = true;
        return Draw(student.Stepped, seconds, () => student.IsThere);
    }

    /// <summary>Prints the figures of activities, one after the other: together they would disturb each other.</summary>
    public static int Print(string[] names)
    {
        foreach (var activity in PlayCommand.Choose(names))
        {
            var frames = Of(activity);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{activity.Activity,-40} {frames.Median,6:0.0} {frames.Slowest,6:0.0}"));
        }
        return 0;
    }

    static Measure Measure(string of, Func<PlayedFrames> take) =>
        Player.Measure.Drawn($"laptop: {of}, a frame or half of a slow one", 8, () =>
        {
            var frames = take();
            return Math.Max(frames.Median, frames.Slowest / 2);
        });

    /// <summary>Draws the ride of <c>CoasterBuilder</c> over five unlike pieces of track.</summary>
    static PlayedFrames Ride()
    {
        using var application = new SteppedApplication(Folders.Content);
        application.Open("CoasterBuilder", 0);
        application.Stepped.Play(1);
        var game = Scenes.Find<TrackManager>()!;
        foreach (var (place, track) in ((int[])[4, 6, 10, 8, 3]).Index()) game.SetTrack(track, place);
        SyntheticPointer.Click(game._go);
        application.Stepped.Play(2);
        return Draw(application.Stepped, Measured, static () => true);
    }

    static PlayedFrames Draw(SteppedRun stepped, double seconds, Func<bool> isThere)
    {
        Screen.Resize(Width, Height);
        using var painter = new Painter();
        var times = new List<double>();
        var (question, asked, end) = ("", Clock.RealNow, Clock.RealNow + seconds);
        while (isThere() && Clock.RealNow < end)
        {
            stepped.Frame();
            if (TrackingManager.Instance?.QuestionIdentifier is { } now && now != question) (question, asked) = (now, Clock.RealNow);
            var before = System.Environment.CpuUsage.TotalTime;
            painter.Draw();
            var taken = System.Environment.CpuUsage.TotalTime - before;
            if (painter.Changed.List.Count > 0 && Clock.RealNow - asked > Appearing) times.Add(taken.TotalMilliseconds);
        }
        times.Sort();
        return times.Count == 0 ? new(0, 0) : new(times[times.Count / 2], times[times.Count * 19 / 20]);
    }
}
