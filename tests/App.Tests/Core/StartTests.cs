using NV.Engine;
using NV.Managers;
using NV.Network.MediaSet;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public class StartTests
{
    /// <summary>A screen says what is wrong, and goes away when it is mended.</summary>
    [Theory]
    [InlineData("services", "The local services don't start: ")]
    [InlineData("", "The program can't write its data: ")]
    public void A_folder_that_cannot_be_written_can_be_mended_while_the_program_runs(string part, string reason)
    {
        var folder = Path.Combine(Path.GetTempPath(), $"nv-start-{Guid.NewGuid():N}");
        if (part != "") Directory.CreateDirectory(folder);
        var blocked = Path.Combine(folder, part);
        File.WriteAllText(blocked, "no folder");
        using (var stepped = new SteppedRun(new() { DataFolder = folder, ContentFolder = BakedContent.Folder, Seed = 1 }))
        using (var application = Application.Start(stepped.Run)!)
        {
            Await(() => Overlay.Top is DiagnosticsVisuals);
            Assert.StartsWith(reason, ((DiagnosticsVisuals)Overlay.Top!)._failedWebRequestUrl.Text.English);
            File.Delete(blocked);
            Await(() => ActivityMetaManager.Instance!.HasActivities && Overlay.Top == null);

            void Await(Func<bool> condition) => Assert.True(stepped.PlayUntil(() =>
            {
                application.AfterFrame();
                return condition();
            }, 60));
        }
        Directory.Delete(folder, recursive: true);
    }
}
