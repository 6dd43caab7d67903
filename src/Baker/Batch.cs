namespace NV.Baker;

/// <summary>What is baked as one: an activity with all its files, or a scene for trials.</summary>
/// <param name="sequence">The sequencer's name for it.</param>
/// <param name="size">The number of parts that it is made of.</param>
sealed class Batch(string name, string sequence, int size, Action<Batch> make)
{
    int _made;
    bool _isDone;

    public string Name => name;

    public bool Is(string wanted) => wanted.Equals(name, StringComparison.OrdinalIgnoreCase) || wanted == sequence;

    /// <summary>How much of the batch is made, in per cent.</summary>
    public int Percent => _isDone ? 100 : Math.Min(99, 100 * _made / Math.Max(1, size));

    /// <summary>Tells that another part is made.</summary>
    public void Count() => Interlocked.Increment(ref _made);

    public void Make()
    {
        make(this);
        _isDone = true;
    }
}
