using AssetBundles;
using NV.Activities;
using NV.Common.Yieldables;
using NV.Input;

namespace NV.Common;

/// <summary>A loudspeaker that reads a passage aloud, or stops. It isn't there while nothing can be heard.</summary>
public class PassageReader : Component
{
    internal SmartText _text = null!;

    /// <summary>The sound that stands for a gap in the passage.</summary>
    internal AudioClip? _gap;

    /// <summary>The title of the passage, which is read first.</summary>
    internal SmartText? _title;

    /// <summary>The end of the passage, where it stands by itself after a picture.</summary>
    internal SmartText? _end;

    string[] _lines = [];
    Routine? _reading;

    internal bool IsReading => _reading is { IsDone: false };

    protected override void SwitchedOn()
    {
        _text.TextChanged += OnChanged;
        Get<Clickable>()!.PointerClick += OnClick;
        Take(_text.HtmlEncodedText);
    }

    protected override void SwitchedOff()
    {
        _text.TextChanged -= OnChanged;
        Get<Clickable>()!.PointerClick -= OnClick;
    }

    /// <summary>A student who listens is there, so nobody asks "Are you still there?" in the middle of a long passage.</summary>
    protected override void Update()
    {
        if (IsReading) TimerManager.Instance.Live?.RestartTimeoutTimer(false);
    }

    void OnChanged(object? sender, TextChangedArgs e) => Take(e.NewText);

    void Take(string text)
    {
        Stop();
        _lines = _gap == null ? SmartText.LinesOf(text) : GappedText.PartsOf(text);
        Object.LocalScale = Spoken(_lines).Any(IsSpoken) ? Vector3.One : default;
    }

    void OnClick(object? sender, PointerEventArgs e)
    {
        if (IsReading) Stop();
        else _reading = Start(Read());
    }

    void Stop()
    {
        if (!IsReading) return;
        _reading!.Stop();
        AudioManager.Instance.Live?.StopAudioClipOnChannel(AudioChannel.SingleSound);
        CuePointManager.Instance.Live?.CompletedAudio();
    }

    /// <summary>The parts of a text that are spoken: there is a clip for each line, or for each sentence.</summary>
    static IEnumerable<string> Spoken(IEnumerable<string> lines) => lines
        .SelectMany(line => line == GappedText.Gap || IsSpoken(line) ? [line]
            : line.Sentences().Select(part => line[part]).Where(IsSpoken));

    static IEnumerable<string> SpokenOf(SmartText? text) => text.Live is { } shown ? Spoken(SmartText.LinesOf(shown.Text)) : [];

    static bool IsSpoken(string text) => AssetBundleManager.Instance!.AssetBundleContains<AudioClip>(text);

    IEnumerator<Wait> Read()
    {
        var bundles = AssetBundleManager.Instance!;
        // Words light up in the passage itself, but not beside gaps, whose own marks would go with theirs.
        var parts = SpokenOf(_title).Select(part => Load(_title, part, lightsUp: false))
            .Concat(Spoken(_lines).Select(part => Load(_text, part, lightsUp: _gap == null)))
            .Concat(SpokenOf(_end).Select(part => Load(_end, part, lightsUp: false))).ToList();
        while (parts.Exists(part => part.Clip?.IsComplete() == false || part.Cues?.IsComplete() == false)) yield return Wait.Frame;
        var view = _text.Object.GetAbove<ScrollView>();
        view?.VerticalPosition = 1;
        var begunAt = Clock.RealNow;
        var audio = AudioManager.Instance!;
        audio.AudioQueued += Follow;
        try
        {
            foreach (var wait in SpokenText.Read([.. parts.Select(part => (part.Clip == null ? _gap : part.Clip.Result,
                part.Cues?.Result))]))
                yield return wait;
        }
        finally { audio.AudioQueued -= Follow; }

        (SmartText? Text, string Part, ResultYieldable<AudioClip>? Clip, ResultYieldable<TextAsset>? Cues) Load(SmartText? text,
            string part, bool lightsUp) => (text, part, part == GappedText.Gap ? null : bundles.LoadAssetAsync<AudioClip>(part),
                lightsUp ? bundles.LoadAssetAsync<TextAsset>(part + ".json", supressFileNotFound: true) : null);

        // What is read comes into sight, unless the student has scrolled since, or chooses a word for a gap.
        void Follow(object? sender, AudioEventArgs sound)
        {
            if (view?.Viewport is not { } window || view.PulledAt > begunAt || (Focus.Container is { } open && !Object.IsBelow(open))
                || _text.Get<LinkedPassage>() is { IsPressed: true }
                || parts.Find(part => part.Clip?.Result is { } clip && sound.AudioToPlay.Contains(clip)) is not { Text: { } text } now
                || text.Text.IndexOf(now.Part, StringComparison.Ordinal) is not (>= 0 and var start)
                || text.WordRectFrom(TextLayout.WordPattern.Match(now.Part).Value, 0, start) is not { } line) return;
            var corners = window.WorldCorners();
            float low = corners[0].Y, high = corners[1].Y, middle = (low + high) / 2;
            if (line.Top >= (now.Cues?.Result == null ? middle : low)) return; // the page goes on by itself with words that light up
            view.ScrollTo(new Vector3(line.Center.X, line.Top + line.Height - (high - low) / 2, 0), 0.4f);
        }
    }
}
