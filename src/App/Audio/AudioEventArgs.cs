namespace NV.Managers;

/// <summary>Tells that somebody asked for a sound.</summary>
public class AudioEventArgs : EventArgs
{
    /// <summary>The clips as they were given, missing ones included.</summary>
    public AudioClip?[] AudioToPlay { get; init; } = [];
    public AudioChannel AudioChannel { get; init; }
    public AudioClip[]? TranslationAudio { get; init; }
}

/// <summary>Tells that a clip began to sound.</summary>
public class ClipPlayedEventArgs : EventArgs
{
    public required AudioClip ClipToPlay { get; init; }
    public AudioChannel AudioChannel { get; init; }
}
