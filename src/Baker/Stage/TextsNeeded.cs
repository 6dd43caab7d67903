namespace NV.Baker;

/// <summary>
/// Which texts of a question each of its exercises needs. A text that the data leave out costs only the exercises that need it. What is
/// told after the answer costs none, and a text that the recipe writes itself may be missing in the data.
/// </summary>
static class TextsNeeded
{
    /// <summary>Leads past what reads a text that is missing.</summary>
    public static void PassedWithoutTexts(this State state, string next) => state.LeadsTo(next, new() { Texts = ReadBy(state.Actions) });

    /// <summary>Leads past an exercise if the question lacks one of the texts that it needs.</summary>
    /// <param name="states">All states of the exercise; the first one looks whether the texts are there.</param>
    /// <param name="isFault">The log tells which text is missing.</param>
    public static void PassedWithoutTexts(this State[] states, string next, IEnumerable<Var<string>> texts, bool isFault = false) =>
        states[0].LeadsTo(next, new() { IsFault = isFault, _exercise = states, _read = [.. texts] });

    static void LeadsTo(this State state, string next, NeedTexts needs)
    {
        state._actions.Insert(0, needs);
        state.Add(On(NeedTexts.Missing, next));
    }

    /// <summary>The texts that an exercise shows, asks or judges by.</summary>
    public static IEnumerable<Var<string>> Of(Exercise exercise) =>
        ReadBy([.. exercise.Before.SelectMany(step => step), .. exercise.Show, .. exercise.Ask, .. exercise.Answer, .. exercise.Look,
            .. exercise.Judge]).Except(exercise.Extras).Union(exercise.Needs);

    /// <summary>What these actions show may be missing: the question is the same without it.</summary>
    public static MachineAction CanDoWithout(params IEnumerable<MachineAction?> actions) =>
        new NeedTexts { _exercise = [new("") { actions.OfType<MachineAction>() }] };

    /// <summary>
    /// Tells the script without which texts a question is left out: those that all its exercises need, and those that anything else reads.
    /// For the other texts, each exercise looks itself whether they are there.
    /// </summary>
    public static void Share(DatasetScript script, StateMachine play)
    {
        var actions = play.States.SelectMany(state => state.Actions).ToHashSet();
        foreach (var passes in actions.OfType<PassOver>())
            passes.Fields = [.. passes.Texts.Select(text => FieldOf(text) ?? PassOver.FieldOf(text))];
        var written = FieldsOf(actions.SelectMany(action => TextsOf(action, areOutputs: true))).ToHashSet();
        script._spared = [.. written];
        var exercises = actions.OfType<NeedTexts>().Where(needs => needs._exercise.Length > 0).ToList();
        if (exercises.Count == 0) return;
        var own = exercises.SelectMany(needs => needs._exercise).SelectMany(state => state.Actions).ToHashSet();
        var ofAll = exercises.Select(needs => FieldsOf(needs._read)).Aggregate((all, more) => all.Intersect(more))
            .Union(FieldsOf(ReadBy(actions.Except(own)))).Except(written).ToHashSet();
        script._spared = [.. FieldsOf(ReadBy(own)).Except(ofAll).Union(written)];
        foreach (var needs in exercises)
            needs.Texts = [.. needs._read.Where(text => FieldOf(text) is { } field && !ofAll.Contains(field) && script.CantLack(field))];

        IEnumerable<string> FieldsOf(IEnumerable<Var> texts) => texts.Select(FieldOf).OfType<string>();

        string? FieldOf(Var text) => script.Variables
            .FirstOrDefault(variable => variable is { OfAll: false, Members.Count: 1 } && variable.Name == text.Name)?.Members[0].Name
            ?? script.QuestionType.GetFields().FirstOrDefault(field => DatasetScript.VariableOf(field.Name) == text.Name)?.Name;
    }

    /// <summary>Texts that these actions read, one after another, and that none of them has written before.</summary>
    public static Var<string>[] ReadBy(IEnumerable<MachineAction> actions)
    {
        var (read, written) = (new HashSet<Var<string>>(), new HashSet<Var<string>>());
        foreach (var action in actions)
        {
            read.UnionWith(TextsOf(action, areOutputs: false).Where(text => !written.Contains(text)));
            written.UnionWith(TextsOf(action, areOutputs: true));
        }
        return [.. read];
    }

    /// <summary>The variables with texts that an action reads, or those that it writes.</summary>
    static IEnumerable<Var<string>> TextsOf(MachineAction action, bool areOutputs) =>
        from field in StoredFields.Of(action.GetType())
        from text in (field.GetValue(action) switch { Var one => [one], IEnumerable<Var?> several => several, _ => [] })
            .OfType<Var<string>>()
        where !text.IsLiteral && field.IsDefined(typeof(OutputAttribute), false) == areOutputs
        select text;
}
