using NV.Input;

namespace NV.Activities.escribeconmigo;

/// <summary>
/// A word that is heard is built from tiles without accents. Once it is right, they show its accents, and the word goes on a ladder.
/// </summary>
public class EscribeConmigo : Component
{
    /// <summary>How many words the ladder has room for.</summary>
    const int Rungs = 6;

    /// <summary>The letters in the order of their sounds.</summary>
    const string Alphabet = "abcdefghijklmnñopqrstuvwxyz";

    internal TextAsset _json = null!;

    /// <summary>The machine that runs the spelling, and the one that shows the ladder.</summary>
    internal StateMachine _playgroundFsm = null!, _ladderFsm = null!;
    internal List<AudioClip> _letterSounds = [];

    /// <summary>Words in which the scene knows how each letter sounds: the sounds of all of them, one after another.</summary>
    internal string[] _words = [];
    internal AudioClip?[] _soundsInWords = [];
    internal DragMultipleChoice _dragMultiChoiceComponent = null!;

    EscribeConmigoQuestionData[] _datasetData = [];

    /// <summary>The present word as it is written.</summary>
    public string Word { get; private set; } = "";

    public void SetupDataset(int dataset)
    {
        _datasetData = [.. JSONHelper.GetDatasetQuestionData<EscribeConmigoQuestionData>(_json.Text, dataset, "escribeconmigo")];
        _playgroundFsm.Set("ActivityData/JsonData/TotalQuestions", _datasetData.Length);
    }

    /// <param name="questionNumber">From 1 on.</param>
    public void SetupQuestion(int questionNumber)
    {
        var question = _datasetData[questionNumber - 1];
        if (question.AvailableLetters.Length == 0) question.AvailableLetters = question.TargetWordNoAccent.Letters();
        question.AvailableLetters = [.. question.AvailableLetters.Select(letter => letter.Trim())];
        Word = question.Written;
        Set("JsonData/QuestionNumber", question.QuestionNumber);
        Set("JsonData/SkillName", question.SkillName);
        Set("JsonData/TargetWordNoAccent", question.TargetWordNoAccent);
        Set("JsonData/AvailableLetters", question.AvailableLetters);
        Set("JsonData/TargetWordwithCorrectAccents", question.TargetWordwithCorrectAccents ?? "");
        Set("JsonData/IsHighFrequencyWord", string.Equals(question.Ishighfrequency, "y", StringComparison.OrdinalIgnoreCase));
        Set("CorrectLetters", question.TargetWordNoAccent.Letters());
        Set("TargetWordWithAccentLetters", question.TargetWordwithCorrectAccents?.Letters() ?? []);
        AssignLetterSounds(question.TargetWordNoAccent);

        void Set<T>(string name, T value) => _playgroundFsm.Set("QuestionData/" + name, value);
    }

    /// <summary>Finds the sound of each letter of the word.</summary>
    public void AssignLetterSounds(string targetWordNoAccent, string targetWordWithAccents = "")
    {
        if (_letterSounds.Count != Alphabet.Length)
        {
            Log.Error("Invalid number of letter sounds!");
            return;
        }
        if (Array.IndexOf(_words, targetWordNoAccent) is >= 0 and var word)
        {
            var first = _words.Take(word).Sum(known => known.Length);
            _playgroundFsm.Set("AssetData/AlphabetSounds", _soundsInWords[first..(first + targetWordNoAccent.Length)]);
            return;
        }
        _playgroundFsm.Set<AudioClip?[]>("AssetData/AlphabetSounds", [.. targetWordNoAccent.ToLowerInvariant().Letters()
            .Select(letter => Alphabet.IndexOf(letter, StringComparison.Ordinal) is >= 0 and var place ? _letterSounds[place] : null)]);
    }

    /// <summary>Shows the letters on the tiles of the word as they are written.</summary>
    public void SetCorrectAccents()
    {
        var letters = _playgroundFsm.Get<string[]>("QuestionData/TargetWordWithAccentLetters") ?? [];
        foreach (var (tile, letter) in _dragMultiChoiceComponent.GetCorrectlyPlaced().Zip(letters))
            if (tile.Live?.GetBelow<SmartText>() is { } label) label.SetText(letter, true);
            else if (tile is not null) Log.Error("Tile doesn't have a text object!");
    }

    /// <summary>Tells the ladder all words.</summary>
    public void SetupLadder()
    {
        if (_datasetData.Length > Rungs) Log.Error("Too many questions in teh dataset!");
        _ladderFsm.Set<string[]>("QuestionData/TargetWords",
            [.. _datasetData.Select(question => question.Written)]);
    }

    public class EscribeConmigoQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "";

        /// <summary>The word as tiles spell it: there is one for each letter.</summary>
        public string TargetWordNoAccent = "";

        /// <summary>The letters on the tiles, in any order.</summary>
        public string[] AvailableLetters = [];
        public string? TargetWordwithCorrectAccents, Ishighfrequency;

        internal string Written => TargetWordwithCorrectAccents is { Length: > 0 } written ? written : TargetWordNoAccent;
    }
}
