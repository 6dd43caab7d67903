using System.Collections.Concurrent;
using System.Globalization;
using NV.Services;

namespace NV.Player;

/// <summary>Plays activities without a window, several side by side, prints a line for each as soon as it has ended, and then how many passed.</summary>
static class PlayCommand
{
    const int Seed = 1;

    /// <param name="names">Of activities; all of the catalogue if there are none.</param>
    public static int Run(string[] names)
    {
        var runs = Choose(names).SelectMany(activity => new[] { true, false }.Select(isRight => (Func<PlayResult>)(() => Playthrough.Run(Folders.Content, activity, isRight, Seed))));
        return Report(PlayAll([.. runs]));
    }

    /// <summary>The results in the order in which they end.</summary>
    public static IEnumerable<PlayResult> PlayAll(IReadOnlyCollection<Func<PlayResult>> runs)
    {
        ThreadPool.GetMinThreads(out _, out var others);
        ThreadPool.SetMinThreads(4 * System.Environment.ProcessorCount, others); // each run keeps a thread busy while its services need others
        var results = new BlockingCollection<PlayResult>();
        var playing = Task.Run(() =>
        {
            try { Parallel.ForEach(runs, new() { MaxDegreeOfParallelism = System.Environment.ProcessorCount }, run => results.Add(run())); }
            finally { results.CompleteAdding(); }
        });
        foreach (var result in results.GetConsumingEnumerable()) yield return result;
        playing.GetAwaiter().GetResult();
    }

    static CatalogueActivity[] Choose(string[] names)
    {
        var all = Catalogue.Load(Folders.Content).Activities;
        if (names.Length == 0) return all;
        return [.. names.Select(name => Array.Find(all, activity => activity.Activity.Equals(name, StringComparison.OrdinalIgnoreCase))
            ?? throw new CommandException($"There is no activity '{name}'."))];
    }

    static int Report(IEnumerable<PlayResult> results)
    {
        int passed = 0, failed = 0;
        foreach (var result in results)
        {
            if (result.Fault == null) passed++;
            else failed++;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{(result.Fault == null ? "  " : "! ")}{result.Name,-40} {result.Way,-6} {result.Datasets,2} datasets {result.Answers,4} answers {result.Played.TotalMinutes,6:0.0} min in {result.Taken.TotalSeconds,5:0.0} s"));
            if (result.Fault != null) Console.WriteLine("    " + result.Fault);
        }
        Console.WriteLine($"{passed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;
    }
}
