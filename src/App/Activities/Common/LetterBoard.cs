using NV.Input;

namespace NV.Activities;

/// <summary>
/// Letters that are dragged or tapped into the gaps of a word. Equal letters may stand for each other. The word is judged as a whole, once
/// no letter is missing; right letters then stay.
/// </summary>
public class LetterBoard : Component
{
    /// <summary>How many seconds a tapped letter flies to its place.</summary>
    const float PlaceTime = 0.3f;

    /// <summary>How many letters a word has at most: in longer ones, they would be too small to be read or tapped.</summary>
    const int LongestWord = 24;

    internal LetterTile[] _letters = [];
    internal LetterPlace[] _places = [];

    /// <summary>The distance from the middle of one place to the middle of the next.</summary>
    internal float _letterStep, _placeStep;

    /// <summary>Shows whether the word is right.</summary>
    internal Verdict _paper = null!;

    /// <summary>Whether the mark appears at the corner of the last letter, and not always at the same place.</summary>
    internal bool _marksEnd;

    /// <summary>Says the word once it is complete.</summary>
    internal WordPicture? _said;

    /// <summary>Whether letters wait where the scene or a script has put them, in any order, and not in rows.</summary>
    internal bool _areScattered;

    /// <summary>Where the letters of a right word fly in the end. Without it they stay.</summary>
    internal SceneObject? _goal;

    /// <summary>The middle of the word, and the middle of the letters that wait.</summary>
    internal Vector3 _wordPlace, _lettersPlace;

    /// <summary>The present word by its letters; empty where one is missing.</summary>
    List<string> _word = [];

    /// <summary>How many letters and places the scene has. In longer words all are smaller.</summary>
    int _mostLetters, _mostPlaces;
    Vector3[]? _spots;
    float _size = 1;

    /// <summary>Whether the word can be asked: letters are missing, and there are enough tiles for them.</summary>
    public bool IsDealt { get; private set; }
    public bool IsFull => Choices.AllSlotsFilled();
    public bool IsRight => Choices.AreAllCorrect();

    /// <summary>The word as it stands there, and as it should.</summary>
    public string Given => Spell(Choices.GetResults(false, false));
    public string Right => Spell(Choices.GetCorrects(false));

    /// <summary>All letters, as they lay at first.</summary>
    public string[] Offered => [.. Choices._draggables.OrderBy(letter => letter.Home.X)
        .Select(letter => letter.Get<LetterTile>()!.Letter)];

    /// <summary>The letters that the word doesn't need.</summary>
    public string[] Others
    {
        get
        {
            var others = Offered.ToList();
            foreach (var letter in Choices.GetCorrects(false).OfType<SceneObject>()) others.Remove(letter.Get<LetterTile>()?.Letter ?? "");
            return [.. others];
        }
    }

    /// <summary>The letters that have been put into the word, in its order.</summary>
    internal List<LetterTile> Spelled =>
        [.. Choices.GetResults(false, false).OfType<SceneObject>().Select(letter => letter.Get<LetterTile>()!)];

    DragMultipleChoice Choices => Get<DragMultipleChoice>()!;

    /// <summary>
    /// Makes sure that there are at least this many letters and places, and returns all of them, for a script that writes on them.
    /// </summary>
    public (List<SceneObject> Letters, List<SceneObject> Places) MakeRoom(int letters, int places)
    {
        if (places <= LongestWord) (_letters, _places) = (_letters.Grown(letters), _places.Grown(places));
        return ([.. _letters.Select(letter => letter.Object)], [.. _places.Select(place => place.Object)]);
    }

    /// <summary>Begins a word of which all letters are missing. A blank between two words stays one.</summary>
    /// <param name="letters">In any order. Without any, those that a script has written.</param>
    public IEnumerator<Wait> Deal(string[] letters, string word) =>
        DealGaps(letters.Length == 0 ? letters : word.LettersBefore(string.Concat(letters)),
            string.Concat(word.Normalize().Select(letter => letter == ' ' ? ' ' : '_')));

    /// <summary>Begins a word with gaps. The first letters belong there, in their order, and the others nowhere.</summary>
    /// <param name="letters">Without any, those that a script has written.</param>
    /// <param name="word">With '_' for each letter that is missing. A tile with several of them fills as many.</param>
    public IEnumerator<Wait> DealGaps(string[] letters, string word)
    {
        Choices.ResetAllChoices(false);
        Choices.KillAllDraggableTweens();
        _letters = _letters.Grown(letters.Length);
        foreach (var (i, tile) in _letters.Index())
        {
            tile.Object.IsActive = false;
            if (letters.Length > 0) tile.Letter = letters.ElementAtOrDefault(i) ?? "";
        }
        foreach (var place in _places) place.Object.IsActive = false;
        _paper.Forget();
        if (_goal != null) _paper.Object.IsActive = true;
        var tiles = _letters.Where(tile => !string.IsNullOrWhiteSpace(tile.Letter)).ToList();
        _word = Read(word.Normalize(), tiles);
        var missing = _word.Count(letter => letter == "");
        IsDealt = missing > 0 && missing <= tiles.Count && _word.Count <= LongestWord;
        if (!IsDealt)
        {
            PassOver.Because(missing == 0 ? $"no letter is missing in “{word}”" : missing > tiles.Count
                ? $"there are only {tiles.Count} letters for the {missing} places in “{word}”"
                : $"“{word}” has more than {LongestWord} letters");
            yield break;
        }
        _places = _places.Grown(_word.Count);
        var rows = tiles.Count > 2 * _mostLetters ? 2 : 1; // as high as one
        var inRow = (tiles.Count + rows - 1) / rows;
        _size = Math.Min(1f / rows, Math.Min((float)_mostLetters / inRow, (float)_mostPlaces / _word.Count));

        ShowWord();
        var order = MixUp(tiles, missing);
        if (_areScattered && tiles.Count <= _mostLetters) _spots ??= [.. _letters.Select(tile => tile.Object.LocalPosition)];
        foreach (var (i, tile) in tiles.Index())
        {
            var (row, column) = Math.DivRem(order[i], inRow);
            var length = Math.Min(inRow, tiles.Count - row * inRow);
            tile.Object.LocalPosition = _spots?.ElementAtOrDefault(order[i]) is { } spot && spot != default ? spot
                : _lettersPlace + new Vector3(column - (length - 1) / 2f, (rows - 1) / 2f - row, 0) * _letterStep * _size;
            tile.Object.LocalScale = new(0, 0, 1);
            tile.Object.IsActive = true;
            tile.MarkWrong(false);
        }
        Choose(tiles, [.. _places.Take(_word.Count).Where((_, i) => _word[i] == "")]);
        foreach (var tile in tiles.OrderBy(tile => tile.Object.LocalPosition.X))
        {
            Tween.Scale(tile.Object, _size, ChoiceBoard.DealTime);
            yield return Wait.Seconds(ChoiceBoard.DealStep);
        }
        yield return Wait.Seconds(ChoiceBoard.DealTime);
    }

    /// <summary>Begins a word for which a script has placed and written all letters itself.</summary>
    public void TakeOver()
    {
        var tiles = _letters.Where(tile => tile is { IsDestroyed: false, Object.IsActive: true }).ToList();
        var places = _places.Where(place => place is { IsDestroyed: false, Object.IsActive: true }).ToList();
        Expect(new('_', places.Count));
        IsDealt = places.Count > 0 && places.Count <= tiles.Count;
        foreach (var place in places) place.Show("");
        Choose(tiles, places);
    }

    /// <summary>Tells the word that is to be spelled, if a script has placed the letters itself.</summary>
    /// <param name="word">With '_' for each letter that is missing.</param>
    public void Expect(string word) => _word = [.. word.Letters().Select(letter => letter == "_" ? "" : letter)];

    /// <summary>Lets the child see what is wrong; the rest stays from now on.</summary>
    public IEnumerator<Wait> ShowWrong()
    {
        yield return Wait.Seconds(PlaceTime);
        while (Spelled.Exists(letter => Tweens.DestinationOf(letter.Object) != null)) yield return Wait.Frame; // dropped far aside
        foreach (var letter in Choices.GetCorrectlyPlaced()) Choices.LockChoice(letter);
        var wrong = Choices.GetIncorrectlyPlaced().OfType<SceneObject>().Select(letter => letter.Get<LetterTile>()!).ToList();
        foreach (var letter in wrong) letter.MarkWrong(true);
        yield return Start(_paper.ShowWrong());
        foreach (var letter in wrong) letter.MarkWrong(false);
    }

    /// <summary>Completes the word, whose letters are glad one after the other.</summary>
    public IEnumerator<Wait> ShowRight() => ShowRightAloud([]);

    /// <summary>Completes the word, while each letter makes its sound, if it has one.</summary>
    public IEnumerator<Wait> ShowRightAloud(AudioClip?[] sounds)
    {
        const float Step = 0.12f;
        Choices.ShowCorrectAnswer();
        var letters = Spelled;
        foreach (var letter in letters) Choices.LockChoice(letter.Object); // nobody takes the word apart while it is seen and said
        yield return Wait.Seconds(PlaceTime);
        _paper.ShowRight();
        foreach (var (i, letter) in letters.Index())
        {
            letter.Cheer();
            if (sounds.ElementAtOrDefault(i) is { } sound && AudioManager.Instance is { } audio)
                yield return audio.PlayAudioOnChannel(sound, AudioChannel.SingleSound);
            else yield return Wait.Seconds(Step);
        }
        Start(ShowGiven());
        if (_said.Live is { } said) yield return said.Start(said.Say());
        if (_goal.Live is not { } goal) yield break;
        foreach (var letter in letters)
        {
            letter.ThrowTo(goal.Position);
            yield return Wait.Seconds(2 * Step);
        }
        yield return Wait.Seconds(LetterTile.FlightTime);
        foreach (var place in _places) place.Object.IsActive = false;
        _paper.Object.IsActive = false; // nothing is left on it
    }

    /// <summary>The letters that were there from the start blink one after the other, while the word is said.</summary>
    IEnumerator<Wait> ShowGiven()
    {
        const float Step = 0.18f;
        LetterPlace[] given = [.. _places.Take(_word.Count).Where((_, i) => _word[i] is not ("" or " "))]; // another word may come
        foreach (var place in given)
        {
            place.Blink();
            yield return Wait.Seconds(Step);
        }
    }

    protected override void Created() => (_mostLetters, _mostPlaces) = (_letters.Length, _places.Length);

    void Choose(List<LetterTile> tiles, List<LetterPlace> places)
    {
        List<DropZone> zones = [.. places.Select(place => place.Get<DropZone>()!)];
        Choices.SetLocations([.. zones]);
        Choices._locationSprites = [.. places.Select(place => place.Object.FindBelow("Above")!)];
        Choices.ResetDraggablesAndLocations([.. tiles.Select(tile => tile.Get<Dragable>()!)], zones);
        Choices.GroupEqual([.. tiles.Select(tile => tile.Letter)]);
    }

    static List<string> Read(string word, List<LetterTile> tiles)
    {
        var read = new List<string>();
        var missing = 0;
        for (var i = 0; i < word.Length; i++)
            if (word[i] != '_') read.Add(word[i].ToString());
            else
            {
                read.Add("");
                i += Math.Max(tiles.ElementAtOrDefault(missing++)?.Letter.Length ?? 1, 1) - 1;
            }
        return read;
    }

    void ShowWord()
    {
        for (var i = 0; i < _word.Count; i++)
        {
            if (_word[i] == " ") continue;
            _places[i].Show(_word[i]);
            _places[i].Object.LocalPosition = _wordPlace + new Vector3((i - (_word.Count - 1) / 2f) * _placeStep * _size, 0, 0);
            _places[i].Object.LocalScale = new(_size, _size, 1);
        }
        const float Corner = 0.44f; // thing and mark overlap
        if (!_marksEnd) return;
        var (last, mark) = (_places[_word.Count - 1].Object, _paper.Object);
        mark.LocalPosition = last.LocalPosition + new Vector3(Crowding.SizeOf(_places[0]) * _size * Corner, mark.LocalPosition.Z);
    }

    /// <summary>Gives each letter a place of chance, so that nobody can read the word there, unless all its letters are equal.</summary>
    static int[] MixUp(List<LetterTile> tiles, int missing)
    {
        const int Tries = 30;
        var row = Enumerable.Range(0, tiles.Count).ToArray();
        var word = tiles.Take(missing).Select(tile => tile.Letter).ToList();
        for (var tries = 0; tries < Tries; tries++)
        {
            row.ShuffleInRow(number => tiles[number].Letter);
            if (!row.Where(number => number < missing).Select(number => tiles[number].Letter).SequenceEqual(word)) break;
        }
        return [.. row.Select((_, number) => Array.IndexOf(row, number))];
    }

    string Spell(IReadOnlyList<SceneObject?> letters)
    {
        var next = 0;
        return string.Concat(_word.Select(letter => letter != "" ? letter
            : letters.ElementAtOrDefault(next++).Live?.Get<LetterTile>()?.Letter ?? "–"));
    }
}
