using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace NV.Engine;

/// <summary>
/// The machine's sound device. A thread of ours keeps a little sound ready in SDL's stream; the device's own thread only
/// copies from there, so that neither decoding nor the garbage collector holds it up. When the device vanishes, SDL goes on
/// with the next one; when there is none, or it stops taking sound, <see cref="IsTaking"/> tells. A device that comes back, perhaps
/// with a sound server that has been started again, is heard soon after.
/// </summary>
sealed unsafe class DeviceOutput : IAudioOutput
{
    /// <summary>Samples per channel: 5 ms.</summary>
    const int Block = AudioMixer.Rate / 200;

    const int BytesPerSample = 2 * sizeof(float);

    /// <summary>
    /// What is kept ready: 60 ms at first, which is more than the device takes at once, and more on a machine that runs dry.
    /// </summary>
    const int LeastAhead = 12 * Block * BytesPerSample, MostAhead = 20 * Block * BytesPerSample;

    /// <summary>Blocks of silence after the last sound, to push it through.</summary>
    const int Trail = 20;

    static readonly TimeSpan _patience = TimeSpan.FromSeconds(0.5), _nap = TimeSpan.FromMilliseconds(8);

    /// <summary>From one attempt to open the device to the next: the more of them were in vain, the longer.</summary>
    static readonly TimeSpan _shortestRest = TimeSpan.FromSeconds(2), _longestRest = TimeSpan.FromMinutes(1);

    readonly AudioMixer _mixer;
    readonly AutoResetEvent _wake = new(false);
    readonly Thread _thread;
    readonly Run _run = Run.Current;
    long _lastTaken = Stopwatch.GetTimestamp();
    volatile bool _isMissing, _isAsleep, _isClosing;

    public DeviceOutput(AudioMixer mixer)
    {
        _mixer = mixer;
        _thread = new(Work) { Name = "Sound", IsBackground = true, Priority = ThreadPriority.Highest };
        _thread.Start();
    }

    public bool IsTaking => !_isMissing && Stopwatch.GetElapsedTime(Volatile.Read(ref _lastTaken)) < _patience;

    public bool IsMissing => _isMissing;

    public void Wake()
    {
        if (!_isAsleep) return;
        Volatile.Write(ref _lastTaken, Stopwatch.GetTimestamp());
        _isAsleep = false;
        _wake.Set();
    }

    public void Dispose()
    {
        _isClosing = true;
        _wake.Set();
        _thread.Join(_patience);
    }

    void Work()
    {
        using var entered = _run.Enter();
        try { Serve(); }
        catch (Exception exception)
        {
            _isMissing = true;
            Log.Exception(exception, this);
        }
    }

    // Connecting to the system's sound server takes a while, so it happens here and not in a frame.
    void Serve()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048"u8); // with 512, a busy machine stutters
        for (var rest = _shortestRest; !_isClosing; rest = rest < _longestRest ? 2 * rest : rest)
        {
            var hadDevice = Play();
            if (_isClosing) return;
            if (hadDevice) rest = _shortestRest;
            if (!_isMissing) Log.Warning(hadDevice ? "The sound device is gone" : "There is no sound: " + SDL_GetError());
            (_isMissing, _isAsleep) = (true, false);
            _wake.WaitOne(rest);
        }
    }

    /// <summary>Until the device is gone; false when there is none.</summary>
    bool Play()
    {
        if (!SoundSystem.Open()) return false;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = AudioMixer.Rate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (stream != null)
        {
            _isMissing = false;
            SDL_ResumeAudioStreamDevice(stream);
            Feed(stream);
            SDL_DestroyAudioStream(stream);
            // SDL crashes if its main thread hears only then that the device had gone
            if (!_isClosing) SDL_RunOnMainThread(&Nothing, 0, true);
        }
        SoundSystem.Close();
        return stream != null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Nothing(nint data) { }

    /// <summary>Returns when nobody hears it any more. SDL itself goes on taking sound when its server is gone.</summary>
    void Feed(SDL_AudioStream* stream)
    {
        var block = stackalloc float[2 * Block];
        var ahead = LeastAhead;
        var looked = Stopwatch.GetTimestamp();
        var wasThere = true;
        for (var silence = 1; !_isClosing;)
        {
            if (Stopwatch.GetElapsedTime(looked) > _patience)
            {
                if (!HasDevice() || IsLost()) return;
                looked = Stopwatch.GetTimestamp();
            }
            var ready = SDL_GetAudioStreamQueued(stream);
            if (ready >= ahead)
            {
                Thread.Sleep(_nap);
                continue;
            }
            if (ready == 0 && silence == 0) ahead = Math.Min(ahead + 2 * Block * BytesPerSample, MostAhead);
            Volatile.Write(ref _lastTaken, Stopwatch.GetTimestamp());
            silence = _mixer.Mix(new(block, 2 * Block)) ? 0 : silence + 1;
            if (!SDL_PutAudioStreamData(stream, (nint)block, Block * BytesPerSample)) return;
            if (silence < Trail) continue;
            _isAsleep = true;
            while (!_wake.WaitOne(_shortestRest))
                if (!HasDevice() || IsLost()) return;
            silence = 1;
        }

        // SDL moves on to the next device a moment after the last one vanished, but not if it never learned which is the system's choice:
        // so it is where it came to PipeWire before the session manager did.
        bool IsLost()
        {
            var was = wasThere;
            wasThere = IsListed(stream);
            return !was && !wasThere;
        }
    }

    static bool IsListed(SDL_AudioStream* stream)
    {
        var name = SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(stream));
        using var devices = SDL_GetAudioPlaybackDevices();
        if (name == null || devices == null) return true;
        for (var i = 0; i < devices.Count; i++)
            if (SDL_GetAudioDeviceName(devices[i]) == name) return true;
        return false;
    }

    static bool HasDevice()
    {
        if (PulseServer.HasEnded) return false;
        using var devices = SDL_GetAudioPlaybackDevices();
        return devices is { Count: > 0 };
    }
}
