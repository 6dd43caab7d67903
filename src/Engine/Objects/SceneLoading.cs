namespace NV.Engine;

/// <summary>A scene on its way; a routine may wait for it. It is built on another thread and placed at the start of a frame.</summary>
public sealed class SceneLoading : IStep
{
    internal SceneLoading(string name, bool beside, Scene? host)
    {
        Name = name;
        var run = Run.Current;
        if (Scenes.Source(name) is not { } building)
        {
            Fail("no loaded bundle has it");
            return;
        }
        var work = run.Work();
        building.ContinueWith(done =>
        {
            run.Post(() =>
            {
                try
                {
                    if (host is { IsLoaded: false }) return; // nobody who wants it is there any more
                    if (done.IsCompletedSuccessfully) Scene = Scenes.Place(name, done.Result, beside, host);
                    else Fail(done.Exception?.InnerException?.Message ?? "stopped");
                }
                finally { IsDone = true; } // nobody may wait for ever
            });
            work.Dispose();
        }, TaskScheduler.Default);
    }

    public string Name { get; }
    public bool IsDone { get; private set; }

    /// <summary>The loaded scene, or null when it could not be loaded; then the log says why.</summary>
    public Scene? Scene { get; private set; }

    bool IStep.Advance() => !IsDone;

    void Fail(string reason)
    {
        IsDone = true;
        Log.Error($"Scene '{Name}' can't be loaded: {reason}.");
    }
}
