using System.Globalization;

namespace NV.FSMActions.Gameplay;

/// <summary>Opens a question: from here on it is recorded how the student comes to an answer.</summary>
public class EnterQuestion : OneShotAction
{
    public Var<ScoredQuestionType> QuestionType = ScoredQuestionType.MultipleChoice;
    public Var<int>? QuestionNumber;
    public Var<QuestionBehaviourType> OptionalBehaviourType = QuestionBehaviourType.nil;

    /// <summary>Holds the marked answers.</summary>
    public Var<SceneObject?>? AnswerParent;

    /// <summary>Whether answers are recorded by the names of their objects, not by what they show.</summary>
    public Var<bool> UseObjectName = false;

    protected override void Act()
    {
        var number = QuestionNumber?.Value ?? 0;
        StudentStateManager.Instance.Live?.SwapState(StudentState.Question, number.ToString(CultureInfo.InvariantCulture));
        TrackingManager.Instance.Live?.SetupQuestion(QuestionType.Value, number, AnswerParent?.Value, UseObjectName.Value,
            OptionalBehaviourType.Value);
    }
}

/// <summary>Opens a question whose answers are not all below one object.</summary>
public class EnterQuestionWithChoices : OneShotAction
{
    public Var<ScoredQuestionType> QuestionType = ScoredQuestionType.MultipleChoice;
    public Var<string> QuestionIdentifier = "";
    public Var<SceneObject?[]?>? CorrectAnswers, IncorrectAnswers;
    public Var<QuestionBehaviourType> OptionalBehaviourType = QuestionBehaviourType.nil;
    public Var<bool> UseObjectName = false;

    protected override void Act()
    {
        StudentStateManager.Instance.Live?.SwapState(StudentState.Question, QuestionIdentifier.Value);
        TrackingManager.Instance.Live?.SetupQuestion(QuestionType.Value, QuestionIdentifier.Value, Present(CorrectAnswers),
            Present(IncorrectAnswers), UseObjectName.Value, OptionalBehaviourType.Value);
    }

    static SceneObject[]? Present(Var<SceneObject?[]?>? answers) => answers?.Value is { } all
        ? [.. all.Select(answer => answer.Live).OfType<SceneObject>()] : null;
}

/// <summary>Records one attempt at the question that is open.</summary>
public class ScoringAttempt : JudgedAction
{
    public Var<string>? SkillName;

    protected override void Act()
    {
        var (skill, isRight) = Judge(SkillName?.Value ?? "");
        TrackingManager.Instance.Live?.ScoreQuestion(skill, isRight);
    }
}

/// <summary>Records one attempt, saying what was offered and chosen. A list that is left empty says nothing.</summary>
public class ScoringAttemptWithOverride : ScoringAttempt
{
    public Var<string>[] ChoiceNames = [], TargetNames = [], DistractorNames = [];

    protected override void Act()
    {
        if (TrackingManager.Instance is { } tracking)
        {
            if (ChoiceNames.Length > 0) tracking.QuestionChoice = ChoiceNames.Texts;
            if (TargetNames.Length > 0) tracking.QuestionTargetsOverride = TargetNames.Texts;
            if (DistractorNames.Length > 0) tracking.QuestionDistractorsOverride = DistractorNames.Texts;
        }
        base.Act();
    }
}
