using System.Globalization;
using NV.Effects;
using NV.Input;
using NVEAutomation;

/// <summary>
/// Passages with causes and their effects: the student drags phrases into boxes for either, and then finds the words that tell that one
/// follows from the other.
/// </summary>
public class LostCause : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _activityFsm = null!;
    internal DropZone[] _dropZones = [];
    internal Color _textHighlightColor = new(1, 0.5f, 0);

    readonly List<string> _correctPhrasesDropped = [], _clickedLinks = [];
    readonly List<Vector2> _correctAutomationPoints = [], _incorrectAutomationPoints = [];
    LostCauseDatasetData _data = new();
    Question[] _questions = [];
    int _questionNum;

    /// <summary>A record with its lists taken apart.</summary>
    public class Question(LostCauseQuestion record)
    {
        public string[] Selectables { get; } = Split(record.Selectables);
        public string[] CorrectedSelectables { get; } = Split(record.CorrectedSelectables);
        public string[] Causes { get; } = [.. Split(record.Causes).Intersect(Split(record.CorrectedSelectables), Wording.Comparer)];
        public string[] Effects { get; } = [.. Split(record.Effects).Intersect(Split(record.CorrectedSelectables), Wording.Comparer)];
        public string[] SelectableSignals { get; } = Split(record.SelectableSignals);
        public string[] CorrectSignals { get; } = Split(record.CorrectSignals);

        static string[] Split(string list) => list.Split(" | ", StringSplitOptions.RemoveEmptyEntries);
    }

    /// <summary>What the last phrase was that has been dropped, and whether it belonged there.</summary>
    public string Dropped { get; private set; } = "";
    public bool IsDropRight { get; private set; }

    public string Skill => _data.Questions.ElementAtOrDefault(_questionNum)?.SkillName ?? "";

    public string[] CorrectSignals => Current?.CorrectSignals ?? [];

    public int QuestionCount => _questions.Length;

    /// <summary>How many steps there are: each question asks for the effect, the cause, and what joins them.</summary>
    public int Steps => 3 * QuestionCount;

    /// <summary>The place of a turn's question in the data.</summary>
    public int NumberOf(int turn) => _data.Questions[turn - 1].Place;

    /// <summary>Whether the present question has anything for the boxes for effects, or for those for causes.</summary>
    public bool Has(bool effect) => PhrasesOf(effect).Length > 0;

    /// <summary>The phrases that can be dragged, as they stand in a box.</summary>
    public string[] Phrases => Current?.CorrectedSelectables ?? [];

    /// <summary>What belongs into the boxes for effects, or into those for causes, as it stands in the passage.</summary>
    public string[] PhrasesOf(bool effect) => GetSelectables(Wanted(effect));

    /// <summary>What a box says: one phrase below the other.</summary>
    /// <param name="all">Also what the student hasn't found.</param>
    public string TextOf(bool effect, bool all) => string.Join('\n', Wanted(effect).Where(phrase => all || IsPlaced(phrase)));

    public bool IsComplete(bool effect) => Array.TrueForAll(Wanted(effect), IsPlaced);

    /// <summary>What belongs into one of the boxes, as it stands there.</summary>
    public string[] Wanted(bool effect) => (effect ? Current?.Effects : Current?.Causes) ?? [];

    bool IsPlaced(string phrase) => phrase.IsAmong(_correctPhrasesDropped);

    Question? Current => _questions.ElementAtOrDefault(_questionNum);

    SmartText? Paragraph => _activityFsm.Get<SceneObject?>("LinkedParagraphText").Live?.Get<SmartText>();

    /// <summary>
    /// Reads a dataset, and writes its passages three times: plain, with their phrases as links, and with their signal words as links.
    /// </summary>
    public void Setup(int dataset)
    {
        _data = JSONHelper.GetDatasetRecord<LostCauseDatasetData>(_json.Text, dataset);
        _questions = [.. _data.Questions.Select(record => new Question(record))];
        foreach (var (question, record) in _questions.Zip(_data.Questions))
            foreach (var (field, phrases) in ((string, string[])[])[(nameof(record.Selectables), question.Selectables),
                (nameof(record.Causes), question.Causes), (nameof(record.Effects), question.Effects),
                (nameof(record.CorrectSignals), question.CorrectSignals)])
                if (phrases.Length == 0)
                    Log.Warning($"'{_json.Name}', dataset {dataset}, question {record.Place}: '{field}' has nothing that stands in it.");
        _correctPhrasesDropped.Clear();
        _clickedLinks.Clear();
        Write("Passages", (passage, _) => passage);
        Write("LinkedPassages", (passage, question) => passage.LinkPhrases(question.Selectables, OpenLink));
        Write("LinkedSignalWords", (passage, question) => passage.LinkInOrder(question.SelectableSignals, OpenLink));
        _activityFsm.Set("ProgressCount", dataset switch { 1 or 2 => 6, >= 3 and <= 6 => 10, _ => 0 });
    }

    /// <summary>Tells the auto-player where to tap.</summary>
    /// <param name="segment">0 for effects, 1 for causes, 2 for signal words.</param>
    public void SetupAutomation(SceneObject passageText, int segment)
    {
        Forget(_correctAutomationPoints, AutomationManager.ClickType.Correct);
        Forget(_incorrectAutomationPoints, AutomationManager.ClickType.InCorrect);
        Begin(_activityFsm.Get<int>("QuestionNum"));
        if (Current is not { } question || passageText.Get<SmartText>() is not { } text) return;
        var (right, all) = segment switch
        {
            0 => (GetSelectables(question.Effects), question.Selectables),
            1 => (GetSelectables(question.Causes), question.Selectables),
            2 => (question.CorrectSignals, question.SelectableSignals),
            _ => ([], []),
        };
        Track(right, _correctAutomationPoints, AutomationManager.ClickType.Correct);
        Track(all.Except(right, Wording.Comparer), _incorrectAutomationPoints, AutomationManager.ClickType.InCorrect);

        void Track(IEnumerable<string> phrases, List<Vector2> points, AutomationManager.ClickType type)
        {
            foreach (var phrase in phrases)
            {
                var place = text.WordFirstLetter_MiddleClickPoint(phrase, 0);
                points.Add(new(place.X, place.Y));
                AutomationManager.Instance.Live?.Track(points[^1], type);
            }
        }
    }

    /// <summary>Lets phrases be dropped into the boxes for effects, or into those for causes.</summary>
    public void PrepareDropZones(bool effect)
    {
        foreach (var box in _activityFsm.Get<SceneObject?[]>(effect ? "EffectBoxes" : "CauseBoxes") ?? [])
        {
            if (box.Live?.Get<DropZone>() is not { } zone) continue;
            zone.IsOn = true;
            zone.OnDropOnZone -= OnDrop; // it may still wait for its phrase
            zone.OnDropOnZone += OnDrop;
        }
        foreach (var zone in _dropZones)
            if (zone.IsWorking) AutomationManager.Instance.Live?.Track(zone);
    }

    /// <summary>What a linked phrase says in a box; empty once it is in one.</summary>
    public string GetLinkedText(string linkNum) => int.TryParse(linkNum, NumberStyles.Integer, CultureInfo.InvariantCulture, out var link)
        && Current?.CorrectedSelectables.ElementAtOrDefault(link - 1) is { } text && !IsPlaced(text) ? text : "";

    public bool VerifyClickedOnLink(string linkNum) => int.TryParse(linkNum, NumberStyles.Integer, CultureInfo.InvariantCulture, out _);

    public void StoreClickedLink(string linkNum) => _clickedLinks.Add(linkNum);
    public bool HasPreviouslyClickedLink(string linkNum) => _clickedLinks.Contains(linkNum);
    public void ResetClickedLinks() => _clickedLinks.Clear();

    public string GetLinkedSignalWord(string linkNum) =>
        Paragraph?.ForcedTextInfo.Links.FirstOrDefault(link => link.Id == linkNum && link.Text != "").Text ?? "";

    public bool IsCorrectSignalWord(string word) => word.IsAmong(CorrectSignals);

    /// <summary>Whether a word may not even be tried.</summary>
    public bool IsInvalidWord(string word) => _activityFsm.Get<bool>("ForceCorrect") && !IsCorrectSignalWord(word);

    public void HighlightCorrectSignalWords()
    {
        foreach (var word in CorrectSignals) Paragraph?.HighlightWord(word, 0, additive: true, _textHighlightColor);
    }

    /// <summary>Leaves only what is missing to be tapped, and colours it.</summary>
    public void ForceSecondIncorrect(bool effect)
    {
        if (Current is not { } question) return;
        var text = new TaggedText(_activityFsm.Get<string>("CompletedParagraph") ?? "");
        var wanted = effect ? question.Effects : question.Causes;
        string[] missing = [.. question.Selectables.Zip(question.CorrectedSelectables, (phrase, corrected) =>
            corrected.IsAmong(wanted) && !IsPlaced(corrected) ? phrase : "")];
        Paragraph?.SetText(text.Wrap(text.Text.FindPhrases(missing).Select(found => (found.Place,
            $"<color={_textHighlightColor.ToHEX()}>{OpenLink(found.Phrase)}")), "</link></color>"), true);
        _activityFsm.Get<SceneObject?>("ListenButton").Live?.Get<Clickable>()?.Enabled = false;
    }

    protected override void Destroyed()
    {
        foreach (var zone in _dropZones) zone.Live?.OnDropOnZone -= OnDrop;
    }

    /// <summary>Begins a question. A phrase that was placed in an earlier one can be taken again.</summary>
    public void Begin(int question)
    {
        if (question != _questionNum) _correctPhrasesDropped.Clear();
        (_questionNum, Dropped, IsDropRight) = (question, "", false);
    }

    void OnDrop(object? sender, GameObjectArgs args)
    {
        if (Current is not { } question || args.Triggered.Live is not { } box) return;
        Dropped = args.GameObject.Live?.GetBelow<SmartText>()?.Text ?? "";
        IsDropRight = Dropped.IsAmong(box.Name.Contains("effect", StringComparison.Ordinal) ? question.Effects : question.Causes);
        if (IsDropRight)
        {
            var zone = box.Get<DropZone>()!;
            zone.OnDropOnZone -= OnDrop;
            zone.IsOn = false;
            box.Get<OutlineSprite>()?.IsOn = false;
            box.Children.FirstOrDefault()?.Get<SmartText>()?.SetText(Dropped, true);
            _correctPhrasesDropped.Add(Dropped);
        }
        _activityFsm.Send(IsDropRight ? "Correct" : "Incorrect");
    }

    /// <summary>The causes or effects as they stand in the passage.</summary>
    string[] GetSelectables(string[] causesOrEffects) => Current is not { } question ? []
        : [.. question.Selectables.Zip(question.CorrectedSelectables).Where(pair => pair.Second.IsAmong(causesOrEffects))
            .Select(pair => pair.First)];

    static void Forget(List<Vector2> points, AutomationManager.ClickType type)
    {
        foreach (var point in points) AutomationManager.Instance.Live?.Remove(point, type);
        points.Clear();
    }

    void Write(string variable, Func<string, Question, string> text) =>
        _activityFsm.Set<string[]>(variable, [.. _data.Questions.Zip(_questions, (record, question) => text(record.Passage, question))]);

    static string OpenLink(int phrase) => string.Create(CultureInfo.InvariantCulture, $"<link=\"{phrase + 1}\">");
}

public class LostCauseDatasetData
{
    public LostCauseQuestion[] Questions = [];
}

/// <summary>A passage with its effects and causes. Lists have " | " between their entries.</summary>
public class LostCauseQuestion
{
    /// <summary>The question's place in the data.</summary>
    [NonSerialized, Place] public int Place;

    public string SkillName = "";
    [Needed] public string Passage = "";

    /// <summary>Phrases of the passage, and how each is written in a box.</summary>
    public string Selectables = "", CorrectedSelectables = "";

    /// <summary>The causes and effects as they are written in boxes.</summary>
    public string Causes = "", Effects = "";

    /// <summary>The words that join them, in the order of the passage.</summary>
    public string SelectableSignals = "", CorrectSignals = "";
}
