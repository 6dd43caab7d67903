using System.Globalization;
using NV.Network.Cloud.Session;
using NV.Settings;

public partial class DevMenuHandler
{
    internal DropDown _environmentDropDown, _languageSupport, _consoleLogs, _remoteLogs;
    internal TextField _siteCode, _heatbeatInterval, _serverTimeout, _mediaTimeout, _branchName, _expTotal, _boosterBitsTotal;
    internal Toggle _useStreamingAssets, _fallBackToMasterVersion, _videoLogging;

    Environment StoredEnvironment => _preferences.GetString(PreferenceKeys.Environment).ToEnum<Environment>();

    public Environment GetEnvironmentValue() => (Environment)_environmentDropDown.Selected;

    public void LoadSettings()
    {
        _siteCode.Text = _preferences.GetString(PreferenceKeys.CloudSiteCode);
        _languageSupport.Selected = _preferences.GetInt(PreferenceKeys.LanguageSupport);
        _heatbeatInterval.Text = Text(PreferenceKeys.HeartbeatInterval);
        _serverTimeout.Text = Text(PreferenceKeys.ServerTimeout);
        _mediaTimeout.Text = Text(PreferenceKeys.MediaTimeout);
        _consoleLogs.Selected = _preferences.GetInt(PreferenceKeys.ConsoleLogLevel);
        _remoteLogs.Selected = _preferences.GetInt(PreferenceKeys.RemoteLogLevel);
        _useStreamingAssets.IsChecked = _preferences.GetBoolean(PreferenceKeys.UseStreamingAssetsPath);
        _branchName.Text = _preferences.GetString(PreferenceKeys.BranchNameForBundles);
        _fallBackToMasterVersion.IsChecked = _preferences.GetBoolean(PreferenceKeys.FallBackToMasterVersion);
        _environmentDropDown.Selected = (int)StoredEnvironment;
        _videoLogging.IsChecked = _preferences.GetBoolean(PreferenceKeys.VideoLogging);
        _productDropdown.Selected = (int)_preferences.GetString(PreferenceKeys.Product).ToEnum<Product>();

        string Text(string key) => _preferences.GetInt(key).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Saves the settings. At the first one that should be a number and isn't, it stops with an error in the log. A new environment takes
    /// effect with the next jump.
    /// </summary>
    public void Save()
    {
        SessionData.Instance.SiteCode = _siteCode.Text;
        _preferences.SetInt(PreferenceKeys.LanguageSupport, _languageSupport.Selected);
        _preferences.SetInt(PreferenceKeys.HeartbeatInterval, Number(_heatbeatInterval.Text));
        _preferences.SetInt(PreferenceKeys.ServerTimeout, Number(_serverTimeout.Text));
        _preferences.SetInt(PreferenceKeys.MediaTimeout, Number(_mediaTimeout.Text));
        _preferences.SetInt(PreferenceKeys.ConsoleLogLevel, _consoleLogs.Selected);
        _preferences.SetInt(PreferenceKeys.RemoteLogLevel, _remoteLogs.Selected);
        (LogHandler.Instance!.RemoteLogLevel, Log.ConsoleLevel) = ((LogLevel)_remoteLogs.Selected, _consoleLogs.Selected);
        _preferences.SetBoolean(PreferenceKeys.UseStreamingAssetsPath, _useStreamingAssets.IsChecked);
        _preferences.SetString(PreferenceKeys.BranchNameForBundles, _branchName.Text);
        _preferences.SetBoolean(PreferenceKeys.FallBackToMasterVersion, _fallBackToMasterVersion.IsChecked);
        _preferences.SetString(PreferenceKeys.Environment, GetEnvironmentValue().ToString());
        _preferences.SetBoolean(PreferenceKeys.VideoLogging, _videoLogging.IsChecked);
        ProductSetting.Instance.Product = (Product)_productDropdown.Selected;
    }

    public void PrepopulateBitsAndXP()
    {
        var rewards = Singleton<RewardsData>.Instance;
        _boosterBitsTotal.Text = rewards.BoosterBits.ToString(CultureInfo.InvariantCulture);
        _expTotal.Text = rewards.XP.ToString(CultureInfo.InvariantCulture);
    }

    public void SetBitsAndExp()
    {
        if (_boosterBitsTotal.Text == "") _boosterBitsTotal.Text = "0";
        if (_expTotal.Text == "") _expTotal.Text = "0";
        if (!int.TryParse(_boosterBitsTotal.Text, CultureInfo.InvariantCulture, out var bits)
            || !int.TryParse(_expTotal.Text, CultureInfo.InvariantCulture, out var experience))
            Log.Info("Booster Bits Or XP not a valid number");
        else Singleton<RewardsData>.Instance.OverwriteBoosterBitsAndXP(bits, experience, BoosterBitsOperation.AdminOverride);
    }

    public void FallbackToMasterVersionChanged() =>
        _preferences.SetBoolean(PreferenceKeys.FallBackToMasterVersion, _fallBackToMasterVersion.IsChecked);
}
