using System.Text.RegularExpressions;
using NV.Activities;
using NV.FSMActions.Gameplay;

/// <summary>Questions of five kinds about a passage, group by group.</summary>
public partial class ReadingAce : AnswerSheet
{
    internal SmartText _titleText = null!;

    /// <summary>The text above the picture, and the one below it.</summary>
    internal SmartText _passageText = null!, _passageText2 = null!;
    internal Image? _passageImage;
    internal Picture[] _pictures = [];
    internal UIScrollViewHelper _leftScrollManager = null!, _scrollManager = null!;
    internal MultiSelectText _multiSelectTextManager = null!;
    internal NV.Engine.Table _tableManager = null!;

    /// <summary>The clips that say how each kind of question is answered.</summary>
    internal List<AudioClip?> _multiSelectHint = [], _toggleSelectHint = [], _multiSelectTextHint = [], _tableHint = [],
        _orderableListHint = [];

    /// <summary>Whether the table's template itself is shown, to be explained.</summary>
    internal bool _tableTutorial;

    const string Several = "cctest_multcorrect", One = "cctest_multchoice", Order = "cctest_dragtoorder", InText = "cctest_selecttext",
        Grid = "cctest_table";
    const float TableWidth = 320, TableRow = 80;

    readonly Answers _answers = Answers.Instance;
    List<ReadingAceQuestionData> _data = [];

    /// <summary>The numbers of the groups, in the order in which they are asked.</summary>
    int[] _groups = [];

    /// <summary>The passages, each with the first group that it is for.</summary>
    List<(int Group, string Text)> _passages = [];

    /// <summary>The passage that is read now. It keeps its place while questions about it come.</summary>
    string _shown = "";

    /// <summary>Finds where the picture stands in the text, and its name.</summary>
    [GeneratedRegex(@"\[INLINE](.+)\[INLINE]")]
    private static partial Regex _split { get; }

    [GeneratedRegex(@"(?:\n\n)|(?:\\n\\n)")]
    private static partial Regex _splitNewlines { get; }

    public void Setup(int dataset)
    {
        var all = JSONHelper.GetDatasetQuestionData<ReadingAceQuestionData>(_json.Text, dataset, nameof(ReadingAce));
        _data = [.. all.With(question => question.QuestionText, _json.Name).With(question => question.Answer, _json.Name)];
        foreach (var question in _data) question.Decode();
        if (_data.Count == 0) Log.Error($"'{_json.Name}' has no questions in dataset {dataset}.");
        _titleText.Text = all.FirstOrDefault()?.PassageTitle ?? "";
        _passageImage.Live?.Object.IsActive = false; // until a passage names one
        _passages = [.. all.Where(question => question.Text != "").DistinctBy(question => question.GroupNumber)
            .OrderBy(question => question.GroupNumber).Select(question => (question.GroupNumber, question.Text))];
        _groups = [.. _data.Select(question => question.GroupNumber).Distinct().Order()];
        _fsm.Set("NumberOfQuestions", _groups.Length);
    }

    /// <summary>The group's own number, from the turn in which it comes.</summary>
    public int NumberOf(int turn) => _groups[turn - 1];

    /// <param name="questionIndex">From 1 on.</param>
    public void SetupQuestion(int questionIndex)
    {
        var number = NumberOf(questionIndex);
        var group = _data.FindAll(question => question.GroupNumber == number);
        if (_passages.FindLast(passage => passage.Group <= number) is { Text: not null } passage && passage.Text != _shown)
            ShowPassage(_shown = passage.Text);
        if (_tableTutorial && _activeQuestionManagers.Remove(_tableManager)) _tableManager.Object.IsActive = false;
        Clear();
        _fsm.Set("OrderingHint", group is [{ SkillName: Order }]);
        _fsm.Set("SentenceHint", group is [{ SkillName: InText }]);
        SceneObject? hint = null;
        foreach (var question in group)
        {
            var text = AddText(question.QuestionText.Replace("|", "\n\n", StringComparison.Ordinal));
            var hints = AddAnswers(question);
            if (text.GetBelow<InteractiveAudio>(withInactive: true) is not { } speaker) continue;
            speaker.Object.IsActive = question.TypeHint == "Y";
            speaker.AudioClips = hints;
            hint ??= speaker.Object;
        }
        _fsm.Set("HintGO", hint);
        _fsm.Set("TotalChoices", _activeQuestionManagers.Sum(answers => answers.NumberOfAnswers));
        Start(SetupScroll(_scrollManager));
    }

    /// <param name="attempt">The first one, 0, counts.</param>
    public void LockIn(int attempt)
    {
        if (attempt == 0)
            foreach (var answers in _activeQuestionManagers) _answers.SetQuestionAnswered(answers.ScroringId, answers.AreAllCorrect);
        Mark();
    }

    /// <summary>Colours answers; lines to be put in order keep theirs.</summary>
    public override void Highlight(MultiAnswerBase.ElementType type, Color color, bool forceClick, bool additive)
    {
        foreach (var answers in _activeQuestionManagers)
            answers.HighlightAll(type, answers is OrderableList ? Color.Clear : color, forceClick, additive);
    }

    public void ClearMultiAnswerAutomation()
    {
        foreach (var answers in _activeQuestionManagers) NVEAutomation.AutomationManager.Instance.Live?.Remove(answers, true);
    }

    /// <summary>Adds what a question is answered with; tells what explains that.</summary>
    List<AudioClip?> AddAnswers(ReadingAceQuestionData question)
    {
        switch (question.SkillName)
        {
            case Several or One:
                var isOne = question.SkillName == One;
                var options = AddAnswers(isOne ? _toggleSelectManager : _multiSelectManager, question.SkillName);
                options.Start(options.Setup([.. question.Lines], [.. question.Corrects], null, shouldShuffle: true));
                return isOne ? _toggleSelectHint : _multiSelectHint;
            case Order:
                AddAnswers(_orderableListManager, question.SkillName).Setup([.. question.Lines], null);
                return _orderableListHint;
            case InText:
                AddAnswers(_multiSelectTextManager, question.SkillName)
                    .Setup(question.Answer, [.. question.Lines], [.. question.Corrects], false, false);
                return _multiSelectTextHint;
            case Grid:
                _tableManager.Get<NV.Engine.Grid>()!.Cell = new(TableWidth / (question.Lines.Count + 1), TableRow);
                var table = _tableManager;
                if (!_tableTutorial) table = AddAnswers(table, question.SkillName);
                else
                {
                    table.Object.IsActive = true;
                    (table.Id, table.ScroringId) = (_createdText.Count - 1, question.SkillName);
                    _activeQuestionManagers.Add(table);
                }
                table.Setup([.. question.Lines], [.. question.Rows], [.. question.Corrects]);
                return _tableHint;
            default:
                Log.Error($"There are no questions of the kind '{question.SkillName}'.");
                return [];
        }
    }

    void ShowPassage(string text)
    {
        var picture = _split.Match(text);
        _passageText2.Text = picture.Success ? Paragraphs(text[(picture.Index + picture.Length)..]) : "";
        _passageText.SetText(Paragraphs(picture.Success ? text[..picture.Index] : text), raiseEvent: true);
        if (_passageImage.Live is { } image)
        {
            image.Picture = Array.Find(_pictures, known => known.Name.Says(picture.Groups[1].Value));
            image.Object.IsActive = image.Picture != null;
        }
        Start(SetupScroll(_leftScrollManager));
    }

    static string Paragraphs(string text) => string.Join("\n\n", _splitNewlines.Split(text).Select(part => part.Trim())).Trim();
}
