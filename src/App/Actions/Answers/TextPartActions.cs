namespace NV.Actions.Input;

/// <summary>Does something with the text on an object whose lines can be chosen.</summary>
public abstract class TextPartAction : OneShotAction
{
    public Var<SceneObject?>? TextPartObject;

    protected abstract void Act(TextParts text);

    protected override void Act()
    {
        if (Given(TextPartObject)?.Get<TextParts>() is { } text) Act(text);
        else Log.Warning($"{GetType().Name} needs a text with parts in {Machine!.Describe()}.");
    }
}

/// <summary>Shows a text. Its lines are its sentences, or given.</summary>
public class TextPartSetup : TextPartAction
{
    public Var<string> Text = "";
    public Var<bool> BuildLinesOnSentences = true;

    /// <summary>The signs that end a sentence, too.</summary>
    public Var<string> ExtraLineBreaks = "";
    public Var<string[]> Lines = Array.Empty<string>();

    /// <summary>The number of the right line, where they are given.</summary>
    public Var<int> CorrectLine = 0;

    protected override void Act(TextParts text)
    {
        if (BuildLinesOnSentences.Value) text.Setup(Text.Value, ExtraLineBreaks.Value);
        else text.Setup(Text.Value, Lines.Value, CorrectLine.Value);
    }
}

/// <summary>Shows a text with any number of right lines. With more than one, several can be chosen.</summary>
public class TextPartMultipleCorrectsSetup : TextPartAction
{
    static readonly Color _gray = new(0.5f, 0.5f, 0.5f);

    public Var<string> Text = "", ExtraLineBreaks = "";
    public Var<bool> BuildLinesOnSentences = true;
    public Var<string[]> Lines = Array.Empty<string>(), CorrectLines = Array.Empty<string>();
    public Var<bool> DoNotTrack = false, HighlightWithBox = false;

    /// <summary>Whether no more lines can be chosen than are right.</summary>
    public Var<bool> LimitSelections = false;
    public Var<bool> UseCustomColors = false;
    public Var<Color> BoxColor = _gray, CorrectColor = _gray, DisabledColor = _gray,
        SelectedColor = new Color(1, 0.92156863f, 0.015686275f);

    protected override void Act(TextParts text)
    {
        if (UseCustomColors.Value) text.SetColors(BoxColor.Value, CorrectColor.Value, DisabledColor.Value, SelectedColor.Value);
        string[] lines = BuildLinesOnSentences.Value ? [.. TextParts.SentencesOf(Text.Value, ExtraLineBreaks.Value)] : Lines.Value;
        text.Setup(Text.Value, lines, CorrectLines.Value, DoNotTrack.Value, HighlightWithBox.Value, LimitSelections.Value);
    }
}

public class TextPartSetCorrect : TextPartAction
{
    public Var<int> CorrectLine = 0;

    protected override void Act(TextParts text) => text.SetCorrectIndex(CorrectLine.Value);
}

public class TextPartSetCorrectLine : TextPartAction
{
    public Var<string> CorrectLine = "";

    protected override void Act(TextParts text) => text.SetCorrectLine(CorrectLine.Value);
}

/// <summary>How many right lines are left.</summary>
public class TextPartGetCorrectsToFind : TextPartAction
{
    [Output] public Var<int>? StoreResult;

    protected override void Act(TextParts text) => StoreResult?.Value = text.GetCorrectsToFind();
}

/// <summary>Chooses a line, or takes that back.</summary>
public class HighlightTextPart : TextPartAction
{
    public Var<int> IndexToHighlight = 0;
    public Var<Color> HighlightColor = new Color(1, 0.92156863f, 0.015686275f);

    protected override void Act(TextParts text) => text.HighlightIndex(IndexToHighlight.Value, HighlightColor.Value);
}

/// <summary>Whether lines are chosen that have not been handed in.</summary>
public class TextPartAnySelected : TextPartAction
{
    [Output] public Var<bool>? AnySelected;
    [Output] public Var<int>? NumberSelected;
    public string? TrueEvent, FalseEvent;

    protected override void Act(TextParts text)
    {
        var count = text.NumberJustSelected;
        NumberSelected?.Value = count;
        AnySelected?.Value = count > 0;
        Send(count > 0 ? TrueEvent : FalseEvent);
    }
}

/// <summary>Whether one of the chosen lines is right.</summary>
public class TextPartAnyCorrect : TextPartAction
{
    [Output] public Var<bool>? IsCorrect;
    public string? TrueEvent, FalseEvent;

    protected override void Act(TextParts text)
    {
        var isRight = text.GetCorrects() > 0;
        IsCorrect?.Value = isRight;
        Send(isRight ? TrueEvent : FalseEvent);
    }
}

/// <summary>Judges what is chosen.</summary>
public class TextPartAllCorrectsSelected : TextPartAction
{
    [Output] public Var<bool>? IsCorrect;

    /// <summary>Takes whether all right lines are found, perhaps with wrong ones; it is only ever set to true.</summary>
    [Output] public Var<bool>? AllCorrectsSelected;
    public string? AllCorrectEvent, SomeCorrectEvent, IncorrectEvent;
    [Output] public Var<int>? CorrectsFound;

    /// <summary>Whether lines that are found now need not be found any more.</summary>
    public Var<bool> UpdateCorrectsToFind = false;

    protected override void Act(TextParts text)
    {
        var found = text.GetSubmittedCorrects();
        CorrectsFound?.Value = found;
        if (UpdateCorrectsToFind.Value) text.UpdateCorrectsToFind(found);
        var result = text.EvaluateAnswers();
        IsCorrect?.Value = result == MultiAnswerBase.AnswerEvaluation.AllCorrect;
        if (result is MultiAnswerBase.AnswerEvaluation.AllCorrect or MultiAnswerBase.AnswerEvaluation.NoMoreCorrects)
            AllCorrectsSelected?.Value = true;
        Send(result switch
        {
            MultiAnswerBase.AnswerEvaluation.AllCorrect => AllCorrectEvent,
            MultiAnswerBase.AnswerEvaluation.SomeCorrect => SomeCorrectEvent,
            _ => IncorrectEvent,
        });
    }
}

/// <summary>Takes back what is chosen, or marks it as right and wrong for good.</summary>
public class TextPartUnselect : TextPartAction
{
    public Var<bool> DisableChoices = false;

    protected override void Act(TextParts text)
    {
        if (DisableChoices.Value) text.UnSelectAndDisable();
        else text.UnSelect();
    }
}

public class TextPartDisableIncorrects : TextPartAction
{
    protected override void Act(TextParts text) => text.DisableAllIncorrects();
}

/// <summary>Changes a line's state; it is seen once something is highlighted.</summary>
public class TextPartSetIndexState : TextPartAction
{
    public Var<int> Index = 0;
    public Var<MultiSelectText.SelectionState> EndState = MultiSelectText.SelectionState.NotSelected;

    protected override void Act(TextParts text) => text.SetAnswerState(Index.Value, EndState.Value);
}

/// <summary>Changes the state of the first line with these words; it is seen once something is highlighted.</summary>
public class TextPartSetLineState : TextPartAction
{
    public Var<string> Line = "";
    public Var<MultiSelectText.SelectionState> EndState = MultiSelectText.SelectionState.NotSelected;

    protected override void Act(TextParts text) => text.SetLineState(Line.Value, EndState.Value);
}

/// <summary>The numbers of the lines in the order in which they are read.</summary>
public class GetLinkList : TextPartAction
{
    [Output] public Var<int[]>? LinkList;

    protected override void Act(TextParts text) => LinkList?.Value = [.. text.GetLinkList()];
}

/// <summary>Where a scroll view has to stand to show a line in its middle, or as near to it as the text goes.</summary>
public class GetHotTextScrollPosition : TextPartAction
{
    public Var<SceneObject?>? ScrollRectObject;

    /// <summary>The number of the text's link, as they are read.</summary>
    public Var<int> HotTextLink = 0;
    [Output] public Var<Vector2>? ScrollBarPosition;

    protected override void Act(TextParts text)
    {
        var layout = text.Get<SmartText>()!.ForcedTextInfo;
        if (Given(ScrollRectObject)?.Get<ScrollView>() is not { Content: { } content } view
            || layout.Links.ElementAtOrDefault(HotTextLink.Value) is not { Count: > 0 } link) return;
        var middle = (layout.BoxOf(link.First).Top + layout.BoxOf(link.First + link.Count - 1).Bottom) / 2;
        var place = content.Object.ToLocal(text.Object.ToWorld(new(0, middle, 0))).Y - content.Rect.Bottom;
        var (seen, all) = (view.Viewport?.Rect.Height ?? 0, content.Rect.Height);
        ScrollBarPosition?.Value = new(0, all > seen ? float.Clamp((place - seen / 2) / (all - seen), 0, 1) : 1);
    }
}

/// <summary>Marks what is chosen as right or wrong, whatever the answers look like.</summary>
public class LockInMultiPart : OneShotAction
{
    public Var<SceneObject?>? TextPartObject;

    protected override void Act() => Given(TextPartObject)?.Get<MultiAnswerBase>()?.LockInAnswers();
}
