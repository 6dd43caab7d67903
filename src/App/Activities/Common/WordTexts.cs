namespace NV.Activities;

/// <summary>What a scene has to say of each word: its meaning, a clue. The questions have no place for that.</summary>
public class WordTexts : Component
{
    internal string[] _words = [], _texts = [];

    /// <summary>The text for all other words, with '…' for the word. Without it, a question about another word can't be asked.</summary>
    internal string? _otherwise;

    public string Of(string word) => Knows(word) ? Find(word) : _otherwise?.Replace("…", word, StringComparison.Ordinal)
        ?? throw new KeyNotFoundException($"The scene knows nothing of '{word}'.");

    /// <summary>The text of the first word, or of the other one if the first is unknown.</summary>
    public string OfEither(string word, string other) => Knows(word) ? Find(word) : Of(other);

    /// <summary>What there is to say of a word; nothing where it is unknown.</summary>
    public string Find(string word) => _texts.ElementAtOrDefault(Array.FindIndex(_words, word.Says)) ?? "";

    bool Knows(string word) => word.IsAmong(_words);

    /// <summary>Says what there is to say of a word, to its end; nothing where it is unknown.</summary>
    public IEnumerator<Wait> Say(string word) => SpokenText.Say(Find(word));
}
