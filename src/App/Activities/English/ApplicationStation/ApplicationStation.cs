using System.Text;

namespace NV.Activities.ApplicationStation;

/// <summary>The student reads, answers a question in writing, and goes through a checklist before the answer is sent.</summary>
public class ApplicationStation : Component
{
    /// <summary>How many seconds there are for all of it, and how many are left when there is a warning.</summary>
    const float ActivityTime = 900, WarningTime = 120;

    internal const int MIN_RESPONSE_LENGTH = 5;

    /// <summary>The questions, and the text to be read.</summary>
    public TextAsset Json = null!, BookJson = null!;

    /// <summary>The cover that opens the book, seen where there is one in place of the text.</summary>
    internal SceneObject? _cover;

    /// <summary>Lets the text be read aloud, where there is one.</summary>
    internal SceneObject? _reader;

    internal SmartText _title = null!, _promptText = null!, _bookText = null!;

    /// <summary>The clips for each kind of passage, with which their names end.</summary>
    internal List<AudioClip> _thinkAboutAudios = [], _reviewAudios = [];
    internal StateMachine _gameplayFSM = null!, _checklistFSM = null!;
    internal List<Toggle> _checklistToggles = [];

    ApplicationStationDataSetData _datasetData = new();
    bool _isReminded;

    /// <summary>How many questions there are: one, unless there is nothing to write about.</summary>
    public int QuestionCount => _datasetData.PromptText == "" ? 0 : 1;

    public void Setup(int dataset)
    {
        _datasetData = JSONHelper.GetDatasetQuestionData<ApplicationStationDataSetData>(Json.Text, dataset, "ApplicationStation")
            .FirstOrDefault() ?? new();
        var isBook = !string.IsNullOrEmpty(_datasetData.BookActivity);
        _cover.Live?.IsActive = isBook;
        _reader.Live?.IsActive = !isBook;
        if (isBook)
        {
            _gameplayFSM.Set("BookActivity", _datasetData.BookActivity!.ToLowerInvariant());
            _gameplayFSM.Set("BookDataset", _datasetData.BookDataset);
        }
        else
        {
            var text = TextOf(JSONHelper.Read<BookData>(BookJson.Text, pieces: nameof(Textbox.text)));
            _gameplayFSM.Set("BookText", text);
            _bookText.SetText(text, true);
        }
        _title.SetText(_datasetData.BookTitle, true);
        _promptText.SetText(_datasetData.PromptText, true);
        _gameplayFSM.Set("thinkAboutAudio", ClipFor(_thinkAboutAudios));
        _gameplayFSM.Set("reviewAudio", ClipFor(_reviewAudios));
        _gameplayFSM.Set("ActivityTime", ActivityTime);
        _gameplayFSM.Set("TwoMinTime", ActivityTime - WarningTime);
    }

    public void ReadText() => Start(SpokenText.Say((_gameplayFSM.Get<string>("BookText") ?? "").Trim()));
    public void ReadPrompt() => Start(SpokenText.Say(_datasetData.PromptText));

    /// <summary>Tells the checklist that the answer has been read aloud to the student.</summary>
    public void TextSelect(string value) => _checklistFSM.Send("FinishedReadToMe");

    public bool IsValidResponse(string response) => response.Trim().Length >= MIN_RESPONSE_LENGTH;

    /// <summary>Lets the checklist be ticked from now on.</summary>
    public void SetChecklistEnabled()
    {
        foreach (var toggle in _checklistToggles) toggle.IsInteractable = true;
    }

    public bool IsChecklistComplete() => _checklistToggles.TrueForAll(toggle => toggle.IsChecked);

    protected override void SwitchedOn()
    {
        foreach (var toggle in _checklistToggles) toggle.Changed += OnTicked;
    }

    protected override void SwitchedOff()
    {
        foreach (var toggle in _checklistToggles) toggle.Changed -= OnTicked;
    }

    /// <summary>Asks whoever turns to the checklist to look at the answer once more, however much time is left.</summary>
    void OnTicked(object? sender, bool isChecked)
    {
        if (_isReminded || !isChecked) return;
        _isReminded = true;
        Start(SpokenText.Read((ClipFor(_reviewAudios), null)));
    }

    /// <summary>What stands in the book, one box below the other.</summary>
    static string TextOf(BookData book)
    {
        var text = new StringBuilder();
        foreach (var box in book.pages.SelectMany(page => page.textboxes)) text.AppendJoin("", box.text).Append("\n\n");
        return text.ToString();
    }

    AudioClip? ClipFor(List<AudioClip> clips) =>
        clips.Find(clip => clip.Name.EndsWith(_datasetData.PassageType.ToLowerInvariant(), StringComparison.Ordinal));
}

public class ApplicationStationDataSetData
{
    public string BookTitle = "", PassageType = "";
    [Needed] public string PromptText = "";

    /// <summary>An activity that is opened in place of the text, if there is one.</summary>
    public string? BookActivity;
    public int BookDataset;
}

public class BookData
{
    public List<PageData> pages = [];
}

public class PageData
{
    public int number;
    public List<Rollover> rollovers = [];
    public List<Textbox> textboxes = [];
}

public class Rollover
{
    public string description = "";
}

public class Textbox
{
    public List<string> text = [];
}
