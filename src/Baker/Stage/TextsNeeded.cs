namespace NV.Baker;

/// <summary>
/// Which texts of a question each of its exercises needs. What the data leave out costs that exercise alone, and what is only told once the
/// answer is known costs none.
/// </summary>
static class TextsNeeded
{
    /// <summary>Leads past what reads a text that is missing.</summary>
    public static void PassedWithoutTexts(this State state, string next) => state.LeadsTo(next, new() { Texts = ReadBy(state.Actions) });

    /// <summary>Leads past an exercise without a text of the question that it needs.</summary>
    /// <param name="states">Of the exercise; this comes first in them.</param>
    /// <param name="isFault">The log tells.</param>
    public static void PassedWithoutTexts(this State[] states, string next, bool isFault, IEnumerable<Var<string>> texts) =>
        states[0].LeadsTo(next, new() { IsFault = isFault, _exercise = states, _read = [.. texts] });

    public static void PassedWithoutTexts(this State[] states, Exercise exercise, string next, bool isFault = false) =>
        states.PassedWithoutTexts(next, isFault, ReadBy([.. exercise.Before.SelectMany(step => step), .. exercise.Show, .. exercise.Ask,
            .. exercise.Answer, .. exercise.Look, .. exercise.Judge]).Except(exercise.Extras).Union(exercise.Needs));

    static void LeadsTo(this State state, string next, NeedTexts needs)
    {
        state._actions.Insert(0, needs);
        state.Add(On(NeedTexts.Missing, next));
    }

    /// <summary>What these actions show may be missing: the question is the same without it.</summary>
    public static MachineAction CanDoWithout(params IEnumerable<MachineAction?> actions) =>
        new NeedTexts { _exercise = [new("") { actions.OfType<MachineAction>() }] };

    /// <summary>
    /// A question is left out without a text that all its exercises need, or that anything else reads. The others are up to the exercises.
    /// </summary>
    public static void Share(DatasetScript script, StateMachine play)
    {
        var actions = play.States.SelectMany(state => state.Actions).ToHashSet();
        foreach (var passes in actions.OfType<PassOver>())
            passes.Fields = [.. passes.Texts.Select(text => FieldOf(text) ?? PassOver.FieldOf(text))];
        var exercises = actions.OfType<NeedTexts>().Where(needs => needs._exercise.Length > 0).ToList();
        if (exercises.Count == 0) return;
        var own = exercises.SelectMany(needs => needs._exercise).SelectMany(state => state.Actions).ToHashSet();
        var ofAll = exercises.Select(needs => FieldsOf(needs._read)).Aggregate((all, more) => all.Intersect(more))
            .Union(FieldsOf(ReadBy(actions.Except(own)))).ToHashSet();
        script._spared = [.. FieldsOf(ReadBy(own)).Except(ofAll)];
        foreach (var needs in exercises)
            needs.Texts = [.. needs._read.Where(text => FieldOf(text) is { } field && !ofAll.Contains(field) && script.CantLack(field))];

        IEnumerable<string> FieldsOf(IEnumerable<Var> texts) => texts.Select(FieldOf).OfType<string>();

        string? FieldOf(Var text) => script.Variables
            .FirstOrDefault(variable => variable is { OfAll: false, Members.Count: 1 } && variable.Name == text.Name)?.Members[0].Name
            ?? script.QuestionType.GetFields().FirstOrDefault(field => DatasetScript.VariableOf(field.Name) == text.Name)?.Name;
    }

    /// <summary>Texts that these actions don't find out themselves.</summary>
    public static Var<string>[] ReadBy(IEnumerable<MachineAction> actions)
    {
        var (read, written) = (new HashSet<Var<string>>(), new HashSet<Var<string>>());
        foreach (var action in actions)
            foreach (var field in StoredFields.Of(action.GetType()))
            {
                var texts = field.GetValue(action) switch { Var one => [one], IEnumerable<Var?> several => several, _ => [] };
                (field.Name is nameof(CallMethod.Result) or nameof(Gather.Into) ? written : read).UnionWith(texts.OfType<Var<string>>());
            }
        return [.. read.Except(written).Where(text => !text.IsLiteral)];
    }
}
