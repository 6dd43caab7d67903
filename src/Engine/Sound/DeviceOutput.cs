using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace NV.Engine;

/// <summary>
/// What the machine plays sound on: its sound server, or a device of its own where there is none. One thread of ours mixes for whoever of
/// them hears us, and looks for the next one when nobody does. <see cref="IsTaking"/> tells whether any sound is taken just now.
/// </summary>
sealed class DeviceOutput : IAudioOutput
{
    /// <summary>How many samples of each channel are handed over at once: 5 ms.</summary>
    const int Block = AudioMixer.Rate / 200;

    /// <summary>Blocks of silence after the last sound, to push it through: more than any speaker keeps.</summary>
    const int Trail = 30;

    /// <summary>After how many tries one looks for a device, too: once a minute, since its library fills the log without one.</summary>
    const int TriesForDevice = 30;

    static readonly TimeSpan _patience = TimeSpan.FromSeconds(0.5), _rest = TimeSpan.FromSeconds(2);

    readonly AudioMixer _mixer;
    readonly Func<int, ISpeaker?> _find;
    readonly AutoResetEvent _wake = new(false);
    readonly Thread _thread;
    readonly Run _run = Run.Current;
    long _lastTaken = Stopwatch.GetTimestamp(), _lastAsked;
    bool _wasTaking = true;
    volatile bool _isMissing, _isAsleep, _isClosing;

    /// <param name="find">Looks for somebody who hears us, given how often nobody was found.</param>
    public DeviceOutput(AudioMixer mixer, Func<int, ISpeaker?>? find = null)
    {
        (_mixer, _find) = (mixer, find ?? Find);
        _thread = new(Work) { Name = "Sound", IsBackground = true, Priority = ThreadPriority.Highest };
        _thread.Start();
    }

    /// <summary>Whether it takes sound. Asked once a frame: whoever asks much later stood still, perhaps with the speaker.</summary>
    public bool IsTaking
    {
        get
        {
            var now = Stopwatch.GetTimestamp();
            if (_wasTaking && Stopwatch.GetElapsedTime(_lastAsked, now) >= _patience) Volatile.Write(ref _lastTaken, now);
            _lastAsked = now;
            return _wasTaking = !_isMissing && Stopwatch.GetElapsedTime(Volatile.Read(ref _lastTaken), now) < _patience;
        }
    }

    public bool IsMissing => _isMissing;

    public void Wake()
    {
        if (!_isAsleep) return;
        Volatile.Write(ref _lastTaken, Stopwatch.GetTimestamp());
        _isAsleep = false;
        _wake.Set();
    }

    /// <summary>Doesn't wait long: a server that hangs may hold up the thread, which then ends with the program.</summary>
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

    static ISpeaker? Find(int tries) => PulseStream.Play() ?? (tries % TriesForDevice == 1 ? (ISpeaker?)DeviceStream.Open() : null);

    void Serve()
    {
        // A server that has just ended may start again, and wants the device for itself: only the next try, number 1, looks for that.
        for (var tries = 1; !_isClosing; tries++)
        {
            using var speaker = _find(tries);
            if (speaker != null)
            {
                _isMissing = false;
                Feed(speaker);
                tries = speaker is PulseStream ? -1 : 0;
                continue;
            }
            if (!_isMissing) Log.Warning(tries == 0 ? "The sound server is gone" : "There is no sound: " + SDL_GetError());
            (_isMissing, _isAsleep) = (true, false);
            _wake.WaitOne(_rest);
        }
    }

    /// <summary>Returns when it hears us no more.</summary>
    void Feed(ISpeaker speaker)
    {
        Span<float> block = stackalloc float[2 * Block];
        for (var silence = 1; !_isClosing;)
        {
            Volatile.Write(ref _lastTaken, Stopwatch.GetTimestamp());
            silence = _mixer.Mix(block) ? 0 : silence + 1;
            if (!speaker.Put(block)) return;
            if (silence < Trail) continue;
            _isAsleep = true;
            _wake.WaitOne();
            silence = 1;
        }
    }
}
