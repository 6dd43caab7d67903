namespace NV.Engine;

/// <summary>Something that is made on another thread; a routine may wait for it. It arrives at the start of a frame.</summary>
public sealed class Loading<T> : IStep where T : class
{
    /// <param name="arrived">Called on the main thread, before anybody sees the result.</param>
    internal Loading(Func<T?> make, Action<T>? arrived = null)
    {
        var run = Run.Current;
        var work = run.Work();
        Task.Run(() =>
        {
            using var entered = run.Enter();
            T? result = null;
            try { result = make(); }
            catch (Exception exception)
                when (exception is IOException or InvalidDataException
                or UnauthorizedAccessException) { Log.Error($"{exception.Message}."); }
            catch (Exception exception) { Log.Exception(exception); }
            run.Post(() =>
            {
                IsDone = true; // whatever comes of it: nobody may wait for ever
                if (result != null) arrived?.Invoke(result);
                Result = result;
            });
            work.Dispose();
        });
    }

    public bool IsDone { get; private set; }

    /// <summary>What was loaded: null until it is done, and when it failed; then the log says why.</summary>
    public T? Result { get; private set; }

    bool IStep.Advance() => !IsDone;
}
