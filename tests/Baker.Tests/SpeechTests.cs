using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using NV.Network.Cloud.Tests.TestSection;
using Xunit;

namespace NV.Baker.Tests;

public sealed class SpeechTests(SpeechTests.Studio studio) : IClassFixture<SpeechTests.Studio>
{
    /// <summary>One speaker for all tests, since its processes take a while to start.</summary>
    public sealed class Studio : IDisposable
    {
        public string Folder { get; } = Directory.CreateTempSubdirectory("nv-speech-").FullName;
        internal Speech Speech { get; }

        public Studio() => Speech = new(new(Folder));

        public void Dispose()
        {
            Speech.Dispose();
            Directory.Delete(Folder, recursive: true);
        }
    }

    readonly string _folder = studio.Folder;
    readonly Speech _speech = studio.Speech;

    static float[] Samples(AudioClip clip)
    {
        var samples = new float[clip.Samples];
        clip.GetSamples(samples);
        return samples;
    }

    static double Loudness(ReadOnlySpan<float> samples)
    {
        var sum = 0.0;
        foreach (var sample in samples) sum += sample * sample;
        return Math.Sqrt(sum / samples.Length);
    }

    [Theory]
    [InlineData("English", "Dr. Smith’s well-known dog ate 50% of it — “Wow”, said the ___ cat 🐈.", "Dr Smith’s well-known dog ate 50% of it Wow said the cat")]
    [InlineData("English", "Which word begins with /b/? It isn't /short a/!", "Which word begins with b It isn't short a")]
    [InlineData("Spanish", "¿Qué palabra rima con «león»? ¡El niño! 10 gatos. Busca /rr/.", "Qué palabra rima con león El niño 10 gatos Busca rr")]
    [InlineData("English", "Read it! Can you read $5, or did the wind live in 1850?", "Read it Can you read 5 or did the wind live in 1850")]
    [InlineData("Spanish", "—¿Un pollito? —dijo la gallina—. ¡Está allí (en el castillo)!", "Un pollito dijo la gallina Está allí en el castillo")]
    public void Every_written_word_has_its_time(string language, string text, string words)
    {
        var (clip, spoken) = _speech.Say(text, Enum.Parse<SpokenLanguage>(language));

        Assert.Equal(words, string.Join(' ', spoken.Select(word => word.Text)));
        var samples = Samples(clip);
        for (var i = 0; i < spoken.Length; i++)
        {
            Assert.True(spoken[i].Start < spoken[i].End && spoken[i].End <= clip.Length, $"{spoken[i]}");
            if (i > 0) Assert.True(spoken[i].Start >= spoken[i - 1].Start, $"{spoken[i]} begins before {spoken[i - 1]}");
            Assert.True(Loudness(samples.AsSpan((int)(spoken[i].Start * clip.Rate)..(int)(spoken[i].End * clip.Rate))) > 0.01,
                $"nothing is heard at {spoken[i]}");
        }
        Assert.InRange(Loudness(samples), 0.04, 0.12);
        Assert.True(Math.Abs(samples[0]) < 0.01 && Math.Abs(samples[^1]) < 0.01);
    }

    [Fact]
    public void A_word_alone_is_said_as_its_card_means_it()
    {
        // The article is over sooner than the letter's name.
        var (_, words) = _speech.Say("Find the letter a in a word.", SpokenLanguage.English);
        Assert.True(words[3].End - words[3].Start > 1.5 * (words[5].End - words[5].Start));
        Assert.Equal(["A"], _speech.Say("A!", SpokenLanguage.English).Words.Select(word => word.Text));
    }

    /// <summary>Each row of the table of readings, signs beside words, and each syllable of Spanish words with pictures.</summary>
    [Theory]
    [InlineData("English")]
    [InlineData("Spanish")]
    public void What_a_voice_would_misread_is_the_very_sound_of_its_phonemes(string name)
    {
        var language = Enum.Parse<SpokenLanguage>(name);
        var isSpanish = language == SpokenLanguage.Spanish;
        Assert.SkipUnless(isSpanish ? Pico.IsInstalled : RhVoice.IsInstalled, "The better voice isn't installed.");
        IVoice voice = isSpanish ? new Pico() : new RhVoice();
        var pairs = SpokenForm.Load().Where(row => row.Language == language).Select(row => (row.Example, Like: new[] { row.Like })).Distinct();
        if (isSpanish) pairs = pairs.Concat(
            [("—Yola.", ["Yola."]), ("Yola —dice él—.", ["Yola, dice él."]), ("ella … (comer)", ["ella, comer"]), ("des-", ["des"]), ("ca. ", ["ka ."])])
            .Concat(PictureWord.Spanish.SelectMany(word => word.Syllables).Distinct().Select(syllable =>
                (syllable, new[] { $"/{SoundsOf(syllable)}/", $"/\"{SoundsOf(syllable)}/" }))); // some are weak words, too
        else pairs = pairs.Append(("10:05", ["ten oh five"]));

        var misread = pairs.AsParallel().Where(pair => !pair.Like.Any(like =>
            voice.Say(SpokenForm.Of(pair.Example, language)).Samples.AsSpan().SequenceEqual(voice.Say(SpokenForm.Plain(like)).Samples)));

        Assert.Equal("", string.Join('\n', misread.Select(pair => $"{pair.Example} doesn't sound like {string.Join(" or ", pair.Like)}")));
        (voice as IDisposable)?.Dispose();
    }

    /// <summary>Memory is used again as somebody else has left it, and bundles would change with every baking.</summary>
    [Fact]
    public void The_Spanish_voice_speaks_alike_whatever_its_memory_held_before()
    {
        Assert.SkipUnless(Pico.IsInstalled, "The better voice isn't installed.");
        var spoken = new List<float[]>();
        for (byte dirt = 0; dirt < 4; dirt++)
        {
            var memory = Marshal.AllocHGlobal(2_500_000);
            Marshal.Copy(Enumerable.Repeat((byte)(dirt * 57), 2_500_000).ToArray(), 0, memory, 2_500_000);
            Marshal.FreeHGlobal(memory);
            using var voice = new Pico();
            spoken.Add(voice.Say(SpokenForm.Plain("La radio no pasa de moda.")).Samples);
        }
        Assert.All(spoken, samples => Assert.True(samples.AsSpan().SequenceEqual(spoken[0])));
    }

    /// <summary>Which text comes first depends on how busy the machine is.</summary>
    [Fact]
    public void The_usual_Spanish_voice_speaks_alike_whatever_it_said_before()
    {
        var voice = new SpanishVoice();
        var sounds = Enumerable.Range(0, 3).Select(_ => voice.SaySound("d")!.Samples).ToList();
        var texts = Enumerable.Range(0, 3).Select(_ => voice.Say(SpokenForm.Plain("La radio no pasa de moda.")).Samples).ToList();
        Assert.All(sounds, samples => Assert.Equal(sounds[0], samples));
        Assert.All(texts, samples => Assert.Equal(texts[0], samples));
    }

    /// <summary>The sounds of a Spanish syllable as the voice spells them.</summary>
    static string SoundsOf(string syllable) => Regex.Replace(syllable, "ch|ll|rr|[qg]u(?=[eiéí])|[cg](?=[eiéí])|.", letters =>
    {
        var (isFirst, isLast) = (letters.Index == 0, letters.Index + letters.Length == syllable.Length);
        var isAfterVowel = !isFirst && "aeiouáéíóú".Contains(syllable[letters.Index - 1]);
        return letters.Value switch
        {
            "ch" => "t_S",
            "qu" => "k",
            "gu" => "g",
            "c" or "g" when !isLast && "eiéí".Contains(syllable[letters.Index + 1]) => letters.Value == "c" ? "s" : "x",
            "y" when isAfterVowel => "i",
            "ll" or "y" => "j",
            "r" when !isFirst => "4",
            "i" when !isLast && !isAfterVowel && "aeoáéó".Contains(syllable[letters.Index + 1]) => "j",
            "b" or "d" or "g" when isAfterVowel => letters.Value.ToUpperInvariant(),
            "c" => "k", "h" => "", "j" => "x", "ñ" => "J", "v" => "b", "x" => "ks", "z" => "s",
            "á" => "a", "é" => "e", "í" => "i", "ó" => "o", "ú" or "ü" => "u",
            var letter => letter,
        };
    });

    [Theory]
    [InlineData("Then June bent close.")]
    [InlineData("They get extremely close to the wall, and now they are close again.")]
    public void What_is_read_rightly_stays_as_it_is(string text) => Assert.Equal("", SpokenForm.Of(text, SpokenLanguage.English).Changes);

    [Fact]
    public void A_text_is_spoken_once()
    {
        var known = Directory.GetFiles(_folder);
        var first = _speech.Say("Hello there.", SpokenLanguage.English);
        var file = Assert.Single(Directory.GetFiles(_folder).Except(known));
        var written = File.GetLastWriteTimeUtc(file);

        var again = _speech.Say("Hello there.", SpokenLanguage.English);
        Assert.Equal(written, File.GetLastWriteTimeUtc(file));
        Assert.Equal(first.Words, again.Words);
        Assert.Equal(Samples(first.Clip), Samples(again.Clip));

        // Cut off by a crash: spoken again.
        File.WriteAllBytes(file, File.ReadAllBytes(file)[..100]);
        Assert.Equal(first.Clip.Samples, _speech.Say("Hello there.", SpokenLanguage.English).Clip.Samples);
        Assert.NotEqual(first.Clip.Samples, _speech.Say("Hello there.", SpokenLanguage.Spanish).Clip.Samples);
    }

    [Fact]
    public void A_text_is_never_a_command()
    {
        var trace = Path.Combine(_folder, "trace");
        foreach (var text in new[] { $"hi\") (system \"touch {trace}\") (\"", $"hi\\\") (system \\\"touch {trace}\\\")",
            $"hi\n(system \"touch {trace}\")\n" })
            Assert.Contains(_speech.Say(text, SpokenLanguage.English).Words, word => word.Text == "touch");
        Assert.False(File.Exists(trace));

        var plain = _speech.Say("hola amigo", SpokenLanguage.Spanish).Clip.Length;
        Assert.Equal(plain, _speech.Say("hola \u0001400S amigo".Replace("400S", ""), SpokenLanguage.Spanish).Clip.Length, 0.1);
        Assert.True(_speech.Say("[[h'ola]]", SpokenLanguage.Spanish).Words.Length > 0);
    }

    [Theory]
    [InlineData("English", "b d g p t k j w y ch qu x wh m n ng l r f s sh th v z zh h oo ou oi aw ar or er air ear")]
    [InlineData("English", "short a,short e,short i,short o,short u,long a,long e,long i,long o,long u")]
    [InlineData("Spanish", "a e i o u b ch d f g j k l ll m n ñ p r rr s t v y")]
    public void Single_sounds_last_long_enough(string language, string sounds)
    {
        Parallel.ForEach(sounds.Split(sounds.Contains(',') ? ',' : ' '), sound =>
        {
            var clip = _speech.Say($"/{sound}/", Enum.Parse<SpokenLanguage>(language)).Clip;
            Assert.True(clip.Length is > 0.15f and < 0.8f, $"{sound} lasts {clip.Length} s");
            Assert.True(Loudness(Samples(clip)) > 0.01, $"{sound} is too soft");
        });
    }

    /// <summary>Letters between the lines, sounds between the blanks.</summary>
    [Theory]
    [InlineData("c-r-y", "long i", "/k/ /r/ /long i/")]
    [InlineData("y-ar-n", "ar", "/y/ /ar/ /n/")]
    [InlineData("s-ch-oo-l", "long u", "/s/ /k/ /oo/ /l/")]
    [InlineData("t-o-ngue", "short u", "/t/ /short u/ /ng/")]
    [InlineData("", "short u", "")]
    public void Letters_sound_as_their_word_has_them(string letters, string vowel, string sounds) =>
        Assert.Equal(sounds, string.Join(' ', LetterSounds.OfEnglish(letters, vowel).Select(sound => sound.Sound)));

    /// <summary>Elsewhere "a" is a word.</summary>
    [Fact]
    public void A_letter_that_is_heard_in_a_test_is_a_sound()
    {
        var asked = TestPaper.Question("IdentifyLettersFromSoundSingleLetter", "Which letter makes this sound?").Heard("a");
        var tests = Questionnaire.OfTests([TestPaper.Section("PT_Sounds", TestType.UnitTest, [asked])]);
        Assert.Equal("/short a/", LetterSounds.Reading("a", SpokenLanguage.English, tests));
    }

    [Fact]
    public void Nothing_to_say_is_an_empty_clip() =>
        Assert.Equal((0, 0),
        (_speech.Say(" … 🐈", SpokenLanguage.English).Clip.Samples, _speech.Say("", SpokenLanguage.Spanish).Words.Length));

    [Fact]
    public void Effects_are_soft()
    {
        foreach (var name in Effects.Names)
        {
            var clip = Effects.Make(name, new(_folder));
            var samples = Samples(clip);
            Assert.Equal(name, clip.Name);
            Assert.InRange(samples.Max(Math.Abs), 0.05, 0.5);
            Assert.InRange(Loudness(samples), 0.01, Waveform.SpeechLevel);
            // Neither end clicks, nor does the seam of a loop.
            Assert.True(Math.Abs(samples[0] - samples[^1]) < 0.02, $"{name} clicks");
        }
    }

    [Fact]
    public void Cues_are_written_as_players_read_them() => Assert.Equal(
        """{"cues":[{"Name":"Subtitle::¡El \"niño\"!","Time":0,"Type":2},{"Name":"Highlight::El","Time":0.012,"Type":1},{"Name":"Highlight::niño","Time":1.5,"Type":1}]}""",
        Cues.ToJson([new("El", 0.0123f, 0.3f), new("niño", 1.5f, 2)], "¡El \"niño\"!"));
}
