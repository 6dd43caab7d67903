namespace NV.Managers;

/// <summary>
/// Reads aloud what is on the screen, when it is on and the system has a voice for it. Otherwise it is silent and never busy.
/// </summary>
public static class ScreenReader
{
    static readonly PerRun<bool> _isOn = new();
    static readonly PerRun<int> _speechRate = new(() => 50);
    static readonly PerRun<IReadingVoice?> _voice = new();

    public static bool IsOn { get => _isOn.Value; set => _isOn.Value = value; }

    /// <summary>25 to 100.</summary>
    public static int SpeechRate { get => _speechRate.Value; set => _speechRate.Value = value; }
    public static IReadingVoice? Voice { get => _voice.Value; set => _voice.Value = value; }
    public static bool IsSpeaking => Reader is { IsSpeaking: true };

    static IReadingVoice? Reader => IsOn ? Voice : null;

    public static void Say(string text, Language language) => Reader?.Say(text, language);
    public static void Pause() => Reader?.Pause();
    public static void Resume() => Reader?.Resume();
    public static void Stop() => Reader?.Stop();
}
