using NV.Input;

namespace NV.Actions.Input;

/// <summary>Waits until one thing is touched.</summary>
public class WaitForInput : PointerWait
{
    public Var<Clickable?>? ClickableObject;
    public Var<bool> DoNotAutomate = false;

    protected override bool IsAutomated => base.IsAutomated && !DoNotAutomate.Value;

    protected override bool Listen()
    {
        if (ClickableObject?.Value is { } clickable) Await(clickable);
        else Log.Warning($"{Machine!.Describe()} waits for a click on nothing.");
        return Clickables.Count > 0;
    }
}
