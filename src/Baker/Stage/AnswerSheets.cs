namespace NV.Baker;

/// <summary>Makes sheets with several questions, beside a text.</summary>
public static class AnswerSheets
{
    internal const float PageWidth = 396;

    /// <summary>What stands below each news article, with the year in it.</summary>
    public const string NewsNotice = "© {0} Nuvela News. Read it here, and please don’t copy it.",
        NewsNoticeEs = "© {0} Noticias Nuvela. Léela aquí y, por favor, no la copies.";

    /// <summary>The card with the questions of a sheet. Templates that only some sheets have are added to its page.</summary>
    public static SceneObject Questions(AnswerSheet sheet, params SceneObject[] templates)
    {
        const float size = 30, speaker = 48;
        var question = Texts.Paragraph("", size);
        question.Get<Label>()!.LineSpacing = 40 / size / FontFace.Reading.LineHeight;
        var text = question.Get<SmartText>()!;
        var mark = AtCorner("Mark", new Image((Picture)"check"));
        var hint = AtCorner("Hint", new Image((Picture)"icon-speaker") { Color = Colors.BlueColor });
        hint.Add(new Clickable());
        hint.Add(new InteractiveAudio { _interactionMode = InteractionStates.PointerClick, Channel = AudioChannel.SingleSound });
        hint.Add(new PressButton());
        mark.IsActive = hint.IsActive = false;
        question.Add(mark);
        question.Add(hint);
        sheet._textPrefab = text;
        sheet._multiSelectManager = Boards.Options(PageWidth, several: true);
        sheet._toggleSelectManager = Boards.Options(PageWidth, several: false);
        sheet._orderableListManager = Boards.OrderedLines(PageWidth);
        SceneObject[] parts = [question, sheet._multiSelectManager.Object, sheet._toggleSelectManager.Object,
            sheet._orderableListManager.Object, .. templates];
        foreach (var part in parts) part.IsActive = false;
        // as high as a question and four answers of two lines each
        return Paper.Card(Stage.HalfCard, 580, 36, Texts.Scrolling(PageWidth + 36, 544, parts).Beside(4, 8)).At(Stage.RightX, 322);

        static SceneObject AtCorner(string name, Image look) => new(name)
        {
            new Rectangle(speaker * 0.75f / Controls.PixelsPerInterfaceUnit, speaker * 0.75f / Controls.PixelsPerInterfaceUnit)
                { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1) }, look,
        };
    }

    /// <summary>
    /// The states of a machine that shows one sheet after the other. Each question counts by its first answer; what was wrong can be
    /// changed, and in the end the right answers are shown.
    /// </summary>
    /// <param name="say">What to do, said before the first question.</param>
    /// <param name="lockIn">Marks what is chosen, after the given number of misses.</param>
    /// <param name="skill">What an answer counts for, where the sheet doesn't score by itself.</param>
    public static State[] Asked(Rounds rounds, Mascot mascot, Sheet sheet, string say, string es,
        Func<Var<int>, MachineAction[]> lockIn, Var<string>? skill = null)
    {
        var ask = Voice.Asks(rounds.Play, say, es, rounds.Play.Declare<AudioClip?>("QuestionClip"));
        var asks = ask.OfType<SayInstruction>().First();
        (asks.Texts, asks.Misses) = (rounds.Play.Declare<AudioClip?[]>("SheetClips", []), rounds.Play.Int("Misses"));
        return Asked(rounds, mascot, sheet, [Call(sheet, s => s.Texts, asks.Texts), .. ask], lockIn, skill,
            helps: Voice.Hint("Look for it in the text once more.", es: "Búscalo otra vez en el texto."));
    }

    /// <summary>The states of a machine that shows one sheet after the other, however it is asked.</summary>
    /// <param name="earnsEach">The sheet itself gives a coin for each of its questions.</param>
    internal static State[] Asked(Rounds rounds, Mascot mascot, Sheet sheet, MachineAction[] ask, Func<Var<int>, MachineAction[]> lockIn,
        Var<string>? skill = null, bool earnsEach = false, MachineAction[]? helps = null, params State[] introduction)
    {
        var play = rounds.Play;
        Var<bool> isAskable = play.Bool("IsAskable"), isRight = play.Bool("IsRight");
        Var<int> misses = play.Int("Misses"), attempt = play.Int("Attempt"), response = play.Int("Response");
        var clip = play.Declare<AudioClip?>("QuestionClip");
        return States.OneAfterTheOther(rounds, mascot, isTest: false, introduction, (_, number) =>
        [
            new("Deal")
            {
                new Set(misses, 0), new Set(attempt, 0), Call(mascot, m => m.Feel(MascotMood.Neutral)),
                Call(sheet, s => s.IsAskable, isAskable),
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.SUBMIT },
                new SetNavBarNextButtonEnabled { IsEnabled = false }, new If(isAskable, "Ask", "Skip"), On("Ask", "Prepare"),
                On("Skip", "Pass over"),
            },
            new("Prepare") { Call(sheet, s => s.Prepare()), Then("Enter") },
            new("Pass over") { new PassOver { QuestionNumber = number, Steps = earnsEach ? 0 : 1 }, Then("Following") },
            new("Enter")
            {
                new EnterQuestion { QuestionNumber = number }, Call(sheet, s => s.Enter(number)), Call(sheet, s => s.Clip, clip),
                Then("Listen"),
            },
            new("Listen")
            {
                ask, Call(sheet, s => s.Open()), States.NamesTheCheck(play), States.StillMore(sheet),
                new SetNavbarNextButtonEvent { InteractionType = InteractionStates.PointerClick }, Then("Judge"),
            },
            new("Judge")
            {
                new NavBarStopPulsateButton { DisableButton = true }, States.KnowsTheCheck(play), Call(sheet, s => s.Response, response),
                Call(sheet, s => s.Judge(number), isRight), lockIn(misses),
                new Add(attempt, 1), skill == null ? [] : (MachineAction[])
                [
                    new AnswersSave
                    {
                        IdString = skill, IsCorrect = isRight, QuestionNumber = number, ResponseNumber = response, AttemptNumber = attempt,
                    },
                ],
                new If(isRight, "Right", "Wrong"), On("Right", "Right"), On("Wrong", "Wrong"),
            },
            new("Wrong")
            {
                new Add(misses, 1), Call(mascot, m => m.Feel(MascotMood.Thinking)), new Delay(1.2f), Then("Again"),
            },
            new("Again")
            {
                new If(misses, "<", Exercises.MostMisses, "Listen", "Tell"), On("Listen", helps == null ? "Listen" : "Help"),
                On("Tell", "Tell"),
            },
            .. helps == null ? [] : (State[])[new("Help") { helps, Then("Listen") }],
            new("Right") { Call(mascot, m => m.Feel(MascotMood.Happy)), Then("Tell") },
            new("Tell")
            {
                new EndQuestion(), earnsEach ? [] : [new SetProgressByNumber { Value = misses }], Call(sheet, s => s.ShowRight()),
                new Settle { Misses = misses }, Then("Following"),
            },
        ]);
    }
}
