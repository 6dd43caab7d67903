using NV.Input;

namespace NV.Activities;

/// <summary>The pages of a very short book, side by side. Each grows while it is read, and what it says may fly into something.</summary>
public class ReadPages : Component
{
    const float Grown = 1.14f, GrowTime = 0.2f, FlyTime = 0.5f, Small = 0.15f;

    internal SmartText[] _pages = [];

    /// <summary>Something that the text of each page flies into. It wakes up with the second page.</summary>
    internal SceneObject? _into;

    /// <summary>Lets the thing that the texts fly into wait, before any page is read.</summary>
    public void Begin() => _into.Live?.Get<Animator>()?.Play("waits");

    /// <summary>Reads the pages aloud that the child doesn't read itself.</summary>
    public IEnumerator<Wait> Read(bool first, bool second, bool third)
    {
        bool[] areRead = [first, second, third];
        var count = 0;
        foreach (var (page, isRead) in _pages.Zip(areRead))
        {
            if (isRead && page.Object.IsActive) yield return Start(Read(page)); // what is left blank is to be found out
            if (_into.Live is not { } into) continue;
            yield return Start(Fly(page, into));
            if (++count == 2) into.Get<Animator>()?.Play("right");
        }
    }

    /// <summary>Says why an answer is wrong. After the first one, the pages that help are read once more.</summary>
    public IEnumerator<Wait> Explain(AudioClip? why, AudioClip? inSpanish, SceneObject[] helping, int misses)
    {
        yield return Start(SpokenText.Help(why, inSpanish));
        if (misses > 1) yield break;
        foreach (var page in helping.Select(thing => thing.GetBelow<SmartText>()).Intersect(_pages)) yield return Start(Read(page!));
    }

    /// <summary>Reads a page once more, on which the words that help are marked.</summary>
    public IEnumerator<Wait> ReadAgain(SceneObject? page, string words)
    {
        if (page.Live?.GetBelow<SmartText>() is not { } text) yield break;
        var plain = text.Text;
        if (words != "") text.SetText(plain.MarkPhrases([words], "<mark=#FFD766 padding=\"6,6,2,2\">"), true);
        yield return Start(Read(text, plain));
    }

    /// <summary>Reads one page again with the helping words marked, then the pages with further sentences that help.</summary>
    public IEnumerator<Wait> ReadAgain(SceneObject? page, string words, string[] further)
    {
        yield return Start(ReadAgain(page, words));
        foreach (var other in further.SelectMany(sentence => _pages.Where(other =>
            other.Text.PlaceOf(sentence) != null).Take(1)))
            yield return Start(Read(other));
    }

    /// <summary>Marks what one of the pages says, and no other.</summary>
    public void Point(SceneObject? thing)
    {
        foreach (var page in _pages)
        {
            page.UnHighlight(HighlightType.Mark);
            if (thing.Live?.GetBelow<SmartText>() == page)
                page.HighlightSubstring(0, page.Text.Length, "#FFD766", additive: false, HighlightType.Mark);
        }
    }

    IEnumerator<Wait> Read(SmartText page) => Read(page, page.Text);

    IEnumerator<Wait> Read(SmartText page, string text)
    {
        var paper = page.Object.Parent!;
        foreach (var other in _pages) Lights(other, other == page); // the same words may stand on several
        Tween.Scale(paper, Grown, GrowTime);
        yield return Start(SpokenText.Say(text));
        Tween.Scale(paper, 1, GrowTime);
        Lights(page, false);

        static void Lights(SmartText page, bool areLit) => page.Get<CuePointHighlighter>()?._isAside = !areLit;
    }

    static IEnumerator<Wait> Fly(SmartText page, SceneObject into)
    {
        var clue = page.Object.Copy(page.Object.Parent!.Parent, page.Object.Position);
        Tween.Move(clue, into.Position, FlyTime);
        yield return Tween.Scale(clue, Small, FlyTime);
        clue.Destroy();
    }
}
