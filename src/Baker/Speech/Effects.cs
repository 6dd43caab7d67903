/*
 * Keeps a table from an effect's name to its level and to a function that composes its Score. Make
 * looks a name up and asks the cache for the clip, handing it a function that composes the score,
 * sets its level, fades its end unless it loops, and compresses it if it is long. Short effects
 * are written in the table itself, while Tone and CalmMusic build the others.
 */
namespace NV.Baker;

/// <summary>Short sounds and music that every activity may use, computed and not recorded. All stay softer than speech.</summary>
static class Effects
{
    /// <summary>A part of every key: raise it when an effect changes.</summary>
    public const int Version = 1;

    const int MusicBitRate = 64000;

    /// <summary>
    /// Levels are shares of the level of speech, so they have to stay below 1 to be softer.
    /// Functions stand here instead of finished scores, so that filling the table computes no
    /// sound.
    /// </summary>
    static readonly Dictionary<string, (float Level, Func<Score> Play)> _effects = new()
    {
        ["tap"] = (0.35f, () => new Score(0.09).Wood(0, 84, ring: 0.018)),
        ["pop"] = (0.5f, () => new Score(0.12).Glide(0, 280, 900, 0.11)),
        ["drop"] = (0.5f, () => new Score(0.25).Glide(0, 320, 140, 0.16).Wood(0, 60, 0.5, 0.03)),
        ["right"] = (0.6f, () => new Score(0.9).Wood(0, 76).Wood(0.11, 83, ring: 0.3).Bell(0.11, 88, 0.25, 0.25)),
        ["wrong"] = (0.5f, () => new Score(0.6).Wood(0, 64, ring: 0.12).Wood(0.16, 60, 0.9, 0.16)),
        ["coin"] = (0.4f, () => new Score(0.8).Bell(0, 86, 0.7, 0.1).Bell(0.07, 91, ring: 0.22)),
        ["faster"] = (0.35f, () => new Score(0.4).Bell(0, 79, 0.4, 0.08).Bell(0.08, 84, 0.5, 0.14)),
        ["slower"] = (0.35f, () => new Score(0.45).Bell(0, 74, 0.4, 0.08).Bell(0.1, 67, 0.4, 0.16)),
        ["whoosh"] = (0.4f, () => new Score(0.45).Air(0, 300, 1600, 0.44)),
        ["splash"] = (0.45f, () => new Score(0.5).Air(0, 500, 2600, 0.4).Glide(0.03, 620, 180, 0.2, 0.6)),
        ["whistle"] = (0.4f, () => new Score(0.55).Glide(0, 820, 880, 0.14).Glide(0.2, 860, 760, 0.32)),
        ["rolling"] = (0.2f, () =>
        {
            var score = new Score(0.8, isLoop: true);
            // Knocks at 0, 0.2, 0.4 and 0.6: the next would fall on 0.8, where the loop begins
            // again, so the beat stays even.
            for (var i = 0; i < 4; i++) score.Wood(i * 0.2, i % 2 == 0 ? 45 : 47, ring: 0.05);
            return score;
        }),
        ["level-up"] = (0.7f, () =>
        {
            var score = new Score(2);
            int[] climb = [67, 72, 76, 79, 84];
            for (var i = 0; i < climb.Length; i++) score.Wood(i * 0.1, climb[i], 0.7 + 0.06 * i).Bell(i * 0.1, climb[i] + 12, 0.15, 0.3);
            // The chord enters at 0.55, after the last step of the climb at 0.4.
            foreach (var note in (int[])[72, 76, 79]) score.Bell(0.55, note, 0.4);
            return score;
        }),
        ["calm-music"] = (0.4f, CalmMusic),
        ["right_tone1"] = Tone(72), ["right_tone2"] = Tone(74), ["right_tone3"] = Tone(76), ["right_tone4"] = Tone(77),
        ["right_tone5"] = Tone(79), ["right_tone6"] = Tone(81), ["right_tone7"] = Tone(83), ["right_tone8"] = Tone(84),
    };

    public static IEnumerable<string> Names => _effects.Keys;

    /// <summary>Makes an effect. Those of up to a second stay plain, and so begin without decoding.</summary>
    public static AudioClip Make(string name, SoundCache cache)
    {
        // An unknown name throws a KeyNotFoundException.
        var (level, play) = _effects[name];
        // Neither level, notes nor bit rate are in the key, so a change to any of them needs a
        // higher Version.
        var clip = cache.Get($"effect {Version}\n{name}", () =>
        {
            var score = play();
            Waveform.Even(score.Samples, Score.Rate, level * Waveform.SpeechLevel);
            // A loop runs from its end into its beginning, and a fade would be heard there each
            // time.
            if (!score.IsLoop) Waveform.Fade(score.Samples, Score.Rate, 0, 0.02);
            var plain = new AudioClip("", score.Samples, 1, Score.Rate);
            return new(plain.Length > 1 ? plain.Compress(MusicBitRate) : plain, []);
        }).Clip;
        clip.Name = name;
        return clip;
    }

    /// <summary>One tone of a scale.</summary>
    static (float, Func<Score>) Tone(int note) => (0.5f, () => new Score(0.6).Wood(0, note - 12, 0.8, 0.2).Bell(0, note, 0.5, 0.3));

    /// <summary>Composes eight calm bars that begin again without a seam.</summary>
    static Score CalmMusic()
    {
        // The .0 matters: 60 / 72 in whole numbers would be 0. A beat lasts about 0.83 seconds.
        const double beat = 60 / 72.0;
        // Stands for a rest in the tune.
        const int _ = 0;
        int[][] chords = [[48, 64, 67, 71], [45, 60, 64, 67], [41, 60, 64, 69], [43, 59, 62, 69], [48, 64, 67, 74], [40, 59, 64, 67],
            [41, 57, 60, 67], [43, 60, 62, 67]];
        // Needs a row of eight entries, each half a beat long, for every chord above.
        int[][] tune =
        [
            [79, _, 76, _, 74, _, 76, _], [72, _, _, 74, 76, _, _, _], [77, _, 76, _, 72, _, 69, _], [74, _, _, 71, 67, _, _, _],
            [76, _, 79, _, 84, _, 83, _], [79, _, _, 76, 71, _, _, _], [72, _, 76, _, 77, _, 76, _], [74, _, _, 72, 74, _, _, _],
        ];
        var score = new Score(chords.Length * 4 * beat, isLoop: true);
        for (var bar = 0; bar < chords.Length; bar++)
        {
            var start = bar * 4 * beat;
            // Pads last 5.5 beats in a bar of 4, so each chord sounds on into the next. The lowest
            // note of each chord is below 50 and gets the higher value.
            foreach (var note in chords[bar]) score.Pad(start, note, 5.5 * beat, note < 50 ? 0.3 : 0.14);
            // The fourth entry of the second bar, 74, starts at 3.33 + 3 * 0.83 / 2, about 4.58
            // seconds.
            for (var i = 0; i < 8; i++)
                if (tune[bar][i] != _) score.Wood(start + i * beat / 2, tune[bar][i], i == 0 ? 0.36 : 0.28, 0.45)
                    .Bell(start + i * beat / 2, tune[bar][i], 0.08, 0.8);
        }
        return score;
    }
}
