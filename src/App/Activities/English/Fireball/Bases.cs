namespace NV.Activities.Fireball;

/// <summary>Counts the words that were found at the first attempt, and lets a base wake for each.</summary>
public class Bases : Component
{
    internal Tally _tally = null!;

    public int Reached { get; private set; }

    /// <param name="misses">Wrong answers before the right one.</param>
    public void Reach(int misses)
    {
        if (misses > 0) return;
        Reached++;
        _tally.Add();
    }
}
