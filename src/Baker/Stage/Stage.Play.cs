namespace NV.Baker;

public static partial class Stage
{
    /// <summary>Asks all exercises of each question in turn; each shows its own things, and hides those of the others.</summary>
    public static IEnumerable<SceneObject> Play(Rounds rounds, Mascot mascot, params Exercise[] exercises)
    {
        if (exercises.Length > 1)
        {
            rounds.Script?._exercises = exercises.Length;
            rounds = rounds with { AnswersPerQuestion = exercises.Length };
        }
        else exercises[0].Name = ""; // a single exercise needs no name
        var things = ThingsOf(mascot, exercises);
        if (exercises.Length > 1 && rounds.Prepare.Length > 0) // what comes later isn't seen while films are looked up
            rounds = rounds with { Prepare = [Leaves(exercises[0], exercises[1..], mascot), .. rounds.Prepare] };
        if (rounds is { IsIntroduction: true, Introduction: [], Next: not null }
            && exercises[0] is { IsJudged: true, Answers: not null } first && (first.HasExample || first.Before.Length == 0))
            rounds = rounds with { Introduction = States.Example(rounds, first) };
        rounds.Play.States = States.Questions(rounds, mascot, exercises, exercises.All(exercise => exercise.IsTest), rounds.Introduction);
        return things;
    }

    /// <summary>Keeps the order of questions that follow a story, get harder, or build upon each other.</summary>
    public static Rounds InOrder(this DatasetScript script) => (Rounds)script with { AreMixed = false };

    /// <summary>
    /// All things that the exercises bring along. If there are several exercises, each shows its own things and hides those of the others.
    /// </summary>
    static IEnumerable<SceneObject> ThingsOf(Mascot mascot, params Exercise[] exercises)
    {
        foreach (var exercise in exercises) exercise.Things = [.. exercise.Things.Where(thing => !thing.IsDestroyed)];
        if (exercises.Length > 1)
            foreach (var exercise in exercises)
            {
                SceneObject[] own = [.. exercise.Things, .. exercise.Parts];
                var hide = Leaves(exercise, exercises, mascot);
                if (exercise.Before is [var first, .. var others]) exercise.Before = [[hide, .. first], .. others];
                exercise.BeforeShow(hide, new Show([.. own]));
            }
        return exercises.SelectMany(exercise => exercise.Things.Concat(exercise.Parts.Select(RootOf))).Append(mascot.Object).Distinct();
    }

    /// <summary>Hides what only the other exercises have.</summary>
    static Hide Leaves(Exercise shown, IEnumerable<Exercise> others, Mascot mascot) => new([.. others
        .SelectMany(exercise => exercise.Things.Concat(exercise.Parts)).Except([.. shown.Things, .. shown.Parts, mascot.Object])]);

    /// <summary>The outermost thing that this is a part of.</summary>
    internal static SceneObject RootOf(SceneObject thing) => thing.Parent is { } above ? RootOf(above) : thing;

    /// <summary>Asks one of several exercises for each question.</summary>
    /// <param name="kind">Its number, which is known before the question is shown.</param>
    public static IEnumerable<SceneObject> PlayOneOf(Rounds rounds, Mascot mascot, Var<int> kind, params Exercise[] exercises)
    {
        var things = ThingsOf(mascot, exercises);
        rounds.Play.States = States.OneOfSeveral(rounds, mascot, exercises, kind, rounds.Introduction);
        return things;
    }

    /// <summary>Lets the things of a group come in, one after another.</summary>
    public static IEnumerable<MachineAction> Deal(SceneObject group) => group.Children.Select((thing, i) =>
    {
        var size = thing.LocalScale;
        thing.LocalScale = new(0, 0, 1);
        return new ScaleTo { Target = thing, Scale = size, Seconds = ChoiceBoard.DealTime, After = i * ChoiceBoard.DealStep };
    });
}
