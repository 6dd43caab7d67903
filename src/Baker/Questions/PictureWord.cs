namespace NV.Baker;

/// <summary>
/// A word that its picture shows beyond doubt, from the table <c>words</c>, for questions that are dealt: the right word, and others that
/// are surely wrong beside it. What is dealt is always the same.
/// </summary>
public sealed class PictureWord : IFromTable
{
    /// <summary>A duck is a bird, and a helmet a hat: words of one of these lists can be taken for each other.</summary>
    static readonly string[][] _alike =
    [
        ["animal"], ["person", "body", "action"], ["plant", "food", "nature"], ["clothes", "thing/worn", "thing/school", "thing/home"],
        ["thing/tool", "music"], ["play", "vehicle", "place", "shape", "number"],
    ];

    /// <summary>How many of the lists, from the first on, name living things: what is drawn as a circle is none of these.</summary>
    const int Living = 3;

    /// <summary>The sounds with which other names of the same picture begin: a rock is a stone, too.</summary>
    static readonly Dictionary<string, string[]> _otherNames = new()
    {
        ["rock"] = ["s"], ["boot"] = ["sh"], ["chick"] = ["b", "d"], ["duck"] = ["b"], ["ship"] = ["b"], ["van"] = ["b", "k"],
        ["can"] = ["s"], ["run"] = ["b", "j"], ["hat"] = ["k"], ["lock"] = ["p"], ["pie"] = ["k"], ["whale"] = ["f"], ["shark"] = ["f"],
        ["milk"] = ["g", "k"], ["hand"] = ["s"],
    };

    /// <summary>Words that many say with a syllable less: "brock-ly", "cran".</summary>
    static readonly string[] _shortened = ["broccoli", "crayon", "flower", "mirror", "orange", "owl", "shower"];

    static readonly Lazy<IReadOnlyList<PictureWord>> _english = new(() => Load(SpokenLanguage.English)),
        _spanish = new(() => Load(SpokenLanguage.Spanish));

    readonly string _kind;

    /// <summary>The number of its list among <see cref="_alike"/>.</summary>
    readonly int _family;

    readonly SpokenLanguage _language;

    PictureWord(TableRow row, SpokenLanguage spoken)
    {
        (_language, Addition) = (spoken, row.Addition);
        var language = spoken.Code();
        (Text, Grade, _kind) = (row[language], row["grade"], row["category"].Split('/')[0]);
        _family = Array.FindIndex(_alike, list => list.Contains(_kind) || list.Contains(row["category"]));
        (Syllables, FirstSound) = (row[language + "_syllables"].Split('-'), row[language + "_first_sound"]);
        if (spoken == SpokenLanguage.Spanish) (Stress, Sounds) = (row["es_stress"], LetterSounds.OfSpanish(Text));
        else (Vowel, Sounds, LettersBySound) = (row["en_vowel"],
            Syllables.Length == 1 ? LetterSounds.OfEnglish(row["en_sounds"], row["en_vowel"]) : [],
            row["en_sounds"].Replace("_", "", StringComparison.Ordinal).Replace('-', ' '));
    }

    public static IReadOnlyList<PictureWord> English => _english.Value;
    public static IReadOnlyList<PictureWord> Spanish => _spanish.Value;

    internal static IReadOnlyList<PictureWord> In(SpokenLanguage language) => language.Choose(_english, _spanish).Value;

    public string Text { get; }
    public int Addition { get; }

    /// <summary>The grade in which a child can read it: K to 3.</summary>
    public string Grade { get; }
    public string[] Syllables { get; }

    /// <summary>Whether its syllables may be seen and heard alone.</summary>
    public bool MayBeParted => UnfitWords.MayBeParted(Syllables, _language.Code());

    /// <summary>Its single sounds with the letters that make them; none where they aren't sure.</summary>
    public (string Letters, string Sound)[] Sounds { get; }

    /// <summary>The letters of the word, with a blank between those of one sound and the next: "k i te".</summary>
    public string LettersBySound { get; } = "";
    public string FirstSound { get; }

    /// <summary>The vowel of the stressed syllable, in English: "short a".</summary>
    public string Vowel { get; } = "";

    /// <summary>Where a Spanish word is stressed: "llana".</summary>
    public string Stress { get; } = "";

    /// <summary>Whether all name it with the same word: of somebody who swims one may also say "swimming".</summary>
    public bool HasOneForm => _kind != "action" && !_shortened.Contains(Text);

    /// <summary>Letters of the word's first sound, if a vowel follows: where two consonants meet, children hear another sound.</summary>
    public string? Onset => Sounds.Length > 1 && !IsVowel(Sounds[0].Letters) && IsVowel(Sounds[1].Letters) ? Sounds[0].Letters : null;

    /// <summary>Whether each letter has the sound that children learn for it first.</summary>
    public bool IsSpelledAsHeard => Sounds.Length > 0
        && Sounds.All(sound => LetterSounds.Find(sound.Letters, _language) == sound.Sound);

    /// <summary>Whether everybody hears the same number of sounds. In "car", some hear two and others three.</summary>
    public bool HasSureNumberOfSounds => Sounds.Length > 0 && Vowel is not ("ar" or "or" or "air" or "ear");

    /// <summary>How the word sounds when it is said in its parts; null where that isn't sure.</summary>
    internal string? InParts => _language == SpokenLanguage.Spanish ? string.Concat(Syllables.Select(syllable => syllable + ". "))
        : Sounds.Length > 0 ? string.Join(' ', Sounds.Select(sound => sound.Sound)) : null;

    /// <summary>
    /// Words of which no picture can be taken for this one or for one of the others: so the right one isn't the odd one out.
    /// </summary>
    public string[] Unlike(int count, Func<PictureWord, bool>? fits = null)
    {
        var families = new HashSet<int> { _family };
        return Others(count, (_, other) => LooksUnlike(other) && fits?.Invoke(other) != false && families.Add(other._family));
    }

    bool LooksUnlike(PictureWord other) => _family != other._family
        && ("shape" != _kind && "shape" != other._kind || Math.Min(_family, other._family) < Living);

    public bool StartsUnlike(PictureWord other) => FirstSound != other.FirstSound && Onset != null && other.Onset != null
        && !_otherNames.GetValueOrDefault(other.Text, []).Contains(FirstSound);

    /// <summary>Words that are surely wrong beside this one and beside each other.</summary>
    /// <param name="isWrong">What makes them wrong.</param>
    public string[] Others(int count, Func<PictureWord, PictureWord, bool> isWrong)
    {
        var chosen = new List<PictureWord>();
        foreach (var other in In(_language).Where(other => other.Grade == Grade).InChanceOrder(Text))
        {
            if (chosen.Count == count) break;
            if (other.Text != Text && isWrong(this, other) && !chosen.Exists(known => known.Text == other.Text)) chosen.Add(other);
        }
        return chosen.Count == count ? [.. chosen.Select(word => word.Text)]
            : throw new RecipeException($"There are too few words that are surely wrong beside '{Text}'.");
    }

    /// <summary>Words of several kinds, for datasets that have each kind equally often, in no order that one could guess.</summary>
    /// <param name="each">Questions in a dataset.</param>
    public static IEnumerable<PictureWord> Mix(IEnumerable<PictureWord> words, int each, Func<PictureWord, int> kind)
    {
        var kinds = words.InChanceOrder().ToLookup(kind).OrderBy(group => group.Key).Select(group => group.ToList()).ToList();
        return Enumerable.Range(0, kinds.Min(group => group.Count)).SelectMany(i => kinds.Select(group => group[i])).Chunk(each)
            .SelectMany(set => set.InChanceOrder("mixed"));
    }

    /// <summary>
    /// Words that look unlike those before and after them, also where the last and the first meet in a dataset of an even number.
    /// </summary>
    public static IEnumerable<PictureWord> Alternate(IEnumerable<PictureWord> words)
    {
        var kinds = words.ToLookup(word => word._family < Living);
        return kinds[true].Zip(kinds[false]).SelectMany(pair => (PictureWord[])[pair.First, pair.Second]);
    }

    public override string ToString() => Text;

    static bool IsVowel(string letters) => "aeiouáéíóú".Contains(letters[0]);

    /// <summary>Reads the words of a language. Spanish ones with "k" and "w" are borrowed: beginners can't spell them.</summary>
    static IReadOnlyList<PictureWord> Load(SpokenLanguage language) => [.. Table.Of("words")
        .Where(row => row[language.Code()] != "" && row[language.Code() + "_syllables"] != "")
        .Where(row => language != SpokenLanguage.Spanish || !row["es"].AsSpan().ContainsAny('k', 'w'))
        .DistinctBy(row => row[language.Code()])
        .Select(row => new PictureWord(row, language))];
}
