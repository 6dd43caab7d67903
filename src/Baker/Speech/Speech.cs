using System.Text.RegularExpressions;

namespace NV.Baker;

/// <summary>
/// Speaks texts. Each is spoken and encoded once and then kept in the cache.
/// A sound between slashes (<c>/sh/</c>, <c>/short a/</c>) is said as the sound, not as its letters.
/// </summary>
sealed partial class Speech(SoundCache cache) : IDisposable
{
    /// <summary>Moves on when the same utterance would become another clip, and when a single sound would.</summary>
    const int Version = 3, SoundVersion = 2;

    const int BitRate = 36000;

    /// <summary>How many silent seconds come before a sentence and a single sound, and how many stay around the words of each.</summary>
    const float SentenceGap = 0.3f, SoundGap = 0.15f, Lead = 0.015f, Trail = 0.05f;

    /// <summary>How loud hissing sounds are when they are alone: otherwise they would seem louder than speech.</summary>
    const float HissLevel = 0.6f * Waveform.SpeechLevel;

    readonly BetterVoice _english = new(RhVoice.IsInstalled ? new RhVoice() : null, new EnglishVoice());
    readonly BetterVoice _slowEnglish = new(RhVoice.IsInstalled ? new RhVoice(speed: 0.35) : null, new EnglishVoice());
    readonly BetterVoice _spanish = new(Pico.IsInstalled ? new Pico() : null, new SpanishVoice());

    [GeneratedRegex(@"(?<!\w)/([a-zñ]+(?: [a-z])?)/(?!\w)")]
    public static partial Regex SoundPattern { get; }

    // Not after a title or an initial.
    [GeneratedRegex("""(?<=[.!?…]["”’)]*)(?<!\b(?:Mr|Mrs|Ms|Dr|St|Jr|Sra?|Dra|Uds?|Prof|vs|[A-Z])\.)\s+""")]
    private static partial Regex SentenceEnd { get; }

    public SpokenText Say(string text, SpokenLanguage language) => cache.Get(KeyOf(text, language), () => Speak(text, language));

    /// <summary>The key of a text's clip: another one when the text would sound otherwise.</summary>
    public string KeyOf(string text, SpokenLanguage language) => $"speech {Version}\n{VoiceOf(language).Version}\n{text}"
        + string.Concat(Divide(text).Select(part =>
            part.IsSound ? $"\nsound {SoundVersion}" : SpokenForm.Of(text[part.Range], language).Changes));

    public void Dispose()
    {
        _english.Dispose();
        _slowEnglish.Dispose();
        _spanish.Dispose();
    }

    IVoice VoiceOf(SpokenLanguage language) => language switch
    {
        SpokenLanguage.SlowEnglish => _slowEnglish, _ => language.Choose(_english, _spanish),
    };

    SpokenText Speak(string text, SpokenLanguage language)
    {
        var voice = VoiceOf(language);
        var words = TextLayout.WordPattern.Matches(text);
        var times = new (float Start, float End)[words.Count];
        var sound = new List<float>();
        foreach (var (range, isSound) in Divide(text))
        {
            var (from, length) = range.GetOffsetAndLength(text.Length);
            var part = text.Substring(from, length);
            var single = isSound ? voice.SaySound(part.Trim('/')) : null;
            var (samples, rate, pieces) = single ?? voice.Say(SpokenForm.Of(part, language));
            if (pieces.Count == 0) continue;
            float start = Math.Max(0, pieces.Min(piece => piece.Start) - Lead),
                end = Math.Min(pieces.Max(piece => piece.End) + (single != null ? 0 : Trail), samples.Length / (float)rate);
            samples = Waveform.Resample(samples[(int)(start * rate)..(int)(end * rate)], rate, OpusSound.Rate);
            if (single != null) pieces = [new(0, length, start, start + samples.Length / (float)OpusSound.Rate)];
            Waveform.Even(samples, OpusSound.Rate, single != null && Waveform.IsHiss(samples) ? HissLevel : Waveform.SpeechLevel);
            Waveform.Fade(samples, OpusSound.Rate);
            if (sound.Count > 0) sound.AddRange(new float[(int)((isSound ? SoundGap : SentenceGap) * OpusSound.Rate)]);
            var shift = sound.Count / (float)OpusSound.Rate - start;
            foreach (var piece in pieces) Mark(from + piece.First, piece.Count, piece.Start + shift, piece.End + shift);
            sound.AddRange(samples);
        }
        var clip = new AudioClip("", [.. sound], 1, OpusSound.Rate);
        return new(clip.Compress(BitRate),
            [.. words.Select((word, i) => new SpokenWord(word.Value, times[i].Start, Math.Min(times[i].End, clip.Length)))
            .Where(word => word.End > 0)]);

        void Mark(int first, int count, float start, float end)
        {
            for (var i = 0; i < times.Length; i++)
                if (words[i].Index < first + count && first < words[i].Index + words[i].Length)
                    times[i] = (times[i].End > 0 ? times[i].Start : start, end);
        }
    }

    /// <summary>Divides a text into sentences, and sounds between slashes.</summary>
    static IEnumerable<(Range Range, bool IsSound)> Divide(string text)
    {
        var at = 0;
        foreach (var cut in SoundPattern.Matches(text).Concat(SentenceEnd.Matches(text)).OrderBy(match => match.Index))
        {
            if (cut.Index > at) yield return (at..cut.Index, false);
            if (cut.Value[0] == '/') yield return (cut.Index..(cut.Index + cut.Length), true);
            at = Math.Max(at, cut.Index + cut.Length);
        }
        if (at < text.Length) yield return (at.., false);
    }
}
