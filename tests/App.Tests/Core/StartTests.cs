using NV.Cloud;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public class StartTests
{
    [Fact]
    public void Services_that_do_not_start_can_be_tried_again()
    {
        var folder = Directory.CreateTempSubdirectory("nv-start").FullName;
        var blocked = Path.Combine(folder, "services");
        File.WriteAllText(blocked, "no folder");
        using (var stepped = new SteppedRun(new() { DataFolder = folder, ContentFolder = BakedContent.Folder, Seed = 1 }))
        using (var application = Application.Start(stepped.Run)!)
        {
            Await(() => Overlay.Top is DiagnosticsVisuals);
            File.Delete(blocked);
            stepped.Play(0.5);
            SyntheticPointer.Click(((DiagnosticsVisuals)Overlay.Top!)._logoutButton.Object);
            Await(() => ActivityMetaManager.Instance!.HasActivities && Overlay.Top == null);

            void Await(Func<bool> condition) => Assert.True(stepped.PlayUntil(() =>
            {
                application.AfterFrame();
                Thread.Sleep(1); // the services start beside the frames
                return condition();
            }, 60));
        }
        Directory.Delete(folder, recursive: true);
    }
}
