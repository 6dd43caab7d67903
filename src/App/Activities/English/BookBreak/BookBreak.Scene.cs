using System.Text.Json.Nodes;
using NV.Activities.BookBreak;

namespace NV.Baker.English;

static class BookBreakScene
{
    /// <summary>The child rests with a book: nobody asks anything. Bold words tell what they mean.</summary>
    [Recipe("K-2", Trains.Books)]
    static Activity BookBreak()
    {
        StateMachine play = new("Gameplay"), card = new("Glossary");
        var (glossary, close) = ReadingBooks.GlossaryCard();
        var script = new BookBreak { _glossaryFSM = card };
        var (book, parts) = RestingBooks.Lying(play, new(500, 265), 246, new(780, 300), new(234, 300), 32, new(781, 496),
            back: new(417, 496), reader: new(699, 496), next: new(863, 496), 72);
        (book._glossaryFSM, book._asleep, book._awake) = (card, Art.Of("cat-asleep", 143).At(1025, 528), Art.Of("cat-awake", 143)
            .At(1025, 528));
        book._bulbs = [.. Enumerable.Range(1, 12).Select(i => Art.Of($"fairy-lights-on#bulb{i}", 120).At(640, 54))];
        play.States = RestingBooks.Read(play, book, parts, Call(script, s => s.LoadGlossary()));
        LookUp(card, script, book, glossary, close);

        var books = DecodableBooksScene.EnglishBooks.Select(entry => BookText.Of(entry.Text)).ToList();
        var questions = RestingBooks.Pages(books, hasWords: true).For([.. books.Select(text => text.Grades)]);
        var activity = new Activity("BookBreak", string.Join(',', questions.Datasets))
        {
            Art.Background("reading-corner"), script, play, Art.Of("fairy-lights", 120).At(640, 54), book._bulbs,
            Art.Of("passage-book-coral", 490).At(640, 356),
            Art.Of("cocoa", 122).At(308, 547), book._asleep, book._awake, parts.All, glossary.Object,
            new SceneObject("Looking up") { card },
        };
        activity.Questions = questions;
        activity.Add(books.SelectMany((text, i) => Content(text, i + 1)));
        return activity;
    }

    /// <summary>Opens the card of a word that was tapped, and reads it.</summary>
    static void LookUp(StateMachine machine, BookBreak script, RestingBook book, NV.Books.GlossaryCard card, Clickable close)
    {
        Var<string> clicked = machine.Text("Clicked"), word = machine.Text("Data/Word"), voice = machine.Text("Data/WordAudioName"),
            kind = machine.Text("Data/PartOfSpeech"), meaning = machine.Text("Data/Definition"),
            said = machine.Text("Data/DefinitionAudioName"), image = machine.Text("Data/ImageName"),
            translation = machine.Text("Data/WordTranslationAudioName"), kindVoice = machine.Text("Data/PartOfSpeechAudio");
        Var<int> occurrence = machine.Int("Occurrence"), page = machine.Int("Page");
        var isKnown = machine.Bool("IsKnown");
        var picture = machine.Declare<Picture?>("Picture");
        machine.States =
        [
            new("Wait"),
            new("Look up")
            {
                Call(script, s => s.SetGlossaryWordDefinition(clicked, occurrence, page), isKnown), new If(isKnown, "Known", "Unknown"),
                On("Known", "Known"), On("Unknown", "Close"), // a card may lie open
            },
            new("Known")
            {
                Call(script, s => s.LogClickedWord(clicked, occurrence, page)),
                new LoadSpriteFromAssetBundle { SpriteName = image, ResultSprite = picture },
                Then("Open"),
            },
            new("Open") { Call(book, b => b.PutAside()), Call(card, c => c.Show(word, kind, picture)), Then("Say") },
            new("Say") { Closes(), Call(card, c => c.SayWord(voice)), On("Close", "Close"), Then("Translate") },
            new("Translate") { Closes(), Call(card, c => c.Translate(translation)), On("Close", "Close"), Then("Say kind") },
            new("Say kind") { Closes(), Call(card, c => c.SayKind(kindVoice)), On("Close", "Close"), Then("Explain") },
            new("Explain") { Closes(), Call(card, c => c.Read(meaning, said)), On("Close", "Close"), Then("Lie open") },
            new("Lie open") { new WaitForInput { ClickableObject = close, EventToCall = "Close" }, On("Close", "Close") },
            new("Close") { Call(card, c => c.Hide()), Call(book, b => b.TakeUp()), Then("Wait") },
        ];
        machine.Always = [On("Look up", "Look up"), On("Turn", "Close")];

        MachineAction Closes() => new WaitForInput { ClickableObject = close, EventToCall = "Close", Wait = false };
    }

    static ContentBundle[] Content(BookText text, int dataset)
    {
        var (content, spanish) = (RestingBooks.Pictures(text, dataset, 246), new ContentBundle($"spanish_{dataset}"));
        var kinds = Table.Of("glossary").Where(row => row["Book"] == text.Id)
            .ToDictionary(row => row["Word"], row => row["Part of speech"]);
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
            spanish.AddVoice($"glossaryword{i + 1}_translation", entry.Spanish!, SpokenLanguage.Spanish);
        }
        foreach (var kind in kinds.Values.Distinct()) content.AddVoice("gloss_" + kind, kind.ToLowerInvariant(), SpokenLanguage.English);
        return [content, spanish];

        int PageOf(BookWord entry) => Array.FindIndex(text.Pages, page => string.Join(' ', page.Lines)
            .WordOccurrenceCount(entry.Word) > 0) + 1;
    }
}
