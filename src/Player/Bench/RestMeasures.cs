using NV.Engine;

namespace NV.Player;

/// <summary>
/// Processor time of a second in which nobody does anything, on the main screens: what it takes more than one in which the program only
/// wakes as often. After each sleep the processor's caches are cold, and all that a frame looks at takes four times as long as in a
/// measure that runs without a pause.
/// </summary>
static class RestMeasures
{
    const double ToSettle = 8; // the activity asks its question for five seconds
    const int Rounds = 4; // the machine has other things to do, too

    static readonly Lazy<Dictionary<string, double>> _times = new(TakeTimes);

    public static readonly Measure[] All =
    [
        .. new[] { "sign-in", "products", "activity", "pause" }.Select(screen => Of(screen, 13)),
        Of("reward", 38), // where a large button breathes: all that it lies on is laid anew with each frame
    ];

    static Measure Of(string screen, double budget) => new($"rest: a second of the {screen} screen", budget, "ms",
        () => _times.Value[screen]);

    static Dictionary<string, double> TakeTimes()
    {
        using var student = new PacedStudent();
        var times = new Dictionary<string, double> { ["sign-in"] = Rest() };
        student.SignIn();
        times["products"] = Rest();
        student.PickProduct();
        times["activity"] = Rest();
        student.Pause();
        times["pause"] = Rest();
        student.Resume();
        student.GoToReward();
        times["reward"] = Rest();
        return times;

        double Rest()
        {
            student.Rest(ToSettle);
            return Least(() => student.Rest(1)) - Least(Wake);
        }
    }

    static double Least(Action second) => Enumerable.Range(0, Rounds).Min(_ =>
    {
        var before = System.Environment.CpuUsage.TotalTime;
        second();
        return (System.Environment.CpuUsage.TotalTime - before).TotalMilliseconds;
    });

    static void Wake()
    {
        for (var frames = 0; frames * SteppedRun.FrameTime < 1; frames++) Thread.Sleep(TimeSpan.FromSeconds(SteppedRun.FrameTime));
    }
}
