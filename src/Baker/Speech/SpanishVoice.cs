using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Text;

namespace NV.Baker;

/// <summary>
/// Speaks Latin American Spanish through the library of espeak-ng, whose events tell when a word begins. The library holds one voice
/// for the whole process and is called from one thread only. What it has said changes how the next text sounds, so each one is said by a
/// library that has just been loaded.
/// </summary>
sealed class SpanishVoice : IVoice
{
    const string Voice = "es-419+f2";
    const int Rate = 22050, WordsAMinute = 140;

    /// <summary>The library's sound goes to a callback, which has ended when the call returns.</summary>
    const int Synchronous = 2;
    const int WithPhonemeEvents = 1, StayOnFailure = 0x8000, Utf8 = 1, Phonemes = 0x100, SpeedParameter = 1;
    const int WordEvent = 1, PhonemeEvent = 7, EventSize = 40;

    /// <summary>
    /// Sounds as the library spells them, and words a minute, so that they last long enough but no vowel after them drags on.
    /// </summary>
    static readonly Dictionary<string, (string Phonemes, int Speed)> _sounds = new()
    {
        ["a"] = ("a", 120), ["e"] = ("e", 120), ["i"] = ("i", 120), ["o"] = ("o", 120), ["u"] = ("u", 120),
        ["m"] = ("mmmm", 80), ["n"] = ("nnnnnnnnnnnnnn", 80), ["ñ"] = ("n^n^n^n^n^n^", 80), ["l"] = ("llllllll", 80),
        ["s"] = ("s:", 80), ["f"] = ("f:", 80), ["j"] = ("xx", 80), ["rr"] = ("R2R2R2R2", 80), ["r"] = ("R2R2", 80),
        ["ch"] = ("tS", 80), ["y"] = ("J^@", 170), ["ll"] = ("J^@", 170),
        ["b"] = ("b@", 170), ["v"] = ("b@", 170), ["d"] = ("d@", 170), ["g"] = ("g@", 170), ["k"] = ("k@", 170), ["p"] = ("p@", 170),
        ["t"] = ("t@", 170),
    };

    static readonly Lazy<BlockingCollection<Task<Utterance>>> _work = new(StartThread);

    // What the callback gathers; only the library's thread touches it.
    static readonly Callback _receive = Receive;
    static readonly List<short> _samples = [];
    static readonly List<(int Character, float Time)> _words = [];
    static readonly List<float> _pauses = [];

    delegate int Callback(nint samples, int count, nint events);

    public string Version => $"{Voice} {WordsAMinute} 1";

    public Utterance Say(SpokenForm form)
    {
        var (text, origins) = form.For(ToPlain);
        var said = Speak(text, WordsAMinute, Utf8);
        return said with { Pieces = [.. said.Pieces.Select(piece => piece with { First = origins[piece.First] })] };
    }

    public Utterance? SaySound(string sound) =>
        _sounds.TryGetValue(sound, out var spoken) ? Speak($"[[{spoken.Phonemes}]]", spoken.Speed, Utf8 | Phonemes) : null;

    // Control characters would change the voice.
    static char ToPlain(char letter) => char.IsLetterOrDigit(letter) || ".,;:!?¿¡'’-$%&«»\"()…—".Contains(letter) ? letter : ' ';

    static Utterance Speak(string text, int speed, int flags)
    {
        if (!text.Any(char.IsLetterOrDigit)) return new([], Rate, []);
        var task = new Task<Utterance>(() => Synthesise(text, speed, flags));
        _work.Value.Add(task);
        return task.GetAwaiter().GetResult();
    }

    static BlockingCollection<Task<Utterance>> StartThread()
    {
        var work = new BlockingCollection<Task<Utterance>>();
        new Thread(() =>
        {
            foreach (var task in work.GetConsumingEnumerable()) task.RunSynchronously();
        }) { IsBackground = true, Name = "Spanish voice" }.Start();
        return work;
    }

    static Utterance Synthesise(string text, int speed, int flags)
    {
        if (!NativeLibrary.TryLoad("libespeak-ng.so.1", out var library))
            throw new InvalidOperationException("Spanish speech needs espeak-ng: ./needs installs it.");
        srand(1); // the breath in the voice is random noise
        if (Function<espeak_Initialize>()(Synchronous, 0, null, WithPhonemeEvents | StayOnFailure) != Rate
            || Function<espeak_SetVoiceByName>()(Voice) != 0)
            throw new InvalidOperationException($"espeak-ng has no voice {Voice}: ./needs installs it.");
        Function<espeak_SetSynthCallback>()(_receive);
        _samples.Clear();
        _words.Clear();
        _pauses.Clear();
        Function<espeak_SetParameter>()(SpeedParameter, speed, 0);
        var bytes = Encoding.UTF8.GetBytes(text + '\0');
        if (Function<espeak_Synth>()(bytes, bytes.Length, 0, 1, 0, flags, 0, 0) != 0)
            throw new InvalidOperationException($"espeak-ng failed to say: {text}");
        Function<espeak_Terminate>()(); // or a thread of the library would stay
        NativeLibrary.Free(library);

        var end = _samples.Count / (float)Rate;
        var pieces = new List<SpokenPiece>();
        for (var i = 0; i < _words.Count; i++)
        {
            var (character, start) = _words[i];
            var next = i + 1 < _words.Count ? _words[i + 1].Time : end;
            var pause = _pauses.Find(time => time > start);
            pieces.Add(new(character, 1, start, pause > 0 ? Math.Min(next, pause) : next));
        }
        return new([.. _samples.Select(sample => sample / 32768f)], Rate, pieces);

        T Function<T>() => Marshal.GetDelegateForFunctionPointer<T>(NativeLibrary.GetExport(library, typeof(T).Name));
    }

    static int Receive(nint samples, int count, nint events)
    {
        for (var i = 0; i < count; i++) _samples.Add(Marshal.ReadInt16(samples, i * sizeof(short)));
        for (; Marshal.ReadInt32(events) is not 0 and var kind; events += EventSize)
        {
            var time = Marshal.ReadInt32(events, 16) / 1000f;
            if (kind == WordEvent) _words.Add((Marshal.ReadInt32(events, 8) - 1, time));
            else if (kind == PhonemeEvent && Marshal.ReadByte(events, 32) == '_') _pauses.Add(time);
        }
        return 0;
    }

    // The library's functions have these names, too.
    delegate int espeak_Initialize(int output, int bufferLength, string? path, int options);
    delegate int espeak_SetVoiceByName(string name);
    delegate int espeak_SetParameter(int parameter, int value, int isRelative);
    delegate void espeak_SetSynthCallback(Callback callback);
    delegate int espeak_Synth(byte[] text, nint size, uint position, int positionType, uint endPosition, int flags, nint identifier,
        nint userData);
    delegate int espeak_Terminate();

    [DllImport("libc")]
    static extern void srand(uint seed);
}
