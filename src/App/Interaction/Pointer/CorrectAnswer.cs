namespace NV.Input;

/// <summary>Marks an object that can be an answer: a right one while this is on, a distractor while it is off.</summary>
public class CorrectAnswer : Component
{
    /// <summary>The skill, or the number of the choice.</summary>
    public string Id = "";

    /// <summary>Choosing it moves the activity on and is no answer.</summary>
    public bool AdvanceActivity;

    /// <summary>The auto-player clicks it once only.</summary>
    public bool AutomationClickOnce;
}
