using System.Globalization;
using System.Reflection;

namespace NV.Activities;

/// <summary>A variable that a script fills with what its questions say.</summary>
/// <param name="Members">Of a question's record; several fill a list.</param>
public sealed record QuestionVariable(string Name, IReadOnlyList<MemberInfo> Members)
{
    /// <summary>Whether it is a list of what all questions of the dataset say.</summary>
    public bool OfAll { get; init; }

    /// <summary>Whether only what the first question of the dataset says counts.</summary>
    public bool OfFirst { get; init; }

    /// <summary>Whether it is a number that the data writes as text.</summary>
    public bool IsNumber { get; init; }

    public Type Type => OfAll || Members.Count > 1 ? typeof(string[]) : IsNumber ? typeof(int)
        : (Members[0] as FieldInfo)?.FieldType ?? ((PropertyInfo)Members[0]).PropertyType;

    /// <summary>The variables that a record names itself.</summary>
    public static IReadOnlyList<QuestionVariable> NamedIn(Type question) =>
        [.. question.GetMembers(BindingFlags.Instance | BindingFlags.Public)
            .SelectMany(member => member.GetCustomAttributes<VariableAttribute>(), (member, named) => (member, named))
            .GroupBy(entry => (Name: entry.named.Name ?? entry.member.Name, entry.named.OfAll, entry.named.OfFirst, entry.named.IsNumber),
                entry => entry.member)
            .Select(group => new QuestionVariable(group.Key.Name, [.. group])
            {
                OfAll = group.Key.OfAll, OfFirst = group.Key.OfFirst, IsNumber = group.Key.IsNumber,
            })];

    public object ValueIn(object question) => Members is not [var only]
        ? Members.Select(member => ValueOf(member, question) as string ?? "").ToArray()
        : IsNumber ? NumberOf(ValueOf(only, question) as string ?? "") : ValueOf(only, question) ?? "";

    /// <summary>The number that a text stands for; 0 where nothing is written.</summary>
    int NumberOf(string text)
    {
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out var number) && text != "") Log.Error($"'{Name}': '{text}' is no number.");
        return number;
    }

    internal static object? ValueOf(MemberInfo member, object question) =>
        member is FieldInfo field ? field.GetValue(question) : ((PropertyInfo)member).GetValue(question);
}
