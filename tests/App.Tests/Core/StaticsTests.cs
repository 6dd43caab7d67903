using NV.Engine;
using NV.Engine.Tests;
using Xunit;

namespace NV.App.Tests;

public class StaticsTests
{
    [Fact]
    public void Runs_share_no_state()
    {
        using var run = new SteppedRun();
        Assert.Equal("", string.Join('\n', Statics.Writable(typeof(ManagerInstance<>).Assembly)));
    }
}
