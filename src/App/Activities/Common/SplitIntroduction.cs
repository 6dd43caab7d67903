using System.Globalization;
using System.Reflection;

namespace NV.Activities;

/// <summary>Shows how a word is taken apart: part after part is knocked off a rock.</summary>
public abstract class SplitIntroduction<T> : DatasetScript<T> where T : new()
{
    readonly List<string> _parts = [];

    protected internal override string CountVariable => "totalQuestions";
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    /// <summary>What a part is called: "sound".</summary>
    protected abstract string PartName { get; }

    /// <summary>What is left on the rock once all parts up to that index are gone.</summary>
    public string ResetRockText(int smashIndex) => string.Concat(_parts.Skip(smashIndex + 1));

    protected abstract (int Number, string Word, string Count, string[] Parts) Read(T question);

    protected override void Carry(T question, int questionNumber)
    {
        var (number, word, count, parts) = Read(question);
        if (_gameplayFSM.Find($"{PartName}AudiosQ{questionNumber}") is { } clips) _gameplayFSM.Set(PartName + "Audios", clips.Boxed);
        _gameplayFSM.Set("questionNumber", number);
        _gameplayFSM.Set("targetWord", word);
        if (!int.TryParse(count, CultureInfo.InvariantCulture, out var parsed))
            Log.Error($"'{_json.Name}', question {questionNumber}: '{count}' is no number of parts.");
        _gameplayFSM.Set($"num{char.ToUpperInvariant(PartName[0])}{PartName[1..]}s", parsed);
        _parts.Clear();
        _parts.AddRange(parts);
        _gameplayFSM.Set(PartName + "s", parts);
    }

    protected override bool MayLack(string field) => char.IsDigit(field[^1]);
}
