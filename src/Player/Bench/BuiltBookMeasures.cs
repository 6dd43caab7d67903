/*
 * Opens a book again and again in a stepped application, drawing each frame, to find its opening
 * time, its slowest frame and the memory it takes. Take does this once for all the measures, which
 * share its result through _book. Each round goes to another activity first, so that the book is
 * opened anew and there is a level of memory to compare with.
 */
using System.Diagnostics;
using NV.Books;
using NV.Engine;

namespace NV.Player;

/// <summary>Measures a book of 25 pages, read in a window of 1280 × 720.</summary>
static class BuiltBookMeasures
{
    const int Rounds = 5; // the machine has other things to do, too

    static readonly Lazy<(double Opening, double Frame, double Memory)> _book = new(Take);

    public static readonly Measure[] All =
    [
        new("built book: 25 pages open", 300, "ms", () => _book.Value.Opening),
        Measure.Drawn("built book: longest frame of a turn", 16, () => _book.Value.Frame),
        new("built book: memory that it adds", 50, "MB", () => _book.Value.Memory),
    ];

    static (double, double, double) Take()
    {
        using var application = new SteppedApplication(Folders.Content);
        using var painter = new Painter();
        Screen.Resize(1280, 720);
        var stepped = application.Stepped;
        // The first round is played but skipped, as it also pays for code that runs for the first
        // time. ToList plays the rounds here, while the application and the painter still live.
        var rounds = Enumerable.Range(0, 1 + Rounds).Select(_ =>
        {
            if (!application.Open("RimasPractica")) throw new CommandException("The activity doesn't come.");
            stepped.Play(1);
            painter.Draw();
            var memory = MemoryNow();
            application.Open("LetsRead", 12);
            var begun = Stopwatch.GetTimestamp();
            stepped.PlayUntil(() => Scenes.Find<BookFactory>() is { NumPages: > 0 } book && book.GetPage(1).PageGameObject.IsActive, 10);
            painter.Draw();
            var opening = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            var reader = Scenes.Find<BookFactory>()!;
            // Turns ahead to page 3 and back to page 1; the slower way counts for the round.
            var frame = Math.Max(Turn(reader, 3), Turn(reader, 1));
            return (Opening: opening, Frame: frame, Memory: MemoryNow() - memory);
        }).Skip(1).ToList();
        // Times take the best round, which other work on the machine disturbed least, but memory
        // takes the worst.
        return (rounds.Min(round => round.Opening), rounds.Min(round => round.Frame), rounds.Max(round => round.Memory));

        double Turn(BookFactory book, int page)
        {
            var (turn, longest) = (book.Start(book.TurnToPage(page)), TimeSpan.Zero);
            while (!turn.IsDone)
            {
                var begun = Stopwatch.GetTimestamp();
                stepped.Frame();
                painter.Draw();
                if (Stopwatch.GetElapsedTime(begun) is var taken && taken > longest) longest = taken;
            }
            return longest.TotalMilliseconds;
        }
    }

    static double MemoryNow()
    {
        // Collects first, so that garbage isn't counted as memory of the book. The working set
        // covers the whole process, so the result only means something as a difference.
        GC.Collect();
        return System.Environment.WorkingSet / 1e6;
    }
}
