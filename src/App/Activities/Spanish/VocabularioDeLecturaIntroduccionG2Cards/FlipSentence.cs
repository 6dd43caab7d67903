namespace NV.Activities.VocabularioDeLecturaIntroduccionG2Cards;

/// <summary>A sentence on three pages. The first and the last turn over: it begins and ends otherwise then, and is read again.</summary>
public class FlipSentence : Component
{
    const float FlipTime = 0.4f;

    /// <summary>The pages from left to right.</summary>
    internal WordPicture[] _pages = [];

    string[][] _texts = [];
    readonly HashSet<int> _turned = [];

    /// <summary>Whether all pages have been turned over that say something else then.</summary>
    public bool IsAllSeen => _texts.Index().All(page => page.Item.Length < 2 || _turned.Contains(page.Index));

    public IEnumerator<Wait> Open(string beginning, string otherBeginning, string middle, string ending, string otherEnding)
    {
        _turned.Clear();
        _texts = [Ways(beginning, otherBeginning), [middle], Ways(ending, otherEnding)];
        foreach (var (page, texts) in _pages.Zip(_texts)) yield return page.Start(page.Show(texts[0]));
        yield return Start(Read());
    }

    public IEnumerator<Wait> Turn(SceneObject? tapped)
    {
        var index = Array.FindIndex(_pages, page => page.Object == tapped);
        if (index < 0 || _texts[index].Length < 2) yield break;
        var page = _pages[index];
        _turned.Add(index);
        Tween.Scale(page.Object, new Vector3(1, 0, 1), FlipTime / 2);
        yield return Wait.Seconds(FlipTime / 2);
        yield return page.Start(page.Show(_texts[index].First(text => text != page.Word)));
        Tween.Scale(page.Object, Vector3.One, FlipTime / 2);
        yield return Wait.Seconds(FlipTime / 2);
        yield return Start(Read());
    }

    static string[] Ways(string one, string other) => other == "" || other == one ? [one] : [one, other];

    IEnumerator<Wait> Read()
    {
        foreach (var page in _pages) yield return page.Start(page.Say());
    }
}
