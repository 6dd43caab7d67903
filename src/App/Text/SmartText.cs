using System.Text.RegularExpressions;
using NV.Input;

namespace NV.Common;

/// <summary>
/// Makes the label beside it a text that can be searched, highlighted, linked, underlined, measured and clicked by word. Positions
/// are named after what they count in: <c>source</c> with tags, <c>text</c> without, <c>character</c> as laid out.
/// </summary>
public partial class SmartText : Component, IAutomatable, ITakesClicks
{
    /// <summary>How much the preferred size may differ: smaller differences leave the rectangle as it is.</summary>
    const float FitTolerance = 0.1f;

    /// <summary>Whether clicks select words, links or letters; otherwise they end here.</summary>
    internal bool _perWordClickable = true;

    /// <summary>Whether clicks and look-ups are about letters and parts of words.</summary>
    internal bool _returnClickedLetter;

    // What follows the text in size, one frame after it changed.
    internal bool _autoResizeCollider = true, _autoResizeRectTransformX, _autoResizeRectTransformY;

    /// <summary>Whether the font size becomes automatic exactly while the text is too high for its rectangle.</summary>
    internal bool _sizeToFitBounds;

    /// <summary>The colour of highlights that are given none.</summary>
    public Color HighlightColor = new(1, 0.92156863f, 0.015686275f);

    /// <summary>Has no effect: no word of an earlier text outlives it.</summary>
    public bool ForceClearWordArray;

    /// <summary>Whether the auto-player never selects a wrong word here.</summary>
    public bool OnlyAutomateCorrect;

    /// <summary>Whether the auto-player selects the right words in the order in which they were given.</summary>
    public bool AutomateInOrder;

    /// <summary>Whether the screen reader reads the text in place of what its own elements say.</summary>
    public bool OverrideAccessibilityText;

    string _source = "";
    Label? m_textComponent;

    public event EventHandler<WordInstanceArgs>? OnWordSelected;
    public event EventHandler<TextChangedArgs>? TextChanged;

    /// <summary>What a word is, for clicks and <see cref="Words"/> alike.</summary>
    public static Regex _WordRegex => TextLayout.WordPattern;

    /// <summary>Whether what was clicked is no word, but a sign beside one: it stands for nothing that could be said.</summary>
    public static bool IsSign(string clicked) => !_WordRegex.IsMatch(clicked);

    /// <summary>The text last given, with tags. Setting it changes nothing that is shown.</summary>
    public string HtmlEncodedText { get => _source; set => _source = value ?? ""; }

    /// <summary>The text: read without tags, set with them.</summary>
    public string Text
    {
        get => TextComponent.Layout.Text;
        set
        {
            SetBaseText(value);
            if (Unheard?.Text == this) Unheard = null;
            if (_sizeToFitBounds) TextComponent.AutoSize = TextComponent.PreferredSize.Y > TextComponent.BoxSize.Y;
            if (FitsItself) FitToBounds();
        }
    }

    public Label TextComponent => m_textComponent.Live ?? (m_textComponent = Get<Label>())
        ?? throw new InvalidOperationException($"{Object} has no label");
    public TextLayout ForcedTextInfo => TextComponent.GetForcedTextInfo();
    public BoxCollider? Collider => Get<BoxCollider>();
    public Rectangle? RectTransform => Object.Rectangle;

    public float FontSize { get => TextComponent.Size; set => TextComponent.Size = value; }
    public Color FontColor { get => TextComponent.Color; set => TextComponent.Color = value; }
    public TextAlignment Alignment { get => TextComponent.Alignment; set => TextComponent.Alignment = value; }
    public bool ReturnClickedLetter { get => _returnClickedLetter; set => _returnClickedLetter = value; }
    public bool PerWordClickable => _perWordClickable;

    /// <summary>The ids of all links in the text.</summary>
    public List<string> GetLinkedPhrases => [.. TextComponent.Layout.Links.Select(link => link.Id)];

    public void SetText(string text, bool raiseEvent)
    {
        Text = text;
        if (raiseEvent) TextChanged.RaiseEvent(this, new() { NewText = text });
    }

    /// <summary>Shows a text, and fits nothing to it.</summary>
    public void SetBaseText(string text)
    {
        TextComponent.Text = _source = text ?? "";
        if (OverrideAccessibilityText) Get<ScreenReaderElement>()?.Text = Text;
    }

    /// <summary>The text with tags that an edit starts from; without those of one kind unless it adds to them.</summary>
    public string GetBaseText(bool additive, Regex? tagToRemove)
    {
        var source = _source.Length > 0 ? _source : TextComponent.Text;
        return additive || tagToRemove == null ? source : Remove(tagToRemove, source);
    }

    public static string WithoutLinks(string text) => Remove(_rgxLinkTag, text);

    public static string StripTags(string text) => _anyTag.Replace(text, "");

    /// <summary>The lines of a text, without tags. Each has a clip of its own.</summary>
    public static string[] LinesOf(string text) => StripTags(text).Split('\n', StringSplitOptions.RemoveEmptyEntries);

    public List<string> Words() => [.. TextComponent.Layout.Words.Select(word => word.Text)];

    public int Count() => TextComponent.Layout.Words.Length;

    public void FitToBounds() => FitToBounds(_autoResizeRectTransformX, _autoResizeRectTransformY);

    /// <summary>Fits rectangle and collider to the text in the next frame.</summary>
    public void FitToBounds(bool autoResizeX, bool autoResizeY)
    {
        if (Object.IsActiveInScene) Start(Fit(autoResizeX, autoResizeY));
    }

    protected override void SwitchedOn()
    {
        if (FitsItself) FitToBounds();
    }

    protected override void Started() => OnWordSelected += AutomationOnWordSelected;

    protected override void Destroyed()
    {
        OnWordSelected = null;
        TextChanged = null;
    }

    bool FitsItself => _autoResizeCollider || _autoResizeRectTransformX || _autoResizeRectTransformY;

    IEnumerator<Wait> Fit(bool autoResizeX, bool autoResizeY)
    {
        yield return Wait.Frame;
        var label = TextComponent;
        if (autoResizeX && Math.Abs(label.BoxSize.X - label.PreferredSize.X) > FitTolerance)
            label.BoxSize = label.BoxSize with { X = label.PreferredSize.X };
        if (autoResizeY && Math.Abs(label.BoxSize.Y - label.PreferredSize.Y) > FitTolerance)
            label.BoxSize = label.BoxSize with { Y = label.PreferredSize.Y };
        if (!_autoResizeCollider || Collider is not { } collider) yield break;
        var bounds = label.Layout.Bounds;
        (collider.Size, collider.Offset, collider.IsOn) = (bounds.Size, bounds.Center, true);
    }
}
