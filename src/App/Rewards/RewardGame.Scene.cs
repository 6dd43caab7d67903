namespace NV.Baker.Rewards;

static class RewardGame
{
    /// <summary>
    /// In every game the arrow raises "Leave", which leads back to reading. It is calm as long as there is something to play.
    /// </summary>
    public static MachineAction[] MayLeave() =>
    [
        new SetNavBarNextButtonDisplay(), new SetNavBarNextGlow { IsOn = false },
        new SetNavBarNextButtonEnabled { Button = NavButtons.CenterButton, IsEnabled = true },
        new SetNavbarNextButtonEvent { EventToCall = "Leave" }, new SwapStudentState { ToState = StudentState.Reward },
    ];
}
