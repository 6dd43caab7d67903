using System.Reflection;

namespace NV.Activities;

/// <summary>A variable that a script fills with what its questions say.</summary>
/// <param name="Members">Of a question's record; several fill a list.</param>
/// <param name="OfAll">A list of what all questions of the dataset say.</param>
public sealed record QuestionVariable(string Name, IReadOnlyList<MemberInfo> Members, bool OfAll = false)
{
    public Type Type => OfAll || Members.Count > 1 ? typeof(string[])
        : (Members[0] as FieldInfo)?.FieldType ?? ((PropertyInfo)Members[0]).PropertyType;

    /// <summary>Those that a record names itself.</summary>
    public static IReadOnlyList<QuestionVariable> NamedIn(Type question) =>
        [.. question.GetMembers(BindingFlags.Instance | BindingFlags.Public)
            .SelectMany(member => member.GetCustomAttributes<VariableAttribute>(), (member, named) => (member, named))
            .GroupBy(entry => (entry.named.Name ?? entry.member.Name, entry.named.OfAll), entry => entry.member)
            .Select(group => new QuestionVariable(group.Key.Item1, [.. group], group.Key.OfAll))];

    public object ValueIn(object question) => Members is [var only] ? ValueOf(only, question) ?? ""
        : Members.Select(member => ValueOf(member, question) as string ?? "").ToArray();

    static object? ValueOf(MemberInfo member, object question) =>
        member is FieldInfo field ? field.GetValue(question) : ((PropertyInfo)member).GetValue(question);
}
