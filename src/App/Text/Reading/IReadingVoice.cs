namespace NV.Managers;

/// <summary>A speech service of the system.</summary>
public interface IReadingVoice
{
    bool IsSpeaking { get; }
    void Say(string text, Language language);

    /// <summary>Plays what has a voice of its own. Without a clip there is silence.</summary>
    void Say(AudioClip? clip);
    void Pause();
    void Resume();
    void Stop();
}
