using AssetBundles;
using NV.Input;

namespace NV.Activities;

/// <summary>Pages of which one is open, and whose parts are looked for: titles, captions, bold words.</summary>
public class PagesWithParts : Component
{
    const float TurnTime = 0.2f, ComeTime = 0.4f, WrongTime = 0.7f;

    static readonly Color _rightColor = "#35B46C", _wrongColor = "#F0483E";

    /// <summary>The objects that hold the pages, one for each dataset.</summary>
    internal SceneObject[] _books = [];

    /// <summary>Whether what was found stays marked.</summary>
    internal bool _keepsFound;

    /// <summary>A figure that comes to the chosen part, and touches it with its tip.</summary>
    internal SceneObject? _visitor;
    internal Vector3 _tip;

    /// <summary>Whether the figure stays beside the page, and only looks at the part from there.</summary>
    internal bool _isAside;

    /// <summary>How many seconds the figure takes to draw the line; 0 where it doesn't draw.</summary>
    internal float _drawTime;

    /// <summary>The buttons that turn the pages. After the last page comes the first one again.</summary>
    internal SceneObject? _next, _back;

    SceneObject? _book;
    PagePart? _chosen;
    Vector3 _home;

    /// <summary>The page that is open, counted from 0.</summary>
    public int Page { get; private set; }

    public int PageCount => _book.Live?.Children.Count ?? 0;

    /// <summary>What can be read on the part that was chosen last.</summary>
    public string Chosen => _chosen.Live?.Object.Name ?? "";

    /// <summary>The part that was chosen last.</summary>
    public SceneObject? Found => _chosen.Live?.Object;

    /// <summary>All parts that can be chosen on the open page, and the right ones of the other pages.</summary>
    public string[] Offered => [.. Parts.Where(part => CorrectAnswer.IsRight(part.Object)
        || part is { Object.IsActiveInScene: true } && part.Get<Clickable>() is { IsOn: true })
        .Select(part => part.Object.Name).Distinct(Wording.Comparer)];

    /// <summary>What can be read on the right parts of all pages.</summary>
    public string[] Right =>
        [.. Parts.Where(part => CorrectAnswer.IsRight(part.Object)).Select(part => part.Object.Name).Distinct(Wording.Comparer)];

    IEnumerable<PagePart> Parts => _book.Live?.GetAllBelow<PagePart>(withInactive: true) ?? [];

    /// <summary>The chosen part, if it is right; else a right one on the open page, or on another page.</summary>
    PagePart? RightPart => Parts.Where(part => CorrectAnswer.IsRight(part.Object))
        .OrderBy(part => part == _chosen ? 0 : part.Object.IsActiveInScene ? 1 : 2).FirstOrDefault();

    /// <summary>Whether a touch is an answer: anything is but one that turns the page, which it does.</summary>
    public bool IsAnswer(SceneObject? touched)
    {
        var by = touched == null ? 0 : touched == _next ? 1 : touched == _back ? -1 : 0;
        if (by == 0) return true;
        Open((Page + by + PageCount) % PageCount);
        var sheet = _book!.Children[Page];
        sheet.LocalScale = new(0.9f, 1, 1);
        Tween.Scale(sheet, 1, TurnTime);
        return false;
    }

    /// <summary>Brings the pages of a dataset.</summary>
    public void Begin(int dataset)
    {
        foreach (var book in _books) book.IsActive = false;
        _book = _books[Math.Clamp(dataset, 1, _books.Length) - 1];
        _book.IsActive = true;
        if (_visitor.Live is { } visitor) _home = visitor.Position;
        Open(0);
    }

    public void Open(int page)
    {
        Page = Math.Clamp(page, 0, PageCount - 1);
        foreach (var (i, sheet) in _book!.Children.Index()) sheet.IsActive = i == Page;
    }

    /// <summary>Reads what can be read on the open page to whoever asks for the question again.</summary>
    public IEnumerator<Wait> ReadToWhoeverAsks()
    {
        var lines = _book!.Children[Page].GetAllBelow<Label>().SelectMany(text => SmartText.LinesOf(text.Text));
        var clips = AssetBundleManager.Instance!.LoadAssetsAsync<AudioClip>(lines, supressFileNotFound: true);
        while (!clips.IsComplete()) yield return Wait.Frame;
        AudioManager.Instance.Live?.AddToInstruction(clips.Result);
    }

    /// <summary>The page nearest to the given one that has a right part; the given one if there is none.</summary>
    public int PageWithRight(int page) => Enumerable.Range(0, PageCount).Where(number => _book!.Children[number].GetAllBelow<PagePart>(true)
        .Exists(part => CorrectAnswer.IsRight(part.Object))).OrderBy(number => Math.Abs(number - page)).FirstOrDefault(page);

    /// <summary>The parts of a kind, or with a name.</summary>
    public SceneObject?[] PartsOf(string what) => [.. Parts.Where(part => part.Is(what)).Select(part => part.Object)];

    /// <summary>What can be read on the first part of a kind.</summary>
    public string NameOf(string kind) => Parts.FirstOrDefault(part => part._kind.Says(kind))?.Object.Name ?? "";

    public string NameIn(SceneObject? part) => part.Live?.Name ?? "";

    public SceneObject? PageAt(int page) => _book.Live?.Children.ElementAtOrDefault(page);

    /// <summary>Lets parts be tapped only, and not be dragged any more.</summary>
    public void StopDragging()
    {
        foreach (var part in Parts) part.Get<Dragable>()?.IsOn = false;
    }

    /// <summary>Says which parts are right, by their kind or their name.</summary>
    public void Ask(string what, string skill) => AskForAny([what], skill);

    /// <summary>Says which parts are right by any of several kinds or names.</summary>
    public void AskForAny(string[] what, string skill)
    {
        _chosen = null;
        GoHome();
        foreach (var part in Parts)
        {
            if (!_keepsFound) part.Clear();
            CorrectAnswer.Mark(part.Object, Array.Exists(what, part.Is), skill);
        }
        if (RightPart == null) Log.Error($"The pages have no '{string.Join("', '", what)}'.");
    }

    /// <summary>The number of a part: 0 for a right one; the wrong ones are counted from 1.</summary>
    public int NumberOf(SceneObject? part)
    {
        _chosen = part.Live?.Get<PagePart>();
        return CorrectAnswer.IsRight(part) ? 0
            : 1 + Parts.Where(known => !CorrectAnswer.IsRight(known.Object)).Select(known => known.Object).ToList().IndexOf(part!);
    }

    public IEnumerator<Wait> ShowWrong()
    {
        if (_chosen.Live is not { } part) yield break;
        if (!part.IsFound) yield return Start(Visit(part, _wrongColor));
        if (!_isAside) GoHome(); // it would hide what is read
        if (!part.IsFound) part.Refuse();
        AudioManager.PlayOutcome(false);
        part.Object.Shake();
        yield return Wait.Seconds(WrongTime);
        if (!part.IsFound) part.Clear();
        GoHome();
    }

    /// <summary>Marks what the child has found, or what it should have found.</summary>
    public IEnumerator<Wait> ShowRight()
    {
        if (RightPart is not { } part) yield break;
        _chosen = part;
        yield return Start(Visit(part, _rightColor));
        part.Keep();
        if (!_isAside) GoHome();
        AudioManager.PlayOutcome(true);
        _visitor.Live?.Get<Animator>()?.Play("right");
        ProgressManager.Instance.Live?.BringCoinFrom(part.Object);
    }

    IEnumerator<Wait> Visit(PagePart part, Color color)
    {
        if (_visitor.Live is { } visitor)
        {
            visitor.Get<Animator>()?.Play("waits");
            var place = part.Object.ToWorld(part._outline[0]) - _tip;
            if (_isAside) place = visitor.Position with { Y = part.Object.Position.Y };
            yield return Tween.Move(visitor, place with { Z = visitor.Position.Z }, ComeTime);
        }
        yield return Start(part.Draw(color, _drawTime, _drawTime > 0 ? _visitor : null, _tip));
    }

    void GoHome()
    {
        if (_visitor.Live is not { } visitor || visitor.Position == _home) return;
        visitor.Get<Animator>()?.Play("waits");
        Tween.Move(visitor, _home, ComeTime);
    }
}
