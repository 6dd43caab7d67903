using System.Globalization;
using NV.Input;

namespace NV.Activities.SilabasIntroduccion;

/// <summary>
/// A word of two syllables is put together like a puzzle. Then one syllable goes, and the vowel of the other one changes. The number of
/// the dataset decides which syllable stays.
/// </summary>
public class SilabasIntroduccion : Component
{
    /// <summary>The datasets from which on the second syllable stays, and the vowels have their usual places.</summary>
    const int SecondStays = 17, UsualPlaces = 5;

    const string Vowels = "aeiou";

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    /// <summary>Letters, and the place of each. The board makes more of them for longer words.</summary>
    internal SceneObject[] _puzzleLetters = [], _puzzleDropZones = [];
    internal LetterBoard? _board;

    /// <summary>The five vowels, and where else they can be.</summary>
    internal SceneObject[] _vowels = [], _vowelsAlternatePositions = [];
    internal SceneObject _firstSyllableContainer = null!, _secondSyllableContainer = null!;

    SilabasIntroduccionData _data = new();
    bool _keepsFirst;

    public string Word => _data.TargetWord;

    /// <summary>The one that changes: what the data say, or the last one of its syllable; without any, nothing is found.</summary>
    string Vowel => _data.DisabledVowel != "" ? _data.DisabledVowel
        : Kept.LastOrDefault(letter => Vowels.Contains(letter, StringComparison.Ordinal), ' ').ToString();

    string Kept => _keepsFirst ? _data.TargetSyllable1 : _data.TargetSyllable2;

    /// <summary>The syllable that stays, with '_' for its vowel.</summary>
    public string KeptSyllable => Kept.Replace(Vowel, "_", StringComparison.Ordinal);

    /// <summary>How many answers the whole dataset has: the word, and its syllable with each other vowel.</summary>
    public int Answers => _data.TargetWord == "" ? 0 : Vowels.Length;

    /// <summary>What the child has to do. A syllable that nobody can say is read there.</summary>
    public string Task(string syllable, AudioClip? said) => said == null ? $"Escribe «{syllable}»." : "Elige la vocal.";

    /// <summary>The other vowels, in any order.</summary>
    public string[] OtherVowels
    {
        get
        {
            var others = Vowels.Replace(Vowel, "", StringComparison.Ordinal).Letters();
            others.Shuffle();
            return others;
        }
    }

    /// <summary>The number of a part: 1 for the word; each vowel has one of its own after that, whatever their order.</summary>
    public int NumberOf(int part, string[] otherVowels) =>
        part == 0 ? 1 : 2 + Vowels.IndexOf(otherVowels[part - 1], StringComparison.Ordinal);

    /// <summary>The syllable that stays, with another vowel.</summary>
    public string SyllableWith(string vowel) => KeptSyllable.Replace("_", vowel, StringComparison.Ordinal);

    /// <summary>All vowels, beginning with a given one.</summary>
    public string[] VowelsFrom(string vowel) => vowel.LettersBefore(Vowels);

    public void SetupDataset(int dataset)
    {
        _data = JSONHelper.GetDatasetQuestionData<SilabasIntroduccionData>(_json.Text, dataset, "SilabasIntroduccion").FirstOrDefault()
            ?? new();
        _keepsFirst = dataset < SecondStays;
        var isEarly = dataset < UsualPlaces;
        var letters = _data.TargetWord.Letters();
        _gameplayFSM.Set("numLetters", letters.Length);
        _gameplayFSM.Set("disabledVowelIndex", _data.DisabledVowel == "" ? -1
            : Vowels.IndexOf(_data.DisabledVowel, StringComparison.Ordinal));
        LayOut(letters);

        var (kept, removed) = _keepsFirst ? (_firstSyllableContainer, _secondSyllableContainer)
            : (_secondSyllableContainer, _firstSyllableContainer);
        _gameplayFSM.Set<SceneObject?>("syllableToKeep", kept);
        _gameplayFSM.Set<SceneObject?>("syllableToRemove", removed);
        _gameplayFSM.Set("removedSyllableDestination", _keepsFirst ? 5f : -5f);
        if (kept.Children is not [var first, var second, ..]) return;
        float x0 = first.LocalPosition.X, x1 = second.LocalPosition.X;
        _gameplayFSM.Set("keptSyllableDestination", isEarly ? -(x0 + (x1 - x0) / 2) : -x1);
        PlaceVowels(kept, isEarly);
    }

    /// <summary>Reads a place in the world, such as "(1.5,-2)".</summary>
    public Vector3 GetCoordinateFromString(string coordString)
    {
        const float Depth = -0.5f;
        var parts = coordString.Replace("(", "", StringComparison.Ordinal).Replace(")", "", StringComparison.Ordinal).Split(',');
        return new(Number(parts[0]), Number(parts[1]), Depth);

        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// The word is seen for a moment. Then one syllable leaves, with its letters, and the other one moves to the middle.
    /// </summary>
    public IEnumerator<Wait> TakeSyllableAway()
    {
        const float Look = 2, Time = 0.9f;
        yield return Wait.Seconds(Look);
        foreach (var letter in _puzzleLetters)
            if (letter is { IsDestroyed: false } && Array.Find(_puzzleDropZones, zone => zone is { IsDestroyed: false }
                && Near(zone, letter)) is { } place) letter.MoveTo(place);
        Tween.MoveLocal(_gameplayFSM.Get<SceneObject>("syllableToRemove")!, Axis.X, _gameplayFSM.Get<float>("removedSyllableDestination")
            * 2, Time);
        Tween.MoveLocal(_gameplayFSM.Get<SceneObject>("syllableToKeep")!, Axis.X, _gameplayFSM.Get<float>("keptSyllableDestination"), Time);
        yield return Wait.Seconds(Time);

        static bool Near(SceneObject place, SceneObject letter) =>
            Vector2.Distance(new(place.Position.X, place.Position.Y), new(letter.Position.X, letter.Position.Y)) < 0.1f;
    }

    /// <summary>Lays out the letters of the word, and their places. What it doesn't need is gone for good.</summary>
    void LayOut(string[] letters)
    {
        if (_board.Live is { } board && letters.Length > _puzzleLetters.Length)
        {
            var (more, places) = board.MakeRoom(letters.Length, letters.Length);
            (_puzzleLetters, _puzzleDropZones) = ([.. more], [.. places]);
        }
        var areLaidOut = Math.Min(_data.RotatedLetterPositions.Length, _data.DropZonePositions.Length) >= letters.Length
            && _data.RotatedLetterPositions.Concat(_data.DropZonePositions).All(IsPlace);
        for (var i = 0; i < _puzzleLetters.Length; i++)
        {
            var (letter, place) = (_puzzleLetters[i], _puzzleDropZones[i]);
            if (i >= letters.Length)
            {
                letter.Destroy();
                place.Destroy();
                continue;
            }
            CorrectAnswer.Mark(letter, true, letters[i]);
            CorrectAnswer.Mark(place, true, letters[i]);
            letter.GetBelow<SmartText>(withInactive: true)?.SetText(letters[i], true);
            place.MoveTo(i < _data.TargetSyllable1.Length ? _firstSyllableContainer : _secondSyllableContainer);
            if (areLaidOut)
            {
                letter.LocalPosition = GetCoordinateFromString(_data.RotatedLetterPositions[i]);
                place.LocalPosition = GetCoordinateFromString(_data.DropZonePositions[i]);
            }
            else LayInRow(letter, place, i, letters.Length);
        }
    }

    static bool IsPlace(string text) => text.Trim('(', ')').Split(',') is { Length: 2 } numbers
        && Array.TrueForAll(numbers, number => float.TryParse(number, CultureInfo.InvariantCulture, out _));

    /// <summary>Lays letters where the data don't say: every second one comes first, so that nobody reads the word there.</summary>
    static void LayInRow(SceneObject letter, SceneObject place, int index, int count)
    {
        const float Step = 1.08f, Widest = 7.6f, PlacesAt = -0.22f, LettersAt = -1.5f, Depth = -0.5f;
        var step = Math.Min(Step, Widest / count);
        var mixed = index % 2 == 1 ? index / 2 : (count + index) / 2;
        place.LocalPosition = At(index, PlacesAt);
        letter.LocalPosition = At(mixed, LettersAt);
        letter.LocalScale = place.LocalScale = new(step / Step, step / Step, 1);

        Vector3 At(int place, float y) => new((place - (count - 1) / 2f) * step, y, Depth);
    }

    /// <summary>Tells where the vowel is that changes, and what takes its place. An "i" is narrower, and higher.</summary>
    void PlaceVowels(SceneObject kept, bool isEarly)
    {
        const float Rise = 0.2f, Step = 0.3f, DropStep = 0.25f, NarrowStep = 0.013f;
        var current = _puzzleDropZones[Math.Max(0, Kept.IndexOf(_data.DisabledVowel, StringComparison.Ordinal))
            + (_keepsFirst ? 0 : _data.TargetSyllable1.Length)];
        _gameplayFSM.Set<SceneObject?>("curVowel", current);
        var (x, y, side) = (current.LocalPosition.X, current.LocalPosition.Y, isEarly ? -1 : 1);
        if (_data.DisabledVowel == "i") (x, y) = (x + side * Step, y - Rise);
        else if (_data.DisabledVowel == "u") x += side * NarrowStep;
        _gameplayFSM.Set("vowelX", x);
        _gameplayFSM.Set("vowelYOffsetI", y + Rise);
        _gameplayFSM.Set("vowelTargetLocation", new Vector3(x, y, 0));
        _gameplayFSM.Set("vowelTargetLocationI", new Vector3(x - side * DropStep, y + Rise, 0));
        _gameplayFSM.Set("dragBoxLocation", new Vector3(x + side * Step, y + Step, 0));
        if (!isEarly) return;
        foreach (var (vowel, place) in _vowels.Zip(_vowelsAlternatePositions)) vowel.LocalPosition = place.LocalPosition;
    }

    public class SilabasIntroduccionData
    {
        public int QuestionNumber;
        [Needed] public string TargetWord = "";
        public string TargetSyllable1 = "", TargetSyllable2 = "";

        /// <summary>The vowel of the syllable that stays.</summary>
        [OneOf("a", "e", "i", "o", "u")] public string DisabledVowel = "";

        /// <summary>Where each letter waits, and where it belongs: "(x,y)".</summary>
        public string[] RotatedLetterPositions = [], DropZonePositions = [];
    }
}
