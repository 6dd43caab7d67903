using System.Globalization;

namespace NV.Activities.StoryCircles;

/// <summary>Two stories, and details that belong to one of them or to both.</summary>
public class StoryCircles : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    StoryCirclesDatasetData _storyCirclesDatasetData = new();

    /// <summary>The tiles from left to right, however the data orders them, and the region of each.</summary>
    public string[] TextsByRegion => [.. ByRegion.Select(button => button.Text)];
    public string[] RegionsInOrder => [.. ByRegion.Select(button => button.CorrectRegion.ToString(CultureInfo.InvariantCulture))];

    IEnumerable<StoryCirclesButtonData> ByRegion => _storyCirclesDatasetData.Buttons.OrderBy(button => button.CorrectRegion);

    public StoryCirclesDatasetData ParseJson(int dataset) =>
        JsonRecord.Read<StoryCirclesDatasetData>(JSONHelper.GetStandardizedDatasetString(_json.Text, dataset, "DatasetNumber"));

    public void Setup(int datasetNum)
    {
        _storyCirclesDatasetData = ParseJson(datasetNum);
        var (tray, buttons) = (_storyCirclesDatasetData.StoryCirclesTrayData, _storyCirclesDatasetData.Buttons);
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
}

public class StoryCirclesDatasetData
{
    public int DatasetNumber;
    public StoryCirclesButtonData[] Buttons = [];
    public StoryCirclesTrayData StoryCirclesTrayData = new();
}

public class StoryCirclesButtonData
{
    public string Text = "";

    /// <summary>1 is the left story, 2 are both, 3 is the right one.</summary>
    public int CorrectRegion;
}

public class StoryCirclesTrayData
{
    public string LeftSetting = "", LeftCharacter = "", LeftProblem = "", LeftSolution = "", LeftTitle = "", RightSetting = "",
        RightCharacter = "", RightProblem = "", RightSolution = "", RightTitle = "";
}
