using System.Globalization;

namespace NV.Actions.Text;

public enum TextCase { Upper, Lower }

public class StringCase : OneShotAction
{
    public Var<string> SourceString = "";
    [Output] public Var<string> Result = "";
    public Var<TextCase> Case = TextCase.Upper;

    protected override void Act() => Result.Value = Change(SourceString.Value, Case.Value);

    internal static string Change(string? text, TextCase to) =>
        to == TextCase.Upper ? (text ?? "").ToUpperInvariant() : (text ?? "").ToLowerInvariant();
}

public class StringCaseArray : OneShotAction
{
    public Var<string?[]> SourceStringArray = Array.Empty<string?>();
    [Output] public Var<string[]>? ResultStringArray;
    public Var<TextCase> Case = TextCase.Upper;

    protected override void Act() =>
        ResultStringArray?.Value = [.. SourceStringArray.Value.Select(text => StringCase.Change(text, Case.Value))];
}

/// <summary>Where a text stands in another, or −1.</summary>
public class StringIndexOf : OneShotAction
{
    public Var<string> SourceString = "", PatternToFind = "";
    [Output] public Var<int>? Index;
    public Var<bool> IgnoreCase = true;

    protected override void Act() =>
        Index?.Value = CultureInfo.InvariantCulture.CompareInfo.IndexOf(SourceString.Value, PatternToFind.Value,
            IgnoreCase.Value ? CompareOptions.IgnoreCase : CompareOptions.None);
}

/// <summary>Compares texts as if they had no accents.</summary>
public class StringInvariantCompare : OneShotAction
{
    public Var<string>? stringVariable;
    public Var<string>? compareTo = "";
    [Output] public Var<bool>? storeResult;

    /// <summary>Takes whether the accents are the same, too.</summary>
    [Output] public Var<bool>? ExactMatch;
    public string? equalEvent, notEqualEvent;

    protected override void Act()
    {
        if (stringVariable?.Value is not { } text || compareTo?.Value is not { } other) return;
        ExactMatch?.Value = text == other;
        var areEqual = text.RemoveDiacritics() == other.RemoveDiacritics();
        storeResult?.Value = areEqual;
        Send(areEqual ? equalEvent : notEqualEvent);
    }
}

/// <summary>Lets a number display count to a value.</summary>
public class SetScoreboardValue : OneShotAction
{
    public Var<SceneObject?>? GameObject;
    public Var<int> Value = 0;

    protected override void Act() => Given(GameObject)?.Get<NVScoreboard>()?.SetValue(Value.Value);
}
