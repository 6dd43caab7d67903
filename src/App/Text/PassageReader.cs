using AssetBundles;
using NV.Activities;
using NV.Input;

namespace NV.Common;

/// <summary>A loudspeaker on the picture of a passage, if that has one: it reads the passage aloud, or stops.</summary>
public class PassageReader : Component
{
    internal SmartText _text = null!;
    internal Illustration _picture = null!;

    /// <summary>It can't read what has gaps, and only shows the picture.</summary>
    internal bool _isSilent;

    /// <summary>The picture may be named after it, too.</summary>
    internal SmartText? _title;

    string[] _lines = [];
    Vector3 _corner;
    Routine? _reading;

    protected override void Created() => _corner = Object.LocalPosition;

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

    void OnChanged(object? sender, TextChangedArgs e) => Take(e.NewText);

    void Take(string text)
    {
        Stop();
        _lines = SmartText.StripTags(text).Split('\n');
        Start(ShowPicture(_lines[0]));
    }

    void OnClick(object? sender, PointerEventArgs e)
    {
        if (_reading is { IsDone: false }) Stop();
        else _reading = Start(Read());
    }

    void Stop()
    {
        if (_reading is not { IsDone: false }) return;
        _reading.Stop();
        AudioManager.Instance.Live?.StopAudioClipOnChannel(AudioChannel.SingleSound);
        CuePointManager.Instance.Live?.CompletedAudio();
    }

    IEnumerator<Wait> ShowPicture(string line)
    {
        if (_title.Live is { Text: not "" } title) line = title.Text;
        var hasPicture = AssetBundleManager.Instance!.AssetBundleContains<Picture>(line);
        _picture.Object.IsActive = hasPicture;
        Object.LocalPosition = hasPicture ? _corner : _corner with { X = 0, Y = 0 };
        Object.LocalScale = _isSilent || !Spoken.Any() ? default : Vector3.One;
        if (hasPicture) yield return _picture.Start(_picture.Show(line));
    }

    /// <summary>There is a clip for each line, or for each sentence; none for one with a gap.</summary>
    IEnumerable<string> Spoken => _lines.Where(line => line != "").SelectMany(line => IsSpoken(line) ? [line]
        : line.Sentences().Select(part => line[part]).Where(IsSpoken));

    static bool IsSpoken(string text) => AssetBundleManager.Instance!.AssetBundleContains<AudioClip>(text);

    IEnumerator<Wait> Read()
    {
        var bundles = AssetBundleManager.Instance!;
        var parts = Spoken
            .Select(part => (Clip: bundles.LoadAssetAsync<AudioClip>(part),
                Cues: bundles.LoadAssetAsync<TextAsset>(part + ".json", supressFileNotFound: true))).ToList();
        while (parts.Exists(part => !part.Clip.IsComplete() || !part.Cues.IsComplete())) yield return Wait.Frame;
        _text.Object.GetAbove<ScrollView>()?.VerticalPosition = 1;
        yield return Start(SpokenText.Read([.. parts.Select(part => (part.Clip.Result, part.Cues.Result))]));
    }
}
