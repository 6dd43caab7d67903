namespace NV.Actions.Audio;

/// <summary>Lets the child hear whether an answer is right.</summary>
public class PlayOutcome : OneShotAction
{
    internal bool _isRight;

    protected override void Act() => AudioManager.PlayOutcome(_isRight);
}
