using NV.Activities.ApplicationStation;
using NV.Effects;
using static NV.Activities.ApplicationStation.ApplicationStation;

namespace NV.Baker.English;

static class ApplicationStationScene
{
    const int AllTime = 0, Warning = 1; // countdowns

    /// <summary>
    /// The student reads a text, answers a question about it in writing and checks the answer: it learns to write about what it has read.
    /// </summary>
    [Recipe("3-5", Trains.Texts, after: "FindingDetails")]
    static Activity ApplicationStation()
    {
        StateMachine play = new("Gameplay"), checklist = new("Checklist");
        SceneObject heading = Texts.Heading(""), text = Texts.Paragraph(""), response = Writing.TextSheet(424, 186);
        response.Rectangle!.Pivot = new(0.5f, 1);
        heading.Add(new SmartText());
        var prompt = Texts.Fitting(30, 266, 84);
        prompt.Get<Label>()!.Alignment = TextAlignment.Left;
        prompt.Add(new SmartText());
        string[] items = ["I answered the question.", "I used the text.", "I read it again."];
        SceneObject[] boxes = [.. items.Select((item, i) => Writing.CheckBox(item, 424).Beside(0, (i - 1) * 68))];
        var toggles = boxes.Select(box => box.Get<Toggle>()!).ToList();
        foreach (var toggle in toggles) toggle._isInteractable = false;
        var script = new ApplicationStation
        {
            Json = "questions", BookJson = "book", _gameplayFSM = play, _checklistFSM = checklist, _title = heading.Get<SmartText>()!,
            _bookText = text.Get<SmartText>()!, _promptText = prompt.Get<SmartText>()!, _checklistToggles = toggles,
            _thinkAboutAudios = [Voice.Say("Read and think about this story"), Voice.Say("Read and think about this article")],
            _reviewAudios = [Voice.Say("Look again at your answer and at the story"),
                Voice.Say("Look again at your answer and at the article")],
        };
        var guide = Cast.Guide();
        var sheet = Stage.Group("Sheet", Paper.Card(460, 322, 36, prompt.Beside(24, -104), response.Beside(0, -47)).At(890, 193),
            guide.Object.At(716, 92));
        var desk = Writing.Desk(response, new(398, 28), new(470, 172));
        (desk._checklist, desk._hasEnd, desk._aboutTicking) = (toggles, true, Voice.Say("Read the list, and tick all boxes."));
        (desk._shortest, desk._aboutLength) = (MIN_RESPONSE_LENGTH, Voice.Say("Write a little more."));
        sheet.Add(desk);

        // the text, or the book that lies there
        var open = Controls.Button("Open the book", 300);
        SceneObject cover = Stage.Group("Cover", Art.Picture("book-closed", 250).Beside(0, -40), open.Beside(0, 190)).At(398, 330),
            close = Controls.RoundButton("close", size: 64).Reads("Close");
        close.Clicks(whenPaused: false);
        close.Add(new PulseScale { IsOn = false });
        close = close.OnPage(64, 64, 1086, 74, -40);
        close.IsActive = cover.IsActive = false;
        SceneObject readText = Controls.RoundButton("speaker", Colors.Blue, 56).Reads("Read the text aloud").At(616, 52),
            readPrompt = Controls.RoundButton("speaker", Colors.Blue, 56).Reads("Read the question aloud").At(1084, 52),
            page = Texts.ScrollCard(476, 578, heading, text).At(398, 321);
        foreach (var beside in (SceneObject[])[readText, readPrompt, page]) beside.Add(new LeavesTyping());
        readText.Get<PressButton>()!.Calls = [Call(script, s => s.ReadText())];
        readPrompt.Get<PressButton>()!.Calls = [Call(script, s => s.ReadPrompt())];
        sheet.Add(readPrompt);
        (script._cover, script._reader) = (cover, readText);
        var station = Stage.Group("Station", page, cover,
            Paper.Card(460, 226, 36, boxes).At(890, 491), sheet, readText);
        var book = new StationBook { _play = play, _station = station, _close = close,
            _missing = Voice.Say("The book can't be opened now. You can write, and try again in a moment.") };
        open.Get<PressButton>()!.Calls = [Call(book, b => b.Open())];

        checklist.States = [new("Wait") { On("FinishedReadToMe", "Tick") }, new("Tick") { Call(script, s => s.SetChecklistEnabled()) }];

        Var<int> dataset = play.Int("Dataset"), misses = play.Int("Misses"), steps = play.Int("Steps");
        Var<float> time = play.Float("ActivityTime"), warning = play.Float("TwoMinTime");
        Var<AudioClip?> think = play.Declare<AudioClip?>("thinkAboutAudio"), review = play.Declare<AudioClip?>("reviewAudio");
        var isWritten = play.Bool("IsWritten");
        Var<string> answer = play.Text("Answer"), asked = play.Text("Asked");
        play.Text("BookActivity");
        play.Int("BookDataset");
        play.States =
        [
            new("Start")
            {
                new GetDataset { Dataset = dataset }, new AnswersSetup(), Call(script, s => s.Setup(dataset)),
                Call(script, s => s.QuestionCount, steps), new BeginSteps { Count = steps },
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.SUBMIT },
                new StartTimer { TimerNumber = AllTime, Duration = time }, new StartTimer { TimerNumber = Warning, Duration = warning },
                Then("Ask"),
            },
            new("Ask")
            {
                new EnterQuestion { QuestionNumber = 1, QuestionType = ScoredQuestionType.NoDistractor }, Says(think),
                Call(prompt.Get<SmartText>()!, t => t.Text, asked), Call(desk, d => d.Open(asked)),
                new OpenKeyboardModule { Wait = false }, Then("Write"),
            },
            new("Write")
            {
                States.NamesTheCheck(play), new SetNavbarNextButtonEvent { EventToCall = "Sent" }, On("Sent", "Take"),
                On("Timer0Expired", "Take"),
                On("Timer1Expired", "Warn"),
            },
            new("Warn")
            {
                new SetNavbarNextButtonEvent { EventToCall = "Sent", Wait = false },
                Voice.Say("You have two minutes left.", es: "Te quedan dos minutos."), On("Sent", "Take"), On("Timer0Expired", "Take"),
                Then("Remind"),
            },
            new("Remind")
            {
                new SetNavbarNextButtonEvent { EventToCall = "Sent", Wait = false }, new SayInstruction { English = review },
                On("Sent", "Take"), On("Timer0Expired", "Take"), Then("Write"),
            },
            new("Take")
            {
                new PauseTimer { TimerNumber = AllTime }, new PauseTimer { TimerNumber = Warning },
                new SetNavBarNextButtonEnabled { IsEnabled = false },
                Call(desk, d => d.Close()), Call(desk, d => d.Response, answer), Exercises.RecordFree(answer, "An answer"),
                Call(desk, d => d.IsAnswer, isWritten), new ScoringAttempt { IsCorrect = isWritten },
                Call(desk, d => d.Misses, misses), new SetProgressByNumber { Value = misses },
                Call(book, b => b.Close()), new HideKeyboard { Wait = false }, new CloseKeyboardModule { Wait = false },
                new If(misses, ">", 0, "Empty", "Written"), On("Written", "Praise"), On("Empty", "Leave"),
            },
            new("Praise") { Call(guide, g => g.Feel(MascotMood.Happy)), new Delay(1.2f), Then("End") },
            new("End") { States.Complete() },
            new("Leave") { States.Complete(isTest: true) }, // nobody is praised for an empty sheet
        ];
        return Stage.Activity("newsroom", script, play, Questionnaire.Of(_questions, each: 1)
            .With(["{en-g23-02}", "{en-g45-01}", "{en-g45-03}", .. items]), [
                new("Checklist") { checklist }, station, close, new("Book") { book }, Time(),
            ]).HelpsIn(SpokenLanguage.Spanish, (script._thinkAboutAudios[0], "Lee el cuento y piensa en lo que dice."),
                (script._thinkAboutAudios[1], "Lee el artículo y piensa en lo que dice."),
                (script._reviewAudios[0], "Mira otra vez tu respuesta y el cuento."),
                (script._reviewAudios[1], "Mira otra vez tu respuesta y el artículo."),
                (desk._aboutLength, "Escribe un poco más."), (desk._aboutTicking, "Lee la lista y marca todas las casillas."),
                (book._missing, "El libro no se puede abrir ahora. Puedes escribir e intentarlo otra vez en un momento."));

        static MachineAction Says(Var<AudioClip?> clip) => new SayInstruction { English = clip, WaitForCompletion = false };
    }

    static SceneObject Time()
    {
        const float Width = 420; // with room for the coin at its right
        SceneObject bar = Controls.LiveBar(170), minutes = Texts.Of("15 min", 28).Beside(118, 0);
        var shown = Stage.Group("Time left", Art.Picture("hourglass", 46).Beside(-126, 0), bar.Beside(-20, 0), minutes);
        shown.Add(new TimeLeft { _bar = bar.GetBelow<Slider>()!, _minutes = minutes.Get<Label>()!, _whole = 900 });
        return new("Time") { shown, new InCoinsPlace { _shown = shown, _width = Width / Stage.PixelsPerUnit } };
    }

    static readonly ApplicationStationDataSetData[] _questions =
    [
        new() { BookTitle = "The Missing Word", PassageType = "Story", PromptText = "Why does the soup need patience?" },
        new() { BookTitle = "A Kite to Say Sorry", PassageType = "Story", PromptText = "How do two kites end a quarrel?" },
        new() { BookTitle = "Walking on the Ceiling", PassageType = "Article", PromptText = "How does a gecko hold on to the ceiling?" },
        new() { BookTitle = "Duke Says No", PassageType = "Story", PromptText = "Was Duke rude? Tell why.",
            BookActivity = "DecodableBooks", BookDataset = 1003 },
    ];
}
