using NV.Cloud.DTO;
using NV.Effects;
using NV.Input;
using NV.Network.Cloud.Session;
using NV.Settings;
using NVEAutomation;

namespace NV.Managers;

/// <summary>
/// From one screen to the next: the way from an activity over its reward to what follows, and what a student's coming and going changes.
/// </summary>
public partial class NavBarManager
{
    readonly SessionData _sessionData = SessionData.Instance;

    /// <summary>The language of the sign-in screen.</summary>
    Language _chosenLanguage = Language.English;

    /// <summary>The next button after an activity: perhaps asks for a rating, then goes on.</summary>
    public void PromptStudentRating(object? sender, EventArgs args)
    {
        ClearLoadRewardSceneEvent();
        if (_studentRatingManager.ShouldRateThisTime(ActivityPlay.Latest.Activity, DevMenu.Instance is { IsOn: true }))
        {
            CloseWayOn();
            _studentRatingManager.OpenStudentRatingModule(null);
        }
        else LoadNextScene();
    }

    public void ClearLoadRewardSceneEvent()
    {
        _nextButton.PointerClick -= PromptStudentRating;
        _nextButton.IsKept = false;
    }

    /// <summary>
    /// Lets the next button lead on, as the activity is complete. Until the next scene comes, or the end is taken back, the old scene can't
    /// change that.
    /// </summary>
    internal void OpenWayOn(bool isCalm)
    {
        ChangeCenterButtonSprite(NextButtonStyle.NEXT_ACTIVITY);
        _nextButton.Pulse(!isCalm);
        NextGlows = !isCalm;
        KeepNext(true);
        _nextButton.Offer();
    }

    /// <summary>
    /// Called when a screen opens before the student goes on: the next button isn't named any more, and the screen decides what is
    /// repeated.
    /// </summary>
    void CloseWayOn()
    {
        KeepNext(false);
        AudioManager.Instance!.StopAudioClipOnChannel(AudioChannel.Instruction);
        ForgetInstruction();
    }

    void KeepNext(bool isOn)
    {
        _nextButton.IsKept = false;
        _nextButton.Enabled = isOn;
        _nextButton.IsKept = true;
    }

    /// <summary>Goes to the reward of the activity. From the farewell, or if nobody is signed in, it goes back to the start.</summary>
    public void LoadNextScene()
    {
        ClearLoadRewardSceneEvent();
        if (GlobalEventManager.Instance!.Departure.HasLeft) return;
        CloseDevMenu();
        LoadingOverlay.IsActive = true;
        Diagnostics.Instance.Live?.AddProblem(this);
        var next = TokenData.Instance.access_token != "" && !OwnScenes.IsFarewell(Scenes.Active.Name)
            ? ProductSetting.Instance.RewardScreenName
            : AutomationServerManager.HasJob ? OwnScenes.Automation : OwnScenes.Start;
        GlobalEventManager.Instance!.ChangeActivity(next, 1, 0, Language.None, null);
    }

    /// <summary>Lets the next button lead on from now on.</summary>
    void LeadOn(object? sender, EventArgs args)
    {
        ClearLoadRewardSceneEvent();
        _nextButton.PointerClick += PromptStudentRating;
    }

    void ResetNavBarStates(object? sender, SceneArgs args)
    {
        if (OwnScenes.IsStart(args.NextScene)) LeaveStudent();
        CloseDevMenu();
        _nextButton.Unwire();
        _nextButton.IsKept = false;
        ChangeNavBarView(NavBarView.STANDARD);
        ChangeCenterButtonSprite(NextButtonStyle.SUBMIT);
        NextGlows = true;
        DisableButtons();
        if (_nextButton.Get<CorrectAnswer>() is { } marker) (marker.IsOn, marker.AdvanceActivity) = (true, true);
        _translateInstructionButton.Object.IsActive = !_sessionData.ProductLanguageIsSupportLanguage;
        _translateButtonImage.Live?.Picture = _translateInstructionStartingButtonSprite;
        _recordModuleManager.ResetToDefaultState();
        _keyboardManager.ResetToDefaultState();
        _studentRatingManager.ResetToDefaultState();
        foreach (var button in (Clickable?[])[_pauseButton, _timeoutButton, _nextButton, _replayActivityButton, _rewardsShopButton,
            _recordModuleManager._recordButton, _recordModuleManager._replayRecordingButton])
            button.Live?.Object.IsActive = true; // the activity before may have hidden any
        ShowLoadingSpinner(false);
        _rewardsShopButton.Enabled = true;
        _rewardsShopButton.Get<PulseScale>()?.Destroy();
    }

    void ClearHideScreen(object? sender, EventArgs args)
    {
        LoadingOverlay.IsActive = false;
        Diagnostics.Instance.Live?.ClearProblem(this);
        _pauseButton.Enabled = true;
        if (IsPauseMenuOpen()) GlobalEventManager.Instance!.Pause();
    }

    void OnLogin(object? sender, LoginArgs args)
    {
        ShowStudent(args.StudentName);
        OnFlagsEvaluated(sender, args);
        if (_sessionData.IsImpersonatingUser()) _assistModeManager.StartAssistMode(_sessionData.ImpersonatorName, args.StudentName,
            _sessionData.SiteCode);
    }

    /// <summary>
    /// Students who learn in Spanish, and get no help in English, have everything in Spanish, whatever the language of the sign-in screen
    /// was.
    /// </summary>
    void OnProductSelected(object? sender, ProductArgs args)
    {
        _chosenLanguage = ShellTexts.Language;
        if (_sessionData is { Product: Product.NT, SupportLanguage: Language.Spanish }) ShellTexts.Language = Language.Spanish;
    }

    void OnFlagsEvaluated(object? sender, EventArgs args) => EnableSettingsMenuButton(FlagManager.Instance is { } flags
        && flags.IsEnabled(FlagManager.FLAG_KEY_SETTINGS_MENU_ENABLED));

    void OnLogout(object? sender, EventArgs args)
    {
        if (_sessionData.IsImpersonatingUser())
        {
            var message =
                $"Ending impersonation session of {_sessionData.ImpersonatorName} as user: {_sessionData.StudentName}@{_sessionData.SiteCode}";
            Log.Info(message);
            LogHandler.ForceLog(new() { Message = message });
            _assistModeManager.CloseAssistMode();
        }
        LeaveStudent();
    }

    /// <summary>Hides the bar when nobody is signed in.</summary>
    void LeaveStudent()
    {
        ShowStudent("");
        ProgressManager.Instance.Live?.HideAllProgress();
        CloseScreens();
        if (GlobalEventManager.Instance!.Ending.KeptSignIn == null)
        {
            SettingsMenuManager.Reset();
            ShellTexts.Language = Language.English;
        }
        else ShellTexts.Language = _chosenLanguage;
        HideNavBarInterface(true);
    }

    /// <summary>Resets the settings: also whoever only went home may have to sign in anew, as the next one may be somebody else.</summary>
    void OnLoginFail(object? sender, LoginFailedArgs args) => SettingsMenuManager.Reset();

    void SessionEnds(object? sender, SessionEndArgs args)
    {
        ClosePauseMenu(this, EventArgs.Empty);
        ShowStudent("");
        LoadingOverlay.IsActive |= GlobalEventManager.Instance!.Departure.HasLeft;
        Clickable.InputDisabled = false;
    }

    void ShowStudent(string name)
    {
        _studentName.Text = Label.Plain(name);
        _studentName.Object.Parent!.IsActive = name != "";
    }
}
