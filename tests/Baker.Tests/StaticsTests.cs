using NV.Engine.Tests;
using Xunit;

namespace NV.Baker.Tests;

public class StaticsTests
{
    static readonly string[] _proven =
    [
        "NV.Baker.BookText._all", "NV.Baker.ComicText._all", "NV.Baker.Table._own", // files of the source tree by name
        // The library's own thread uses them, for one text after the other.
        "NV.Baker.SpanishVoice._samples", "NV.Baker.SpanishVoice._words", "NV.Baker.SpanishVoice._pauses", "NV.Baker.SpanishVoice._isReady",
    ];

    [Fact]
    public void Bakeries_share_no_state()
    {
        var shared = Statics.Writable(typeof(Bakery).Assembly, _proven);
        Assert.True(shared.Count == 0, string.Join('\n', shared));
    }
}
