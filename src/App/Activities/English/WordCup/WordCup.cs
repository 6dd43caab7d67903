using NV.Activities;

/// <summary>
/// Sentences that lack one of three words. The first one of a dataset is a model, and after a mistake a sentence comes in other words.
/// </summary>
public class WordCup : Component
{
    const string BLANK_LINKID = "1";

    /// <summary>What is shown for a blank, however long that is in the data.</summary>
    const string Blank = "___________";

    /// <summary>The number of the attempt from which on the sentence is the other one.</summary>
    const int OtherWords = 2;

    internal TextAsset Json = null!;

    /// <summary>The machine of the game; left out, it is the one on the same object.</summary>
    internal StateMachine? _fsm;

    /// <summary>The machine that knows the dataset.</summary>
    internal StateMachine _introFsm = null!;

    internal SmartText SentenceText = null!, TargetWordText = null!, Distractor1Text = null!, Distractor2Text = null!;

    /// <summary>How far it is from the middle of the blank to what stands there.</summary>
    internal Vector3 BlankOffset;

    List<WordCupQuestion> _questions = [];

    /// <summary>The sentence as it is said, with "…" for the missing word.</summary>
    public string SpokenSentence { get; private set; } = "";

    /// <summary>Whether there is a question that shows how it goes.</summary>
    public bool HasModel => _questions is [{ Target: not "", SentenceWithBlank: not "" } model, ..]
        && model.Distractor1 + model.Distractor2 != "";

    /// <summary>A question's place in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _questions[turn].Place;

    /// <summary>Reads a dataset of that number.</summary>
    public void Begin(int dataset)
    {
        _introFsm.Set("dataset", dataset);
        SetupDataset();
    }

    public void SetupDataset()
    {
        _questions = ParseJson(_introFsm.Get<int>("dataset"));
        _fsm!.Set("totalQuestions", _questions.Count - 1);
        SetupTutorial();
    }

    /// <summary>The model, and then the questions in their order.</summary>
    public List<WordCupQuestion> ParseJson(int dataset)
    {
        var data = JsonRecord.Read<WordCupDatasetData>(JSONHelper.GetStandardizedDatasetString(Json.Text, dataset, "Dataset", "Datasets"));
        return [data.ModelQuestion, .. data.Questions];
    }

    public void SetupTutorial() => Show(_questions[0], _questions[0].SentenceWithBlank);

    /// <param name="question">From 0 on, without the model.</param>
    /// <param name="attempt">From 1 on.</param>
    public void SetupQuestion(int question, int attempt)
    {
        var asked = _questions[question + 1];
        Show(asked, attempt >= OtherWords && asked.RedoSentenceWithBlank != "" ? asked.RedoSentenceWithBlank : asked.SentenceWithBlank);
        _fsm!.Set("skillName", "wba_" + asked.Target.ToLowerInvariant());
    }

    /// <summary>Makes a run of "_" an unseen link of fixed width. A sentence without one stays as it is.</summary>
    public string SetupSentenceBlank(string sentence) =>
        WithBlank(sentence, $"<link={BLANK_LINKID}><alpha=#00>{Blank}<alpha=#FF></link>");

    /// <summary>Where the missing word stands, seen from the middle of the sentence; right there if it has no blank.</summary>
    public Vector3 GetBlankPosition()
    {
        var layout = SentenceText.ForcedTextInfo;
        foreach (var link in layout.Links)
            if (link.Id == BLANK_LINKID) return new Vector3(layout.Characters[link.First + Blank.Length / 2].Box.Center, 0) + BlankOffset;
        return BlankOffset;
    }

    protected override void Started()
    {
        if (_fsm == null) _fsm = Get<StateMachine>();
    }

    void Show(WordCupQuestion question, string sentence)
    {
        sentence = Gaps.Open(sentence, question.Target, gap: "_");
        SpokenSentence = WithBlank(sentence, "…");
        SentenceText.SetText(SetupSentenceBlank(sentence), true);
        TargetWordText.SetText(question.Target, true);
        Distractor1Text.SetText(question.Distractor1, true);
        Distractor2Text.SetText(question.Distractor2, true);
    }

    static string WithBlank(string sentence, string blank)
    {
        var start = sentence.IndexOf('_', StringComparison.Ordinal);
        return start < 0 ? sentence : sentence.Replace("_", "", StringComparison.Ordinal).Insert(start, blank);
    }
}

public class WordCupDatasetData
{
    public int Dataset;
    public WordCupQuestion ModelQuestion = new();
    public WordCupQuestion[] Questions = [];
}

public struct WordCupQuestion()
{
    [Place, NonSerialized] public int Place;
    public int QuestionNumber;
    [Needed] public string Target = "";
    public string Distractor1 = "", Distractor2 = "";

    /// <summary>The sentence with a run of "_" for the word. The other one comes after a mistake, if there is one.</summary>
    [Needed] public string SentenceWithBlank = "";
    public string RedoSentenceWithBlank = "";
}
