namespace NV.FSMActions.Accessibility;

/// <summary>Lets the screen reader say a text.</summary>
public class SayText : MachineAction
{
    public Var<string> TextToSay = "";

    /// <summary>Whether an empty text is no mistake.</summary>
    public Var<bool> Optional = true;

    /// <summary>Has no effect.</summary>
    public Var<bool> Skippable = false;
    public Var<bool> Wait = false;

    /// <summary>Whether it is also said while the reader is paused.</summary>
    public Var<bool> SayOnPaused = false;

    protected override void Enter()
    {
        if (!ScreenReader.IsActive && !SayOnPaused.Value) Log.Info("Accessibility manager isn't enabled");
        else if (TextToSay.Value != "") ScreenReader.Say(TextToSay.Value, ScreenReader.ContentLanguage);
        else if (!Optional.Value) Log.Warning("Failed to say text, text is empty");
        if (!Wait.Value || !ScreenReader.IsSpeaking) Finish();
    }

    protected override void Update()
    {
        if (!ScreenReader.IsSpeaking) Finish();
    }
}

public class StopScreenReaderAudio : OneShotAction
{
    protected override void Act() => ScreenReader.Stop();
}

/// <summary>Lets the reader keep quiet, or speak again of what has the focus.</summary>
public class PauseAccessibilty : OneShotAction
{
    public Var<bool> pauseAccessiblity = false, readFocusItem = false;

    protected override void Act()
    {
        ScreenReader.IsPaused = pauseAccessiblity.Value;
        if (readFocusItem.Value) ScreenReader.Select(Focus.Current, again: true);
    }
}

/// <summary>Whether the reader is on, also if it is paused.</summary>
public class IsAccessibilityEnabled : MachineAction
{
    [Output] public Var<bool>? enabled;
    public string yes = "", no = "";

    protected override void Enter()
    {
        enabled?.Value = ScreenReader.IsOn;
        Send(ScreenReader.IsOn ? yes : no);
        Finish();
    }
}

/// <summary>Says more than is written.</summary>
public class GiveAccessibleContext : OneShotAction
{
    public Var<string> ContextToSay = "";
    public Var<bool> OverrideVoice = false;
    public Var<ScreenReaderLanguages> OverrideLanguage = ScreenReaderLanguages.English;

    protected override void Act() => Say(ContextToSay, OverrideVoice ? OverrideLanguage : ScreenReaderLanguages.English);

    internal static void Say(string text, ScreenReaderLanguages language)
    {
        if (ScreenReader.IsOn) AudioManager.Instance?.PlayAudioOnChannel(text, language.ToLanguage(), AudioChannel.MultiSound, null);
    }
}

/// <summary>Says what an element says, without moving the focus.</summary>
public class SayElementText : ElementAction
{
    public Var<SceneObject?>? clickedElement;

    protected override SceneObject? Target => clickedElement?.Value;

    protected override void Act(ScreenReaderElement element)
    {
        ScreenReader.Stop();
        GiveAccessibleContext.Say(element.TextToRead, element.OverridesVoice ? element.Language : ScreenReaderLanguages.English);
    }
}

/// <summary>Says something each time the focus comes to an element.</summary>
public class OnHoverSay : ElementAction
{
    public Var<string> ContextToSay = "";
    public Var<SceneObject?>? clickedElement;
    public Var<bool> OverrideVoice = false;
    public Var<ScreenReaderLanguages> OverrideLanguage = ScreenReaderLanguages.English;

    protected override SceneObject? Target => clickedElement?.Value;

    protected override void Act(ScreenReaderElement element) => element.StoredCallback = OnHighlighted;

    void OnHighlighted(object? sender, HighlightArgs args)
    {
        ScreenReader.Stop();
        if (args.IsHighlighted) GiveAccessibleContext.Say(ContextToSay, OverrideVoice ? OverrideLanguage : ScreenReaderLanguages.English);
    }
}

public class RemoveOnHoverSay : ElementAction
{
    public Var<SceneObject?>? clickedElement;

    protected override SceneObject? Target => clickedElement?.Value;

    protected override void Act(ScreenReaderElement element) => element.StoredCallback = null;
}
