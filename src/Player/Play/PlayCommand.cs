using System.Collections.Concurrent;
using System.Globalization;
using NV.Activities;
using NV.Services;

namespace NV.Player;

/// <summary>
/// Plays activities without a window, several side by side, prints a line for each as soon as it has ended, and then how many passed.
/// </summary>
static class PlayCommand
{
    const int Seed = 1;

    /// <param name="names">
    /// Names of activities; without any, the whole catalogue is played. A first word changes how: "keys" plays with keys alone, "hands"
    /// with the hands that children have, "breaks" with interruptions, "asks" as a child who asks for the task again while something is
    /// told, and "waits" as one who does one thing and then waits to be told how to go on.
    /// </param>
    public static int Run(string[] names) => names switch
    {
        ["breaks", .. var others] => Play(others, Playthrough.RunWithBreaks),
        ["keys", .. var others] => Play(others, Playthrough.RunWithKeys),
        ["hands", .. var others] => Play(others, Playthrough.RunWithHands),
        ["asks", .. var others] => Play(others, Playthrough.RunAsking),
        ["waits", .. var others] => Report(PlayAll(new[] { false, true }.SelectMany(isNarrow => Choose(others)
            .Select(activity => (Func<PlayResult>)(() => Playthrough.RunWaiting(Folders.Content, activity, isNarrow, Seed)))))),
        _ => Report(PlayAll(Choose(names)
            .SelectMany(activity =>
            new[] { true, false }.Select(isRight => (Func<PlayResult>)(() => Playthrough.Run(Folders.Content, activity, isRight,
                isRight ? Seed : Seed + 1)))))),
    };

    static int Play(string[] names, Func<string, CatalogueActivity, int, PlayResult> play) => Report(PlayAll(Choose(names)
        .Select(activity => (Func<PlayResult>)(() => play(Folders.Content, activity, Seed)))));

    /// <param name="minutes">
    /// Simulated minutes for each activity, and after a colon the seed for the monkey's choices: "10" or "10:7".
    /// </param>
    public static int RunMonkey(string minutes, string[] names)
    {
        var parts = minutes.Split(':');
        var seed = Seed;
        if (!double.TryParse(parts[0], CultureInfo.InvariantCulture, out var time)
            || (parts.Length > 1 && !int.TryParse(parts[1], out seed)))
            throw new CommandException($"'{minutes}' is no number of minutes.");
        return Play(names, (content, activity, _) => Playthrough.RunMonkey(content, activity, time, seed));
    }

    /// <summary>The results in the order in which they end.</summary>
    public static IEnumerable<PlayResult> PlayAll(IEnumerable<Func<PlayResult>> runs)
    {
        var results = new BlockingCollection<PlayResult>();
        var playing = Task.Run(() =>
        {
            try { SteppedApplication.ForEach(runs, run => results.Add(run())); }
            finally { results.CompleteAdding(); }
        });
        foreach (var result in results.GetConsumingEnumerable()) yield return result;
        playing.GetAwaiter().GetResult();
    }

    internal static CatalogueActivity[] Choose(string[] names)
    {
        var all = Catalogue.Load(Folders.Content).Activities;
        if (names.Length == 0) return all;
        return [.. names.SelectMany(name =>
            Array.FindAll(all, activity => activity.Activity.Equals(name, StringComparison.OrdinalIgnoreCase)) is { Length: > 0 } found
                ? found : throw CommandException.NoScene(name))];
    }

    static int Report(IEnumerable<PlayResult> results)
    {
        int passed = 0, failed = 0;
        SortedSet<string> small = [], texts = [];
        List<PlayResult> all = [];
        foreach (var result in results)
        {
            all.Add(result);
            if (result.Fault == null) passed++;
            else failed++;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{(result.Fault == null ? "  " : "! ")}{result.Activity,-40} {result.Way,-6} {result.Reports.Count,3} times {result.Answers,4} answers {result.Played.TotalMinutes,6:0.0} min in {result.Taken.TotalSeconds,5:0.0} s"));
            if (result.Fault != null) Console.WriteLine("    " + result.Fault);
            small.UnionWith(result.SmallTexts
                .Select(text => $"  {result.Activity}: {text.Fault}{(text.Picture == "" ? "" : $"  [{text.Picture}]")}"));
            texts.UnionWith(result.Texts.Select(text => $"  {result.Activity}: {text.Fault}  [{text.Picture}]"));
        }
        if (small.Count > 0) Console.WriteLine("Hard to read:");
        foreach (var text in small) Console.WriteLine(text);
        if (texts.Count > 0) Console.WriteLine($"Texts and answers that others cover, or the edge of the screen (pictures in {TextCheck.Pictures}):");
        foreach (var text in texts) Console.WriteLine(text);
        List<string> untrue = [.. SameQuestions.Faults(all), .. GuessedPlaces.Faults(all)];
        if (untrue.Count > 0) Console.WriteLine("Records of a question that say what can't be, or something else in each play, or where the right answer is:");
        foreach (var fault in untrue) Console.WriteLine($"  {fault}");
        Console.WriteLine($"{passed} passed, {failed} failed");
        return failed + untrue.Count == 0 ? 0 : 1;
    }
}
