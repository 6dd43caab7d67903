using System.Globalization;
using NV.Input;
using NV.Network.Cloud;
using NV.Network.MediaSet;
using NV.Settings;
using NVEAutomation;

/// <summary>
/// The page of the developers' menu that jumps into any activity, and changes what the client keeps on this machine and the student's
/// booster bits. This file holds the jump, the other one the settings.
/// </summary>
public partial class DevMenuHandler : Component
{
    static readonly ManagerInstance<DevMenuHandler> _instance = new();

    internal DropDown _activityDropDown, _datasetDropDown, _timesPlayedDropDown, _languageDropdown, _productDropdown;

    /// <summary>The typed number of a dataset. If it isn't empty, it counts in place of the list.</summary>
    internal TextField _datasetInputField;
    internal TextField _extraDataKey, _extraDataValue;

    /// <summary>The switch that offers only activities with complete datasets, and only these.</summary>
    internal Toggle _warpOptionsDropDown;
    internal Clickable _warp, _save, _setBits, _addExtraData;

    readonly EnginePreferencesProvider _preferences = EnginePreferencesProvider.Instance;
    Dictionary<string, string> _extraData = [];

    public static DevMenuHandler? Instance => _instance.Value;

    static ActivityMetaManager.ActivityDatasetCollection Activities => ActivityMetaManager.Instance!.ActivityCollection;

    public void Warp()
    {
        AutomationServerManager.Instance.Live?.Disable();
        AudioManager.Instance!.LanguageSupportOption = (LanguageSupportOptions)_languageSupport.Selected;
        CloudUrlProvider.Instance.SetEnvironmentPrefix(StoredEnvironment);
        var (bar, hub) = (NavBarManager.Instance!, GlobalEventManager.Instance!);
        bar.CloseScreens();
        bar.ShowNavBarInterface(true);
        LogHandler.Instance.Live?.ProcessEarlyLogs();
        var dataset = _datasetInputField.Text != "" ? _datasetInputField.Text : _datasetDropDown.Text;
        // a pair that is still written there; one that was added has left its key
        if (_extraDataKey.Text != "" && (_extraDataValue.Text != "" || !_extraData.ContainsKey(_extraDataKey.Text))) AddExtraDataItem();
        ProductSetting.Instance.Product = _productDropdown.Text.ToEnum<Product>();
        hub.ChangeActivity(_activityDropDown.Text, Number(dataset), Number(_timesPlayedDropDown.Text),
            _languageDropdown.Text.ToEnum<Language>(), _extraData);
        Focus.Clear();
        bar.CloseDevMenu();
    }

    /// <summary>Adds a value to the data of the next jump only.</summary>
    public void AddExtraDataItem()
    {
        _extraData[_extraDataKey.Text] = _extraDataValue.Text;
        _extraDataValue.Text = "";
    }

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        GlobalEventManager.Instance!.OnSceneChange += OnSceneChange;
        ActivityMetaManager.Instance!.WaitForActivityCollectionPopulation(PopulateWarpMenu);
        _warp.PointerClick += (_, _) => Warp();
        _save.PointerClick += (_, _) => Save();
        _setBits.PointerClick += (_, _) => SetBitsAndExp();
        _addExtraData.PointerClick += (_, _) => AddExtraDataItem();
        _fallBackToMasterVersion.Changed += (_, _) => FallbackToMasterVersionChanged();
        _videoLogging.Changed += (_, isOn) => DevMenu.Instance.Live?.EnableVideoLogging(isOn);
    }

    protected override void SwitchedOn() => Keys.WasPressed += FindActivity;
    protected override void SwitchedOff() => Keys.WasPressed -= FindActivity;

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is { } hub) hub.OnSceneChange -= OnSceneChange;
    }

    void PopulateWarpMenu()
    {
        PopulateActivityDropdown();
        PopulateLanguage();
        _activityDropDown.Changed += (_, _) => ActivityDropdownChanged();
        _warpOptionsDropDown.Changed += (_, _) => PopulateActivityDropdown();
        _productDropdown.Changed += (_, _) =>
        {
            PopulateLanguage();
            PopulateActivityDropdown();
        };
        _activityDropDown.Clicked += ShowSelected;
        _datasetDropDown.Clicked += ShowSelected;
    }

    void PopulateActivityDropdown()
    {
        var all = _warpOptionsDropDown.IsChecked ? Activities.GetOnlyCompleteActivityInfos() : Activities.GetAllActivityInfos();
        var product = ProductSetting.ProductNameForBackend(_productDropdown.Text.ToEnum<Product>());
        var names = all.Where(activity => activity.Product == product).Select(activity => activity.ActivityName).Order().ToList();
        if (names.Count == 0) return;
        _activityDropDown.SetOptions(names);
        _activityDropDown.Selected = 0;
        ActivityDropdownChanged();
    }

    void ActivityDropdownChanged() => PopulateDatasets(_activityDropDown.Text);

    void PopulateDatasets(string activityName)
    {
        if (Activities.GetActivityInfo(activityName, remapVariants: true) is not { } activity)
            Log.Error($"Activity '{activityName}' not found in activity meta.");
        else if ((_warpOptionsDropDown.IsChecked ? activity.CompletedDatasets : activity.Datasets) is not { Length: > 0 } datasets)
            Log.Error($"Activity '{activityName}' has no listed datasets in activity meta.");
        else
        {
            _datasetDropDown.SetOptions(datasets.Select(dataset => dataset.ToString(CultureInfo.InvariantCulture)));
            _datasetDropDown.Selected = 0;
            _datasetInputField.Text = "";
        }
    }

    /// <summary>Offers the languages in which a product helps.</summary>
    void PopulateLanguage()
    {
        var isSpanish = _productDropdown.Text.ToEnum<Product>() == Product.NT;
        _languageDropdown.SetOptions(isSpanish ? [nameof(Language.Spanish), nameof(Language.English)] : Enum.GetNames<Language>());
        _languageDropdown.Selected = isSpanish ? 0 : (int)Language.English;
    }

    /// <summary>
    /// A letter finds the first activity that begins with it. It is known by its key: a window tells of typed text only where somebody
    /// writes.
    /// </summary>
    void FindActivity(KeyEvent key)
    {
        if (!_activityDropDown.IsOpen || key.Key is < Key.A or > Key.Z) return;
        var letter = key.Key.ToString();
        var index = _activityDropDown.Options.ToList().FindIndex(name => name.StartsWith(letter, StringComparison.OrdinalIgnoreCase));
        if (index >= 0) Show(_activityDropDown, index);
    }

    static void ShowSelected(object? sender, EventArgs args) => Show((DropDown)sender!, ((DropDown)sender!).Selected);

    static void Show(DropDown list, int option)
    {
        if (list.IsOpen) list.ListView!.VerticalPosition = 1 - (float)option / list.Options.Count;
    }

    /// <summary>Forgets what was added before: it belongs to the scene that ends, which keeps it.</summary>
    void OnSceneChange(object? sender, SceneArgs args) => _extraData = [];

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
