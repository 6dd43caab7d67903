using AssetBundles;
using NV.Input;

namespace NV.Activities.AnswerOnYourOwn;

/// <summary>Leads back to what tells more: the book turns to the page, the lamp shines on the place, and that is read.</summary>
public class LampLight : Component
{
    const float TurnTime = 0.25f, Shines = 1.2f;
    const string PageGroup = "PageGroup", LastGroup = "PageGroupEnd";

    static readonly Color _lit = "#FFDF7E";

    internal SceneObject _off = null!, _on = null!;

    /// <summary>The beam from the lamp to the left, one unit long.</summary>
    internal SceneObject _beam = null!;

    /// <summary>A picture that lies over a page.</summary>
    internal Sprite _overlay = null!;

    TimeToRead.TimeToRead? _book;

    /// <summary>Says that there is more to know, and shows it as the question wants it to be shown.</summary>
    public IEnumerator<Wait> Help(StateMachine question)
    {
        var book = question.Get<SceneObject?>("TTR_GO");
        foreach (var clip in question.Get<string[]>("FeedbackMainAudios") ?? []) yield return Start(SpokenText.Say(clip));
        yield return Start(question.Get<AnswerOnYourOwnFeedBack2Type>("FeedbackType") switch
        {
            AnswerOnYourOwnFeedBack2Type.Graphic => ShowPicture(book, question.Get<int>("FeedbackPage"),
                question.Get<bool>("GraphicOnLeft"), question.Get<string>("GraphicOverlay") ?? ""),
            AnswerOnYourOwnFeedBack2Type.None => Enumerable.Empty<Wait>().GetEnumerator(),
            _ => ShowTexts(book, question.Get<int[]>("FeedbackPages") ?? [], question.Get<bool[]>("FeedbackOnLeftPage") ?? [],
                question.Get<string[]>("FeedbackTexts") ?? [], question.Get<string[]>("FeedbackAudios") ?? []),
        });
    }

    /// <summary>Opens the book where the text of the new question stands.</summary>
    public IEnumerator<Wait> OpenAt(SceneObject? book, int group)
    {
        GoOut();
        if (book.Live?.GetBelow<StateMachine>() is not { } pages) yield break;
        while (pages is { IsDestroyed: false } && pages.Get<int>(PageGroup) == 0) yield return Wait.Frame; // it is still being set up
        if (group > 0 && pages.Get<int>(PageGroup) != group) Turn(pages, group);
    }

    /// <summary>Texts on their pages, one after the other. What isn't in the book is only heard.</summary>
    public IEnumerator<Wait> ShowTexts(SceneObject? book, int[] groups, bool[] onLeft, string[] texts, string[] clips)
    {
        foreach (var (i, text) in texts.Index())
        {
            if (book.Live?.Get<TimeToRead.TimeToRead>() is not { } open) yield break;
            if (open.PageWith(text, 2 * groups[i] + (onLeft[i] ? 0 : 1)) is > 0 and var number)
            {
                yield return Start(Open(book, number / 2));
                var page = number % 2 == 0 ? open._leftPageText : open._rightPageText;
                page.MarkSentence(text, 0, _lit, 0);
                Shine(page.SubstringRect(text, 0).Center);
            }
            yield return Start(SpokenText.Say(clips[i]));
            yield return Wait.Seconds(TurnTime);
        }
        SetOpen(true);
    }

    public IEnumerator<Wait> ShowPicture(SceneObject? book, int group, bool isOnLeft, string name)
    {
        yield return Start(Open(book, group));
        if (_book.Live is not { } open) yield break;
        var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(name);
        while (!picture.IsComplete()) yield return Wait.Frame;
        _overlay.Picture = picture.Result;
        _overlay.Object.IsActive = picture.Success;
        var place = (isOnLeft ? open._leftPageSprite : open._rightPageRenderer).Object.Position;
        _overlay.Object.Position = place with { Z = _overlay.Object.Position.Z };
        Shine(new(place.X, place.Y));
        yield return Wait.Seconds(Shines);
        SetOpen(true);
    }

    /// <summary>Puts the light out, so that nothing stands out any more.</summary>
    public void GoOut()
    {
        _on.IsActive = _beam.IsActive = _overlay.Object.IsActive = false;
        _off.IsActive = true;
        if (_book.Live is not { } book) return;
        foreach (var page in (SmartText[])[book._leftPageText, book._rightPageText]) page.UnHighlight(HighlightType.Mark);
    }

    protected override void Created() => GoOut();

    IEnumerator<Wait> Open(SceneObject? thing, int group)
    {
        GoOut();
        _book = thing.Live?.Get<TimeToRead.TimeToRead>();
        if (thing.Live?.GetBelow<StateMachine>() is not { } pages) yield break;
        Turn(pages, group);
        do yield return Wait.Frame;
        while (pages is { IsDestroyed: false, ActiveStateName: not "Lie open" });
        SetOpen(false);
        yield return Wait.Seconds(TurnTime);
    }

    /// <summary>Turns to a group of pages. The book has none before its first or after its last one.</summary>
    static void Turn(StateMachine pages, int group)
    {
        pages.Set(PageGroup, Math.Max(1, Math.Min(group, pages.Get<int>(LastGroup))));
        pages.Send("Turn");
    }

    /// <summary>Lets pages be turned, or not: nobody turns them while something is shown.</summary>
    void SetOpen(bool isOpen)
    {
        foreach (var button in _book.Live?.Object.GetAllBelow<Clickable>(withInactive: true) ?? []) button.Enabled = isOpen;
    }

    void Shine(Vector2 place)
    {
        (_on.IsActive, _off.IsActive, _beam.IsActive) = (true, false, true);
        var from = _beam.Position;
        var way = place - new Vector2(from.X, from.Y);
        _beam.LocalAngle = MathF.Atan2(-way.Y, -way.X) * 180 / MathF.PI;
        _beam.LocalScale = new(0, 1, 1);
        Tween.Scale(_beam, Axis.X, way.Length(), TurnTime);
    }
}
