namespace NV.Actions.Text;

/// <summary>Wraps letters in a tag, by their place in the text with its tags; nothing at its very start or end.</summary>
public class TagSubstringByIndex : SmartTextAction
{
    public Var<int> StartIndex = 0, Length = 0;
    public Var<string> OpenTag = "";

    protected override void Act(SmartText text)
    {
        var (start, length) = (StartIndex.Value, Length.Value);
        if (length > 0 && start > 0 && start + length < text.HtmlEncodedText.Length) text.TagText(start, length, OpenTag.Value);
    }
}

public class TagSubstringByOccurrence : SmartTextAction
{
    public Var<string> Substring = "";
    public Var<int> Occurrence = 0;
    public Var<string> OpenTag = "";

    protected override void Act(SmartText text)
    {
        if (Occurrence.Value >= 0) text.TagText(Substring.Value, Occurrence.Value, OpenTag.Value);
    }
}

/// <summary>Removes a tag and its end.</summary>
public class UntagSubstring : SmartTextAction
{
    public Var<string> OpenTag = "";
    public Var<int> OpenTagOccurrence = 0;

    protected override void Act(SmartText text)
    {
        if (OpenTagOccurrence.Value >= 0) text.UntagText(OpenTag.Value, OpenTagOccurrence.Value);
    }
}

/// <summary>Makes a word bold wherever it stands. Several words become links, too.</summary>
public class BoldAllSubstringOccurancesInText : Engine.TargetAction
{
    public Var<string>? StringToBold;

    protected override void Act(SceneObject? target)
    {
        if (target.Live?.Get<SmartText>() is not { } text || StringToBold?.Value is not { } phrase) return;
        text.JoinPhrase(phrase);
        text.BoldAllOccurances(phrase, true, null);
    }
}

/// <summary>Draws a line under a part of the text.</summary>
public class UnderlineWordFragment : MachineAction
{
    public Var<SmartText?>? SmartText;
    public Var<string> Fragment = "";
    public Var<Color> Color = NV.Engine.Color.Black;
    public Var<int> StartIndex = 0;
    public Var<float> Thickness = 1, YOffsetPercentage = 10, Duration = 0;

    /// <summary>Whether the line lies below the lowest letter instead of on the line of writing.</summary>
    public Var<bool> UseMeshBoundsForUnderlinePosition = false;
    public Var<bool> RoundedCorners = false, WaitForCompletion = false;

    Routine? _wait;

    protected override void Enter()
    {
        if (SmartText?.Value is not { } text)
        {
            Finish();
            return;
        }
        var drawing = text.Start(text.UnderlineWordFragment(Fragment.Value, Color.Value, Thickness.Value, RoundedCorners.Value,
            Duration.Value, StartIndex.Value, YOffsetPercentage.Value, UseMeshBoundsForUnderlinePosition.Value));
        if (WaitForCompletion.Value) _wait = Start(Await(drawing));
        else Finish();
    }

    protected override void Exit() => _wait?.Stop();

    IEnumerator<Wait> Await(Routine drawing)
    {
        GlobalEventManager.Instance?.Skip += Interrupt;
        NVEAutomation.AutomationManager.Instance.Live?.SkipableItems += 1;
        try { yield return drawing; }
        finally
        {
            GlobalEventManager.Instance?.Skip -= Interrupt;
            NVEAutomation.AutomationManager.Instance.Live?.SkipableItems -= 1;
        }
        Finish();
    }

    /// <summary>Finishes before the line is whole; that goes on.</summary>
    void Interrupt(object? sender, EventArgs e)
    {
        _wait?.Stop();
        Finish();
    }
}
