using System.Globalization;
using NV.Input;

namespace NV.Activities.EverydayWordsInScenes;

/// <summary>Sets up a picture scene, and the icons that belong into it.</summary>
public class EverydayWordsInScenesScript : Component
{
    const float StartOfScene = -2.94f;

    /// <summary>Which extra object goes to which of the extra places, by dataset.</summary>
    static readonly Dictionary<int, (int Extra, int Place)[]> _extras = new()
    {
        [3] = [(0, 0)], [4] = [(0, 0)], [5] = [(0, 0)], [6] = [(0, 0), (1, 1), (2, 2)], [7] = [(1, 0)], [9] = [(0, 0)], [10] = [(0, 0)],
        [15] = [(0, 0)], [17] = [(0, 0)], [18] = [(0, 0)], [20] = [(0, 0), (1, 1)],
    };

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    everydaywordsinscenesQuestionData[] _datasetData = [];
    string[] _iconNames = [];
    Vector3[] hotspots = [], extralocations = [];

    public void SetupDataset(int dataset)
    {
        _datasetData = [.. JSONHelper.GetDatasetQuestionData<everydaywordsinscenesQuestionData>(_json.Text, dataset, _json.Name)];
        _iconNames = _datasetData[0].IconNames;
    }

    /// <param name="questionNumber">Counted from 1.</param>
    public void SetupQuestion(int questionNumber)
    {
        var question = _datasetData[questionNumber - 1];
        _gameplayFSM.Set("QuestionNumber", question.QuestionNumber);
        _gameplayFSM.Set("IconNames", question.IconNames);
        _gameplayFSM.Set("HotSpotLocations", question.HotSpotLocations);
        _gameplayFSM.Set("ExtraLocations", question.ExtraLocations);
    }

    public void GetHotspotsInVector() => hotspots = ReadAll(_datasetData[0].HotSpotLocations, ',');
    public void GetExtraLocationsInVector() => extralocations = ReadAll(_datasetData[0].ExtraLocations, ' ');

    /// <summary>Places the icons one below the other beside the scene.</summary>
    public void PositionTheIcons(SceneObject icons, int dataset)
    {
        var x = dataset is 11 or 12 ? StartOfScene : -3.25f;
        foreach (var (i, icon) in icons.GetAllBelow<Sprite>().Index())
            icon.Object.LocalPosition = new(x, 2 - i, icon.Object.LocalPosition.Z);
        foreach (var icon in icons.GetAllBelow<ScaleToSizeByLocation>()) icon.StartAt = StartOfScene;
    }

    public void InitHotSpots(SceneObject hotSpots, SceneObject extras, int dataset)
    {
        foreach (var (spot, location) in hotSpots.GetAllBelow<Sprite>(withInactive: true).Zip(hotspots))
        {
            spot.Object.LocalPosition = location;
            spot.IsOn = true;
        }
        var others = extras.GetAllBelow<Sprite>(withInactive: true).ToList();
        foreach (var (extra, place) in _extras.GetValueOrDefault(dataset) ?? [])
            if (place < extralocations.Length) others[extra].Object.LocalPosition = extralocations[place];
        _iconNames = _datasetData[0].IconNames;
    }

    public void SwitchSprite(SceneObject from, SceneObject to) => to.Get<Sprite>()!.Picture = from.Get<Sprite>()!.Picture;

    /// <summary>Shows special pictures at the hotspots, one at each.</summary>
    public void LoadTheSpecials(SceneObject specials, SceneObject hotSpots)
    {
        foreach (var (special, spot) in specials.GetAllBelow<Sprite>().Zip(hotSpots.GetAllBelow<Sprite>()))
            (spot.Picture, spot.Color) = (special.Picture, Color.White);
    }

    public void EnablePlayAudioOnMouseDown(SceneObject icons)
    {
        foreach (var audio in icons.GetAllBelow<PlayAudioOnClick>(withInactive: true)) audio.IsOn = true;
    }

    public string[] GetIconNames() => [.. _iconNames];

    /// <summary>Reads a dataset, and tells what is asked for in it.</summary>
    public string[] Begin(int dataset)
    {
        SetupDataset(dataset);
        SetupQuestion(1);
        GetHotspotsInVector();
        GetExtraLocationsInVector();
        return GetIconNames();
    }

    static Vector3[] ReadAll(string[] locations, char separator) => Array.ConvertAll(locations, location =>
    {
        var parts = location.Split(separator);
        return new Vector3(Number(parts[0]), Number(parts[1]), Number(parts[2]));
    });

    static float Number(string text) => float.Parse(text.Trim(), CultureInfo.InvariantCulture);
}

public class everydaywordsinscenesQuestionData
{
    public int QuestionNumber;
    public string[] IconNames = [];

    /// <summary>Places in the scene, written as "1.5, -2, 0" or "1.5 -2 0".</summary>
    public string[] HotSpotLocations = [], ExtraLocations = [];
}
