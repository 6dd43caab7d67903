using System.Globalization;
using AssetBundles;
using NV.Input;

namespace NV.Activities.FrasesDeLugarPractica;

/// <summary>An item is dragged to the spot that a phrase names. Each question brings its own background.</summary>
public class FrasesDeLugarPractica : Component
{
    const float BoxY = 2, BoxZ = -0.1f;

    /// <summary>The variables with the places of the hotspots, the right one first.</summary>
    internal static readonly string[] Places = ["targetVector", "distractor1Vector", "distractor2Vector", "distractor3Vector"];

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    /// <summary>The places of things; those with a picture take part in a question.</summary>
    internal SceneObject[] _hotspots = [];
    internal SceneObject[] _backgroundImages = [];

    /// <summary>What shows that something can be put on a hotspot.</summary>
    internal Picture _pin = null!;

    /// <summary>The box that holds what is dragged.</summary>
    internal SceneObject _targetItemBox = null!;
    internal Sprite _item = null!;

    /// <summary>What is dragged where the data have no picture for it.</summary>
    internal string _anyItem = "";

    /// <summary>What is seen where questions bring no background.</summary>
    internal SceneObject? _ownPlace;

    FrasesDeLugarPracticaQuestionData[] _datasetData = [];

    public void SetupDataset(int dataset)
    {
        _datasetData = [.. JSONHelper.GetDatasetQuestionData<FrasesDeLugarPracticaQuestionData>(_json.Text, dataset, _json.Name)];
        _gameplayFSM.Set("TotalQuestions", _datasetData.Length);
        if (_datasetData is [var first, ..]) UpdateBoxPosition(first.BackgroundObjectsZindex.Count > 0);
    }

    /// <summary>Shows the item in the box, and a pin on each hotspot of the question, which is then set up.</summary>
    public IEnumerator<Wait> ShowQuestion(int questionNumber)
    {
        var question = _datasetData[questionNumber];
        var item = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(question.ItemPicture == "" ? _anyItem : question.ItemPicture);
        while (!item.IsComplete()) yield return Wait.Frame;
        _item.Picture = item.Result;
        for (var i = 0; i < _hotspots.Length; i++) _hotspots[i].Get<Sprite>()!.Picture = question.HasHotspot(i) ? _pin : null;
        yield return Start(SetupQuestion(questionNumber));
        foreach (var (hotspot, place) in _hotspots.Zip(Places)) hotspot.LocalPosition = _gameplayFSM.Get<Vector3>(place);
    }

    /// <param name="questionNumber">Counted from 0.</param>
    public IEnumerator<Wait> SetupQuestion(int questionNumber)
    {
        var question = _datasetData[questionNumber];
        _gameplayFSM.Set("SkillName", question.SkillName);
        SetCoords(Places[0], question.TargetHotspotX, question.TargetHotspotY, question.TargetHotspotZ);
        SetCoords(Places[1], question.Distractor1HotspotX, question.Distractor1HotspotY, question.Distractor1HotspotZ);
        SetCoords(Places[2], question.Distractor2HotspotX, question.Distractor2HotspotY, question.Distractor2HotspotZ);
        SetCoords(Places[3], question.Distractor3HotspotX, question.Distractor3HotspotY, question.Distractor3HotspotZ);
        for (var i = 0; i < _hotspots.Length; i++) yield return Start(SetupHotspot(i));
        for (var i = 0; i < _backgroundImages.Length; i++) yield return Start(SetupBackground(i, questionNumber));
        UpdateBoxPosition(question.BackgroundObjectsZindex.Count > 0);
    }

    public string Sentence(int questionNumber) => _datasetData[questionNumber].Sentence;

    /// <summary>What the hotspots are called; empty where the data don't say it.</summary>
    public string[] Phrases(int questionNumber) =>
        [.. _hotspots.Select((_, i) => _datasetData[questionNumber].Phrases.ElementAtOrDefault(i) ?? "")];

    /// <summary>The number of the place that is seen: the second one is that of the questions.</summary>
    public int Scene(int questionNumber) => _datasetData[questionNumber].BackgroundObjectsZindex.Count > 0 ? 2 : 1;

    /// <summary>Sets a place. Without a first coordinate the variable stays as it is.</summary>
    public void SetCoords(string varName, string x, string y, string z)
    {
        if (!string.IsNullOrEmpty(x)) _gameplayFSM.Set(varName, new Vector3(Number(x), Number(y), Number(z)));
    }

    public void UpdateBoxPosition(bool hasBackgroundGraphics)
    {
        _targetItemBox.LocalPosition = new(hasBackgroundGraphics ? 0 : 2, BoxY, BoxZ);
        _ownPlace.Live?.IsActive = !hasBackgroundGraphics;
    }

    /// <summary>Makes a drop zone as large as the picture that the hotspot shows now.</summary>
    IEnumerator<Wait> SetupHotspot(int index)
    {
        var hotspot = _hotspots[index];
        hotspot.IsActive = hotspot.Get<Sprite>()!.Picture != null;
        if (!hotspot.IsActive) yield break;
        hotspot.Get<DropZone>()?.Destroy();
        yield return Wait.Frame;
        hotspot.Get<PolygonCollider>()?.Destroy();
        yield return Wait.Frame;
        hotspot.Add<PolygonCollider>();
        _gameplayFSM.Set($"dropZone{index}", (DropZone?)hotspot.Add<DropZone>());
    }

    IEnumerator<Wait> SetupBackground(int index, int questionNumber)
    {
        var (background, depths) = (_backgroundImages[index], _datasetData[questionNumber].BackgroundObjectsZindex);
        var sprite = background.Get<Sprite>()!;
        if (index >= depths.Count)
        {
            sprite.Picture = null;
            yield break;
        }
        var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>($"backgroundimage{index + 1}_{questionNumber + 1}");
        while (!picture.IsComplete()) yield return Wait.Frame;
        if (picture.Result != null) sprite.Picture = picture.Result; // else all stays as the question before had it
        background.LocalPosition = new(0, 0, Number(depths[index]));
    }

    float Number(string text)
    {
        if (float.TryParse(text, CultureInfo.InvariantCulture, out var number)) return number;
        Log.Warning($"'{_json.Name}': '{text}' is no number.");
        return 0;
    }
}

public class FrasesDeLugarPracticaQuestionData : IChecksItself
{
    public int QuestionNumber;
    public string SkillName = "";

    // Numbers; without an x there is no such hotspot.
    [Needed] public string TargetHotspotX = "";
    public string TargetHotspotY = "", TargetHotspotZ = "";
    public string Distractor1HotspotX = "", Distractor1HotspotY = "", Distractor1HotspotZ = "";
    public string Distractor2HotspotX = "", Distractor2HotspotY = "", Distractor2HotspotZ = "";
    public string Distractor3HotspotX = "", Distractor3HotspotY = "", Distractor3HotspotZ = "";

    /// <summary>How far away each picture of the background is.</summary>
    public List<string> BackgroundObjectsZindex = [];

    /// <summary>What is asked for, in full, and the picture of what is dragged.</summary>
    public string Sentence = "", ItemPicture = "";

    /// <summary>What the hotspots are called, the right one first.</summary>
    public List<string> Phrases = [];

    string? IChecksItself.Fault => HasHotspot(0) && (HasHotspot(1) || HasHotspot(2) || HasHotspot(3)) ? null
        : "there are no two places to choose from.";

    internal bool HasHotspot(int number) =>
        new[] { TargetHotspotX, Distractor1HotspotX, Distractor2HotspotX, Distractor3HotspotX }[number] != "";
}
