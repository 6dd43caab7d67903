using NV.Effects;

namespace NV.Baker;

// Books that are read, and then put on shelves.
public static partial class Stage
{
    /// <summary>A book that lies open, with a text on each page.</summary>
    public static (SceneObject Thing, WordPicture Left, WordPicture Right) OpenBook()
    {
        SceneObject left = FittingText(32, 290, 150).Beside(-184, -2), right = FittingText(32, 290, 150).Beside(181, -2);
        foreach (var page in (SceneObject[])[left, right])
        {
            page.Get<Label>()!.Alignment = TextAlignment.Left;
            page.Add(new WordPicture { _word = page.Get<Label>()! });
        }
        return (Group("OpenBook", Art("book-spread-low", 202), left, right).Reads(), left.Get<WordPicture>()!, right.Get<WordPicture>()!);
    }

    /// <summary>A closed book with its title, to be dragged.</summary>
    public static (SceneObject Thing, WordPicture Title) ClosedBook()
    {
        const float height = 206;
        var title = FittingText(32, 146, 134).Beside(5, -11);
        var shown = new WordPicture { _word = title.Get<Label>()! };
        title.Add(shown);
        var cover = Art("book-cover-teal", height);
        var book = new SceneObject("Book")
        {
            cover, title, new BoxCollider(200 / PixelsPerUnit, height / PixelsPerUnit), new Clickable(), Dragging(),
            new HeldLook { _turn = 4 },
        };
        return (book, shown);
    }

    /// <summary>A shelf with a few books, which takes another one anywhere.</summary>
    /// <param name="categories">The most kinds of books that it can name.</param>
    /// <returns>With those names, and the book that stands there once it has been put.</returns>
    public static (SceneObject Place, SceneObject[] Categories, SceneObject Added) Shelf(string name, int categories, params string[] books)
    {
        const float width = 468, height = 218, between = 8, label = 432;
        var shelf = Art("bookshelf", height);
        var part = (label - (categories - 1) * between) / categories;
        SceneObject[] names = [.. Enumerable.Range(0, categories).Select(i =>
        {
            var text = FittingText(28, part - 12);
            text.Add(new SmartText { _autoResizeCollider = false });
            return Group("Category", Panel(part, 38, 12), text).Beside(18 + part / 2 + i * (part + between) - width / 2, 184 - height / 2);
        })];
        SceneObject[] spines = [.. books.Append("book-spine-teal").Select((book, i) =>
            Art(book, 72 + i % 3 * 5).Beside(52 + i * 40 - width / 2, 152 - height / 2 - (72 + i % 3 * 5) / 2))];
        var above = Shaped("Above", new(228, 60, 16, BlueTint) { Edge = 5, EdgeColor = BlueColor, Ring = 6,
            RingColor = BlueColor.WithAlpha(0.2f) }).Beside(144 - width / 2, 30 - height / 2);
        SceneObject[] outcomes = Outcomes(220, 52, 14, 5, 52);
        foreach (var outcome in outcomes) outcome.Beside(144 - width / 2, 33 - height / 2);
        above.IsActive = spines[^1].IsActive = false;
        var place = new SceneObject(name)
        {
            shelf, new BoxCollider(width / PixelsPerUnit, height / PixelsPerUnit), new DropZone(),
            new ShownWhileAbove { _shown = above }, new Verdict { _right = outcomes[0], _wrong = outcomes[1], _rightSound = "right",
                _wrongSound = "wrong" },
        };
        foreach (var thing in (SceneObject[])[.. names, .. spines, above, .. outcomes[..2], FittingText(34, 200, text: name)
            .Beside(144 - width / 2, 30 - height / 2)]) place.Add(thing);
        return (place, names, spines[^1]);
    }
}
