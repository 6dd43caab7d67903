using System.Diagnostics;
using System.Text;

namespace NV.Baker;

/// <summary>
/// The program's window, which opens as soon as its own scenes and the lists are there. The rest is baked while it is open, first what its
/// services ask for: a file in the content folder lets it open and tells what isn't ready yet, and in another one they name what they want.
/// </summary>
/// <param name="process">That of the window: with it, baking ends.</param>
sealed class WaitingWindow(string folder, int process)
{
    /// <summary>How many run at once: one activity alone doesn't keep all cores busy to its end; with more, each takes longer.</summary>
    const int AtOnce = 3;

    const int NewsTime = 100; // milliseconds

    readonly string _newsFile = Path.Combine(folder, ".baking"), _wantedFile = Path.Combine(folder, ".wanted");
    readonly Lock _telling = new();
    readonly List<Exception> _faults = [];
    List<Batch> _waiting = [], _unfinished = [];
    string _told = "";

    /// <summary>Opens the window, and makes all batches. What can't be made is told at the end.</summary>
    public void Open(IEnumerable<Batch> batches, Action<Batch> make)
    {
        (_waiting, _unfinished) = ([.. batches], [.. batches]);
        File.Delete(_wantedFile);
        Tell();
        using var isMade = new CancellationTokenSource();
        _ = EndWithWindow(isMade.Token);
        using (new System.Threading.Timer(_ => Tell(), null, NewsTime, NewsTime))
            Task.WaitAll([.. Enumerable.Range(0, AtOnce).Select(_ => Task.Run(() => MakeAll(make)))]);
        isMade.Cancel();
        lock (_telling) File.Delete(_newsFile);
        if (_faults.Count > 0) throw new AggregateException(_faults);
    }

    void MakeAll(Action<Batch> make)
    {
        while (Next() is { } batch)
        {
            try { make(batch); }
            catch (Exception exception) { lock (_faults) _faults.Add(exception); }
            lock (_waiting) _unfinished.Remove(batch);
            Tell();
        }
    }

    /// <summary>The batch to be made next: what was named last is wanted first.</summary>
    Batch? Next()
    {
        var wanted = File.Exists(_wantedFile) ? File.ReadAllLines(_wantedFile).Reverse() : [];
        lock (_waiting)
        {
            var next = wanted.Select(name => _waiting.Find(batch => batch.Is(name)))
                .FirstOrDefault(batch => batch != null) ?? _waiting.FirstOrDefault();
            if (next != null) _waiting.Remove(next);
            return next;
        }
    }

    /// <summary>The process that bakes, and a line for each batch that isn't ready: its name, and how much of it is there.</summary>
    void Tell()
    {
        lock (_telling)
        {
            string news;
            lock (_waiting) news = string.Concat(_unfinished.Select(batch => $"{batch.Name.ToLowerInvariant()} {batch.Percent}\n")
                .Prepend($"{System.Environment.ProcessId}\n"));
            if (news == _told) return;
            SafeFile.Write(_newsFile, Encoding.UTF8.GetBytes(news));
            _told = news;
        }
    }

    async Task EndWithWindow(CancellationToken isMade)
    {
        try
        {
            using var window = Process.GetProcessById(process);
            await window.WaitForExitAsync(isMade);
        }
        catch (ArgumentException) { } // it has gone already
        catch (OperationCanceledException) { return; }
        lock (_telling)
        {
            File.Delete(_newsFile);
            System.Environment.Exit(0);
        }
    }
}
