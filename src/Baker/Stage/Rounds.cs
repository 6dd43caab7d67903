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

    /// <summary>Brings the question of that number into the variables; left out where all questions are there from the start.</summary>
    public Func<Var<int>, MachineAction>? Next { get; init; }

    /// <summary>The number of questions, known once the dataset is read.</summary>
    public required Var<int> Total { get; init; }

    /// <summary>The number of the first question.</summary>
    public int First { get; init; } = 1;

    /// <summary>
    /// Puts the present question's own number in the dataset, by which records know it, in the place of that by which the machine asks for
    /// it. Needed wherever a script mixes them itself; a <see cref="DatasetScript"/> tells it.
    /// </summary>
    public Func<Var<int>, MachineAction>? Number { get; init; }

    /// <summary>
    /// Chance decides in which order they are asked. So it is with the questions of a <see cref="DatasetScript"/> and with lists, unless
    /// theirs means something: see <see cref="Stage.InOrder"/>.
    /// </summary>
    public bool AreMixed { get; init; }

    /// <summary>
    /// All questions come with the first exercise, then all again with the next: the same answer is never right twice running.
    /// </summary>
    public bool AreRepeated { get; init; }

    /// <summary>How often the child answers before the next question comes; a variable where questions differ.</summary>
    public Var<int> AnswersPerQuestion { get; init; } = 1;

    /// <summary>How many coins it earns, where that isn't one for each answer.</summary>
    public Var<int>? CoinsPerQuestion { get; init; }

    /// <summary>Tells how often the child answers in all, where that isn't the number of questions.</summary>
    public Func<Var<int>, MachineAction>? CountAnswers { get; init; }

    /// <summary>Finds out the number of questions, where reading the dataset doesn't tell it.</summary>
    public Func<Var<int>, MachineAction>? CountQuestions { get; init; }

    /// <summary>What the present question is about, where there is one for each item of a list.</summary>
    public Var<string> Item { get; init; } = "";

    /// <summary>For scripts that write whole lists at once: there is a question for each item.</summary>
    public static Rounds OverList(StateMachine play, Func<Var<int>, MachineAction> setUp, Var<string[]> items)
    {
        var item = play.Text("Item");
        return new()
        {
            Play = play, SetUp = setUp, Next = question => new Pick(items, question, item), Item = item, First = 0,
            Total = play.Int("AnswersInAll"), CountAnswers = answers => new Length(items, answers), AreMixed = true,
        };
    }

    /// <summary>What has to be there before anything is shown, once the dataset is read: recordings, names.</summary>
    public MachineAction[] Prepare { get; init; } = [];

    /// <summary>What comes before the first question; it leads on to the state "Next".</summary>
    public State[] Introduction { get; init; } = [];

    /// <summary>What comes after the last question; it leads on to the state "End".</summary>
    public State[] Review { get; init; } = [];

    /// <summary>Takes the last question away before the next one comes.</summary>
    internal MachineAction[] Clear { get; init; } = [];

    /// <summary>Learns from the scene how many exercises a question has.</summary>
    internal DatasetScript? Script { get; private init; }

    /// <summary>Scripts that introduce something say so in their names, by which the curriculum knows them, too.</summary>
    internal bool IsIntroduction => Script?.GetType().Name.Contains("Intro", StringComparison.OrdinalIgnoreCase) == true;

    /// <summary>For scripts that don't tell how many questions they have: all of them.</summary>
    public static Rounds OverAll(DatasetScript script) => (Rounds)script with
    {
        Total = script._gameplayFSM.Int("QuestionsInAll"), CountQuestions = total => Call(script, s => s.QuestionsInAll, total),
    };

    /// <summary>Finds out which question comes in a turn.</summary>
    /// <param name="turn">Left out, the last one.</param>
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
