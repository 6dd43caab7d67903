using System.Globalization;

namespace NV.Activities.StoryCircles;

/// <summary>Two stories, and details that belong to one of them or to both.</summary>
public class StoryCircles : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    StoryCirclesDatasetData _storyCirclesDatasetData = new();

    /// <summary>The names of all regions, from left to right.</summary>
    public string[] AllRegions => [.. Enumerable.Range(1, StoryCirclesButtonData.Regions).Select(Name)];

    /// <summary>The tiles by their places in the data, and the region of each; empty where one can't be asked.</summary>
    public string[] Texts => ByPlace(button => button.Text);
    public string[] RegionsOfTexts => ByPlace(button => Name(HasRight || button.CorrectRegion == 1 ? button.CorrectRegion
        : StoryCirclesButtonData.Regions));

    /// <summary>Whether a tile belongs to the right story alone; else the circles are numbered, and no tile belongs to both.</summary>
    bool HasRight => Array.Exists(_storyCirclesDatasetData.Buttons, button => button.CorrectRegion == StoryCirclesButtonData.Regions);

    public StoryCirclesDatasetData ParseJson(int dataset) =>
        JsonRecord.Read<StoryCirclesDatasetData>(JSONHelper.GetStandardizedDatasetString(_json.Text, dataset, "DatasetNumber"));

    public void Setup(int datasetNum)
    {
        _storyCirclesDatasetData = ParseJson(datasetNum);
        var tray = _storyCirclesDatasetData.StoryCirclesTrayData;
        var buttons = _storyCirclesDatasetData.Buttons;
        if (tray.LeftTitle == "" || tray.RightTitle == "") // nobody could tell one story from the other
        {
            var missing = tray.LeftTitle == "" ? nameof(tray.LeftTitle) : nameof(tray.RightTitle);
            Log.Warning($"'{_json.Name}', dataset {datasetNum}: '{missing}' is missing.");
            buttons = _storyCirclesDatasetData.Buttons = [];
        }
        (string Name, string Text)[] texts =
        [
            ("LeftSetting", tray.LeftSetting), ("LeftCharacter", tray.LeftCharacter), ("LeftProblem", tray.LeftProblem),
            ("LeftSolution", tray.LeftSolution), ("LeftTitle", tray.LeftTitle), ("RightSetting", tray.RightSetting),
            ("RightCharacter", tray.RightCharacter), ("RightProblem", tray.RightProblem), ("RightSolution", tray.RightSolution),
            ("RightTitle", tray.RightTitle),
        ];
        foreach (var (name, text) in texts) _gameplayFSM.Set("TrayData/" + name, text);
        _gameplayFSM.Set("Tile/NumTiles", buttons.Length);
        _gameplayFSM.Set<string[]>("Tile/Texts", [.. buttons.Select(button => button.Text)]);
        _gameplayFSM.Set<string[]>("Tile/Regions",
            [.. buttons.Select(button => button.CorrectRegion.ToString(CultureInfo.InvariantCulture))]);
    }

    string[] ByPlace(Func<StoryCirclesButtonData, string> say)
    {
        string[] all = [.. Enumerable.Repeat("", _storyCirclesDatasetData.Buttons.Select(button => button.Number).DefaultIfEmpty().Max())];
        foreach (var button in _storyCirclesDatasetData.Buttons) all[button.Number - 1] = say(button);
        return all;
    }

    static string Name(int region) => region.ToString(CultureInfo.InvariantCulture);
}

public class StoryCirclesDatasetData
{
    public int DatasetNumber;
    public StoryCirclesButtonData[] Buttons = [];
    public StoryCirclesTrayData StoryCirclesTrayData = new();
}

public class StoryCirclesButtonData : IChecksItself
{
    internal const int Regions = 3;

    [Place] public int Number;
    [Needed] public string Text = "";

    /// <summary>Where it belongs: 1 is the left story, 2 are both, 3 is the right one; or else 2 is the right one.</summary>
    public int CorrectRegion;

    string? IChecksItself.Fault => CorrectRegion is >= 1 and <= Regions ? null : $"there is no '{nameof(CorrectRegion)}' {CorrectRegion}.";
}

public class StoryCirclesTrayData
{
    public string LeftSetting = "", LeftCharacter = "", LeftProblem = "", LeftSolution = "", LeftTitle = "", RightSetting = "",
        RightCharacter = "", RightProblem = "", RightSolution = "", RightTitle = "";
}
