using System.Text.RegularExpressions;

namespace NV.Actions.Text;

/// <summary>Sets what a text or an input field says. A backslash and an n begin a new line.</summary>
public class SetText : OneShotAction
{
    public Var<SceneObject?>? TextObject;
    public Var<string> NewText = "";

    /// <summary>Whether the text looks up its words anew.</summary>
    public Var<bool> ForceClearTextArray = false;

    protected string Text => (NewText.Value ?? "").Replace("\\n", "\n");

    protected override void Act()
    {
        if (TextObject?.Value is not { } target) return;
        if (target.Get<SmartText>() is { } text)
        {
            text.ForceClearWordArray = ForceClearTextArray.Value;
            text.SetText(Text, true);
        }
        else target.Get<TextField>()?.Text = Text;
    }
}

/// <summary>Sets a text also where it has been given other words since.</summary>
public class SetSpannedText : SetText
{
    protected override void Act()
    {
        base.Act();
        TextObject?.Value?.Get<Label>()?.Text = Text;
    }
}

/// <summary>What can be read of a text.</summary>
public class GetText : TextObjectAction
{
    internal const string Missing = "TextObject must contain a SmartText Component.";

    [Output] public Var<string>? StoreResult;

    protected override string? NoText => Missing;

    protected override void Act(SmartText text) => StoreResult?.Value = text.Text;
}

/// <summary>Reads a text with its tags.</summary>
public class GetHTMLEncodedText : TextObjectAction
{
    [Output] public Var<string>? StoreResult;

    protected override string? NoText => GetText.Missing;

    protected override void Act(SmartText text) => StoreResult?.Value = text.HtmlEncodedText;
}

/// <summary>Joins several texts to one.</summary>
public class SetTextFromArray : TextObjectAction
{
    public Var<string?[]> Lines = Array.Empty<string?>();
    public Var<SeparatorType> Separator = SeparatorType.NewLine;

    public enum SeparatorType { NewLine, Space, Tab, None }

    protected override void Act(SmartText text)
    {
        var separator = Separator.Value switch
        {
            SeparatorType.NewLine => "\n",
            SeparatorType.Space => " ",
            SeparatorType.Tab => "    ",
            _ => "",
        };
        if (Lines.Value.Length > 0) text.SetText(string.Join(separator, Lines.Value), true);
    }
}

/// <summary>Replaces what a pattern finds in the text with its tags.</summary>
public class RegexReplace : TextObjectAction
{
    public Var<string> RegexPattern = "", ReplaceValue = "";

    /// <summary>The number of the occurrence; 0 for all.</summary>
    public Var<int> Occurrence = 0;

    protected override void Act(SmartText text) => text.Replace(RegexPattern.Value, ReplaceValue.Value, Occurrence.Value);
}

public class AddLinksToText : TextObjectAction
{
    public Var<string[]> WordsToTag = Array.Empty<string>();

    protected override void Act(SmartText text) => text.AddLinksToWords(WordsToTag.Value);
}

public class AddLinkToTextOrPhrase : TextObjectAction
{
    public Var<string> WordOrPhraseToTag = "";

    /// <summary>The link's name; left out, the phrase itself.</summary>
    public Var<string> LinkAttribute = "";

    /// <summary>The number of the occurrence; −1 for all.</summary>
    public Var<int> WordOrPhraseOccurance = -1;

    protected override void Act(SmartText text)
    {
        var phrase = WordOrPhraseToTag.Value;
        text.AddLinkToWords(phrase, string.IsNullOrEmpty(LinkAttribute.Value) ? phrase : LinkAttribute.Value, WordOrPhraseOccurance.Value);
    }
}

/// <summary>What the first link of a name says.</summary>
public class GetLinkValue : OneShotAction
{
    public Var<string>? TextToSearch, LinkName;
    [Output] public Var<string>? LinkValue;

    /// <summary>Has no effect: scenes keep it.</summary>
    public Var<int> Occurrence = 0;

    protected override void Act()
    {
        if (string.IsNullOrEmpty(TextToSearch?.Value)) Log.Error("Invalid text to search through");
        else if (string.IsNullOrEmpty(LinkName?.Value)) Log.Error("Invalid link name");
        else if (LinkValue == null) Log.Error("Invalid link value");
        else if (TextToSearch.Value.GetLinks().Find(link => link.LinkId == LinkName.Value) is { LinkId: not null } link)
            LinkValue.Value = link.LinkValue;
    }
}

public class SetPageToDisplay : OneShotAction
{
    internal const string Missing = "PagedTextObject must have a SmartText component.";

    public Var<SceneObject?>? PagedTextObject;
    public Var<int> NewPageNumber = 1;

    protected override void Act()
    {
        if (PagedTextObject?.Value?.Get<SmartText>() is { } text) text.TextComponent.Page = NewPageNumber.Value;
        else Log.Warning(Missing);
    }
}

public class GetNumberOfPages : OneShotAction
{
    public Var<SceneObject?>? PagedTextObject;
    [Output] public Var<int>? NumberOfPages;

    protected override void Act()
    {
        if (PagedTextObject?.Value?.Get<SmartText>() is { } text) NumberOfPages?.Value = text.ForcedTextInfo.PageCount;
        else Log.Warning(SetPageToDisplay.Missing);
    }
}

/// <summary>Where a word of a text begins.</summary>
public class GetFirstCharPosition : TextObjectAction
{
    public Var<string> SearchText = "";
    public Var<int> Occurance = 0;
    public Var<PositionType> Position = PositionType.TopLeft;
    [Output] public Var<Vector3>? StoreResult;

    /// <summary>Whether it may be a part of a word.</summary>
    public Var<bool> IsSubstring = false;

    public enum PositionType { TopLeft, TopRight, Center, BottomLeft, BottomRight }

    protected override string? NoText => GetText.Missing;

    protected override void Act()
    {
        StoreResult?.Value = Vector3.Zero;
        base.Act();
    }

    protected override void Act(SmartText text)
    {
        var letter = IsSubstring.Value ? text.FirstLetter_CharInfoSubstring(SearchText.Value, Occurance.Value)
            : text.FirstLetter_CharInfo(SearchText.Value, Occurance.Value);
        var box = letter.Box;
        StoreResult?.Value = Position.Value switch
        {
            PositionType.TopLeft => new(box.Left, box.Top, 0),
            PositionType.TopRight => new(box.Right, box.Top, 0),
            PositionType.BottomLeft => new(box.Left, box.Bottom, 0),
            PositionType.BottomRight => new(box.Right, box.Bottom, 0),
            _ => text.CenterOfCharacter(letter),
        };
    }
}

/// <summary>Where a click hits a word.</summary>
public class GetWordLocation : OneShotAction
{
    public Var<SceneObject?>? TextObject;
    public Var<string> Word = "";
    [Output] public Var<Vector3>? Result;

    protected override void Act()
    {
        if (TextObject?.Value is not { } target) Log.Error("Invalid text object provided.");
        else if (string.IsNullOrEmpty(Word.Value)) Log.Error("Invalid word provided");
        else if (target.Get<SmartText>() is not { } text) Log.Error("Failed to find smart text on text object");
        else Result?.Value = text.WordFirstLetter_MiddleClickPoint(Word.Value, 0);
    }
}

/// <summary>Counts what stands between spaces.</summary>
public partial class GetWordCount : OneShotAction
{
    public Var<string>? Text;
    [Output] public Var<int>? WordCount = 0;

    protected override void Act()
    {
        if (Text?.Value is { } text) WordCount?.Value = Spaces.Split(SmartText.StripTags(text)).Length;
        else Log.Error("Invalid Text provided");
    }

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces { get; }
}

public class GetWordOccurrenceCount : OneShotAction
{
    public Var<SceneObject?>? SmartText;
    public Var<string> Word = "";
    [Output] public Var<int>? OccurrenceCount = 0;

    protected override void Act()
    {
        if (SmartText?.Value is not { } target) Log.Error("Invalid Smart Text provided");
        else if (target.Get<SmartText>() is not { } text) Log.Error("Smart Text Component not found!");
        else if (string.IsNullOrEmpty(Word.Value)) Log.Error("Invalid word provided, empty string");
        else OccurrenceCount?.Value = text.Words().Count(word => word == Word.Value);
    }
}

/// <summary>Tells the auto-player which words of a text are right.</summary>
public class SmartTextTrackWordsForAutomation : OneShotAction
{
    public Var<SceneObject?>? TextObject;
    public Var<string[]>? CorrectWords;
    public Var<int[]>? Occurrences;

    protected override void Act()
    {
        if (SmartTextRemoveWordsForAutomation.TextOn(TextObject) is not { } text) return;
        if (CorrectWords?.Value is { Length: > 0 } words) text.TrackWordsForAutomation(words, Occurrences?.Value ?? []);
        else Log.Error("CorrectWords array is invalid");
    }
}

public class SmartTextRemoveWordsForAutomation : OneShotAction
{
    public Var<SceneObject?>? TextObject;

    protected override void Act() => TextOn(TextObject)?.RemoveWordAutomationTracking();

    internal static SmartText? TextOn(Var<SceneObject?>? holder)
    {
        var text = holder?.Value?.Get<SmartText>();
        if (text == null) Log.Error(holder?.Value == null ? "Text object is invalid" : "Smart Text component is not found.");
        return text;
    }
}
