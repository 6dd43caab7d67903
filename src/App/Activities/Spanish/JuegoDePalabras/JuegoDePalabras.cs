namespace NV.Activities.JuegoDePalabras;

/// <summary>Up to four words, of which the child finds one by its kind.</summary>
public class JuegoDePalabras : DatasetScript<JuegoDePalabrasQuestionData>
{
    internal ChoiceBoard _cups = null!;

    protected internal override int FirstQuestion => 0;

    /// <summary>Asks for a word. No other word of its kind is there: that would be right, too.</summary>
    /// <param name="place">From 0.</param>
    public IEnumerator<Wait> Ask(int place)
    {
        var words = Enumerable.Range(1, 4).Select(number => (Text: Of($"Target{number}"), Kind: Of($"Target{number}Type"))).ToArray();
        var ((word, kind), skill) = (words[place], Of($"Skill{place + 1}"));
        if (place > 0 && (word == "" || Array.Exists(_cups._cards, card => card.Object.IsActive && card.Word.Says(word))))
        {
            _cups.AskNext(skill, word);
            yield break;
        }
        var others = words.Where(other => !other.Kind.Says(kind)).DistinctBy(other => other.Kind, Wording.Comparer);
        foreach (var wait in _cups.DealAll(skill, word, [.. others.Select(other => other.Text)])) yield return wait;

        string Of(string field) => _gameplayFSM.Get<string>(field) ?? "";
    }

    protected override bool MayLack(string field) => field[^1] is '3' or '4' || field.Contains('3') || field.Contains('4');
}

public class JuegoDePalabrasQuestionData
{
    public string Skill1 = "", Skill2 = "", Skill3 = "", Skill4 = "";
    public string Target1 = "", Target1Type = "", Target2 = "", Target2Type = "", Target3 = "", Target3Type = "";
    public string Target4 = "", Target4Type = "";
}
