using System.Reflection;

namespace NV.Activities.AcentuacionPractica;

public class AcentuacionPractica : StressPractice<AcentuacionPractica.AcentuacionPracticaQuestionData>
{
    const int MostSyllables = 7;

    protected override IEnumerable<AcentuacionPracticaQuestionData> Read(int dataset)
    {
        List<AcentuacionPracticaQuestionData> questions = [.. base.Read(dataset)];
        if (questions is [var first, ..]) ValidateData(first);
        return questions;
    }

    /// <summary>Tells of words that the scene has no room for; nothing but the spelling of the kind is changed.</summary>
    static void ValidateData(AcentuacionPracticaQuestionData data)
    {
        ValidateAccentType(data);
        var fields = typeof(StressQuestion).GetFields(BindingFlags.Instance | BindingFlags.Public);
        foreach (var field in fields)
            if (field.GetValue(data) is List<string> { Count: < 1 or > MostSyllables } syllables)
                Log.Warning($"{field.Name} length is {syllables.Count} which is outside of the constraints");
        foreach (var field in fields)
            if (field.Name.EndsWith("StrongSyllable", StringComparison.Ordinal)
                && field.GetValue(data) is int strong and (< 1 or > MostSyllables))
                Log.Warning($"{field.Name} {strong}{(field.Name == nameof(data.CorrectWord1StrongSyllable) ? "" : " ")} is not within the constraints.");
    }

    static void ValidateAccentType(AcentuacionPracticaQuestionData data)
    {
        data.AccentType = data.AccentType switch
        {
            "esdrújulas" => "esdrujulas",
            "sobreesdrújulas" => "sobreesdrujulas",
            var kind => kind,
        };
        if (data.AccentType is not ("graves" or "agudas" or "esdrujulas" or "sobreesdrujulas"))
            Log.Warning($"Accent Type {data.AccentType} is not a supported accent type.");
    }

    public class AcentuacionPracticaQuestionData : StressQuestion;
}
