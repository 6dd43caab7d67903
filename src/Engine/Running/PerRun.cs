namespace NV.Engine;

/// <summary>
/// A static value that every run has for itself, so that many runs live side by side in one process.
/// All writable static state of engine and application lives in such cells.
/// </summary>
public sealed class PerRun<T>(Func<T>? first = null)
{
    readonly int _slot = Run.NewSlot();

    public ref T Value
    {
        get
        {
            ref var cell = ref Run.Current.Cell(_slot);
            if (cell == null) Interlocked.CompareExchange(ref cell, new Box { Value = first == null ? default! : first() }, null);
            return ref ((Box)cell!).Value;
        }
    }

    sealed class Box { public T Value = default!; }
}
