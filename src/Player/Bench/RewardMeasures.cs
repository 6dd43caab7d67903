namespace NV.Player;

/// <summary>Measures a student's way from one activity over its reward to the next.</summary>
static class RewardMeasures
{
    const int Rounds = 4;

    static readonly Lazy<(double ToReward, double ToQuestion)> _times = new(TakeTimes);

    public static readonly Measure[] All =
    [
        new("reward: from 'next' to a screen that takes input", 250, "ms", () => _times.Value.ToReward),
        new("reward: from 'next' there to the first question", 250, "ms", () => _times.Value.ToQuestion),
    ];

    /// <summary>Takes both times, each in its best round; the first round fills the cache.</summary>
    static (double, double) TakeTimes()
    {
        using var student = new PacedStudent();
        student.SignIn();
        student.PickProduct();
        var rounds = Enumerable.Range(0, 1 + Rounds).Select(_ => (Reward: student.GoToReward(), Question: student.GoToQuestion())).Skip(1)
            .ToList();
        return (rounds.Min(round => round.Reward), rounds.Min(round => round.Question));
    }
}
