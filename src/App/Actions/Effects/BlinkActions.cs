using NV.Effects;
using NV.Input;

namespace NV.FSMActions.Effects;

/// <summary>Lets a word of a text blink.</summary>
public class BlinkByWords : OneShotAction
{
    public Var<SceneObject?>? SmartText;
    public Var<string> TextToBlink = "";
    public Var<bool> UseSmartTextColors = false;
    public Var<Color> BlinkOnColor = Color.White, BlinkOffColor = Color.White;
    public Var<int> Occurance = 0;

    /// <summary>Whether others that blink in the text go on.</summary>
    public Var<bool> Additive = false;
    public Var<bool> CaseInsensitive = false;

    protected override void Act()
    {
        if (Given(SmartText) is not { } target) return;
        var blink = Additive.Value ? target.Add<BlinkWord>() : target.GetOrAdd<BlinkWord>();
        blink.Setup(TextToBlink, UseSmartTextColors, BlinkOnColor, BlinkOffColor, Occurance, Additive, CaseInsensitive);
        blink.IsOn = true;
    }
}

/// <summary>Lets the links of several texts blink; of a text with several, the last one.</summary>
public class BlinkLinksInArray : OneShotAction
{
    public Var<SceneObject?[]> TextObjects = Array.Empty<SceneObject?>();
    public Var<bool> UseSmartTextColors = false;
    public Var<Color> BlinkOnColor = Color.White, BlinkOffColor = Color.White;
    public Var<bool> MustBeClickable = false, Additive = false;

    protected override void Act()
    {
        foreach (var target in TextObjects.Value)
        {
            if (target.Live?.Get<SmartText>()?.GetLinkedPhrases.LastOrDefault() is not { } phrase) continue;
            var blink = target!.GetOrAdd<BlinkWord>();
            if (MustBeClickable.Value && target.Get<Clickable>() is not { Enabled: true }) continue;
            blink.Setup(phrase, UseSmartTextColors, BlinkOnColor, BlinkOffColor, 0, Additive, false);
            blink.IsOn = true;
        }
    }
}

/// <summary>Lets what a link encloses blink, if no other link has the same id.</summary>
public class BlinkLinkTextInText : OneShotAction
{
    public Var<SceneObject?>? TextObject;
    public Var<bool> UseSmartTextColors = false;
    public Var<string> LinkId = "";
    public Var<Color> BlinkOnColor = Color.White, BlinkOffColor = Color.White;

    protected override void Act()
    {
        if (TextObject?.Value?.Get<SmartText>() is not { } text || LinkId.Value == "") return;
        var links = text.ForcedTextInfo.Links.Where(link => link.Id == LinkId.Value).ToList();
        if (links is [var only])
            text.Object.GetOrAdd<BlinkSubstring>().Setup(only.First, only.Count, UseSmartTextColors, BlinkOnColor, BlinkOffColor);
    }
}

/// <summary>Lets some characters of a text blink.</summary>
public class BlinkASubstring : OneShotAction
{
    public Var<SceneObject?>? SmartText;
    public Var<int> StartPosition = 0, Length = 0;
    public Var<bool> UseSmartTextColors = false;
    public Var<Color> BlinkOnColor = Color.White, BlinkOffColor = Color.White;

    protected override void Act() => Given(SmartText)?.GetOrAdd<BlinkSubstring>()
        .Setup(StartPosition, Length, UseSmartTextColors, BlinkOnColor, BlinkOffColor);
}

/// <summary>Stops all blinking in a text.</summary>
public class StopBlinkingText : OneShotAction
{
    public Var<SceneObject?>? SmartText;

    protected override void Act()
    {
        foreach (var blink in SmartText?.Value?.GetAll<BlinkText>() ?? []) blink.IsOn = false;
    }
}

/// <summary>Stops the blinking of one word, and that of single characters.</summary>
public class StopBlinkingWord : OneShotAction
{
    public Var<SceneObject?>? SmartText;
    public Var<string> Word = "";
    public Var<int> Occurrence = 0;

    protected override void Act()
    {
        if (SmartText?.Value is not { } target) return;
        target.GetAll<BlinkWord>().FirstOrDefault(blink => blink.Word == Word.Value && blink.Occurrence == Occurrence.Value)?.IsOn = false;
        target.Get<BlinkSubstring>()?.IsOn = false;
    }
}

public class StopBlinkingTextArray : OneShotAction
{
    public Var<SceneObject?[]> TextObjects = Array.Empty<SceneObject?>();

    protected override void Act()
    {
        foreach (var target in TextObjects.Value)
        {
            target.Live?.Get<BlinkWord>()?.IsOn = false;
            target.Live?.Get<BlinkSubstring>()?.IsOn = false;
        }
    }
}
