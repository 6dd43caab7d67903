using AssetBundles;

namespace NV.Activities.MyWordBookReview;

/// <summary>
/// Asks for each word of a list once, in any order, and deals pictures of which nearly half show that word. Each game has one of three
/// places.
/// </summary>
public class MyWordBookReview : Component
{
    /// <summary>How often the picture is the one that is asked for.</summary>
    const float TargetPart = 0.45f;

    internal const string Skill = "Vocabulary";

    internal TextAsset _json = null!;

    readonly List<string> _wordsThatCanBeTargets = [];
    MyWordBookWords _myWordBookWords = new();
    MyWordBookTheme _theme = MyWordBookTheme.Waterfall;
    string _currentTargetWord = "";
    List<Picture> _wordSprites = [];
    Picture? _currentSprite;

    /// <summary>Each word is asked for once.</summary>
    public int WordCount => _myWordBookWords.Words.Count;

    /// <summary>Of the present word.</summary>
    public Picture? TargetPicture => _currentSprite;

    /// <summary>Chooses the words and the place, and waits for all pictures. Words without one are left out.</summary>
    public IEnumerator<Wait> Setup(int dataset)
    {
        var all = JsonRecord.Read<MyWordBookReviewPOCO>(_json.Text).Datasets;
        _myWordBookWords = all.ElementAtOrDefault(dataset - 1) ?? new();
        if (dataset != 1) PickRandomTheme();
        var words = _myWordBookWords.Words.Where(word => word != "").Distinct().ToList();
        var shown = words.Count == 1 ? [.. words.Union(all.SelectMany(others => others.Words))] : words; // it is told from others
        var pictures = shown.ConvertAll(word => AssetBundleManager.Instance!.LoadAssetAsync<Picture>(word));
        yield return Start(YieldableHelpers.WaitAll([.. pictures]));
        foreach (var (word, picture) in shown.Zip(pictures))
        {
            if (picture.Success) picture.Result!.Name = word;
            else Log.Warning($"'{_json.Name}' leaves '{word}' out: it has no picture.");
        }
        _wordSprites = [.. pictures.Where(picture => picture.Success).Select(picture => picture.Result!)];
        _myWordBookWords.Words = [.. words.Where(word => _wordSprites.Exists(picture => picture.Name == word))];
        _wordsThatCanBeTargets.AddRange(_myWordBookWords.Words);
    }

    /// <summary>The present word's place in the list, from 1 on.</summary>
    public int WordNumber => _myWordBookWords.Words.IndexOf(_currentTargetWord) + 1;

    public string PickNextWord()
    {
        _currentTargetWord = _wordsThatCanBeTargets.GetRandomObject();
        _wordsThatCanBeTargets.Remove(_currentTargetWord);
        _currentSprite = PictureOf(_currentTargetWord);
        return _currentTargetWord;
    }

    public bool IsCurrentTarget(Picture? possibleTarget) => possibleTarget?.Name == _currentTargetWord;
    public void PickRandomTheme() => _theme = (MyWordBookTheme)Chance.Int(0, Enum.GetValues<MyWordBookTheme>().Length);
    public MyWordBookTheme GetCurrentTheme() => _theme;

    public Picture GetNextSprite() => Chance.Float() < TargetPart ? _currentSprite!
        : _wordSprites.Where(picture => picture.Name != _currentTargetWord).GetRandomObject();

    Picture PictureOf(string word) => _wordSprites.Single(picture => picture.Name == word);
}

public enum MyWordBookTheme { Volcano, Island, Waterfall }

public class MyWordBookReviewPOCO
{
    public List<MyWordBookWords> Datasets = [];
}

public class MyWordBookWords
{
    public List<string> Words = [];
}
