namespace NV.Baker;

public static partial class Books
{
    /// <summary>
    /// The pages of a very short book, on which a script writes. They lie below the book, and the first child of each is its text.
    /// </summary>
    /// <param name="pages">The middle of each, and its size.</param>
    public static (SceneObject Book, ReadPages Pages) Pages(float size, params (float X, float Y, float Width, float Height)[] pages)
    {
        var papers = pages.Select(page =>
        {
            var text = Texts.Fitting(size, page.Width - 44, page.Height - 28);
            text.Add(new SmartText());
            text.Add(new CuePointHighlighter());
            var paper = Art.Shaped("Page", new(page.Width, page.Height, 24, Colors.PaperColor) { Shadow = Shadow.Button });
            paper.Add(text);
            return paper.Reads().At(page.X, page.Y);
        }).ToArray();
        var book = Stage.Group("Book", papers);
        var read = new ReadPages { _pages = [.. papers.Select(paper => paper.GetBelow<SmartText>()!)] };
        book.Add(read);
        return (book, read);
    }
}
