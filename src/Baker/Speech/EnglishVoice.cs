using System.Collections.Concurrent;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace NV.Baker;

/// <summary>
/// Speaks with festival's voice cmu_us_slt_arctic_hts. Each thread that speaks at the same time gets a process of its own, which
/// stays for the next text; starting one takes a second.
/// </summary>
sealed partial class EnglishVoice : IVoice, IDisposable
{
    const int Rate = 32000;

    /// <summary>A little slower than the voice is by itself, for children who learn to read.</summary>
    const double Speed = 0.85;

    readonly ConcurrentBag<Festival> _idle = [];
    readonly SemaphoreSlim _cores = new(System.Environment.ProcessorCount);

    public string Version => "slt 2";

    /// <summary>
    /// Sounds by the names that teachers give them: what the voice says, and how fast, so that they last long enough to be heard.
    /// </summary>
    static readonly Dictionary<string, (string Phones, double Speed)> _sounds = new()
    {
        // Sounds that can be held.
        ["m"] = ("m", 0.1), ["n"] = ("n", 0.1), ["ng"] = ("ng", 0.1), ["l"] = ("l", 0.45), ["r"] = ("r", 0.45),
        ["f"] = ("f", 0.35), ["s"] = ("s", 0.4), ["sh"] = ("sh", 0.4), ["th"] = ("th", 0.4),
        ["v"] = ("v", 0.45), ["z"] = ("z", 0.35), ["zh"] = ("zh", 0.45), ["h"] = ("hh", 0.6),
        // Sounds that need a short vowel to be heard at all.
        ["b"] = ("b ax", 0.8), ["d"] = ("d ax", 0.8), ["g"] = ("g ax", 0.8), ["p"] = ("p ax", 0.8), ["t"] = ("t ax", 0.8),
        ["k"] = ("k ax", 0.8), ["j"] = ("jh ax", 0.8), ["w"] = ("w ax", 0.7), ["y"] = ("y ax", 0.7), ["ch"] = ("ch", 0.6),
        ["qu"] = ("k w ax", 0.8), ["x"] = ("k s", 0.6), ["wh"] = ("w ax", 0.7),
        // Vowels.
        ["short a"] = ("ae", 0.45), ["short e"] = ("eh", 0.35), ["short i"] = ("ih", 0.45), ["short o"] = ("aa", 0.6),
        ["short u"] = ("ah", 0.45),
        ["long a"] = ("ey", 0.7), ["long e"] = ("iy", 0.45), ["long i"] = ("ay", 0.7), ["long o"] = ("ow", 0.6), ["long u"] = ("y uw", 0.6),
        ["oo"] = ("uw", 0.6), ["ou"] = ("aw", 0.7), ["oi"] = ("oy", 0.7), ["aw"] = ("ao", 0.5),
        ["ar"] = ("aa r", 0.6), ["or"] = ("ao r", 0.6), ["er"] = ("er", 0.5), ["air"] = ("eh r", 0.6), ["ear"] = ("ih r", 0.6),
    };

    /// <summary>The synthesiser knows plain letters only; what isn't here or is no letter, digit or mark of its own is a gap.</summary>
    static readonly Dictionary<char, char> _plain = new()
    {
        ['’'] = '\'', ['‘'] = '\'', ['—'] = ',', ['–'] = ',', ['…'] = ',', ['('] = ',', [')'] = ',', ['_'] = ',',
    };

    public Utterance Say(SpokenForm form)
    {
        // Sounds are those of made-up words.
        var sounds = new List<string>();
        var (plain, origins) = form.For(ToPlain, (phones, _) =>
        {
            sounds.Add(phones);
            return MadeUp(sounds.Count);
        });
        if (!plain.Any(char.IsAsciiLetterOrDigit)) return new([], Rate, []);
        var (samples, tokens) = Speak(string.Concat(sounds.Select((phones, i) => Define(MadeUp(i + 1), phones)))
            + $"(nv_say \"{plain}\" {Format(Speed)} ");

        // Tokens come in order and spelled as in the text.
        var pieces = new List<SpokenPiece>();
        var at = 0;
        foreach (var (token, start, end) in tokens)
        {
            var first = plain.IndexOf(token, at, StringComparison.Ordinal);
            if (first < 0) continue;
            at = first + token.Length;
            pieces.Add(new(origins[first], origins[at - 1] - origins[first] + 1, start, end));
        }
        return new(samples, Rate, pieces);
    }

    public Utterance? SaySound(string sound)
    {
        if (!_sounds.TryGetValue(sound, out var spoken)) return null;
        var (samples, tokens) = Speak($"{Define(MadeUp(0), spoken.Phones)}(nv_say \"{MadeUp(0)}\" {Format(spoken.Speed)} ");
        return new(samples, Rate, [.. tokens.Select(token => new SpokenPiece(0, 1, token.Start, token.End))]);
    }

    public void Dispose()
    {
        foreach (var festival in _idle) festival.Dispose();
    }

    static string MadeUp(int number) => "qqsound" + (char)('a' + number % 26);

    static string Define(string word, string phones) => $"(nv_define \"{word}\" '({string.Concat(phones.Where(letter => !char.IsAsciiDigit(letter)))}))";

    (float[] Samples, List<(string Text, float Start, float End)> Tokens) Speak(string command)
    {
        _cores.Wait();
        Festival? festival = null;
        var file = Path.GetTempFileName();
        try
        {
            if (!_idle.TryTake(out festival)) festival = new();
            var tokens = new List<(string Text, float Start, float End)>();
            foreach (var line in festival.Run($"{command}\"{file}\")"))
                if (line.Split('\t') is [var token, var start, var end]) tokens.Add((token, Parse(start), Parse(end)));
            var samples = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(file));
            if (samples.Length == 0) throw new InvalidOperationException($"festival made no sound of: {command}");
            var sound = new float[samples.Length];
            for (var i = 0; i < sound.Length; i++) sound[i] = samples[i] / 32768f;
            _idle.Add(festival);
            return (sound, tokens);
        }
        catch
        {
            festival?.Dispose();
            throw;
        }
        finally
        {
            _cores.Release();
            File.Delete(file);
        }
    }

    // No quotation mark or backslash gets through, so the text cannot leave its string.
    static char ToPlain(char letter)
    {
        if (_plain.TryGetValue(letter, out var plain)) return plain;
        var first = letter < 128 || !char.IsLetter(letter) ? letter : letter.ToString().Normalize(NormalizationForm.FormD)[0];
        return char.IsAsciiLetterOrDigit(first) || ".,;:!?'-$%&".Contains(first) ? first : ' ';
    }

    static string Format(double number) => number.ToString(CultureInfo.InvariantCulture);
    static float Parse(string number) => float.Parse(number, CultureInfo.InvariantCulture);
}
