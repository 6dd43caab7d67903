namespace NV.Baker;

/// <summary>The states of a machine that asks one question after the other.</summary>
public static partial class States
{
    /// <summary>The variable with the number by which the author of the present question knows it.</summary>
    internal const string OwnNumber = "OwnNumber";

    /// <summary>
    /// The states of a machine that asks all questions of a dataset, one after the other. Each is scored by its first answer; wrong
    /// ones are followed by the question again, and in the end by the right answer.
    /// <see cref="Stage.Play(Rounds, Mascot, Exercise[])"/> writes them, and brings the things along.
    /// </summary>
    /// <param name="isTest">There is one answer to each question, and nobody tells whether it is right.</param>
    /// <param name="introduction">What comes before the first question; it leads on to the state "Next".</param>
    public static State[] Questions(Rounds rounds, Mascot mascot, Exercise[] exercises, bool isTest = false, params State[] introduction)
    {
        var part = rounds.Play.Int("Part");
        var states = OneAfterTheOther(Clearing(rounds, exercises), mascot, isTest, introduction, (question, number) =>
        [
            .. exercises.Length == 1 ? [new("Deal") { Then(StateOf(exercises[0], "Show")) }] : (State[])
            [
                new("Deal")
                {
                    exercises.Select((exercise, i) => new If(part, "==", i, exercise.Name)),
                    exercises.Select(exercise => On(exercise.Name, StateOf(exercise, "Show"))),
                },
            ],
            .. exercises.SelectMany(exercise => Attempts(rounds.Play, mascot, exercise, number, isTest)),
        ]);
        if (exercises.Length == 1) // there is no other part that is asked all the same
            foreach (var passes in states.SelectMany(state => state.Actions).OfType<PassOver>()) passes.Part = "";
        return states;
    }

    /// <summary>The states of a machine that asks all questions of a dataset, each of which is of one of several kinds.</summary>
    /// <param name="kind">The number of its exercise.</param>
    public static State[] OneOfSeveral(Rounds rounds, Mascot mascot, Exercise[] exercises, Var<int> kind, params State[] introduction) =>
        OneAfterTheOther(Clearing(rounds, exercises), mascot, isTest: false, introduction, (_, number) =>
        [
            new("Deal")
            {
                exercises.Select((exercise, i) => new If(kind, "==", i, exercise.Name)),
                exercises.Select(exercise => On(exercise.Name, StateOf(exercise, "Show"))), Then("Leave out"),
            },
            .. exercises.SelectMany(exercise => Attempts(rounds.Play, mascot, exercise, number, isTest: false)),
        ]);

    /// <summary>
    /// A script writes the next question on its answers before that is shown: those of the last one, with their marks, are gone by then.
    /// </summary>
    static Rounds Clearing(Rounds rounds, Exercise[] exercises) => rounds with
    {
        Clear = [.. exercises.Select(exercise => exercise.Answers?.Get<ChoiceBoard>()).OfType<ChoiceBoard>().Distinct()
            .Where(Boards.IsWritable).Select(board => Call(board, b => b.Clear()))],
    };

    internal static string StateOf(Exercise exercise, string state) => exercise.Name == "" ? state : $"{exercise.Name}: {state}";

    /// <summary>The states of a question, from "Show" on to the exercise's next one.</summary>
    internal static State[] Attempts(StateMachine play, Mascot mascot, Exercise exercise, Var<int> number, bool isTest) =>
        new QuestionStates(play, mascot, exercise, number, isTest).All();

    /// <summary>The states for what comes before the question. The first of them is the exercise's first state.</summary>
    internal static IEnumerable<State> StepsBefore(Exercise exercise, Func<string, string> at, params Transition[] also) =>
        exercise.Before.Select((step, i) => new State(at(i == 0 ? "Show" : $"Before {i}"))
            { step, Then(at(i + 1 < exercise.Before.Length ? $"Before {i + 1}" : FirstAfterBefore(exercise))), also });

    internal static string FirstAfterBefore(Exercise exercise) => exercise.Before.Length == 0 ? "Show" : "Begin";

    /// <summary>The mascot solves an exercise itself, so that the child sees how it goes.</summary>
    /// <param name="name">Of its states; left out, the exercise's.</param>
    public static State[] ShowsHow(Exercise exercise, string name = "")
    {
        return
        [
            .. StepsBefore(exercise, At), new(At(FirstAfterBefore(exercise))) { exercise.Show, Then(At("Promise")) },
            new(At("Promise"))
            {
                new SayInstruction { English = Voice.Say("Look, I will show you."), Spanish = Voice.Di("Mira cómo se hace.") },
                Then(At("Ask")),
            },
            new(At("Ask"))
            {
                exercise.Ask, new Hush(), Then(At(exercise.Meet.Length == 0 ? "Tell" : "Meet")),
            },
            .. exercise.Meet.Length == 0 ? [] : (State[])[new(At("Meet")) { exercise.Meet, Then(At("Tell")) }],
            new(At("Tell")) { exercise.Tell, new Delay(1.8f), Then(name == "" ? exercise.Next : name) },
        ];

        string At(string state) => name == "" ? StateOf(exercise, state) : $"{name}: {state}";
    }

    /// <summary>
    /// Before the first question of an introduction the mascot solves the last one, which is a long way off. The arrow of the bar leads on
    /// at once, and whoever has played it before sees nothing of it.
    /// </summary>
    internal static State[] Example(Rounds rounds, Exercise exercise)
    {
        const string name = "Example";
        var play = rounds.Play;
        var question = play.Int("Question", rounds.First);
        var shown = ShowsHow(exercise, name);
        var solved = Array.FindIndex(shown, state => state.Name.EndsWith("Ask", StringComparison.Ordinal)) + 1;
        foreach (var state in shown[..solved])
        {
            state.Add(Skips());
            state.Add(On("Skip", "Skipped"));
        }
        shown.PassedWithoutTexts(name, TextsNeeded.Of(exercise));
        shown[solved].Add(new SetNavBarNextButtonEnabled { IsEnabled = false }); // what is shown there would go on in the first question
        return
        [
            new("Look for an example")
            {
                new If(play.Int("TimesPlayed"), "==", 0, "New", "Known"), On("New", "Look for another question"), On("Known", "Next"),
            },
            new("Look for another question")
            {
                new If(rounds.Total, ">", 1, "More", "One"), On("More", "Begin with an example"), On("One", "Next"),
            },
            new("Begin with an example")
            {
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.NEXT_STEP },
                new SetNavBarNextButtonEnabled(), Skips(),
                rounds.Next!(question), // what later questions need of the first one
                rounds.Take(question), rounds.Next!(question), LacksText(rounds, "Skip"), Then(shown[0].Name),
                On("Skip", name), On(Transition.Failed, name),
            },
            .. shown,
            new("Skipped") // what nobody has heard out is said with the first question
            {
                exercise.Ask.OfType<SayInstruction>().Where(say => !say.OnlyWords.IsLiteral).Select(say => new Set(say.OnlyWords, false)),
                Then(name),
            },
            new(name) { new Set(question, rounds.First), new SetNavBarNextButtonEnabled { IsEnabled = false }, Then("Next") },
        ];
    }

    /// <summary>Sends an event where the present question can't be asked.</summary>
    static MachineAction[] LacksText(Rounds rounds, string eventName)
    {
        if (rounds.Script is not { } script) return [];
        var lacksText = rounds.Play.Bool("LacksText");
        return [Call(script, s => s.LacksText, lacksText), new If(lacksText, eventName)];
    }

    /// <summary>Goes through all questions of a dataset.</summary>
    /// <param name="asking">
    /// What is done with one: from "Deal" on, and at last to "Following". It gets the number by which the script knows the question, and
    /// the one under which its answer is recorded: see <see cref="NumberAnswer"/>.
    /// </param>
    public static State[] OneAfterTheOther(Rounds rounds, Mascot mascot, bool isTest, State[] introduction, Func<Var<int>, Var<int>,
        State[]> asking)
    {
        var play = rounds.Play;
        Var<int> dataset = play.Int("Dataset"), question = play.Int("Question", rounds.First),
            turn = play.Int("Turn", rounds.First), part = play.Int("Part"), own = play.Int(OwnNumber), number = play.Int("AnswerNumber"),
            answers = rounds.CountAnswers == null ? rounds.Total : play.Int("AnswersInAll");
        var begin = introduction.FirstOrDefault()?.Name ?? "Next";
        MachineAction[] findsNumber =
        [
            new Set(own, question), .. rounds.First == 0 ? [new Add(own, 1)] : (MachineAction[])[],
            .. rounds.Number == null ? [] : (MachineAction[])[rounds.Number(own)],
        ];
        return
        [
            new("Start")
            {
                new GetDataset { Dataset = dataset, TimesPlayed = play.Int("TimesPlayed") }, new AnswersSetup(), rounds.SetUp(dataset),
                rounds.CountQuestions == null ? [] : [rounds.CountQuestions(rounds.Total)],
                rounds.CountAnswers == null ? [] : [rounds.CountAnswers(answers)],
                new BeginSteps { Count = answers, Questions = rounds.Script == null ? 1 : rounds.Total, UseBar = isTest },
                new SetNavBarNextButtonDisplay(),
                Then(rounds.Prepare.Length > 0 ? "Prepare" : begin),
            },
            .. rounds.Prepare.Length == 0 ? [] : (State[])[new("Prepare") { rounds.Prepare, Then(begin) }],
            .. introduction,
            new("Next")
            {
                new If(turn, rounds.First == 0 ? "<" : "<=", rounds.AreRepeated ? answers : rounds.Total, "Question", "End"),
                On("Question", "Set up"), On("End", rounds.Review.FirstOrDefault()?.Name ?? "End"),
            },
            new("Set up")
            {
                new SwapStudentState(), rounds.Take(question, turn), rounds.Clear, rounds.Next == null ? [] : [rounds.Next(question)],
                LacksText(rounds, "Leave out"),
                Then("Number"), On("Leave out", "Leave out"), On(Transition.Failed, "Leave out"),
            },
            new("Number")
            {
                findsNumber, new NumberAnswer { Question = own, SaveTo = number }, Then("Deal"),
            },
            new("Leave out")
            {
                findsNumber, new PassOver
                {
                    QuestionNumber = own, Steps = rounds.AreRepeated ? 1 : rounds.CoinsPerQuestion ?? rounds.AnswersPerQuestion,
                },
                Then("Advance"),
            },
            .. asking(question, number),
            new("Following")
            {
                rounds.AreRepeated ? [] : [new Add(part, 1), new If(part, "<", rounds.AnswersPerQuestion, "Answer", "Question")],
                On("Answer", "Number"), On("Question", "Advance"), Then("Advance"),
            },
            new("Advance")
            {
                new Set(part, 0), new Set(play.Int("SharedMisses"), 0), new Set(play.Bool("SharesCoin"), false), new Add(turn, 1),
                Then("Next"),
            },
            .. rounds.Review,
            new("End") { Call(mascot, m => m.Feel(isTest ? MascotMood.Neutral : MascotMood.Happy)), Complete(isTest) },
        ];
    }

    /// <summary>Waits until every card of a board has been tapped and heard.</summary>
    /// <param name="what">Tells these states from others.</param>
    /// <param name="also">What else a card does, which is in the thing "Tapped".</param>
    public static State[] HearAll(StateMachine play, ListeningBoard board, string what, string next, params MachineAction[] also)
    {
        var tapped = play.Thing("Tapped");
        var isAllHeard = play.Bool("IsAllHeard");
        return
        [
            new("Hear " + what) { Call(board, b => b.IsAllHeard, isAllHeard), new If(isAllHeard, "Done", "More"), On("Done", next),
                On("More", "Await " + what) },
            new("Await " + what)
            {
                new WaitForAnyInput { ParentObject = board.Object, StoreClickedGameObject = tapped, TakesEarly = true },
                Then("Tell " + what),
            },
            new("Tell " + what) { also, Call(board, b => b.Hear(tapped)), Then("Hear " + what) },
        ];
    }

    /// <summary>Ends the activity and says how to go on, also when the bar is asked to repeat the question.</summary>
    public static MachineAction[] Complete(bool isTest = false)
    {
        var (english, spanish) = isTest ? ("That was all. Tap the green arrow.", "Eso es todo. Toca la flecha verde.")
            : ("You did it! Tap the green arrow.", "¡Lo lograste! Toca la flecha verde.");
        return [new ActivityComplete { IsTest = isTest }, Voice.Say(english, spanish, isAwaited: false)];
    }

    /// <summary>Variables for all that the script writes, where the recipe needs none itself.</summary>
    public static void Declare(StateMachine play, DatasetScript script)
    {
        if (script.CountVariable is { } count) play.Int(count);
        foreach (var variable in script.Variables) Declare(play, variable.Name, variable.Type);
    }

    internal static void Declare(StateMachine play, string name, Type type)
    {
        if (type == typeof(int)) play.Int(name);
        else if (type == typeof(bool)) play.Bool(name);
        else if (type == typeof(string)) play.Text(name);
        else play.Declare<string[]>(name, []);
    }
}
