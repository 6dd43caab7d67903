using NV.Input;

namespace NV.Activities;

/// <summary>Answers that are handed in together. The check in the bar can be tapped as soon as enough of them are chosen.</summary>
public abstract class Sheet : Component, IAnsweredInParts
{
    /// <summary>Whether it watches what is chosen.</summary>
    public bool TrackSelected;

    /// <summary>Says the first question, if there is such a clip.</summary>
    public AudioClip? Clip { get; protected set; }

    /// <summary>Says what else there is to be read for an answer.</summary>
    public AudioClip?[] Texts { get; protected set; } = [];

    /// <summary>Whether there is something to answer.</summary>
    public abstract bool IsAskable { get; }

    /// <summary>The number that reports have for the answer to the first question.</summary>
    public abstract int Response { get; }

    public abstract int NumberSelected { get; }
    public abstract bool IsAnswered { get; }
    public virtual bool IsChoosing => false;

    /// <summary>Whether it can be handed in. The check glows once it is answered.</summary>
    protected virtual bool IsReady => IsAnswered;

    /// <summary>Loads what says the questions.</summary>
    public abstract IEnumerator<Wait> Prepare();

    /// <summary>Opens a record for each question: what is right, and what else can be chosen.</summary>
    public abstract void Enter(int number);

    /// <summary>Lets the student answer, and the auto-player.</summary>
    public virtual void Open() => TrackSelected = true;

    /// <summary>Records what is chosen, each question by itself. True when all is right.</summary>
    public abstract bool Judge(int number);

    public abstract void RevealRest();

    /// <summary>Shows what would have been right. What the sheet has earned goes from there to the bar.</summary>
    public abstract IEnumerator<Wait> ShowRight();

    protected override void Update()
    {
        if (GlobalEventManager.Instance is { Departure.HasLeft: true }) TrackSelected = false; // the check is for the next scene
        if (!TrackSelected || NavBarManager.Instance is not { _nextButton: var next } bar) return;
        if (next.IsOn != IsReady)
        {
            next.Enabled = !next.IsOn;
            if (next.IsOn) next.Offer();
        }
        bar.NextGlows = IsAnswered;
        next.Pulse(next.IsOn && IsAnswered);
    }
}
