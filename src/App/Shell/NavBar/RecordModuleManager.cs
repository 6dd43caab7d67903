using NV.Input;
using NV.Recording;
using NV.Settings;

namespace NV.Managers;

/// <summary>The bar's panel for recording one's voice, which slides up out of it, and the frame that is seen meanwhile.</summary>
public class RecordModuleManager : Component
{
    const float SlideTime = 1.5f, LevelStep = 0.1f;

    /// <summary>How large the signs are, in interface units.</summary>
    const float RecordIcon = 40, StopIcon = 20;

    internal Rectangle _recordModulePanel;
    internal Clickable? _recordButton, _replayRecordingButton;
    internal Sprite _recordButtonIcon;
    internal Image _soundbarFill;
    internal SceneObject _recordingOverlay;
    internal Label _recordingOverlayText;
    internal Picture _recordSprite, _stopRecordingSprite;

    /// <summary>What is seen of the panel besides its buttons.</summary>
    internal SceneObject[] _paper = [];

    Routine? _levels;
    Tween? _slide;
    Vector3 _recordPlace, _replayPlace;

    public enum RecordButtonStyle { RECORD, STOP_RECORDING }

    public Clickable? RecordButton => _recordButton;
    public Clickable? ReplayRecordingButton => _replayRecordingButton;
    public SceneObject RecordingModule => _recordModulePanel.Object;
    public SceneObject RecordingOverlay => _recordingOverlay;
    public Sprite RecordButtonIcon => _recordButtonIcon;

    /// <summary>Takes the buttons as long as it is in the scene.</summary>
    internal StandingMicrophone? Microphone
    {
        get => field.Live;
        set
        {
            field = value;
            if (value == null) _slide?.Finish(); // on its way down it would be seen now
            foreach (var part in _paper) part.IsActive = value == null;
            if (value != null) return;
            _recordButton.Live?.Object.LocalPosition = _recordPlace;
            if (_replayRecordingButton.Live?.Object is { } replay) (replay.LocalPosition, replay.LocalScale) = (_replayPlace, Vector3.One);
        }
    }

    public void OpenRecordingModule(Action? callback = null)
    {
        _slide?.Finish();
        RecordingModule.IsActive = true;
        SubtitleManager.Instance?.SetSubtitlePosition(SubtitlePosition.Top); // else they cover it
        Slide(_recordModulePanel.Size.Y, () =>
        {
            Callbacks.Run(callback);
            _levels?.Stop();
            _levels = Start(ShowLevels());
        });
    }

    public void CloseRecordingModule(Action? callback = null)
    {
        _levels?.Stop();
        _slide?.Finish();
        _levels?.Stop(); // a slide that was completed just now has begun them again
        _soundbarFill.Fill = 0;
        Slide(0, () =>
        {
            Callbacks.Run(callback);
            RecordingModule.IsActive = false;
            SubtitleManager.Instance?.SetSubtitlePosition(SubtitlePosition.Bottom);
        });
    }

    public void ChangeRecordButtonSprite(RecordButtonStyle style)
    {
        var (picture, size, name) = style switch
        {
            RecordButtonStyle.RECORD => (_recordSprite, RecordIcon, "Record"),
            RecordButtonStyle.STOP_RECORDING => (_stopRecordingSprite, StopIcon, "Stop"),
            _ => (null, 0, ""),
        };
        if (picture == null) return;
        _recordButton.Live?.Get<ScreenReaderElement>()?.Text = name;
        _recordButtonIcon.Picture = picture;
        _recordButtonIcon.Size = new Vector2(size / 100);
    }

    public void EnableRecordingOverlay(bool enabled)
    {
        if (enabled) _recordingOverlayText.Text = ProductSetting.Instance.Product.Choose("Recording", "Grabación");
        _recordingOverlay.IsActive = enabled;
    }

    public void ResetToDefaultState()
    {
        EnableRecordingOverlay(false);
        _recordButton.Live?.Enabled = true;
        _recordButton.Live?.Pulse(false);
        _replayRecordingButton.Live?.Enabled = false;
        CloseRecordingModule();
    }

    protected override void Created()
    {
        RecordingModule.IsActive = false;
        if (_recordButton.Live is { } record) _recordPlace = record.Object.LocalPosition;
        if (_replayRecordingButton.Live is { } replay) _replayPlace = replay.Object.LocalPosition;
    }

    protected override void LateUpdate()
    {
        if (Microphone is not { } microphone) return;
        _recordButton.Live?.Object.Position = microphone.RecordPlace;
        if (_replayRecordingButton.Live is not { } replay) return;
        replay.Object.Position = microphone.ReplayPlace;
        replay.Object.LocalScale = replay.IsOn ? Vector3.One : new(0, 0, 1); // until there is something to hear
    }

    void Slide(float height, Action arrived) =>
        _slide = Tween.MoveAnchored(RecordingModule, Axis.Y, height, SlideTime).Ease(Ease.OutBounce).Then(arrived);

    /// <summary>Shows how loud the voice is: in tenths, so that the bar is quiet.</summary>
    IEnumerator<Wait> ShowLevels()
    {
        while (true)
        {
            _soundbarFill.Fill = MathF.Round((RecordingManager.Instance?.CurrentNormalizedVolume ?? 0) * 10) / 10;
            yield return Wait.Seconds(LevelStep);
        }
    }
}
