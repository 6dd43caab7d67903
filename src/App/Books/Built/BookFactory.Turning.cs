using NV.Effects;
using NV.Input;

namespace NV.Books;

/// <summary>
/// Turning pages: one that goes is squeezed to nothing about the fold, and the back of its sheet, if that is a page, unfolds on the other
/// side.
/// </summary>
public partial class BookFactory
{
    bool _isTurning;

    public IEnumerator<Wait> TurnToNextPage() => TurnToPage(CurrentPage + 1);
    public IEnumerator<Wait> TurnToPreviousPage() => TurnToPage(CurrentPage - (_poco.DoubleSided ? 2 : 1));

    /// <summary>Turns page after page until the book is open at this one. Nothing can be touched meanwhile.</summary>
    public virtual IEnumerator<Wait> TurnToPage(int page)
    {
        var target = RightPageOf(page);
        if (!CanTurn(page, target == CurrentPage, PageExists(target))) yield break;
        var wasInputOff = Clickable.InputDisabled;
        (_isTurning, Clickable.InputDisabled) = (true, true);
        (PreviousPageCurl.IsActive, NextPageCurl.IsActive) = (false, false);
        try
        {
            foreach (var wait in Turn(target)) yield return wait;
        }
        finally // also if it is broken off
        {
            SetPage(target);
            (_isTurning, Clickable.InputDisabled) = (false, wasInputOff);
        }
    }

    /// <summary>Opens the book at a page at once, without turning others.</summary>
    public virtual void SetPage(int pageIndex)
    {
        for (var i = 0; i < _pages.Count; i++)
        {
            Tweens.Stop(_pages[i].PageGameObject);
            Lay(i, default, Vector3.One).IsActive = false;
        }
        CurrentPage = RightPageOf(pageIndex);
        if (!PageExists(CurrentPage)) return;
        _pages[CurrentPage].SetActive(true);
        if (DoubleSided && PageExists(CurrentPage - 1)) Lay(CurrentPage - 1, DOUBLE_SIDED_LEFT_PAGE_POSITION, Vector3.One);
    }

    /// <summary>Shows the corners of pages that can be turned.</summary>
    public void ShowPageCurls(bool next, bool previous)
    {
        PreviousPageCurl.IsActive = previous && CurrentPage > (_poco.DoubleSided ? 1 : 0);
        NextPageCurl.IsActive = next && CurrentPage < _pages.Count - 1;
    }

    internal void PulseCurls(bool isOn)
    {
        foreach (var curl in (SceneObject[])[PreviousPageCurl, NextPageCurl]) curl.Get<PulseScale>()?.IsOn = isOn;
    }

    /// <summary>Whether a page can be turned. If not, the log says why.</summary>
    private protected bool CanTurn(int page, bool isThere, bool exists)
    {
        var reason = isThere ? "Book already on page." : !exists ? "Page out of bounds." : _isTurning ? "Book is turning already." : null;
        if (reason != null) Log.Warning(string.Format(InvalidTurn, page, reason));
        return reason == null;
    }

    /// <summary>The page that says where the book is open: of two that lie side by side, the right one.</summary>
    int RightPageOf(int page) => _poco.DoubleSided && page % 2 == 0 ? page + 1 : page;

    float SheetTime => _poco.DoubleSided ? TurnSpeed / 2 : TurnSpeed;

    IEnumerator<Wait> Turn(int target)
    {
        var isForward = CurrentPage < target;
        var step = (isForward ? 1 : -1) * (_poco.DoubleSided ? 2 : 1);
        if (MultiPageDelay <= 0 && !_poco.DoubleSided) SetPage(target);
        else
            for (int i = CurrentPage + step, turned = 1; i != target + step; i += step, turned++)
            {
                var pause = Math.Max(0.1f, MultiPageDelay * (1f / (turned + 1) + 0.5f));
                if (_poco.DoubleSided && !isForward) HandleDoublePageTurnBack(i);
                else
                {
                    Lay(i, new(0, 0, 0.25f * turned * step), new(isForward ? 1 : 0, 1, 1));
                    if (isForward) ScalePageForward(i - step);
                    else ScalePageBack(i);
                }
                if (i != target) yield return Wait.Seconds(pause);
            }
        yield return Wait.Seconds(TurnSpeed);
    }

    void ScalePageForward(int page) => Squeeze(page, 0, SheetTime).Then(() => ResetPage(page, 1));

    void ScalePageBack(int page) => Squeeze(page, 1, SheetTime).Then(() => ResetPage(_poco.DoubleSided ? page : page + 1, -1));

    /// <summary>Takes a page away, and unfolds what is on the back of its sheet.</summary>
    void ResetPage(int page, int direction)
    {
        if (!PageExists(page)) return;
        Lay(page, default, Vector3.One).IsActive = false;
        if (!_poco.DoubleSided || direction == 0) return;
        var back = page + direction;
        var sheet = Lay(back, new(0, 0, -1), new(0, 1, 1));
        Squeeze(back, 1, SheetTime).Then(() =>
        {
            sheet.LocalPosition = sheet.LocalPosition with { Z = 0 };
            ResetPage(page - direction, 0);
        });
        if (direction > 0) Tween.MoveLocal(sheet, Axis.X, DOUBLE_SIDED_LEFT_PAGE_POSITION.X, SheetTime).Ease(Ease.Linear);
    }

    /// <param name="page">The right one of the two that are to be seen.</param>
    void HandleDoublePageTurnBack(int page)
    {
        var left = Lay(page - 1, DOUBLE_SIDED_LEFT_PAGE_POSITION with { Z = 2 - 1.5f * page / _pages.Count }, Vector3.One);
        var sheet = Lay(page + 1, DOUBLE_SIDED_LEFT_PAGE_POSITION, Vector3.One);
        Tween.MoveLocal(sheet, Axis.X, 0, SheetTime).Ease(Ease.Linear);
        Squeeze(page + 1, 0, SheetTime).Then(() =>
        {
            left.LocalPosition = left.LocalPosition with { Z = 0 };
            ResetPage(page + 1, -1);
        });
    }

    Tween Squeeze(int page, float width, float seconds) =>
        Tween.Scale(_pages[page].PageGameObject, Axis.X, width, seconds).Ease(Ease.Linear);

    SceneObject Lay(int number, Vector3 place, Vector3 scale)
    {
        var page = _pages[number].PageGameObject;
        (page.LocalPosition, page.LocalScale, page.IsActive) = (place, scale, true);
        return page;
    }
}
