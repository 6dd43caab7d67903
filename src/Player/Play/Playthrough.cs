using System.Diagnostics;
using System.Text.Json.Nodes;
using NV.Engine;
using NV.Services;
using NVEAutomation;

namespace NV.Player;

/// <summary>What came of playing an activity.</summary>
/// <param name="Fault">Why it failed; none if it didn't.</param>
/// <param name="Played">Simulated time.</param>
sealed record PlayResult(string Name, string Way, int Datasets, int Answers, TimeSpan Played, TimeSpan Taken, string? Fault);

/// <summary>
/// Lets the auto-player play all datasets of an activity, each from sign-in through the activity, its report and its reward until the next
/// activity is there.
/// </summary>
static class Playthrough
{
    const double MostSeconds = 1200;

    public static PlayResult Run(string contentFolder, CatalogueActivity activity, bool answersRight, int seed)
    {
        var started = Stopwatch.GetTimestamp();
        int datasets = 0, answers = 0;
        string? fault = null;
        using var student = new PlayedStudent(contentFolder, seed);
        try
        {
            foreach (var dataset in activity.Datasets)
            {
                answers += Play(student, activity, dataset, answersRight);
                datasets++;
            }
        }
        catch (PlayFault found) { fault = $"dataset {activity.Datasets[datasets]}: {found.Message}"; }
        return new(activity.Activity, answersRight ? "right" : "wrong", datasets, answers, TimeSpan.FromSeconds(Clock.RealNow), Stopwatch.GetElapsedTime(started), fault);
    }

    static int Play(PlayedStudent student, CatalogueActivity activity, int dataset, bool answersRight)
    {
        student.Begin(activity, dataset);
        var begun = Clock.RealNow;
        PlayedStudent.Player.Options.InitialChoiceMode = answersRight ? AutomationManager.Mode.CorrectOnly : AutomationManager.Mode.IncorrectOnly;
        PlayedStudent.Player.IsOn = true;
        var collected = student.Finish(activity, dataset, begun, MostSeconds);
        if (activity.Skills.Length > 0 && collected.IsAllRight != answersRight) throw student.Stuck(answersRight ? "Right answers count as wrong" : "Wrong answers count as right");
        student.Leave();
        return collected.Count;
    }
}
