using NV.Effects;
using NV.Input;
using NVEAutomation;

namespace NV.Common;

/// <summary>The buttons of the navigation bar and its modules.</summary>
public enum NavButtons { CenterButton, Pause, ReplayInstruction, TranslateInstruction, ReplayActivity, ShopButton, RecordAndStop,
    ReplayRecording, KeyboardButton }

static class NavBarButtons
{
    /// <summary>The button itself; none where there is no bar, or no such module.</summary>
    public static Clickable? Find(this NavButtons button)
    {
        if (NavBarManager.Instance is not { } bar) return null;
        return button switch
        {
            NavButtons.CenterButton => bar._nextButton,
            NavButtons.Pause => bar._pauseButton,
            NavButtons.ReplayInstruction => bar._timeoutButton,
            NavButtons.TranslateInstruction => bar._translateInstructionButton,
            NavButtons.ReplayActivity => bar._replayActivityButton,
            NavButtons.ShopButton => bar._rewardsShopButton,
            NavButtons.RecordAndStop => bar.RecordModuleManager._recordButton.Live,
            NavButtons.ReplayRecording => bar.RecordModuleManager._replayRecordingButton.Live,
            NavButtons.KeyboardButton => bar.KeyboardManager.KeyboardButton,
            _ => null,
        };
    }

    /// <summary>Lets it breathe, so that the student sees what to do next.</summary>
    public static void Pulse(this Clickable button, bool pulses)
    {
        if (!button.IsKept) button.Object.GetOrAdd<PulseScale>().IsOn = pulses;
    }

    public static void Offer(this Clickable button) => AutomationManager.Instance.Live?.Track(button);
    public static void Withdraw(this Clickable button) => AutomationManager.Instance.Live?.Remove(button);
}
