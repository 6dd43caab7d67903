namespace NV.DebugTools;

/// <summary>A row of the console. A click shows the whole line, when it came, and where from.</summary>
public class LogEntryView : Component
{
    internal Label _errorText, _callStack;
    internal SceneObject _collapseIcon, _callStackPanel;
    internal PressButton _button;
    internal Color _errorColor = new(1, 0, 0), _warningColor = new(1, 0.92156863f, 0.015686275f), _infoColor = new(1, 1, 1);

    /// <summary>The height of a line, and the margin around its call stack.</summary>
    internal float _height, _margin;

    DevConsole.LogEntry? _logEntry;

    public event Action? OnLogClickedListener;

    public float HeightOf(DevConsole.LogEntry entry) => _height + entry.OpenHeight;

    /// <param name="top">Where it stands in the list.</param>
    public void Initialize(DevConsole.LogEntry entry, float top)
    {
        _logEntry = entry;
        Object.IsActive = true;
        Object.Rectangle!.AnchoredPosition = new(0, -top);
        Object.Rectangle.SizeDelta = new(Object.Rectangle.SizeDelta.X, HeightOf(entry));
        _errorText.Text = Label.Plain(FirstLine(entry.LogString.TrimStart()));
        _errorText.Color = _callStack.Color = DetermineErrorTextColor(entry.Type);
        _collapseIcon.LocalAngle = entry.Selected ? -90 : 0;
        _callStackPanel.IsActive = entry.Selected;
        if (entry.Selected) _callStack.Text = Describe(entry);
        if (entry.IsAnswered || !entry.LogString.Contains("Liberation", StringComparison.Ordinal)) return;
        entry.IsAnswered = true; // a row comes and goes, the developers' joke is made once
        Log.Info("We want one.");
    }

    public void OnLogClicked()
    {
        if (_logEntry!.Selected) RemoveCallstackDropdown();
        else CreateCallstackDropdown();
        OnLogClickedListener?.Invoke();
    }

    /// <summary>Makes room for the call stack of the line.</summary>
    public void CreateCallstackDropdown() =>
        _logEntry!.OpenHeight = _callStack.LayoutOf(Describe(_logEntry)).PreferredHeight + _margin;

    public void RemoveCallstackDropdown() => _logEntry!.OpenHeight = 0;

    public Color DetermineErrorTextColor(LogKind type) => type switch
    {
        LogKind.Info => _infoColor,
        LogKind.Warning => _warningColor,
        _ => _errorColor,
    };

    protected override void Created() => _button.Clicked += (_, _) => OnLogClicked();

    static string Describe(DevConsole.LogEntry entry) => Label.Plain($"{entry.LogString}\n{entry.StackTrace}\n{entry.Timestamp}"
        .Replace("\n\n", "\n", StringComparison.Ordinal));

    static string FirstLine(string text) => text.IndexOf('\n') is >= 0 and var end ? text[..end] : text;
}
