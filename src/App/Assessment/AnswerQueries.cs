/*
 * Lets a state machine ask the shared Answers record how the student has done, and keeps the reply
 * in variables. Two bases do the work: AnswersReturnIntAction stores the number that a subclass
 * gets in Count, and AnswersReturnArray stores the ids that a subclass picks in Choose. Questions
 * are found by the text under which they were recorded. One further action, SetTextForGameObjects,
 * leaves the record alone and writes texts on objects pair by pair.
 */
using System.Globalization;

namespace NV.FSMActions.Gameplay;

// What the student has answered so far, for machines that go on accordingly.

public abstract class AnswersReturnIntAction : OneShotAction
{
    [Output] public Var<int>? SaveTo;

    protected abstract int Count(Answers answers);

    protected override void Act()
    {
        var count = Count(Answers.Instance);
        SaveTo?.Value = count;
    }

    /// <summary>A part in per cent. Hundredths are cut off twice, so that 7 of 10 are 69 %.</summary>
    protected static int Percent(float share) => (int)(share * 100);
}

/// <summary>Asks about one question, by its text or, where that is empty, by its number.</summary>
public abstract class IdBasedAnswersReturnIntAction : AnswersReturnIntAction
{
    public Var<string> StringId = "";
    public Var<int> IntId = 0;

    /// <summary>
    /// IntId 7 asks for "7", written as AnswersSave writes it. An answer saved with an ending such
    /// as "-a" is found only through the StringId "7-a".
    /// </summary>
    protected string Id => StringId.Value is { Length: > 0 } id ? id : IntId.Value.ToString(CultureInfo.InvariantCulture);
}

public class AnswersTotal : AnswersReturnIntAction
{
    protected override int Count(Answers answers) => answers.TotalAnswers;
}

public class AnswersOverallCorrectPercentage : AnswersReturnIntAction
{
    protected override int Count(Answers answers) => Percent(answers.OverallCorrect);
}

public class AnswersCorrectPercentageById : IdBasedAnswersReturnIntAction
{
    protected override int Count(Answers answers) => Percent(answers.GetPercentCorrect(Id));
}

public class AnswersNumberOfAttemptsById : IdBasedAnswersReturnIntAction
{
    protected override int Count(Answers answers) => answers.TimesQuestionAttempted(Id);
}

/// <summary>Lists questions, and those of them whose ids are numbers.</summary>
public abstract class AnswersReturnArray : OneShotAction
{
    [Output] public Var<string[]>? StringArray;
    [Output] public Var<int[]>? IntArray;

    protected abstract IEnumerable<string> Choose(Answers answers);

    /// <summary>
    /// Either array alone is enough; with neither, the result would have nowhere to go.
    /// </summary>
    protected internal override string? ErrorCheck() =>
        StringArray == null && IntArray == null ? "Must have at least one array set." : null;

    protected override void Act()
    {
        // Choose is read once into an array, so both outputs come from the same state of the
        // record.
        string[] ids = [.. Choose(Answers.Instance)];
        IntArray?.Value = ConvertToIntArray(ids);
        StringArray?.Value = ids;
    }

    /// <summary>
    /// Ids that are not whole numbers, or do not fit an int, drop out: "3", "sol", "5" become 3 and
    /// 5. Places in this array therefore need not match those in StringArray.
    /// </summary>
    static int[] ConvertToIntArray(string[] ids) => [.. ids.Select(id => int.TryParse(id, CultureInfo.InvariantCulture, out var number)
        ? number : (int?)null).OfType<int>()];
}

public class AnswersAllCorrectIds : AnswersReturnArray
{
    protected override IEnumerable<string> Choose(Answers answers) => answers.CompletelyCorrectAnswerIds;
}

public class AnswersAllIncorrectIds : AnswersReturnArray
{
    protected override IEnumerable<string> Choose(Answers answers) => answers.CompletelyIncorrectAnswerIds;
}

/// <summary>Finds the questions that were answered both rightly and wrongly.</summary>
public class AnswersPartiallyCorrectIds : AnswersReturnArray
{
    protected override IEnumerable<string> Choose(Answers answers) => answers.PartiallyCorrectAnswerIds;
}

public class AnswersAnyIncorrectIds : AnswersReturnArray
{
    /// <summary>
    /// Questions with mixed answers come first, then those with wrong ones only.
    /// </summary>
    protected override IEnumerable<string> Choose(Answers answers) =>
        [.. answers.PartiallyCorrectAnswerIds, .. answers.CompletelyIncorrectAnswerIds];
}

public class AnswersIds : AnswersReturnArray
{
    /// <summary>
    /// The ids are grouped by outcome, mixed, wrong, then right, so their order does not tell when
    /// they were answered.
    /// </summary>
    protected override IEnumerable<string> Choose(Answers answers) =>
        [.. answers.PartiallyCorrectAnswerIds, .. answers.CompletelyIncorrectAnswerIds, .. answers.CompletelyCorrectAnswerIds];
}

/// <summary>Whether no question was only ever answered wrongly.</summary>
public class AnswersWereAllAnswersCorrectOnFirstOrSecondTry : OneShotAction
{
    [Output] public Var<bool>? SaveTo;

    /// <summary>
    /// With nothing answered yet the list is empty, and the result is true.
    /// </summary>
    protected override void Act() => SaveTo?.Value = Answers.Instance.CompletelyIncorrectAnswerIds.Length == 0;
}

/// <summary>Writes texts on things, each on its own.</summary>
public class SetTextForGameObjects : OneShotAction
{
    public Var<SceneObject?[]?>? gameObjects;
    public Var<string?[]?>? strings;

    protected override void Act()
    {
        // All three checks come before any writing, so three objects with two texts change
        // nothing; Zip alone would silently drop the third object.
        if (gameObjects?.Value is not { Length: > 0 } things) Log.Error("Invalid list of game objects provided!");
        else if (strings?.Value is not { Length: > 0 } texts) Log.Error("Invalid list of strings provided!");
        else if (things.Length != texts.Length) Log.Error("List sizes don't match!");
        else
            foreach (var (thing, text) in things.Zip(texts))
            {
                // A bad entry is logged and passed over while the others still get their texts. A
                // null text empties its label.
                if (thing == null) Log.Error("Invalid game object in list!");
                else if (thing.Get<SmartText>() is not { } label) Log.Error("Game object doesn't have a text component!");
                else label.SetText(text ?? "", raiseEvent: true);
            }
    }
}
