using AssetBundles;
using NV.Engine;
using NV.Services;
using NVEAutomation;

namespace NV.Player;

/// <summary>Plays an activity with changed questions, and compares that with a play of its own questions.</summary>
sealed class ChangedPlays
{
    public const string Questions = "questions";

    const string Same = "no effect";

    /// <summary>How the log's exceptions begin.</summary>
    const string Failure = "Exception ";

    const int Seed = 1, MostDatasets = 3;

    /// <summary>
    /// Simulated seconds: the longest play, the longest time in which nothing new is seen, heard or answered, and the time that a monkey
    /// gets.
    /// </summary>
    const double Longest = 1200, LongestRest = 60, ForMonkey = 60;

    readonly CatalogueActivity _activity;
    readonly Dictionary<(int, AutomationManager.Mode), Play> _plain = [];

    public ChangedPlays(CatalogueActivity activity)
    {
        _activity = activity;
        Plain(activity.Played[0], AutomationManager.Mode.CorrectOnly);
    }

    /// <param name="Lines">The lines of its transcript.</param>
    /// <param name="Difference">The first line that differs from the expected play.</param>
    /// <param name="Trouble">Why the activity didn't end; empty if it did.</param>
    /// <param name="Warnings">Other warnings of the log, exceptions first.</param>
    sealed record Play(List<string> Lines, string? Difference, string Trouble, List<string> Warnings);

    /// <summary>The texts with the questions of the first dataset, by the names of their files.</summary>
    public Dictionary<string, string> Texts { get; } = [];

    /// <summary>Whether a changed text makes any difference: with right answers, with wrong ones, or for a monkey.</summary>
    public string Effect(string text, string changed)
    {
        foreach (var mode in Enum.GetValues<AutomationManager.Mode>())
            foreach (var dataset in _activity.Played.Take(MostDatasets))
            {
                var plain = Plain(dataset, mode);
                var play = Run(dataset, mode, text, changed, plain.Lines);
                if (play.Warnings.Except(plain.Warnings).FirstOrDefault() is { } warning) return $"{(IsFailure(warning) ? "crashed" : "refused")}: {warning}";
                if (play.Difference is { } difference) return $"works: {difference}";
                if (play.Trouble != plain.Trouble) return play.Trouble;
            }
        return Same;
    }

    /// <summary>
    /// Plays the activity with another text in place of its questions. Returns what is heard, answered and recorded, and the warnings of
    /// the log.
    /// </summary>
    /// <param name="times">See <see cref="PlayedStudent.Begin"/>.</param>
    public IEnumerable<string> With(string text, int dataset, AutomationManager.Mode mode, int? times)
    {
        var play = Run(dataset, mode, Texts.GetValueOrDefault(Questions) ?? Texts.Values.First(), text, null, times);
        return play.Lines.Where(static line => !Transcript.IsOfScreen(line))
            .Concat(ForAuthors(play.Warnings).Select(warning => "log: " + warning))
            .Append(play.Trouble == "" ? "It was played to its end." : $"It has no end: {play.Trouble}");
    }

    /// <summary>The difference that the first of these texts makes, if any of them makes one.</summary>
    public string FirstDifference(string text, IEnumerable<string> changed) =>
        changed.Select(other => Differences(text, other)).FirstOrDefault(difference => difference != Same, Same);

    /// <summary>
    /// The log's warnings about the questions. Changed words have no voice and no picture, and may count for skills that the catalogue
    /// doesn't know: such warnings are left out.
    /// </summary>
    static IEnumerable<string> ForAuthors(List<string> warnings)
    {
        const string missing = AssetBundleManager.Missing;
        string[] expected = [missing, "Audio manager - No audio source found!", "Could not find audio in ", "Activity: ", "Skill name '"];
        var words = warnings.Where(warning => warning.StartsWith(missing, StringComparison.Ordinal))
            .Select(warning => warning[missing.Length..].Split(". If it is a text")[0].Replace(".json", "", StringComparison.Ordinal))
            .Distinct().ToList(); // a reading has a text with its times, too
        return warnings.Distinct().Where(warning => !Array.Exists(expected, start => warning.StartsWith(start, StringComparison.Ordinal)))
            .Concat(words.Count == 0 ? [] : [$"Nobody has baked a voice or a picture for: {string.Join(" | ", words)}"]);
    }

    /// <summary>
    /// The difference that a changed text makes in the first dataset: with right answers, or with wrong ones if those show more.
    /// </summary>
    public string Differences(string text, string changed)
    {
        if (changed == text) return Same;
        var (right, wrong) = (Differences(AutomationManager.Mode.CorrectOnly), Differences(AutomationManager.Mode.IncorrectOnly));
        return wrong.Text != Same && (right.Text == Same || (wrong.IsEnd && !right.IsEnd)) ? "answered wrongly, " + wrong.Text : right.Text;

        (string Text, bool IsEnd) Differences(AutomationManager.Mode mode)
        {
            Play plain = Plain(_activity.Played[0], mode), play = Run(_activity.Played[0], mode, text, changed, null);
            var warnings = play.Warnings.Except(plain.Warnings).Distinct().ToList();
            HashSet<string> before = Words(plain), now = Words(play); // the same thing may come earlier, or twice
            if (play.Trouble == plain.Trouble && warnings.Count == 0 && before.SetEquals(now)) return (Same, false);
            var what = play.Trouble != "" ? play.Trouble : Asked(play) < Asked(plain) ? warnings.Count > 0 ? "passed over" : "lost"
                : warnings.Exists(IsFailure) ? "crashed" : "asked";
            return ($"{what}: {Asked(play)} of {Asked(plain)}, log: {Some(warnings)}, "
                + $"without: {Some(before.Except(now))}, but: {Some(now.Except(before))}", play.Trouble != "" || warnings.Exists(IsFailure));
        }

        static int Asked(Play play) => play.Lines.Count(line => line.StartsWith(Transcript.Asked, StringComparison.Ordinal));
        static string Some(IEnumerable<string> lines) => string.Join(" / ", lines.Take(3));
        static HashSet<string> Words(Play play) => [.. play.Lines.Select(line => line.WithPlainQuotes().Replace(".", "", StringComparison.Ordinal)
            .ToLowerInvariant().Split(Transcript.At)[0])]; // words are compared as they are written on the screen
    }

    static bool IsFailure(string warning) => warning.StartsWith(Failure, StringComparison.Ordinal);

    Play Plain(int dataset, AutomationManager.Mode mode)
    {
        if (!_plain.TryGetValue((dataset, mode), out var play)) _plain.Add((dataset, mode), play = Run(dataset, mode, "", "", null));
        return play;
    }

    /// <param name="expected">The play ends at the first difference from these lines.</param>
    Play Run(int dataset, AutomationManager.Mode mode, string text, string changed, List<string>? expected, int? times = null)
    {
        using var student = new PlayedStudent(Folders.Content, Seed) { IsTolerant = true };
        var (transcript, warnings, trouble, bundles) = (new Transcript(expected), new List<string>(), "", 0);
        Log.Written += line =>
        {
            if (line.Kind == LogKind.Exception) warnings.Insert(0, Failure + line.Message);
            else if (line.Kind != LogKind.Info) warnings.Add(line.Message);
        };
        student.Watches = () =>
        {
            if (Bundle.Loaded.Count != bundles) Change();
            if (Scenes.Active.Name == _activity.Activity) transcript.Look();
        };
        try
        {
            student.Begin(_activity, dataset, times);
            if (mode == AutomationManager.Mode.Random) // a monkey also taps things that no question needs
            {
                new Monkey(student, Seed).Play(ForMonkey);
                return new(transcript.Lines, transcript.Difference, "", warnings);
            }
            (PlayedStudent.Player.Options.InitialChoiceMode, PlayedStudent.Player.IsOn) = (mode, true);
            student.Await(() => student.Answered != null || !student.IsThere || transcript.Difference != null
                || Clock.RealNow > transcript.Latest + LongestRest, Longest, "has no end");
            if (student.Answered != null) transcript.End();
            else if (transcript.Difference == null) trouble = !student.IsThere ? "refused"
                : $"stuck in {string.Join(", ", Machines.Running.Select(machine => machine.Describe()))}";
        }
        catch (Exception fault) when (fault is PlayFault or TimeoutException) { trouble = fault.Message.Split('\n')[0]; }
        return new(transcript.Lines, transcript.Difference, trouble, warnings);

        void Change()
        {
            bundles = Bundle.Loaded.Count;
            foreach (var found in AssetBundleManager.Instance!.Documents)
                if (text == "") Texts.TryAdd(found.Name, found.Text);
                else if (found.Text == text) found.Text = changed;
        }
    }
}
