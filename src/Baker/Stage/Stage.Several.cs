namespace NV.Baker;

// Questions with more than one answer.
public static partial class Stage
{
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
