/*
 * Walks the components of a recipe's scene trees, inactive ones too, and collects faults with
 * texts to look for in the source, without stopping at the first. Find is the way in: it makes one
 * check, gathers the variables of all machines, then visits each component and descends through
 * its stored fields, where CheckFields and CheckValue call each other. This visit also counts the
 * uses of variables, so CheckUses has to run after it. The methods share the current place, which
 * has to be set before anything is reported.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace NV.Baker;

/// <summary>
/// Finds what the compiler can't: fields that a scene must set, states and events that lead nowhere, variables without a machine.
/// </summary>
sealed class RecipeCheck
{
    /// <summary>
    /// Whether a field is required depends on the field alone, so all checks share the answers.
    /// </summary>
    static readonly ConcurrentDictionary<FieldInfo, bool> _isRequired = new();
    static readonly Lock _reading = new();
    /// <summary>
    /// This class isn't made for several threads at once, so it is used only under the lock.
    /// </summary>
    static readonly NullabilityInfoContext _nullability = new();

    readonly List<(string, string[])> _faults = [];
    /// <summary>
    /// Compared by reference. This ends cycles, and what an object holds is counted and reported
    /// once, at the place that reaches it first.
    /// </summary>
    readonly HashSet<object> _seen = new(ReferenceEqualityComparer.Instance);
    readonly HashSet<Var> _variables = [];

    /// <summary>How often each variable is used.</summary>
    readonly Dictionary<Var, int> _uses = [];
    /// <summary>
    /// Begins each message. CheckAction makes it longer for a while and then puts it back.
    /// </summary>
    string _place = "";

    /// <summary>Whether the questions say what their answers count for.</summary>
    bool _knowsSkills;

    /// <summary>The faults, each with texts that stand in its line of the recipe, the most telling first.</summary>
    /// <param name="activity">The one that children will play there, if any.</param>
    public static IReadOnlyList<(string Message, string[] Texts)> Find(IReadOnlyList<SceneObject> trees, Activity? activity)
    {
        var check = new RecipeCheck { _knowsSkills = activity?.Questions?.NameSkills == true };
        var components = trees.SelectMany(tree => tree.GetAllBelow<Component>(withInactive: true)).ToList();
        // Has to be complete before the first component is checked, as that one may use a variable
        // of a machine that comes later.
        foreach (var machine in components.OfType<StateMachine>()) check._variables.UnionWith(machine.Variables);
        foreach (var component in components)
        {
            check._place = component is StateMachine machine ? $"Machine '{machine.Name}'"
                : $"{component.GetType().Name} on '{component.Object.Path}'";
            if (component is StateMachine states) check.CheckMachine(states);
            else check.CheckFields(component);
            if (component is Animator animator) check.CheckAnimator(animator);
            if (component is CorrectAnswer { AdvanceActivity: false }) check.CheckText(component.Object);
        }
        // Scripts are matched by the names of their variables, not by the objects.
        var written = components.OfType<DatasetScript>().SelectMany(script => script.Variables).Select(variable => variable.Name)
            .ToHashSet();
        foreach (var machine in components.OfType<StateMachine>()) check.CheckUses(machine, written);
        if (activity != null) check.CheckSkills(activity, components);
        // One animator with a clip in a state after its first is enough to skip this check.
        if (activity != null && !components.OfType<Animator>().Any(thing => thing.States.Skip(1).Any(state => state.Clip != null)))
            check.CheckJoy(components);
        return check._faults;
    }

    /// <summary>
    /// A text that is used in one place, and that no script knows, is read there and never written, or the other way round.
    /// </summary>
    /// <param name="written">By scripts, for each question.</param>
    void CheckUses(StateMachine machine, HashSet<string> written)
    {
        _place = $"Machine '{machine.Name}'";
        // Only a text or list of texts that starts empty is looked at. With one use it is
        // reported; with two, say in two actions, it passes, whatever these do with it. One
        // without any use passes, too.
        foreach (var variable in machine.Variables)
            if (variable.Boxed is "" or string[] { Length: 0 } && _uses.GetValueOrDefault(variable) == 1
                && !written.Contains(variable.Name) && !AppTexts.MayMake(variable.Name))
                Report($"the text '{variable.Name}' is read and never written, or the other way round", $"\"{variable.Name}\"");
    }

    /// <summary>Checks that it is known what answers count for: without that, no report has them.</summary>
    void CheckSkills(Activity activity, List<Component> components)
    {
        _place = $"Activity '{activity.Name}'";
        // Matters only if some state saves answers. The number is made a string so that null can
        // mean that no dataset lacks skills: the default of an int, 0, would look like a dataset.
        if (components.OfType<StateMachine>().SelectMany(machine => machine.States).SelectMany(state
            => state.Actions)
                .OfType<AnswersSave>().Any()
            && activity.Dealt.Where(dataset => !activity.SkillsIn(dataset).Any()).Select(dataset => $"{dataset}").FirstOrDefault()
                is { } dataset)
            Report($"no report has its answers, as nothing says what those of dataset {dataset} count for", "skills: \"\"");
    }

    void CheckMachine(StateMachine machine)
    {
        var names = machine.States.Select(state => state.Name).ToList();
        foreach (var twice in names.GroupBy(name => name).Where(group => group.Count() > 1))
            Report($"two states are named '{twice.Key}'", $"new(\"{twice.Key}\")");
        // The texts are searched in this order, so a target given as a last argument is found
        // before one given to Then.
        foreach (var transition in machine.Always.Concat(machine.States.SelectMany(state => state.Transitions)))
            if (!names.Contains(transition.Target)) Report($"there is no state '{transition.Target}'", $", \"{transition.Target}\")",
                $"Then(\"{transition.Target}\")");
        foreach (var variable in machine.Variables) CheckFields(variable);
        foreach (var state in machine.States)
            foreach (var action in state.Actions) CheckAction(machine, state, action);
    }

    /// <summary>Checks that the screen reader can say what an answer is.</summary>
    void CheckText(SceneObject answer)
    {
        // A label below the object or a text of its own is enough. The last condition also holds
        // if there is no ScreenReaderElement at all.
        if (answer.Get<Clickable>() != null && answer.Get<DropZone>() == null && answer.Get<PlayAudioOnClick>() == null
            && answer.GetBelow<Label>(withInactive: true) == null
            && answer.Get<ScreenReaderElement>() is not { Text.Length: > 0 })
            Report("it is judged, but has no text for the screen reader: give it `.Reads(\"…\")`", $"\"{answer.Name}\"");
    }

    /// <summary>A right answer makes something happen in the scene, not only on the card. In tests nobody is glad before the end.</summary>
    void CheckJoy(List<Component> components)
    {
        foreach (var machine in components.OfType<StateMachine>())
        {
            var reached = machine.Always.Concat(machine.States.SelectMany(state => state.Transitions)).Select(way => way.Target)
                .ToHashSet();
            // A state to which no transition leads, such as one where the machine only starts,
            // doesn't count, and neither does "End".
            foreach (var state in machine.States.Where(state => state.Name != "End" && reached.Contains(state.Name)))
                foreach (var call in state.Actions.OfType<CallMethod>())
                    if (call.Target is Mascot { _friends.Length: 0, _scenery.Length: 0 } && call.Method == nameof(Mascot.Feel)
                        && call.Arguments[0]?.Boxed is MascotMood.Happy)
                    {
                        _place = $"Machine '{machine.Name}', state '{state.Name}'";
                        Report("only the mascot is glad: let a thing of the scene move, too, or give the place one in `Stage.Scenery.cs`",
                            $"new(\"{state.Name}\")");
                        // One report is enough for the whole scene.
                        return;
                    }
        }
    }

    void CheckAnimator(Animator animator)
    {
        foreach (var way in animator.Always.Concat(animator.States.SelectMany(state => state.Ways)))
        {
            // An empty parameter means that the way depends on none.
            if (way.Parameter != "" && !animator.Has(way.Parameter))
                Report($"there is no parameter '{way.Parameter}'", $"(\"{way.Parameter}\"");
            if (!animator.States.Any(state => state.Name == way.Target)) Report($"there is no state '{way.Target}'", $", \"{way.Target}\")",
                $"Then(\"{way.Target}\")");
        }
        foreach (var call in animator.Clips.SelectMany(clip => clip.Calls))
            if (call.ErrorCheck() is { } error) Report(error, $".{call.Method}(");
    }

    void CheckAction(StateMachine machine, State state, MachineAction action)
    {
        var machinePlace = _place;
        var type = action.GetType();
        _place = $"{machinePlace}, state '{state.Name}', {type.Name}";
        CheckFields(action);
        // This changes the recipe's own object, and comes before ErrorCheck is asked.
        action.Machine = machine;
        // Only a constant, non-empty skill can clash with the questions; a variable may well hold
        // what they say.
        var skill = action switch { AnswersSave save => save.IdString, ScoringAttempt attempt => attempt.SkillName, _ => null };
        if (_knowsSkills && skill is { IsLiteral: true, Value: { Length: > 0 } constant })
            Report($"each question says what its answers count for; take that in place of '{constant}'", $"\"{constant}\"");
        if (action.ErrorCheck() is { Length: > 0 } error) Report(error, $"new {type.Name}", $"new(\"{state.Name}\")");
        foreach (var field in StoredFields.Of(type))
        {
            // Events are known by the names of their fields; in an If, Then and Otherwise hold
            // events, too.
            if (!field.Name.EndsWith("Event", StringComparison.Ordinal) && field.Name is not ("EventToCall" or "EventToFire")
                && !(action is If && field.Name is nameof(If.Then) or nameof(If.Otherwise))) continue;
            if (action is Broadcast or Send { To: not null }) continue; // for other machines
            // A variable that is no literal gets its value only when the scene runs, so it gives
            // null and is passed over.
            var name = field.GetValue(action) switch { string text => text, Var<string> { IsLiteral: true } literal => literal.Value,
                _ => null };
            // A follower must be in this very state or in the machine's Always. If the field holds
            // "Go" and only another state has a transition for "Go", it is reported.
            if (!string.IsNullOrEmpty(name) && name != Transition.Finished && !state.Transitions.Concat(machine.Always)
                .Any(transition => transition.Event == name))
                Report($"nothing follows the event '{name}'", $"{field.Name} = \"{name}\"", $"\"{name}\"");
        }
        _place = machinePlace;
    }

    void CheckFields(object owner)
    {
        if (!_seen.Add(owner)) return;
        foreach (var field in StoredFields.Of(owner.GetType()))
        {
            var value = field.GetValue(owner);
            // A null that is allowed goes on to CheckValue, which ends at once.
            if (value == null && IsRequired(field)) Report($"'{field.Name}' must be set", $"new {owner.GetType().Name}");
            else CheckValue(value);
        }
    }

    void CheckValue(object? value)
    {
        // The order of the cases counts: a string is also IEnumerable, and would be walked letter
        // by letter if it came later. Engine objects end the walk, so one component doesn't lead
        // into the next.
        switch (value)
        {
            case null or string or EngineObject or Type: break;
            case Var { IsLiteral: false, _isGlobal: false } variable:
                // Counts each field or list entry that holds the variable, so one action with it
                // in two fields makes two uses.
                _uses[variable] = _uses.GetValueOrDefault(variable) + 1;
                if (!_variables.Contains(variable)) Report($"the variable '{variable.Name}' belongs to no machine of the scene",
                    $"\"{variable.Name}\"");
                break;
            // Literals and globals belong to no machine; only what they hold is checked.
            case Var { Boxed: var boxed }: CheckValue(boxed); break;
            case IEnumerable items:
                // Entries of plain types are skipped. What isn't an array has no element type
                // here, so object is asked about instead.
                if (!StoredFields.IsPlain(value.GetType().GetElementType() ?? typeof(object)))
                    foreach (var item in items) CheckValue(item);
                break;
            default:
                // Fields of structs are not looked at.
                if (value.GetType().IsClass) CheckFields(value);
                break;
        }
    }

    /// <summary>Whether the data must have a field: what may be missing is marked with '?'.</summary>
    static bool IsRequired(FieldInfo field) => !field.FieldType.IsValueType && !field.FieldType.IsGenericParameter
        && _isRequired.GetOrAdd(field, static field =>
    {
        // At run time Var<string> and Var<string?> are the same type, so nothing tells whether
        // such a field may be null.
        if (field.DeclaringType is { IsConstructedGenericType: true }) return false;
        // GetOrAdd may run this function on several threads at once, so the dictionary alone
        // doesn't protect the context.
        lock (_reading) return _nullability.Create(field).ReadState == NullabilityState.NotNull;
    });

    /// <summary>
    /// Adds the full stop, so faults are passed without one.
    /// </summary>
    void Report(string fault, params string[] texts) => _faults.Add(($"{_place}: {fault}.", texts));
}
