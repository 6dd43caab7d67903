using NV.Input;
using NVEAutomation;

namespace NV.Actions.Input;

/// <summary>Waits until the student taps a line.</summary>
public class TextPartWaitForInput : ListeningAction
{
    public Var<SceneObject?>? TextPartObject;
    public string? EventToCall;
    [Output] public Var<int>? StoreClickedLineIndex;
    [Output] public Var<string>? StoreClickedLine;

    /// <summary>What the auto-player takes for right: a line, else the one of that number, and others.</summary>
    public Var<string> AutomationLineToClick = "";
    public Var<int> AutomationLineNumberToClick = 0;
    public Var<string[]> AutomationAdditionalCorrectLines = Array.Empty<string>();
    public Var<bool> TrackClicks = true;

    readonly List<Clickable> _tracked = [];
    TextParts? _text;

    protected override bool Listen()
    {
        _text = TextPartObject?.Value?.Get<TextParts>();
        if (_text == null)
        {
            Log.Warning($"{Machine!.Describe()} waits for a line, but has no text with parts.");
            return false;
        }
        _text.LineClicked += OnLineClicked;
        if (TrackClicks.Value) Offer(_text);
        return true;
    }

    protected override void StopListening()
    {
        _text.Live?.LineClicked -= OnLineClicked;
        foreach (var line in _tracked) AutomationManager.Instance.Live?.Remove(line);
        _tracked.Clear();
    }

    void Offer(TextParts text)
    {
        string[] right = [AutomationLineToClick.Value is { Length: > 0 } line ? line
            : text.Lines.ElementAtOrDefault(AutomationLineNumberToClick.Value) ?? "", .. AutomationAdditionalCorrectLines.Value];
        foreach (var phrase in text.Get<LinkedPassage>()!.Phrases)
        {
            CorrectAnswer.Mark(phrase.Object, right.Contains(text.LineOf(phrase)));
            _tracked.Add(phrase.Get<Clickable>()!);
            AutomationManager.Instance.Live?.Track(_tracked[^1]);
        }
    }

    void OnLineClicked(object? sender, IndexEventArgs e)
    {
        StoreClickedLineIndex?.Value = e.Index;
        StoreClickedLine?.Value = _text!.Lines[e.Index];
        Report(EventToCall);
    }
}

/// <summary>Waits until a line is highlighted.</summary>
public class TextPartWaitForHighlight : ListeningAction
{
    public Var<SceneObject?>? TextPartObject;
    public string? HighlightEvent;

    TextParts? _text;

    protected override bool Listen()
    {
        _text = TextPartObject?.Value?.Get<TextParts>();
        if (_text == null)
        {
            Log.Warning("Invalid prefab. Missing TextPart script.");
            return false;
        }
        _text.OnHighlight += OnHighlight;
        return true;
    }

    protected override void StopListening() => _text.Live?.OnHighlight -= OnHighlight;

    void OnHighlight(object? sender, EventArgs e) => Report(HighlightEvent);
}
