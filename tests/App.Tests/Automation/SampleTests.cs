using System.Collections.Concurrent;
using NV.Engine;
using NV.Managers;
using NV.Player;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

public class SampleTests
{
    /// <summary>They show components and actions that no activity may have yet. Their words have no voices.</summary>
    [Fact]
    public void Nothing_breaks_while_the_auto_player_tries_out_the_scenes_for_trials()
    {
        string[] others = ["root", "automation", "prefabs", "avatarhairs", "avatarlooks", "stage"];
        ConcurrentBag<string> faults = [];
        SteppedApplication.ForEach(Directory.GetFiles(Path.Combine(BakedContent.Folder, "program"))
            .Select(file => Path.GetFileName(file)).Except(others), scene =>
        {
            using var application = new SteppedApplication(BakedContent.Folder);
            application.Stepped.PlayUntil(() => NavBarManager.Instance != null, 10);
            Log.Written += line =>
            {
                if (line.Kind == LogKind.Exception) faults.Add($"{scene}: {line.Message}\n{line.Trace}");
            };
            var loading = Scenes.Load(scene);
            if (!application.Stepped.PlayUntil(() => loading.IsDone, 10) || loading.Scene == null) faults.Add($"{scene} doesn't come");
            AutomationManager.Instance!.IsOn = true;
            application.Stepped.Play(10);
        });
        Assert.Empty(faults);
    }
}
