namespace NV.Activities;

/// <summary>What a scene has to say of each word: its meaning, a clue. The questions have no place for that.</summary>
public class WordTexts : Component
{
    internal string[] _words = [], _texts = [];

    public string Of(string word)
    {
        if (Array.IndexOf(_words, word) is >= 0 and var index) return _texts[index];
        Log.Error($"The scene knows nothing of '{word}'.");
        return "";
    }
}
