using NV.Activities.VocabularioAcademicoIntroduccionG2;

namespace NV.Baker.Spanish;

static class VocabularioAcademicoIntroduccionG2Scene
{
    const string Skill = "Vocabulario académico";

    /// <summary>
    /// The child hears what a word means, lights the gondolas whose words go with it, twice, and then finds the gap where it belongs.
    /// </summary>
    [Recipe("1-2", Trains.Vocabulary)]
    static Activity VocabularioAcademicoIntroduccionG2() =>
        Stage.Activity<VocabularioAcademicoIntroduccionG2>(questions: Questions(), skills: Skill, play: s =>
    {
        var (picture, play, lines) = (new Sketch(), s._gameplayFSM, new TextLines());
        Var<string> word = s.Text(q => q.TargetWord), text = s.Text(q => q.ParagraphText);
        var (wheel, hub) = (picture["wheel"], picture.Thing("hub"));
        Var<string[]> answers = play.Declare<string[]>("Answers", []), english = play.Declare<string[]>("English", []);
        var asks = picture.Mascot.Asks("¿Qué va con …?", most: 600);
        ChoiceBoard first = picture.Answers("answer", Motions.Becomes("gondola-light")),
            second = new Sketch().Answers("answer", Motions.Becomes("gondola-light"));
        var layers = picture.Layers.Where(layer => layer.Thing != first.Object).ToList();
        Exercise[] lights =
        [
            Light(first, "First", [s.Text(q => q.CorrectWordCircleWord1), s.Text(q => q.CorrectWordCircleWord2),
                s.Text(q => q.CorrectWordCircleWord3)],
                [s.Text(q => q.InorrectWordCircleWord1), s.Text(q => q.InorrectWordCircleWord2)]),
            Light(second, "Second", [s.Text(q => q.CorrectWordCircleWord4), s.Text(q => q.CorrectWordCircleWord5)],
                [s.Text(q => q.InorrectWordCircleWord3), s.Text(q => q.InorrectWordCircleWord4), s.Text(q => q.InorrectWordCircleWord5)]),
        ];
        var (gaps, all, right) = (Boards.Phrases(3, 780, 86).Spoken().At(640, 330),
            play.Declare<string[]>("Lines", []), play.Int("RightLine"));
        lights[0].HasExample = true;
        lights[0].Before =
        [
            [Call(first, f => f.Clear()), new Show(hub.Object, asks.Object), Call(hub, h => h.Show(s.Text(q => q.TargetWordStretch))),
                Call(asks, a => a.Tell(s.Text(q => q.Explanation)))],
        ];
        var finds = gaps.Ask(s, picture.Mascot.Asks("¿Dónde va …?"), "Where does the word belong?", es: "¿Dónde va la palabra?",
            Skill, word, Call(lines, l => l.Of(text), all), new Set(right, s.Number(q => q.Correctblank)), new Add(right, -1),
            Call(gaps, g => g.DealInOrder(Skill, all, right)))
            .In([.. layers.Where(layer => layer.Thing != hub.Object), new SceneObject("Text") { lines }]);
        finds.AfterTell(Call(gaps, g => g.Fill(s.Text(q => q.Wordforblank))));
        var rounds = (Rounds)s with { CoinsPerQuestion = 1, CountAnswers = answers => new Set(answers, play.Int("TotalQuestions")) };
        return Stage.Play(rounds, picture.Mascot, [.. lights, finds]);

        Exercise Light(ChoiceBoard gondolas, string name, Var<string>[] right, Var<string>[] wrong)
        {
            gondolas._isMixed = true;
            var exercise = gondolas.Spoken().Ask(s, asks, "Light all that goes with the word", es: "Enciende todo lo que va con la palabra",
                Skill, word, right, wrong)
                .In([.. layers, hub.Of(word)]);
            (exercise.Name, exercise.SharesCoin) = (name, true);
            exercise.AfterTell(new Gather(answers, right), Call(s, s => s.InEnglish(answers), english));
            exercise.Remark = [Call(picture.Mascot, m => m.Say(english))];
            exercise.AfterTell(new RotateTo { Target = wheel, Angles = new Vector3(0, 0, name == "First" ? 72 : 144), Seconds = 1.5f });
            return exercise;
        }
    }).Saying(SpokenLanguage.English, Table.Beside("questions").SelectMany(row => row.All("EnglishCorrectWordCircleWord")));

    static Questionnaire Questions() => Questionnaire.Beside<VocabularioAcademicoIntroduccionG2QuestionData>(first: 0)
        .SayingOnly([.. Table.Beside("questions").Columns.Where(column => !column.StartsWith("English", StringComparison.Ordinal))])
        .With(Table.Beside("questions").Select(row => row["ParagraphText"].Split('\n')[int.Parse(row["Correctblank"]) - 1]
            .Replace("…", row["Wordforblank"])));
}
