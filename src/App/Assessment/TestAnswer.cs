using AssetBundles;
using NV.Input;
using NV.Scripts.Video;

namespace NV.Activities;

/// <summary>Shows one of the answers that a question of a test offers. Chosen or not, it never tells whether it is right.</summary>
public class TestAnswer : Component
{
    /// <summary>How much wider films are than pictures.</summary>
    const float FilmSize = 1.25f;

    internal Label _word = null!;
    internal Sprite? _picture;

    /// <summary>What is seen of an answer that can only be heard.</summary>
    internal SceneObject? _speaker;

    /// <summary>
    /// How far word and picture move apart, and how much narrower the word is then. If these are 0, only the word is shown.
    /// </summary>
    internal Vector2 _wordAside, _pictureAside;
    internal float _narrower;

    /// <summary>What is shown while it is chosen.</summary>
    internal SceneObject? _chosen;

    /// <summary>What is shown before the text while it is chosen, and what it takes the place of.</summary>
    internal SceneObject? _chosenMark, _mark;

    bool _isBeside;
    AudioClip? _sound;
    VideoPlayer? _film;

    /// <summary>What the records call it.</summary>
    public string Said { get; private set; } = "";
    public bool IsRight { get; private set; }
    public bool IsOnlyHeard { get; private set; }

    public bool IsChosen
    {
        get;
        set
        {
            field = value;
            _chosen.Live?.IsActive = value;
            _chosenMark.Live?.IsActive = value;
            _mark.Live?.IsActive = !value;
            Get<ScreenReaderElement>()?.IsChosen = value;
        }
    }

    public Clickable Clickable => Get<Clickable>()!;

    public IEnumerator<Wait> Show(TestChoice choice)
    {
        (Object.Name, Object.IsActive, IsChosen) = (choice.Id, true, false);
        (IsRight, Said, IsOnlyHeard) = (choice.IsRight, choice.Said, choice.IsOnlyHeard);
        CorrectAnswer.Mark(Object, IsRight);
        Object.GetOrAdd<ScreenReaderElement>().Text = Said;
        _word.Text = choice.Text;
        _speaker.Live?.IsActive = IsOnlyHeard;
        _picture.Live?.Picture = null;
        return Load(choice);
    }

    /// <summary>Says it, if it has a sound.</summary>
    public IEnumerator<Wait> Say()
    {
        if (_film != null) yield return Start(_film.PlayThrough());
        else if (_sound != null && AudioManager.Instance is { } audio)
            yield return audio.PlayAudioOnChannel(_sound, AudioChannel.SingleSound);
    }

    protected override void SwitchedOn() => Clickable.PointerClick += OnClick;
    protected override void SwitchedOff() => Clickable.PointerClick -= OnClick;

    void OnClick(object? sender, PointerEventArgs e) => Start(Say());

    IEnumerator<Wait> Load(TestChoice choice)
    {
        var bundles = AssetBundleManager.Instance!;
        var sound = choice.Sound == null ? null : bundles.LoadAssetAsync<AudioClip>(choice.Sound);
        var picture = choice.Picture == null ? null : bundles.LoadAssetAsync<Picture>(choice.Picture);
        while (sound?.IsComplete() == false || picture?.IsComplete() == false) yield return Wait.Frame;
        _sound = sound?.Result;
        _picture.Live?.Picture = picture?.Result;
        if (choice.Film != null && _picture.Live is { Picture: null } place)
        {
            place.Size *= FilmSize;
            _film = VideoPlayer.In(place, choice.Film);
        }
        if (choice.Text == "" && !IsOnlyHeard && _film == null && _picture.Live?.Picture == null) _word.Text = choice.Said;
        SetAside(_word.Text != "" && (_film != null || _picture.Live?.Picture != null));
    }

    /// <summary>Lets word and picture stand beside each other, or not.</summary>
    void SetAside(bool isBeside)
    {
        if (isBeside && _wordAside == default) _picture!.Picture = null;
        if (isBeside == _isBeside) return;
        _isBeside = isBeside;
        var way = isBeside ? 1 : -1;
        _word.Object.LocalPosition += way * new Vector3(_wordAside, 0);
        _word.BoxSize -= way * new Vector2(_narrower, 0);
        _picture!.Object.LocalPosition += way * new Vector3(_pictureAside, 0);
    }
}
