using System.Globalization;
using NV.Activities;
using NV.Input;

/// <summary>Twelve letters at a time, among which one letter is to be found wherever it is.</summary>
public class RecognizeLettersScript : Component
{
    const int Tiles = 12, SmallFrom = 9;
    const float Width = 8;

    static readonly string[][] _letters =
    [
        ["A", "M"], ["D", "S", "T", "P", "A", "M"], ["B", "O", "N", "H", "T", "S"], ["C", "F", "V", "I", "D", "P"],
        ["U", "R", "G", "I", "A", "N"], ["K", "E", "O", "H", "C", "F"], ["L", "J", "Y", "E", "M", "R"], ["W", "Z", "Q", "X", "U", "G"],
    ];

    static readonly string _upperCaseLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

    /// <summary>The cue files that say when each letter lights up as it is said.</summary>
    internal List<TextAsset> _lowercaseLetterAudioCues = [], _capitalLetterAudioCues = [];

    List<string> _correctLetters = [];
    bool _isUpperCaseDataset;
    string _targetLetter = "", _distractor1 = "", _distractor2 = "";
    int _currentLetter = -1;

    public int GetNumberOfQuestions() => _correctLetters.Count;
    public string GetTarget() => _targetLetter;
    public string GetDistractor1() => _distractor1;
    public string GetDistractor2() => _distractor2;

    /// <summary>Chooses the letters: capitals up to dataset 8, then the same as small ones. The labels below an object show them.</summary>
    public void InitDatasetLetters(SceneObject obj, int dataset)
    {
        _isUpperCaseDataset = dataset < SmallFrom;
        var set = _letters.ElementAtOrDefault(_isUpperCaseDataset ? dataset - 1 : dataset - SmallFrom);
        if (set == null) Log.Error($"There are no letters for dataset {dataset}.");
        _correctLetters = [.. (set ?? _letters[0]).Select(InCase)];
        foreach (var (i, label) in obj.GetAllBelow<SmartText>().Take(_correctLetters.Count).Index())
        {
            label.SetText(_correctLetters[i], true);
            label.Object.LocalPosition = new((i + 1) * Width / (_correctLetters.Count + 1) - Width / 2, 0, 0);
        }
    }

    /// <summary>Says the letters of the dataset, which stand in a row, while they are seen. Each lights up as it is said.</summary>
    public IEnumerator<Wait> SayLetters(SceneObject row)
    {
        const float Larger = 1.35f, Time = 0.15f;
        foreach (var label in row.GetAllBelow<SmartText>().Take(_correctLetters.Count))
        {
            if (!label.Object.IsActiveInScene) yield break;
            var letter = label.Text;
            label.SetText(letter.InGreen(), false);
            Tween.Scale(label.Object, Larger, Time);
            yield return Start(SpokenText.Say(GetLetterAudio(letter)));
            Tween.Scale(label.Object, 1, Time);
            label.SetText(letter, false);
        }
    }

    /// <summary>Goes on to the next letter, and hides it among others.</summary>
    public void ArrangeLetters(SceneObject letters)
    {
        if (_currentLetter + 1 >= _correctLetters.Count)
        {
            Log.Error("All letters have been asked.");
            return;
        }
        _targetLetter = _correctLetters[++_currentLetter];
        do _distractor1 = GetRandomCharacter();
        while (_distractor1 == _targetLetter);
        do _distractor2 = GetRandomCharacter();
        while (_distractor2 == _targetLetter || _distractor2 == _distractor1);
        var texts = Enumerable.Range(0, Tiles).Select(i => (i % 3) switch { 0 => _targetLetter, 1 => _distractor1, _ => _distractor2 })
            .ToList();
        texts.ShuffleInRow();
        foreach (var (i, label) in letters.GetAllBelow<SmartText>(withInactive: true).Take(Tiles).Index())
        {
            if (label.Object.GetAbove<Clickable>() is { } tile)
            {
                tile.Enabled = true;
                CorrectAnswer.Mark(tile.Object, texts[i] == _targetLetter);
            }
            label.TextComponent.IsOn = true;
            label.SetText(texts[i], true);
        }
        foreach (var sprite in letters.GetAllBelow<Sprite>(withInactive: true))
            if (sprite.Object.Name.Contains("worm", StringComparison.Ordinal)) sprite.IsOn = true;
            else if (sprite.Object.Name.Contains("mask", StringComparison.Ordinal)) sprite.IsOn = false;
    }

    public string GetRandomCharacter() => InCase(_upperCaseLetters[Chance.Int(0, _upperCaseLetters.Length)].ToString());

    /// <summary>The clip that says a letter.</summary>
    public string GetLetterAudio(string letter) => (_isUpperCaseDataset ? "" : "low") + letter.ToLower(CultureInfo.InvariantCulture);

    public TextAsset? GetLetterAudioCue(string letter)
    {
        var name = GetLetterAudio(letter) + ".json";
        return (_isUpperCaseDataset ? _capitalLetterAudioCues : _lowercaseLetterAudioCues).Find(cue => cue.Name == name);
    }

    string InCase(string letter) => _isUpperCaseDataset ? letter : letter.ToLowerInvariant();
}
