using System.Globalization;
using NV.Effects;

namespace NV.Common;

/// <summary>
/// A word that is spelled letter by letter: over a line of blanks appear the letters that were right. A hint below may show what is still
/// to come. All three lines have equally wide letters, so that they stand above each other.
/// </summary>
public class Spelling : Component
{
    static readonly Color _wrongColor = "#FFAF00", _blinkColor = new(1, 0.92156863f, 0.015686275f);

    internal string _targetWord = "";

    /// <summary>Whether accents matter: "a" is then wrong for "á".</summary>
    public bool CompareDiacritics;
    internal SmartText _underline;
    internal SmartText? _hint;

    /// <summary>Whether nothing is to be typed between words.</summary>
    internal bool _skipSpaces;

    /// <summary>The width of each letter's place, as a part of the font size.</summary>
    internal float _spacing = 3.5f;

    SmartText? _spelling;
    int _currentIndex;
    char[] _spellingCharacters = [], _hintCharacters = [];
    string _sanitizedString = "";

    public bool HasNext => _currentIndex < _targetWord.Length;
    public int CurrentCharIndex => _currentIndex;

    /// <summary>The letter that comes next; none when the word is complete.</summary>
    public string? CurrentTargetLetter => HasNext ? _targetWord[_currentIndex].ToString() : null;

    SmartText Spelled => _spelling.Live ?? (_spelling = Get<SmartText>()!);

    /// <param name="hint">Empty, or as long as the word, with '_' where it tells nothing.</param>
    public void SetupSpelling(string targetWord, string hint)
    {
        if (_spelling == null) InitSpellingAlignment();
        // An accent is no letter of its own, however the data has it.
        (targetWord, hint) = ((targetWord ?? "").Normalize(), (hint ?? "").Normalize());
        if (targetWord == "")
        {
            Log.Error("Target word cannot be empty string.");
            return;
        }
        if (hint != "" && hint.Length != targetWord.Length)
        {
            Log.Error("Spelling hint must be same length as target word.");
            return;
        }
        (_currentIndex, _targetWord, _sanitizedString) = (0, targetWord, RemoveDiacritics(targetWord));
        (_spellingCharacters, _hintCharacters) = (new string(' ', targetWord.Length).ToCharArray(), hint.ToCharArray());
        Show(Spelled, new(_spellingCharacters));
        Show(_underline, string.Concat(targetWord.Select(letter => _skipSpaces && letter == ' ' ? ' ' : '_')));
        if (hint == "") _hint.Live?.Text = "";
        else Show(_hint, hint.Replace('_', ' '));
    }

    /// <summary>Takes a letter if it is the next one.</summary>
    public bool CompareInput(string typedLetter)
    {
        if (string.IsNullOrEmpty(typedLetter) || !HasNext) return false;
        var typed = typedLetter.Normalize().WithPlainQuotes();
        var isRight = char.ToLowerInvariant((CompareDiacritics ? typed : RemoveDiacritics(typed))[0])
            == char.ToLowerInvariant((CompareDiacritics ? _targetWord : _sanitizedString).WithPlainQuotes()[_currentIndex]);
        if (!isRight) return false;
        _spellingCharacters[_currentIndex] = _targetWord[_currentIndex];
        Show(Spelled, new(_spellingCharacters));
        UseUpHint();
        _currentIndex++;
        if (_skipSpaces && HasNext && _targetWord[_currentIndex] == ' ') _currentIndex++;
        _underline.UnHighlight(HighlightType.Color);
        HighlightCurrentUnderline(null);
        return true;
    }

    /// <summary>Shows a wrong letter in the place of the next one, until a right one takes it.</summary>
    public void DisplayIncorrectTypedLetter(string typedLetter)
    {
        if (!HasNext) return;
        Show(Spelled, $"{new string(_spellingCharacters, 0, _currentIndex)}<{_wrongColor.ToHEX()[..7]}>{typedLetter}</color>"
            + new string(' ', _targetWord.Length - _currentIndex - 1));
        UseUpHint();
    }

    public void HighlightCurrentUnderline(Color? color)
    {
        if (HasNext) _underline.HighlightSubstring(_currentIndex, 1, color, false);
    }

    /// <summary>Lets the next blank blink; with none left, nothing does.</summary>
    public void BlinkNextChar()
    {
        var blink = _underline.Object.GetOrAdd<BlinkSubstring>();
        if (HasNext) blink.Setup(_currentIndex, 1, true, _blinkColor, Color.Black);
        else blink.IsOn = false;
    }

    /// <summary>Aligns all lines like the spelled one.</summary>
    public void InitSpellingAlignment()
    {
        _underline.Alignment = Spelled.Alignment;
        _hint.Live?.Alignment = Spelled.Alignment;
        HighlightCurrentUnderline(null);
    }

    public static string RemoveDiacritics(string text) => text.RemoveDiacritics();

    public static bool IsCenterJustified(TextAlignment alignment) =>
        alignment is TextAlignment.Top or TextAlignment.Center or TextAlignment.Bottom or TextAlignment.Midline;

    protected override void Started() => InitSpellingAlignment();

    void UseUpHint()
    {
        if (_hintCharacters.Length == 0) return;
        _hintCharacters[_currentIndex] = ' ';
        Show(_hint, new(_hintCharacters));
    }

    /// <summary>
    /// An invisible full stop at the end, without which the last spaces wouldn't count, and the line would move to one side.
    /// </summary>
    void Show(SmartText? line, string letters) => line.Live?.Text = string.Create(CultureInfo.InvariantCulture,
        $"<mspace={_spacing}em>{letters}</mspace>{(IsCenterJustified(Spelled.Alignment) ? "<alpha=#00>." : "")}");
}
