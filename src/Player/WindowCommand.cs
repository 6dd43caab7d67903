using System.Diagnostics;
using System.Runtime.InteropServices;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.MediaSet;

namespace NV.Player;

/// <summary>Opens the window and runs the application in it until somebody closes either.</summary>
static class WindowCommand
{
    /// <param name="address">A launch address, or empty.</param>
    public static int Run(string address) => Run(address, Folders.Data, "Root");

    /// <summary>Shows one scene alone, which leaves no trace in the data folder.</summary>
    public static int RunScene(string scene)
    {
        using var folder = Folders.Temporary();
        return PictureCommand.IsOfProgram(scene) ? Run("", folder.Path, scene) : Run("", folder.Path, "Root", activity: scene);
    }

    static int Run(string address, string dataFolder, string scene, string activity = "")
    {
        var options = new RunOptions { DataFolder = dataFolder, ContentFolder = Folders.Content, LaunchAddress = address,
            CameraPicture = Folders.CameraPicture };
        using var run = new Run(options);
        using var entered = run.Enter();
        Log.Written += line =>
        {
            if (Log.IsOnConsole(line.Kind))
                Console.Error.WriteLine($"{line.Kind}: {line.Message}{(line.Trace == "" ? "" : "\n")}{line.Trace}");
        };
        using var application = Application.Start(run, scene);
        if (application == null)
        {
            Console.Error.WriteLine("The program is open already, and has come to the front. After an update, close it, and start it again.");
            return 0;
        }
        ScreenReader.Voice = new SpeakingVoice();
        using var window = new Window("Nuvela");
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Close);
        for (var last = Stopwatch.GetTimestamp(); !run.WantsToQuit;)
        {
            var now = Stopwatch.GetTimestamp();
            if (!window.Frame(run, Stopwatch.GetElapsedTime(last, now).TotalSeconds)) break;
            last = now;
            application.AfterFrame();
            if (activity != "" && ActivityMetaManager.Instance is { HasActivities: true })
            {
                GlobalEventManager.Instance!.ChangeActivity(activity, PictureCommand.FirstDataset(activity), 0, Language.None, null);
                activity = "";
            }
            var left = TimeSpan.FromSeconds(1.0 / Clock.FrameRate) - Stopwatch.GetElapsedTime(now);
            if (left > TimeSpan.Zero) Thread.Sleep(left);
        }
        return 0;

        // As when the window is closed; whoever can't wait for that asks twice.
        void Close(PosixSignalContext signal) => (signal.Cancel, run.WantsToQuit) = (!run.WantsToQuit, true);
    }
}
