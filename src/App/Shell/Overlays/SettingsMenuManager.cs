using System.Reflection;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Input;
using NV.Settings;

namespace NV.Managers;

/// <summary>
/// Volumes, captions, the screen reader and the idle time, each on a panel of its own. What belongs to the student's record is saved
/// when the menu closes, and applied after the next sign-in.
/// </summary>
public class SettingsMenuManager : Overlay
{
    /// <summary>The least volume of instructions: they can't be turned off.</summary>
    const float MIN_VOICE = 0.15f;

    const float SlowestSpeech = 0.5f, FastestSpeech = 2, RatePerSpeed = 50;

    internal Clickable _resumeButton, _resetButton;
    internal SceneObject _settingsOverlayRoot;
    internal Clickable _audioOptionsButton, _displayOptionsButton, _screenReaderOptionsButton, _controlsOptionsButton;
    internal SceneObject _audioOptionsPanel, _displayOptionsPanel, _screenReaderOptionsPanel, _controlsOptionsPanel;
    internal AudioSource _exampleAudioSource;
    internal Slider _instructionVolumeSlider, _sfxVolumeSlider, _musicVolumeSlider;
    internal SliderHelper _instructionVolumeSliderHelper, _sfxVolumeSliderHelper, _musicVolumeSliderHelper;
    internal AudioClip _voiceFeedbackEnglish, _voiceFeedbackSpanish, _sfxFeedback, _musicFeedback;
    internal Toggle _textToSpeechToggle;
    internal Slider _textToSpeechRateSlider, _timeoutSlider;
    internal Toggle _subtitleToggle;

    SceneObject? _currentSubmenu;
    SessionSettings _sessionSettings = new();

    /// <summary>The settings as the student's record has them. What differs was chosen since.</summary>
    SessionSettings _knownSettings = new();
    bool _subtitleEnabled;

    public enum SubMenu { AUDIO, DISPLAY, SCREENREADER, CONTROLS }

    public bool IsOpen => _settingsOverlayRoot.IsActive;
    public Clickable NavbarResumeButton => _resumeButton;

    protected override SceneObject? MainButton => _resumeButton.Object;

    (SubMenu, Clickable Button, SceneObject Panel)[] Menus =>
    [
        (SubMenu.AUDIO, _audioOptionsButton, _audioOptionsPanel), (SubMenu.DISPLAY, _displayOptionsButton, _displayOptionsPanel),
        (SubMenu.SCREENREADER, _screenReaderOptionsButton, _screenReaderOptionsPanel),
        (SubMenu.CONTROLS, _controlsOptionsButton, _controlsOptionsPanel),
    ];

    IEnumerable<FieldInfo> Chosen => typeof(SessionSettings).GetFields()
        .Where(choice => !Equals(choice.GetValue(_sessionSettings), choice.GetValue(_knownSettings)));

    static AudioManager Audio => AudioManager.Instance!;

    public void Open()
    {
        if (IsOpen) return;
        ShowState();
        Enter(_settingsOverlayRoot);
        if (TokenData.Instance.access_token != "" && SessionDataManager.Instance is { } records)
            records.Start(records.ReadAgain(StudentDataKey.SessionSettings));
        if (_currentSubmenu == null) SwitchSubMenu(SubMenu.AUDIO);
    }

    /// <param name="onComplete">Not called when the menu was not open.</param>
    public void Close(Action? onComplete = null)
    {
        if (!IsOpen) return;
        _exampleAudioSource.Stop();
        Leave();
        if (SessionDataManager.Instance is { } records && records.MaySave(StudentDataKey.SessionSettings)) Save();
        Callbacks.Run(onComplete);
    }

    /// <summary>Applies the record of the student who has signed in. What was chosen since it was asked for stays.</summary>
    public void LoadSessionSettings(SessionSettings settings)
    {
        var known = settings with { };
        foreach (var choice in Chosen) choice.SetValue(settings, choice.GetValue(_sessionSettings));
        (_sessionSettings, _knownSettings) = (settings, known);
        ScreenReader.IsOn = settings.IsAccessibilityOn || ScreenReader.IsForAll;
        ScreenReader.SpeechRate = settings.SpeechRate;
        (Audio.InstructionVolume, Audio.SFXVolume, Audio.MusicVolume) = (Math.Max(MIN_VOICE, settings.InstructionVolume),
            settings.SFXVolume, settings.MusicVolume);
        ShowState();
    }

    /// <summary>
    /// Lets another student begin with what everybody begins with. Only the screen reader stays as it is until somebody has signed in:
    /// whoever needs it has to do that, too.
    /// </summary>
    public void Reset()
    {
        var isReadTo = ScreenReader.IsOn;
        _sessionSettings = _knownSettings;
        LoadSessionSettings(new() { IsAccessibilityOn = isReadTo });
        _sessionSettings.IsAccessibilityOn = _knownSettings.IsAccessibilityOn = false; // which is nobody's choice yet
        _subtitleToggle.IsChecked = false;
        _timeoutSlider.Value = TimerManager.MIN_TIMEOUT_MULTIPLIER;
    }

    public void SwitchSubMenu(SubMenu subMenu)
    {
        _exampleAudioSource.Stop();
        if (!Enum.IsDefined(subMenu)) return;
        foreach (var (menu, button, panel) in Menus)
        {
            var isChosen = panel.IsActive = menu == subMenu;
            button.Object.ShowChosen(isChosen);
            if (isChosen) _currentSubmenu = panel;
        }
    }

    public AudioClip GetVoiceFeedbackPerProduct(Product product) => product.Choose(_voiceFeedbackEnglish, _voiceFeedbackSpanish);

    public void OnInstructionVolumeChange()
    {
        Audio.InstructionVolume = MIN_VOICE + (1 - MIN_VOICE) * Math.Clamp(_instructionVolumeSlider.Value, 0, 1);
        _sessionSettings.InstructionVolume = Audio.InstructionVolume;
    }

    public void OnSFXVolumeChange() => _sessionSettings.SFXVolume = Audio.SFXVolume = Math.Clamp(_sfxVolumeSlider.Value, 0, 1);
    public void OnMusicVolumeChange() => _sessionSettings.MusicVolume = Audio.MusicVolume = Math.Clamp(_musicVolumeSlider.Value, 0, 1);

    protected override void GoBack() => Close();

    protected override void Created()
    {
        _resumeButton.PointerClick += OnClose;
        _resetButton.PointerClick += OnReset;
        foreach (var (menu, button, _) in Menus) button.PointerClick += (_, _) => SwitchSubMenu(menu);

        _instructionVolumeSlider.Changed += (_, _) => OnInstructionVolumeChange();
        _sfxVolumeSlider.Changed += (_, _) => OnSFXVolumeChange();
        _musicVolumeSlider.Changed += (_, _) => OnMusicVolumeChange();
        _instructionVolumeSliderHelper.SliderDoneMoving += OnVoiceSliderDone;
        _sfxVolumeSliderHelper.SliderDoneMoving += OnSFXSliderDone;
        _musicVolumeSliderHelper.SliderDoneMoving += OnMusicSliderDone;

        _textToSpeechToggle.Changed += OnTextToSpeechToggle;
        _textToSpeechRateSlider.SetRange(SlowestSpeech, FastestSpeech);
        _textToSpeechRateSlider.Changed += OnTextToSpeechSliderChange;
        _subtitleToggle.Changed += OnSubtitleToggle;
        _timeoutSlider.WholeNumbers = true;
        _timeoutSlider.SetRange(TimerManager.MIN_TIMEOUT_MULTIPLIER, TimerManager.MAX_TIMEOUT_MULTIPLIER);
        _timeoutSlider.Changed += OnTimeoutSliderChange;
    }

    /// <summary>What another machine has chosen meanwhile stays.</summary>
    void Save()
    {
        var change = RecordChange.To(StudentDataKey.SessionSettings, start: new SessionSettings());
        foreach (var choice in Chosen)
            change.Set(choice.Name, choice.GetValue(_sessionSettings), old: choice.GetValue(_knownSettings));
        Outbox.Instance.Change(change);
        _knownSettings = _sessionSettings with { };
    }

    /// <summary>The controls as things stand. They round, which is nobody's choice.</summary>
    void ShowState()
    {
        var settings = _sessionSettings;
        _sessionSettings = new();
        _textToSpeechToggle.IsChecked = ScreenReader.IsOn;
        _textToSpeechRateSlider.Value = ScreenReader.SpeechRate / RatePerSpeed;
        _instructionVolumeSlider.Value = Math.Clamp((Audio.InstructionVolume - MIN_VOICE) / (1 - MIN_VOICE), 0, 1);
        _sfxVolumeSlider.Value = Audio.SFXVolume;
        _musicVolumeSlider.Value = Audio.MusicVolume;
        _subtitleToggle.IsChecked = _subtitleEnabled;
        _sessionSettings = settings;
    }

    void OnClose(object? sender, PointerEventArgs args) => Close();

    void OnReset(object? sender, PointerEventArgs args)
    {
        if (_currentSubmenu == _audioOptionsPanel) _instructionVolumeSlider.Value = _sfxVolumeSlider.Value = _musicVolumeSlider.Value = 1;
    }

    void OnTextToSpeechToggle(object? sender, bool isOn)
    {
        ScreenReader.IsOn = _sessionSettings.IsAccessibilityOn = isOn;
        if (!isOn) ScreenReader.IsForAll = false;
    }

    void OnTextToSpeechSliderChange(object? sender, float speed) => ScreenReader.SpeechRate = _sessionSettings.SpeechRate =
        (int)MathF.Floor(speed * RatePerSpeed);
    void OnTimeoutSliderChange(object? sender, float multiplier) => TimerManager.Instance.Live?.UpdateMultipier((int)multiplier);

    void OnSubtitleToggle(object? sender, bool isOn)
    {
        _subtitleEnabled = isOn;
        SubtitleManager.Instance.Live?.EventRegisterState(isOn);
    }

    void OnVoiceSliderDone(object? sender, EventArgs args) => PlayExample(GetVoiceFeedbackPerProduct(ProductSetting.Instance.Product),
        Audio.InstructionVolume);
    void OnSFXSliderDone(object? sender, EventArgs args) => PlayExample(_sfxFeedback, Audio.SFXVolume);
    void OnMusicSliderDone(object? sender, EventArgs args) => PlayExample(_musicFeedback, Audio.MusicVolume);

    void PlayExample(AudioClip clip, float volume)
    {
        _exampleAudioSource.Stop();
        _exampleAudioSource.PlayOnce(clip, volume);
    }
}
