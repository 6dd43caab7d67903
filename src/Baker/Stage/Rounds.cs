namespace NV.Baker;

/// <summary>
/// What the kit needs to know of a script whose questions it asks one after the other. Every <see cref="DatasetScript"/> is one; for a
/// script of another kind, say by which of its methods a dataset and a question begin.
/// </summary>
public sealed record Rounds
{
    /// <summary>The machine that judges, scores and leads on.</summary>
    public required StateMachine Play { get; init; }

    /// <summary>Reads the dataset of that number.</summary>
    public required Func<Var<int>, MachineAction> SetUp { get; init; }

    /// <summary>Writes the question of that number into the variables; left out if all questions are there from the start.</summary>
    public Func<Var<int>, MachineAction>? Next { get; init; }

    /// <summary>The number of questions, known once the dataset is read.</summary>
    public required Var<int> Total { get; init; }

    /// <summary>The number of the first question.</summary>
    public int First { get; init; } = 1;

    /// <summary>
    /// Replaces the number by which the machine asks for a question by the question's own number in the dataset, which records use. Needed
    /// if a script mixes its questions itself; a <see cref="DatasetScript"/> knows the number.
    /// </summary>
    public Func<Var<int>, MachineAction>? Number { get; init; }

    /// <summary>
    /// The questions come in an order of chance. That is so for a <see cref="DatasetScript"/> and for lists, unless their order means
    /// something: see <see cref="Stage.InOrder"/>.
    /// </summary>
    public bool AreMixed { get; init; }

    /// <summary>
    /// First all questions are asked with the first exercise, then all again with the next one, so that no answer is right twice in a row.
    /// </summary>
    public bool AreRepeated { get; init; }

    /// <summary>How many answers the child gives to one question; a variable if that differs.</summary>
    public Var<int> AnswersPerQuestion { get; init; } = 1;

    /// <summary>How many coins a question earns, if that isn't one for each answer.</summary>
    public Var<int>? CoinsPerQuestion { get; init; }

    /// <summary>Sets the number of all answers in the dataset, if that isn't the number of questions.</summary>
    public Func<Var<int>, MachineAction>? CountAnswers { get; init; }

    /// <summary>Finds the number of questions, if it isn't known after reading the dataset.</summary>
    public Func<Var<int>, MachineAction>? CountQuestions { get; init; }

    /// <summary>The item that the present question is about, if there is a question for each item of a list.</summary>
    public Var<string> Item { get; init; } = "";

    /// <summary>Rounds for scripts that write whole lists at once: there is a question for each item.</summary>
    public static Rounds OverList(StateMachine play, Func<Var<int>, MachineAction> setUp, Var<string[]> items)
    {
        var item = play.Text("Item");
        return new()
        {
            Play = play, SetUp = setUp, Next = question => new Pick(items, question, item), Item = item, First = 0,
            Total = play.Int("AnswersInAll"), CountAnswers = answers => new Length(items, answers), AreMixed = true,
        };
    }

    /// <summary>Loads what has to be there before anything is shown, such as recordings or names.</summary>
    public MachineAction[] Prepare { get; init; } = [];

    /// <summary>What comes before the first question; it leads on to the state "Next".</summary>
    public State[] Introduction { get; init; } = [];

    /// <summary>What comes after the last question; it leads on to the state "End".</summary>
    public State[] Review { get; init; } = [];

    /// <summary>Clears the last question before the next one comes.</summary>
    internal MachineAction[] Clear { get; init; } = [];

    /// <summary>The script. It learns from the scene how many exercises a question has.</summary>
    internal DatasetScript? Script { get; private init; }

    /// <summary>Whether the script introduces something: its name says so, by which the curriculum knows it, too.</summary>
    internal bool IsIntroduction => Script?.GetType().Name.Contains("Intro", StringComparison.OrdinalIgnoreCase) == true;

    /// <summary>The number of questions, for scripts that don't tell it: all that they have.</summary>
    public static Rounds OverAll(DatasetScript script) => (Rounds)script with
    {
        Total = script._gameplayFSM.Int("QuestionsInAll"), CountQuestions = total => Call(script, s => s.QuestionsInAll, total),
    };

    /// <summary>Finds the question for a turn.</summary>
    /// <param name="turn">The number of the turn; left out, the last one.</param>
    internal MachineAction Take(Var<int> question, Var<int>? turn = null) => new TakeQuestion
    {
        Turn = turn, Count = Total, Question = question, Round = AreRepeated ? Play.Int("Part") : null,
        Order = Play.Declare<int[]>("QuestionOrder", []), First = First, IsMixed = AreMixed,
    };

    public static implicit operator Rounds(DatasetScript script)
    {
        var play = script._gameplayFSM;
        States.Declare(play, script);
        return new()
        {
            Script = script, Play = play, SetUp = dataset => Call(script, s => s.SetupDataset(dataset)), Next = question =>
                Call(script, s => s.SetupQuestion(question)),
            Number = number => Call(script, s => s.NumberOf(number), number),
            Total = script.CountVariable is { } count ? play.Int(count) : play.Int("TotalQuestions", 1), AreMixed = true,
            First = script.FirstQuestion, AnswersPerQuestion = script.AnswersPerQuestion, CountAnswers = answers =>
                Call(script, s => s.AnswersInAll, answers),
        };
    }
}
