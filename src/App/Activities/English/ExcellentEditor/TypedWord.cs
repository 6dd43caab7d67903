namespace NV.Activities.ExcellentEditor;

/// <summary>A field for a word that is typed. Each wrong letter is an answer, and so is the letter that completes the word.</summary>
public class TypedWord : Component
{
    const float BlinkTime = 0.5f, AfterText = 0.05f;
    const string WrongColor = "#EE5145";

    internal Label _letters = null!;

    /// <summary>Where the next letter comes.</summary>
    internal SceneObject _caret = null!;

    string _word = "", _wrong = "", _early = "";
    int _count;

    /// <summary>How many letters of the word were typed before it was asked for.</summary>
    int _ahead;
    bool _isAwaited;
    float _start;

    public bool IsRight { get; private set; }

    /// <summary>Whether there are letters to type: a number or a mark can't be typed.</summary>
    public bool HasLetters => _word.Any(char.IsLetter);

    /// <summary>The word as it looks now.</summary>
    public string Typed => _word[.._count] + _wrong;

    /// <summary>The letter that comes next; none when the word is complete.</summary>
    public string Next => _count < _word.Length ? _word[_count..(_count + 1)] : "";

    /// <summary>Lets what is typed from now on belong to the next word.</summary>
    internal void Expect() => (_early, _isAwaited) = ("", false);

    /// <summary>Keeps a letter that was typed before its word was asked for: whoever knows the next word goes on at once.</summary>
    internal void Keep(string letter) => _early += _isAwaited ? "" : letter;

    /// <summary>The letter to be typed now. The last one is never taken from those before, as it makes an answer.</summary>
    public string Await()
    {
        foreach (var letter in _early.Where(char.IsLetter)) // who goes on with another word types a blank before
            if (_word[_count..].Count(char.IsLetter) > 1 && $"{letter}".Plain() == Next.Plain())
            {
                _count++;
                Write("");
                _ahead = _count;
            }
        (_early, _isAwaited) = ("", true);
        return Next;
    }

    public void Begin(string word)
    {
        (_word, _count, _ahead, _isAwaited) = (word.Normalize(), 0, 0, false);
        Write("");
    }

    /// <summary>Takes a letter; true when that makes an answer.</summary>
    public bool Take(string letter)
    {
        if (letter == "Space") return false; // it comes by itself in "a lot", and others type it between two words
        if (_count == _ahead && letter.Plain() != Next.Plain() && letter.Plain() == $"{_word.FirstOrDefault(char.IsLetter)}".Plain())
            Begin(_word); // who typed ahead saw nothing come, and may type the whole word once more
        IsRight = letter != "" && Next != "" && letter.Plain() == Next.Plain();
        if (IsRight) _count++;
        Write(IsRight ? "" : letter);
        if (!IsRight) Object.Shake();
        _isAwaited = Next != ""; // who is told the word may still be typing that
        return !IsRight || Next == "";
    }

    /// <summary>Takes the last letter back, whether it is right or wrong: many begin the whole word anew.</summary>
    internal void Delete()
    {
        if (!_isAwaited || Next == "") return;
        if (_wrong == "" && _count > 0) _count = Math.Max(0, _word[.._count].ToList().FindLastIndex(char.IsLetter));
        _ahead = 0;
        Write("");
    }

    public void Complete()
    {
        _count = _word.Length;
        Write("");
    }

    protected override void Created() => _start = _letters.Object.LocalPosition.X - _letters.BoxSize.X / 2;

    protected override void Update() => _caret.Get<Sprite>()!.IsOn = Clock.Now % (2 * BlinkTime) < BlinkTime;

    /// <summary>Writes the word so far. Signs that no drawn key has come by themselves.</summary>
    void Write(string wrong)
    {
        while (Next is [var sign] && !char.IsLetter(sign)) _count++;
        _wrong = wrong;
        _letters.Text = wrong == "" ? Typed : $"{_word[.._count]}<color={WrongColor}>{wrong}</color>";
        _caret.LocalPosition = _caret.LocalPosition with { X = _start + (Typed == "" ? 0 : _letters.PreferredSize.X) + AfterText };
    }
}
