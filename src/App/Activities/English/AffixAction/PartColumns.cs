namespace NV.Activities.AffixAction;

/// <summary>Prefixes, roots and endings, of which one each makes the word. What was chosen goes where the word is built.</summary>
public abstract class PartColumns : Component
{
    /// <summary>In that order.</summary>
    internal ChoiceBoard[] _columns = [];

    readonly string[] _chosen = ["", "", ""];

    public string Prefix => _chosen[0];
    public string Root => _chosen[1];
    public string Suffix => _chosen[2];

    /// <summary>Where the part was that was chosen last.</summary>
    public int Column { get; private set; }

    /// <summary>Brings in the options that a script has written, but for columns that it has hidden.</summary>
    /// <param name="right">The right ones.</param>
    public IEnumerator<Wait> Deal(string[] right)
    {
        Array.Fill(_chosen, "");
        List<Routine> deals = [];
        foreach (var (i, column) in _columns.Index())
        {
            if (!column.Object.IsActive) continue;
            string[] words = [.. column._cards.Select(card => card._word.Text).Where(word => word != "")];
            foreach (var card in column._cards) card._word.Object.IsActive = true; // of a shorter list before
            deals.Add(column.Start(column.DealInOrder("", words, Array.IndexOf(words, right[i]))));
        }
        foreach (var deal in deals) yield return deal;
    }

    /// <summary>Remembers a right part.</summary>
    public void Take(SceneObject? part)
    {
        if (part.Live?.Get<ChoiceCard>() is not { } card) return;
        Column = ColumnOf(card);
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

    /// <summary>Brings the parts together that are still missing.</summary>
    public void ShowRest()
    {
        foreach (var (i, column) in _columns.Index())
            if (column.Object.IsActive && _chosen[i] == "") Join(column._cards.First(card => card.Object.IsActive && card.Number == 0));
        OnComplete();
    }

    /// <summary>The word is whole.</summary>
    protected virtual void OnComplete() { }

    /// <summary>Lets a part go where the word is built.</summary>
    protected abstract void Settle(int column, ChoiceCard part);

    protected int ColumnOf(ChoiceCard part) => Array.FindIndex(_columns, column => column._cards.Contains(part));

    void Join(ChoiceCard part)
    {
        part.ShowRight();
        part.IsOpen = false;
        Settle(ColumnOf(part), part);
    }
}
