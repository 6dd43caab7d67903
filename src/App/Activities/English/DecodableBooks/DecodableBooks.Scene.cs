using NV.Activities.DecodableBooks;
using NV.Recording;
using Mode = NV.Activities.DecodableBooks.DecodableBook.BookMode;

namespace NV.Baker.English;

static class DecodableBooksScene
{
    const string Read = "Read the book by yourself.", ReadEs = "Ahora lee tú el libro.",
        BoldWords = "Tap a bold word to learn what it means.", BoldWordsEs = "Toca una palabra en negrita para saber qué significa.";

    /// <summary>
    /// The books of both languages: those below 1000 can be read with the letters of their order, the others have a glossary.
    /// </summary>
    static readonly (string Text, int Dataset)[] _books =
    [
        .. Enumerable.Range(1, 8).Select(number => ($"en-book-{number:00}", number)),
        ("en-book-13", 1001), .. Enumerable.Range(9, 4).Select(number => ($"en-book-{number:00}", 993 + number)),
        .. Enumerable.Range(1, 5).Select(number => ($"es-book-{number:00}", 100 + number)),
        .. Enumerable.Range(6, 3).Select(number => ($"es-book-{number:00}", 1095 + number)),
    ];

    public static IEnumerable<(string Text, int Dataset)> EnglishBooks =>
        _books.Where(book => BookText.Of(book.Text).Language == SpokenLanguage.English);

    /// <summary>
    /// A book that the child reads by itself, listens to, searches for words, or reads aloud into a recording. So it gets to know the same
    /// words four times.
    /// </summary>
    [Recipe("K-2", Trains.Books)]
    static Activity DecodableBooks()
    {
        StateMachine play = new("Book"), card = new("Glossary");
        var (canvas, book) = Books.BookWithTools(play, card);
        var reader = book._readButton!;
        SceneObject cover = Books.Host(236, 250, 216), hunt = Books.Host(236, 98, 708);
        SceneObject dot = Controls.Halo(book._recordButton.Object), square = Controls.Halo(book._stopButton.Object);
        hunt.IsActive = dot.IsActive = square.IsActive = false;
        var sound = new RecordingSteps();

        var named = play.Declare<AudioClip?>("Booster_Prompt"); // the word that is being looked for
        play.Text("Data/Target");
        play.Declare<string[]>("Data/Distractors", []);
        var mode = play.Declare<Mode>("Mode");
        Var<int> start = play.Int("StartPage"), steps = play.Int("Steps"), attempts = play.Int("Attempts"), number = play.Int("Number"),
            page = play.Int("Page"), step = play.Int("Step"),
            earned = play.Int("Earned"); // a coin for each page to which the child has turned
        Var<bool> isLast = play.Bool("IsLast"), isDone = play.Bool("IsDone"), isComplete = play.Bool("IsComplete"),
        isDecodable = play.Bool("IsDecodable"), isHeard = play.Bool("IsHeard"),
            isRead = play.Bool("IsRead"),
            hasBold = play.Bool("HasBoldWords"), isTold = play.Bool("IsToldOfBoldWords");
        Var<string> skill = play.Text("FindWord_word"), recording = play.Text("RecordingName"), title = play.Text("Title");
        var clip = play.Declare<AudioClip?>("Recording");

        play.States =
        [
            new("Load") { new Hide(reader.Object), Call(book, b => b.Setup()), Then("Look") },
            new("Look")
            {
                Call(book, b => b.Mode, mode), new If(mode, "==", Mode.None, "None"), On("None", "Embedded"), Then("Set up"),
            },
            new("Set up")
            {
                new AnswersSetup(), Call(book, b => b.NumberOfSteps, steps),
                Call(book, b => b.Decodable, isDecodable), Call(book, b => b.GetBookName(), title),
                new SetupProgress { Count = steps }, new SetNavBarNextButtonDisplay(),
                new If(mode, "==", Mode.FindWord, "Hunt"), On("Hunt", "Begin hunt"), Then("Welcome"),
            },
            new("Embedded") { new Hide(cover) }, // whoever shows the book here turns its pages

            // Reading, listening and recording
            new("Welcome") { Call(book, b => b.ReadPage()), Then("Explain") },
            new("Explain") // after the title: the last thing that was said is what can be heard again
            {
                new If(mode, "==", Mode.Listen, "Listen"), new If(mode, "==", Mode.Record, "Record"), On("Listen", "Tell to listen"),
                On("Record", "Tell to record"), Then("Tell to read"),
            },
            new("Tell to read") { Voice.Introduce(Read, es: ReadEs), Then("Begin") },
            new("Tell to listen") { Voice.Introduce("Listen to the story.", es: "Escucha el cuento."), Then("Begin") },
            new("Tell to record")
            {
                new SayInstruction // of which the bubble shows what fits beside the book
                {
                    English = Voice.Say("Read each page aloud. Tap the dot before you begin, and the square when you have finished."),
                    Spanish = Voice.Di("Lee cada página en voz alta. Toca el círculo antes de empezar y el cuadrado cuando termines."),
                    IsIntroduction = true, EnglishText = "Read each page aloud.", SpanishText = "Lee cada página en voz alta.",
                }, Then("Begin"),
            },
            new("Begin") { new If(start, ">", 0, "Later"), On("Later", "Go to start"), Then("Invite") },
            new("Invite") // who can't read yet, or waits for the story, is told how it goes on
            {
                Call(book, b => b.BlinkPageTurnIndicators(true, false)), new If(mode, "==", Mode.Record, "Shown"),
                new If(mode, "==", Mode.Listen, "Tell"), new If(isDecodable, "Tell"), On("Tell", "Tell of arrow"),
                On("Shown", "Show arrows"), Then("Help on page"),
            },
            new("Tell of arrow")
            {
                Turns(waits: false), States.TellsToTurn(play), On("Next", "Next"), On("Back", "Back"), Then("Show arrows"),
            },
            new("Go to start")
            {
                new Hide(cover), new SetProgress { Value = ProgressState.Correct }, new Set(earned, 1),
                Call(book, b => b.TurnToPage(start, false)), new Delay(1.1f), Then("Page"),
            },

            new("Page")
            {
                new Set(isRead, false),
                new If(mode, "==", Mode.Listen, "Listen"), new If(mode, "==", Mode.Record, "Record"), On("Listen", "Listen"),
                On("Record", "Record page"), Then("Help on page"),
            },
            new("Help on page") // bold words are spoken of where there are some
            {
                Call(book, b => b.HasBoldWords, hasBold), new If(hasBold, "==", false, "Plain"), new If(isTold, "Told"),
                On("Plain", "Help to read"), On("Told", "Help with words"), Then("Tell of bold words"),
            },
            new("Tell of bold words")
            {
                new Set(isTold, true), Turns(waits: false),
                new SayInstruction
                {
                    English = Voice.Say(BoldWords), EnglishText = BoldWords, Spanish = Voice.Di(BoldWordsEs),
                    SpanishText = "Toca una palabra en negrita.", IsIntroduction = true,
                },
                On("Next", "Next"), On("Back", "Back"), Then("Show arrows"),
            },
            new("Help with words") { Helps(BoldWords, BoldWordsEs), Then("Show arrows") },
            new("Help to read") { Helps(Read, ReadEs), Then("Show arrows") },
            new("Listen")
            {
                new Show(reader.Object), Turns(waits: false), Call(book, b => b.ReadPage()), On("Next", "Next"), On("Back", "Back"),
                Then("Heard"),
            },
            new("Heard") { new Set(isRead, true), Then("Show arrows") },
            new("Show arrows")
            {
                Call(book, b => b.NextTurnIndicator(true)), Call(book, b => b.PreviousTurnIndicator(true)),
                Call(book, b => b.IsLastPage, isLast),
                new If(isLast, "Last"), On("Last", "Last page"), Then("Wait"),
            },
            new("Wait")
            {
                Turns(), Controls.Tapped(reader, "Read", isOptional: true), On("Next", "Next"), On("Back", "Back"), On("Read", "Listen"),
            },
            new("Next")
            {
                Call(book, b => b.StopBlinking()), Call(book, b => b.InterruptReadPage()), Call(book, b => b.CurrentStep, step),
                new If(step, "<", earned, "Turn"),
                On("Turn", "Turn on"), Then("Earn"),
            },
            new("Earn")
            {
                new SetProgressIndex { Index = step }, new SetProgress { Value = ProgressState.Correct, AdvanceToNext = false },
                new Set(earned, step), new Add(earned, 1), Then("Turn on"),
            },
            new("Turn on") { new Hide(cover), Call(book, b => b.TurnNextPage()), Then("Page") },
            new("Back") { Call(book, b => b.InterruptReadPage()), Call(book, b => b.TurnBackPage()), Then("Turned back") },
            new("Turned back")
            {
                Call(book, b => b.CurrentPageNumber, page), new If(page, "==", 0, "Cover"), On("Cover", "At the cover"), Then("Page"),
            },
            new("At the cover")
            {
                new Show(cover), new Hide(reader.Object), Call(book, b => b.DisableRecordingPanel()), Call(sound, s => s.StopPlaying()),
                new If(mode, "==", Mode.Read, "Help"), On("Help", "Help on page"),
                Then("Show arrows"),
            },
            new("Last page")
            {
                new If(isComplete, "Again"), new If(isRead, "Read"), On("Again", "Seen again"), On("Read", "Has been read"),
                Then("Read last page"),
            },
            new("Read last page")
            {
                Call(book, b => b.LetRead()), Controls.Tapped(book.PreviousPageCurl, "Back", isOptional: true, waits: false),
                Controls.Tapped(reader, "Read", isOptional: true, waits: false), On("Back", "Back"), On("Read", "Listen"),
                Then("Has been read"),
            },
            new("Has been read") { Call(book, b => b.WaitForCard()), Then("End") },
            new("Seen again") { States.StillGoesOn(), Then("Wait") },
            new("End") { new Set(isComplete, true), new UploadRecordings(), States.Complete(),
                Then("Wait") },

            // The child's own voice
            new("Record page")
            {
                Call(sound, s => s.StopPlaying()), // the recording of the page before
                Call(book, b => b.CurrentPageNumber, page), new Format(recording, "{0}|{1}", title, page),
                Offer(),
                Call(book, b => b.CompletedCurrentPage, isDone), new If(isDone, "Done"), On("Done", "Recorded"), Then("Ask to record"),
            },
            new("Ask to record")
            {
                new Show(dot), Controls.Tapped(book._recordButton, "Record"), Controls.Tapped(book._replayButton, "Read", isOptional: true),
                On("Record", "Start"),
                On("Read", "Read to"),
            },
            new("Read to") { Call(book, b => b.ReadPage()), Controls.Tapped(book._recordButton, "Record", waits: false),
                On("Record", "Start"),
                Then("Ask to record") },
            new("Start")
            {
                new Hide(dot), Call(book, b => b.InterruptReadPage()), Call(book, b => b.DisableRecordingPanel()),
                Call(book, b => b.NextTurnIndicator(false)), Call(book, b => b.PreviousTurnIndicator(false)),
                new StartRecording { RecordingName = recording, TurnOnRecordOverlay = true }, Then("Speak"),
            },
            new("Speak")
            {
                new Show(square), Call(book, b => b.SetPanelRecording()), Controls.Tapped(book._stopButton, "Stop", waits: false),
                new Delay(120),
                On("Stop", "Stop"), On("Resumed After Pause", "Interrupted"), Then("Stop"),
            },
            new("Interrupted") // nothing is left of it
            {
                new Hide(square), new SetRecordingOverlayEnabled { Enable = false }, Then("Record page"),
            },
            new("Stop") { new Hide(square), new StopRecording { SaveTo = clip }, Then("Recorded") },
            new("Recorded")
            {
                Offer(),
                Call(book, b => b.NextTurnIndicator(true)), Call(book, b => b.PreviousTurnIndicator(true)),
                Call(book, b => b.IsLastPage, isLast),
                new If(isLast, "Last"), On("Last", "Last recording"), Then("Choose"),
            },
            new("Last recording")
            {
                Call(book, b => b.WaitForCard()), new If(isComplete, "Again"), On("Again", "Heard again"), Then("End of recording"),
            },
            new("Heard again") { States.StillGoesOn(), Then("Choose") },
            new("End of recording")
            {
                new Set(isComplete, true), new UploadRecordings(), States.Complete(), Then("Choose"),
            },
            new("Choose")
            {
                Turns(), Controls.Tapped(book._recordButton, "Record", isOptional: true),
                Controls.Tapped(book._playButton, "Play", isOptional: true),
                Controls.Tapped(book._replayButton, "Read", isOptional: true), On("Next", "Next"), On("Back", "Back"),
                On("Record", "Start"),
                On("Play", "Play"), On("Read", "Read again"),
            },
            new("Play") { Call(book, b => b.InterruptReadPage()), new GetRecordingByName { RecordingName = recording, SaveTo = clip },
                Then("Hear") },
            new("Hear") { Call(sound, s => s.Play(clip)), Then("Choose") },
            new("Read again")
            {
                Turns(waits: false), Call(book, b => b.ReadPage()), On("Next", "Next"), On("Back", "Back"), Then("Choose"),
            },

            // The word hunt
            new("Begin hunt")
            {
                new Hide(cover), new Show(hunt), new SetTimeoutInterval(), Then("Following"), // who hunts hears the word again soon
            },
            new("Following") { Call(book, b => b.IsLastPage, isLast), new If(isLast, "End"), On("End", "All found"), Then("Next word") },
            new("Next word") { new Set(attempts, 0), new Add(number, 1), Call(book, b => b.TurnNextPage()), Then("Ask") },
            new("Ask")
            {
                new EnterQuestion { QuestionNumber = number },
                new If(isDecodable, "By ear", "By meaning"), On("By ear", "By ear"), On("By meaning", "By meaning"),
            },
            Prompt("By ear", "Find the word you hear.", "Busca la palabra que oyes."),
            Prompt("By meaning", "Find the word with this meaning.", "Busca la palabra con este significado."),
            new("Find") { Call(book, b => b.ListenForWord()), On("Correct", "Found"), On("False", "Missed") },
            new("Missed")
            {
                Voice.Outcome(false), new Add(attempts, 1), Score(false), new If(attempts, ">", 1, "Tell"), On("Tell", "Tell"),
                Then("Help"),
            },
            new("Help")
            {
                Call(book, b => b.OpenGlossaryForTargetWord()), On("CloseGlossary", "Find"), On("Correct", "Found"),
            },
            new("Tell") { Call(book, b => b.BlinkCorrectWord()), Name(), Then("Find") },
            new("Found")
            {
                Voice.Outcome(true), Name(), new SetProgressByNumber { Value = attempts }, new Add(attempts, 1), Score(true),
                new Delay(1.4f), Then("Following"),
            },
            new("All found") { States.Complete() },
        ];
        var activity = new Activity("DecodableBooks", string.Join(',', _books.Select(entry => entry.Dataset)),
            data: "Mode=read|listentostory|findword|record", templates: Books.PageTemplates())
        {
            Art.Background("classroom"), cover, hunt, canvas, sound, PageBook.Common(),
        };
        var hunted = _books.ToDictionary(entry => entry.Dataset, entry => PageBook.AddTo(activity, entry.Text, entry.Dataset));
        (activity.SkillsIn, activity.SkillsWith) = (dataset => hunted[dataset], "findword");
        activity.GradesOf = dataset => SchoolGrades.Parse(BookText.Of(_books.First(entry => entry.Dataset == dataset).Text).Grades);
        activity.Spanish = [.. _books.Where(entry => entry.Text.StartsWith("es", StringComparison.Ordinal)).Select(entry => entry.Dataset)];
        return activity.HelpsIn(SpokenLanguage.Spanish, ("dbs_5_word", "Busca la palabra"), ("find-the-word", "Busca la palabra:"),
                ("dbs_113", "Toca una de las palabras en negrita."), ("look-at-the-picture", "Mira el dibujo."),
                (DecodableBook.MeaningTask, "Busca la palabra que quiere decir esto:"))
            .HelpsIn(SpokenLanguage.English, ("dbs_5_word", "Find the word"), ("find-the-word", "Find the word:"),
                ("dbs_113", "Tap one of the bold words."), ("look-at-the-picture", "Look at the picture."),
                (DecodableBook.MeaningTask, "Find the word that means this:"));

        // Where the child couldn't be heard, it goes on all the same, but nothing pretends to be its voice.
        MachineAction[] Offer() =>
        [
            Call(book, b => b.SetPanelNotRecording(recording)), new GetRecordingByName { RecordingName = recording, SaveTo = clip },
            Call(sound, s => s.HasSound(clip), isHeard), new EnableClickable { Gameobject = book._playButton.Object, SetEnabled = isHeard },
        ];

        State Prompt(string name, string text, string es) => new(name)
        {
            new SayInstruction { EnglishText = text, SpanishText = es, Optional = true }, Call(book, b => b.FindWordInstruction1()),
            On("Correct", "Found"), On("False", "Missed"), Then("Find"),
        };

        MachineAction[] Turns(bool waits = true) =>
            [States.TurnsPage(play, book.NextPageCurl), Controls.Tapped(book.NextPageCurl, "Next", waits: waits),
                Controls.Tapped(book.PreviousPageCurl, "Back", isOptional: true, waits)];

        static SayInstruction Helps(string text, string es) => new()
        {
            English = Voice.Say(text), Spanish = Voice.Di(es), OnlyWords = true,
        };

        MachineAction Name() =>
            new PlayAudioClipInChannel { AudioClip = named, Channel = AudioChannel.SingleSound, Optional = true,
                WaitForCompletion = false };

        MachineAction[] Score(bool isRight) =>
        [
            new ScoringAttempt { SkillName = skill, IsCorrect = isRight },
            new AnswersSave { IdString = skill, IsCorrect = isRight, QuestionNumber = number, ResponseNumber = isRight ? 0 : 1,
                AttemptNumber = attempts },
        ];
    }
}
