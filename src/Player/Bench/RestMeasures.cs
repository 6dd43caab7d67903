namespace NV.Player;

/// <summary>Processor time of a second in which nobody does anything, on the main screens in a window, but for its sound.</summary>
static class RestMeasures
{
    const double ToSettle = 8; // the activity asks its question for five seconds
    const int Rounds = 4; // the machine has other things to do, too

    static readonly Lazy<Dictionary<string, double>> _times = new(TakeTimes);

    public static readonly Measure[] All =
    [
        .. new[] { "sign-in", "products", "activity", "pause" }.Select(screen => Of(screen, 10)),
        Of("reward", 25), // where a large button breathes: all that it lies on is laid anew with each frame
    ];

    static Measure Of(string screen, double budget) => new($"rest: a second of the {screen} screen", budget, "ms",
        () => _times.Value[screen]);

    static Dictionary<string, double> TakeTimes()
    {
        using var student = new PacedStudent(hasWindow: true);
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
            return Enumerable.Range(0, Rounds).Min(_ =>
            {
                var before = System.Environment.CpuUsage.TotalTime;
                student.Rest(1);
                return (System.Environment.CpuUsage.TotalTime - before).TotalMilliseconds;
            });
        }
    }
}
