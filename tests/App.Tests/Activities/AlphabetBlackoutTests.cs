using NV.Activities.AlphabetBlackout;
using NV.Engine;
using NV.Network.Cloud.Session;
using Xunit;

namespace NV.App.Tests;

public sealed class AlphabetBlackoutTests : IDisposable
{
    const string Key = "LastGameTime";

    readonly SteppedRun _run = new();

    public void Dispose() => _run.Dispose();

    /// <param name="record">The time to beat.</param>
    /// <param name="found">How often the only letter was found, of three times.</param>
    /// <param name="kept">What is kept of this game.</param>
    [Theory]
    [InlineData(null, 40, 3, "0,0,40")]
    [InlineData("0,1,30", 70, 3, "0,1,10")]
    [InlineData("0,1,30", 90, 3, null)]
    [InlineData("0,2,0", 119, 3, "0,1,59")]
    [InlineData("0,2,0", 10, 2, null)]
    [InlineData("1,30", 5, 3, "0,0,5")]
    [InlineData("0,soon,-3", 5, 3, "0,0,5")]
    public void The_shorter_time_counts_if_every_letter_was_found(string? record, int seconds, int found, string? kept)
    {
        var session = SessionData.Instance;
        if (record != null) session.ActivitySpecificData[Key] = record;
        var time = new PlayTime { _time = new(""), _best = new(""), _way = new("Way"), _clock = new("Clock"), _knob = new("Knob"),
            _gone = new("Gone") };
        Scenes.Create("Test").Add(new SceneObject("Time") { time, time._time, time._way, time._clock, time._knob, time._gone });
        time.Begin();
        while (time.Seconds < seconds) _run.Frame();
        new Played(found) { _timer = time }.SendNewTime();
        Assert.Equal(kept, session.ActivitySaveData.GetValueOrDefault(Key));
    }

    sealed class Played : AlphabetBlackout
    {
        public Played(int found) => Questions = [new(new()) { NumCorrectResponses = found }];
    }
}
