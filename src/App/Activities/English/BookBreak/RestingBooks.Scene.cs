using System.Globalization;

namespace NV.Baker.English;

/// <summary>Open books in which a picture and a few lines lie side by side, and how children read them.</summary>
static class RestingBooks
{
    const float LineHeight = 50 / 32f;

    /// <summary>The parts that lie on the book.</summary>
    internal sealed record Parts(SceneObject Picture, SceneObject Text, SceneObject Number, SceneObject Back, SceneObject Reader,
        SceneObject Next, SceneObject Reading)
    {
        public SceneObject[] All => [Picture, Text, Number, Back, Reader, Next, Reading];
    }

    /// <param name="room">For the text, whose middle is at the given place.</param>
    internal static (RestingBook Book, Parts Parts) Lying(StateMachine play, Vector2 picture, float width, Vector2 text, Vector2 room,
        float size, Vector2 number, Vector2 back, Vector2 reader, Vector2 next, float buttons)
    {
        var passage = Texts.Passage("", size, room.X, isClickable: true);
        passage.Object.Add(new KeyboardWords());
        passage.Object.Add(new CuePointHighlighter());
        var words = passage.TextComponent;
        (words.BoxSize, words.Alignment, words.AutoSize, words.MinSize, words.MaxSize) =
            (Stage.Units(room.X, room.Y), TextAlignment.TopLeft, true, 1, words.Size);
        words.LineSpacing = LineHeight / FontFace.Reading.LineHeight;
        var parts = new Parts(new SceneObject("Picture") { new Sprite { Size = Stage.Units(width, width) } }.At(picture.X, picture.Y),
            passage.Object.At(text.X, text.Y), Texts.Of("", 28, Colors.SoftInk).At(number.X, number.Y),
            Button("page-back", "Previous page", back),
            Button("speaker", "Read aloud", reader), Button("page-next", "Next page", next), new("Reading"));
        parts.Next.Add(new CorrectAnswer { AdvanceActivity = true });
        var book = new RestingBook
        {
            _json = "questions", _gameplayFSM = play, _text = passage, _picture = parts.Picture.Get<Sprite>()!,
            _number = parts.Number.Get<Label>()!,
        };
        foreach (var part in (Component[])[book, new LongText()]) parts.Reading.Add(part);
        return (book, parts);

        SceneObject Button(string icon, string says, Vector2 place)
        {
            var button = Controls.RoundButton(icon, icon == "speaker" ? Colors.Blue : Colors.Grape, buttons)
                .Reads(says, look: icon == "page-next" ? Books.NextLook : "").At(place.X, place.Y);
            button.Clicks(whenPaused: false);
            return button;
        }
    }

    /// <summary>The child turns the pages, and lets them be read.</summary>
    /// <param name="prepare">What else has to be there.</param>
    internal static State[] Read(StateMachine play, RestingBook book, Parts parts, MachineAction prepare)
    {
        Var<int> dataset = play.Int("Dataset"), page = play.Int("Page"), last = play.Int("Last"), aloud = play.Int("AutoReadPage", -1),
            steps = play.Int("Steps");
        var isComplete = play.Bool("IsComplete");
        Clickable back = parts.Back.Get<Clickable>()!, next = parts.Next.Get<Clickable>()!, reader = parts.Reader.Get<Clickable>()!;
        return
        [
            new("Start") { new GetDataset { Dataset = dataset }, Call(book, b => b.Setup(dataset)), Then("Look for pages") },
            new("Look for pages") { new If(last, "<", 0, "None", "Some"), On("None", "No book"), On("Some", "Prepare") },
            new("No book") { new BeginSteps() },
            new("Prepare") { prepare, Then("Open") },
            new("Open")
            {
                new AnswersSetup(), new SetupProgress { Count = steps, UseBar = true }, new SetNavBarNextButtonDisplay(), TellsHow(),
                Then("Show"),
            },
            new("Show") { Call(book, b => b.Show(page)), Then("Corners") },
            new("Corners") { new If(page, ">", 0, "Back", "First"), On("Back", "Has back"), On("First", "Has no back") },
            new("Has back") { new Show(parts.Back), Then("Before last") },
            new("Has no back") { new Hide(parts.Back), Then("Before last") },
            new("Before last") { new If(page, "<", last, "Next", "Last"), On("Next", "Has next"), On("Last", "Has no next") },
            new("Has next") { new Show(parts.Next), new If(page, "==", aloud, "Aloud", "Quiet"), On("Aloud", "Listen"),
                On("Quiet", "Wait") },
            new("Has no next") { new Hide(parts.Next), new If(isComplete, "Known", "New"), On("Known", "Wait"),
                On("New", "Last page") },
            new("Last page")
            {
                Call(book, b => b.LetRead()), Controls.Tapped(back, "Back", isOptional: true, waits: false),
                Controls.Tapped(reader, "Read", isOptional: true, waits: false), On("Back", "Back"), On("Read", "Listen"), Then("End"),
            },
            new("End")
            {
                new Set(isComplete, true), new SetProgressIndex { Index = steps }, States.Complete(isTest: true), Then("Wait"),
            },
            new("Wait")
            {
                Controls.Tapped(next, "Next"), Controls.Tapped(back, "Back", isOptional: true),
                Controls.Tapped(reader, "Read", isOptional: true),
                On("Next", "Next"), On("Back", "Back"), On("Read", "Listen"),
            },
            new("Listen")
            {
                Call(book, b => b.Read()), Controls.Tapped(next, "Next", waits: false),
                Controls.Tapped(back, "Back", isOptional: true, waits: false), On("Next", "Next"), On("Back", "Back"), Then("Heard"),
            },
            new("Heard") { new If(page, "<", last, "Wait"), new If(isComplete, "Wait"), On("Wait", "Wait"), Then("End") },
            new("Next") { new Add(page, 1), new SetProgressIndex { Index = page }, Then("Show") },
            new("Back") { new Add(page, -1), Then("Show") },
        ];
    }

    /// <summary>The instruction that says how the book is read; nobody has to hear it out.</summary>
    internal static SayInstruction TellsHow()
    {
        var tell = Voice.Introduce("Tap the purple arrow to turn the page. Tap the speaker to listen.",
            es: "Toca la flecha morada para pasar la página. Toca el altavoz para escuchar.");
        tell.WaitForCompletion = false;
        return tell;
    }

    /// <summary>A dataset for each book, whose title is the first page.</summary>
    internal static Questionnaire Pages(IEnumerable<BookText> books, bool hasWords, string? aloud = null) =>
        Questionnaire.Of(books.Select(text => new RestingBook.BookData
        {
            Pages = [text.Title, .. text.Pages.Select(page => page.Text)], AutoReadPage = aloud,
            BoldWords = hasWords ? [.. text.Glossary.Select(entry => entry.Word)] : [],
        }), each: 1);

    internal static ContentBundle Pictures(BookText text, int dataset, float width)
    {
        var content = new ContentBundle(dataset.ToString(CultureInfo.InvariantCulture));
        for (var page = 0; page <= text.Pages.Length; page++)
            content.AddPicture($"page{page}", text.PictureOf(page), radius: 20, width: width);
        return content;
    }
}
