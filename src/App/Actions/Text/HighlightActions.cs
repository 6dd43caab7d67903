namespace NV.Actions.Text;

/// <summary>Colours one occurrence of a word.</summary>
public class HighlightWord : SmartTextAction
{
    public Var<string> Word = "";
    public Var<Color> HighlightColor = new Color(0, 1, 1);
    public Var<int> Occurrence = 0;

    /// <summary>Whether other words keep their highlights.</summary>
    public Var<bool> IsAdditive = false;

    protected override void Act(SmartText text) => text.HighlightWord(Word.Value, Occurrence.Value, IsAdditive.Value, HighlightColor.Value);
}

public class UnhighlightWord : SmartTextAction
{
    public Var<string> Word = "";
    public Var<int> Occurrence = 0;

    protected override void Act(SmartText text) => text.UnhighlightWord(Word.Value, Occurrence.Value);
}

/// <summary>Colours one occurrence of a word in the text on an object.</summary>
public class HighlightWordOnGameObject : OneShotAction
{
    public Var<SceneObject?>? SmartText;
    public Var<string> Word = "";
    public Var<Color> HighlightColor = new Color(0, 1, 1);
    public Var<int> Occurrence = 0;
    public Var<bool> IsAdditive = false;

    /// <summary>Whether it takes the text's own colour for highlights.</summary>
    public Var<bool> UseTextHighlightColor = false;

    protected virtual void Act(SmartText text, Color? color) => text.HighlightWord(Word.Value, Occurrence.Value, IsAdditive.Value, color);

    protected override void Act()
    {
        if (SmartText?.Value is not { } target) Log.Warning("Empty object, cannot highlight");
        else if (target.Get<SmartText>() is not { } text) Log.Warning("No Smart text found on " + target.Name);
        else Act(text, UseTextHighlightColor.Value ? default(Color?) : HighlightColor.Value);
    }
}

/// <summary>Colours a text of any length on an object, across tags and lines.</summary>
public class HighlightSentenceOnGameObject : HighlightWordOnGameObject
{
    protected override void Act(SmartText text, Color? color) =>
        text.HighlightSentence(Word.Value, Occurrence.Value, IsAdditive.Value, color);
}

/// <summary>Colours a part of a word.</summary>
public class HighlightWordFragment : SmartTextAction
{
    public Var<string>? Fragment;
    public Var<Color> Color = new Color(0, 1, 1);
    public Var<int> StartIndex = 0;
    public Var<bool> IsAdditive = false;

    protected internal override string? ErrorCheck() => SmartText == null ? "Requires a Smart Text!"
        : Fragment == null ? "Requires a string fragment to highlight" : null;

    protected override void Act(SmartText text) =>
        text.HighlightWordFragment(Fragment?.Value ?? "", Color.Value, StartIndex.Value, IsAdditive.Value);
}

/// <summary>Colours letters by their place in what can be read.</summary>
public class HighlightSubstring : OneShotAction
{
    public Var<Component?>? SmartText;
    public Var<int> StartIndex = 0, Length = 0;
    public Var<Color> Color = new Color(1, 0.92156863f, 0.015686275f);
    public Var<bool> IsAdditive = false;

    protected override void Act()
    {
        if (SmartText?.Value is SmartText text) text.Highlight(StartIndex.Value, Length.Value, Color.Value, IsAdditive.Value);
        else Log.Error("Failed to highlight substring, smart text component was invalid.");
    }
}

public class HighlightSubstringOnGameObject : OneShotAction
{
    public Var<SceneObject?>? SmartText;
    public Var<int> StartIndex = 0, Length = 0;
    public Var<Color> Color = new Color(1, 0.92156863f, 0.015686275f);
    public Var<bool> IsAdditive = false;

    /// <summary>Whether the text may be on a child object.</summary>
    public Var<bool> Recursive = false;

    protected override void Act()
    {
        if (SmartText?.Value is not { } target) Log.Error("Empty object, cannot highlight.");
        else if ((target.Get<SmartText>() ?? (Recursive.Value ? target.GetBelow<SmartText>() : null)) is { } text)
            text.Highlight(StartIndex.Value, Length.Value, Color.Value, IsAdditive.Value);
        else Log.Error("No SmartText component available. Cannot highlight.");
    }
}

/// <summary>Colours all that stands between two tags.</summary>
public class HighlightAllTaggedWords : TextObjectAction
{
    public Var<string> OpeningTag = "", ClosingTag = "";
    public Var<Color> HighlightColor = new Color(1, 0, 0);

    protected override void Act(SmartText text) =>
        text.HighlightAllTags(OpeningTag.Value, ClosingTag.Value, HighlightColor.Value, HighlightType.Color);
}

/// <summary>Colours all links of several texts.</summary>
public class HighlightAllLinkedWordsArray : OneShotAction
{
    public Var<SceneObject?[]> TextObjects = Array.Empty<SceneObject?>();
    public Var<Color> HighlightColor = new Color(1, 0, 0);
    public Var<bool> IsAdditive = false;

    /// <summary>Whether texts that don't react to clicks now are left out.</summary>
    public Var<bool> MustBeClickable = false;

    protected override void Act()
    {
        foreach (var text in TextObjects.Value.Texts)
            if (!MustBeClickable.Value || text.Get<NV.Input.Clickable>() is { Enabled: true })
                foreach (var phrase in text.GetLinkedPhrases) text.HighlightWord(phrase, 0, IsAdditive.Value, HighlightColor.Value);
    }
}

/// <summary>Takes away colours; marks stay.</summary>
public class Unhighlight : SmartTextAction
{
    protected override void Act(SmartText text) => text.UnHighlight(HighlightType.Color);
}

public class UnhighlightTextOnGameObject : OneShotAction
{
    public Var<SceneObject?>? SmartText;

    protected override void Act() => SmartText?.Value?.Get<SmartText>()?.UnHighlight(HighlightType.Color);
}

public class UnhighlightArray : OneShotAction
{
    public Var<SceneObject?[]> TextObjects = Array.Empty<SceneObject?>();

    protected override void Act()
    {
        foreach (var text in TextObjects.Value.Texts) text.UnHighlight(HighlightType.Color);
    }
}

public class SetSmartTextColor : Engine.TargetAction
{
    public Var<Color> Color = NV.Engine.Color.White;

    protected override void Act(SceneObject? target) => target.Live?.Get<SmartText>()?.FontColor = Color.Value;
}

/// <summary>The colour of later highlights that name none.</summary>
public class SetSmartTextHighlightColor : Engine.TargetAction
{
    public Var<Color> Color = NV.Engine.Color.White;

    protected override void Act(SceneObject? target) => target.Live?.Get<SmartText>()?.HighlightColor = Color.Value;
}

static class HighlightedTexts
{
    extension(SmartText text)
    {
        /// <summary>Colours some characters; does nothing if the place is not within what can be read.</summary>
        public void Highlight(int start, int length, Color color, bool isAdditive)
        {
            if (length > 0 && start < text.Text.Length) text.HighlightSubstring(start, length, color, isAdditive);
        }
    }

    extension(SceneObject?[] targets)
    {
        public IEnumerable<SmartText> Texts => targets.Select(target => target.Live?.Get<SmartText>()).OfType<SmartText>();
    }
}
