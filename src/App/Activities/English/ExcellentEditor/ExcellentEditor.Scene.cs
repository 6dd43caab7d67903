using NV.Activities.ExcellentEditor;

namespace NV.Baker.English;

static class ExcellentEditorScene
{
    /// <summary>
    /// The student finds the misspelled words in the news of the day, types them as they should be, and learns to read its own texts
    /// again.
    /// </summary>
    [Recipe("3-5", Trains.Words)]
    static Activity ExcellentEditor()
    {
        const float boardHeight = 424;
        var play = new StateMachine("Gameplay");
        Var<string> fact = play.Text("funFact"), date = play.Text("dateString"), m1Skill = play.Text("m1Skill");
        Var<string[]> facts = play.Declare<string[]>("funFacts", []), mistakes = play.Declare<string[]>("Mistakes", []);
        Var<int> total = play.Int("FunFacts"), steps = play.Int("StepsHere", 2);

        var title = Stage.PageTitle();
        var picture = new Sketch();
        var page = picture.Reading((744, 102, 440, 84), Stage.Finds([Hearts()], [Hearts(), Hearts()]), Stage.Labels(),
            new(Size: 38, LineHeight: 56, Title: title));
        page.Text._countsEach = true;
        var word = Stage.TypedWord();
        var board = Stage.Group("Typing", word.Object.At(640, 560));
        var script = new ExcellentEditor { _json = "questions", _gameplayFSM = play };

        var find = Stage.Find(play, page, m1Skill, "Tap what is misspelled.", es: "Toca lo que está mal escrito.",
            Call(page.Text, t => t.OfferWords(fact, mistakes)));
        find.Show = [Call(title, t => t.SetText(date, false)), Call(script, s => s.MistakeEntries, mistakes),
            Call(script, s => s.StepsHere, steps), .. find.Show, new Show(picture["inside"], picture["rain"]), StandAt(338, 428)];

        return Stage.Activity(picture.Place, script, play, Questionnaire.Beside<ExcellentEditorQuestionData>(), Stage.Search(new()
        {
            Play = play, Total = total, First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)), AnswersPerQuestion = steps,
            CountAnswers = answers => Call(script, s => s.Steps, answers),
        }, page, [find, Fix("1"), Fix("2")], new State("Count") { new Length(facts, total), Then("Next") }), "Spelling");

        // behind the keys, while these are up
        MachineAction StandAt(float x, float y) => new MoveTo { Target = page.Guide.Object, Position = Stage.OnScreen(x, y) };

        static SceneObject Hearts() =>
            Stage.Find(Stage.Group("Empty"), "reporter-phone-live#hearts", 584, 640, 324, withWords: false);

        Exercise Fix(string number)
        {
            var (asked, ask) = Stage.Ask(play, page, "Type it the right way.", es: "Escríbelo bien.", play.Text($"m{number}Word"));
            var fix = Stage.Type(play, word, play.Text($"m{number}Skill"), play.Text($"m{number}Fix"),
                [.. asked, .. Stage.Below(page, board, boardHeight), new Hide(picture["inside"], picture["rain"]), StandAt(250, 150)], ask);
            fix.Name = "Fix " + number;
            return fix;
        }
    }
}
