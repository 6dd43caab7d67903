using NV.Input;

namespace NV.Activities.AffixAction;

/// <summary>
/// Words that are built from a prefix, a root and a suffix, each chosen among others. Where letters change as the parts meet, the student
/// finds them, too.
/// </summary>
public abstract class AffixBuilding<T> : Component where T : AffixQuestion, new()
{
    const int ManyQuestions = 6;

    static readonly string[] _samplePrefixOptions = ["re", "un"], _sampleRootOptions = ["play", "take", "use", "do"],
        _sampleSuffixOptions = ["tion", "able"];

    /// <summary>The file with the questions.</summary>
    public TextAsset Json = null!;

    internal StateMachine _gameplayFSM = null!;

    /// <summary>The options of each column.</summary>
    internal List<SmartText> _prefixList = [], _baseList = [], _suffixList = [];

    /// <summary>The word that was built, whose letters can be clicked.</summary>
    internal SmartText _fullWord = null!;

    /// <summary>How often each letter that has changed comes before its place.</summary>
    readonly Dictionary<string, int> _occurrences = [];

    T[] _data = [];
    bool _needPrefix, _needSuffix;

    /// <summary>What the present question is about.</summary>
    public T Question { get; private set; } = new();

    /// <summary>Whether each column has its part of the present word.</summary>
    public bool CanBeBuilt => Question.Fault == null;

    /// <summary>The place of a turn's question in the data.</summary>
    public int NumberOf(int turn) => _data[turn - 1].Place;

    public string[] RightParts => [Question.CorrectPrefix.Trim(), Question.CorrectRoot.Trim(), Question.CorrectSuffix.Trim()];

    /// <summary>The letters of the word, for whoever looks for the one that has changed.</summary>
    public string[] Letters =>
        [.. Question.TargetWord.Letters().GroupBy(letter => letter).SelectMany(same => same.Select((letter, i) => NameOf(letter, i)))];

    /// <summary>Tells a letter from the same one before it.</summary>
    public string NameOf(string letter, int occurrence) => occurrence == 0 ? letter : $"{letter} ({occurrence + 1})";

    /// <summary>
    /// Whether a letter is new to the word. Of two equal ones side by side, nobody can tell which came first: either will do.
    /// </summary>
    public bool IsNew(string letter, int occurrence) => Question.SpellingMarks.Split('|') is [var before, var changing, var after]
        && Enumerable.Range(0, changing.Length).Any(i => $"{changing[i]}" == letter
            && ((before + changing[..i]).SubstringOccurrenceCount(letter) is var place && (place == occurrence
                || place - 1 == occurrence && before.EndsWith(letter, StringComparison.Ordinal)
                || place + 1 == occurrence && after.StartsWith(letter, StringComparison.Ordinal))));

    /// <summary>How records name a chosen letter: like the new one if it will do as well.</summary>
    public string Chosen(string letter, int occurrence) => IsNew(letter, occurrence) && Question.SpellingMarks.Split('|') is [var before,
        ..]
        ? NameOf(letter, before.SubstringOccurrenceCount(letter)) : NameOf(letter, occurrence);

    /// <summary>How many answers there are: one for each word, and one for each letter that has changed.</summary>
    public int AnswersInAll => _data.Length + _data.Count(question => question.HasNewLetter);

    public void Setup(int datasetNum)
    {
        _data = [.. JSONHelper.GetDatasetQuestionData<T>(Json.Text, datasetNum, GetType().Name)];
        foreach (var question in _data.Where(question => question.Fault != null))
            Log.Warning($"'{GetType().Name}', dataset {datasetNum}, question {question.Place}: {question.Fault}");
        if (_gameplayFSM.Get<int>("timesPlayed") <= 0) ShowOptions(_samplePrefixOptions, _sampleRootOptions, _sampleSuffixOptions);
        _gameplayFSM.Set("numQuestions", _data.Length);
        _gameplayFSM.Set("bool_temp", _data.Length > ManyQuestions);
        _fullWord.OnWordSelected -= OnWordSelected;
        _fullWord.OnWordSelected += OnWordSelected;
    }

    /// <summary>Shows the question whose number is in "questionNumber", from 0 on.</summary>
    public void SetupQuestion()
    {
        Question = _data[_gameplayFSM.Get<int>("questionNumber")];
        (_needPrefix, _needSuffix) = (IsTrue(Question.NeedsPrefix), IsTrue(Question.NeedsSuffix));
        var changes = Question.SpellingMarks is { Length: > 1 } marks ? marks.Split('|') : null;
        _gameplayFSM.Set("bool_NeedPrefix", _needPrefix);
        _gameplayFSM.Set("bool_NeedSuffix", _needSuffix);
        _gameplayFSM.Set("bool_NeedSpellingChange", Question.HasNewLetter);
        _gameplayFSM.Set("int_NumWordParts", _needPrefix && _needSuffix ? 3 : 2);
        _gameplayFSM.Set("string_CorrectAnswer", Question.TargetWord);
        if (changes is [var before, var changing, var after]) SetupSpelling(before, changing, after);
        else if (changes != null) Log.Error($"'{Question.TargetWord}': '{Question.SpellingMarks}' has no three parts.");
        ShowOptions(Fitting(Question.PrefixOptions, Question.CorrectPrefix, _prefixList.Count),
            Fitting(Question.RootOptions, Question.CorrectRoot, _baseList.Count),
            Fitting(Question.SuffixOptions, Question.CorrectSuffix, _suffixList.Count));
        var columns = _gameplayFSM.Get<SceneObject?[]>("array_Columns") ?? [];
        columns.ElementAtOrDefault(0).Live?.IsActive = _needPrefix;
        columns.ElementAtOrDefault(2).Live?.IsActive = _needSuffix;
        OnSetUp();
    }

    /// <summary>Whether the student has chosen all that the word needs.</summary>
    public bool AllClicked(string string_Prefix, string string_Root, string string_Suffix) =>
        (string_Prefix != "" || !_needPrefix) && string_Root != "" && (string_Suffix != "" || !_needSuffix);

    /// <summary>The options that a column has room for: wrong ones go where there are more.</summary>
    string[] Fitting(string[] options, string right, int room)
    {
        var spare = options.Length - room;
        return InOrder([.. options.Select(option => option.Trim()).Where(option => option.Says(right) || spare-- <= 0)]);
    }

    /// <summary>The order in which options are shown.</summary>
    protected virtual string[] InOrder(string[] options) => options;

    /// <summary>Called once the machine knows the question.</summary>
    protected virtual void OnSetUp() { }

    protected override void Destroyed() => _fullWord.Live?.OnWordSelected -= OnWordSelected;

    void SetupSpelling(string before, string changing, string after)
    {
        _gameplayFSM.Set("string_SpellingPrefix", before);
        _gameplayFSM.Set("string_SpellingRoot", changing);
        _gameplayFSM.Set("string_SpellingSuffix", after);
        _gameplayFSM.Set("int_highlightIndex", before.Length);
        _gameplayFSM.Set("int_highlightLength", changing.Length);
        _gameplayFSM.Set("string_correctSpellingPiece", changing);
        _gameplayFSM.Set("int_correctSpellingOccurrence", before.SubstringOccurrenceCount(changing));
        _gameplayFSM.Set("bool_MultipleSpellingChanges", changing.Length > 1);
        _occurrences.Clear();
        foreach (var letter in changing.Letters()) _occurrences[letter] = before.SubstringOccurrenceCount(letter);
    }

    void ShowOptions(string[] prefixes, string[] roots, string[] suffixes)
    {
        SetWordPart(_prefixList, prefixes);
        SetWordPart(_baseList, roots);
        SetWordPart(_suffixList, suffixes);
    }

    /// <summary>Labels without an option go; the machine brings them back for the next question.</summary>
    static void SetWordPart(List<SmartText> labels, string[] options)
    {
        foreach (var (i, label) in labels.Index())
        {
            if (i < options.Length) label.SetText(options[i], true);
            else
            {
                label.Text = "";
                label.Object.IsActive = false;
            }
        }
    }

    /// <summary>Tells whether a letter is right: only the one at the place of the change is, not the same one elsewhere.</summary>
    void OnWordSelected(object? sender, WordInstanceArgs click) => _gameplayFSM.Set("bool_CorrectLetterClicked",
        _occurrences.TryGetValue(click.Word, out var before) && before == click.Instance);

    static bool IsTrue(string text)
    {
        if (!bool.TryParse(text, out var isTrue) && text != "") Log.Error($"'{text}' is neither true nor false.");
        return isTrue;
    }
}

public class AffixQuestion
{
    public string[] PrefixOptions = [], RootOptions = [], SuffixOptions = [];

    /// <summary>Whether the word has a prefix, and a suffix: "true" or "false".</summary>
    public string NeedsPrefix = "", NeedsSuffix = "";
    public string CorrectPrefix = "", CorrectRoot = "", CorrectSuffix = "";

    /// <summary>The word in three parts, of which the middle one has changed: "big|g|er".</summary>
    public string SpellingMarks = "";
    [Needed] public string TargetWord = "";

    /// <summary>Whether a new letter can be tapped: not where one has only gone, as in "hoping".</summary>
    internal bool HasNewLetter => SpellingMarks.Split('|') is [var before, not "" and var changing, var after]
        && (before + changing + after).Says(TargetWord);

    /// <summary>The question's place in the data.</summary>
    [NonSerialized, Place] public int Place;

    /// <summary>Why the word can't be built: a column that it needs has not its part.</summary>
    internal string? Fault => Lacks(nameof(PrefixOptions), NeedsPrefix, PrefixOptions, CorrectPrefix)
        ?? Lacks(nameof(RootOptions), "true", RootOptions, CorrectRoot)
        ?? Lacks(nameof(SuffixOptions), NeedsSuffix, SuffixOptions, CorrectSuffix);

    static string? Lacks(string field, string isNeeded, string[] options, string right) =>
        isNeeded.Equals("true", StringComparison.OrdinalIgnoreCase) && !right.IsAmong(options)
            ? $"'{field}' lacks '{right}'." : null;
}
