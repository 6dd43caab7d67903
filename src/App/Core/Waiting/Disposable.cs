/// <summary>
/// Releases something exactly once: when disposed of, or else after nobody holds it any more. Both happen on the main thread.
/// </summary>
public abstract class Disposable : IDisposable
{
    readonly Run? _run = Run.IsEntered ? Run.Current : null;
    bool disposed;

    ~Disposable()
    {
        if (!disposed) _run?.Post(Dispose);
    }

    public virtual void Dispose() => Dispose(true);

    public void Dispose(bool disposing)
    {
        if (disposed) return;
        disposed = true;
        GC.SuppressFinalize(this);
        InternalDispose();
    }

    protected virtual void InternalDispose() { }
}
