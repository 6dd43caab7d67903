namespace NV.Baker;

/// <summary>Helps with a form of a Spanish verb: the same form of another one that goes like it.</summary>
static class VerbModel
{
    static readonly Dictionary<string, string> _models = new() { ["ar"] = "trabajar", ["er"] = "aprender", ["ir"] = "escribir" };

    /// <param name="column">Of the present in the table of verbs, such as "tu".</param>
    public static string For(string infinitive, string pronoun, string column)
    {
        var model = Table.Of("es-verbs").First(row => row["infinitive"] == _models[infinitive[^2..]]);
        return $"Con {model["infinitive"]} decimos: {pronoun} {model["present_" + column]}.";
    }
}
