using NV.Input;

namespace NV.Engine;

/// <summary>Answers that are switched on and off, wherever they stand.</summary>
public abstract class ToggleAnswers : MultiAnswerBase
{
    private protected abstract IReadOnlyList<ToggleCell> Cells { get; }

    /// <summary>Whether wrong answers that were chosen with right ones don't matter once all of these are found.</summary>
    private protected virtual bool ForgivesWrong => false;

    public override List<bool> GetStudentAnswers() => [.. Cells.Select(static cell => cell.On)];

    public override void SetAnswerOn(int answerId, bool on, bool keepCorrects) => Cells[answerId].On = on;

    public override void LockInAnswers()
    {
        var states = GetCorrectStates();
        var isSolved = AreAllCorrect;
        foreach (var (i, cell) in Cells.Index())
        {
            if (!cell.On || !cell.Clickable.IsOn) continue;
            cell.SetAnswers(states[i]);
            cell.Open(false);
            if (!states[i]) cell.Clickable.Enabled = false;
        }
        if (!isSolved && !(ForgivesWrong && AreAllCorrect)) return;
        foreach (var cell in Cells) cell.Open(false);
    }

    public override void ShowRight()
    {
        foreach (var (i, cell) in Cells.Index())
        {
            if (CorrectState[i]) cell.SetAnswers(true);
            else cell.Clear();
            cell.Open(false);
        }
    }

    /// <summary>Clicks as many answers as are still to be found, one of them wrong if it should be.</summary>
    public override void Automate(bool useCorrect)
    {
        foreach (var cell in Picks(useCorrect))
            cell.Clickable.Tap(SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(cell.Object)));
    }

    public override IEnumerable<HandMove> Moves(bool useCorrect) =>
        Picks(useCorrect).Select(static cell => new HandMove(cell.Clickable.Object));

    IEnumerable<ToggleCell> Picks(bool useCorrect)
    {
        var open = Enumerable.Range(0, Cells.Count).Where(i => !Cells[i].On && Cells[i].Clickable.IsOn).ToList();
        var right = open.FindAll(i => CorrectState[i]);
        var wrong = open.FindAll(i => !CorrectState[i]);
        for (var left = right.Count; left > 0; left--)
        {
            var pool = (useCorrect && right.Count > 0) || wrong.Count == 0 ? right : wrong;
            var picked = pool.GetRandomObject();
            pool.Remove(picked);
            useCorrect = true; // one mistake is enough
            yield return Cells[picked];
        }
    }
}
