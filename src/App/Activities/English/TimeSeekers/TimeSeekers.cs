using System.Globalization;
using AssetBundles;
using NV.Actions.Input;
using NV.Activities;
using NV.Input;

/// <summary>A story from another time, told page by page. Some of its lines lack words, which the child puts in.</summary>
public class TimeSeekers : Component
{
    const string Blank = "____";

    /// <summary>Stands for a line that lacks nothing.</summary>
    internal const string NoBlank = "n/a";

    /// <summary>How many lines have room at the same time.</summary>
    const int MostLines = 4;

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFsm = null!;

    /// <summary>The first child of each is its label, which can be tapped.</summary>
    internal SceneObject[] _buttons = [];

    internal SmartText _blankSentenceText = null!;
    internal SceneObject _dropBox = null!;

    TimeSeekersDatasetData _datasetData = new();
    List<TimeSeekersStoryPage> _fillInTheBlankPages = [];

    /// <summary>The lines when they are whole, with what is highlighted in them.</summary>
    List<string> _filledSentences = [];
    readonly Dictionary<int, int> _blankToLineNumber = [];

    /// <summary>The colour of the word of each pass, for each line with a blank.</summary>
    Dictionary<int, Color>[] _highlights = [];
    bool _hasBeenHighlighted;

    /// <summary>The page whose lines are seen; all lines are until one is opened.</summary>
    int? _page;

    /// <summary>The words that are missing there, each once. A single one has others beside it.</summary>
    List<string> MissingWords
    {
        get
        {
            var lines = _fillInTheBlankPages;
            string[] seen = [.. lines.Where((_, line) => IsSeen(line)).Select(line => line.CorrectWord).Distinct(Wording.Comparer)];
            return [.. seen.Length > 1 ? seen
                : seen.Union(lines.Select(line => line.CorrectWord), Wording.Comparer).Take(MostLines)];
        }
    }

    int Pages => (_fillInTheBlankPages.Count + MostLines - 1) / MostLines;

    /// <summary>The lines with blanks, as far as they are seen now. All blanks have room for a word.</summary>
    public string SeenLines => string.Join('\n', _fillInTheBlankPages.Where((_, line) => IsSeen(line))
        .Select(line => line.TextWithBlank.Replace(Blank, $"<mspace=1.3em>{Blank}</mspace>", StringComparison.Ordinal)));

    public void Setup(int dataset)
    {
        _datasetData = JSONHelper.GetDatasetRecord<TimeSeekersDatasetData>(_json.Text, dataset);
        var pages = _datasetData.StoryPageGroups;
        _blankToLineNumber.Clear();
        _fillInTheBlankPages = [];
        foreach (var (number, line) in pages.SelectMany(page => page.StoryPages).Index())
        {
            if (line.TextWithBlank is NoBlank or "") continue;
            line.TextWithBlank = Gaps.Open(line.TextWithBlank, line.CorrectWord, gap: Blank);
            _blankToLineNumber[_fillInTheBlankPages.Count] = number;
            _fillInTheBlankPages.Add(line);
        }
        _filledSentences = [.. _fillInTheBlankPages.Select(line => line.Text)];
        _highlights = [.. _fillInTheBlankPages.Select(_ => new Dictionary<int, Color>())];

        _gameplayFsm.Set("TextToAnimateOne", _datasetData.TextsToAnimate1.FirstOrDefault()?.Word ?? "");
        _gameplayFsm.Set<string[]>("TextToAnimateTwoStrings",
            [.. _datasetData.TextsToAnimate2.Select(text => text.Word).Where(word => !string.IsNullOrEmpty(word))]);
        _gameplayFsm.Set("FirstSignString", _datasetData.LeoSignString1);
        _gameplayFsm.Set("SecondSignString", _datasetData.LeoSignString2);
        _gameplayFsm.Set<Vector3[]>("TextLocations",
            [.. _datasetData.TextLocations.Select(place => new Vector2(place.X, place.Y).ConvertToEngineUnits() + new Vector3(2, -2, 0))]);
        _gameplayFsm.Set<float[]>("FontSizes", [.. _datasetData.FontSizes.Select(size => size / 10f - 0.1f)]);
        _gameplayFsm.Set<string[]>("PageTexts", [.. pages.Select(page => string.Join(' ', page.StoryPages.Select(line => line.Text)))]);
        _gameplayFsm.Set("NumberOfBlanks", _fillInTheBlankPages.Count);
        _gameplayFsm.Set("NumberOfPages", pages.Length);
        _gameplayFsm.Set("FillInTheBlankString", string.Join('\n', _fillInTheBlankPages.Select(line => line.TextWithBlank)));
    }

    public int GetNumberOfLines(int pageIndex) => _datasetData.StoryPageGroups[pageIndex].StoryPages.Length;

    public int GetLineLength(int pageIndex, int lineIndex) => _datasetData.StoryPageGroups[pageIndex].StoryPages[lineIndex].Text.Length;

    /// <param name="pageIndex">The number of a blank.</param>
    /// <returns>That of its line in the whole story.</returns>
    public int GetLineNumberFromPage(int pageIndex) => _blankToLineNumber[pageIndex];

    /// <summary>Writes the missing words on the buttons, in any order.</summary>
    public void PopulateButtons() => Start(FillButtons());

    /// <summary>Writes the missing words on the buttons, and waits until each can be heard.</summary>
    public IEnumerator<Wait> FillButtons()
    {
        var words = MissingWords;
        words.Shuffle();
        _buttons = _buttons.Grown(words.Count);
        foreach (var button in _buttons.Skip(words.Count)) button.IsActive = false;
        foreach (var (word, button) in words.Zip(_buttons))
        {
            button.IsActive = true;
            var label = button.Children[0];
            label.Get<SmartText>()!.Text = word;
            var sound = label.GetOrAdd<PlayAudioOnClick>();
            var clip = AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>($"ts_shared_{word.Replace(" ", "", StringComparison.Ordinal)}_sam");
            while (!clip.IsComplete()) yield return Wait.Frame;
            sound.AudioClip = clip.Result;
            sound.Mode = InteractionStates.PointerDown;
        }
    }

    /// <summary>Brings the lines around a blank, and their words, if they aren't there yet.</summary>
    /// <param name="blank">From 0 on.</param>
    public IEnumerator<Wait> OpenPage(int blank)
    {
        if (_page == PageOf(blank)) yield break;
        _page = PageOf(blank);
        yield return Start(FillButtons());
    }

    int PageOf(int line) => line * Pages / _fillInTheBlankPages.Count;
    bool IsSeen(int line) => _page is not { } page || PageOf(line) == page;

    /// <summary>The places of the words, and the labels that can be dragged from there.</summary>
    public SceneObject[] Buttons => [.. _buttons.Where(button => button.IsActive)];
    public SceneObject[] Tiles => Array.ConvertAll(Buttons, button => button.Children[0]);

    /// <summary>Places the drop box on the blank: long lines have smaller letters, and so smaller blanks.</summary>
    public void PositionDropBoxOnBlank()
    {
        _dropBox.Position = new(_blankSentenceText.WordRect(Blank, 0).Center, _dropBox.Position.Z);
        var text = _blankSentenceText.TextComponent;
        var size = text.AutoSize ? text.Size / text.MaxSize : 1;
        _dropBox.LocalScale = new(size, size, 1);
    }

    /// <param name="lineNumber">Among the lines with blanks.</param>
    public void SetCorrectAnswer(int lineNumber)
    {
        var line = _fillInTheBlankPages[lineNumber];
        foreach (var button in _buttons.Where(button => button.IsActive))
        {
            var label = button.Children[0];
            var word = label.Get<SmartText>()!.Text;
            CorrectAnswer.Mark(label, word.Says(line.CorrectWord));
            if (!word.Says(line.CorrectWord)) continue;
            _gameplayFsm.Set("CorrectAnswerStringNoBlanks", word.Replace(" ", "<alpha=#00>-<alpha=#FF>", StringComparison.Ordinal));
            _gameplayFsm.Set("CorrectAnswerString", word);
            _gameplayFsm.Set("CorrectAnswer", label);
            _gameplayFsm.Set("CorrectAnswerButton", button);
        }
        _gameplayFsm.Set("CuePointIndex", _gameplayFsm.Get<int>("CuePointIndex") + line.Text.Length + 1);
    }

    /// <summary>A line as it is read aloud, with "…" for what is missing.</summary>
    public string SaidLine(int lineNumber) =>
        SmartText.StripTags(_fillInTheBlankPages[lineNumber].TextWithBlank).Replace(Blank, "…", StringComparison.Ordinal);

    /// <summary>Lets one word of each line stand out, and those of earlier passes stand back.</summary>
    public void HighlightWords(Color highlightColor, Color secondaryColor, int numberOfPasses)
    {
        foreach (var (i, colors) in _highlights.Index())
        {
            var text = new TaggedText(_fillInTheBlankPages[i].Text);
            if (WordOf(i, numberOfPasses) != "")
            {
                if (PlaceOf(text.Text, i, numberOfPasses) == null) continue;
                colors[numberOfPasses] = highlightColor;
                _hasBeenHighlighted = true;
            }
            else
                foreach (var pass in Enumerable.Range(0, numberOfPasses).Where(pass => WordOf(i, pass) != ""))
                    colors[pass] = _hasBeenHighlighted ? secondaryColor : highlightColor;
            _filledSentences[i] = Highlighted(text, i);
        }
        if (_page != null && Enumerable.Range(0, _filledSentences.Count).Where(line => WordOf(line, numberOfPasses) != "")
            .Select(PageOf).ToList() is [var page, ..]) _page = page;
        _blankSentenceText.Text = $"<color=#808080FF>{string.Join('\n', _filledSentences.Where((_, line) => IsSeen(line)))}</color>";
    }

    /// <summary>A phrase in a blank is one word there, and several to the voice: all but the first of them are passed over.</summary>
    public void SetCuesToRemove(int lineNumber)
    {
        var line = _fillInTheBlankPages[lineNumber];
        var blank = Math.Max(0, Array.FindIndex(Words(line.TextWithBlank), word => word.Contains(Blank, StringComparison.Ordinal)));
        var further = Math.Max(0, Words(line.CorrectWord).Length - 1);
        _gameplayFsm.Set("NumberOfCuesRemoved", further);
        _gameplayFsm.Set<int[]>("CuesToRemove", [.. Enumerable.Range(blank + 1, further)]);

        static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    }

    /// <summary>Lets a highlighter count the words that stand where the blank was.</summary>
    public void UpdateWordCounts(CuePointHighlighter text, string targetWord)
    {
        text.DeleteFromWordCounts(Blank);
        foreach (var word in targetWord.Split(' ')) text.UpdateWordCounts(word);
    }

    string WordOf(int line, int pass) => _fillInTheBlankPages[line].WordsToHighlight.ElementAtOrDefault(pass) ?? "";

    Range? PlaceOf(string text, int line, int pass) => text.PlaceOf(WordOf(line, pass));

    /// <summary>A line with the words of all passes highlighted. Where words of two passes meet, the later one is seen.</summary>
    string Highlighted(TaggedText text, int line)
    {
        var seen = new List<(Range Place, string Tag)>();
        foreach (var (pass, color) in _highlights[line].OrderByDescending(highlight => highlight.Key))
            if (PlaceOf(text.Text, line, pass) is { } place
                && seen.TrueForAll(other => other.Place.End.Value <= place.Start.Value || other.Place.Start.Value >= place.End.Value))
                seen.Add((place, string.Create(CultureInfo.InvariantCulture, $"<size=120%><color={color.ToHEX()}>")));
        return text.Wrap(seen.OrderBy(word => word.Place.Start.Value), "</color><size=100%>");
    }
}
