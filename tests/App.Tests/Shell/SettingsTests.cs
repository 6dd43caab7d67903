using NV.Cloud;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public sealed class SettingsTests : IDisposable
{
    readonly AppFixture _app = new(hasCloud: true);

    public SettingsTests()
    {
        _app.Stepped.Frame();
        _app.Session.SiteCode = "SCHOOL1";
    }

    static SettingsMenuManager Menu => NavBarManager.Instance!.SettingsMenuManager;
    static AudioManager Audio => AudioManager.Instance!;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Choices_are_kept_for_the_student_and_the_next_one_begins_anew()
    {
        SignIn("emma", "sun");
        Menu.Open();
        Menu._instructionVolumeSlider.Value = 0;
        Menu._musicVolumeSlider.Value = 0.25f;
        Menu._textToSpeechRateSlider.Value = 0.75f;
        Menu._timeoutSlider.Value = 2.6f;
        Menu._subtitleToggle.IsChecked = true;
        Assert.Equal((0.15f, 0.25f, 1f, 45f),
            (Audio.InstructionVolume, Audio.MusicVolume, Audio.SFXVolume, TimerManager.Instance!.TimeoutTime));
        Menu.Close();
        _app.Stepped.Play(1);
        var stored = Stored();
        Assert.Equal((37, 0.15f, 0.25f), (stored.SpeechRate, stored.InstructionVolume, stored.MusicVolume));

        _app.Hub.Logout(false, true); // and comes back
        _app.Stepped.Play(2);
        Assert.Equal((45f, true), (TimerManager.Instance!.TimeoutTime, Menu._subtitleToggle.IsChecked));

        _app.Hub.Logout(true, false);
        _app.Stepped.Play(2);
        SignIn("mateo", "luna");
        Assert.Equal((1f, 1f, 15f, false), (Audio.InstructionVolume, Audio.MusicVolume, TimerManager.Instance!.TimeoutTime,
            Menu._subtitleToggle.IsChecked));

        _app.Hub.Logout(true, false);
        _app.Stepped.Play(2);
        SignIn("emma", "sun");
        Assert.Equal((0.15f, 0.25f, 0f, 0.74f), (Audio.InstructionVolume, Audio.MusicVolume, Menu._instructionVolumeSlider.Value,
            Menu._textToSpeechRateSlider.Value));
    }

    /// <summary>Records without that choice say "off".</summary>
    [Fact]
    public void The_screen_reader_stays_as_the_address_or_the_child_wants_it()
    {
        ScreenReader.IsForAll = true;
        SignIn("emma", "sun");
        Choose(() => Menu._musicVolumeSlider.Value = 0.5f);
        Assert.False(Stored().IsAccessibilityOn);
        SignOut();
        SignIn("emma", "sun");
        Assert.True(ScreenReader.IsOn);
        Choose(() => Menu._textToSpeechToggle.IsChecked = false);
        SignOut();
        Assert.False(ScreenReader.IsOn);

        SignIn("emma", "sun");
        Choose(() => Menu._textToSpeechToggle.IsChecked = true);
        SignOut();
        Assert.True(ScreenReader.IsOn); // whoever needs it has to sign in
        SignIn("mateo", "luna");
        Assert.False(ScreenReader.IsOn);
        SignOut();
        SignIn("emma", "sun");
        Assert.True(ScreenReader.IsOn);

        void Choose(Action choice)
        {
            Menu.Open();
            choice();
            Menu.Close();
            _app.Stepped.Play(1);
        }

        void SignOut()
        {
            _app.Hub.Logout(true, false);
            _app.Stepped.Play(2);
        }
    }

    [Fact]
    public void Settings_that_could_not_be_read_are_not_written_over()
    {
        _app.SignIn("emma", "sun");
        CloudCommunication.SetStudentDataValue("SessionSettings", new SessionSettings { MusicVolume = 0.25f });
        _app.Stepped.Play(1);
        CloudDeployment.UseLocal(new("http://127.0.0.1:9/"));
        _app.Hub.LoginComplete();
        _app.Stepped.Play(60);
        CloudDeployment.UseLocal(_app.Cloud!.Address);
        Menu.Open();
        Menu.Close();
        _app.Stepped.Play(1);
        Assert.Equal(0.25f, Stored().MusicVolume);
    }

    /// <summary>Without a connection nobody sees what was chosen elsewhere.</summary>
    [Fact]
    public void What_another_machine_has_chosen_meanwhile_stays()
    {
        using var connection = new Connection(_app.Cloud!.Address);
        CloudDeployment.UseLocal(connection.Address);
        SignIn("emma", "sun");
        var elsewhere = CloudCommunication.SetStudentDataValue("SessionSettings", new SessionSettings { MusicVolume = 0.5f, SFXVolume = 0.5f });
        Assert.True(_app.Stepped.PlayUntil(elsewhere.IsComplete, 5));
        connection.IsBroken = true;
        Menu.Open();
        Menu._musicVolumeSlider.Value = 0.25f;
        Menu._textToSpeechRateSlider.Value = 2;
        Menu.Close();
        _app.Stepped.Play(1);
        connection.IsBroken = false;
        Assert.True(_app.Stepped.PlayUntil(() => Outbox.Instance.IsEmpty, 60));
        Assert.Equal(new SessionSettings { SpeechRate = 100, MusicVolume = 0.5f, SFXVolume = 0.5f }, Stored());

        Menu.Open();
        _app.Stepped.Play(1);
        Assert.Equal((0.5f, 0.5f), (Menu._musicVolumeSlider.Value, Audio.SFXVolume));
        Menu._musicVolumeSlider.Value = 0.25f;
        Menu.Close();
        _app.Stepped.Play(1);
        Assert.Equal(0.25f, Stored().MusicVolume);
    }

    [Fact]
    public void Each_button_opens_its_panel_and_reset_is_about_sound()
    {
        Menu.Open();
        var panels = new[] { Menu._audioOptionsPanel, Menu._displayOptionsPanel, Menu._screenReaderOptionsPanel,
            Menu._controlsOptionsPanel };
        var buttons = new[] { Menu._audioOptionsButton, Menu._displayOptionsButton, Menu._screenReaderOptionsButton,
            Menu._controlsOptionsButton };
        Menu._sfxVolumeSlider.Value = 0.5f;
        for (var i = 3; i >= 0; i--)
        {
            Click(buttons[i]);
            Assert.Equal(panels[i], Assert.Single(panels, panel => panel.IsActive));
            Click(Menu._resetButton);
            Assert.Equal(i == 0 ? 1 : 0.5f, Audio.SFXVolume);
        }
        Menu.SwitchSubMenu((SettingsMenuManager.SubMenu)9);
        Assert.True(panels[0].IsActive);
    }

    void SignIn(string name, string password)
    {
        _app.SignIn(name, password);
        _app.Hub.LoginComplete();
        _app.Stepped.Play(1);
    }

    SessionSettings Stored()
    {
        var stored = CloudCommunication.GetStudentDataValue<SessionSettings>("SessionSettings");
        _app.Stepped.PlayUntil(stored.IsComplete, 5);
        return stored.Result!;
    }

    static void Click(Input.Clickable button) => button.OnPointerClick(new());
}
