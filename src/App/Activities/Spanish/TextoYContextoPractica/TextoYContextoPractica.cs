using NV.Activities;

/// <summary>A sentence that lacks a word which any of three could be, until more of the text is known.</summary>
public class TextoYContextoPractica : DatasetScript<TextoYContextoPracticaQuestionData>
{
    const string Blank = "________";

    /// <summary>The recordings by question, with the times of their words.</summary>
    internal AudioClip?[] _beforeAudio = [], _afterAudio = [], _target1Audio = [], _target2Audio = [], _target3Audio = [],
        _moreContextAudio = [], _finalContextAudio = [];
    internal TextAsset?[] _beforeJson = [], _afterJson = [], _moreContextJson = [], _finalContextJson = [];

    /// <summary>The first sentence as it is read aloud, with "…" for the word.</summary>
    public string Begun { get; private set; } = "";

    /// <summary>The first sentence and the next as they are read aloud, with "…" for the word.</summary>
    public string More { get; private set; } = "";

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "Data/Question Count";

    public static string UppercaseFirstLetter(string word) => word == "" ? "" : char.ToUpperInvariant(word[0]) + word[1..];

    protected override void Carry(TextoYContextoPracticaQuestionData question, int questionNumber)
    {
        Begun = question.WithGap;
        var options = question.AllCorrectTarget.Select(option => Begun.StartsWith('…') ? UppercaseFirstLetter(option) : option);
        _gameplayFSM.Set("Data/Sentence 1", Begun.Replace("…", Blank, StringComparison.Ordinal));
        _gameplayFSM.Set("Data/Sentence 2", question.MoreContext);
        _gameplayFSM.Set("Data/Sentence 3", question.FinalText);
        More = $"{Begun} {question.MoreContext}";
        foreach (var (i, option) in options.Index()) _gameplayFSM.Set($"Data/Option {i + 1}", option);
        var right = options.FirstOrDefault(option => Gaps.WordIn(question.FinalText, option) != "") ?? options.FirstOrDefault() ?? "";
        _gameplayFSM.Set("Right", right);
        _gameplayFSM.Set<string[]>("Options", [.. options]);
        _gameplayFSM.Set("Current/Clue String", question.ContextClue1);
        _gameplayFSM.Set<string[]>("Data/Clue 2", [question.ContextClue1, question.ContextClue2]);
        foreach (var (name, clips) in new[] { ("Before", _beforeAudio), ("After", _afterAudio), ("Target1", _target1Audio),
            ("Target2", _target2Audio), ("Target3", _target3Audio), ("MoreContext", _moreContextAudio),
            ("FinalContext", _finalContextAudio) })
            _gameplayFSM.Set($"Data/{name}Audio", clips.ElementAtOrDefault(questionNumber));
        foreach (var (name, cues) in new[] { ("Before", _beforeJson), ("After", _afterJson), ("MoreContext", _moreContextJson),
            ("FinalContext", _finalContextJson) })
            _gameplayFSM.Set($"Data/{name}Json", cues.ElementAtOrDefault(questionNumber));
    }
}

public class TextoYContextoPracticaQuestionData : IChecksItself
{
    public int QuestionNumber;
    public string SkillName = "";

    /// <summary>The sentence, with a gap for the word.</summary>
    public string OriginalPrompt = "";
    public string MoreContext = "", FinalText = "", ContextClue1 = "", ContextClue2 = "";

    /// <summary>The words that fit the first sentence. The right one is that which the whole text has, or else the first.</summary>
    public string[] AllCorrectTarget = [];

    internal string WithGap => Gaps.Open(OriginalPrompt, AllCorrectTarget.FirstOrDefault() ?? "");

    string? IChecksItself.Fault => WithGap.Contains('…') ? null : $"'{OriginalPrompt}' has no gap.";
}

public class TextoYContextoPracticaQuestionsData
{
    public TextoYContextoPracticaQuestionData[] QuestionData = [];
}
