using NV.Network.Cloud.Session;
using NV.Settings;

/// <summary>Lets the student ask for a translation from the start, as long as the activity is new to them.</summary>
public class ResetTranslateInstructionButton : OneShotAction
{
    /// <summary>Whether the student has played the activity so often that instructions are no longer translated by themselves.</summary>
    internal static bool HasFaded => SessionData.Instance.TimesThrough > ProductSetting.Instance.TranslationFadeTimesThrough;

    protected override void Act()
    {
        if (!SessionData.Instance.ProductLanguageIsSupportLanguage && !HasFaded) NavButtons.TranslateInstruction.Find()?.Enabled = true;
    }
}

/// <summary>Shows the translate button to a student who knows the activity.</summary>
public class NavBarForceTurnOnTranslateAudio : OneShotAction
{
    protected override void Act()
    {
        if (!SessionData.Instance.ProductLanguageIsSupportLanguage && ResetTranslateInstructionButton.HasFaded)
            NavButtons.TranslateInstruction.Find()?.Object.IsActive = true;
    }
}
