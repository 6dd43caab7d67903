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

    /// <summary>Words of the taught language that end it: "Find the picture of" – "a cat".</summary>
    public Var<AudioClip?>[] Words = [];

    protected override void Enter()
    {
        var isSpanish = ProductSetting.Instance.DefaultLanguage == Language.Spanish;
        Scenes.Find<SpeechBubble>()?.Show(isSpanish && SpanishText != "" || EnglishText == "" ? SpanishText : EnglishText);
        var (taught, other) = isSpanish ? (Spanish, English) : (English, Spanish);
        if (taught == null && other == null) FinishWithoutAudio();
        else Play(SessionData.Instance.SupportLanguage == (isSpanish ? Language.English : Language.Spanish) ? WithWords(other) : [], WithWords(taught.Live ?? other));
    }

    AudioClip?[] WithWords(AudioClip? instruction) => [instruction, .. Words.Select(static word => word.Value)];
}
