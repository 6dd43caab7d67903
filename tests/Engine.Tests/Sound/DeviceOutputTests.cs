using Xunit;

namespace NV.Engine.Tests;

public class DeviceOutputTests
{
    /// <summary>A sound server: it ends, or hangs until somebody lets it go on.</summary>
    sealed class Server(bool hangs) : ISpeaker
    {
        public volatile bool IsAsked;

        public ManualResetEventSlim GoesOn { get; } = new(!hangs);

        public bool Put(ReadOnlySpan<float> sound)
        {
            IsAsked = true;
            GoesOn.Wait();
            return false;
        }

        public void Dispose() { }
    }

    [Fact]
    public void A_server_that_ends_is_followed_by_the_next_and_one_that_hangs_holds_up_nothing()
    {
        using var run = new SteppedRun();
        Server ends = new(hangs: false), hangs = new(hangs: true);
        var servers = new Queue<Server>([ends, hangs]);
        var output = new DeviceOutput(AudioMixer.Current, _ => servers.TryDequeue(out var server) ? server : null);
        Assert.True(SpinWait.SpinUntil(() => hangs.IsAsked, TimeSpan.FromMinutes(1)) && output.IsTaking);
        Thread.Sleep(600);
        Assert.True(output.IsTaking); // nobody has asked meanwhile: the whole machine stood still, and nothing may be skipped for that
        Assert.True(SpinWait.SpinUntil(() => !output.IsTaking, TimeSpan.FromMinutes(1))); // so the frames take over
        output.Dispose();
        hangs.GoesOn.Set();
    }
}
