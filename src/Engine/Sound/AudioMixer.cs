namespace NV.Engine;

/// <summary>
/// Mixes all sounds of a run. The rest of the program sees positions and ends only as they were at the start of the frame. Without a sound
/// device, everything goes on in step with the frames, but isn't heard.
/// </summary>
public sealed class AudioMixer
{
    public const int Rate = 48000;

    static readonly PerRun<AudioMixer> _mixer = new(() => new());

    readonly Lock _mixing = new();
    readonly List<Voice> _voices = [];
    IAudioOutput? _output;
    float[] _scratch = new float[4096];
    float _volume = 1, _heardVolume = 1;
    volatile bool _isPaused;

    AudioMixer() { }

    /// <summary>The volume of everything, from 0 to 1.</summary>
    public static float Volume { get => _mixer.Value._volume; set => _mixer.Value._volume = Math.Clamp(value, 0, 1); }

    /// <summary>Pauses everything. Sources still count as playing.</summary>
    public static bool IsPaused { get => _mixer.Value._isPaused; set => _mixer.Value._isPaused = value; }

    /// <summary>Whether there is a device for sound; true until it turns out that the machine has none.</summary>
    public static bool HasDevice => _mixer.Value._output is not { IsMissing: true };

    internal static AudioMixer Current => _mixer.Value;

    /// <summary>Opens the output when something first sounds; none for a run that nobody hears.</summary>
    internal Func<AudioMixer, IAudioOutput>? Connect { get; set; } = Run.Current.Options.IsHeadless ? null : static mixer =>
        new DeviceOutput(mixer);

    internal static void BeginFrame(double realSeconds)
    {
        Microphone.Listen();
        _mixer.Value.Begin(realSeconds);
    }

    internal static void Close()
    {
        Microphone.End();
        _mixer.Value._output?.Dispose();
    }

    internal void Add(Voice voice)
    {
        lock (_mixing) _voices.Add(voice);
        _output ??= Connect?.Invoke(this);
        _output?.Wake();
    }

    internal void Begin(double realSeconds)
    {
        if (_voices.Count == 0) return;
        if (!_isPaused && _voices.Exists(static voice => !voice.IsQuiet)) _output?.Wake();
        var isHeard = _output is { IsTaking: true };
        lock (_mixing)
        {
            for (var i = _voices.Count - 1; i >= 0; i--)
            {
                if (!isHeard && !_isPaused) _voices[i].Skip(realSeconds);
                if (!_voices[i].Take(isHeard)) _voices.RemoveAt(i);
            }
        }
    }

    /// <summary>
    /// Fills the span with what sounds next, as interleaved stereo; called by the output, on its thread. False when that was
    /// mere silence.
    /// </summary>
    internal bool Mix(Span<float> output)
    {
        output.Clear();
        var gain = _heardVolume;
        _heardVolume = _isPaused ? 0 : _volume;
        if (_isPaused && gain == 0) return false;
        var isSounding = false;
        lock (_mixing)
        {
            foreach (var voice in _voices)
            {
                isSounding |= !voice.IsQuiet;
                voice.Mix(output, Rate, ref _scratch);
            }
        }
        var change = (_heardVolume - gain) / output.Length;
        for (var i = 0; i < output.Length; i++) output[i] = Soften(output[i] * (gain += change));
        return isSounding;
    }

    /// <summary>Presses many loud sounds at once together, so that they aren't cut off.</summary>
    static float Soften(float value)
    {
        const float free = 0.75f;
        var over = Math.Abs(value) - free;
        return over <= 0 ? value : MathF.CopySign(free + (1 - free) * MathF.Tanh(over / (1 - free)), value);
    }
}
