namespace NV.Activities.AffixAction;

/// <summary>Prefixes, roots and endings, of which one each makes the word. What was chosen goes where the word is built.</summary>
public abstract class PartColumns : Component
{
    /// <summary>The columns for prefixes, roots and endings, in this order.</summary>
    internal ChoiceBoard[] _columns = [];

    readonly string[] _chosen = ["", "", ""];
    readonly int[] _tries = [0, 0, 0];

    public string Prefix => _chosen[0];
    public string Root => _chosen[1];
    public string Suffix => _chosen[2];

    /// <summary>Whether no column lacks its part.</summary>
    public bool IsWhole => _columns.Zip(_chosen).All(column => !column.First.Object.IsActive || column.Second != "");

    /// <summary>The column of the part that was chosen last.</summary>
    public int Column { get; private set; }

    /// <summary>How often the child has chosen in that column.</summary>
    public int Tries => _tries[Column];

    /// <summary>Brings in the options that a script has written, but for columns that it has hidden.</summary>
    /// <param name="right">The right ones.</param>
    public IEnumerator<Wait> Deal(string[] right)
    {
        Array.Fill(_chosen, "");
        Array.Fill(_tries, 0);
        List<Routine> deals = [];
        foreach (var (i, column) in _columns.Index())
        {
            if (!column.Object.IsActive) continue;
            column._least = 1;
            string[] words = [.. column._cards.Select(card => card._word.Text).Where(word => word != "")];
            foreach (var card in column._cards) card._word.Object.IsActive = true; // of a shorter list before
            deals.Add(column.Start(column.DealInOrder("", words, Array.FindIndex(words, right[i].Says))));
        }
        foreach (var deal in deals) yield return deal;
    }

    /// <summary>Remembers a right part.</summary>
    public void Take(SceneObject? part)
    {
        if (part.Live?.Get<ChoiceCard>() is not { } card) return;
        _tries[Column = ColumnOf(card)]++;
        if (card.Number == 0) _chosen[Column] = card.Word;
    }

    /// <summary>Says a right part while it goes to its place.</summary>
    public IEnumerator<Wait> ShowFound(SceneObject? part)
    {
        var card = part!.Get<ChoiceCard>()!;
        Join(card);
        return card.Say();
    }

    public IEnumerator<Wait> ShowWrong(SceneObject? part) => _columns[ColumnOf(part!.Get<ChoiceCard>()!)].ShowWrong(part);

    /// <summary>
    /// Gives the child the right part of the column where it chose last, once it has tried that often there, and says it.
    /// </summary>
    public IEnumerator<Wait> Help(int tries)
    {
        if (Tries < tries) yield break;
        var right = RightIn(Column);
        _chosen[Column] = right.Word;
        Join(right);
        yield return right.Start(right.Say());
    }

    /// <summary>Brings the parts together that are still missing.</summary>
    public void ShowRest()
    {
        foreach (var (i, column) in _columns.Index())
            if (column.Object.IsActive && _chosen[i] == "") Join(RightIn(i));
        OnComplete();
    }

    /// <summary>Called when the word is whole.</summary>
    protected virtual void OnComplete() { }

    /// <summary>Lets a part go where the word is built.</summary>
    protected abstract void Settle(int column, ChoiceCard part);

    protected int ColumnOf(ChoiceCard part) => Array.FindIndex(_columns, column => column._cards.Contains(part));

    ChoiceCard RightIn(int column) => _columns[column]._cards.First(card => card.Object.IsActive && card.Number == 0);

    void Join(ChoiceCard part)
    {
        part.ShowRight();
        foreach (var card in _columns[ColumnOf(part)]._cards) card.IsOpen = false;
        Settle(ColumnOf(part), part);
    }
}
