using System.Globalization;

namespace NV.Activities.FrasesDeLugarPrueba;

/// <summary>A test of all phrases of place at once: every spot is there from the start.</summary>
public class FrasesDeLugarPrueba : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;
    internal SceneObject[] _backgroundGraphics = [], _hotspots = [], _placedGraphics = [];

    FrasesDeLugarPruebaQuestionData[] _questions = [];

    /// <summary>Reads a dataset, and tells how many questions it has.</summary>
    public int Begin(int dataset)
    {
        SetupDataset(dataset);
        return _questions.Length;
    }

    public void SetupDataset(int dataset)
    {
        _questions = [.. JSONHelper.GetDatasetQuestionData<FrasesDeLugarPruebaQuestionData>(_json.Text, dataset, _json.Name)
            .Take(_hotspots.Length)];
        foreach (var (i, question) in _questions.Index())
        {
            _hotspots[i].LocalPosition = new(Number(question.HotspotX), Number(question.HotspotY), Number(question.HotspotZ));
            _hotspots[i].IsActive = true;
            if (i < _placedGraphics.Length) _placedGraphics[i].LocalPosition = new(0, 0, Number(question.PlacedGraphicZ));
        }
        var depths = _questions.Select(question => question.BackgroundGraphicsZ).FirstOrDefault(depths => depths.Count > 0) ?? [];
        foreach (var (i, depth) in depths.Take(_backgroundGraphics.Length).Index())
        {
            _backgroundGraphics[i].LocalPosition = new(0, 0, Number(depth));
            _backgroundGraphics[i].IsActive = true;
        }
        _gameplayFSM.Set("skillNames", _questions.Select(question => question.SkillName).ToArray());
    }

    /// <param name="question">Counted from 0.</param>
    public string Sentence(int question) => _questions[question].Sentence;
    public string[] Sentences => [.. _questions.Select(question => question.Sentence)];

    /// <summary>What the places are called; empty where the data don't say it.</summary>
    public string[] Phrases => [.. _questions.Select(question => question.Phrase)];

    float Number(string text)
    {
        if (float.TryParse(text, CultureInfo.InvariantCulture, out var number)) return number;
        Log.Warning($"'{_json.Name}': '{text}' is no number.");
        return 0;
    }
}

public class FrasesDeLugarPruebaQuestionData
{
    public string SkillName = "";

    // Numbers.
    [Needed] public string HotspotX = "", HotspotY = "";
    public string HotspotZ = "", PlacedGraphicZ = "";

    /// <summary>How far away each picture of the background is; the first question says it.</summary>
    public List<string> BackgroundGraphicsZ = [];
    public string Sentence = "", Phrase = "";
}
