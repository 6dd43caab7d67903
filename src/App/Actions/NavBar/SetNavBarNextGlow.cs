namespace NV.Actions.NavBar;

/// <summary>Whether a light behind the next button says that it matters most.</summary>
public class SetNavBarNextGlow : OneShotAction
{
    public bool IsOn = true;

    protected override void Act() => NavBarManager.Instance.Live?.NextGlows = IsOn;
}
