namespace NV.DebugTools;

/// <summary>A button that lets the character do something.</summary>
public abstract class CharacterTestOption : Component
{
    internal Label _labelText;

    public string TriggerName = "";

    public abstract void Run();

    protected override void Created() => Get<PressButton>()!.Clicked += (_, _) => Run();
}
