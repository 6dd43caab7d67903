using NVEAutomation;

namespace NV.Activities;

/// <summary>A word that is typed, and then submitted. The machine beside it hears the keys and judges.</summary>
public class SpellAndSubmitModule : Component, IAutomatable
{
    SmartText? _text;
    string _word = "";
    int _maxLength;

    /// <summary>Whether the word is typed as it should be, accents included.</summary>
    public bool IsRight => Typed.Says(_word.Normalize());

    string Typed => _text.Live?.HtmlEncodedText.Normalize() ?? "";

    /// <summary>Begins a word with an empty label.</summary>
    public void Setup(SceneObject textObject, string targetWord, int maxLength)
    {
        (_text, _word, _maxLength) = (textObject.Get<SmartText>()!, targetWord, maxLength);
        _text.SetText("", true);
        AutomationManager.Instance.Live?.Track(this, runLate: false);
    }

    /// <param name="key">By its name: "a", "Space", "Backspace". Others write nothing.</param>
    public void Type(string key)
    {
        var typed = Typed;
        if (key == "Backspace") _text!.SetText(typed[..^Math.Min(1, typed.Length)], true);
        else if (key is "Space" or { Length: 1 } && typed.Length < _maxLength) _text!.SetText(typed + (key == "Space" ? " " : key), true);
    }

    public void Automate(bool useCorrect)
    {
        var answer = useCorrect ? _word : WrongWord();
        Log.Info($"IAutomatable setting text '{_word}' as '{answer}'");
        _text!.SetText(answer, true);
        Get<StateMachine>()!.Send("Submit");
    }

    public IEnumerable<HandMove> Moves(bool useCorrect) => [new(_text!.Object, Text: (useCorrect ? _word : WrongWord()) + "\n")];

    /// <summary>Some letters of chance, which never make the word.</summary>
    string WrongWord()
    {
        const int Letters = 25, Shortest = 3;
        var answer = "";
        while (answer.Length + 1 < Chance.Int(2, Math.Max(Shortest, _maxLength))) answer += (char)('a' + Chance.Int(0, Letters));
        return answer.RemoveDiacritics() == _word.RemoveDiacritics() ? answer + "!" : answer;
    }
}
