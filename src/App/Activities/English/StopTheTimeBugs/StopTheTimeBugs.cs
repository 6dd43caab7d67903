using System.Globalization;
using AssetBundles;

/// <summary>Questions with two answers each, over a famous place that time bugs make fade.</summary>
public class StopTheTimeBugs : Component
{
    const string Blank = "____";

    /// <summary>The dataset from which on the places come anew.</summary>
    const int SecondRound = 77;

    /// <summary>How many pixels the table below counts to a unit, whatever the pictures have.</summary>
    const float PixelsPerUnit = 100;

    /// <summary>
    /// Where in the picture the landmark is held, where that is on a screen of 800 × 600, and whether something stands before the landmark;
    /// by the last digit of the dataset.
    /// </summary>
    static readonly (Vector2 Pivot, Vector2 Location, bool HasLayer)[] _places =
    [
        (new(440, 162), new(400, 200), false), (new(271, 334), new(405, 378), false), (new(137, 375), new(405, 375), true),
        (new(43, 294), new(290, 305), false), (new(364, 350), new(443, 369), false), (new(677.5f, 364), new(400, 378), true),
        (new(524, 325), new(400, 360), false), (new(286, 330), new(417, 335), true), (new(122, 348), new(520, 370), false),
        (new(318, 422), new(402, 385), true),
    ];

    internal TextAsset _json = null!;
    internal StateMachine _gameplay = null!;
    internal Sprite _landmark = null!;

    /// <summary>The picture for what stands before the landmark.</summary>
    internal Sprite _layer = null!;

    QuestionData[] _datasetData = [];
    QuestionData _question = new();

    /// <summary>How many cards have been reviewed.</summary>
    int _reviewed;

    /// <summary>The question that says what holds for the whole dataset, even if it can't be asked itself.</summary>
    QuestionData? _first;

    public class QuestionData
    {
        [Place, NonSerialized] public int Place;

        /// <summary>The question, in which a blank is written as four underscores.</summary>
        public string Question = "";

        /// <summary>The part of the question that says what it is about.</summary>
        public string PartOfQuestion = "";

        [OneOf("Yes", "No")] public string CorrectAnswer = "", Distractor = "";

        public string CorrectFeedbackText = "";

        /// <summary>The text that the review shows; left out, the whole question.</summary>
        public string PartOfCorrect = "";

        // Of these the first question speaks for all.
        public string QuestionMode = "", ReviewHeaderLeft = "", ReviewHeaderRight = "";
        public string? TargetSkill;

        public string HasQuestionIcons = "", QuestionGraphicDescription = "";

        internal string Highlight => string.IsNullOrEmpty(PartOfCorrect) ? Question : PartOfCorrect;
    }

    /// <summary>Whether all questions have the same two answers, each always on its side.</summary>
    bool HasStaticAnswers => _datasetData.Select(question => question.CorrectAnswer).Distinct(Wording.Comparer).Count() == 2;

    (string Left, string Right) SideAnswers => _datasetData[0] is var first && first.Distractor == "Yes" ? ("Yes", "No")
        : (first.CorrectAnswer, first.Distractor != "" ? first.Distractor
            : _datasetData.Select(question => question.CorrectAnswer).FirstOrDefault(answer => !answer.Says(first.CorrectAnswer), ""));

    /// <summary>The answers, in the order in which they are shown.</summary>
    public string[] Answers { get; private set; } = [];

    /// <summary>The place of the right answer among them.</summary>
    public int RightAnswer => Array.FindIndex(Answers, _question.CorrectAnswer.Says);

    /// <summary>The question, with what it is about standing out.</summary>
    public string MarkedQuestion
    {
        get
        {
            var text = new TaggedText(_question.Question);
            return text.Wrap(text.Text.FindPhrases([_question.PartOfQuestion ?? ""])
                .Select(part => (part.Place, "<b><color=#2F6FED>")), "</color></b>");
        }
    }

    /// <summary>A question as it is heard, with a pause for its blank.</summary>
    internal static string Spoken(string question) => question.Replace(Blank, "…", StringComparison.Ordinal);

    /// <summary>A question's place in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _datasetData[turn - 1].Place;

    public void SetupDataset(int dataset)
    {
        var all = JSONHelper.GetDatasetQuestionData<QuestionData>(_json.Text, dataset, nameof(StopTheTimeBugs));
        _first = all.FirstOrDefault();
        _datasetData = [.. all.With(question => question.Question, _json.Name).With(question => question.CorrectAnswer, _json.Name)];
    }

    public void Setup(int datasetNum)
    {
        SetupDataset(datasetNum);
        _gameplay.Set("NumberOfQuestions", _datasetData.Length);
        _gameplay.Set<int[]>("QuestionNumbers", [.. Enumerable.Range(0, _datasetData.Length)]);
        if (_datasetData.Length == 0 || _first is not { } first)
        {
            Log.Error($"'{_json.Name}' has no questions in dataset {datasetNum}.");
            return;
        }
        if (!int.TryParse(first.QuestionMode, NumberStyles.Integer, CultureInfo.InvariantCulture, out var mode))
            Log.Error($"'{_json.Name}', dataset {datasetNum}: '{first.QuestionMode}' is no kind of question.");
        _gameplay.Set("ReviewHeaderLeft", first.ReviewHeaderLeft);
        _gameplay.Set("ReviewHeaderRight", first.ReviewHeaderRight);
        _gameplay.Set("SkillId", first.TargetSkill ?? "n/a");
        _gameplay.Set("QuestionMode", mode);
        _gameplay.Set("StaticAnswers", HasStaticAnswers);
        _gameplay.Set("LeftAnswerText", SideAnswers.Left);
        _gameplay.Set("RightAnswerText", SideAnswers.Right);
        PopulateLandmarkLocation(datasetNum);
    }

    /// <param name="questionNum">From 0.</param>
    public void SetupQuestion(int questionNum)
    {
        _question = _datasetData[questionNum];
        Answers = [SideAnswers.Left, SideAnswers.Right];
        if (!HasStaticAnswers || RightAnswer < 0) (Answers = [_question.CorrectAnswer, _question.Distractor]).Shuffle();
        _gameplay.Set("Question", Spoken(_question.Question));
        _gameplay.Set("CorrectAnswer", _question.CorrectAnswer);
        _gameplay.Set("Distractor", _question.Distractor);
        _gameplay.Set("CorrectFeedbackText", _question.CorrectFeedbackText);
        _gameplay.Set("PartOfQuestion", _question.PartOfQuestion);
        _gameplay.Set("PartOfCorrect", _question.PartOfCorrect);
        _gameplay.Set("ReviewHighlight", _question.Highlight);
        _gameplay.Set("QuestionGraphicDescription", _question.QuestionGraphicDescription ?? "");
        _gameplay.Set("QuestionAltText", _question.Question.Replace(Blank, "Blank", StringComparison.Ordinal));
    }

    /// <summary>Shows a picture before the landmark. One of the same size comes to the same place.</summary>
    public IEnumerator<Wait> ShowLayer(string name)
    {
        var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(name);
        while (!picture.IsComplete()) yield return Wait.Frame;
        _layer.Picture = picture.Result.Live?.WithPivot(_landmark.Picture!.Pivot);
    }

    /// <summary>
    /// What the review lists on one side: all that had this answer; where answers differ, what was asked about, and opposite it the answer.
    /// A card has no room for more than a few; a side that has no further ones keeps its last.
    /// </summary>
    public string[] Reviewed(bool isLeft)
    {
        string[][] cards = [.. InReview(isLeft).Chunk(ReviewedAtOnce)];
        return cards.Length == 0 ? [] : cards[Math.Min(_reviewed, cards.Length - 1)];
    }

    /// <summary>How many are seen at once in the review: whole sentences need more room than parts of them.</summary>
    int ReviewedAtOnce => HasStaticAnswers ? 4 : 6;

    /// <returns>Whether there is more to review.</returns>
    public bool ReviewFurther() =>
        ++_reviewed * ReviewedAtOnce < Math.Max(InReview(isLeft: true).Count(), InReview(isLeft: false).Count());

    IEnumerable<string> InReview(bool isLeft) => HasStaticAnswers
        ? _datasetData.Where(question => question.CorrectAnswer.Says(SideAnswers.Left) == isLeft).Select(question => question.Highlight)
        : _datasetData.Select(question => isLeft ? question.PartOfQuestion : question.Highlight);

    void PopulateLandmarkLocation(int dataset)
    {
        var number = (dataset < SecondRound ? dataset : dataset - SecondRound + 1) % _places.Length;
        var (pivot, location, hasLayer) = number < 0 ? default : _places[number];
        if (_landmark.Picture.Live is { } picture)
            _landmark.Picture = picture.AlterPivotPoint(pivot * picture.PixelsPerUnit / PixelsPerUnit);
        _gameplay.Set("LandmarkLocation", location.ConvertToEngineUnits());
        _gameplay.Set("HasLayer", hasLayer);
    }
}
