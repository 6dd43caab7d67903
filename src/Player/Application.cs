using NV.Cloud;
using NV.Engine;
using NV.Services;

namespace NV.Player;

/// <summary>The student application in a run: its first scene, and the services on this machine where no site has its own.</summary>
sealed class Application(Run run) : IDisposable
{
    Task<LocalCloud>? _cloud;

    /// <summary>Called when a second start has handed over its launch address.</summary>
    public Action? CameToFront;

    /// <summary>Loads the first scene; false when another copy runs already and has taken over.</summary>
    public bool Begin()
    {
        FontFace.Warm();
        Scenes.Load("Root");
        return true;
    }

    /// <summary>The services start behind the first picture, which they would only delay.</summary>
    public void FirstFrameShown()
    {
        if (_cloud != null || CloudDeployment.Current.IsReady) return;
        var options = new LocalCloudOptions { DataFolder = Path.Combine(run.Options.DataFolder, "services"), ContentFolder = run.Options.ContentFolder, Time = run.Options.Time };
        _cloud = Task.Run(() => LocalCloud.Start(options));
        _cloud.ContinueWith(started => run.Post(() =>
        {
            if (started.IsCompletedSuccessfully) CloudDeployment.UseLocal(started.Result.Address);
            else Log.Error($"The local services don't start: {started.Exception?.InnerException?.Message}");
        }), TaskScheduler.Default);
    }

    public void Dispose()
    {
        if (_cloud is { IsCompletedSuccessfully: true }) _cloud.Result.DisposeAsync().AsTask().Wait(TimeSpan.FromSeconds(5));
    }
}
