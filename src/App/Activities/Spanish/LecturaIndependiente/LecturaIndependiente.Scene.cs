using NV.Activities.LecturaIndependiente;

namespace NV.Baker.Spanish;

static class LecturaIndependienteScene
{
    const string Skill = "Lectura independiente";
    const int Each = 8, LongestAnswer = 12;

    /// <summary>The child reads a text alone, or compares two, and calls the boat with the answer.</summary>
    [Recipe("2-4", Trains.Texts)]
    static Activity LecturaIndependiente() => Stage.Activity<LecturaIndependiente>(questions: Questions(), play: s =>
    {
        var (picture, play) = (new Sketch(), s._gameplayFSM);
        var text = Texts.Fitting(31, 420, 420);
        text.Get<Label>()!.Alignment = TextAlignment.Left;
        var card = Paper.Card(466, 450, 36, text).Reads().At(403, 376);
        SceneObject[] buttons = [.. new[] { 1, 2 }.Select(number => Controls.Button($"{number}", 72, height: 52, size: 30)
            .Reads($"Texto {number}")
            .At(666, 130 + number * 66))];
        var tabs = new PassageTabs { _text = text.Get<Label>()!, _tabs = buttons };
        card.Add(tabs);
        card.Add(new LongText());
        foreach (var (i, button) in buttons.Index()) button.Get<PressButton>()!.Calls = [Call(tabs, t => t.Open(i))];
        var exercise = picture.Answers("answer", Motions.Becomes("flower-boat-playing")).GoTo(picture.PlaceOn("canal", 752, 376))
            .Ask(s, picture.Mascot.Asks("…", most: 560),
            "Tap the answer.", es: "", s.Text(q => q.SkillName), s.Text(q => q.QuestionText), right: s.Text(q => q.TargetText),
            s.Text(q => q.Distractor1Text), s.Text(q => q.Distractor2Text)).In([.. picture.Layers, .. buttons, card]);
        exercise.BeforeShow(Call(tabs, t => t.Show(play.Int("NumberOfPassages"), play.Text("Passage1Title"), play.Text("Passage1Text"),
            play.Text("Passage2Title"), play.Text("Passage2Text"))));
        return Stage.Play(s, picture.Mascot, exercise);
    });

    /// <summary>First questions about one text each, then those that only both texts answer.</summary>
    static Questionnaire Questions()
    {
        var texts = Table.Of("es-short-texts").ToDictionary(text => text["title"]);
        var single = texts.Values.Where(text => text["grade"] is "2" or "3" or "4"
            && new[] { "right", "wrong_1", "wrong_2" }.All(answer => text[answer].Length <= LongestAnswer))
            .Take(Each).Select(text => new LecturaIndependienteQuestionData
            {
                SkillName = Skill, NumberofPassages = 1, Passage1Title = text["title"], Passage1Text = text["text"],
                QuestionText = text["question"], TargetText = text["right"], Distractor1Text = text["wrong_1"],
                Distractor2Text = text["wrong_2"],
            });
        var pairs = Table.Beside("pairs").Select(row => new LecturaIndependienteQuestionData
        {
            SkillName = Skill, NumberofPassages = 2, Passage1Title = row["first"], Passage1Text = texts[row["first"]]["text"],
            Passage2Title = row["second"], Passage2Text = texts[row["second"]]["text"], QuestionText = row["question"],
            TargetText = row["right"], Distractor1Text = row["wrong_1"], Distractor2Text = row["wrong_2"],
        });
        return Questionnaire.OfDatasets<LecturaIndependienteQuestionData>([[.. single], [.. pairs]]);
    }
}
