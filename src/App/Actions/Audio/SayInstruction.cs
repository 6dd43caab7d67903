using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Actions.Audio;

/// <summary>
/// Says a text that exists in English and Spanish, and shows it in the scene's speech bubble. The product decides which of them it
/// teaches, and the other one helps students whose own language it is.
/// </summary>
public class SayInstruction : LanguageAudioAction
{
    public AudioClip? English, Spanish;
    public string EnglishText = "", SpanishText = "";

    protected override void Enter()
    {
        var isSpanish = ProductSetting.Instance.DefaultLanguage == Language.Spanish;
        Scenes.Find<SpeechBubble>()?.Show(isSpanish && SpanishText != "" || EnglishText == "" ? SpanishText : EnglishText);
        var (taught, other) = isSpanish ? (Spanish, English) : (English, Spanish);
        if (taught == null && other == null) FinishWithoutAudio();
        else Play([SessionData.Instance.SupportLanguage == (isSpanish ? Language.English : Language.Spanish) ? other : null], [taught.Live ?? other]);
    }
}
