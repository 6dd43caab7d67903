using System.Globalization;
using NV.Engine;
using NV.Managers;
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

    /// <summary>How many seconds are played, and how many of them count as those in which a question appears.</summary>
    const double Played = 40, Appearing = 0.5;

    /// <summary>Draws the first questions of an activity's first dataset.</summary>
    public static PlayedFrames Of(CatalogueActivity activity)
    {
        using var student = new PlayedStudent(Folders.Content, seed: 1);
        student.Begin(activity, activity.Played[0]);
        Screen.Resize(Width, Height);
        using var painter = new Painter();
        var times = new List<double>();
        var (question, asked, end) = ("", Clock.RealNow, Clock.RealNow + Played);
        PlayedStudent.Player.Options.ThinkingTime = 1;
        PlayedStudent.Player.IsOn = true;
        while (student.IsThere && Clock.RealNow < end)
        {
            student.Stepped.Frame();
            if (TrackingManager.Instance?.QuestionIdentifier is { } now && now != question) (question, asked) = (now, Clock.RealNow);
            var before = System.Environment.CpuUsage.TotalTime;
            painter.Draw();
            var taken = System.Environment.CpuUsage.TotalTime - before;
            if (painter.Changed.List.Count > 0 && Clock.RealNow - asked > Appearing) times.Add(taken.TotalMilliseconds);
        }
        return Of(times);
    }

    public static PlayedFrames Of(List<double> times)
    {
        times.Sort();
        return times.Count == 0 ? new(0, 0) : new(times[times.Count / 2], times[times.Count * 19 / 20]);
    }

    /// <summary>Prints the figures of activities, one after the other: together they would disturb each other.</summary>
    public static int Print(string[] names)
    {
        foreach (var activity in PlayCommand.Choose(names))
        {
            var frames = Of(activity);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{activity.Activity,-40} {frames.Median,6:0.0} {frames.Slowest,6:0.0}"));
        }
        return 0;
    }
}
