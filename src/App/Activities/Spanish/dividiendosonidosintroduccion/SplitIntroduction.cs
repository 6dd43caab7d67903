namespace NV.Activities.dividiendosonidosintroduccion;

/// <summary>
/// Shows how a word is taken apart: part after part is knocked off a rock. Its questions say the parts in a variable called like them:
/// "sounds". The first empty one ends the word.
/// </summary>
public abstract class SplitIntroduction<T> : DatasetScript<T> where T : new()
{
    string[] _parts = [];

    protected internal override string CountVariable => "totalQuestions";

    /// <summary>What a part is called: "sound".</summary>
    protected abstract string PartName { get; }

    /// <summary>What is left on the rock once all parts up to that index are gone.</summary>
    public string ResetRockText(int smashIndex) => string.Concat(_parts.Skip(smashIndex + 1));

    protected override void Carry(T question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        if (_gameplayFSM.Find($"{PartName}AudiosQ{questionNumber}") is { } clips) _gameplayFSM.Set(PartName + "Audios", clips.Boxed);
        _parts = [.. _gameplayFSM.Get<string[]>(PartName + "s")!.TakeWhile(part => part != "")];
        _gameplayFSM.Set(PartName + "s", _parts);
        var count = $"num{char.ToUpperInvariant(PartName[0])}{PartName[1..]}s";
        if (_gameplayFSM.Get<int>(count) == 0) _gameplayFSM.Set(count, _parts.Length);
        if (_parts.Length == 0 || _parts.Length < _gameplayFSM.Get<int>(count))
            Lacks($"it has {_parts.Length} parts, and needs {Math.Max(1, _gameplayFSM.Get<int>(count))}");
    }

    protected override bool MayLack(string field) => char.IsDigit(field[^1]) || field.StartsWith("Number", StringComparison.Ordinal);
}
