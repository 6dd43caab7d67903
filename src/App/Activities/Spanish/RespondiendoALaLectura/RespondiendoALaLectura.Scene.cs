using NV.Activities.RespondiendoALaLectura;

namespace NV.Baker.Spanish;

static class RespondiendoALaLecturaScene
{
    const int Each = 3;

    static readonly (string Kind, string[] Items)[] _lists =
        [("Respuesta", ["Contesté.", "Di una razón.", "Lo releí."]), ("Carta", ["Saludé.", "Contesté.", "Me despedí."])];

    /// <summary>The student reads a message and answers it on a postcard, which a swallow takes away.</summary>
    [Recipe("2-5", Trains.Texts)]
    static Activity RespondiendoALaLectura() => Stage.Activity<RespondiendoALaLectura>(skills: "", questions: Questions(), play: s =>
    {
        var (picture, play) = (new Sketch(), s._gameplayFSM);
        var response = Writing.TextSheet(500, 290, 32);
        response.Rectangle!.Pivot = new(0.5f, 1);
        SceneObject[] boxes = [.. _lists[0].Items
            .Select((item, i) => Writing.CheckBox(item, 264).Beside(280, i * 56 - 46))];
        var toggles = boxes.Select(box => box.Get<Toggle>()!).ToList();
        foreach (var toggle in toggles) toggle._isInteractable = false;
        SceneObject card = Stage.Group("Postcard", [Art.Of("postcard", 452), response.Beside(-150, -166), .. boxes,
            Art.Of("swallow", 120).Beside(396, 196)]), sheet = Stage.Group("Sheet", card.At(640, 384));
        var desk = Writing.Desk(response, new(640, 132), new(860, 70));
        (desk._checklist, desk._aboutTicking) = (toggles, Voice.Di("Lee la lista y marca las tres casillas."));
        sheet.Add(desk);
        var lists = new Checklists { _kinds = [.. _lists.Select(list => list.Kind)], _items = [.. _lists.SelectMany(list => list.Items)],
            _boxes = [.. boxes.Select(box => box.GetBelow<Label>()!)] };
        sheet.Add(lists);

        var text = Texts.Fitting(34, 720, 300);
        text.Get<Label>()!.Alignment = TextAlignment.Left;
        var answer = Controls.Button("Contestar", 240);
        SceneObject letter = Paper.Card(820, 440, 36, text.Beside(0, -46), answer.Beside(0, 158)).Reads().At(640, 370),
            corner = Controls.RoundButton("book", Colors.Blue, 64).Reads("Leer otra vez el texto").Beside(-334, 172);
        card.Add(corner); // leaves with it
        letter.Add(new SortingGroup { Order = 5 });
        letter.LocalPosition += new Vector3(0, 0, -2.5f);
        letter.Add(new LongText());
        var behind = new LetterBehind { _letter = letter, _text = text.Get<Label>()!, _paper = response };
        foreach (var button in (SceneObject[])[answer, corner]) button.Get<PressButton>()!.Calls = [Call(behind, b => b.Turn())];

        var asks = picture.Mascot.Asks("…", most: 760);
        Var<string> written = play.Text("Answer"), prompt = s.Text(q => q.Prompt);
        var exercise = new Exercise
        {
            IsJudged = false, AnsweredBy = "Sent", Things = [asks.Object, sheet, letter, new("Letter") { behind }],
            Show =
            [
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.SUBMIT }, Call(desk, d => d.Clear()),
                Call(lists, l => l.Choose(s.Text(q => q.ChecklistType))),
                new MoveTo { Target = card, Position = Stage.OnScreen(640, 384), Seconds = 0 },
                Call(behind, b => b.Bring(s.Text(q => q.PassageTitle), s.Text(q => q.Passage))), Call(asks, a => a.Show(prompt)),
            ],
            Ask = Voice.AsksWord(play, asks, "Read the text, then answer it.", es: "Lee el texto y contéstalo."),
            Answer =
            [
                Call(desk, d => d.Open(prompt)), States.NamesTheCheck(play),
                new SetNavbarNextButtonEvent { EventToCall = "Sent" },
            ],
            Judge =
            [
                new StopAudioInChannel { Channel = AudioChannel.Instruction }, // the letter, if it is read aloud just now
                new SetNavBarNextButtonEnabled { IsEnabled = false }, Call(desk, d => d.Response, written), Call(desk, d => d.HandIn()),
                .. Exercises.RecordFree(written, "An answer"), new HideKeyboard { Wait = false }, new CloseKeyboardModule { Wait = false },
            ],
            Tell = [new MoveTo { Target = card, Position = Stage.OnScreen(2000, 200), Seconds = 1 }],
        };
        return Stage.Play(s, picture.Mascot, exercise.In(picture).ReadsAloud(play, s.Text(q => q.PassageTitle), s.Text(q => q.Passage)));
    });

    static Questionnaire Questions() => Questionnaire.Of(Table.Beside("prompts").Select(row => new RespondiendoALaLecturaQuestionData
    {
        SkillName = "Escritura", PassageTitle = row["title"], Prompt = row["prompt"], ChecklistType = row["list"],
        Passage = Table.Of("es-short-texts").First(text => text["title"] == row["title"])["text"],
    }), Each).With(_lists.SelectMany(list => list.Items));
}
