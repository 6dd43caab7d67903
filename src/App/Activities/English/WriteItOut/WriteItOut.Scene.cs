using NV.Activities.WriteItOut;

namespace NV.Baker.English;

static class WriteItOutScene
{
    const int Each = 3;

    /// <summary>
    /// The student reads a text and types what it thinks of it; the sheet flies off as a paper plane. It learns to answer a text in its own
    /// words.
    /// </summary>
    [Recipe("3-5", Trains.Texts, after: "ListeningWithaPurpose")]
    static Activity WriteItOut() => Stage.Activity<WriteItOut>(skills: "", questions: Questions(), play: s =>
    {
        var (picture, play) = (new Sketch(), s._gameplayFSM);
        var response = Writing.TextSheet(410, 232, 32);
        response.Rectangle!.Pivot = new(0.5f, 1);
        var sheet = Stage.Group("Sheet", response.At(806, 170));
        var plane = Art.Of("paper-plane", 140).At(806, 250);
        plane.IsActive = false;
        var desk = Writing.Desk(response, new(353, 18), new(364, 180));
        sheet.Add(desk);

        SceneObject title = Texts.Fitting(32, 240, 84), text = Texts.Fitting(28, 312, 424);
        title.Get<Label>()!.Face = FontFace.Title;
        text.Get<Label>()!.Alignment = TextAlignment.TopLeft;
        foreach (var words in (SceneObject[])[title, text]) words.Add(new SmartText());
        text.Add(new CuePointHighlighter());
        var page = Paper.Card(356, 566, 32, title.Beside(-34, -228), text.Beside(0, 42)).Reads().At(342, 318);
        page.Add(new LongText());
        var read = Controls.RoundButton("speaker", Colors.Blue, 60).Reads("Read the text aloud").At(478, 90);
        read.Add(new LeavesTyping());
        read.Get<PressButton>()!.Calls = [Call(picture.Mascot, m => m.TellAgain())];

        var asks = picture.Mascot.Asks("…", most: 352);
        asks._bubble._mostHeight = 146 / Stage.PixelsPerUnit; // above the sheet
        Var<string> written = play.Text("Answer"), passage = s.Text(q => q.Passage);
        var exercise = new Exercise
        {
            IsJudged = false, AnsweredBy = "Sent", Things = [picture["back"], sheet, picture["front"], page, read, plane, asks.Object],
            Show =
            [
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.SUBMIT }, new Show(sheet),
                Call(desk, d => d.Clear()),
                new Hide(plane), new MoveTo { Target = plane, Position = Stage.OnScreen(806, 250), Seconds = 0 },
                Call(title.Get<SmartText>()!, t => t.SetText(s.Text(q => q.PassageTitle), true)),
                Call(text.Get<SmartText>()!, t => t.SetText(passage, true)), Call(asks, a => a.Show(s.Text(q => q.Prompt))),
                Call(picture.Mascot, m => m.Remember(passage)),
            ],
            Ask = Voice.AsksWord(play, asks, "Read the text. Then write what you think.",
                es: "Lee el texto. Después escribe lo que piensas."),
            Answer =
            [
                Call(desk, d => d.Open(s.Text(q => q.Prompt))), new OpenKeyboardModule { Wait = false }, States.NamesTheCheck(play),
                new SetNavbarNextButtonEvent { EventToCall = "Sent" },
            ],
            Judge =
            [
                new StopAudioInChannel { Channel = AudioChannel.Instruction }, // the passage, if it is read aloud just now
                new SetNavBarNextButtonEnabled { IsEnabled = false }, Call(desk, d => d.Response, written), Call(desk, d => d.HandIn()),
                .. Exercises.RecordFree(written, "An answer"), new HideKeyboard { Wait = false }, new CloseKeyboardModule { Wait = false },
            ],
            Tell = [new Hide(sheet), new Show(plane), new MoveTo { Target = plane, Position = Stage.OnScreen(1700, 120), Seconds = 0.8f }],
        };
        return Stage.Play(s, picture.Mascot, exercise);
    });

    static Questionnaire Questions() => Questionnaire.Of(Table.Beside("prompts").Select(row => new WriteItOutQuestionData
    {
        PassageTitle = row["title"], Prompt = row["prompt"], Passage = ShortText.InEnglish.First(text => text.Title == row["title"]).Text,
    }), Each);
}
