using System.Globalization;
using NV.Effects;
using NV.Input;

// The numbers of the book's pages. Arrows bring those for which there is no room.
public partial class UnderstandWhatIRead
{
    /// <summary>The part of a page's button that is shown while the page is open.</summary>
    internal const string Selected = "Selected";

    /// <summary>How many buttons of pages can be seen at once.</summary>
    internal const int MostPageButtons = 7;

    /// <summary>The object that holds the buttons of the cover and of the first page, of which those of the others are copies.</summary>
    internal SceneObject _pageButtons = null!;

    internal Clickable _leftArrow = null!, _rightArrow = null!;

    /// <summary>How far it is from one button to the next.</summary>
    internal Vector3 _buttonOffset = new(0.46f, 0, 0);

    /// <summary>The buttons of the pages, and whether each can be opened.</summary>
    readonly OrderedDictionary<Clickable, bool> _numberButtons = [];
    Clickable? _curSelectedNumberButton;
    bool _scrollArrowsActive;

    /// <summary>The last page that can be opened in this part of the book; 0 if all can.</summary>
    int _pageNumberLimit;

    int FirstVisibleButton => _numberButtons.Keys.ToList().FindIndex(button => button.Object.IsActive);

    /// <summary>Turns to the page of a button.</summary>
    public void PageTurn(SceneObject pageButton)
    {
        if (_book.Live is not { } book || pageButton.Get<Clickable>() is not { } button) return;
        Show(button);
        Tidy();
        var page = _numberButtons.IndexOf(button);
        book.TurnToPage(page, false);
        book._readButton!.Object.IsActive = page > 0;
    }

    /// <param name="scrollDist">How many earlier pages come; later ones if it is negative.</param>
    public void ScrollPageButtons(int scrollDist)
    {
        if (!_scrollArrowsActive) return;
        var was = FirstVisibleButton;
        var first = Math.Clamp(was - scrollDist, 0, _numberButtons.Count - MostPageButtons);
        _pageButtons.LocalPosition += (was - first) * _buttonOffset;
        foreach (var (page, button) in _numberButtons.Keys.Index())
            button.Object.IsActive = page >= first && page < first + MostPageButtons;
        UpdateScrollArrows();
    }

    /// <summary>An arrow can be used while a page that can be opened is hidden on its side.</summary>
    public void UpdateScrollArrows()
    {
        if (!_scrollArrowsActive) return;
        var allowed = Enumerable.Range(0, _numberButtons.Count).Where(page => _numberButtons.GetAt(page).Value).ToList();
        var first = FirstVisibleButton;
        _leftArrow.Enabled = allowed.Count > 0 && allowed[0] < first;
        _rightArrow.Enabled = allowed.Count > 0 && allowed[^1] >= first + MostPageButtons;
    }

    public void EnablePageButtons(bool enable)
    {
        foreach (var (button, isAllowed) in _numberButtons) button.Enabled = enable && isAllowed;
        if (enable) UpdateScrollArrows();
        else _leftArrow.Enabled = _rightArrow.Enabled = false;
    }

    /// <summary>Lets the buttons of the pages beckon that tell more.</summary>
    public void StartBlinkingFeedbackPages()
    {
        foreach (var page in _currentFeedbackPages) _numberButtons.GetAt(page).Key.Object.GetOrAdd<PulseScale>();
    }

    public void StopBlinkingFeedbackPages()
    {
        foreach (var page in _currentFeedbackPages) _numberButtons.GetAt(page).Key.Get<PulseScale>()?.Destroy();
    }

    void BuildPageButtons(int lastPage)
    {
        var template = _pageButtons.Children[1];
        for (var page = 0; page <= lastPage; page++)
        {
            var button = page < 2 ? _pageButtons.Children[page] : template.Copy(_pageButtons);
            if (page > 1) button.Name = string.Create(CultureInfo.InvariantCulture, $"pageButton{page}");
            foreach (var label in button.GetAllBelow<Label>(withInactive: true)) label.Text = page.ToString(CultureInfo.InvariantCulture);
            _numberButtons.Add(button.Get<Clickable>()!, true);
        }
        _scrollArrowsActive = _numberButtons.Count > MostPageButtons;
        _leftArrow.Object.IsActive = _rightArrow.Object.IsActive = _scrollArrowsActive;
        var visible = Math.Min(_numberButtons.Count, MostPageButtons);
        foreach (var (page, button) in _numberButtons.Keys.Index())
        {
            button.Object.LocalPosition = (page - (visible - 1) / 2f) * _buttonOffset;
            button.Object.IsActive = page < visible;
        }
        ResetPageButtons(_pageNumberLimit);
    }

    void SelectPageButton(int pageNumber)
    {
        var button = _numberButtons.GetAt(pageNumber).Key;
        var (first, last) = (FirstVisibleButton, FirstVisibleButton + MostPageButtons - 1);
        ScrollPageButtons(pageNumber < first ? first - pageNumber : Math.Min(last - pageNumber, 0));
        PageTurn(button.Object);
    }

    void Show(Clickable button)
    {
        _curSelectedNumberButton.Live?.Object.Child(Selected)?.IsActive = false;
        _curSelectedNumberButton = button;
        button.Object.Child(Selected)?.IsActive = true;
    }

    /// <param name="pageNumberLimit">The last page that can be opened; 0 for all.</param>
    void ResetPageButtons(int pageNumberLimit) => Allow(page => pageNumberLimit == 0 || page <= pageNumberLimit);

    /// <summary>Lets only pages be opened that tell more; they are the only ones to be seen if there isn't room for all.</summary>
    void LimitPageButtons()
    {
        Allow(_currentFeedbackPages.Contains);
        var (from, to) = (_currentFeedbackPages.Min(), _currentFeedbackPages.Max());
        var (first, last) = (FirstVisibleButton, FirstVisibleButton + MostPageButtons - 1);
        if (to - from < MostPageButtons) ScrollPageButtons(from < first ? first - from : Math.Min(last - to, 0));
    }

    void Allow(Func<int, bool> isAllowed)
    {
        for (var page = 0; page < _numberButtons.Count; page++) _numberButtons.SetAt(page, isAllowed(page));
        EnablePageButtons(true);
    }
}
