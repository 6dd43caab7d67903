namespace NV.Activities.InferenceInvestigations;

/// <summary>Passages whose clues lead to what they don't say; before the first one, two examples are worked out.</summary>
public class InferenceInvestigations : DatasetScript<InferenceInvestigationsQuestionData>
{
    const string Hint = "HoverAndLeave";

    internal StateMachine _introFSM = null!;

    /// <summary>Whether the hint was given since the button got the focus.</summary>
    bool showFocusOnce;

    protected internal override int AnswersPerQuestion => 2;

    protected override StateMachine[] Machines => [_gameplayFSM, _introFSM];

    bool IsOnClues => _gameplayFSM.Get<bool>("isOnCueSelectionScreen");

    /// <summary>Called when the screen reader comes to the button in the middle, or leaves it.</summary>
    /// <param name="selectionSource">Without effect.</param>
    public void Highlight(bool b, object? selectionSource)
    {
        if (!b || !IsOnClues) return;
        showFocusOnce = false;
        _gameplayFSM.Force(Hint);
    }

    /// <summary>Tells whoever wants to leave while clues are missing that there are more of them.</summary>
    protected override void Update()
    {
        var isThere = NavBarManager.Instance is { nextButton: var next } && Focus.Current == next.Object;
        if (!isThere) showFocusOnce = false;
        if (showFocusOnce || !isThere || !ScreenReader.IsOn || !IsOnClues) return;
        showFocusOnce = true;
        _gameplayFSM.Force(Hint);
    }

    protected override bool MayLack(string field) => field.StartsWith("IntroExample", StringComparison.Ordinal);
}

public class InferenceInvestigationsQuestionData
{
    public int QuestionNumber;
    public string SkillName = "", Passage = "";
    public string[] Clues = [];

    /// <summary>The parts of the passage that say nothing about what is asked.</summary>
    public string[] NoClues = [];
    public string InferencePrompt = "", CorrectAnswer = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";

    /// <summary>The examples: each has clues, what one knows about them, and what follows.</summary>
    public string IntroExample1Clue1 = "", IntroExample1Clue2 = "", IntroExample1Clue3 = "", IntroExample1Knowledge1 = "",
        IntroExample1Knowledge2 = "", IntroExample1Knowledge3 = "", IntroExample1InferenceQuestion = "", IntroExample1InferenceAnswer = "";

    public string IntroExample2Passage = "", IntroExample2Clue1 = "", IntroExample2Clue2 = "", IntroExample2Clue3 = "",
        IntroExample2Knowledge1 = "", IntroExample2Knowledge2 = "", IntroExample2Knowledge3 = "", IntroExample2InferenceQuestion = "",
        IntroExample2InferenceAnswer = "";
}
