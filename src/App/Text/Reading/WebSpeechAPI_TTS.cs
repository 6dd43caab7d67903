namespace NV.Common;

/// <summary>Stands in for a voice where a browser has to speak, which this application never runs in: it says nothing.</summary>
public class WebSpeechAPI_TTS
{
    public enum InitializationStatus { NotInitialized, InProgress, Initialized }

    public virtual void Initialize() { }
    public virtual InitializationStatus GetInitializationStatus() => InitializationStatus.Initialized;
    public virtual void SpeakText(string textToSay, string voice, int speakRateInPercentage) { }
    public virtual void SpeakText(string textToSay, int speakRateInPercentage) { }
    public virtual void StopSpeaking() { }
    public virtual bool IsCurrentlySpeaking() => false;
    public virtual void ChangeVoice(string voice) { }
    public virtual void ChangeRate(int speakRate) => throw new NotImplementedException();

    public static float GetRateSpeed(int speakRateInPercentage) => 2 * speakRateInPercentage / 100f;
}
