using System.Text.RegularExpressions;

namespace NV.Activities.CaracteristicasDelTextoIntroduccion;

/// <summary>Pages of a book, and for each two doors of which one names what is marked. Every dataset has a machine of its own.</summary>
public partial class CaracteristicasDelTextoIntroduccion : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _gamePlayFSM = null!;
    internal StateMachine[] _datasetFsms = [];

    /// <summary>Says what is marked on the page to those who can't see it.</summary>
    internal ScreenReaderElement _marked = null!;

    CaracteristicasDelTextoIntroduccionQuestionData[] _datasetData = [];
    StateMachine? _current;

    public int QuestionCount => _datasetData.Length;

    [GeneratedRegex("<mark[^>]*>(.*?)</mark>", RegexOptions.Singleline)]
    private static partial Regex Marked { get; }

    public void SetupDataset(int dataset)
    {
        _datasetData = [.. JSONHelper.GetDatasetQuestionData<CaracteristicasDelTextoIntroduccionQuestionData>(_json.Text, dataset,
            "CaracteristicasDelTextoIntroduccion").With(question => question.Target1, "CaracteristicasDelTextoIntroduccion")];
        _current = _datasetFsms.ElementAtOrDefault(dataset - 1);
        if (_current.Live is { } machine && _datasetData.Length > 0) _gamePlayFSM.Set("DatasetFSM", machine.Object);
        else Log.Error($"'{_json.Name}' has no dataset {dataset}, or no machine for it.");
    }

    /// <param name="questionNumber">From 0, unlike elsewhere.</param>
    public void SetupQuestion(int questionNumber)
    {
        if (_current is not { IsDestroyed: false } machine || _datasetData.ElementAtOrDefault(questionNumber) is not { } question) return;
        machine.Set("BookPage", question.BookPage);
        machine.Set("Door1Text", question.Door1Text);
        machine.Set("Door2Text", question.Door2Text);
        machine.Set("Target1", question.Target1);
        _marked.Text = string.Join(", ", Marked.Matches(question.BookPage).Select(part => SmartText.StripTags(part.Groups[1].Value)));
    }
}

public class CaracteristicasDelTextoIntroduccionQuestionData
{
    /// <summary>What stands on the page, with tags. The part that is asked about is marked.</summary>
    public string BookPage = "";
    public string Door1Text = "", Door2Text = "", Target1 = "";
}
