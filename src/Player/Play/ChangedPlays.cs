using AssetBundles;
using NV.Engine;
using NV.Services;
using NVEAutomation;

namespace NV.Player;

/// <summary>Plays of an activity with other questions than its own, compared with one that has these.</summary>
sealed class ChangedPlays
{
    public const string Questions = "questions";

    const string Same = "no effect";

    /// <summary>How the log's exceptions begin.</summary>
    const string Failure = "Exception ";

    const int Seed = 1, MostDatasets = 3;

    /// <summary>Simulated seconds: of a whole activity, in which nothing new is seen, heard or answered, and that a monkey has.</summary>
    const double Longest = 1200, LongestRest = 60, ForMonkey = 60;

    readonly CatalogueActivity _activity;
    readonly Dictionary<(int, AutomationManager.Mode), Play> _plain = [];

    public ChangedPlays(CatalogueActivity activity)
    {
        _activity = activity;
        Plain(activity.Played[0], AutomationManager.Mode.CorrectOnly);
    }

    /// <param name="Lines">Of its transcript.</param>
    /// <param name="Difference">The first line that was expected otherwise.</param>
    /// <param name="Trouble">Why it has no end; empty if it has one.</param>
    /// <param name="Warnings">What else the log said, exceptions first.</param>
    sealed record Play(List<string> Lines, string? Difference, string Trouble, List<string> Warnings);

    /// <summary>What the first dataset's questions come from, by the names of the files.</summary>
    public Dictionary<string, string> Texts { get; } = [];

    /// <summary>Whether anything is different with a changed text: with right answers, with wrong ones, and for a monkey.</summary>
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

    /// <summary>What is heard, answered and recorded with a text in place of the activity's questions, and what the log says.</summary>
    /// <param name="times">See <see cref="PlayedStudent.Begin"/>.</param>
    public IEnumerable<string> With(string text, int dataset, AutomationManager.Mode mode, int? times)
    {
        var play = Run(dataset, mode, Texts.GetValueOrDefault(Questions) ?? Texts.Values.First(), text, null, times);
        return play.Lines.Where(static line => !Transcript.IsOfScreen(line))
            .Concat(ForAuthors(play.Warnings).Select(warning => "log: " + warning))
            .Append(play.Trouble == "" ? "It was played to its end." : $"It has no end: {play.Trouble}");
    }

    /// <summary>The same with the first of several texts that isn't played like it.</summary>
    public string FirstDifference(string text, IEnumerable<string> changed) =>
        changed.Select(other => Differences(text, other)).FirstOrDefault(difference => difference != Same, Same);

    /// <summary>
    /// What the log says of the questions. Their new words have no voice and no picture, and count for skills that the catalogue doesn't
    /// know: that is no fault of theirs.
    /// </summary>
    static IEnumerable<string> ForAuthors(List<string> warnings)
    {
        const string missing = AssetBundleManager.Missing;
        string[] expected = [missing, "Audio manager - No audio source found!", "Could not find audio in ", "Activity: "];
        var words = warnings.Where(warning => warning.StartsWith(missing, StringComparison.Ordinal))
            .Select(warning => warning[missing.Length..].Split(". If it is a text")[0]).Distinct().ToList();
        return warnings.Distinct().Where(warning => !Array.Exists(expected, start => warning.StartsWith(start, StringComparison.Ordinal)))
            .Concat(words.Count == 0 ? [] : [$"Nobody has baked a voice or a picture for: {string.Join(" | ", words)}"]);
    }

    /// <summary>
    /// What is otherwise with a changed text, in the first dataset: with right answers, or with wrong ones if those tell more.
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
            HashSet<string> before = Words(plain), now = Words(play); // a thing may also come sooner, or once more
            if (play.Trouble == plain.Trouble && warnings.Count == 0 && before.SetEquals(now)) return (Same, false);
            var what = play.Trouble != "" ? play.Trouble : Asked(play) < Asked(plain) ? warnings.Count > 0 ? "passed over" : "lost"
                : warnings.Exists(IsFailure) ? "crashed" : "asked";
            return ($"{what}: {Asked(play)} of {Asked(plain)}, log: {Some(warnings)}, "
                + $"without: {Some(before.Except(now))}, but: {Some(now.Except(before))}", play.Trouble != "" || warnings.Exists(IsFailure));
        }

        static int Asked(Play play) => play.Lines.Count(line => line.StartsWith(Transcript.Asked, StringComparison.Ordinal));
        static string Some(IEnumerable<string> lines) => string.Join(" / ", lines.Take(3));
        static HashSet<string> Words(Play play) => [.. play.Lines.Select(line => line.WithPlainQuotes().Replace(".", "", StringComparison.Ordinal)
            .ToLowerInvariant().Split(Transcript.At)[0])]; // words are seen as they are written
    }

    static bool IsFailure(string warning) => warning.StartsWith(Failure, StringComparison.Ordinal);

    Play Plain(int dataset, AutomationManager.Mode mode)
    {
        if (!_plain.TryGetValue((dataset, mode), out var play)) _plain.Add((dataset, mode), play = Run(dataset, mode, "", "", null));
        return play;
    }

    /// <param name="expected">The first difference from it ends the play.</param>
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
            if (mode == AutomationManager.Mode.Random) // a monkey also taps what nobody has to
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
