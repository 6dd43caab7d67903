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
        var page = Stage.Reading(size: 42, lineHeight: 74, guide: Stage.LivePerson("reporter"),
            finds: Stage.Finds("pencil", motion: Stage.Dance),
            answers: 0, title: title);
        page.Text._countsEach = true;
        var word = Stage.TypedWord();
        var board = Stage.Group("Typing", word.Object.At(640, 560));
        var script = new ExcellentEditor { _json = "questions", _gameplayFSM = play };

        var find = Stage.Find(play, page, m1Skill, "Tap what is misspelled.", es: "Toca lo que está mal escrito.",
            Call(page.Text, t => t.OfferWords(fact, mistakes)));
        find.Show = [Call(title, t => t.SetText(date, false)), Call(script, s => s.MistakeEntries, mistakes),
            Call(script, s => s.StepsHere, steps), .. find.Show];

        return Stage.Activity("newsroom", script, play, Questionnaire.Beside<ExcellentEditorQuestionData>(), Stage.Search(new()
        {
            Play = play, Total = total, First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)), AnswersPerQuestion = steps,
            CountAnswers = answers => Call(script, s => s.Steps, answers),
        }, page, [find, Fix("1"), Fix("2")], new State("Count") { new Length(facts, total), Then("Next") }), "Spelling");

        Exercise Fix(string number)
        {
            var (asked, ask) = Stage.Ask(play, page, "Type it the right way.", es: "Escríbelo bien.", play.Text($"m{number}Word"));
            var fix = Stage.Type(play, word, play.Text($"m{number}Skill"), play.Text($"m{number}Fix"),
                [.. asked, .. Stage.Below(page, board, boardHeight)], ask);
            fix.Name = "Fix " + number;
            return fix;
        }
    }
}
