using NV.Player;
using Xunit;

namespace NV.Engine.Tests;

public class BusySceneTests
{
    [Fact]
    public void A_busy_frame_takes_no_memory()
    {
        using (BusyScene.Start()) Assert.Equal((900, 20), (Scenes.FindAll<Component>().Count, Machines.Running.Count));
        // How long it takes is for a machine that does nothing else: `./run bench` tells.
        Assert.Equal(0, Allocated.Least(FrameMeasures.All.Single(measure => measure.Unit == "B").Take));
    }
}
