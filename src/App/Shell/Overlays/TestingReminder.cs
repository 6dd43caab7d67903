using NV.Input;
using NV.Settings;

namespace NV.Managers;

/// <summary>A badge that is there during tests, with a frame around the screen; a click says what it means.</summary>
public class TestingReminder : Component
{
    const string ENGLISH_TEXT = "Testing in progress", SPANISH_TEXT = "Examen en curso";

    /// <summary>How many seconds lie between two looks whether the instruction is still being spoken.</summary>
    const float InstructionCheck = 0.25f;

    internal Picture _langIcon, _espanolIcon;
    internal Sprite _testingIconImage;
    internal Color _testingFrameColor = new(0, 0, 1);
    internal Clickable _clickable;
    internal AudioClip _langAudio, _espanolAudio;
    internal NVButton _button;
    internal Label _text;

    Color _previousFrameColor = Color.Black;
    AudioClip _buttonAudio = null!;
    bool _isPlaying;

    protected override void SwitchedOn()
    {
        Picture icon;
        (icon, _buttonAudio, _text.Text) = ProductSetting.Instance.Product.Choose(
            (_langIcon, _langAudio, ENGLISH_TEXT), (_espanolIcon, _espanolAudio, SPANISH_TEXT));
        _testingIconImage.Picture = icon;
        _button.SetAllSprites(icon);
        _clickable.PointerClick += Play;
        var bar = NavBarManager.Instance!;
        _previousFrameColor = bar.FrameColor;
        bar.FrameColor = _testingFrameColor;
    }

    /// <summary>The clip may be cut off by this.</summary>
    protected override void SwitchedOff()
    {
        _clickable.PointerClick -= Play;
        if (_isPlaying) EndPlaying();
        if (NavBarManager.Instance is { } bar) bar.FrameColor = _previousFrameColor;
    }

    void Play(object? sender, PointerEventArgs args)
    {
        if (_isPlaying || Clickable.InputDisabled) return;
        _button.DisabledState();
        _button.IsOn = false;
        LogHandler.ForceLog(new() { Message = "Testing Reminder Clicked" });
        Start(PlayAudio());
    }

    IEnumerator<Wait> PlayAudio()
    {
        _isPlaying = true;
        var audio = AudioManager.Instance!;
        while (audio.IsAudioPlayingInChannel(AudioChannel.Instruction)) yield return Wait.Seconds(InstructionCheck);
        yield return audio.PlayAudioOnChannel(_buttonAudio, AudioChannel.SingleSound);
        EndPlaying();
    }

    void EndPlaying()
    {
        _isPlaying = false;
        _button.IsOn = true;
        _button.NormalState();
    }
}
