namespace NV.FSMActions.Gameplay;

// What the next attempt says in place of what was touched or found. It is used once; an empty list takes it back.

public class AnswerChoiceOverride : OneShotAction
{
    public Var<string>[] ChoiceNames = [];

    /// <summary>Further values, where nobody knows how many there are.</summary>
    public Var<string[]> All = Array.Empty<string>();

    protected override void Act() => TrackingManager.Instance.Live?.QuestionChoice = [.. ChoiceNames.Texts, .. All.Value];
}

public class AnswerTargetOverride : OneShotAction
{
    public Var<string>[] TargetNames = [];

    /// <summary>Further values, where nobody knows how many there are.</summary>
    public Var<string[]> All = Array.Empty<string>();

    protected override void Act() => TrackingManager.Instance.Live?.QuestionTargetsOverride = [.. TargetNames.Texts, .. All.Value];
}

public class AnswerDistractorOverride : OneShotAction
{
    public Var<string>[] DistractorNames = [];

    protected override void Act() => TrackingManager.Instance.Live?.QuestionDistractorsOverride = DistractorNames.Texts;
}

public class AnswerDistractorOverrideAsArray : OneShotAction
{
    public Var<string[]> DistractorNamesArray = Array.Empty<string>();

    protected override void Act() => TrackingManager.Instance.Live?.QuestionDistractorsOverride = [.. DistractorNamesArray.Value];
}

/// <summary>Says all at once: see <see cref="TrackingManager.SayOffered"/>.</summary>
public class AnswerOffered : OneShotAction
{
    public Var<string[]> Offered = Array.Empty<string>(), Right = Array.Empty<string>();

    /// <summary>The right answers that are in variables of their own.</summary>
    public Var<string>[] RightNames = [];

    protected override void Act() => TrackingManager.Instance.Live?.SayOffered(Offered.Value, [.. RightNames.Texts, .. Right.Value]);
}

public class AnswerOrderOverride : OneShotAction
{
    public Var<string>[] OrderedNames = [];

    protected override void Act() => TrackingManager.Instance.Live?.OrderOverride = OrderedNames.Texts;
}

public class AnswerOrderOverrideAsArray : OneShotAction
{
    public Var<string[]> OrderedNamesArray = Array.Empty<string>();

    protected override void Act() => TrackingManager.Instance.Live?.OrderOverride = [.. OrderedNamesArray.Value];
}

static class TextLists
{
    extension(Var<string>[] variables)
    {
        public List<string> Texts => [.. variables.Select(variable => variable.Value)];
    }
}
