using System.Collections.Concurrent;
using Xunit;

namespace NV.Baker.Tests;

public sealed class WaitingWindowTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("nv-window-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void What_the_services_want_is_baked_next_and_a_fault_holds_up_nothing_else()
    {
        var (made, news, begun) = (new ConcurrentQueue<string>(), "", 0);
        using var threeAtOnce = new Barrier(3, round =>
        {
            if (round.CurrentPhaseNumber > 0) return;
            news = File.ReadAllText(Path.Combine(_folder, ".baking"));
            File.WriteAllLines(Path.Combine(_folder, ".wanted"), ["H", "TheSixth"]);
        });
        var batches = "A B C D E F G H".Split(' ').Select(name => new Batch(name, name == "F" ? "TheSixth" : name, 4, batch =>
        {
            batch.Count();
            made.Enqueue(name);
            if (Interlocked.Increment(ref begun) <= 6) threeAtOnce.SignalAndWait();
            if (name == "H") throw new RecipeException("H can't be made.");
        }));

        var fault = Assert.Throws<AggregateException>(() => new WaitingWindow(_folder, System.Environment.ProcessId)
            .Open(batches, batch => batch.Make()));
        Assert.Equal("H can't be made.", Assert.Single(fault.InnerExceptions).Message);
        Assert.StartsWith($"{System.Environment.ProcessId}\na ", news);
        Assert.Equal("A B C D E F G H", string.Join(' ', made.Order()));
        Assert.Equal(["D", "F", "H"], made.Skip(3).Take(3).Order());
        Assert.False(File.Exists(Path.Combine(_folder, ".baking")));
    }
}
