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
    readonly List<Picture> _wordSprites = [];
    Picture? _currentSprite;

    /// <summary>How many words there are; each is asked for once.</summary>
    public int WordCount => _myWordBookWords.Words.Count;

    /// <summary>The picture of the present word.</summary>
    public Picture? TargetPicture => _currentSprite;

    /// <summary>Chooses the words and the place, and waits for all pictures. Words without one are left out.</summary>
    public IEnumerator<Wait> Setup(int dataset)
    {
        var all = JSONHelper.Read<MyWordBookReviewPOCO>(_json.Text).Datasets;
        _myWordBookWords = all.ElementAtOrDefault(dataset - 1) ?? new();
        if (dataset != 1) PickRandomTheme();
        List<string> words = [.. _myWordBookWords.Words.Where(word => word != "").Distinct()];
        yield return Start(LoadPictures(words));
        _myWordBookWords.Words = [.. words.Where(word => _wordSprites.Exists(picture => picture.Name == word))];
        if (_wordSprites.Count == 1) // it is told from others
            yield return Start(LoadPictures([.. all.SelectMany(others => others.Words).Where(word => word != "").Except(words)]));
        if (_wordSprites.Count == 1)
        {
            Log.Warning($"'{_json.Name}' leaves '{_wordSprites[0].Name}' out: there is no other picture.");
            _myWordBookWords.Words = [];
        }
        _wordsThatCanBeTargets.AddRange(_myWordBookWords.Words);
    }

    IEnumerator<Wait> LoadPictures(List<string> words)
    {
        var pictures = words.ConvertAll(word => AssetBundleManager.Instance!.LoadAssetAsync<Picture>(word));
        yield return Start(YieldableHelpers.WaitAll([.. pictures]));
        foreach (var (word, picture) in words.Zip(pictures))
        {
            if (picture.Success) picture.Result!.Name = word;
            else Log.Warning($"'{_json.Name}' leaves '{word}' out: it has no picture.");
        }
        _wordSprites.AddRange(pictures.Where(picture => picture.Success).Select(picture => picture.Result!));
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
