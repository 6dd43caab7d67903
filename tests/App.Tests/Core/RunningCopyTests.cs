using NV.Engine;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public class RunningCopyTests
{
    [Fact]
    public void A_second_start_hands_its_address_to_the_first()
    {
        var folder = Directory.CreateTempSubdirectory("nv-copy").FullName;
        using var stepped = new SteppedRun();
        var arrived = new List<string>();
        using (var first = RunningCopy.Claim(folder, "", out _)!)
        {
            var isTaken = false;
            var early = new Thread(() => RunningCopy.Claim(folder, "early", out isTaken));
            early.Start();
            Thread.Sleep(200);
            first.Listen(stepped.Run, arrived.Add);
            early.Join();
            Assert.True(isTaken);
            foreach (var address in new[] { "nuvelapp://?activity=Árbol", "", new string('x', 70_000), "nuvelapp://?a" })
            {
                Assert.Null(RunningCopy.Claim(folder, address, out isTaken));
                Assert.Equal(address.Length < 70_000, isTaken);
            }
            Assert.Empty(arrived); // not on a thread of its own
            stepped.Frame();
        }
        Assert.Equal(["early", "nuvelapp://?activity=Árbol", "", "nuvelapp://?a"], arrived);

        File.WriteAllText(Path.Combine(folder, "running.pipe"), "left behind by a copy that was killed");
        using (var next = RunningCopy.Claim(folder, "", out _))
        {
            Assert.NotNull(next);
            next.Listen(stepped.Run, arrived.Add);
            Assert.Null(RunningCopy.Claim(folder, "", out var isTaken));
            Assert.True(isTaken);
        }
        Directory.Delete(folder, recursive: true);
    }
}
