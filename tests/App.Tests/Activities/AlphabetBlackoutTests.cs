using NV.Activities.AlphabetBlackout;
using NV.Engine;
using NV.Network.Cloud.Session;
using Xunit;

namespace NV.App.Tests.Activities;

public sealed class AlphabetBlackoutTests : IDisposable
{
    const string Key = "LastGameTime";

    readonly SteppedRun _run = new();

    public void Dispose() => _run.Dispose();

    /// <param name="record">The time to beat.</param>
    /// <param name="kept">What is kept of this game.</param>
    [Theory]
    [InlineData(null, 40, "0,0,40")]
    [InlineData("0,1,30", 130, "0,2,10")]
    [InlineData("0,1,30", 160, "0,2,40")]
    [InlineData("0,1,30", 90, null)]
    [InlineData("0,2,0", 119, null)]
    [InlineData("1,30", 5, "0,0,5")]
    [InlineData("0,soon,-3", 5, "0,0,5")]
    public void Minutes_and_seconds_of_the_time_to_beat_are_one_time(string? record, int seconds, string? kept)
    {
        var session = SessionData.Instance;
        if (record != null) session.ActivitySpecificData[Key] = record;
        var time = new PlayTime { _time = new(""), _best = new(""), _way = new("Way"), _clock = new("Clock"), _knob = new("Knob"),
            _gone = new("Gone") };
        Scenes.Create("Test").Add(new SceneObject("Time") { time, time._time, time._way, time._clock, time._knob, time._gone });
        time.Begin();
        while (time.Seconds < seconds) _run.Frame();
        new AlphabetBlackout { _timer = time }.SendNewTime();
        Assert.Equal(kept, session.ActivitySaveData.GetValueOrDefault(Key));
    }
}
