using NV.Cloud;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.MediaSet;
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
    RunningCopy? _copy;
    Task<LocalCloud>? _cloud;
    SceneLoading _firstScene = null!;
    double _nextTry;

    Application(Run run) => _run = run;

    /// <summary>The services on this machine, once they run.</summary>
    public LocalCloud? Cloud => _cloud is { IsCompletedSuccessfully: true } ? _cloud.Result : null;

    /// <summary>
    /// Loads the first scene. Null when another copy runs, which has the launch address now. A folder that can't be written ends nothing
    /// here: a screen will say so.
    /// </summary>
    public static Application? Start(Run run, string scene = "Root")
    {
        var application = new Application(run);
        if (application.Claim(out var isTaken) == "" && application._copy == null) return isTaken ? null
            : throw new CommandException("The program runs already, but doesn't answer.");
        FontFace.Warm();
        Bootstrapper.Warm();
        application._firstScene = Scenes.Load(scene);
        if (application._firstScene.IsDone) throw CommandException.NoScene(scene);
        return application;
    }

    /// <summary>Called after each frame: the services start once the first scene is seen, which they would only delay.</summary>
    public void AfterFrame()
    {
        if (!_firstScene.IsDone || Clock.RealNow < _nextTry || (_copy == null && !ClaimAgain())) return;
        if (_cloud != null || CloudDeployment.Current.IsReady) return;
        var options = new LocalCloudOptions { DataFolder = Path.Combine(_run.Options.DataFolder, "services"),
            ContentFolder = _run.Options.ContentFolder, Time = _run.Options.Time };
        var work = _run.Work();
        _cloud = Task.Run(() => LocalCloud.Start(options));
        _cloud.ContinueWith(started =>
        {
            _run.Post(() =>
            {
                if (started.IsCompletedSuccessfully)
                {
                    if (started.Result.Repair != "") Log.Error(started.Result.Repair);
                    CloudDeployment.UseLocal(started.Result.Address);
                    Recover();
                }
                else Fail(ShellTexts.With($"The local services don't start: {Label.Plain(started.Exception?.InnerException?.Message ?? "")}"));
            });
            work.Dispose();
        }, TaskScheduler.Default);
    }

    public void Dispose()
    {
        GlobalEventManager.Instance.Live?.Ending.Close();
        if (_cloud is { IsCompletedSuccessfully: true }) _cloud.Result.DisposeAsync().AsTask().Wait(TimeSpan.FromSeconds(5));
        _copy?.Dispose();
    }

    /// <summary>Takes the data folder, unless another copy has it. Answers why it can't be written, if so.</summary>
    string Claim(out bool isTaken)
    {
        isTaken = false;
        try { _copy = RunningCopy.Claim(_run.Options.DataFolder, _run.Options.LaunchAddress, out isTaken); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { return exception.Message; }
        _copy?.Listen(_run, Open);
        return "";
    }

    /// <summary>Tries again to claim the data folder: until it can be written, nothing could be kept, and nobody signs in.</summary>
    bool ClaimAgain()
    {
        if (Claim(out _) is { Length: > 0 } reason) Fail(ShellTexts.With($"The program can't write its data: {Label.Plain(reason)}"));
        else if (_copy == null) _run.WantsToQuit = true; // another copy was sooner
        else if (CloudDeployment.Current.IsReady) Recover();
        return _copy != null;
    }

    /// <summary>Shows that the services are missing, and tries them again: nobody can sign in without them.</summary>
    void Fail(ShellMessage reason)
    {
        (_cloud, _nextTry) = (null, Clock.RealNow + RetryTime);
        Log.Error(reason.English);
        Diagnostics.Instance.Live?.HardFail(reason, recoverable: true);
    }

    void Recover()
    {
        if (_nextTry > 0) Diagnostics.Instance.Live?.Recover();
    }

    /// <summary>Brings the window to the front, as a second start of the program wants it.</summary>
    void Open(string address)
    {
        _run.WantsToBeSeen = true;
        if (ActivityMetaManager.IsOutdated) NavBarManager.Instance.Live?._forcedPopup.Show(ShellTexts.Show(StaticData.UpdatedNotice));
        if (address != "") DeepLinks.Open(address);
    }
}
