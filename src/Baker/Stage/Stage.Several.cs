namespace NV.Baker;

// Questions with more than one answer.
public static partial class Stage
{
    /// <summary>All that an activity needs in which the parts of a word are tapped in their order.</summary>
    /// <param name="parts">The variable with them.</param>
    /// <param name="deal">Sets the variables, if no field of the question does.</param>
    public static IEnumerable<SceneObject> TapInOrder(Rounds rounds, WordPicture asks, ChoiceBoard board, string say, string es,
        Var<string> skill, Var<string> word, Var<string[]> parts, params MachineAction[] deal)
    {
        board._isMixed = true;
        var answers = new SeveralAnswers { _board = board, _whole = asks };
        return TapSeveral(rounds, asks, answers, say, es, skill, word, [.. deal, Call(answers, a => a.Deal(parts))],
            ScoredQuestionType.OrderMatters);
    }

    /// <summary>The same where everything that a script has marked is to be found.</summary>
    public static IEnumerable<SceneObject> FindAll(Rounds rounds, WordPicture asks, ChoiceBoard board, string say, string es,
        Var<string> skill, Var<string> word, params MachineAction[] deal)
    {
        var answers = new SeveralAnswers { _board = board };
        return TapSeveral(rounds, asks, answers, say, es, skill, word, [.. deal, Call(answers, a => a.DealMarked())]);
    }

    static IEnumerable<SceneObject> TapSeveral(Rounds rounds, WordPicture asks, SeveralAnswers answers, string say, string es,
        Var<string> skill, Var<string> word, MachineAction[] deal, ScoredQuestionType type = ScoredQuestionType.MultipleChoice)
    {
        var (play, board) = (rounds.Play, answers._board);
        var mascot = LiveMascot();
        var clip = play.Declare<AudioClip?>("WordClip");
        var several = Several(play, answers, skill, [.. deal, Call(asks, a => a.Show(word))],
            [Call(asks, a => a.Clip, clip), .. Asks(play, say, es, clip)]);
        several.RecordType = type;
        play.States = Questions(rounds, mascot, [several]);
        return [mascot.Object, asks.Object, board.Object];
    }

    /// <summary>More than one answer of a board is to be tapped.</summary>
    public static Exercise Several(StateMachine play, SeveralAnswers answers, Var<string> skill, MachineAction[] show, MachineAction[] ask)
    {
        var board = answers._board;
        Var<bool> isComplete = play.Bool("IsComplete"), isDealt = play.Bool("IsDealt");
        var picked = play.Thing("Picked");
        board.Object.Add(answers);
        return new(skill)
        {
            Show = [.. show, Call(board, b => b.IsDealt, isDealt)], IsAskable = isDealt, Answers = board.Object,
            Ask = board._saysAll ? [.. ask, Call(board, b => b.SayUntilChosen())] : ask,
            Answer = [new WaitForAnyInput { ParentObject = board.Object, StoreClickedGameObject = picked }],
            Judge =
            [
                Call(board, b => b.NumberOf(picked), play.Int("Response")),
                new IsGameObjectCorrect { GameObject = picked, IsCorrect = play.Bool("IsRight") },
                    Call(answers, a => a.Take(picked), isComplete),
            ],
            Wrong = [Call(board, b => b.ShowWrong(picked))], Return = [Call(answers, a => a.Reopen())], IsComplete = isComplete,
            Tell = [Call(answers, a => a.ShowRest())],
        };
    }
}
