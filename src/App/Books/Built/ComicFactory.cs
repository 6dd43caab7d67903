using NV.Input;

namespace NV.Books;

/// <summary>
/// A comic: all panels lie on one large page, and the camera goes from one to the next, while the others are dim. At its end it can show
/// them all.
/// </summary>
public class ComicFactory : BookFactory
{
    /// <summary>Half the height that the camera sees when the corners have their own size.</summary>
    const float UsualView = 3;

    /// <summary>The width and height of the play area, in which all panels are to be seen.</summary>
    const float PlayWidth = 8, PlayHeight = 6;

    static readonly Color _dim = new(0.5f, 0.5f, 0.5f);

    public bool ViewEntireComicOnLastPage;

    /// <summary>Uses the lists of this component, and not those of the document.</summary>
    public bool UsePageAndPositionValues;

    /// <summary>The places where the panels lie.</summary>
    public List<Vector3> pagePos = [new(0, 0, 0), new(8, 0, 0), new(12, 6, 0), new(16, 0, 0), new(0, -12, 0), new(-4, -6, 0)];

    /// <summary>Where the camera stands for each, and as z half the height that it sees.</summary>
    public List<Vector3> cameraPositions = [new(0, 0, 3), new(8.4f, 0, 2.25f), new(9.333f, 4, 5), new(14, 0, 5), new(6.75f, -4, 11),
        new(-4, -6, 3)];

    bool _viewingEntireComic;

    /// <summary>Whether the panel that is being read can be touched, or all of them while all are seen.</summary>
    public override bool Interactable
    {
        get => base.Interactable;
        set
        {
            base.Interactable = value;
            if (value) SwitchOnWhatIsSeen();
        }
    }

    public override IEnumerator<Wait> TurnToPage(int page) => ComicTurnToPage(page, false);

    /// <param name="force">Also to the panel that is being read.</param>
    public IEnumerator<Wait> ComicTurnToPage(int page, bool force)
    {
        if (!CanTurn(page, !force && page == CurrentPage && !_viewingEntireComic, PageExists(page))) yield break;
        GoTo(page, TurnSpeed);
        yield return Wait.Seconds(TurnSpeed);
    }

    public override void SetPage(int pageIndex)
    {
        if (PageExists(pageIndex)) GoTo(pageIndex, 0);
    }

    /// <summary>Shows all panels at once.</summary>
    public void ViewEntireComic(float transitionTime)
    {
        var shown = _pages.SelectMany(page => page.PageGameObject.GetAllBelow<Sprite>()).Select(sprite => sprite.Bounds).ToList();
        if (shown.Count == 0) return;
        var min = shown.Select(bounds => bounds.Min).Aggregate(Vector3.Min);
        var max = shown.Select(bounds => bounds.Max).Aggregate(Vector3.Max);
        var size = max - min;
        ClearColors();
        FocusOnPage((min + max) / 2, UsualView * Math.Max(1, Math.Max(size.X / PlayWidth, size.Y / PlayHeight)), transitionTime);
        _viewingEntireComic = true;
        SwitchOnWhatIsSeen();
    }

    /// <summary>Brings the camera, and the corners with it, before a place.</summary>
    /// <param name="scale">Half the height that it sees then.</param>
    public void FocusOnPage(Vector3 position, float scale, float time)
    {
        if (Camera.Main is not { } camera) return;
        Tween.Resize(camera, scale, time).Ease(Ease.Linear);
        Tween.Move(camera.Object, position with { Z = camera.Object.Position.Z }, time).Ease(Ease.Linear);
        if (PreviousPageCurl.Parent is { } corners) Tween.Scale(corners, scale / UsualView, time).Ease(Ease.Linear);
    }

    public void LayoutComic()
    {
        for (var i = 0; i < _pages.Count; i++)
        {
            var page = _pages[i].PageGameObject;
            page.Position = PlaceIn(pagePos, _poco.PagePositions, i) with { Z = page.Position.Z };
        }
    }

    public void ClearColors()
    {
        foreach (var page in _pages) Tint(page, Color.White);
    }

    protected override void PreBuildModifyPoco()
    {
        _poco.DoubleSided = false;
        if (UsePageAndPositionValues) return;
        pagePos = _poco.PagePositions.ConvertAll(place => place.Vector);
        cameraPositions = _poco.ZoomPositions.ConvertAll(place => place.Vector);
    }

    protected override void BookBuildingComplete()
    {
        foreach (var page in _pages) page.SetActive(true);
        if (Camera.Main is { } camera) PreviousPageCurl.Parent?.MoveTo(camera.Object);
        LayoutComic();
        base.BookBuildingComplete();
        Interactable = false;
        ClearColors();
    }

    void GoTo(int page, float seconds)
    {
        CurrentPage = page;
        _viewingEntireComic = false;
        if (ViewEntireComicOnLastPage && IsOnLastPage())
        {
            ViewEntireComic(seconds);
            return;
        }
        SwitchOnWhatIsSeen();
        for (var i = 0; i < _pages.Count; i++) Tint(_pages[i], i == page ? Color.White : _dim);
        var view = PlaceIn(cameraPositions, _poco.ZoomPositions, page);
        FocusOnPage(view, view.Z, seconds);
    }

    void SwitchOnWhatIsSeen()
    {
        foreach (var clickable in LivingClickables)
            clickable.Enabled = _viewingEntireComic || clickable.Object.IsBelow(GetCurrentPageGameObject);
    }

    /// <summary>
    /// Where a panel lies: if the component has no places of its own, where the document has it. Those for which there is no place stay
    /// with the last that has one.
    /// </summary>
    static Vector3 PlaceIn(List<Vector3> own, List<JsonVector3> document, int page)
    {
        var places = own.Count > 0 ? own : document.ConvertAll(static place => place.Vector);
        return places.Count == 0 ? new(0, 0, UsualView) : places[Math.Min(page, places.Count - 1)];
    }

    static void Tint(BookPageData page, Color color)
    {
        foreach (var sprite in page.PageGameObject.GetAllBelow<Sprite>(withInactive: true)) sprite.Color = color;
    }
}
