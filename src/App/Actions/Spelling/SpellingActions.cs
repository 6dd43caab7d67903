namespace NV.FSMActions.Spelling;

/// <summary>Something that a word which is being spelled is told or asked.</summary>
public abstract class SpellingAction : MachineAction
{
    public Var<SceneObject?>? SpellingComponent;

    protected abstract void Act(NV.Common.Spelling spelling);

    protected override void Enter()
    {
        if (SpellingComponent?.Value?.Get<NV.Common.Spelling>() is { } spelling) Act(spelling);
        else Log.Warning($"{GetType().Name} has no word to be spelled in {Machine!.Describe()}.");
        Finish();
    }
}

public class SetupSpelling : SpellingAction
{
    public Var<string> WordToSpell = "", Hint = "";

    protected override void Act(NV.Common.Spelling spelling) => spelling.SetupSpelling(WordToSpell, Hint);
}

/// <summary>Tries a letter. A right one is shown, and the word may be complete.</summary>
public class SpelledLetterTest : SpellingAction
{
    /// <summary>The letter that was typed; "Space" is the key of that name.</summary>
    public Var<string> SpelledLetter = "";

    /// <summary>Takes the next letter, whatever was typed.</summary>
    public Var<bool> ForceNextCharacter = false;
    public string WordComplete = "", IsEqual = "", IsNotEqual = "";

    protected override void Act(NV.Common.Spelling spelling)
    {
        var isRight = spelling.CompareInput(ForceNextCharacter.Value ? spelling.CurrentTargetLetter ?? ""
            : SpelledLetter.Value.Equals("space", StringComparison.OrdinalIgnoreCase) ? " " : SpelledLetter.Value);
        if (!spelling.HasNext) Send(WordComplete);
        Send(isRight ? IsEqual : IsNotEqual);
    }
}

public class HasMoreLetters : SpellingAction
{
    public string More = "", NoMore = "";
    [Output] public Var<bool>? StoreVariable;

    protected override void Act(NV.Common.Spelling spelling)
    {
        StoreVariable?.Value = spelling.HasNext;
        Send(spelling.HasNext ? More : NoMore);
    }
}

public class BlinkNextSpace : SpellingAction
{
    protected override void Act(NV.Common.Spelling spelling) => spelling.BlinkNextChar();
}

public class HighlightCurrentUnderline : SpellingAction
{
    public Var<Color> Color = NV.Engine.Color.White;

    protected override void Act(NV.Common.Spelling spelling) => spelling.HighlightCurrentUnderline(Color.Value);
}

public class GetCurrentTargetLetter : SpellingAction
{
    [Output] public Var<string?>? Variable;

    protected override void Act(NV.Common.Spelling spelling) => Variable?.Value = spelling.CurrentTargetLetter;
}

/// <summary>Shows what was typed in the place of the right letter.</summary>
public class DisplayIncorrectTypedLetter : SpellingAction
{
    public Var<string> TypedLetter = "";

    protected override void Act(NV.Common.Spelling spelling) =>
        spelling.DisplayIncorrectTypedLetter(TypedLetter.Value == "Space" ? " " : TypedLetter.Value);
}
