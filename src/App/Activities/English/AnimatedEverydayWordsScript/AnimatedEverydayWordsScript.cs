using System.Text.Json.Nodes;
using NV.Input;

namespace NV.Activities.AnimatedEverydayWordsScript;

/// <summary>Puts things to be found where they are in the picture of a dataset, and their names and pictures into a book.</summary>
public class AnimatedEverydayWordsScript : Component
{
    internal const string Skill = "Everyday Words";

    public TextAsset Json = null!;

    internal StateMachine _gameplayFsm = null!;

    AnimatedEverydayWordsLocs _datasetInfo = new();
    SceneObject _masks = null!, _wordBook = null!;

    /// <param name="masks">Holds what can be tapped.</param>
    /// <param name="wordBook">Its first picture is the book itself.</param>
    /// <param name="dataset">Its place in the list, from 1.</param>
    public void Setup(SceneObject masks, SceneObject wordBook, int dataset)
    {
        (_masks, _wordBook) = (masks, wordBook);
        _datasetInfo = JsonRecord.Read<AnimatedEverydayWordsLocs>((JSONHelper.Read(Json.Text) as JsonArray)?[dataset - 1]);
        foreach (var (icon, location) in _masks.GetAllBelow<Clickable>().Zip(_datasetInfo.IconLocations))
            icon.Object.LocalPosition = location;
        var review = _datasetInfo.WordBookReviewIconLocations.Zip(_datasetInfo.WordBookReviewIconScale);
        foreach (var (picture, (location, scale)) in _wordBook.GetAllBelow<Sprite>().Skip(1).Zip(review))
            (picture.Object.LocalPosition, picture.Object.LocalScale) = (location, new(scale, scale, 0));
        foreach (var (i, (label, icon)) in _wordBook.GetAllBelow<Label>().Zip(_masks.GetAllBelow<Clickable>()).ToList().Index())
        {
            label.Text = i < _datasetInfo.IconLocations.Length ? _datasetInfo.Labels.ElementAtOrDefault(i) ?? "" : "";
            if (label.Text != "") continue;
            icon.Object.IsActive = false;
            Log.Warning($"'{Json.Name}', dataset {dataset}: thing {i + 1} has no label or no place, and can't be asked for.");
        }
        foreach (var outline in _masks.GetAllBelow<PolygonCollider>())
        {
            var thing = outline.Object;
            outline.Destroy();
            thing.Add(new PolygonCollider());
        }
        _gameplayFsm.Set<Vector3[]>("AnimPositions", [.. _datasetInfo.AnimLocations,
            .. _datasetInfo.IconLocations.Skip(_datasetInfo.AnimLocations.Length)]);
    }
}

public class AnimatedEverydayWordsLocs
{
    public int Dataset;

    /// <summary>Where the things lie that can be tapped, and where a light shines when they have been found.</summary>
    public Vector3[] IconLocations = [], AnimLocations = [];
    public Vector3[] WordBookReviewIconLocations = [];
    public float[] WordBookReviewIconScale = [];
    public string[] Labels = [];
}
