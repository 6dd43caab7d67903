using NV.Input;

namespace NV.Activities.ReadyToSpell;

/// <summary>
/// Words of one family share letters at their end or beginning. Those stand there, and the others are dragged to them. A dataset is a list
/// of words, in which each family begins with one that names none.
/// </summary>
public class ReadyToSpell : Component
{
    const string Opens = "na", AtEnd = "suffix";

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    /// <summary>
    /// The objects whose children are the tiles, and the places for them, of which each has its screen reader's text on its first part.
    /// </summary>
    internal SceneObject DraggablesParent = null!, dropZonesParent = null!;

    /// <summary>The last dash: tiles that lie as high as it, or higher, are in the word.</summary>
    internal SceneObject LastDash = null!;

    readonly List<List<QuestionData>> _datasetData = [];
    List<QuestionData> _datasetDataa = [];
    List<SceneObject> SelectedList = [];

    public void Setup(int datasetNum)
    {
        _datasetDataa = JSONHelper.GetDatasetQuestionData<QuestionData>(_json.Text, datasetNum, "ReadyToSpell");
        _datasetData.Clear();
        var family = new List<QuestionData>();
        foreach (var (i, word) in _datasetDataa.Index())
        {
            if (i > 0 && word.WordFamily == Opens)
            {
                _datasetData.Add(family);
                family = [];
            }
            family.Add(word);
        }
        _datasetData.Add(family);
        _datasetDataa = [.. _datasetDataa.With(word => word.TargetWord, _json.Name)];
        foreach (var words in _datasetData) words.RemoveAll(word => !_datasetDataa.Contains(word));
        _gameplayFSM.Set("Family/Count", _datasetData.Count);
        _gameplayFSM.Set("Word/Total Count", _datasetDataa.Count);
    }

    /// <param name="wordFamIndex">From 0 on.</param>
    public void SetupWordFamily(int wordFamIndex)
    {
        var family = _datasetData[wordFamIndex];
        var known = family.Find(word => word.WordFamily is not ("" or Opens)); // a single word has all letters to be found
        _gameplayFSM.Set("Family/Letters", known?.WordFamily.Letters() ?? []);
        _gameplayFSM.Set("Family/Is Suffix", known?.WordFamilyPrefixOrSuffix == AtEnd);
        _gameplayFSM.Set("Family/Word Count", family.Count);
    }

    public void SetupWord(int wordFamIndex, int wordIndex)
    {
        var word = _datasetData[wordFamIndex][wordIndex];
        _gameplayFSM.Set("Word/Skill Name", word.SkillName);
        _gameplayFSM.Set("Word/Letters", word.OrderedLetters);
        _gameplayFSM.Set("Word/Word Letters", word.WordLetters);
        _gameplayFSM.Set("Word/Word String", word.TargetWord);
        _gameplayFSM.Set("Word/WordFamilyPrefixOrSuffix", word.WordFamilyPrefixOrSuffix);
        _gameplayFSM.Set("blankFields", word.TargetWord.Length - FamilyLetters.Length);
    }

    /// <summary>Sets up a word, with its family, by its number among all of the dataset, from 1 on.</summary>
    public void SetupWordNumber(int number)
    {
        var family = 0;
        for (; number > _datasetData[family].Count; family++) number -= _datasetData[family].Count;
        SetupWordFamily(family);
        if (_datasetData[family][number - 1].TargetWord.Says(string.Concat(FamilyLetters)))
            _gameplayFSM.Set<string[]>("Family/Letters", []); // what the others share is a word, too, and is spelled whole
        SetupWord(family, number - 1);
    }

    /// <summary>The present word with '_' for each letter that its family doesn't have.</summary>
    public string Blanks
    {
        get
        {
            var (word, blank) = (_gameplayFSM.Get<string>("Word/Word String") ?? "", new string('_', _gameplayFSM.Get<int>("blankFields")));
            return _gameplayFSM.Get<bool>("Family/Is Suffix") ? blank + word[blank.Length..] : word[..^blank.Length] + blank;
        }
    }

    /// <summary>What the tiles say: first the letters for the blanks, then those that are too many.</summary>
    public string[] BlankLetters
    {
        get
        {
            var (word, letters) = (_gameplayFSM.Get<string>("Word/Word String") ?? "", _gameplayFSM.Get<string[]>("Word/Letters") ?? []);
            var missing = _gameplayFSM.Get<bool>("Family/Is Suffix") ? word[..^FamilyLetters.Length] : word[FamilyLetters.Length..];
            return [.. missing.Letters(), .. letters[word.Length..]];
        }
    }

    /// <summary>Tells which tiles lie in the word, and all of them, the highest first.</summary>
    public void GetElementDragglesPositions()
    {
        var all = DraggablesParent.Children.Where(tile => tile.IsActive).OrderByDescending(tile => tile.Position.Y).ToList();
        SelectedList = [.. all.Where(tile => tile.Position.Y >= LastDash.Position.Y)];
        _gameplayFSM.Set<SceneObject?[]>("SelectedArray", [.. SelectedList]);
        _gameplayFSM.Set<SceneObject?[]>("UnselectedArray", [.. all]);
    }

    /// <summary>Lets the screen reader find a letter where its blank was.</summary>
    public void EnableBlankFieldAccessibleComponents()
    {
        var placed = new Queue<SceneObject>(SelectedList.OrderBy(tile => tile.Position.X));
        var isFirstPlaced = false;
        foreach (var (i, place) in dropZonesParent.Children.Where(place => place.IsActive).Index())
        {
            var (label, isEmpty) = (place.Children[0].Get<ScreenReaderElement>(), place.Get<DropZone>()!.IsOn);
            label?.IsOn = isEmpty;
            if (isEmpty) continue;
            isFirstPlaced |= i == 0;
            if (placed.TryDequeue(out var tile) && tile.Get<AccessibleButton_3D>() is { } button && label != null)
                button.ManualPositionOrder = label.ManualPositionOrder;
        }
        _gameplayFSM.Set("isFirstLetterPlaced", isFirstPlaced);
    }

    string[] FamilyLetters => _gameplayFSM.Get<string[]>("Family/Letters") ?? [];

    /// <summary>A word's place in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _datasetDataa[turn - 1].Place;

    public class QuestionData
    {
        [Place, NonSerialized] public int Place;
        public int QuestionNumber;
        public string TargetWord = "", SkillName = "";

        /// <summary>The letters on all tiles.</summary>
        public string Letters = "";

        /// <summary>The letters that the words share, or "na".</summary>
        [OneOf(Opens)] public string WordFamily = "";

        /// <summary>Where the words have their family: "suffix" if they end with it.</summary>
        [OneOf(AtEnd)] public string WordFamilyPrefixOrSuffix = "";

        /// <summary>The letters to choose from, those of the word first.</summary>
        internal string[] OrderedLetters => TargetWord.LettersBefore(Letters);
        internal string[] WordLetters => TargetWord.Letters();
    }
}
