using System.Text.Json.Nodes;
using NV.Input;

namespace NV.Activities.AlphabetActionScript;

/// <summary>A letter is shown with a word, and then written into others by hand. Dataset 1 is the letter A, 26 is Z.</summary>
public class AlphabetActionScript : Component
{
    const string _alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

    /// <summary>A list with an entry for each letter.</summary>
    public TextAsset JsonData = null!;

    /// <summary>The sheet on which the letter is drawn.</summary>
    public SceneObject DrawingCanvas = null!;

    /// <summary>The clips that ask for a capital, and for a small letter.</summary>
    public AudioClip UpperCaseAudio = null!, LowerCaseAudio = null!;

    /// <summary>Asks for a small letter after a capital, and says no more than that is new.</summary>
    internal AudioClip _thenSmallAudio = null!;

    /// <summary>Whether something is drawn.</summary>
    public bool IsDrawing;

    AlphabetActionData[] _allJson = [];
    AlphabetActionData _datasetJson = new();
    int _dataset = 1;

    public int WordCount => _datasetJson.TargetWords.Count;

    /// <summary>The word of the introduction, by which its picture and clip are known.</summary>
    public string IntroWord => Introduced.TargetWord;

    public void SetDataset(int dataset) => (_dataset, _datasetJson) = (dataset, _allJson.ElementAtOrDefault(dataset - 1) ?? new());

    /// <summary>Writes the letter as a capital and small, and its word, on the first three labels.</summary>
    public void SetupLetters(SceneObject letterSelection)
    {
        var letter = _alphabet[_dataset - 1].ToString();
        string[] texts = [letter, letter.ToLowerInvariant(), IntroWord];
        foreach (var (label, text) in letterSelection.GetAllBelow<SmartText>(withInactive: true).Zip(texts)) label.SetText(text, true);
    }

    public string GetIntroLetter() => Introduced.TargetLetter;

    /// <param name="index">From 0 on.</param>
    public string GetTargetWord(int index) => _datasetJson.TargetWords[index].TargetWord;
    public string GetTargetLetter(int index) => _datasetJson.TargetWords[index].TargetLetter;

    /// <summary>The word's name in the dictionary, where it is small.</summary>
    public string GetPlainWord(int index) => GetTargetWord(index).ToLowerInvariant();

    /// <summary>The word with "_" for its letter.</summary>
    public string GetBlankWord(int index) => ReplaceTargetLetter(GetTargetWord(index), GetTargetLetter(index), "_");

    /// <summary>What asks for the letter at a place of a word.</summary>
    public AudioClip GetTargetLetterInstruct(string word, int index) => char.IsUpper(word[index]) ? UpperCaseAudio : LowerCaseAudio;

    /// <summary>What asks for the letter of a question.</summary>
    public AudioClip InstructionFor(int index) =>
        index > 0 && !IsCapital(index) && IsCapital(index - 1) ? _thenSmallAudio
            : GetTargetLetterInstruct(GetTargetWord(index),
                Math.Max(0, GetTargetWord(index).IndexOf(GetTargetLetter(index), StringComparison.Ordinal)));

    /// <summary>Whether only the word is new: the question before asked for the same kind of letter.</summary>
    public bool AsksLikeBefore(int index) => index > 0 && IsCapital(index) == IsCapital(index - 1);

    /// <summary>Puts something else in the place of a letter where a word has it first.</summary>
    public string ReplaceTargetLetter(string word, string letter, string replacementChar)
    {
        var place = letter == "" ? -1 : word.IndexOf(letter, StringComparison.Ordinal);
        return place < 0 ? word : word[..place] + replacementChar + word[(place + letter.Length)..];
    }

    /// <summary>Lays the drawing over the blank of a word, which keeps its room.</summary>
    public void SetDrawingInWord(SceneObject word, SceneObject drawing)
    {
        const float Scale = 0.25f, Depth = -1;
        var label = word.Get<SmartText>()!;
        var place = label.Text.IndexOf('_');
        if (place < 0) return;
        var layout = label.ForcedTextInfo;
        var center = label.CenterOfCharacter(layout.Characters[layout.CharacterOfText(place)]);
        (drawing.LocalPosition, drawing.LocalScale) = (center with { Z = Depth }, new(Scale));
        label.Text = label.Text.Replace("_", "<alpha=#00>_<alpha=#FF>", StringComparison.Ordinal);
    }

    /// <summary>Lets the child go on while something is drawn.</summary>
    public void UpdateDrawingState() => UpdateDrawingButtonState(IsDrawing);

    protected override void Started()
    {
        _allJson = [.. (JSONHelper.Read(JsonData.Text) as JsonArray ?? []).Select(JsonRecord.Read<AlphabetActionData>)];
        var sheet = DrawingCanvas.Get<DrawingArea>()!;
        sheet.DrawingBegan += (_, _) => UpdateDrawingButtonState(true);
        sheet.Erased += (_, _) => UpdateDrawingButtonState(false);
    }

    /// <summary>The letter that is introduced, with its word; without one of its own, it is the first that is asked for.</summary>
    Target Introduced => _datasetJson.IntroWord is { TargetWord: not "", TargetLetter: not "" } own ? own
        : _datasetJson.TargetWords.FirstOrDefault(new Target());

    bool IsCapital(int index) => GetTargetLetter(index) is [var letter, ..] && char.IsUpper(letter);

    void UpdateDrawingButtonState(bool enable)
    {
        IsDrawing = enable;
        NavBarManager.Instance.Live?.NavbarNextButton.Enabled = enable;
    }
}

public class AlphabetActionData
{
    public int Dataset;
    public Target IntroWord = new();
    public List<Target> TargetWords = [];
}

public class Target : IAfterDeserialize, IChecksItself
{
    /// <summary>The letter as the word has it here: whether it is a capital is what is asked.</summary>
    [Needed] public string TargetLetter = "";
    [Needed] public string TargetWord = "";

    public void AfterDeserialize()
    {
        if (!TargetWord.Contains(TargetLetter, StringComparison.Ordinal)
            && TargetWord.IndexOf(TargetLetter, StringComparison.OrdinalIgnoreCase) is >= 0 and var place)
            TargetWord = TargetWord[..place] + TargetLetter + TargetWord[(place + TargetLetter.Length)..];
    }

    string? IChecksItself.Fault => TargetWord.Contains(TargetLetter, StringComparison.OrdinalIgnoreCase) ? null
        : $"'TargetWord' has no '{TargetLetter}'.";
}
