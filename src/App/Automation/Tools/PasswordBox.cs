using System.Globalization;
using NV.Cloud;
using NV.DebugTools;
using NV.Settings;

/// <summary>
/// The lock before the developers' tools. The deployment's <c>cloud.json</c> has the password's hash; without one nothing opens. Whoever
/// has given the password isn't asked again for some days, or until the tools are locked.
/// </summary>
public class PasswordBox : Component
{
    internal int _daysValid = 7;

    readonly EnginePreferencesProvider _preferences = EnginePreferencesProvider.Instance;
    PasswordPanel? _panel;
    Action? _authCallback;

    static DateTime Now => Clock.Wall.GetUtcNow().UtcDateTime;
    static string Hash => CloudDeployment.Current.DeveloperPassword;

    /// <summary>Whether the box opens. Without a password, only whoever presses the keys on purpose is told that there is none.</summary>
    internal bool CanOpen => GlobalEventManager.Instance!.IsAdmin || Hash != "";

    public void DoWhenAuthorized(Action callback)
    {
        if (GlobalEventManager.Instance!.IsAdmin)
        {
            Tell("Password box used prior valid authorization.");
            callback();
            return;
        }
        Tell("Password box shown.");
        _authCallback = callback;
        Show();
    }

    public void Go()
    {
        if (_panel.Live is not { } panel) return;
        if (!PasswordHash.Fits(panel._passwordField.Text, Hash))
        {
            panel._passwordField.Text = "";
            return;
        }
        Tell("Password box entered successfully.");
        Remember(Now);
        GlobalEventManager.Instance!.IsAdmin = true;
        NavBarManager.Instance.Live?.EnableSettingsMenuButton(true);
        if (_authCallback != null) Tell("Using cached password.");
        panel.Close();
        Callbacks.Run(_authCallback);
    }

    public void Show()
    {
        if (_panel.Live is not { } panel)
        {
            _panel = panel = NavBarManager.Instance!.MakeOverlay<PasswordPanel>("Prefabs/PasswordPanel");
            panel._passwordField.Submitted += Go;
        }
        panel.Open(canOpen: Hash != "");
    }

    public void Hide() => _panel.Live?.Close();

    public void Unauthorize()
    {
        Remember(DateTime.MinValue);
        GlobalEventManager.Instance!.IsAdmin = false;
        Tell("Password box authorization revoked.");
    }

    /// <summary>Looks whether the password still counts. A time in the future is ignored: it can't have been written here.</summary>
    protected override void Started()
    {
        var stored = _preferences.GetString(PreferenceKeys.DevMenuPassword);
        GlobalEventManager.Instance!.IsAdmin = Hash != "" && DateTime.TryParse(stored, CultureInfo.InvariantCulture, out var given)
            && Now - given is var age && age >= TimeSpan.Zero && age <= TimeSpan.FromDays(_daysValid);
    }

    void Go(object? sender, string text) => Go();

    void Remember(DateTime moment) =>
        _preferences.SetString(PreferenceKeys.DevMenuPassword, moment.ToString(CultureInfo.InvariantCulture));

    static void Tell(string message) =>
        LogHandler.ForceLog(new() { Message = message, TimeStamp = Clock.Wall.GetLocalNow().ToString("t", CultureInfo.InvariantCulture) });
}
