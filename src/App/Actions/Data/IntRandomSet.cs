namespace NV.FSMActions.Data;

/// <summary>Draws whole numbers, each at most once.</summary>
public class IntRandomSet : OneShotAction
{
    public Var<int> RandomIntsToReturn = 0;
    public Var<int> Min = 0, Max = 100;

    /// <summary>Whether the greatest number can be drawn, too.</summary>
    public bool InclusiveMax;
    [Output] public Var<int[]>? SaveTo;

    protected override void Act()
    {
        var below = InclusiveMax ? Math.Min(Max.Value, int.MaxValue - 1) + 1 : Max.Value;
        var wanted = (int)Math.Min(RandomIntsToReturn.Value, Math.Max(1, (long)below - Min.Value));
        if (wanted < RandomIntsToReturn.Value)
            Log.Error($"{Machine!.Describe()} wants {RandomIntsToReturn.Value} different numbers, but there are only {wanted}.");
        var drawn = new List<int>();
        while (drawn.Count < wanted)
            if (Chance.Int(Min.Value, below) is var number && !drawn.Contains(number)) drawn.Add(number);
        SaveTo?.Value = [.. drawn];
    }
}
