using NV.Input;

namespace NV.Actions.NavBar;

/// <summary>Does something with a button of the navigation bar; nothing while there is no such button.</summary>
public abstract class NavBarButtonAction : OneShotAction
{
    public NavButtons Button;

    protected abstract void Act(Clickable button);

    protected override void Act()
    {
        if (Button.Find() is { } button) Act(button);
    }
}
