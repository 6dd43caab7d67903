namespace NV.Actions.Audio;

/// <summary>Plays something and, if wanted, waits for its end. However that comes about, the action goes on.</summary>
public abstract class SoundAction : MachineAction
{
    public Var<bool> WaitForCompletion = true;

    /// <summary>Missing audio is no mistake.</summary>
    public Var<bool> Optional = false;

    Yieldable? _sound;

    protected string Place => $"{Machine!.Name} ({Machine.ActiveStateName})";

    protected void FinishAfter(Yieldable sound, bool waits)
    {
        _sound = sound;
        if (!waits || sound.IsComplete()) Finish();
    }

    protected void FinishWithoutAudio()
    {
        if (!Optional.Value) Log.Warning("Could not find audio in " + Place);
        Finish();
    }

    protected override void Update()
    {
        if (_sound!.IsComplete()) Finish();
    }
}
