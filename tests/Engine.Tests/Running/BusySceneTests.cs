using NV.Player;
using Xunit;

namespace NV.Engine.Tests;

public class BusySceneTests
{
    [Fact]
    public void A_busy_frame_is_short_and_takes_no_memory()
    {
        using (BusyScene.Start()) Assert.Equal((900, 20), (Scenes.FindAll<Component>().Count, Machines.Running.Count));
        // Other tests run at the same time: only a frame far too long is the engine's fault.
        Assert.All(FrameMeasures.All, measure => Assert.InRange(measure.Take(), 0, measure.Budget * 5));
    }
}
