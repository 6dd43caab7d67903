using System.Diagnostics;
using NV.Services;
using NVEAutomation;

namespace NV.Player;

/// <summary>Measures a test of 40 questions.</summary>
static class TestMeasures
{
    const int Rounds = 2;

    static readonly Lazy<ActivityMeasures.Change> _slowest = new(TakeQuestions);

    public static readonly Measure[] All =
    [
        new("test: from 'next' to a question that takes input", 100, "ms", () => _slowest.Value.Time),
        new("test: longest frame on the way", 33, "ms", () => _slowest.Value.LongestFrame),
        new("test: 40 questions play by themselves", 3, "s", TakeAll),
    ];

    /// <summary>Finds the slowest question, each in its best round.</summary>
    static ActivityMeasures.Change TakeQuestions()
    {
        var rounds = Enumerable.Range(0, Rounds).Select(_ =>
        {
            using var student = new PacedStudent();
            student.SignIn();
            return student.PlayTest();
        }).ToList();
        var questions = Enumerable.Range(0, rounds.Min(round => round.Count)).ToList();
        return new(questions.Max(i => rounds.Min(round => round[i].Time)), questions.Max(i => rounds.Min(round => round[i].LongestFrame)));
    }

    static double TakeAll()
    {
        using var student = new PlayedStudent(Folders.Content, seed: 1);
        student.Begin(Catalogue.Load(Folders.Content).Of("NVE").Find(activity => activity.Activity == PacedStudent.Test)!,
            PacedStudent.LongTest);
        var begun = Stopwatch.GetTimestamp();
        student.Finish(AutomationManager.Mode.CorrectOnly);
        return Stopwatch.GetElapsedTime(begun).TotalSeconds;
    }
}
