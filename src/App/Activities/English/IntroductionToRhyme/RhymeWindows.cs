namespace NV.Activities.IntroductionToRhyme;

/// <summary>The windows of a house: behind each of them is a picture, whose word is heard when it is opened.</summary>
public class RhymeWindows : Component
{
    const float OpenTime = 0.3f, HeardScale = 1.08f;

    internal Sprite _house = null!;

    /// <summary>The pictures and clips that the windows may show and say, found by name.</summary>
    internal Picture[] _pictures = [];
    internal AudioClip[] _clips = [];

    SceneObject[] _windows = [];
    string[] _audios = [];
    Routine? _said;

    /// <summary>Shuts all windows, with other things behind them.</summary>
    public void Close(Picture house, SceneObject[] windows, Vector3[] places, string[] icons, string[] audios, string[] words,
        string[] spoken)
    {
        (_house.Picture, _windows, _audios) = (house, windows, audios);
        for (var i = 0; i < windows.Length; i++)
        {
            var (window, open) = (windows[i], OpenOf(windows[i]));
            window.LocalPosition = places[i];
            (open.IsActive, open.Child("Word")!.Get<Label>()!.Text) = (false, words[i]);
            open.Child("Picture")!.Get<Sprite>()!.Picture = Array.Find(_pictures, picture => picture.Name.Says(icons[i]));
            window.Get<ScreenReaderElement>()!.Text = spoken[i];
        }
    }

    /// <summary>Opens a window, or says its word again. Nobody has to hear it out.</summary>
    public void Open(SceneObject? window)
    {
        var index = Array.IndexOf(_windows, window);
        if (index < 0) return;
        var open = OpenOf(_windows[index]);
        if (!open.IsActive)
        {
            open.IsActive = true;
            open.LocalScale = new(0.6f, 1, 1);
            Tween.Scale(open, 1, OpenTime).Ease(Ease.OutBack);
        }
        _said = Start(Say(index));
    }

    /// <summary>Says all words once more, one after the other.</summary>
    public IEnumerator<Wait> SayAll()
    {
        yield return _said!;
        for (var i = 0; i < _windows.Length; i++) yield return Start(Say(i));
    }

    static SceneObject OpenOf(SceneObject window) => window.Child("Face/Open")!;

    IEnumerator<Wait> Say(int index)
    {
        var face = _windows[index].Child("Face")!;
        Tween.Scale(face, HeardScale, 0.12f);
        if (Array.Find(_clips, clip => clip.Name.Says(_audios[index])) is { } clip && AudioManager.Instance is { } audio)
            yield return audio.PlayAudioOnChannel(clip, AudioChannel.SingleSound);
        Tween.Scale(face, 1, 0.12f);
    }
}
