using NV.Cloud;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Services;

namespace NV.Player;

/// <summary>
/// The student application in a run: its first scene, and the services on this machine where no site has its own. Of a data folder
/// only one copy runs.
/// </summary>
sealed class Application : IDisposable
{
    const double RetryTime = 5; // seconds

    readonly Run _run;
    readonly RunningCopy _copy;
    Task<LocalCloud>? _cloud;
    SceneLoading _firstScene = null!;
    double _nextTry;

    Application(Run run, RunningCopy copy) => (_run, _copy) = (run, copy);

    /// <summary>The services on this machine, once they run.</summary>
    public LocalCloud? Cloud => _cloud is { IsCompletedSuccessfully: true } ? _cloud.Result : null;

    /// <summary>Loads the first scene. Null when another copy runs, which has the launch address now.</summary>
    public static Application? Start(Run run, string scene = "Root")
    {
        if (Claim(run.Options, out var isTaken) is not { } copy) return isTaken ? null
            : throw new CommandException("The program runs already, but doesn't answer.");
        var application = new Application(run, copy);
        copy.Listen(run, application.Open);
        FontFace.Warm();
        Bootstrapper.Warm();
        application._firstScene = Scenes.Load(scene);
        if (application._firstScene.IsDone) throw new CommandException($"There is no scene '{scene}'.");
        return application;
    }

    /// <summary>Called after each frame: the services start once the first scene is seen, which they would only delay.</summary>
    public void AfterFrame()
    {
        if (!_firstScene.IsDone || _cloud != null || CloudDeployment.Current.IsReady || Clock.RealNow < _nextTry) return;
        var options = new LocalCloudOptions { DataFolder = Path.Combine(_run.Options.DataFolder, "services"),
            ContentFolder = _run.Options.ContentFolder, Time = _run.Options.Time };
        _cloud = Task.Run(() => LocalCloud.Start(options));
        _cloud.ContinueWith(started => _run.Post(() =>
        {
            if (started.IsCompletedSuccessfully)
            {
                if (started.Result.Repair != "") Log.Error(started.Result.Repair);
                CloudDeployment.UseLocal(started.Result.Address);
            }
            else Fail($"The local services don't start: {started.Exception?.InnerException?.Message}");
        }), TaskScheduler.Default);
    }

    public void Dispose()
    {
        if (_cloud is { IsCompletedSuccessfully: true }) _cloud.Result.DisposeAsync().AsTask().Wait(TimeSpan.FromSeconds(5));
        _copy.Dispose();
    }

    static RunningCopy? Claim(RunOptions options, out bool isTaken)
    {
        try { return RunningCopy.Claim(options.DataFolder, options.LaunchAddress, out isTaken); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new CommandException($"The program can't write its data: {exception.Message}");
        }
    }

    /// <summary>Nobody can sign in without services, so a screen says that they are missing, and they are tried again.</summary>
    void Fail(string reason)
    {
        (_cloud, _nextTry) = (null, Clock.RealNow + RetryTime);
        Log.Error(reason);
        Diagnostics.Instance.Live?.HardFail(reason, recoverable: true);
    }

    /// <summary>A second start wants this window.</summary>
    void Open(string address)
    {
        _run.WantsToBeSeen = true;
        if (address != "") DeepLinks.Open(address);
    }
}
