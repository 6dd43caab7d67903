using AssetBundles;
using NV.Input;

namespace NV.Books;

/// <summary>Tells what a word of a book means, beside that word.</summary>
public class GlossaryCard : Component
{
    internal Label _word, _kind;
    internal SmartText _text;
    internal Sprite _picture;

    /// <summary>The tip of the card, which points at the word.</summary>
    internal SceneObject _tip;

    /// <summary>Half the size of the card with its tip, and where its middle can be.</summary>
    internal Vector2 _reach;
    internal Rect _area;

    string _syllables = "";
    SoundYieldable? _voice;

    /// <summary>Comes in where the student has clicked: below the word, or above it where there is no room.</summary>
    public void Show(string syllables, string kind, Picture? picture)
    {
        ShowWord(syllables, isLit: false);
        _kind.Text = kind;
        _kind.Object.LocalPosition = _kind.Object.LocalPosition with { X = _word.Object.LocalPosition.X + _word.PreferredSize.X + 0.2f };
        ShowText("");
        _picture.Picture = picture;
        Place();
        Object.IsActive = true;
        Object.LocalScale = new(0.6f, 0.6f, 1);
        Tween.Scale(Object, Vector3.One, 0.25f).Ease(Ease.OutBack);
    }

    /// <summary>Says the word, which is lit up meanwhile.</summary>
    public IEnumerator<Wait> SayWord(string clipName) => SayWord(clipName, isOptional: false);

    /// <summary>Says the word in the student's own language, if that isn't the book's.</summary>
    public IEnumerator<Wait> Translate(string clipName) => SayWord(clipName, isOptional: true);

    /// <summary>Says which kind of word it is.</summary>
    public IEnumerator<Wait> SayKind(string clipName) => Say(clipName, null);

    /// <summary>Shows a text and says it; its words light up.</summary>
    public IEnumerator<Wait> Read(string text, string clipName)
    {
        ShowText(text);
        var highlighter = _text.Object.Add(new CuePointHighlighter());
        try
        {
            foreach (var wait in Say(clipName, highlighter)) yield return wait;
        }
        finally { highlighter.Live?.Destroy(); }
    }

    public void ShowText(string text) => _text.Text = text;

    /// <summary>Tells those who can't see the picture what it shows.</summary>
    public void Describe(string text) => _picture.Get<ScreenReaderElement>()!.Text = text;

    /// <summary>Puts it away, and with it what it says.</summary>
    public void Hide()
    {
        _voice?.Interupt(false);
        Object.IsActive = false;
    }

    IEnumerator<Wait> SayWord(string clipName, bool isOptional)
    {
        ShowWord(_syllables, isLit: true);
        try
        {
            foreach (var wait in Say(clipName, null, isOptional)) yield return wait;
        }
        finally { ShowWord(_syllables, isLit: false); }
    }

    void ShowWord(string syllables, bool isLit)
    {
        _syllables = syllables;
        _word.Text = isLit ? $"<mark={_text.HighlightColor.ToHEX()}><b>{syllables}</b></mark>" : $"<b>{syllables}</b>";
    }

    IEnumerator<Wait> Say(string clipName, CuePointHighlighter? highlighter, bool isOptional = false)
    {
        var bundles = AssetBundleManager.Instance!;
        var clip = bundles.LoadAssetAsync<AudioClip>(clipName, supressFileNotFound: isOptional);
        var cues = bundles.LoadAssetAsync<TextAsset>(clipName + ".json", supressFileNotFound: true);
        while (!clip.IsComplete() || !cues.IsComplete()) yield return Wait.Frame;
        if (clip.Result == null) yield break;
        var voice = AudioManager.Instance!.PlayAudioOnChannel(clip.Result, AudioChannel.SingleSound,
            audioSourceCallback: source => highlighter.Live?.Setup(source, _text, cues.Result, true, null, true, null, 0, false));
        _voice = voice as SoundYieldable;
        yield return voice;
    }

    void Place()
    {
        if (Camera.Main is not { } camera) return;
        var word = camera.ScreenToWorld(Clickable.LastClickedScreenLocation);
        if (Object.Parent is { } parent) word = parent.ToLocal(word);
        var isBelow = word.Y - _reach.Y > _area.Bottom;
        var x = Math.Clamp(word.X, _area.Left, _area.Right);
        var y = Math.Clamp(word.Y + (isBelow ? -_reach.Y : _reach.Y), _area.Bottom, _area.Top);
        Object.LocalPosition = new(x, y, Object.LocalPosition.Z);
        var most = _reach.X - 0.4f;
        var edge = MathF.Abs(_tip.LocalPosition.Y);
        _tip.LocalPosition = new(Math.Clamp(word.X - x, -most, most), isBelow ? edge : -edge, _tip.LocalPosition.Z);
    }
}
