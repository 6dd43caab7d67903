using NV.Books;

namespace NV.Actions.VorA;

/// <summary>Makes a word bold: one occurrence on the page, or all with −1.</summary>
public class BoldWordOnPage : BookPageAction
{
    public Var<string> Word = "";
    public Var<int> Occurrence = -1;

    protected override void Act(BookFactory book, int page) => book.BoldWord(Word.Value, Occurrence.Value, page);
}

public class UnBoldPage : BookPageAction
{
    protected override void Act(BookFactory book, int page) => book.UnBoldPage(page, stripLinks: false);
}

/// <summary>Colours a word, in the place of those that were coloured before.</summary>
public class HighlightWordOnPage : BookPageAction
{
    public Var<string> Word = "";
    public Var<int> Occurrence = 0;

    protected override void Act(BookFactory book, int page) => book.HighlightWord(Word.Value, Occurrence.Value, page, additive: false);
}

public class UnhighlightWordOnPage : BookPageAction
{
    public Var<string> Word = "";
    public Var<int> Occurrence = 0;

    protected override void Act(BookFactory book, int page) => book.UnhighlightWord(Word.Value, Occurrence.Value, page, additive: false);
}

/// <summary>Colours several words, each the occurrence that stands at its place in the other list, or the first.</summary>
public class HighlightWordsOnPage : BookPageAction
{
    public Var<string[]>? Words;
    public Var<int[]>? Occurrences;

    protected override void Act(BookFactory book, int page)
    {
        foreach (var (i, word) in (Words?.Value ?? []).Index())
            book.HighlightWord(word, Occurrences?.Value?.ElementAtOrDefault(i) ?? 0, page, additive: i > 0);
    }
}

/// <summary>Lays a box over a word.</summary>
public class HighlightBox : BookPageAction
{
    public Var<string> Word = "";
    public Var<int> Occurrence = 0;
    public Var<Color> Color = new Color(0, 1, 0, 0.5f);

    protected override void Act(BookFactory book, int page) =>
        book.HighlightBox(Word.Value, Occurrence.Value, page, Color.Value, caseInsensitive: true);
}

public class HighlightBoxOff : BookPageAction
{
    protected override void Act(BookFactory book, int page) => book.HighlightBoxOff(page);
}

/// <summary>Gives words or phrases other names, which a click on them tells.</summary>
public class BookAddLinkTags : OneShotAction
{
    public Var<SceneObject?>? BookGameObject;

    /// <summary>A <see cref="LinkStringsDataContainer"/>.</summary>
    public Var<string> LinkStringJson = "";

    public class LinkStringsDataContainer
    {
        public List<LinkStringsData> LinkStringsDatas = [];
    }

    public class LinkStringsData
    {
        /// <summary>The page, and which of the word's occurrences in each text on it; −1 for every one.</summary>
        public int Page, Occurrence;
        public string Text = "", Tag = "";
    }

    protected override void Act()
    {
        if (BookAction.BookIn(BookGameObject) is not { } book) return;
        if (LinkStringJson.Value is "" or "null")
        {
            Log.Warning("Missing link string json.");
            return;
        }
        foreach (var link in JSONHelper.Read<LinkStringsDataContainer>(LinkStringJson.Value).LinkStringsDatas)
            foreach (var text in book.GetPage(link.Page).TextBoxes) text.AddLinkToWords(link.Text, link.Tag, link.Occurrence);
    }
}
