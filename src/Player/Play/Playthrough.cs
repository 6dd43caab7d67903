using System.Diagnostics;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Services;
using NVEAutomation;

namespace NV.Player;

/// <summary>The result of playing an activity.</summary>
/// <param name="Reports">As the cloud has stored them, in order.</param>
/// <param name="Tracked">What was recorded of the questions of each dataset.</param>
/// <param name="Played">Simulated time.</param>
/// <param name="Fault">Why it failed; null if it didn't.</param>
/// <param name="SmallTexts">Texts that are hard to read, with a picture of the smallest one.</param>
/// <param name="Texts">Texts in wrong places, each with a picture.</param>
sealed record PlayResult(string Activity, string Way, IReadOnlyList<string> Reports, IReadOnlyList<DataWrapper> Tracked, int Answers, TimeSpan Played, TimeSpan Taken,
    string? Fault, IReadOnlyCollection<(string Fault, string Picture)> SmallTexts,
    IReadOnlyCollection<(string Fault, string Picture)> Texts);

/// <summary>The ways in which an activity is played.</summary>
static class Playthrough
{
    /// <summary>
    /// The auto-player plays all datasets, each from sign-in until the next activity is there. Wrong answers are given in a window of 4:3.
    /// </summary>
    public static PlayResult Run(string contentFolder, CatalogueActivity activity, bool answersRight, int seed) =>
        Play(contentFolder, activity, answersRight ? "right" : "wrong", seed, student =>
    {
        if (!answersRight) Screen.Resize(1024, 768);
        foreach (var dataset in activity.Played)
        {
            student.Begin(activity, dataset);
            student.Finish(answersRight ? AutomationManager.Mode.CorrectOnly : AutomationManager.Mode.IncorrectOnly);
            student.Leave();
        }
    });

    /// <summary>
    /// Plays all datasets with keys alone and without looking at the screen, some of them with mistakes. Everything that keys can't do or
    /// the screen reader doesn't say is reported as one fault.
    /// </summary>
    public static PlayResult RunWithKeys(string contentFolder, CatalogueActivity activity, int seed) =>
        Play(contentFolder, activity, "keys", seed, student =>
    {
        student.UsesKeys = true;
        try
        {
            foreach (var (i, dataset) in activity.Played.Index())
            {
                var mode = i % 2 == 0 ? AutomationManager.Mode.CorrectOnly : AutomationManager.Mode.Random;
                PlayedStudent.Player.Options.InitialChoiceMode = mode; // some activities look at it as soon as they begin
                student.Begin(activity, dataset);
                student.Finish(mode);
                student.Leave();
            }
        }
        catch (PlayFault fault) when (student.Missed.Count > 0) { student.Missed.Add(fault.Message); }
        if (student.Missed.Count > 0) throw new PlayFault(string.Join("\n    ", student.Missed));
    });

    /// <summary>
    /// Plays a dataset several times with the same mistakes: once to its end, then interrupted after each of the answers. If the student
    /// can go on where it was, the records at the end must be the same in all plays. Other activities begin anew.
    /// </summary>
    public static PlayResult RunWithBreaks(string contentFolder, CatalogueActivity activity, int seed) =>
        Play(contentFolder, activity, "breaks", seed, student =>
    {
        List<string>? whole = null;
        student.Watches = MakeTheSameMistakes;
        for (var answers = 0;; answers++)
        {
            student.Begin(activity, activity.Played[0]);
            if (answers > 0)
            {
                if (!student.Answer(answers)) return; // there are no more answers to interrupt
                student.Leave();
                student.Begin(activity, activity.Played[0]);
                if (!SessionData.Instance.ActivitySpecificData.Keys.Any(SavedProgress.IsOfRecords)) return;
            }
            var lines = student.Finish(AutomationManager.Mode.Random).Lines(student.Tracked.LastOrDefault()).ToList();
            student.Leave();
            whole ??= lines;
            if (!lines.SequenceEqual(whole))
                throw new PlayFault($"After an interruption behind answer {answers} {Differences(lines, whole)}");
        }
    });

    /// <summary>
    /// Plays all datasets with each of the hands that children have, every second one with wrong answers and in a window of 4:3. What is
    /// on record at the end must be the same as after a mouse.
    /// </summary>
    public static PlayResult RunWithHands(string contentFolder, CatalogueActivity activity, int seed)
    {
        List<PlayResult> plays = [];
        Dictionary<int, List<string>> byMouse = [];
        foreach (var hand in Hand.All()) plays.Add(PlayWith(hand));
        var faults = string.Join("\n    ", plays.Select(play => play.Fault).OfType<string>());
        return plays[0] with { Fault = faults == "" ? null : faults, Answers = plays.Sum(play => play.Answers),
            Played = new(plays.Sum(play => play.Played.Ticks)), Taken = new(plays.Sum(play => play.Taken.Ticks)) };

        PlayResult PlayWith(Hand hand)
        {
            List<string> faults = [];
            SortedSet<string> missed = [];
            var play = Play(contentFolder, activity, "hands", seed, student =>
            {
                (student.Hand, student.Watches, missed) = (hand, () => hand.Rest(student.IsThere), student.Missed);
                foreach (var (i, dataset) in activity.Played.Index())
                {
                    var isRight = i % 2 == 0;
                    if (isRight) Screen.Resize(1280, 720);
                    else Screen.Resize(1024, 768);
                    var mode = isRight ? AutomationManager.Mode.CorrectOnly : AutomationManager.Mode.IncorrectOnly;
                    PlayedStudent.Player.Options.InitialChoiceMode = mode; // it may answer as soon as the scene is there
                    student.Begin(activity, dataset);
                    var answered = student.Finish(mode);
                    var tracked = student.Tracked.LastOrDefault();
                    var lines = (isRight ? answered.Lines(tracked) : Collected.Questions(tracked)).ToList();
                    student.Leave();
                    if (!byMouse.TryGetValue(dataset, out var expected)) byMouse[dataset] = lines;
                    else if (!Verdicts(lines).SequenceEqual(Verdicts(expected)))
                        faults.Add($"dataset {dataset}: {Differences(lines, expected)}");
                }
            });
            faults.InsertRange(0, missed);
            if (play.Fault != null) faults.Add(play.Fault);
            return play with { Fault = faults.Count == 0 ? null : $"{hand.Name}: {string.Join("\n      ", faults)}" };
        }
    }

    /// <summary>How the answers were judged. Which questions come, and how often in a game, may be left to chance.</summary>
    static IEnumerable<string> Verdicts(List<string> lines) => lines.Select(line =>
        string.Join(' ', line[(line.LastIndexOf(':') + 1)..].Split(' ').Distinct())).Order();

    static string Differences(List<string> lines, List<string> expected)
    {
        return $"other things are on record:{Listed(lines.Except(expected))}\n    in place of{Listed(expected.Except(lines))}";

        static string Listed(IEnumerable<string> lines) => string.Concat(lines.Select(line => "\n      " + line));
    }

    /// <summary>Lets the student make none, one or two mistakes in each question, depending on its number.</summary>
    static void MakeTheSameMistakes() => PlayedStudent.Player.Options.InitialChoiceMode = TrackingManager.Instance is { } tracking
        && int.TryParse(tracking.QuestionIdentifier, out var number)
        && tracking.AttemptsAt(tracking.QuestionIdentifier).Count < (number + number / 100) % 3
            ? AutomationManager.Mode.IncorrectOnly : AutomationManager.Mode.CorrectOnly;

    /// <summary>
    /// Two children listen, and then answer. The second one asks for the task again in the middle of everything that is told, and must
    /// still hear the rest of it.
    /// </summary>
    public static PlayResult RunAsking(string contentFolder, CatalogueActivity activity, int seed)
    {
        var (undisturbed, asks) = (new Listener(asks: false), new Listener(asks: true));
        var first = PlayWith(undisturbed);
        return first.Fault != null ? first : PlayWith(asks);

        PlayResult PlayWith(Listener listener) => Play(contentFolder, activity, "asks", seed, student =>
        {
            student.Watches = listener.Look;
            student.Begin(activity, activity.Played[0]);
            student.Finish(AutomationManager.Mode.CorrectOnly);
            var unheard = undisturbed.Told.Except(listener.Told).Union(listener.CutShort).ToList();
            if (listener.SaidOver.Count > 0)
                throw new PlayFault($"Two voices at once, a film and: {string.Join(" | ", listener.SaidOver)}");
            if (unheard.Count > 0)
                throw new PlayFault($"Who asks for the task again doesn't hear the rest of: {string.Join(" | ", unheard)}");
        });
    }

    /// <summary>
    /// Plays all datasets as a child who does one thing, and then waits to be told how to go on. Where nobody tells it, or what it needs
    /// next is out of sight, is reported as one fault.
    /// </summary>
    public static PlayResult RunWaiting(string contentFolder, CatalogueActivity activity, bool isNarrow, int seed) =>
        Play(contentFolder, activity, isNarrow ? "waits4" : "waits", seed, student =>
    {
        const double MostTime = 1800;
        if (isNarrow) Screen.Resize(1024, 768);
        student.MostTime = MostTime;
        var child = new WaitingChild(student);
        (student.Hand, student.Watches) = (Hand.All().First(), child.Look);
        try
        {
            foreach (var dataset in activity.Played)
            {
                student.Begin(activity, dataset);
                student.Finish(AutomationManager.Mode.Random); // whoever waits misses what is on the move
                student.Leave();
            }
        }
        catch (PlayFault fault) when (child.Faults.Count > 0) { child.Faults.Add(fault.Message); }
        if (child.Faults.Count > 0) throw new PlayFault(string.Join("\n    ", child.Faults));
    });

    /// <summary>
    /// A monkey plays for some simulated minutes. Whatever state it leaves the activity in, the auto-player must be able to finish it, and
    /// the report must have everything that was answered.
    /// </summary>
    public static PlayResult RunMonkey(string contentFolder, CatalogueActivity activity, double minutes, int seed) =>
        Play(contentFolder, activity, "monkey", seed, student =>
    {
        var monkey = new Monkey(student, seed);
        for (var round = 0; Clock.RealNow < minutes * 60; round++)
        {
            student.Begin(activity, activity.Played[round % activity.Played.Length]);
            monkey.Play(seconds: 20 + 20 * (round % 4));
            monkey.Stop();
            if (student.HasLeft) continue;
            student.Finish(AutomationManager.Mode.Random);
            student.Leave();
        }
    });

    static PlayResult Play(string contentFolder, CatalogueActivity activity, string way, int seed, Action<PlayedStudent> play)
    {
        var started = Stopwatch.GetTimestamp();
        string? fault = null;
        using var student = new PlayedStudent(contentFolder, seed);
        try { play(student); }
        catch (PlayFault found) { fault = found.Message; }
        return new(activity.Activity, way, student.Reports, student.Tracked, student.Answers, TimeSpan.FromSeconds(Clock.RealNow),
            Stopwatch.GetElapsedTime(started), fault,
            [.. student.Texts.Small.Select((text, i) => (text, i == 0 ? student.Texts.SmallestPicture : ""))], [.. student.Texts.Found]);
    }
}
