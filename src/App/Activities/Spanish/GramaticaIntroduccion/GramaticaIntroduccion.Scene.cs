using NV.Activities.GramaticaIntroduccion;

namespace NV.Baker.Spanish;

static class GramaticaIntroduccionScene
{
    const string Skill = "Gramática";

    static readonly string[] _kinds = ["artículo", "sustantivo", "adjetivo", "verbo", "adverbio", "preposición"];

    /// <summary>
    /// In a post office, words are letters for pigeonholes. The student sees what belongs where, posts some, and learns what kinds of
    /// words there are.
    /// </summary>
    [Recipe("2-4", Trains.Sentences)]
    static Activity GramaticaIntroduccion() => Stage.Activity<GramaticaIntroduccion>(s =>
    {
        var play = s._gameplayFSM;
        Var<int> question = play.Int("Question"), number = play.Int("AnswerNumber");
        var picture = new Sketch();
        var teacher = Cast.Person("teacher").At(206, 84);
        var letters = Boards.Signs("envelope", 96, Motions.Becomes("envelope-stamped"),
            layout: Layouts.InARow(594, 220) with { HasShadows = false }, count: 4);
        SceneObject[] holes = [.. _kinds.Select((kind, i) => new SceneObject(kind).At(332 + i % 3 * 308, 206 + i / 3 * 142))],
            names = [.. _kinds.Select((_, i) => Texts.Fitting(34, 280).At(332 + i % 3 * 308, 268 + i / 3 * 142))];
        foreach (var (name, kind) in names.Zip(_kinds)) name.Get<Label>()!.Text = kind;
        var hole = Dragging.Target(290, 120);
        var office = new PostOffice { _holes = holes, _signs = [.. names.Select(name => name.Get<Label>()!)], _letters = letters };
        letters.GoTo(hole);
        letters.Object.Add(office);
        var sorted = Boards.Signs("envelope", 88, Motions.Becomes("envelope-stamped"), count: 4,
            layout: Layouts.Spots((376, 590), (552, 590), (728, 590), (904, 590))).PutInto(2, Place(), Place());
        var (text, examples) = (teacher.Tells(most: 720), Texts.Passage("", 40).Within(860, 240));
        text._mayBeWhole = true;
        var sheet = Paper.Card(924, 280, 32, examples.Object).At(640, 306);
        var choosing = Stage.Group("Letters", hole, letters.Object);
        SceneObject[] parts = [choosing, sorted.Object, sheet];
        foreach (var part in parts) part.IsActive = false;

        s._instructionAnimationFsm = Part("Instruction animation", choosing, machine => Animation(machine, "QuestionItems", null));
        s._reviewAnimationFsm = Part("Review animation", choosing, machine => Animation(machine, "SortItemsA", "SortItemsB"));
        s._instructionScreenFsm = Part("Instruction screen", sheet, machine =>
        {
            var lines = machine.Declare<string[]>("DisplayItems", []);
            var (line, shown) = (machine.Text("Line"), machine.Text("Shown"));
            var (index, count) = (machine.Int("Index"), machine.Int("Count"));
            var heard = Prompts.Heard();
            sheet.Add(heard.Object);
            return
            [
                new("Show")
                {
                    new Set(index, 0), new Set(shown, ""), new Length(lines, count), Call(examples, e => e.SetText("", true)),
                    Call(text, t => t.Show(machine.Text("QuestionText"))), Then("Tell"),
                },
                .. States.Told("Tell", next: "Next", Call(text, t => t.Say())),
                new("Next") { new If(index, "<", count, "Line", "Seen"), On("Line", "Line"), On("Seen", "Seen") },
                new("Line")
                {
                    new Pick(lines, index, line), Call(office, o => o.Below(shown, line), shown),
                    Call(examples, e => e.SetText(shown, true)), Call(heard, h => h.Show(line)), new Add(index, 1), Then("Say"),
                },
                .. States.Told("Say", next: "Next", Call(heard, h => h.Say())),
                Seen(),
            ];
        });
        s._multipleChoiceFsm = Part("Multiple choice", choosing, Choice);
        s._twoChoicesFsm = Part("Two choices", choosing, Choice);
        s._sortFsm = Part("Sort", sorted.Object, machine =>
        {
            Var<string[]> left = machine.Declare<string[]>("SortItemsA", []), right = machine.Declare<string[]>("SortItemsB", []),
                kinds = machine.Declare<string[]>("DropAreasText", []);
            Var<string> one = machine.Text("One"), other = machine.Text("Other");
            var sorts = sorted.Ask(RoundsOf(machine), text, "Put each word in its box.", es: "Escucha:", Skill,
                machine.Text("QuestionText"), Call(sorted, b => b.DealTwoGroups(one, left, other, right)));
            sorts.BeforeShow(new Pick(kinds, 0, one), new Pick(kinds, 1, other));
            sorts.AfterShow(Call(office, o => o.Open(sorted.Places[0], one)),
                Call(office, o => o.Open(sorted.Places[1], other)));
            return Attempts(machine, sorts);
        });
        s._outroFsm = Part("Outro", sheet, machine => [new("Show") { Then("Done") }]);

        StateMachine[] machines = [s._instructionAnimationFsm, s._reviewAnimationFsm, s._instructionScreenFsm, s._multipleChoiceFsm,
            s._twoChoicesFsm, s._sortFsm, s._outroFsm];
        var total = play.Int("TotalQuestions");
        play.States = States.OneAfterTheOther(s.InOrder() with
        {
            Next = null, Review = [new("Outro") { Call(s, s => s.RunQuestion(total)), On("Done", "End") }],
        }, teacher, isTest: false, [], (_, _) => [new("Deal") { Call(s, s => s.RunQuestion(question)), On("Done", "Following") }]);
        return [.. picture.Layers.Select(layer => layer.Thing), .. names, .. holes, choosing, sorted.Object, sheet, teacher.Object,
            text.Object, .. machines.Select(machine => new SceneObject(machine.Name) { machine })];

        // Shows its own things, plays its states from "Show" on, and hands back with "Done".
        StateMachine Part(string name, SceneObject own, Func<StateMachine, State[]> states)
        {
            var machine = new StateMachine(name);
            machine.Text("QuestionText");
            machine.States =
            [
                new("Wait") { On("Continue", "Begin") },
                new("Begin") { new Hide([.. parts.Except([own])]), new Show(own, text.Object), Then("Show") },
                .. states(machine), new("Done") { new Send("Done", play), Then("Wait") },
            ];
            return machine;
        }

        // Words that fly to where they belong while somebody says why.
        State[] Animation(StateMachine machine, string items, string? others)
        {
            Var<string[]> words = machine.Declare<string[]>(items, []), more = machine.Declare<string[]>(others ?? "None", []),
                all = machine.Declare<string[]>("All", []), kinds = machine.Declare<string[]>("DropAreasText", []);
            var count = machine.Int("Count");
            var told = machine.Text("QuestionText");
            return
            [
                new("Show")
                {
                    new Length(words, count), Call(office, o => o.Together(words, more), all), Call(text, t => t.Show(told)),
                    Call(letters, l => l.DealInOrder(Skill, all, 0)), Then("Tell"),
                },
                .. States.Told("Tell", next: "Post", Call(text, t => t.Say())),
                .. States.Told("Post", next: "Seen", Call(office, o => o.Post(kinds, count))), Seen(),
            ];
        }

        State[] Choice(StateMachine machine)
        {
            Var<string> kind = machine.Text("Kind"), right = machine.Text("Target"), wrong1 = machine.Text("Distractor1"),
                wrong2 = machine.Text("Distractor2");
            var kinds = machine.Declare<string[]>("DropAreasText", []);
            return Attempts(machine, letters.Ask(RoundsOf(machine), text, "Tap the right word.", es: "Escucha:", Skill,
                machine.Text("QuestionText"), Call(office, o => o.KindIn(kinds), kind), Call(office, o => o.Open(hole, kind)),
                Call(letters, l => l.Deal(Skill, right, wrong1, wrong2, "", ""))).Explained(teacher, kind, WordKinds.Rules));
        }

        State[] Attempts(StateMachine machine, Exercise exercise)
        {
            (exercise.Name, exercise.Next) = ("", "Done");
            return States.Attempts(machine, teacher, exercise, number, isTest: false);
        }

        static Rounds RoundsOf(StateMachine machine) => new() { Play = machine, Total = 1,
            SetUp = _ => new Set(machine.Int("Unused"), 0) };
        static State Seen() => new("Seen") { new SetProgress { Value = ProgressState.Correct }, new Delay(0.6f), Then("Done") };
    }, skills: Skill);

    /// <summary>Makes the place over a pigeonhole, whose name is written there already.</summary>
    static SceneObject Place()
    {
        var (place, name) = (Dragging.Target(290, 120).At(332, 206), new Label("") { IsOn = false });
        place.Add(new SceneObject("Name") { name });
        place.Add(new WordPicture { _word = name });
        return place;
    }
}
