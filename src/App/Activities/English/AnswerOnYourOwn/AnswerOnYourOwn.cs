namespace NV.Activities.AnswerOnYourOwn;

public enum AnswerOnYourOwnFeedBack2Type { None, Words, Sentence, Graphic }

/// <summary>
/// Questions about a passage, which lies beside them as an open book: the scene of another activity. Whoever answers wrong is led back to
/// the words or the picture on the page that tell more.
/// </summary>
public class AnswerOnYourOwn : Component
{
    const string Book = "TimeToRead", BookMachine = "AOYO";

    /// <summary>The last dataset whose answers can be heard.</summary>
    const int LastWithSpeaker = 5;

    internal StateMachine _introFsm = null!, _gameplayFsm = null!;
    internal TextAsset _json = null!;
    internal SceneObject _gameplay = null!;
    internal WaitForLoading _loading = null!;

    /// <summary>The buttons that say the answers to those who can't read them yet.</summary>
    internal SceneObject _speakers = null!;

    static readonly string[] _parts = ["Left", "Center", "Right"];

    readonly Dictionary<int, string> _scoringSkills = [];
    AnswerOnYourOwnQuestionData[] _questions = [];

    public AnswerOnYourOwn()
    {
        string[] levels = ["B", "BB", "P", "B", "BB"];
        foreach (var (kind, first, count) in new[]
            { ("InfoText", 1, 5), ("InfoText", 1001, 25), ("CompareContrast_Fiction", 2001, 25), ("CompareContrast_NonFiction", 3001, 25) })
            for (var i = 0; i < count; i++) _scoringSkills[first + i] = $"{kind}_{levels[i % levels.Length]}";
    }

    /// <summary>What the answers of a dataset count for; none where nothing says it.</summary>
    internal string? SkillOf(int dataset) => _scoringSkills.GetValueOrDefault(dataset);

    /// <summary>Loads the activity that shows the passage.</summary>
    public IEnumerator<Wait> LoadTimeToRead(int dataset)
    {
        Scene? scene = null;
        yield return Start(SceneLoader.Instance!.LoadGuest(Book, dataset, guest => scene = guest));
        var book = scene?.Roots.FirstOrDefault(root => root.Name == Book);
        foreach (var machine in (StateMachine[])[_introFsm, _gameplayFsm]) machine.Set("TTR_GO", book);
        if (book == null) yield break;
        var passage = book.Child(BookMachine);
        foreach (var machine in (StateMachine[])[_gameplayFsm, _introFsm]) machine.Set("TTR_FSM", passage);
        passage?.Get<StateMachine>()?.Set<SceneObject?>("AOYO_Parent", _gameplay);
        _loading.IsDone = true;
    }

    public AnswerOnYourOwnDatasetData ParseJson(int dataset) =>
        JsonRecord.Read<AnswerOnYourOwnDatasetData>(JSONHelper.GetStandardizedDatasetString(_json.Text, dataset));

    public void Setup(int dataset)
    {
        _questions = ParseJson(dataset).Questions;
        _gameplayFsm.Set("NumQuestions", _questions.Length);
        _gameplayFsm.Set("ShowSpeaker", _speakers.IsActive = dataset <= LastWithSpeaker);
        if (SkillOf(dataset) is { } skill) _gameplayFsm.Set("SkillId", skill);
    }

    /// <param name="questionNumber">From 0 on.</param>
    public void PopulateQuestionData(int questionNumber)
    {
        var question = _questions[questionNumber];
        _gameplayFsm.Set("Question", question.Question);
        _gameplayFsm.Set("Target", question.CorrectAnswer);
        _gameplayFsm.Set("Distractor1", question.Distractor1);
        _gameplayFsm.Set("Distractor2", question.Distractor2);
        _gameplayFsm.Set("StartingPageNumber", ConvertPageNumberToPageGroup(question.StartingPageNumber));
        _gameplayFsm.Set("FeedbackType", question.Feedback);
        PopulateVennData(question);
        PopulateFeedbackData(question);
    }

    public void PopulateVennData(AnswerOnYourOwnQuestionData question)
    {
        var venn = question.VennDiagramTexts;
        _gameplayFsm.Set("HasVenn", venn is { Texts.Length: > 0 });
        if (venn is not { Texts.Length: > 0 }) return;
        _gameplayFsm.Set("LeftVennHeader", venn.LeftHeading);
        _gameplayFsm.Set("RightVennHeader", venn.RightHeading);
        foreach (var (i, part) in _parts.Index())
        {
            var text = venn.Texts.ElementAtOrDefault(i) ?? "";
            _gameplayFsm.Set($"{part}VennText", text);
            _gameplayFsm.Set($"{part}VennShaded", text == "");
        }
    }

    public void PopulateFeedbackData(AnswerOnYourOwnQuestionData question)
    {
        _gameplayFsm.Set<string[]>("FeedbackMainAudios", [.. new[] { question.Feedback1MediaName, question.Feedback1BMediaName }
            .Where(name => !string.IsNullOrEmpty(name)).Select(name => name.ToLowerInvariant())]);
        switch (question.Feedback)
        {
            case AnswerOnYourOwnFeedBack2Type.Graphic:
                _gameplayFsm.Set("FeedbackPage", ConvertPageNumberToPageGroup(question.GraphicOverlay.Page));
                _gameplayFsm.Set("GraphicOnLeft", IsOnLeft(question.GraphicOverlay.Page));
                _gameplayFsm.Set("GraphicOverlay", question.GraphicOverlay.GraphicName);
                break;
            case AnswerOnYourOwnFeedBack2Type.Sentence: PopulateFeedbackDataForTextAudios(question.Sentences); break;
            case AnswerOnYourOwnFeedBack2Type.Words: PopulateFeedbackDataForTextAudios(question.Words); break;
        }
    }

    public void PopulateFeedbackDataForTextAudios(TextAudio[] items)
    {
        _gameplayFsm.Set<int[]>("FeedbackPages", [.. items.Select(item => ConvertPageNumberToPageGroup(item.Page))]);
        _gameplayFsm.Set<string[]>("FeedbackAudios", [.. items.Select(item => item.AudioName.ToLowerInvariant())]);
        _gameplayFsm.Set<string[]>("FeedbackTexts", [.. items.Select(item => item.Text)]);
        _gameplayFsm.Set<bool[]>("FeedbackOnLeftPage", [.. items.Select(item => IsOnLeft(item.Page))]);
    }

    /// <summary>The number of the sheet on which a page lies: page 1 is the title, and each two after it lie side by side.</summary>
    public int ConvertPageNumberToPageGroup(int pageNumber) => (int)MathF.Ceiling((pageNumber - 1) / 2f);

    static bool IsOnLeft(int page) => page % 2 == 0;
}

public class AnswerOnYourOwnDatasetData
{
    public int Dataset;
    public AnswerOnYourOwnQuestionData[] Questions = [];
}

public class AnswerOnYourOwnQuestionData
{
    [Needed] public string Question = "";

    /// <summary>The number of the page where the question's text begins.</summary>
    public int StartingPageNumber;
    [Needed] public string CorrectAnswer = "";
    public string Distractor1 = "", Distractor2 = "";

    /// <summary>The names of the clips that are heard after a wrong answer.</summary>
    public string Feedback1MediaName = "", Feedback1BMediaName = "";
    public bool HasFeedback1B;

    /// <summary>The kind of help that is shown after a mistake.</summary>
    public string FeedbackType = "";
    public TextAudio[] Words = [], Sentences = [];
    public GraphicAudio GraphicOverlay = new();
    public VennDiagramText? VennDiagramTexts;

    internal AnswerOnYourOwnFeedBack2Type Feedback => FeedbackType.ToEnum<AnswerOnYourOwnFeedBack2Type>();
}

/// <summary>A part of a page's text, and the clip that reads it.</summary>
public class TextAudio
{
    public int Page;
    public string AudioName = "", Text = "";
}

/// <summary>A picture that lies over a page.</summary>
public class GraphicAudio
{
    public int Page;
    public string AudioName = "", GraphicName = "", Text = "";
}

/// <summary>What two things have, each for itself and together.</summary>
public class VennDiagramText
{
    public string RightHeading = "", LeftHeading = "";

    /// <summary>The texts on the left, for both and on the right; the empty one is asked for.</summary>
    public string[] Texts = [];
}
