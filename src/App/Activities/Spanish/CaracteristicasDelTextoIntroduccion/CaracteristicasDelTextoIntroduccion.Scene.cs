using NV.Activities.CaracteristicasDelTextoIntroduccion;

namespace NV.Baker.Spanish;

static class CaracteristicasDelTextoIntroduccionScene
{
    const string Skill = "Características del texto";

    /// <summary>
    /// The child looks at the page of a book, opens the door that names its marked part, and learns what such parts are for.
    /// </summary>
    [Recipe("2-3", Trains.Texts)]
    static Activity CaracteristicasDelTextoIntroduccion()
    {
        var play = new StateMachine("Gameplay");
        var doors = Boards.Signs("door", 372, right: Motions.Becomes("door-open"), layout: Layouts.OnTwoSides(600), count: 2);
        var text = Texts.Passage("", 31, 332);
        var marked = new ScreenReaderElement { Prefix = "yellow part", IsQuestion = true };
        var page = Paper.Card(392, 420, 24, text.Object, new SceneObject("Marked") { marked }).ReadsFirst().At(640, 390);
        var isShown = play.Bool("IsShown");
        var shown = play.Thing("DatasetFSM");
        StateMachine[] machines = [.. Enumerable.Range(1, 2).Select(Machine)];
        var script = new CaracteristicasDelTextoIntroduccion { _json = "questions", _gamePlayFSM = play, _datasetFsms = machines,
            _marked = marked };

        var (mascot, board) = (Cast.Mascot(), doors);
        var choice = Exercises.Choice(play, board, [play.Text("SkillName", Skill)],
            [new Set(isShown, false), new WaitForChange(isShown), new Show(shown)],
            Voice.Asks(play, "What is the yellow part called? Open its door.",
                es: "¿Cómo se llama la parte amarilla? Abre su puerta.", board));
        play.States = States.Questions(new()
        {
            Play = play, First = 0, Total = play.Int("AnswersInAll"), SetUp = dataset => Call(script, s => s.SetupDataset(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)),
            CountAnswers = answers => Call(script, s => s.QuestionCount, answers),
        }, mascot, [choice]);
        return Stage.Activity("castle", script, play, Questionnaire.Beside<CaracteristicasDelTextoIntroduccionQuestionData>()
            .SayingOnly("Target1", "Door1Text", "Door2Text"),
            [mascot.Object, Paper.Speech("¿Cómo se llama esta parte?").Object, page, board.Object,
            .. machines.Select(machine => machine.Object)], skills: Skill);

        StateMachine Machine(int dataset)
        {
            var machine = new StateMachine("Dataset " + dataset);
            Var<string> content = machine.Text("BookPage"), first = machine.Text("Door1Text"), second = machine.Text("Door2Text"),
                right = machine.Text("Target1");
            var names = machine.Declare<string[]>("Doors", []);
            var thing = new SceneObject(machine.Name) { machine };
            thing.IsActive = false; // until a question of this dataset comes
            machine.States =
            [
                new("Show")
                {
                    new Gather(names, first, second), Call(text, t => t.SetText(content, true)),
                    Call(doors, d => d.DealAll(Skill, right, names)), Then("Shown"),
                },
                new("Shown") { Call(doors, d => d.IsDealt, play.Bool("IsDealt")), new Set(isShown, true), new Hide(thing) },
            ];
            return machine;
        }
    }
}
