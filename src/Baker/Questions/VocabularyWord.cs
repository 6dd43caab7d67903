namespace NV.Baker;

/// <summary>
/// A word to be learned, from the vocabulary of its language (<c>en-vocabulary</c>, <c>es-vocabulary</c>), with what is surely right and
/// what is surely wrong about it.
/// </summary>
public sealed class VocabularyWord : IFromTable
{
    static readonly Lazy<IReadOnlyList<VocabularyWord>> _english = new(() => Load("en")), _spanish = new(() => Load("es"));

    /// <summary>Other words of its grade that fit one of its clues or sentences, too.</summary>
    readonly string[] _alsoFit;

    VocabularyWord(TableRow row)
    {
        (Text, Grade, Part, Meaning, Sentence) = (row["word"], row["grade"], row["part"], row["meaning"], row["sentence"]);
        Addition = row.Addition;
        Gapped = row["gap_sentence"].Replace("___", "…", StringComparison.Ordinal);
        WrongMeanings = row.All("wrong_meaning_");
        _alsoFit = [.. row.All("also_fits").SelectMany(words => words.Split(", "))];
        Wrong = Beside([.. row.All("wrong_").Except(WrongMeanings)]);
    }

    public static IReadOnlyList<VocabularyWord> English => _english.Value;
    public static IReadOnlyList<VocabularyWord> Spanish => _spanish.Value;

    public string Text { get; }
    public int Addition { get; }

    /// <summary>The grades in which students learn it: "1" to "5", "6-8", "9-10", "11-12".</summary>
    public string Grade { get; }

    /// <summary>What kind of word it is: "verb", "noun" or "adjective".</summary>
    public string Part { get; }
    public string Meaning { get; }
    public string Sentence { get; }

    /// <summary>Another sentence for it, with '…' in its place.</summary>
    public string Gapped { get; }

    /// <summary>The words that don't fit that sentence, and what the word doesn't mean.</summary>
    public string[] Wrong { get; }
    public string[] WrongMeanings { get; }

    public static VocabularyWord InEnglish(string word) => Find(English, word);
    public static VocabularyWord InSpanish(string word) => Find(Spanish, word);

    /// <summary>Refuses words that fit one of its clues or sentences, too. Whoever deals others beside it asks here.</summary>
    public string[] Beside(params string[] others) => others.FirstOrDefault(_alsoFit.Contains) is { } other
        ? throw new RecipeException($"'{other}' fits a clue or a sentence of '{Text}', too: deal another word beside it.") : others;

    /// <summary>Whether the other fits one of its clues or sentences, too.</summary>
    public bool IsLike(VocabularyWord other) => _alsoFit.Contains(other.Text) || other._alsoFit.Contains(Text);

    public override string ToString() => Text;

    static VocabularyWord Find(IReadOnlyList<VocabularyWord> words, string word) => words.FirstOrDefault(known => known.Text == word)
        ?? throw new RecipeException($"The vocabulary has no '{word}'.");

    static IReadOnlyList<VocabularyWord> Load(string language) =>
        [.. Table.Of(language + "-vocabulary").Select(row => new VocabularyWord(row))];
}
