namespace NV.DebugTools;

/// <summary>A button that lets the character do something.</summary>
public abstract class CharacterTestOption : Component
{
    internal Label _labelText;

    public string TriggerName = "";

    public abstract void Run();

    protected override void Created() => Get<PressButton>()!.Clicked += (_, _) => Run();
}

public class CharacterTestTrigger : CharacterTestOption
{
    internal Animator? Animator;

    public override void Run() => Animator.Live?.SetTrigger(TriggerName);
}

public class CharacterTestAudio : CharacterTestOption
{
    internal AudioClip[] AssociatedAudio = [];

    public override void Run() => AudioManager.Instance!.PlayAudioOnChannel(AssociatedAudio.GetRandomObject(), AudioChannel.SingleSound);
}
