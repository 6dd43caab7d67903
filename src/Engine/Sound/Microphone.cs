using SDL;
using static SDL.SDL3;

namespace NV.Engine;

/// <summary>
/// Records into a clip that fills from frame to frame, up to now; what is still to come is silence. One recording at a time.
/// </summary>
public static unsafe class Microphone
{
    sealed class State
    {
        public SDL_AudioStream* Stream;
        public PulseRecording? Pulse;
        public AudioClip? Clip;
        public int At;
        public float[] Buffer = new float[4096];

        /// <summary>When a recording without a device began, and when anything was last heard.</summary>
        public double Begun, Heard;
    }

    /// <summary>After how many seconds a microphone that sends nothing has failed.</summary>
    const double Patience = 1;

    static readonly PerRun<State> _state = new(() => new());

    /// <summary>Names of what can record. A headless run has at most its <see cref="RunOptions.Voice"/>.</summary>
    public static string[] Devices
    {
        get
        {
            if (Run.Current.Options is { IsHeadless: true, Voice: var voice }) return voice.Length > 0 ? ["Voice"] : [];
            var asking = Task.Run(PulseServer.FindMicrophones);
            if (!asking.Wait(SoundSystem.Patience)) return [];
            if (asking.Result is { } found) return found;
            if (!SoundSystem.Open(isInFrame: true)) return [];
            using var devices = SDL_GetAudioRecordingDevices();
            var names = new string[devices?.Count ?? 0];
            for (var i = 0; i < names.Length; i++) names[i] = SDL_GetAudioDeviceName(devices![i]) ?? "";
            SoundSystem.Close();
            return names;
        }
    }

    public static bool IsRecording => _state.Value.Clip != null;

    /// <summary>Begins to record one channel, at any rate; a recording under way ends. Null when nothing can record.</summary>
    /// <param name="device">One of <see cref="Devices"/>; null is the system's choice.</param>
    /// <param name="seconds">When the clip is full, the rest is not recorded.</param>
    public static AudioClip? Start(string? device, float seconds, int rate)
    {
        End();
        var state = _state.Value;
        if (Run.Current.Options is { IsHeadless: true, Voice: var voice })
        {
            if (voice.Length == 0) return null;
            (state.At, state.Begun) = (0, Clock.RealNow);
            return state.Clip = new("Microphone", (int)(seconds * rate), 1, rate);
        }
        if (PulseRecording.Start(device, rate) is { } pulse)
        {
            (state.Pulse, state.At) = (pulse, 0);
            return state.Clip = new("Microphone", (int)(seconds * rate), 1, rate);
        }
        if (!SoundSystem.Open(isInFrame: true)) return null;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 1, freq = rate };
        var stream = SDL_OpenAudioDeviceStream(Find(device), &format, null, 0);
        if (stream == null)
        {
            Log.Warning("The microphone cannot be used: " + SDL_GetError());
            SoundSystem.Close();
            return null;
        }
        SDL_ResumeAudioStreamDevice(stream);
        state.Stream = stream;
        state.At = 0;
        return state.Clip = new("Microphone", (int)(seconds * rate), 1, rate);
    }

    public static void End()
    {
        var state = _state.Value;
        if (state.Clip is null) return;
        Listen();
        state.Pulse?.Dispose();
        if (state.Stream != null)
        {
            SDL_DestroyAudioStream(state.Stream);
            SoundSystem.Close();
        }
        (state.Clip, state.Pulse) = (null, null);
        state.Stream = null;
    }

    /// <summary>The last values that it has heard, for a level meter; silence when it hears no more.</summary>
    public static void GetLatest(Span<float> values)
    {
        var state = _state.Value;
        values.Clear();
        if (state.Clip.Live is not { } clip || Clock.RealNow - state.Heard > Patience) return;
        clip.GetSamples(values[..Math.Min(values.Length, state.At)], Math.Max(0, state.At - values.Length));
    }

    /// <summary>Takes over what has been heard since the last frame.</summary>
    internal static void Listen()
    {
        var state = _state.Value;
        if (state.Clip is null) return;
        if (state.Pulse is { } pulse)
        {
            while (pulse.Take() is { } heard) Add(state, heard);
            return;
        }
        if (state.Stream == null)
        {
            Repeat(state, Run.Current.Options.Voice);
            return;
        }
        fixed (float* buffer = state.Buffer)
        {
            int count;
            while ((count = SDL_GetAudioStreamData(state.Stream, (nint)buffer, state.Buffer.Length * sizeof(float)) / sizeof(float)) > 0)
                Add(state, state.Buffer.AsSpan(0, count));
        }
    }

    static void Add(State state, ReadOnlySpan<float> heard)
    {
        if (state.Clip is not { IsDestroyed: false } clip || state.At >= clip.Samples) return;
        clip.SetSamples(heard, state.At);
        state.At += heard.Length;
        state.Heard = Clock.RealNow;
    }

    static void Repeat(State state, float[] voice)
    {
        if (state.Clip is not { IsDestroyed: false } clip) return;
        var now = Math.Min((int)((Clock.RealNow - state.Begun) * clip.Rate), clip.Samples);
        while (state.At < now) Add(state, [voice[state.At % voice.Length]]);
    }

    static SDL_AudioDeviceID Find(string? name)
    {
        using var devices = SDL_GetAudioRecordingDevices();
        for (var i = 0; name != null && i < devices?.Count; i++)
            if (SDL_GetAudioDeviceName(devices[i]) == name) return devices[i];
        return SDL_AUDIO_DEVICE_DEFAULT_RECORDING;
    }
}
