using NV.Input;

/// <summary>
/// Pages of a story are put in order. There are two arrangements, named after how the pages lie at first: last, first, next (LFN) and
/// next, last, first (NLF).
/// </summary>
public class PutItInOrder : Component
{
    internal StateMachine _gamePlayFSM = null!;
    internal DragMultipleChoice _sortingPagesLFN = null!, _sortingPagesNLF = null!;

    /// <summary>The boxes for the pages, in their order.</summary>
    internal List<DropZone> _targetBoxesLFN = [], _targetBoxesNLF = [];

    /// <summary>The pages as they lie at first.</summary>
    internal List<Dragable> _dragablePagesLFN = [], _dragablePagesNLF = [];

    List<Dragable> _preKDragablePages = [];
    List<DropZone> _resetTargetBoxes = [];
    int _pageSwitch;

    /// <summary>Leaves the youngest only two pages to place: the first one can't be moved, and its box is closed.</summary>
    public void SetForPreK()
    {
        _pageSwitch = _gamePlayFSM.Get<int>("pageSwitch");
        var isNLF = _pageSwitch != 0;
        var (arrangement, boxes, pages) = isNLF
            ? (_sortingPagesNLF, _targetBoxesNLF, _dragablePagesNLF) : (_sortingPagesLFN, _targetBoxesLFN, _dragablePagesLFN);
        boxes[0].Close();
        pages[isNLF ? 2 : 1].IsOn = false;
        _resetTargetBoxes = [boxes[1], boxes[2]];
        _preKDragablePages = isNLF ? [pages[0], pages[1]] : [pages[2], pages[0]];
        arrangement.ResetDraggablesAndLocations(_preKDragablePages, _resetTargetBoxes);
    }

    /// <summary>Puts the first page of each story into its box.</summary>
    public void HangFirstPages()
    {
        foreach (var (page, box) in new[] { (_dragablePagesLFN[1], _targetBoxesLFN[0]), (_dragablePagesNLF[2], _targetBoxesNLF[0]) })
            page.Object.Position = box.Object.Position with { Z = page.Object.Position.Z };
    }

    /// <summary>What the pages tell that lie in the boxes, for the records.</summary>
    public string[] PlacedPages(SceneObject? board) => Texts(board?.Get<DragMultipleChoice>()?.GetResults(false, false) ?? []);
    public string[] RightPages(SceneObject? board) => Texts(board?.Get<DragMultipleChoice>()?.GetCorrects(false) ?? []);
    public string[] OfferedPages(SceneObject? board) => Texts((board?.Get<DragMultipleChoice>()?._draggables ?? [])
        .OrderBy(page => page.Home.X).Select(page => page.Object));

    /// <summary>The texts that say what each page tells.</summary>
    static string[] Texts(IEnumerable<SceneObject?> pages) => [.. pages.Select(page => page.Live is not { } known ? TrackingManager.Nothing
        : SubtitleManager.CaptionOf(known.Get<PlayAudioOnClick>()?.AudioClip) is { Length: > 0 } text ? text : known.Name)];
}
