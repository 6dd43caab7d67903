using NVEAutomation;

namespace NV.Engine;

/// <summary>
/// A question with several answers, numbered from 0, that are chosen and then handed in together. Whoever asks it works with this alone
/// and need not know what the answers look like. The auto-player answers it once after each <see cref="TrackAutomation"/>.
/// </summary>
public abstract class MultiAnswerBase : Component, IAutomatable, IAnsweredInParts
{
    /// <summary>Its number within the activity, which sets it.</summary>
    public int Id;

    /// <summary>The skill that the activity scores it for.</summary>
    public string ScroringId = "";

    /// <summary>Whether each answer is right.</summary>
    public List<bool> CorrectState = [];

    /// <summary>How much room there is below its upper edge; with more in it, the whole becomes smaller.</summary>
    internal float _mostHeight = float.PositiveInfinity;

    Vector3? _ownScale;

    public enum ElementType { Correct, Incorrect, All, On, Off }

    /// <summary>How answers are: with <see cref="NoMoreCorrects"/>, all right ones have been chosen and wrong ones besides.</summary>
    public enum AnswerEvaluation { AllCorrect, SomeCorrect, NoMoreCorrects, Incorrect }

    public int NumberOfCorrectAnswers => CorrectState.Count(static isRight => isRight);
    public int NumberOfAnswers => CorrectState.Count;

    /// <summary>Whether there is something to choose.</summary>
    public virtual bool IsAskable => NumberOfAnswers > 1 && NumberOfCorrectAnswers > 0;
    public virtual int NumberSelected => GetStudentAnswers().Count(static isChosen => isChosen);

    /// <summary>Whether as much is chosen as there are right answers, so that it can be handed in.</summary>
    public bool IsAnswered => NumberSelected >= Math.Max(1, NumberOfCorrectAnswers);

    public virtual bool AreAllCorrect => CorrectState.SequenceEqual(GetStudentAnswers());

    /// <summary>How reports number what is chosen: 0 if it is right, else the first wrong answer by its own number.</summary>
    public int Response => AreAllCorrect ? 0 : Math.Max(1, GetStudentAnswers().Zip(CorrectState).ToList().IndexOf((true, false)));

    /// <summary>How records compare what was chosen with what is right.</summary>
    public virtual ScoredQuestionType RecordType => ScoredQuestionType.MultipleChoice;

    /// <summary>What was chosen, what is right and what is wrong, as the records say it.</summary>
    public virtual List<string> ChosenTexts => TextsWhere(GetStudentAnswers(), true);
    public virtual List<string> RightTexts => TextsWhere(CorrectState, true);
    public virtual List<string> WrongTexts => TextsWhere(CorrectState, false);

    /// <summary>All answers as they stood at first.</summary>
    public virtual List<string> OfferedTexts => [.. Enumerable.Range(0, NumberOfAnswers).Select(TextOf)];

    /// <summary>All answers as they stood at first, in one text with a line for each.</summary>
    public string OfferedLines => string.Join('\n', OfferedTexts);

    /// <summary>Whether each answer is chosen.</summary>
    public abstract List<bool> GetStudentAnswers();

    /// <summary>Chooses an answer, or takes that back.</summary>
    /// <param name="keepCorrects">What was found to be right stays.</param>
    public abstract void SetAnswerOn(int answerId, bool on, bool keepCorrects);

    /// <summary>Colours all answers of a kind.</summary>
    /// <param name="forceClick">No others can be clicked from now on.</param>
    /// <param name="additive">Others keep the colours that they have.</param>
    public abstract void HighlightAll(ElementType type, Color color, bool forceClick, bool additive);

    /// <summary>Marks what is chosen as right or wrong. The right answers can't be changed any more.</summary>
    public abstract void LockInAnswers();

    /// <summary>Shows the right answers, whatever was chosen. Nothing can be changed any more.</summary>
    public abstract void ShowRight();

    public abstract void Automate(bool useCorrect);
    public abstract IEnumerable<HandMove> Moves(bool useCorrect);

    /// <summary>What an answer says.</summary>
    protected abstract string TextOf(int answer);

    public virtual void RevealRest()
    {
        if (Object.Children.Where(static answer => answer is { IsActive: true, Rectangle: not null })
            .MinBy(static answer => answer.Position.Y) is { } lowest)
            Object.GetAbove<ScrollView>()?.Reveal(lowest.Rectangle!);
    }

    public void DeselectAll(bool keepCorrects)
    {
        for (var i = 0; i < NumberOfAnswers; i++) SetAnswerOn(i, false, keepCorrects);
    }

    public AnswerEvaluation EvaluateAnswers()
    {
        var hits = GetCorrects();
        var hasMisses = GetStudentAnswers().Count(static isChosen => isChosen) > hits;
        if (hits == NumberOfCorrectAnswers) return hasMisses ? AnswerEvaluation.NoMoreCorrects : AnswerEvaluation.AllCorrect;
        return hits > 0 && !hasMisses ? AnswerEvaluation.SomeCorrect : AnswerEvaluation.Incorrect;
    }

    /// <summary>How many right answers are chosen.</summary>
    public int GetCorrects() => GetStudentAnswers().Zip(CorrectState).Count(static answer => answer is (true, true));

    /// <summary>Whether each answer is as it should be, chosen or not.</summary>
    public virtual List<bool> GetCorrectStates() =>
        [.. CorrectState.Zip(GetStudentAnswers(), static (isRight, isChosen) => isRight == isChosen)];

    /// <summary>Waits until the student has chosen enough.</summary>
    public IEnumerator<Wait> WaitForAnswer()
    {
        while (!IsAnswered) yield return Wait.Frame;
    }

    /// <summary>Tells the records what is chosen, and what could have been.</summary>
    public void Record()
    {
        if (TrackingManager.Instance is not { } tracking) return;
        tracking.QuestionChoice = ChosenTexts;
        tracking.QuestionTargetsOverride = RightTexts;
        tracking.QuestionDistractorsOverride = WrongTexts;
        tracking.OrderOverride = OfferedTexts;
    }

    public void TrackAutomation() => AutomationManager.Instance.Live?.Track(this, runLate: false);

    protected override void Destroyed() => AutomationManager.Instance.Live?.Remove(this, trackRemoval: false);

    /// <summary>Makes room for what it has come to hold.</summary>
    protected void SetHeight(float height)
    {
        Object.Rectangle!.Size = Object.Rectangle.Size with { Y = height };
        Object.LocalScale = (_ownScale ??= Object.LocalScale) * Math.Min(1, _mostHeight / height);
    }

    List<string> TextsWhere(List<bool> answers, bool value) =>
        [.. Enumerable.Range(0, answers.Count).Where(i => answers[i] == value).Select(TextOf)];
}
