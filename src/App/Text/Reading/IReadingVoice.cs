namespace NV.Managers;

/// <summary>A speech service of the system.</summary>
public interface IReadingVoice
{
    bool IsSpeaking { get; }
    void Say(string text, Language language);
    void Pause();
    void Resume();
    void Stop();
}
