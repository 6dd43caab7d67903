namespace NV.Baker;

/// <summary>Makes an exercise of answers and of what asks.</summary>
public static class Asking
{
    /// <summary>Asks for a word, and deals the right answer and the wrong ones.</summary>
    /// <param name="asks">Shows the word, or only lets it be heard: a bubble, or a thing of the place.</param>
    public static Exercise Ask(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, Var<string> right, params Var<string>[] wrong) =>
        Ask(rounds, asks, say, es, word, [.. Lacks(asks, right), new CallMethod(board, nameof(ChoiceBoard.Deal), [skill, right, .. wrong])],
            board.Object, (show, ask) => Exercises.Choice(rounds.Play, board, [skill], show, ask));

    /// <summary>Asks for a word. Actions of the scene deal the answers.</summary>
    /// <param name="deal">Deals the answers, and before that sets the variables, unless these are fields of the question.</param>
    public static Exercise Ask(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, params MachineAction[] deal) =>
        Ask(rounds, asks, say, es, word, deal, board.Object, (show, ask) => Exercises.Choice(rounds.Play, board, [skill], show, ask));

    /// <summary>Asks for a word. The wrong answers come from a list.</summary>
    /// <param name="before">Finds the right answer.</param>
    public static Exercise Ask(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, Var<string> right, Var<string[]> among, params MachineAction[] before) =>
        Ask(rounds, asks, say, es, word, [.. before, .. Lacks(asks, right), Call(board, b => b.DealAmong(skill, right, among))],
            board.Object, (show, ask) => Exercises.Choice(rounds.Play, board, [skill], show, ask));

    /// <summary>Asks for a word. The wrong answers are the words of other questions.</summary>
    public static Exercise AskAmongAll(this ChoiceBoard board, DatasetScript script, WordPicture asks, string say, string es,
        Var<string> skill, Var<string> word)
    {
        var (words, field) = (script._gameplayFSM.Declare<string[]>("Words", []), word.Name);
        return board.Ask(script, asks, say, es, skill, word, right: word, among: words, Call(script, s => s.AllTexts(field), words));
    }

    /// <summary>Asks for the parts of a word, to be tapped in their order.</summary>
    /// <param name="deal">Sets the variables, unless these are fields of the question.</param>
    public static Exercise AskInOrder(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, Var<string[]> parts, params MachineAction[] deal)
    {
        board._isMixed = true;
        board._way?._isCleared = true;
        var answers = new SeveralAnswers { _board = board, _whole = asks };
        if (asks is AskedQuestion { _wholeCard: not null }) board.WithoutChecks(); // there is one on the card
        var exercise = Ask(rounds, asks, say, es, word, [.. deal, Call(answers, a => a.Deal(parts))], board.Object,
            (show, ask) => Exercises.Several(rounds.Play, answers, skill, show, ask));
        exercise.RecordType = ScoredQuestionType.OrderMatters;
        exercise.Further = States.StillMore("What comes next?", es: "¿Qué sigue?");
        return exercise;
    }

    /// <summary>
    /// All right answers are to be found. A script writes the answers on the things, and marks the right ones: see <see
    /// cref="Boards.Writable"/>.
    /// </summary>
    public static Exercise AskForAll(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, params MachineAction[] deal)
    {
        var answers = new SeveralAnswers { _board = board };
        board._way?._isCleared = true;
        return Ask(rounds, asks, say, es, word, [.. deal, Call(answers, a => a.DealMarked())], board.Object,
            (show, ask) => Exercises.Several(rounds.Play, answers, skill, show, ask));
    }

    /// <summary>Asks for several right answers, all of which are to be found.</summary>
    public static Exercise Ask(this ChoiceBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, Var<string>[] right, Var<string>[] wrong)
    {
        var answers = new SeveralAnswers { _board = board };
        board._way?._isCleared = true;
        Var<string[]> all = rounds.Play.Declare<string[]>(say + " right", []), others = rounds.Play.Declare<string[]>(say + " wrong", []);
        return Ask(rounds, asks, say, es, word,
            [new Gather(all, right), new Gather(others, wrong), Call(answers, a => a.DealAll(skill, all, others))], board.Object,
            (show, ask) => Exercises.Several(rounds.Play, answers, skill, show, ask));
    }

    /// <summary>Asks for all answers to be put where they belong.</summary>
    /// <param name="deal">Deals them, and says what belongs where.</param>
    public static Exercise Ask(this PlacingBoard board, Rounds rounds, WordPicture asks, string say, string es, Var<string> skill,
        Var<string> word, MachineAction deal) =>
        Ask(rounds, asks, say, es, word, [deal], board.Object, (show, ask) => Exercises.Placing(rounds.Play, board, skill, show, ask));

    static MachineAction[] Lacks(WordPicture asks, Var<string> right) =>
        asks is GappedSentence sentence ? [Call(sentence, s => s.Lack(right))] : [];

    internal static Exercise Ask(Rounds rounds, WordPicture asks, string say, string es, Var<string> word, MachineAction[] deal,
        SceneObject answers, Func<MachineAction[], MachineAction[], Exercise> answered)
    {
        var clip = rounds.Play.Declare<AudioClip?>("WordClip");
        var exercise = answered([.. deal, Call(asks, a => a.Show(word))],
            [Call(asks, a => a.Clip, clip), .. Voice.Asks(rounds.Play, say, es, clip)]);
        asks.IsTold();
        var way = answers.Get<Way>();
        SceneObject?[] seen = [.. way?._places ?? [], asks.Object, answers, way?._carried];
        (exercise.Name, exercise.Things) = (say, [.. seen.OfType<SceneObject>().Where(thing => thing.Parent == null)]);
        if (!word.IsLiteral) exercise.Subject = word;
        return exercise;
    }

    /// <summary>
    /// Asks as a test does: a chosen answer turns blue and goes to its place, if it has one. The child can choose another one until it taps
    /// the check in the bar.
    /// </summary>
    /// <param name="fills">A sentence in whose gap the chosen answer can be read.</param>
    public static Exercise AsTest(this Exercise exercise, Rounds rounds, GappedSentence? fills = null)
    {
        var board = exercise.Answers!.Get<ChoiceBoard>()!;
        var picked = rounds.Play.Thing("Picked");
        (exercise.IsTest, exercise.IsSubmitted, exercise.IsAnswer) = (true, true, rounds.Play.Bool("IsChosen", true));
        var word = rounds.Play.Text("Chosen");
        if (fills != null) board.TakeFrom(fills._gap);
        exercise.Look = [Call(board, b => b.Choose(picked)),
            .. fills == null ? [] : (MachineAction[])[Call(board, b => b.Chosen, word), Call(fills, f => f.Fill(word, "#D5E4FF"))]];
        exercise.Change =
        [
            new WaitForAnyInput { ParentObject = board.Object, StoreClickedGameObject = picked, EventToCall = "Changed", Wait = false,
                IsOptional = true },
        ];
        exercise.Take = [];
        return exercise;
    }

    /// <summary>Lets each answer count for the skill with which its script has marked it.</summary>
    public static Exercise CountsAsMarked(this Exercise exercise, StateMachine play)
    {
        var skill = play.Text("MarkedSkill");
        exercise.Skills = [skill];
        exercise.BeforeJudge(new GetCorrectAnswerId { GameObject = play.Thing("Picked"), CorrectAnswerId = skill });
        return exercise;
    }

    /// <summary>Records say more of the answers than what stands on them: see <see cref="ChoiceBoard.Record"/>.</summary>
    /// <param name="about">The word that they are about, if they are about one.</param>
    public static Exercise Recorded(this Exercise exercise, Var<string>? about = null)
    {
        exercise.AfterJudge(Call(exercise.Answers!.Get<ChoiceBoard>()!, b => b.Record(about ?? "")));
        return exercise;
    }

    /// <summary>Finds a text for the word of each question, such as its meaning, if the questions themselves have none.</summary>
    /// <param name="text">The variable that gets it, before anything is shown.</param>
    /// <param name="otherwise">The text of all other words, with '…' for the word; without it such a question is passed over.</param>
    public static Exercise Knowing(this Exercise exercise, Var<string> text, Var<string> word,
        IEnumerable<(string Word, string Text)> known, string? otherwise = null)
    {
        var texts = new WordTexts { _words = [.. known.Select(entry => entry.Word)], _texts = [.. known.Select(entry => entry.Text)],
            _otherwise = otherwise };
        exercise.Things = [Stage.Group("Texts", []), .. exercise.Things];
        exercise.Things[0].Add(texts);
        exercise.BeforeShow(Call(texts, t => t.Of(word), text));
        return exercise;
    }

    /// <summary>Lets the mascot help with the word after a wrong answer: with a sentence that has it, or a rule about it.</summary>
    public static Exercise Explained(this Exercise exercise, Mascot mascot, Var<string> word, IEnumerable<(string Word, string Text)> known)
    {
        var texts = new WordTexts { _words = [.. known.Select(entry => entry.Word)], _texts = [.. known.Select(entry => entry.Text)] };
        mascot.Object.Add(texts);
        exercise.AfterHelps(Call(texts, t => t.Say(word)));
        return exercise;
    }

    /// <summary>
    /// Lets each tile be a question of its own. It counts by the number of tries, and earns a coin. A tile that was dropped wrong too often
    /// goes to its place.
    /// </summary>
    public static void CountTiles(this Exercise placing, StateMachine play, PlacingBoard board)
    {
        Var<int> misses = play.Int("Misses");
        (placing.IsChosen, placing.CountsParts, placing.IsOver) = (true, true, placing.IsComplete);
        (board._countsEach, placing.HasCoin) = (true, false);
        placing.AfterJudge(Call(board, b => b.NumberOf(play.Thing("Tile")), play.Int("AnswerNumber")),
            Call(board, b => b.TriesOf(play.Thing("Tile")), play.Int("Attempt")));
        placing.Return =
        [
            Call(board, b => b.HelpWith(play.Thing("Tile"), Exercises.MostMisses)), Call(board, b => b.IsDone, placing.IsComplete!),
        ];
        placing.BeforeFound(new SetProgressByNumber { Value = misses });
    }
}
