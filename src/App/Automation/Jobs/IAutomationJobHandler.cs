namespace NV.Automation.Handlers;

/// <summary>Does a job of one type.</summary>
public interface IAutomationJobHandler
{
    /// <summary>Reads the instructions, and answers the handler to use; none if they can't be followed.</summary>
    IAutomationJobHandler? SetInstructions(string instructions);

    /// <summary>Whether the job, and not the sequencer, chooses what comes next.</summary>
    bool ShouldHandleSequence();

    /// <summary>How much of the job is done, from 0 to 1.</summary>
    double GetJobProgress();

    /// <summary>Makes the next activity the current one.</summary>
    void QueueNextActivity();
    void BeginAutomation();

    /// <summary>Whether another session follows the one that has ended.</summary>
    bool ShouldRepeat();

    /// <summary>Whether the next answer is to be right: ask once for each.</summary>
    bool IsNextAnswerCorrect();

    /// <summary>Tells that a session has ended.</summary>
    void MarkSessionComplete();
}
