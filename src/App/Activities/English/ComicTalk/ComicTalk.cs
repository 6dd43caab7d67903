using System.Globalization;

namespace NV.Activities.ComicTalk;

/// <summary>Two figures of a comic: one has its line, the student speaks for the other. Chance chooses who may be in it.</summary>
public class ComicTalk : Component
{
    /// <summary>The name of what stands in the place of the second line if the student says that.</summary>
    internal const string Recorded = "record_button";

    internal TextAsset Json = null!;
    internal StateMachine GameplayFsm = null!;

    /// <summary>The figures for the first place, and those for the second.</summary>
    internal List<Picture?> FirstMale = [], FirstFemale = [], FirstSpecial = [], SecondMale = [], SecondFemale = [], SecondSpecial = [];

    ComicTalkDataset[] _datasets = [];
    ComicTalkDataset _datasetData = new();

    /// <summary>A dataset and each <paramref name="step"/>th one after it, as far as they can be played.</summary>
    /// <param name="most">How many there are in all.</param>
    public int[] Following(int datasetNum, int step, int most)
    {
        _datasets = JSONHelper.Read<ComicTalkData>(Json.Text).Datasets;
        return [.. _datasets.Select(data => data.Place).Where(place => place >= datasetNum && (place - datasetNum) % step == 0)
            .Take(most)];
    }

    /// <summary>A thing that lies in the picture, by its name; empty if there is none.</summary>
    public string Prop => _datasetData.Props;

    /// <param name="datasetNum">Its place in the list, from 1 on.</param>
    public void Setup(int datasetNum)
    {
        if (_datasets.Length == 0) _datasets = JSONHelper.Read<ComicTalkData>(Json.Text).Datasets;
        if (Array.Find(_datasets, data => data.Place == datasetNum) is not { } found)
        {
            Log.Error($"'{Json.Name}' has no dataset {datasetNum}.");
            return;
        }
        _datasetData = found;
        foreach (var list in (List<Picture?>[])[FirstMale, FirstFemale, FirstSpecial, SecondMale, SecondFemale, SecondSpecial])
            list.RemoveAll(picture => picture == null);
        var isFirstStatic = _datasetData.SecondText == Recorded;
        List<Picture?>[] first = [FirstFemale, FirstMale, FirstSpecial], second = [SecondFemale, SecondMale, SecondSpecial];
        var (still, own) = isFirstStatic ? (first, second) : (second, first);
        GameplayFsm.Set("staticCharacter", (still[1].Count > 0 ? still[1] : still[0].Count > 0 ? still[0] : still[2]).GetRandomObject());
        var chosen = GameplayFsm.Get<Picture?[]>("selectableCharacters")!;
        for (var i = 0; i < own.Length; i++) chosen[i] = own[i].GetRandomObject();
        GameplayFsm.Set("firstStatic", isFirstStatic);
        GameplayFsm.Set("phrase", isFirstStatic ? _datasetData.FirstText : _datasetData.SecondText);
        GameplayFsm.Set("targetPhrase", _datasetData.TargetPhrase);
        GameplayFsm.Set("propLocation", _datasetData.PropLocation);
        GameplayFsm.Set("recordingName", string.Create(CultureInfo.InvariantCulture, $"Comic Talk - {_datasetData.DatasetNumber}"));
        GameplayFsm.Set("scoringName", _datasetData.ScoringName);
    }
}

public class ComicTalkData
{
    public ComicTalkDataset[] Datasets = [];
}

public class ComicTalkDataset : IChecksItself
{
    public int DatasetNumber;

    [NonSerialized, Place] public int Place;

    /// <summary>The phrase that the student says.</summary>
    [Needed] public string TargetPhrase = "";

    public string FirstText = "", SecondText = "", Props = "";
    public Vector3 PropLocation;
    public string ScoringName = "";

    string? IChecksItself.Fault => SecondText == "" ? $"'{nameof(SecondText)}' is missing."
        : SecondText == ComicTalk.Recorded && FirstText == "" ? $"'{nameof(FirstText)}' is missing." : null;
}
