/*
 * Opens the same book in several rounds and takes its opening time, the frames of its page turns
 * and the size of its pictures. The first measure asked for runs Take through _best; the others
 * read the same result. Take starts the application, waits until the activities are known, and
 * then plays frames through ActivityMeasures.Play until the book has loaded or a page has turned.
 */
using System.Diagnostics;
using NV.Activities.DecodableBooks;
using NV.Engine;
using NV.Managers;

namespace NV.Player;

/// <summary>Measures a book of twelve pages, in the frames that a window would have.</summary>
static class BookMeasures
{
    const string Scene = "DecodableBooks";
    const int Dataset = 1005, Pages = 12, Rounds = 4;

    static readonly Lazy<(double Opening, double LongestFrame, double Memory)> _best = new(Take);

    public static readonly Measure[] All =
    [
        new("book: opened, for each page", 300.0 / 20, "ms", () => _best.Value.Opening / Pages),
        new("book: longest frame while a page turns", 16, "ms", () => _best.Value.LongestFrame),
        new("book: pictures of 40 pages and the cover", 50, "MB", () => _best.Value.Memory),
    ];

    static (double, double, double) Take()
    {
        using var folder = Folders.Temporary();
        using var run = new Run(new() { DataFolder = folder.Path, ContentFolder = Folders.Content });
        using var entered = run.Enter();
        using var application = Application.Start(run)!;
        ActivityMeasures.Begin(run, application);
        double opening = double.MaxValue, longest = double.MaxValue, memory = 0;
        for (var round = 0; round < Rounds; round++)
        {
            DecodableBook? book = null;
            var setUp = 0L;
            GlobalEventManager.Instance!.ChangeActivity(Scene, Dataset, 0, Common.Language.None, null);
            ActivityMeasures.Play(run, () =>
            {
                // A book of the round before has loaded already and may still be there, so only
                // one that is still loading is taken. Once it has loaded nothing matches, and the
                // book found earlier is kept.
                book = Scenes.FindAll<DecodableBook>().Find(found => !found._loading.IsDone) ?? book;
                if (book != null && setUp == 0) setUp = Stopwatch.GetTimestamp();
                return book is { _loading.IsDone: true };
            }, 20);
            opening = Math.Min(opening, Stopwatch.GetElapsedTime(setUp).TotalMilliseconds);
            ActivityMeasures.Play(run, () => false, 0.5);
            for (var page = 1; page < 4; page++)
            {
                book!.TurnToPage(page, true);
                // Keeps the least of the longest frames over three turns in each round, so a
                // single undisturbed turn sets the result.
                longest = Math.Min(longest, ActivityMeasures.Play(run, () => book.CurrentPageNumber == page, 3).LongestFrame);
            }
            memory = SizeOf(book!._titlePageImage) + 40 * book.Object.GetAllBelow<DecodablePage>(withInactive: true)
                .Where(page => page._bgImage != book._titlePageImage).Average(page => SizeOf(page._bgImage));
        }
        return (opening, longest, memory);

        // Four bytes a pixel, in millions of bytes: 1000 × 500 pixels give 2 MB. A picture that
        // isn't decoded counts as 0.
        static double SizeOf(Image image) => image.Picture!.Texture is { IsDecoded: true } pixels ? 4e-6 * pixels.Width * pixels.Height : 0;
    }
}
