namespace NV.Activities;

/// <summary>What a scene has to say of each word: its meaning, a clue. The questions have no place for that.</summary>
public class WordTexts : Component
{
    internal string[] _words = [], _texts = [];

    public string Of(string word) => _words.Contains(word) ? Find(word)
        : throw new KeyNotFoundException($"The scene knows nothing of '{word}'.");

    /// <summary>What there is to say of a word; nothing where it is unknown.</summary>
    public string Find(string word) => _texts.ElementAtOrDefault(Array.IndexOf(_words, word)) ?? "";

    /// <summary>Says what there is to say of a word, to its end.</summary>
    public IEnumerator<Wait> Say(string word) => SpokenText.Say(Of(word));
}
