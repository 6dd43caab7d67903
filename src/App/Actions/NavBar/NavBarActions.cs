/// <summary>What the next button shows.</summary>
public class SetNavBarNextButtonDisplay : OneShotAction
{
    public NavBarManager.NextButtonStyle CenterButtonStyle = NavBarManager.NextButtonStyle.NEXT_ACTIVITY;

    /// <summary>
    /// Without a live bar the call is skipped, and nothing here keeps the style for a bar that
    /// comes later.
    /// </summary>
    protected override void Act() => NavBarManager.Instance.Live?.ChangeCenterButtonSprite(CenterButtonStyle);
}

public class SelectNavBarView : OneShotAction
{
    public NavBarManager.NavBarView View;

    protected override void Act() => NavBarManager.Instance.Live?.ChangeNavBarView(View);
}

/// <summary>Shows or hides the buttons of the navigation bar.</summary>
public class NavBarEnableInterface : OneShotAction
{
    public bool Enable;

    /// <summary>Whether what is around the next button is shown, too, and not hidden.</summary>
    public bool EnableCenterButtonInlay;

    protected override void Act()
    {
        // The two methods ask opposite questions: showing takes whether the inlay is shown, hiding
        // whether it is hidden, hence the negation. With Enable false and EnableCenterButtonInlay
        // true, HideNavBarInterface gets false.
        if (Enable) NavBarManager.Instance.Live?.ShowNavBarInterface(EnableCenterButtonInlay);
        else NavBarManager.Instance.Live?.HideNavBarInterface(!EnableCenterButtonInlay);
    }
}

public class NavBarChangeFrameColor : OneShotAction
{
    public Color frameColor;

    protected override void Act() => NavBarManager.Instance.Live?.ChangeFrameColor(frameColor);
}

public class NavBarEnableLoadingSpinner : OneShotAction
{
    public Var<bool> Enable = true;

    protected override void Act() => NavBarManager.Instance.Live?.ShowLoadingSpinner(Enable.Value);
}

public class NavBarMoveLoadingSpinner : OneShotAction
{
    /// <summary>
    /// Both coordinates are passed on together, so one left at its default sends 0 instead of
    /// leaving that axis alone.
    /// </summary>
    public Var<float> XPosition = 0, YPosition = 0;

    protected override void Act() => NavBarManager.Instance.Live?.MoveLoadingSpinner(XPosition.Value, YPosition.Value);
}

public class NavBarEnableTestingReminder : OneShotAction
{
    public Var<bool> Enable = true;

    protected override void Act()
    {
        // Enable is read only when the action runs, so the same action can show or hide, depending
        // on the variable's value at that moment.
        if (Enable.Value) NavBarManager.Instance.Live?.ShowTestingReminder();
        else NavBarManager.Instance.Live?.HideTestingReminder();
    }
}
