using NV.Effects;
using NV.Input;

namespace NV.Activities.DecodableBooks;

/// <summary>
/// Turning pages: a side that goes is squeezed to nothing about the fold, and the back of its leaf unfolds on the other side.
/// </summary>
public partial class DecodableBookBase
{
    const float PageTurnTime = 1, AfterTurn = 0.1f, LabelFade = 0.25f;

    /// <summary>How far a page that turns lies in front of the others, and how far the page below it lies behind them.</summary>
    const float Apart = 20;

    /// <summary>The binding on the left, which a closed book lacks.</summary>
    internal SceneObject? _leftBinding;

    /// <summary>Whether pages change at once, as those on a screen do.</summary>
    protected bool _isFlat;

    bool _disablePageTurn;

    internal bool IsTurning => _disablePageTurn;

    /// <summary>Turns to the next page, and updates the progress bar.</summary>
    public virtual IEnumerator<Wait> TurnNextPage()
    {
        TurnToPage(CurrentPageNumber + 1, true);
        ShowProgress(StepOn(_proggressElement + 1));
        return WaitForTurn();
    }

    public IEnumerator<Wait> TurnBackPage()
    {
        TurnToPage(CurrentPageNumber - 1, true);
        return WaitForTurn();
    }

    /// <summary>Turns to a page at once, wherever it is. The machine hears "TurnToPage" also if nothing turns.</summary>
    /// <param name="setCompleted">The student is done with the page that is left.</param>
    public void TurnToPage(int pageNumber, bool setCompleted)
    {
        pageNumber = Math.Clamp(pageNumber, 0, _pages.Count - 1);
        if (pageNumber != CurrentPageNumber && !_disablePageTurn)
        {
            if (setCompleted) _highestCompletedPage = Math.Max(_highestCompletedPage, CurrentPageNumber);
            if (pageNumber > CurrentPageNumber) _proggressElement = Math.Max(_proggressElement, CurrentPageNumber);
            if (_isFlat) Show(pageNumber);
            else Start(Flip(pageNumber));
        }
        SendFsmEvent("TurnToPage");
    }

    public void NextTurnIndicator(bool Enabled) => NextPageCurl.Object.IsActive = Enabled && !IsLastPage;

    public virtual void PreviousTurnIndicator(bool Enabled) => PreviousPageCurl.Object.IsActive = Enabled && CurrentPageNumber != 0;

    public void BlinkPageTurnIndicators(bool forward, bool back)
    {
        if (forward && !IsLastPage)
        {
            Blink(NextPageCurl.Object);
            if (_nextPageCurlSpriteCopy.Live is { } copy) Blink(copy);
        }
        if (back && CurrentPageNumber > 0) Blink(PreviousPageCurl.Object);

        static void Blink(SceneObject indicator)
        {
            indicator.IsActive = true;
            var color = indicator.GetOrAdd<SwapColor>();
            (color.IsOn, color.Blink) = (true, true);
        }
    }

    public void StopBlinking()
    {
        foreach (var indicator in (SceneObject?[])[NextPageCurl.Object, PreviousPageCurl.Object, _nextPageCurlSpriteCopy])
            indicator.Live?.Get<SwapColor>()?.IsOn = false;
    }

    public IEnumerator<Wait> BlinkNextPageForSeconds(float time)
    {
        BlinkPageTurnIndicators(true, false);
        yield return Wait.Seconds(time);
        StopBlinking();
    }

    protected override void Created() => Keys.WasPressed += OnKey;
    protected override void Destroyed() => Keys.WasPressed -= OnKey;

    protected virtual void SetPageNumber() => _pageNumber.Text = string.Create(null, $"{CurrentPageNumber}/{NumberOfPages}");

    protected static void ShowProgress(int step) => ProgressManager.Instance.Live?.GoToProgress(step, false);

    protected static IEnumerator<Wait> WaitForTurn()
    {
        yield return Wait.Seconds(PageTurnTime + AfterTurn);
    }

    /// <summary>Lets swipes and arrow keys turn pages, as long as the student can also tap the corners.</summary>
    void Follow(SwipeInput? swipes)
    {
        swipes?.SwipeLeft += WantNext;
        swipes?.SwipeRight += WantPrevious;
    }

    void OnKey(KeyEvent key)
    {
        if (key.Key == Key.RightArrow) Tap(NextPageCurl);
        else if (key.Key == Key.LeftArrow) Tap(PreviousPageCurl);
    }

    void WantNext(object? sender, PointerEventArgs args) => Tap(NextPageCurl);
    void WantPrevious(object? sender, PointerEventArgs args) => Tap(PreviousPageCurl);

    static void Tap(Clickable curl)
    {
        if (curl.Enabled && curl.Object.IsActiveInScene) curl.Tap(SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(curl.Object)));
    }

    void Show(int number)
    {
        var from = CurrentPage;
        from.UnHighlightAll();
        _pages[number].Object.IsActive = true;
        Open(from, _pages[number], number);
    }

    IEnumerator<Wait> Flip(int number)
    {
        _disablePageTurn = true;
        DecodablePage from = CurrentPage, to = _pages[number];
        try
        {
            foreach (var spot in from.HotSpots) spot.IsActive = false;
            from.UnHighlightAll();
            Tween.Fade(_pageNumber.TextComponent, 0, LabelFade);
            PreviousTurnIndicator(false);
            NextTurnIndicator(false);
            to.Object.IsActive = true;
            Turn(from, to, isForward: number > CurrentPageNumber);
            yield return Wait.Seconds(PageTurnTime);
        }
        finally // also if it is broken off
        {
            if (!from.IsDestroyed && !to.IsDestroyed) Open(from, to, number);
        }
    }

    void Turn(DecodablePage from, DecodablePage to, bool isForward)
    {
        var (going, coming, below) = isForward ? (from.TextSide, to._left, to.TextSide) : (from._left, to.TextSide, to._left);
        var isLeaf = going != null && coming != null;
        var seconds = isLeaf ? PageTurnTime / 2 : PageTurnTime;
        if (below != null) Lay(below, Apart, 1);
        if (going != null)
        {
            Lay(going, -Apart, 1);
            Tween.Scale(going, Axis.X, 0, seconds).Ease(Ease.InSine);
        }
        if (coming != null) Unfold(coming, -Apart);
        if (_leftBinding.Live is not { } binding) return;
        if (from._left == null && isForward) Unfold(binding, binding.LocalPosition.Z);
        else if (to._left == null && !isForward) Tween.Scale(binding, Axis.X, 0, seconds).Ease(Ease.InSine);

        void Unfold(SceneObject side, float z)
        {
            Lay(side, z, 0);
            Tween.Scale(side, Axis.X, 1, seconds).Ease(Ease.OutSine).Delay(isLeaf ? seconds : 0);
        }
    }

    /// <summary>Lays the book open at a page, with everything where it belongs.</summary>
    void Open(DecodablePage from, DecodablePage to, int number)
    {
        _disablePageTurn = false;
        foreach (var side in (SceneObject?[])[from._left, from.TextSide, to._left, to.TextSide])
        {
            if (side == null) continue;
            Tweens.Stop(side);
            Lay(side, 0, 1);
        }
        from.Object.IsActive = false;
        CurrentPageNumber = number;
        foreach (var spot in to.HotSpots) spot.IsActive = true;
        var isDone = _highestCompletedPage >= number;
        PreviousTurnIndicator(isDone && number != 0);
        NextTurnIndicator(isDone && number < NumberOfPages);
        SetPageNumber();
        if (number != 0) Tween.Fade(_pageNumber.TextComponent, 1, LabelFade);
    }

    static void Lay(SceneObject side, float z, float width)
    {
        side.LocalPosition = side.LocalPosition with { Z = z };
        side.LocalScale = side.LocalScale with { X = width };
    }
}
