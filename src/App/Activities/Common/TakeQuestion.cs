namespace NV.Activities;

/// <summary>
/// Says which question of a dataset comes in a turn: most of the time in an order of chance, so that nobody finds an answer in it, nor
/// learns it by heart.
/// </summary>
public sealed class TakeQuestion : OneShotAction
{
    /// <summary>
    /// Which turn it is; left out, the last one. If there are more turns than questions, all questions come again, in another order.
    /// </summary>
    public Var<int>? Turn;

    public Var<int> Count = 0;
    [Output] public Var<int> Question = 0;

    /// <summary>How often all questions have come before.</summary>
    [Output] public Var<int>? Round;

    /// <summary>The numbers of the questions in the order of their turns, as far as that is decided.</summary>
    [Output] public Var<int[]> Order = null!;

    /// <summary>The number of the first question, and of the first turn.</summary>
    public int First;

    public bool IsMixed;

    protected override void Act()
    {
        PassOver.Forget(Machine!);
        var turn = Turn == null ? Count.Value - 1 : Turn.Value - First;
        while (Order.Value.Length <= turn) Order.Value = [.. Order.Value, .. Deal(Order.Value)];
        Question.Value = Order.Value[turn];
        Round?.Value = turn / Count.Value;
    }

    /// <summary>Shuffles the questions so that none comes twice running.</summary>
    int[] Deal(int[] before)
    {
        int[] numbers = [.. Enumerable.Range(First, Count.Value)];
        if (!IsMixed) return numbers;
        do numbers.Shuffle();
        while (before.Length > 0 && numbers.Length > 1 && numbers[0] == before[^1]);
        return numbers;
    }
}
