/// <summary>A table of two columns that lacks something, and what is to be known before and remembered after.</summary>
public class TimeSeekers2 : Component
{
    const int TextChild = 0, IconChild = 1;
    const float IconSize = 0.75f, FrameWidth = 1.2f, FrameHeight = 1.32f;

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFsm = null!;
    internal SmartText _questionText = null!;

    TimeSeekers2DatasetData _datasetData = new();
    readonly Dictionary<SceneObject, string> _tableItemWordsToHighlight = [];
    readonly Dictionary<SceneObject, int> _tableItemWordIndexes = [];

    public void Setup(int dataset)
    {
        _tableItemWordsToHighlight.Clear();
        _tableItemWordIndexes.Clear();
        _datasetData = JSONHelper.GetDatasetRecord<TimeSeekers2DatasetData>(_json.Text, dataset);
        _gameplayFsm.Set("VerticalTableType", _datasetData.TableType == "vertical");
        _gameplayFsm.Set("LeoSignText", _datasetData.LeoAnimSignText);
        _gameplayFsm.Set<string[]>("BackgroundWords", [.. _datasetData.BackgroundKnowledgeWords.Select(known => known.Word)]);
        _gameplayFsm.Set<string[]>("BackgroundTextsToHighlight",
            [.. _datasetData.BackgroundKnowledgeWords.Select(known => known.TextToHighlight)]);
        _gameplayFsm.Set("QuestionTextFragments",
            _datasetData.QuestionTextToHighlight.Split("; ", StringSplitOptions.RemoveEmptyEntries));
        _gameplayFsm.Set<string[]>("ReviewTextsToHighlight", [.. _datasetData.ReviewItems.Select(item => item.TextToHighlight)]);
        FillTable();
        foreach (var (answer, text) in Things("Answers").Zip((string[])[_datasetData.CorrectAnswer, _datasetData.Distractor1,
            _datasetData.Distractor2])) Write(answer!.Children[TextChild], text);
        _questionText.Text = _datasetData.Question;
        WriteAll("ReviewTextsToAnimate", _datasetData.TextToAnimate, thing => thing);
        WriteAll("ReviewItems", [.. _datasetData.ReviewItems.Select(item => item.ReviewText)], thing => thing.Children[TextChild]);
    }

    /// <summary>How many questions there are: one, if the dataset has it.</summary>
    public int QuestionsToAsk
    {
        get
        {
            TimeSeekers2DatasetData[] asked = [_datasetData];
            return asked.With(table => table.Question, _json.Name).With(table => table.CorrectAnswer, _json.Name).Count();
        }
    }

    public string GetTableWordsToHighlight(SceneObject? item) =>
        item is not null && _tableItemWordsToHighlight.TryGetValue(item, out var words) ? words : "";

    public int GetTableWordsHighlightIndex(SceneObject? item) =>
        item is not null && _tableItemWordIndexes.TryGetValue(item, out var index) ? index > 0 ? index - 1 : index : 0;

    /// <summary>Fits the picture of a cell, and what lies around it, to their places.</summary>
    public void ResizeIcon(SceneObject? icon)
    {
        if (icon is not { IsDestroyed: false, IsActive: true } || icon.Get<Sprite>() is not { Picture: not null } picture) return;
        icon.LocalScale = SpriteHelpers.ScaleTo(picture, IconSize, IconSize);
        if (icon.Children.Count > 0 && icon.Children[0].Get<Sprite>() is { } frame)
            frame.Object.LocalScale = SpriteHelpers.ScaleTo(frame, FrameWidth, FrameHeight);
    }

    void FillTable()
    {
        SceneObject?[] cells = [.. Things("TableItemsHorizontal").OfType<SceneObject>().ToArray().Grown(2 * _datasetData.Table.Length)];
        foreach (var (row, entry) in _datasetData.Table.Index())
        {
            Fill(cells[2 * row]!, entry.Column1Text, entry.Column1TextToHighlight, entry.Column1Icon, entry.Column1TextIndex);
            Fill(cells[2 * row + 1]!, entry.Column2Text, entry.Column2TextToHighlight, entry.Column2Icon, entry.Column2TextIndex);
        }
        for (var i = 2 * _datasetData.Table.Length; i < cells.Length; i++)
        {
            cells[i].Live?.IsActive = false;
            cells[i] = null;
        }
        _gameplayFsm.Set("TableItemsHorizontal", cells);
    }

    void Fill(SceneObject cell, string text, string highlight, string icon, int index)
    {
        cell.IsActive = text != "";
        if (text == "") return;
        Write(cell.Children[TextChild], text);
        _tableItemWordsToHighlight[cell] = highlight;
        _tableItemWordIndexes[cell] = index;
        if (icon == "") cell.Children[IconChild].IsActive = false;
    }

    /// <summary>Writes texts on things. Only those that have one remain in the list.</summary>
    void WriteAll(string variable, string[] texts, Func<SceneObject, SceneObject> label)
    {
        SceneObject?[] used = [.. Things(variable).OfType<SceneObject>().ToArray().Grown(texts.Length).Take(texts.Length)];
        foreach (var (thing, text) in used.Zip(texts)) Write(label(thing!), text);
        _gameplayFsm.Set(variable, used);
    }

    SceneObject?[] Things(string variable) => [.. _gameplayFsm.Get<SceneObject?[]>(variable) ?? []];

    static void Write(SceneObject label, string text) => label.Get<SmartText>()!.Text = text;
}
