using System.Globalization;
using AssetBundles;
using NV.Input;

namespace NV.Activities.TimeToRead;

/// <summary>
/// A passage as an open book, two pages at a time. Its first page is the title, which isn't shown there. The scene also lies within
/// activities that ask about the passage.
/// </summary>
public class TimeToRead : Component
{
    const string PicturePage = "PCOMP_", Empty = "n/a";

    internal TextAsset _json = null!;
    internal Sprite _leftPageSprite = null!, _rightPageRenderer = null!;
    internal SmartText _leftPageText = null!, _rightPageText = null!, _leftPageFooter = null!, _rightPageFooter = null!,
        _leftPageNumber = null!, _rightPageNumber = null!;

    /// <summary>The title that stands over the picture on the first page.</summary>
    internal SmartText _title = null!;

    /// <summary>What is seen around the book only where no other activity has brought it.</summary>
    internal SceneObject? _surroundings;
    internal WaitForLoading _loading = null!;

    /// <summary>Explains bold words. Its machine is told of those that are tapped.</summary>
    internal GlossaryLutParser? _glossary;

    /// <summary>The card that tells what a bold word means; it lies over the pages.</summary>
    internal NV.Books.GlossaryCard? _card;

    List<string> _glossarySingular = [], _glossaryPlural = [], _glossaryDefinitions = [];
    List<PageData> _pages = [];
    StateMachine? _machine;
    int _shown; // moves on with each pair of pages
    int _reading; // moves on when one begins or is broken off

    public enum PassageType { None, Informational, CCFiction, CCNonfiction }
    public enum PassageDifficulty { None, BelowBasic, Basic, Proficient }

    /// <summary>Whether another activity shows the book.</summary>
    public bool IsGuest => Object.Scene!.Host != null;

    public TimeToReadDatasetData ParseJson(int dataset) =>
        JsonRecord.Read<TimeToReadDatasetData>(JSONHelper.GetStandardizedDatasetString(_json.Text, dataset));

    /// <summary>Reads a passage, and tells the machine what is known of it.</summary>
    public void Setup(int dataset, StateMachine machine)
    {
        _machine = machine;
        _surroundings.Live?.IsActive = !IsGuest;
        var data = ParseJson(dataset);
        CreateGlossaryDictionary(data.GlossaryWords);
        _pages = ConvertPagesToRichText(data.Pages, dataset, GetTitleTextOnly(data.Title));
        machine.Set("Title", PassageMarkup.HandleTitle(data.Title));
        _title.SetText(GetTitleTextOnly(data.Title), true);
        machine.Set("LeftFooterText", "");
        machine.Set("RightFooterText", "");
        machine.Set("Question", (_pages.FirstOrDefault()?.PageText ?? "").Replace("\n", "").Replace("<line-indent=10%>", "")
            .Replace("</line-indent>", ""));
        machine.Set("OmitTitle", data.RemoveTitle);
        machine.Set<string[]>("GlossarySingular", [.. _glossarySingular]);
        machine.Set<string[]>("GlossaryPlural", [.. _glossaryPlural]);
        machine.Set<string[]>("GlossaryDefinitions", [.. _glossaryDefinitions]);
        machine.Set("PageGroupEnd", _pages.Count / 2);
    }

    /// <param name="dataGlossaryWords">Five texts for each word, of which the first three are its forms and what it means.</param>
    public void CreateGlossaryDictionary(string[] dataGlossaryWords)
    {
        var words = dataGlossaryWords.Chunk(5).Where(word => word.Length >= 3).ToList();
        (_glossarySingular, _glossaryPlural, _glossaryDefinitions) =
            (words.ConvertAll(word => word[0]), words.ConvertAll(word => word[1]), words.ConvertAll(word => word[2]));
    }

    public bool IsATitlePage(string text) => PassageMarkup.Title.IsMatch(text);

    public string GetTitleTextOnly(string text) =>
        PassageMarkup.Title.Match(text) is { Success: true } title ? title.Groups[1].Value : text;

    /// <summary>Makes the pages of a book. Those that are left out still count for the numbers of the others.</summary>
    public List<PageData> ConvertPagesToRichText(string[] dataPages, int dataset, string title)
    {
        var pages = new List<PageData>();
        foreach (var (i, page) in dataPages.Index())
        {
            if (string.IsNullOrEmpty(page) || page.Says(Empty)) continue;
            var isTitle = IsATitlePage(page);
            if (isTitle) title = GetTitleTextOnly(page);
            pages.Add(new()
            {
                PageText = PassageMarkup.ToRichText(page, dataset), PageNumber = (i + 1).ToString(CultureInfo.InvariantCulture),
                BookTitle = i == 0 || isTitle || (dataset is 1006 or 1007 && i == 2) ? "" : title,
            });
        }
        return pages;
    }

    /// <summary>The number of a page that has a text: the one that should, or the first other one; 0 where none does.</summary>
    public int PageWith(string text, int page) => text == "" ? 0 : Enumerable.Range(2, Math.Max(0, _pages.Count - 1))
        .OrderBy(number => number != page).FirstOrDefault(number =>
            SmartText.StripTags(_pages[number - 1].PageText).PlaceOf(text) != null);

    /// <summary>Shows two pages: the group 1 has those after the title.</summary>
    public IEnumerator<Wait> SetPageGroup(int number)
    {
        if (number == 0) yield break;
        var shown = ++_shown;
        _reading++;
        _title.Object.IsActive = false;
        foreach (var wait in SetupPage(_leftPageSprite, _leftPageText, 2 * number - 1, true))
        {
            yield return wait;
            if (shown != _shown) yield break;
        }
        _title.Object.IsActive = number == 1 && _leftPageSprite.Object.IsActive && _machine.Live?.Get<bool>("OmitTitle") == false;
        foreach (var wait in SetupPage(_rightPageRenderer, _rightPageText, 2 * number, false))
        {
            yield return wait;
            if (shown != _shown) yield break;
        }
        _loading.IsDone = true;
        yield return Wait.Seconds(RestingBook.TurnTime);
    }

    public IEnumerator<Wait> SetupPage(Sprite renderer, SmartText text, int pageNumber, bool leftPage)
    {
        text.Object.IsActive = renderer.Object.IsActive = false;
        var (footer, number) = leftPage ? (_leftPageFooter, _leftPageNumber) : (_rightPageFooter, _rightPageNumber);
        if (pageNumber >= _pages.Count)
        {
            footer.Text = number.Text = "";
            yield break;
        }
        var page = _pages[pageNumber];
        if (page.PageText.StartsWith(PicturePage, StringComparison.Ordinal))
        {
            var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(page.PageText.ToLowerInvariant());
            while (!picture.IsComplete()) yield return Wait.Frame;
            renderer.Picture = picture.Result;
            renderer.Object.IsActive = picture.Success;
        }
        else
        {
            text.SetText(page.PageText, true);
            text.Object.IsActive = true;
        }
        footer.Text = page.BookTitle == "" ? "" : leftPage ? "- " + page.BookTitle : page.BookTitle + " -";
        number.Text = page.PageNumber;
    }

    /// <summary>Reads the open pages aloud.</summary>
    public IEnumerator<Wait> ReadPages()
    {
        var reading = ++_reading;
        foreach (var text in (SmartText[])[_title, _leftPageText, _rightPageText])
        {
            if (!text.Object.IsActive || reading != _reading) continue;
            var highlighter = text.Object.Add(new CuePointHighlighter()); // the other page may have the same words
            try { yield return Start(SpokenText.Say(PassageMarkup.ToSpeech(text.Text))); }
            finally { highlighter.Live?.Destroy(); }
        }
    }

    /// <summary>Waits until the child has had time to read the open pages by itself, and nobody reads the card of a word.</summary>
    public IEnumerator<Wait> LetRead()
    {
        yield return Start(LongText.LetRead(((SmartText[])[_title, _leftPageText, _rightPageText])
            .Where(static text => text.Object.IsActive).Sum(static text => text.Count())));
        while (_card.Live is { Object.IsActive: true }) yield return Wait.Frame;
    }

    /// <summary>Reads anew what the card of a word has cut short, now that it has been closed.</summary>
    public void ReadOn() => _machine.Live?.Send("Read on");

    protected override void Created()
    {
        foreach (var page in (SmartText[])[_leftPageText, _rightPageText]) page.OnWordSelected += LookUp;
    }

    void LookUp(object? sender, WordInstanceArgs args)
    {
        if (_glossary.Live is not { } glossary || glossary.FormOf(args.Word) is not (>= 0 and var form)) return;
        _reading++; // nothing is read aloud meanwhile
        _machine.Live?.Send("Look up");
        glossary._gameplayFSM.Set("Form", form);
        glossary._gameplayFSM.Send("Look up");
    }

    public class PageData
    {
        /// <summary>The page's rich text, or the name of a picture.</summary>
        public string PageText = "";
        public string PageNumber = "", BookTitle = "";
    }

    public class GlossaryWord
    {
        public int Index;
        public string WordString = "", WordInTextString = "", DefString = "", WordAudio = "", DefAudio = "";
    }

    public class TimeToReadDatasetData
    {
        public int Dataset, Grade, PassageType, PassageDifficulty;
        public string OmitTitle = "", Title = "";
        public string[] Pages = [], GlossaryWords = [];

        internal PassageType Type => (PassageType)PassageType;
        internal PassageDifficulty Difficulty => (PassageDifficulty)PassageDifficulty;
        internal bool RemoveTitle => bool.TryParse(OmitTitle, out var isRemoved) && isRemoved;
    }
}
