/*
 * Keeps a filtered list of log lines and lays a small set of reused rows over the part in sight.
 * Show subscribes to LogHistory and rebuilds the list with FilterLogs; from then on Add keeps it
 * up to date. Both only mark the console as dirty, and Update then measures the page and places
 * the rows once per frame, however many lines came in. Scrolling places the rows at once, as the
 * heights stay the same.
 */
using System.Globalization;
using NV.DebugTools;

/// <summary>
/// Shows the log to developers. However many lines there are, only those in sight have a row: scrolling moves the rows on to other lines.
/// </summary>
public class DevConsole : Component
{
    /// <summary>
    /// These are positions in _kinds, where 0 lets all lines through. The log's prefixes follow in
    /// the list, the first at 4.
    /// </summary>
    const int ERROR_PREFIX_INDEX = 1, WARNING_PREFIX_INDEX = 2, INFO_PREFIX_INDEX = 3;

    static readonly string[] _kinds = ["Show all", "ALL ERRORS", "ALL WARNINGS", "ALL INFO"];
    static readonly ManagerInstance<DevConsole> _instance = new();

    internal SceneObject _viewParent;
    internal LogEntryView _debugPrefab;
    internal Slider _transparencySlider;
    internal Group _transparency;
    internal ScrollView _scrollView;
    internal DropDown _prefixDropdown;
    internal PressButton _clear;

    readonly List<LogEntryView> _logEntryViews = [];

    /// <summary>The lines that the filter lets through, oldest first.</summary>
    readonly List<LogEntry> _shown = [];
    /// <summary>
    /// _isFitting is true only while UpdateScrollBounds changes the page, so that the scroll events
    /// this causes are not taken for a user's scrolling.
    /// </summary>
    bool _isDirty, _shouldAutoScroll = true, _isFitting;

    public class LogEntry
    {
        public string LogString = "", StackTrace = "";
        public LogKind Type;
        public DateTimeOffset Time;

        /// <summary>How much height the line's call stack takes up, if that is open.</summary>
        public float OpenHeight;
        public string? Prefix;
        public bool IsAnswered;

        /// <summary>
        /// Whether a line is open is kept with the entry and not with its row, because a row shows
        /// other entries after scrolling.
        /// </summary>
        public bool Selected => OpenHeight > 0;
        public string Timestamp => Time.ToString("t", CultureInfo.InvariantCulture);
    }

    public static DevConsole? Instance => _instance.Value;

    public bool IsVisible => _viewParent.IsActive;

    static LogHistory History => LogHistory.Instance!;

    public RingBuffer<LogEntry> GetCurrentModel() => History.Entries;

    public void Show()
    {
        // Without this check a second call would subscribe Add again, and each new line would be
        // listed twice.
        if (IsVisible) return;
        _viewParent.IsActive = true;
        History.Added += Add;
        FilterLogs();
    }

    public void Hide()
    {
        if (!IsVisible) return;
        _viewParent.IsActive = false;
        History.Added -= Add;
    }

    public void ToggleVisibility()
    {
        if (IsVisible) Hide();
        else Show();
    }

    public void ClearEntries()
    {
        History.Entries.Clear();
        FilterLogs();
    }

    /// <summary>Applies the chosen filter to all lines.</summary>
    public void FilterLogs()
    {
        _prefixDropdown.SetOptions([.. _kinds, .. History.Prefixes]);
        _shown.Clear();
        for (var i = 0; i < History.Entries.Count; i++)
            if (IsWanted(History.Entries.Get(i)!)) _shown.Add(History.Entries.Get(i)!);
        (_isDirty, _shouldAutoScroll) = (true, true);
    }

    /// <summary>
    /// Null means that no kind is chosen, which is so for "Show all" as well as for a prefix;
    /// IsWanted then asks GetFilterPrefix.
    /// </summary>
    public LogKind? GetFilterType() => _prefixDropdown.Selected switch
    {
        ERROR_PREFIX_INDEX => LogKind.Error,
        WARNING_PREFIX_INDEX => LogKind.Warning,
        INFO_PREFIX_INDEX => LogKind.Info,
        _ => null,
    };

    public string? GetFilterPrefix() => _prefixDropdown.Selected > INFO_PREFIX_INDEX ? _prefixDropdown.Text : null;

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        _viewParent.IsActive = _debugPrefab.Object.IsActive = false;
        _transparencySlider.Changed += (_, value) => _transparency.Alpha = value;
        _prefixDropdown.Changed += (_, _) => FilterLogs();
        _clear.Clicked += (_, _) => ClearEntries();
        _scrollView.Changed += OnScrollBarPositionChanged;
    }

    protected override void Destroyed()
    {
        // The history may be gone before the console, so it is tested here instead of being taken
        // through History.
        if (LogHistory.Instance is { } history) history.Added -= Add;
    }

    protected override void Update()
    {
        if (!_isDirty || !IsVisible) return;
        _isDirty = false;
        UpdateScrollBounds();
        CreateViewForModel();
    }

    bool IsWanted(LogEntry entry) => GetFilterType() is { } type ? entry.Type == type
        : GetFilterPrefix() is not { } prefix || entry.Prefix == prefix;

    void Add(LogEntry entry)
    {
        // An entry can arrive that is already the first one shown. It must leave the front before
        // it is added at the end, or it would stand in the list twice.
        if (_shown.Count > 0 && ReferenceEquals(_shown[0], entry)) _shown.RemoveAt(0);
        if (IsWanted(entry)) _shown.Add(entry);
        // A prefix seen for the first time joins the list without a rebuild: with 4 kinds and 3
        // prefixes, 7 is more than the 6 options there, so the last prefix is added.
        if (History.Prefixes.Count + _kinds.Length > _prefixDropdown.Options.Count) _prefixDropdown.Add(History.Prefixes[^1]);
        _isDirty = true;
    }

    /// <summary>The newest line stays in sight unless somebody has scrolled up to read another one.</summary>
    void OnScrollBarPositionChanged(object? sender, Vector2 position)
    {
        if (_isFitting) return;
        // Position 0 is the bottom of the page; the small margin allows for rounding.
        _shouldAutoScroll = position.Y <= 0.0001f;
        CreateViewForModel();
    }

    /// <summary>Makes the page as long as all lines are.</summary>
    void UpdateScrollBounds()
    {
        // The template row works out the heights, so lines without a row count too, and an open
        // call stack makes its line taller.
        var height = 0f;
        foreach (var entry in _shown) height += _debugPrefab.HeightOf(entry);
        var content = _scrollView.Content!;
        _isFitting = true;
        content.SizeDelta = new(content.SizeDelta.X, height);
        if (_shouldAutoScroll) _scrollView.VerticalPosition = 0;
        _isFitting = false;
    }

    /// <summary>Gives each line in sight a row.</summary>
    void CreateViewForModel()
    {
        var (view, content) = (_scrollView.Viewport!, _scrollView.Content!);
        var top = content.AnchoredPosition.Y;
        var (bottom, at, used) = (top + view.Size.Y, 0f, 0);
        foreach (var entry in _shown)
        {
            var height = _debugPrefab.HeightOf(entry);
            if (at + height > top) RowAt(used++).Initialize(entry, at);
            at += height;
            if (at >= bottom) break;
        }
        // Rows left over from a fuller view are hidden but kept for later.
        for (; used < _logEntryViews.Count; used++) _logEntryViews[used].Object.IsActive = false;
    }

    LogEntryView RowAt(int index)
    {
        // The caller counts up from 0 without gaps, so index is at most the number of rows, and a
        // new row lands exactly at its index.
        if (index < _logEntryViews.Count) return _logEntryViews[index];
        var row = _debugPrefab.Object.Copy(_debugPrefab.Object.Parent).Get<LogEntryView>()!;
        // Opening or closing a call stack changes the length of the page, so all is measured again
        // in the next Update.
        row.OnLogClickedListener += () => _isDirty = true;
        _logEntryViews.Add(row);
        return row;
    }
}
