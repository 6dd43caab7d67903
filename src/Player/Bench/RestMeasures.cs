namespace NV.Player;

/// <summary>Processor time of a second in which nobody does anything, on the main screens.</summary>
static class RestMeasures
{
    const double ToSettle = 4, Seconds = 2;

    static readonly Lazy<Dictionary<string, double>> _times = new(TakeTimes);

    public static readonly Measure[] All =
    [
        .. new[] { "sign-in", "products", "activity", "pause", "reward" }.Select(screen => new Measure($"rest: a second of the {screen} screen", 10, "ms", () => _times.Value[screen])),
    ];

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
            return Math.Min(student.Rest(Seconds), student.Rest(Seconds)); // the machine has other things to do, too
        }
    }
}
