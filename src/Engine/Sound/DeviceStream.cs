using SDL;
using static SDL.SDL3;

namespace NV.Engine;

/// <summary>
/// A device of the machine, where no sound server is: SDL's thread takes what is kept ready for it here, so that neither decoding nor the
/// garbage collector holds it up.
/// </summary>
sealed unsafe class DeviceStream : ISpeaker
{
    /// <summary>Bytes that are kept ready: 80 ms, about twice what the device takes at once.</summary>
    const int Ahead = AudioMixer.Rate * 80 / 1000 * 2 * sizeof(float);

    static readonly TimeSpan _nap = TimeSpan.FromMilliseconds(8), _rest = TimeSpan.FromSeconds(4);

    readonly SDL_AudioStream* _stream;
    Task<bool> _isOver = LookAround();

    DeviceStream(SDL_AudioStream* stream) => _stream = stream;

    public static DeviceStream? Open()
    {
        if (!SoundSystem.Open()) return null;
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048"u8); // with 512, a busy machine stutters
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = AudioMixer.Rate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (stream == null)
        {
            SoundSystem.Close();
            return null;
        }
        SDL_ResumeAudioStreamDevice(stream);
        return new(stream);
    }

    public bool Put(ReadOnlySpan<float> sound)
    {
        while (_isOver.IsCompleted || SDL_GetAudioStreamQueued(_stream) >= Ahead)
        {
            if (!_isOver.IsCompleted) Thread.Sleep(_nap);
            else if (_isOver.Result) return false;
            else _isOver = LookAround();
        }
        fixed (float* samples = sound) return SDL_PutAudioStreamData(_stream, (nint)samples, sound.Length * sizeof(float));
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(_stream);
        SoundSystem.Close();
    }

    /// <summary>Whether, a little later, the sound server is back, or no device is left: SDL goes on taking sound all the same.</summary>
    static Task<bool> LookAround() => Task.Delay(_rest).ContinueWith(static _ =>
    {
        using var server = PulseStream.Play();
        using var devices = SDL_GetAudioPlaybackDevices();
        return server != null || devices is not { Count: > 0 };
    }, TaskScheduler.Default);
}
