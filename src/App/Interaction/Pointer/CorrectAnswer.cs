namespace NV.Input;

/// <summary>Marks an object that can be an answer: a right one while this is on, a distractor while it is off.</summary>
public class CorrectAnswer : Component
{
    /// <summary>The skill, or the number of the choice.</summary>
    public string Id = "";

    /// <summary>Whether choosing it moves the activity on and is no answer.</summary>
    public bool AdvanceActivity;

    /// <summary>Whether the auto-player clicks it once only.</summary>
    public bool AutomationClickOnce;

    /// <summary>Whether an object is a right answer; one without a mark is wrong.</summary>
    public static bool IsRight(SceneObject? answer) => answer.Live?.Get<CorrectAnswer>() is { IsOn: true };

    /// <summary>Marks an object as right or wrong. Without an id it keeps its own.</summary>
    public static CorrectAnswer? Mark(SceneObject? answer, bool isRight, string? id = null)
    {
        if (answer == null) return null;
        var marker = answer.GetOrAdd<CorrectAnswer>();
        marker.IsOn = isRight;
        if (!string.IsNullOrEmpty(id)) marker.Id = id;
        return marker;
    }
}
