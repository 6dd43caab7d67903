using NV.Recording;

namespace NV.Activities;

/// <summary>
/// Has a phrase with its picture, and plays while the child says it, as far as one can see: nobody would hear the child otherwise.
/// </summary>
public class Band : Component
{
    internal SceneObject _playing = null!, _resting = null!;
    internal Sprite _picture = null!;
    internal WordPicture _phrase = null!;

    string _text = "";

    public IEnumerator<Wait> Show(Picture? still, string phrase)
    {
        (_picture.Picture, _text) = (still, phrase);
        return _phrase.Show(phrase);
    }

    protected override void Update()
    {
        var isPlaying = RecordingManager.Instance is { IsRecording: true };
        if (_playing.IsActive == isPlaying) return;
        (_playing.IsActive, _resting.IsActive) = (isPlaying, !isPlaying);
        _phrase._word.Text = isPlaying ? $"<mark=#FFDF7E>{_text}</mark>" : _text;
    }
}
