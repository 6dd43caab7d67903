using Script = MyKindOfArt;

namespace NV.Baker.English;

static class MyKindOfArtScene
{
    /// <summary>The pages of books that are told in short, with the words about them.</summary>
    static readonly ((string Book, int[] Pages) First, (string Book, int[] Pages) Second, string[] Left, string[] Center,
        string[] Right)[] _pairs =
    [
        (("en-book-12", [1, 2, 3, 5, 9, 11]), ("en-book-11", [1, 6, 8, 10]), ["a moose", "a boat", "a goat", "bowls"],
            ["tea", "friends", "water", "animals"], ["a snail", "a peach", "sand", "a seal"]),
        (("en-book-07", [1, 3, 5, 6]), ("en-book-06", [2, 4, 5, 6]), ["drums", "twins", "a plan", "a can"],
            ["a man", "ticking", "silence", "people"], ["a cat", "a fish", "chess", "a shop"]),
    ];

    /// <summary>The child reads two short stories, and finds out what only one of them has, and what both have.</summary>
    [Recipe("1-3", Trains.Texts)]
    static Activity MyKindOfArt()
    {
        var play = new StateMachine("Gameplay");
        var mascot = Cast.Mascot(130).At(240, 90);
        var (book, parts) = RestingBooks.Lying(play, new(472, 330), 270, new(812, 310), new(270, 280), 32, new(880, 500),
            back: new(330, 506), reader: new(812, 500), next: new(950, 506), 64);
        var reading = Stage.Group("Stories", [Art.Of("book-spread", 420).At(640, 350), .. parts.All.Except([parts.Reading])]);
        var script = new MyKindOfArt
        {
            _json = "questions", _vocabFSM = play, _bookFsm = play, _vennFsm = play, _introFsm = play, _noun = Voice.Say("noun"),
            _verb = Voice.Say("verb"), _adjective = Voice.Say("adjective"),
        };
        Var<int> page = play.Int("Page"), last = play.Int("Last"), rounds = play.Int("Tile/Rounds");
        Var<string[]> pages = play.Declare<string[]>("Pages", []), dealt = play.Declare<string[]>("Tile/Dealt", []),
            groups = play.Declare<string[]>("Tile/Groups", []), words = play.Declare<string[]>("Words", []);
        var isWord = play.Bool("IsWord");
        Var<string> skill = play.Text("SkillName", "Story details"), first = play.Text("Book1/Title String"),
            second = play.Text("Book2/Title String");
        Clickable next = parts.Next.Get<Clickable>()!, back = parts.Back.Get<Clickable>()!, reader = parts.Reader.Get<Clickable>()!;
        var asking = new Rounds
        {
            Play = play, First = 0, Total = rounds, SetUp = dataset => Call(script, s => s.ParseJSON(dataset)),
            Next = round => Call(script, s => s.SetupTiles(round)),
        };
        WordPicture left = Cover(240), right = Cover(1040);
        SceneObject[] places = [.. new[] { 340, 640, 940 }.Select(x => Dragging.Target(190, 80).At(x, 436))];
        var tiles = Boards.Phrases(3, 186, 72, isRow: true, between: 60);
        tiles.Object.At(640, 574);
        var board = tiles.PutInto(places);
        var exercise = board.Ask(asking, mascot.Asks("What belongs to which story?"),
            "Drag each one to its story. What both have belongs in the middle.",
            es: "Arrastra cada uno a su cuento. Lo que tienen los dos va en el medio.", skill, "",
            Call(board, b => b.DealGroupsOf(dealt, groups, new[] { "0", "1", "2" })));
        exercise.BeforeShow(Call(board, b => b.NameGroup("0", first)), Call(board, b => b.NameGroup("1", "both")),
            Call(board, b => b.NameGroup("2", second)));
        exercise.AfterShow(Call(left, l => l.Show(first)), Call(right, r => r.Show(second)));

        exercise.In(Art.Of("two-lights", 490).At(640, 365), left, right);
        SceneObject[] sorting = [.. exercise.Things];
        State[] stories =
        [
            new("Take stories") { new Hide([.. sorting]), Call(script, s => s.PagesOfBoth(), pages),
                Call(script, s => s.NewWords(), words), Then("Open stories") },
            new("Open stories") { Call(book, b => b.Open(pages, words)), RestingBooks.TellsHow(), Then("Show page") },
            new("Show page")
            {
                Call(book, b => b.Show(page)), Call(script, s => s.IsOfWord(page), isWord), new If(isWord, "Word", "Story"),
                On("Word", "Read aloud"), On("Story", "Leave time"),
            },
            new("Leave time")
            {
                Controls.Tapped(next, "On"), Controls.Tapped(back, "Back", isOptional: true),
                Controls.Tapped(reader, "Aloud", isOptional: true),
                On("On", "Turn on"), On("Back", "Turn back"), On("Aloud", "Read aloud"),
            },
            new("Read aloud")
            {
                Call(book, b => b.Read()), Controls.Tapped(next, "On", waits: false),
                Controls.Tapped(back, "Back", isOptional: true, waits: false), On("On", "Turn on"), On("Back", "Turn back"),
                Then("Leave time"),
            },
            new("Turn on") { new Add(page, 1), new If(page, "<=", last, "More", "Done"), On("More", "Show page"),
                On("Done", "Close stories") },
            new("Turn back") { new Add(page, -1), new If(page, "<", 0, "First", "Other"), On("First", "Stay"), On("Other", "Show page") },
            new("Stay") { new Set(page, 0), Then("Leave time") },
            new("Close stories") { new Hide(reading, parts.Reading), new Show([.. sorting]), Then("Next") },
        ];
        var told = _pairs.Select(Record).ToList();
        var questions = Questionnaire.OfList(told).In(told.Count).With(told.SelectMany(Script.PagesOf));
        var activity = Stage.Activity("stage", script, play, questions,
            [.. Stage.Play(asking with { Introduction = stories }, mascot, exercise), reading, parts.Reading], skills: "Story details");
        foreach (var (i, pair) in _pairs.Index()) activity.Add(Pictures(pair.First, pair.Second, i + 1));
        return activity;

        static WordPicture Cover(float x)
        {
            var title = Texts.Fitting(26, 128, 120); // for a story without a picture
            title.Get<Label>()!.IsOn = false;
            var cover = new WordPicture { _picture = new Sprite { Size = Stage.Units(128, 128) }, _word = title.Get<Label>()!,
                _isSilent = true };
            var card = Paper.Card(144, 144, 22, new SceneObject("Picture") { cover._picture }, title).At(x, 300);
            card.Add(cover);
            return cover;
        }
    }

    static MyKindOfArt.MyKindOfArtDatasetData Record(((string, int[]) First, (string, int[]) Second, string[] Left, string[] Center,
        string[] Right) pair) => new()
    {
        Titles = [new() { TitleNumber = 1, Title = BookText.Of(pair.First.Item1).Title },
            new() { TitleNumber = 2, Title = BookText.Of(pair.Second.Item1).Title }],
        Stories = [Story(pair.First, 1), Story(pair.Second, 2)],
        Details = [.. Details(pair.Left, "Left"), .. Details(pair.Center, "Center"), .. Details(pair.Right, "Right")],
    };

    static IEnumerable<MyKindOfArt.MyKindOfArtDetail> Details(string[] texts, string region) =>
        texts.Select(text => new MyKindOfArt.MyKindOfArtDetail { Detail = text, Location = region });

    static MyKindOfArt.MyKindOfArtStory Story((string Book, int[] Pages) told, int number)
    {
        var text = BookText.Of(told.Book);
        return new()
        {
            StoryNumber = number,
            GlossaryWords = [.. Words(text).Select(word => new MyKindOfArt.MyKindOfArtGlossaryWord
            {
                Word = word.Word, WordText = word.Word, Definition = word.Definition, PartOfSpeech = KindOf(text, word),
            })],
            Pages = [.. told.Pages.Select(page => new MyKindOfArt.MyKindOfArtPage
            {
                Texts = [.. text.Pages[page - 1].Lines.Take(1)
                    .Select(_ => new MyKindOfArt.MyKindOfArtPageText { Text = string.Join(' ', text.Pages[page - 1].Lines) })],
            })],
        };
    }

    static IEnumerable<BookWord> Words(BookText text) => text.Glossary.Take(2);

    static string KindOf(BookText text, BookWord word) => Table.Of("glossary")
        .First(row => row["Book"] == text.Id && row["Word"] == word.Word)["Part of speech"].ToLowerInvariant();

    /// <summary>The pictures in the order in which they are read.</summary>
    static ContentBundle Pictures((string Book, int[] Pages) first, (string Book, int[] Pages) second, int dataset)
    {
        var pictures = new ContentBundle($"{dataset}");
        var number = 0;
        foreach (var (book, pages) in new[] { first, second })
        {
            var text = BookText.Of(book);
            pictures.AddPicture(text.Title, text.PictureOf(0), radius: 16, width: 128);
            var ofWords = Words(text).Select(word => text.Pages.Index() // the page that tells most about it
                .MaxBy(page => string.Join(' ', page.Item.Lines).WordOccurrenceCount(word.Word)).Index + 1);
            foreach (var page in ofWords.Prepend(0).Concat(pages))
                pictures.AddPicture($"page{number++}", text.PictureOf(page), radius: 20, width: 270);
        }
        return pictures;
    }
}
