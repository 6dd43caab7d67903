namespace NV.Activities;

/// <summary>A word that the student types. Each wrong letter is an answer, and so is the letter that completes the word.</summary>
public class TypedWord : Component
{
    internal Spelling _spelling = null!;

    string _word = "";

    public bool IsRight { get; private set; }

    /// <summary>What it looks like now.</summary>
    public string Typed { get; private set; } = "";

    public string Next => _spelling.CurrentTargetLetter ?? "";

    public void Begin(string word)
    {
        _word = word;
        _spelling.SetupSpelling(word, "");
    }

    /// <summary>True when that makes an answer.</summary>
    public bool Take(string letter)
    {
        var start = _word[.._spelling.CurrentCharIndex];
        IsRight = _spelling.CompareInput(letter);
        Typed = IsRight ? _word[.._spelling.CurrentCharIndex] : start + letter;
        if (!IsRight) _spelling.DisplayIncorrectTypedLetter(letter);
        return !IsRight || !_spelling.HasNext;
    }

    public void Complete()
    {
        while (_spelling.HasNext) _spelling.CompareInput(Next);
    }
}
