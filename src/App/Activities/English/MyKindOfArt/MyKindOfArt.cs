using System.Globalization;

/// <summary>Two illustrated stories with their new words, and details that belong to one of them or to both.</summary>
public class MyKindOfArt : Component
{
    const string Datasets = "Datasets";

    static readonly string[] _regions = ["Left", "Center", "Right"];

    internal TextAsset _json = null!;
    internal StateMachine _vocabFSM = null!, _bookFsm = null!, _vennFsm = null!, _introFsm = null!;

    /// <summary>The clips that say what kind of word it is.</summary>
    internal AudioClip _noun = null!, _verb = null!, _adjective = null!;

    MyKindOfArtDatasetData _dataset = new();
    int _totalPages;

    public void ParseJSON(int datasetNum)
    {
        var all = JSONHelper.Read(_json.Text)?[Datasets] as System.Text.Json.Nodes.JsonArray;
        _dataset = JsonRecord.Read<MyKindOfArtDatasetData>(all?.ElementAtOrDefault(datasetNum - 1));
        string[] books = ["Book1", "Book2"];
        if (_dataset.Stories.Length < books.Length)
        {
            Log.Error($"'{_json.Name}' has no two stories in dataset {datasetNum}.");
            return;
        }
        _dataset.Stories = _dataset.Stories[..books.Length];
        _dataset.Titles = [.. books.Select((_, i) => TitleOf(i))];
        foreach (var (i, book) in books.Index()) SetupBookFsmVarsForVocab(book, _dataset.Stories[i], _dataset.Titles[i]);
        foreach (var (i, book) in books.Index()) SetupBookFsmVarsForStory(book, _dataset.Stories[i]);
        _vennFsm.Set("Tile/NumTiles", _dataset.Details.Length);
        _vennFsm.Set<string[]>("Tile/Texts", Array.ConvertAll(_dataset.Details, detail => detail.Detail));
        _vennFsm.Set<string[]>("Tile/Regions",
            Array.ConvertAll(_dataset.Details, detail => Text(Array.IndexOf(_regions, detail.Location))));
        foreach (var (i, _) in _dataset.Details.Index().Where(detail => !_regions.Contains(detail.Item.Location)))
            Log.Warning($"'{_json.Name}', detail {i + 1} is left out: its '{nameof(MyKindOfArtDetail.Location)}' is none of the three.");
        _vennFsm.Set("Tile/Rounds", _regions.Max(region => DetailsOf(region).Count()));
    }

    /// <summary>What is read, page by page: of each story its title, its new words and its texts.</summary>
    public string[] PagesOfBoth() => PagesOf(_dataset);

    public string[] NewWords() => [.. _dataset.Stories.SelectMany(story => story.GlossaryWords, (_, word) => word.WordText)];

    /// <summary>Whether a page tells what a word means.</summary>
    public bool IsOfWord(int page)
    {
        foreach (var story in _dataset.Stories)
        {
            if (page >= 1 && page <= story.GlossaryWords.Length) return true;
            page -= 1 + story.GlossaryWords.Length + story.Pages.Length;
        }
        return false;
    }

    internal static string[] PagesOf(MyKindOfArtDatasetData told) => [.. told.Stories.Zip(told.Titles).SelectMany(book => (string[])
    [
        book.Second.Title, .. book.First.GlossaryWords.Select(word => $"{word.Word}{word.Kind}\n{word.Definition}"),
        .. book.First.Pages.Select(page => string.Join(' ', page.Texts.Select(text => text.Text))),
    ])];

    /// <summary>Takes one detail of each region that has any left.</summary>
    /// <param name="round">From 0 on.</param>
    public void SetupTiles(int round)
    {
        var dealt = _regions.SelectMany((region, i) => DetailsOf(region).Skip(round).Take(1), (region, text) => (region, text)).ToList();
        _vennFsm.Set<string[]>("Tile/Dealt", [.. dealt.Select(detail => detail.text)]);
        _vennFsm.Set<string[]>("Tile/Groups", [.. dealt.Select(detail => Text(Array.IndexOf(_regions, detail.region)))]);
    }

    IEnumerable<string> DetailsOf(string region) =>
        _dataset.Details.Where(detail => detail.Location == region).Select(detail => detail.Detail);

    /// <summary>The title of a story. It can be told from the other one even if nobody says what it is called.</summary>
    MyKindOfArtTitle TitleOf(int story)
    {
        if (_dataset.Titles.ElementAtOrDefault(story) is { Title: not "" } known) return known;
        Log.Warning($"'{_json.Name}', story {story + 1}: '{nameof(MyKindOfArtTitle.Title)}' is missing.");
        return new() { TitleNumber = story + 1, Title = $"Story {story + 1}" };
    }

    void SetupBookFsmVarsForVocab(string bookVar, MyKindOfArtStory story, MyKindOfArtTitle title)
    {
        _vocabFSM.Set<string[]>(bookVar + "/Definition Strings", Array.ConvertAll(story.GlossaryWords, word => word.Definition));
        _vocabFSM.Set<string[]>(bookVar + "/Word Strings", Array.ConvertAll(story.GlossaryWords, word => word.Word));
        _vocabFSM.Set(bookVar + "/Title String", title.Title);
    }

    void SetupBookFsmVarsForStory(string bookVar, MyKindOfArtStory story)
    {
        var kinds = Array.ConvertAll(story.GlossaryWords, word => word.PartOfSpeech);
        _bookFsm.Set<string[]>(bookVar + "/Word Text Strings", Array.ConvertAll(story.GlossaryWords, word => word.WordText));
        _bookFsm.Set<string[]>(bookVar + "/POS Strings", Array.ConvertAll(story.GlossaryWords, word => word.Kind.Trim()));
        _bookFsm.Set<AudioClip?[]>(bookVar + "/POS Audios", GetPOSAudios(kinds));
        for (var box = 1; box <= 2; box++)
        {
            var texts = Array.ConvertAll(story.Pages, page => page.Texts.ElementAtOrDefault(box - 1) ?? new());
            var name = string.Create(CultureInfo.InvariantCulture, $"{bookVar}/Box {box} ");
            _bookFsm.Set<string[]>(name + "Strings", Array.ConvertAll(texts, text => text.Text));
            _bookFsm.Set<Vector2[]>(name + "Positions", Array.ConvertAll(texts, text => text.Location.Position));
            _bookFsm.Set<float[]>(name + "Widths", Array.ConvertAll(texts, text => text.Width));
            _bookFsm.Set<float[]>(name + "Heights", Array.ConvertAll(texts, text => text.Height));
        }
        _bookFsm.Set<Vector2[]>(bookVar + "/Graphic Positions", Array.ConvertAll(story.Pages, page => page.GraphicLocation.Position));
        _introFsm.Set("totalPages", _totalPages += story.Pages.Length);
    }

    AudioClip?[] GetPOSAudios(string[] poses) =>
        Array.ConvertAll(poses, kind => kind.Plain() switch { "noun" => _noun, "verb" => _verb, "adjective" => _adjective, _ => null });

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    public class MyKindOfArtDatasetData
    {
        public MyKindOfArtTitle[] Titles = [];
        public MyKindOfArtStory[] Stories = [];
        public MyKindOfArtDetail[] Details = [];
    }

    public class MyKindOfArtTitle
    {
        public int TitleNumber;
        public string Title = "";
    }

    public class MyKindOfArtStory
    {
        public int StoryNumber;
        public MyKindOfArtGlossaryWord[] GlossaryWords = [];
        public MyKindOfArtPage[] Pages = [];
    }

    public class MyKindOfArtGlossaryWord
    {
        /// <summary>The word as it is listed, and as it stands in the story.</summary>
        public string Word = "", WordText = "";
        public string Definition = "", PartOfSpeech = "";

        /// <summary>What follows a word on the screen: its part of speech in brackets, if the data say it.</summary>
        internal string Kind => PartOfSpeech == "" ? "" : $" ({PartOfSpeech})";
    }

    public class MyKindOfArtPage
    {
        public MyKindOfArtPageText[] Texts = [];
        public JSONPoint GraphicLocation = new();
    }

    public class MyKindOfArtPageText
    {
        public string Text = "";
        public JSONPoint Location = new();
        public float Width, Height;
    }

    /// <summary>What is true for the first story, for both, or for the second one.</summary>
    public class MyKindOfArtDetail
    {
        [Needed] public string Detail = "";
        [OneOf("Left", "Center", "Right")] public string Location = "";
    }
}

public class JSONPoint
{
    public float X, Y;

    internal Vector2 Position => new(X, Y);
}
