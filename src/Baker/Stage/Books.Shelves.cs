namespace NV.Baker;

// Books that are read, and then put on shelves.
public static partial class Books
{
    /// <summary>A book that lies open, with a text on each page.</summary>
    public static (SceneObject Thing, WordPicture Left, WordPicture Right) OpenBook()
    {
        SceneObject left = Texts.Fitting(32, 290, 150).Beside(-184, -2), right = Texts.Fitting(32, 290, 150).Beside(181, -2);
        foreach (var page in (SceneObject[])[left, right])
        {
            page.Get<Label>()!.Alignment = TextAlignment.Left;
            page.Add(new WordPicture { _word = page.Get<Label>()! });
        }
        return (Stage.Group("OpenBook", Art.Of("book-spread-low", 202), left, right).Reads(), left.Get<WordPicture>()!,
            right.Get<WordPicture>()!);
    }

    /// <summary>A closed book with its title, to be dragged.</summary>
    public static (SceneObject Thing, WordPicture Title) ClosedBook()
    {
        const float height = 206;
        var title = Texts.Fitting(32, 146, 134).Beside(5, -11);
        var shown = new WordPicture { _word = title.Get<Label>()! };
        title.Add(shown);
        var cover = Art.Of("book-cover-teal", height);
        var book = new SceneObject("Book")
        {
            cover, title, new BoxCollider(200 / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit), new Clickable(), Dragging.Free(),
            new HeldLook { _turn = 4 },
        };
        return (book, shown);
    }

    /// <summary>A shelf with a few books, which takes another one anywhere.</summary>
    /// <param name="categories">The most kinds of books that it can name.</param>
    /// <returns>The shelf, the signs with the kinds of books, and the book that stands there after it was put back.</returns>
    public static (SceneObject Place, SceneObject[] Categories, SceneObject Added) Shelf(string name, int categories, params string[] books)
    {
        const float width = 468, height = 218, between = 8, label = 432;
        var shelf = Art.Of("bookshelf", height);
        var part = (label - (categories - 1) * between) / categories;
        SceneObject[] names = [.. Enumerable.Range(0, categories).Select(i =>
        {
            var text = Texts.Fitting(28, part - 12);
            text.Add(new SmartText { _autoResizeCollider = false });
            return Stage.Group("Category", Paper.Panel(part, 38, 12), text).Beside(18 + part / 2 + i * (part + between) - width / 2,
                184 - height / 2);
        })];
        SceneObject[] spines = [.. books.Append("book-spine-teal").Select((book, i) =>
            Art.Of(book, 72 + i % 3 * 5).Beside(52 + i * 40 - width / 2, 152 - height / 2 - (72 + i % 3 * 5) / 2))];
        var above = Art.Shaped("Above", new(228, 60, 16, Colors.BlueTint) { Edge = 5, EdgeColor = Colors.BlueColor, Ring = 6,
            RingColor = Colors.BlueColor.WithAlpha(0.2f) }).Beside(144 - width / 2, 30 - height / 2);
        SceneObject[] outcomes = Paper.Outcomes(220, 52, 14, 5, 52);
        foreach (var outcome in outcomes) outcome.Beside(144 - width / 2, 33 - height / 2);
        above.IsActive = spines[^1].IsActive = false;
        var place = new SceneObject(name)
        {
            shelf, new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit), new DropZone(),
            new ShownWhileAbove { _shown = above }, new Verdict { _right = outcomes[0], _wrong = outcomes[1] },
        };
        foreach (var thing in (SceneObject[])[.. names, .. spines, above, .. outcomes[..2], Texts.Fitting(34, 200, text: name)
            .Beside(144 - width / 2, 30 - height / 2)]) place.Add(thing);
        return (place, names, spines[^1]);
    }
}
