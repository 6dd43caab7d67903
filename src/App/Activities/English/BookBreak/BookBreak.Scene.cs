using System.Globalization;
using System.Text.Json.Nodes;
using NV.Activities.BookBreak;

namespace NV.Baker.English;

static class BookBreakScene
{
    const float Size = 32, LineHeight = 50, TextWidth = 234;

    /// <summary>The child rests with a book: nobody asks anything. Bold words tell what they mean.</summary>
    [Recipe("K-2", Trains.Books)]
    static Activity BookBreak()
    {
        StateMachine play = new("Gameplay"), card = new("Glossary");
        var (glossary, close) = ReadingBooks.GlossaryCard();
        var text = Stage.Passage("", Size, TextWidth, isClickable: true);
        text.Object.Add(new KeyboardWords());
        text.Object.Add(new CuePointHighlighter());
        var words = text.TextComponent;
        (words.BoxSize, words.Alignment, words.AutoSize, words.MinSize, words.MaxSize) =
            (Stage.Units(TextWidth, 300), TextAlignment.TopLeft, true, 1, words.Size);
        words.LineSpacing = LineHeight / Size / FontFace.Reading.LineHeight;
        text.Object.At(780, 300);
        var picture = new SceneObject("Picture") { new Sprite { Size = Stage.Units(246, 246) } }.At(500, 265);
        var number = Stage.Text("", 28, Stage.SoftInk).At(781, 496);
        SceneObject back = Corner("page-back", "Previous page", 417), next = Corner("page-next", "Next page", 863),
            reader = Stage.RoundButton("speaker", Stage.Blue).Reads("Read aloud").At(699, 496);
        reader.Clicks();
        next.Add(new CorrectAnswer { AdvanceActivity = true });

        var script = new BookBreak { _glossaryFSM = card };
        var book = new RestingBook
        {
            _json = "questions", _gameplayFSM = play, _glossaryFSM = card, _text = text, _picture = picture.Get<Sprite>()!,
            _number = number.Get<Label>()!, _asleep = Stage.Art("cat-asleep", 143).At(1025, 528), _awake = Stage.Art("cat-awake", 143).At(1025, 528),
            _bulbs = [.. Enumerable.Range(1, 12).Select(i => Stage.Art($"fairy-lights-on#bulb{i}", 120).At(640, 54))],
        };
        Var<int> dataset = play.Int("Dataset"), page = play.Int("Page"), last = play.Int("Last");
        var isComplete = play.Bool("IsComplete");
        play.States =
        [
            new("Start") { new GetDataset { Dataset = dataset }, Call(book, b => b.Setup(dataset, script)), Then("Open") },
            new("Open")
            {
                new AnswersSetup(), new SetupProgress { Count = last, UseBar = true }, new SetNavBarNextButtonDisplay(), new Hide(back), Then("Show"),
            },
            new("Show") { Call(book, b => b.Show(page)), Then("Corners") },
            new("Corners") { new If(page, ">", 0, "Back", "First"), On("Back", "Has back"), On("First", "Has no back") },
            new("Has back") { new Show(back), Then("Before last") },
            new("Has no back") { new Hide(back), Then("Before last") },
            new("Before last") { new If(page, "<", last, "Next", "Last"), On("Next", "Has next"), On("Last", "Has no next") },
            new("Has next") { new Show(next), Then("Wait") },
            new("Has no next") { new Hide(next), new If(isComplete, "Known", "New"), On("Known", "Wait"), On("New", "End") },
            new("End") { new Set(isComplete, true), Stage.Complete(isTest: true), Then("Wait") },
            new("Wait")
            {
                Stage.Tapped(next.Get<Clickable>()!, "Next"), Stage.Tapped(back.Get<Clickable>()!, "Back", isOptional: true),
                Stage.Tapped(reader.Get<Clickable>()!, "Read", isOptional: true), On("Next", "Next"), On("Back", "Back"), On("Read", "Listen"),
            },
            new("Listen")
            {
                Call(book, b => b.Read()), Stage.Tapped(next.Get<Clickable>()!, "Next", waits: false),
                Stage.Tapped(back.Get<Clickable>()!, "Back", isOptional: true, waits: false), On("Next", "Next"), On("Back", "Back"), Then("Wait"),
            },
            new("Next") { new Add(page, 1), new SetProgressIndex { Index = page }, Then("Show") },
            new("Back") { new Add(page, -1), Then("Show") },
        ];
        LookUp(card, script, glossary, close);

        var books = DecodableBooksScene.EnglishBooks.Select(entry => BookText.Of(entry.Text)).ToList();
        var questions = Questionnaire.OfRecords(books.Select(text => new RestingBook.BookData
        {
            Pages = [text.Title, .. text.Pages.Select(page => string.Join(' ', page.Lines))], BoldWords = [.. text.Glossary.Select(entry => entry.Word)],
        }));
        var activity = new Activity("BookBreak", string.Join(',', questions.Datasets))
        {
            Stage.Background("reading-corner"), script, Stage.Art("fairy-lights", 120).At(640, 54), book._bulbs, Stage.Art("passage-book-coral", 490).At(640, 356),
            Stage.Art("cocoa", 122).At(308, 547), book._asleep, book._awake, picture, text.Object, number, back, next, reader, glossary.Object,
            new SceneObject("Reading") { play, book, new LongText() }, new SceneObject("Looking up") { card },
        };
        activity.Questions = questions;
        activity.Add(books.Select((text, i) => Content(text, i + 1)));
        return activity;
    }

    /// <summary>Opens the card of a word that was tapped, and reads it.</summary>
    static void LookUp(StateMachine machine, BookBreak script, NV.Books.GlossaryCard card, Clickable close)
    {
        Var<string> clicked = machine.Text("Clicked"), word = machine.Text("Data/Word"), voice = machine.Text("Data/WordAudioName"),
            kind = machine.Text("Data/PartOfSpeech"), meaning = machine.Text("Data/Definition"), said = machine.Text("Data/DefinitionAudioName"),
            image = machine.Text("Data/ImageName");
        foreach (var name in (string[])["WordTranslationAudioName", "PartOfSpeechAudio"]) machine.Text("Data/" + name);
        Var<int> occurrence = machine.Int("Occurrence"), page = machine.Int("Page");
        var isKnown = machine.Bool("IsKnown");
        var picture = machine.Declare<Picture?>("Picture");
        machine.States =
        [
            new("Wait"),
            new("Look up")
            {
                Call(script, s => s.SetGlossaryWordDefinition(clicked, occurrence, page), isKnown), new If(isKnown, "Known", "Unknown"),
                On("Known", "Known"), On("Unknown", "Wait"),
            },
            new("Known")
            {
                Call(script, s => s.LogClickedWord(clicked, occurrence, page)), new LoadSpriteFromAssetBundle { SpriteName = image, ResultSprite = picture },
                Then("Open"),
            },
            new("Open") { Call(card, c => c.Show(word, kind, picture)), Then("Say") },
            new("Say") { Closes(), Call(card, c => c.SayWord(voice)), On("Close", "Close"), Then("Explain") },
            new("Explain") { Closes(), Call(card, c => c.Read(meaning, said)), On("Close", "Close"), Then("Lie open") },
            new("Lie open") { new WaitForInput { ClickableObject = close, EventToCall = "Close" }, On("Close", "Close") },
            new("Close") { Call(card, c => c.Hide()), Then("Wait") },
        ];
        machine.Always = [On("Look up", "Look up")];

        MachineAction Closes() => new WaitForInput { ClickableObject = close, EventToCall = "Close", Wait = false };
    }

    static ContentBundle Content(BookText text, int dataset)
    {
        var content = new ContentBundle(dataset.ToString(CultureInfo.InvariantCulture));
        for (var page = 0; page <= text.Pages.Length; page++) content.AddPicture($"page{page}", text.PictureOf(page), radius: 20, width: 246);
        var kinds = Table.Of("glossary").Where(row => row["Book"] == text.Id).ToDictionary(row => row["Word"], row => row["Part of speech"]);
        content.AddText("glossary", new JsonArray([.. text.Glossary.Select((entry, i) => new JsonObject
        {
            [entry.Word] = new JsonObject
            {
                ["word"] = entry.Word, ["wordAudio"] = $"glossaryword{i + 1}", ["pos"] = kinds.GetValueOrDefault(entry.Word, ""),
                ["definition"] = entry.Definition, ["definitionAudio"] = $"glossarydef{i + 1}", ["image"] = $"page{PageOf(entry)}",
            },
        })]).ToJsonString());
        foreach (var (i, entry) in text.Glossary.Index())
        {
            content.AddVoice($"glossaryword{i + 1}", entry.Word, SpokenLanguage.English);
            content.AddVoice($"glossarydef{i + 1}", entry.Definition, SpokenLanguage.English);
        }
        return content;

        int PageOf(BookWord entry) => Array.FindIndex(text.Pages, page => string.Join(' ', page.Lines).WordOccurrenceCount(entry.Word) > 0) + 1;
    }

    static SceneObject Corner(string icon, string says, float x)
    {
        var corner = Stage.RoundButton(icon, Stage.Grape).Reads(says).At(x, 496);
        corner.Clicks();
        return corner;
    }
}
