using NV.Input;

namespace NV.Managers;

public enum SubtitlePosition { Bottom, Top }

/// <summary>Shows what the voice is saying as a caption, for students who have switched that on.</summary>
public class SubtitleManager : Component
{
    const string Look = "<mark=#000000 padding=\"30, 30, 10, 10\"><font=\"School SDF\" material=\"School SDF Plain\">";

    /// <summary>What a child reads in a second. Voices are faster.</summary>
    const float LettersPerSecond = 10;

    /// <summary>After how many seconds it looks for texts under the caption again, and how many pixels around letters are black.</summary>
    const float UntilLook = 0.25f, Frame = 8;

    static readonly ManagerInstance<SubtitleManager> _instance = new();

    internal Label _subtitleText = null!;
    internal Rectangle _subtitlePanel = null!;
    internal Vector3 _topPosition = new(0, 188, 0), _bottomPosition = new(0, -188, 0);

    readonly List<OnScreen> _shown = [];

    /// <summary>Where captions belong, and where the present one is.</summary>
    SubtitlePosition _position, _place;

    /// <summary>When the present caption could be read.</summary>
    double _readBy;

    double _nextLook;

    /// <summary>Whether the voice is silent, and the caption only waits to be read.</summary>
    bool _isLast;

    public static SubtitleManager? Instance => _instance.Value;

    /// <summary>Clips that have no caption, because the student has to hear them: reading them would give the answer away.</summary>
    public IReadOnlyList<AudioClip?> Unwritten { get; set; } = [];

    /// <summary>All that captions would show of a clip; empty without any.</summary>
    internal static string CaptionOf(AudioClip? clip) => clip == null || Bundle.FindBeside(clip, ".json") is not { } file ? ""
        : string.Join(' ', CuePointManager.CaptionsIn(file).Select(cue => cue.Name.Trim()));

    public void SetSubtitlePosition(SubtitlePosition position) => Place(_position = position);

    void Place(SubtitlePosition place)
    {
        _place = place;
        var isTop = place == SubtitlePosition.Top;
        _subtitlePanel.Object.LocalPosition = isTop ? _topPosition : _bottomPosition;
        _subtitleText.Alignment = isTop ? TextAlignment.Top : TextAlignment.Bottom;
    }

    /// <summary>Follows the voice, or stops that.</summary>
    public void EventRegisterState(bool register)
    {
        Unregister();
        if (!register) return;
        if (CuePointManager.Instance is { } cues)
        {
            cues.CuePointInfo += ShowCue;
            cues.LastCueReached += Leave;
            cues.AudioComplete += Hide;
            if (cues.Caption is { } caption) ShowCue(this, caption);
        }
        if (GlobalEventManager.Instance is { } hub) hub.OnSceneChange += Hide;
        if (AudioManager.Instance is { } audio) audio.ClipPlayed += FollowClip;
    }

    public void SetSubtitle(string text) => _subtitleText.Text = Look + text;

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        SetSubtitlePosition(SubtitlePosition.Bottom);
    }

    protected override void Update()
    {
        if (_isLast && Clock.Now >= _readBy) Hide(this, EventArgs.Empty);
        if (_subtitlePanel.Object.IsActive && Clock.Now >= _nextLook) MakeWay();
    }

    protected override void Destroyed() => Unregister();

    void Unregister()
    {
        if (CuePointManager.Instance is { } cues)
        {
            cues.CuePointInfo -= ShowCue;
            cues.LastCueReached -= Leave;
            cues.AudioComplete -= Hide;
        }
        if (GlobalEventManager.Instance is { } hub) hub.OnSceneChange -= Hide;
        if (AudioManager.Instance is { } audio) audio.ClipPlayed -= FollowClip;
        Hide(this, EventArgs.Empty);
    }

    /// <summary>Shows a clip's captions, from the file beside it, also if it was played for its sound alone.</summary>
    void FollowClip(object? sender, ClipPlayedEventArgs played)
    {
        if (Unwritten.Contains(played.ClipToPlay)) return;
        if (Bundle.FindBeside(played.ClipToPlay, ".json") is { } file && AudioManager.Instance!.GetAudioSourceForClip(played.ClipToPlay)
            is { } source)
            CuePointManager.Instance?.FollowCaptions(source, file);
    }

    void ShowCue(object? sender, CuePointArgs cue)
    {
        if (cue.Type != CuePointTypes.Subtitle) return;
        SetSubtitle(cue.Name);
        _subtitlePanel.Object.IsActive = !IsAnswer(cue.Name); // in any case, what was said before is over
        (_readBy, _isLast) = (Clock.Now + cue.Name.Length / LettersPerSecond, false);
        if (_subtitlePanel.Object.IsActive) MakeWay();
    }

    /// <summary>Goes to the other edge if it hides less there of what else is to be read.</summary>
    void MakeWay()
    {
        _nextLook = Clock.Now + UntilLook;
        if (_position == SubtitlePosition.Top || HiddenText() is not (> 0 and var hidden)) return; // the record panel is at the bottom
        var place = _place;
        Place(place == SubtitlePosition.Top ? SubtitlePosition.Bottom : SubtitlePosition.Top);
        if (HiddenText() >= hidden) Place(place);
    }

    /// <summary>How many square pixels of other texts the caption lies over.</summary>
    float HiddenText()
    {
        Display.Survey(_shown);
        var caption = _shown.FindIndex(shown => shown.Visual == _subtitleText);
        if (caption < 0) return 0;
        var area = _shown[caption].Place.Grow(Frame);
        return _shown.Take(caption).Where(shown => shown.Visual is Label { Layout.Text: var text } && text.Any(char.IsLetterOrDigit))
            .Select(shown => area.Common(shown.Place).Common(shown.Seen))
            .Sum(both => Math.Max(0, both.Width) * Math.Max(0, both.Height));
    }

    /// <summary>
    /// Whether a caption would give the answer away, because the word stands among the answers, or is to be made of them.
    /// </summary>
    static bool IsAnswer(string caption)
    {
        var word = Plain(caption);
        var texts = Scenes.FindAll<CorrectAnswer>().Where(answer => answer.Object.IsActiveInScene)
            .Select(answer => Plain(string.Concat(answer.Object.GetAllBelow<Label>().Where(label => label.IsWorking)
                .Select(label => label.Text))))
            .Where(text => text != "").ToList();
        return texts.Count > 1 && (texts.Contains(word) || (!word.Contains(' ') && texts.Exists(word.Contains)));
    }

    static string Plain(string text) =>
        string.Concat(SmartText.StripTags(text).Where(letter => char.IsLetterOrDigit(letter) || letter == ' ')).Trim().ToLowerInvariant();

    /// <summary>Leaves the caption for whoever reads slowly, as nothing else is said yet.</summary>
    void Leave(object? sender, EventArgs e) => _isLast = true;

    void Hide(object? sender, EventArgs e)
    {
        _subtitlePanel.Object.IsActive = _isLast = false;
        Place(_position);
    }
}
