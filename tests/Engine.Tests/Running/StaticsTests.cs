using Xunit;

namespace NV.Engine.Tests;

public class StaticsTests
{
    static int _written;
    static readonly List<int> _empty = [];
    static readonly int[] _table = [1];
    static readonly PerRun<int> _cell = new();
    static readonly Probe _object = null!;

    /// <summary>What is alike for every run, whoever asks first.</summary>
    static readonly string[] _proven =
    [
        "NV.Engine.Run._slots", // numbers the cells
        "NV.Engine.Callee._known",
        "NV.Engine.FontFace.Reading", "NV.Engine.FontFace.Title", "NV.Engine.FontFace.Pictures",
        "NV.Engine.TaggedText._plain", // styles are changed as copies
        "NV.Engine.Raster._free", "NV.Engine.Raster._freeLists", // buffers, cleared before they are used again
        // What a name stands for on this machine.
        "NV.Engine.StoredTypes._found", "NV.Engine.FontFace._named", "NV.Engine.FontFile._families",
    ];

    [Fact]
    public void Runs_share_no_state()
    {
        var shared = Statics.Writable(typeof(Run).Assembly, _proven);
        Assert.True(shared.Count == 0, string.Join('\n', shared));
    }

    [Fact]
    public void Shared_state_is_found()
    {
        var own = typeof(StaticsTests).FullName + ".";
        Assert.Equal([own + nameof(_written), own + nameof(_empty)], Statics.Writable(typeof(StaticsTests).Assembly)
            .Where(name => name.StartsWith(own)));
        Assert.Equal((0, 0, 1, null), (_written = 0, _empty.Count, _table.Length, _object)); // so that all are used
        Assert.NotNull(_cell);
    }
}
