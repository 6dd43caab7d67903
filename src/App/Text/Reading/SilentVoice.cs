namespace NV.Managers;

/// <summary>Takes as long as a voice would.</summary>
sealed class SilentVoice : IReadingVoice
{
    const double SecondsPerLetter = 0.065;

    double _until;
    double? _left;

    public bool IsSpeaking => _left > 0 || Clock.RealNow < _until;

    public void Say(string text, Language language) => Speak(text.Length * SecondsPerLetter);
    public void Say(AudioClip? clip) => Speak(clip?.Length ?? 0);

    public void Pause() => _left ??= Math.Max(0, _until - Clock.RealNow);

    public void Resume()
    {
        if (_left is { } left) (_until, _left) = (Clock.RealNow + left, null);
    }

    public void Stop() => (_until, _left) = (0, null);

    void Speak(double seconds) => (_until, _left) = (Clock.RealNow + seconds, null);
}
