using NV.Common;
using NV.Engine;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public class CoreTests
{
    [Theory]
    [InlineData("The cat's cat-nap: cat.", "cat", 2)]
    [InlineData("The cat's cat-nap: cat.", "nap", 0)]
    [InlineData("<link=\"cat\">cat</link>", "cat", 1)]
    [InlineData("El árbol. Árbol, arboleda", "árbol", 2)]
    public void Only_whole_visible_words_are_found(string source, string word, int count) =>
        Assert.Equal(count, source.WordOccurrenceCount(word));

    [Fact]
    public void A_found_word_is_placed_in_the_whole_text()
    {
        const string source = "a cat and a cat";
        Assert.Equal(12, source.IndexOfWordOccurrence("cat", 0, 8));
        Assert.Equal(12, source.IndexOfWordOccurrence("cat", 1));
        Assert.Equal(-1, source.IndexOfWordOccurrence("cat", 2));
        Assert.Equal(-1, source.IndexOfWordOccurrence("cat", 0, source.Length));
    }

    sealed class SlowService
    {
        public SlowService() => Thread.Sleep(20);
    }

    [Fact]
    public void All_threads_get_the_same_service()
    {
        using var run = new Run();
        var found = new SlowService[4];
        var threads = Enumerable.Range(0, found.Length).Select(i => new Thread(() =>
        {
            using var entered = run.Enter();
            found[i] = Singleton<SlowService>.Instance;
        })).ToList();
        threads.ForEach(thread => thread.Start());
        threads.ForEach(thread => thread.Join());
        Assert.Single(found.Distinct());
    }

    [Fact]
    public void Preferences_have_kinds_and_defaults_and_survive_the_run()
    {
        var folder = Directory.CreateTempSubdirectory("nv").FullName;
        try
        {
            using (var run = new Run(new() { DataFolder = folder }))
            using (run.Enter())
            {
                var preferences = EnginePreferencesProvider.Instance;
                Assert.Equal((60, -1, "PRODUCTION", "", -1, 0f),
                    (preferences.GetInt("HeartbeatInterval"), preferences.GetInt("OverrideSessionTime"),
                    preferences.GetString("Environment"), preferences.GetString("DeviceIdentifier"), preferences.GetInt("DeviceIdentifier"),
                    preferences.GetFloat("none")));
                Assert.Equal(44, PreferenceKeys.AllKeys.Count);
                Assert.Throws<InvalidCastException>(() => preferences.GetFloat("ServerTimeout"));
                Assert.Throws<KeyNotFoundException>(() => preferences.ResetValue("DeviceIdentifier"));
                preferences.SetInt("OverrideSessionTime", 30);
                preferences.SetBoolean("VideoLogging", true);
                preferences.SetString("ServerTimeout", "text");
                preferences.SetFloat("speed", 2);
                Assert.False(preferences.IsDefault("OverrideSessionTime"));
            }
            using (var run = new Run(new() { DataFolder = folder }))
            using (run.Enter())
            {
                var preferences = EnginePreferencesProvider.Instance;
                Assert.Equal((30, 1, 15, 2f), (preferences.GetInt("OverrideSessionTime"), preferences.GetInt("VideoLogging"),
                    preferences.GetInt("ServerTimeout"), preferences.GetFloat("speed")));
                preferences.ResetValue("OverrideSessionTime");
                Assert.True(preferences.IsDefault("OverrideSessionTime"));
            }
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    sealed class Step : Yieldable
    {
        public bool IsOver;
        public readonly List<string> Heard = [];

        public Step()
        {
            Callback = () => Heard.Add("callback");
            OnDisposeCallback = _ => Heard.Add("disposed");
        }

        public override bool IsComplete() => IsOver;
        public override void OnStart() => Heard.Add("start");
        public override void Restart() { }
    }

    [Fact]
    public void A_step_starts_ends_and_calls_back_once_and_in_order()
    {
        using var run = new Run();
        using var entered = run.Enter();
        var step = new Step();
        Assert.True(((IStep)step).Advance());
        step.IsOver = step.Paused = true;
        Assert.True(step.Advance());
        _ = step.Current;
        Assert.True(step.Resume(false));
        Assert.True(step.Advance());
        _ = step.Current;
        Assert.False(step.Advance());
        Assert.Equal(["start", "callback", "disposed"], step.Heard);

        var cut = new Step();
        cut.Interupt(withCallback: false);
        Assert.False(cut.Advance());
        Assert.Equal(["disposed", "start"], cut.Heard);
        Assert.True(step != cut && step.Equals(step));
    }

    [Fact]
    public void A_timer_fires_once()
    {
        using var run = new Run();
        using var entered = run.Enter();
        using var timer = new Timer(2);
        Assert.Equal([false, true, false], new[] { timer.Tick(1.5f), timer.Tick(0.6f), timer.Tick(5) });
        timer.Restart();
        timer.TimeRemaining = 0;
        Assert.True(timer.Tick(0));
    }

    [Fact]
    public void A_ring_keeps_the_newest()
    {
        using var run = new Run();
        using var entered = run.Enter();
        var ring = new RingBuffer<string>(3);
        foreach (var entry in "ABCD") ring.AdvanceAndAdd(entry.ToString());
        ring.RemoveEntry("C");
        Assert.Equal(["B", "D"], Enumerable.Range(0, ring.Count).Select(ring.Get));
        ring.AdvanceAndAdd("E");
        Assert.Equal("B", ring.AdvanceAndGet(out var index));
        Assert.Equal((2, 3), (index, ring.Count));
    }
}
