using System.Globalization;
using System.Text.RegularExpressions;

namespace NV.Activities.ExcellentEditor;

/// <summary>Fun facts with one or two mistakes, which are found and put right.</summary>
public partial class ExcellentEditor : Component
{
    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    ExcellentEditorQuestionData[] _questionData = [];
    ExcellentEditorQuestionData _present = new();

    /// <summary>Where the mistakes of the present fun fact are: each word, a comma, and how often it came before.</summary>
    public string[] MistakeEntries { get; private set; } = [];

    /// <summary>How many answers the present fun fact takes: one for finding its mistakes, and one for putting each right.</summary>
    public int StepsHere => 1 + MistakeEntries.Length;

    /// <summary>The present fun fact with all its mistakes put right.</summary>
    public string Corrected => _present.Corrected;

    [GeneratedRegex(@"\[(.*?)\]")]
    private static partial Regex Mistake { get; }

    public void Setup(int dataset)
    {
        _questionData = [.. JSONHelper.GetDatasetQuestionData<ExcellentEditorQuestionData>(_json.Text, dataset, nameof(ExcellentEditor))];
        var mistakes = 0;
        foreach (var question in _questionData)
        {
            question.FunFact = question.FunFact.Normalize().Replace("|", "", StringComparison.Ordinal);
            question.Mistake2Exists = question.Mistake2Fix != null;
            var marked = Mistake.Matches(question.FunFact);
            if (marked.Count == 0) Log.Error($"'{_json.Name}', dataset {dataset}: no mistake is marked in '{question.FunFact}'.");
            question.Mistake1Word = marked.ElementAtOrDefault(0)?.Groups[1].Value ?? "";
            question.Mistake2Word = marked.ElementAtOrDefault(1)?.Groups[1].Value ?? "";
            question.Marked = question.FunFact;
            if (question.Mistake1Fix == "" || (marked.Count > 1 && string.IsNullOrEmpty(question.Mistake2Fix)))
                Log.Warning($"'{_json.Name}', dataset {dataset}, question {question.Place}: "
                    + $"'{(question.Mistake1Fix == "" ? nameof(question.Mistake1Fix) : nameof(question.Mistake2Fix))}' is missing.");
            question.Entries = [.. marked.Take(question.Mistake2Exists ? 2 : 1).Select(word => EntryOf(question.FunFact, word))];
            mistakes += marked.Count >= 2 ? 2 : 1;
            question.FunFact = WithoutBrackets(question.FunFact);
        }
        _gameplayFSM.Set<string[]>("funFacts", [.. _questionData.Select(question => question.FunFact)]);
        _gameplayFSM.Set("dateString", Clock.Wall.GetLocalNow().ToString("ddd MM/dd/yyyy", CultureInfo.InvariantCulture));
        _gameplayFSM.Set("totalProgressDots", mistakes);
    }

    /// <summary>The place of a turn's question in the data.</summary>
    public int NumberOf(int turn) => _questionData[turn - 1].Place;

    /// <summary>Sets a question up. The first one has the number 0.</summary>
    public void SetupQuestion(int questionNumber)
    {
        if (questionNumber < 0 || questionNumber >= _questionData.Length)
        {
            Log.Warning(string.Create(CultureInfo.InvariantCulture, $"Unknown question number {questionNumber}"));
            return;
        }
        var question = _questionData[questionNumber];
        (_present, MistakeEntries) = (question, question.Entries);
        _gameplayFSM.Set("funFact", question.FunFact);
        (string Variable, string? Text)[] texts =
        [
            ("m1Fix", question.Mistake1Fix), ("m2Fix", question.Mistake2Fix), ("m1Skill", question.Mistake1Skill),
            ("m2Skill", question.Mistake2Skill),
            ("m1Type", question.Mistake1Type), ("m2Type", question.Mistake2Type), ("m1Word", question.Mistake1Word),
            ("m2Word", question.Mistake2Word),
        ];
        foreach (var (variable, text) in texts) _gameplayFSM.Set(variable, text ?? "");
        _gameplayFSM.Set("totalMistakes", question.Mistake2Exists ? 2 : 1);
        _gameplayFSM.Set("playVideoM1", question.Mistake1VideoFeedback != null);
        _gameplayFSM.Set("playVideoM2", question.Mistake2VideoFeedback != null);
    }

    /// <summary>The present fun fact with the mistakes before this one put right, and a link around its word.</summary>
    /// <param name="mistake">From 0.</param>
    internal (string Text, string Word) Edited(int mistake, bool isFixed)
    {
        var text = _present.WithFixes(mistake);
        var word = Mistake.Match(text);
        var shown = isFixed ? _present.Fixes[mistake] : word.Groups[1].Value;
        return (WithoutBrackets($"{text[..word.Index]}<link=\"1\">{shown}</link>{text[(word.Index + word.Length)..]}"), shown);
    }

    static string EntryOf(string text, Match word)
    {
        var before = TextLayout.WordPattern.Matches(WithoutBrackets(text[..word.Index]))
            .Count(other => other.Value.Equals(word.Groups[1].Value, StringComparison.InvariantCultureIgnoreCase));
        return string.Create(CultureInfo.InvariantCulture, $"{word.Groups[1].Value},{before}");
    }

    internal static string WithoutBrackets(string text) => text.Replace("[", "", StringComparison.Ordinal)
        .Replace("]", "", StringComparison.Ordinal);
}

public class ExcellentEditorQuestionData
{
    public int QuestionNumber;

    /// <summary>The question's place in the data.</summary>
    [NonSerialized, Place] public int Place;

    /// <summary>The text, in which each mistaken word stands in brackets.</summary>
    [Needed] public string FunFact = "";

    public string Mistake1Type = "", Mistake1Fix = "", Mistake1Skill = "";

    /// <summary>The second mistake; without a correction there is none.</summary>
    public string? Mistake2Type, Mistake2Fix, Mistake2Skill;

    public string? Mistake1VideoFeedback, Mistake2VideoFeedback;

    /// <summary>The mistaken words, taken from the fun fact.</summary>
    public string Mistake1Word = "", Mistake2Word = "";
    public bool Mistake2Exists;
    internal string[] Entries = [];

    internal string[] Fixes => [Mistake1Fix, Mistake2Fix ?? ""];

    /// <summary>The fun fact as it was with its brackets, once it has lost them.</summary>
    internal string? Marked;

    internal string Corrected => ExcellentEditor.WithoutBrackets(WithFixes(Mistake2Fix == null ? 1 : 2));

    /// <summary>The text with this many mistakes put right, and brackets around the others.</summary>
    internal string WithFixes(int count)
    {
        var text = Marked ?? FunFact;
        foreach (var fix in Fixes.Take(count))
        {
            var (start, end) = (text.IndexOf('[', StringComparison.Ordinal), text.IndexOf(']', StringComparison.Ordinal));
            if (start >= 0 && end > start) text = text[..start] + (fix == "" ? text[(start + 1)..end] : fix) + text[(end + 1)..];
        }
        return text;
    }
}
