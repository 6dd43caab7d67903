using NV.Actions.Engine;
using NV.Network.Cloud.Session;

namespace NV.Activities;

/// <summary>
/// A question can't be asked, whatever is wrong with it: the log names it, why, and what its fields say. Its steps are gone from the bar.
/// With the last of them the activity fails.
/// </summary>
public sealed class PassOver : MachineAction
{
    /// <summary>Of a text in the log: passages are long.</summary>
    const int MostLetters = 40;

    static readonly PerRun<List<string>> _reasons = new(static () => []);

    /// <summary>The question's own number, which its author knows.</summary>
    public Var<int> QuestionNumber = 0;

    /// <summary>None where others of the same question earn its coin.</summary>
    public Var<int> Steps = 1;

    /// <summary>Others have shared the coin of what can't be asked, and still earn it: with so many misses.</summary>
    public Var<bool> IsShared = false;
    public Var<int> Misses = 0;

    /// <summary>Which exercise of the question it is, where there are several.</summary>
    public string Part = "";

    /// <summary>It isn't asked for anything, and the question is complete without it.</summary>
    public bool IsExtra;

    /// <summary>What it is made of, and the names that the data have for that.</summary>
    public Var<string>[] Texts = [];
    public string[] Fields = [];

    /// <summary>
    /// Whoever finds out that the present question can't be asked says why: which field, or which answers, and what is wrong with them.
    /// </summary>
    public static void Because(string reason)
    {
        if (!_reasons.Value.Contains(reason)) _reasons.Value.Add(reason);
    }

    /// <summary>Another question begins.</summary>
    internal static void Forget(StateMachine play)
    {
        _reasons.Value.Clear();
        play.Fault = "";
    }

    /// <summary>The name of the field that a variable holds, where its script names them alike.</summary>
    internal static string FieldOf(Var text) => text.Name[(text.Name.LastIndexOf('.') + 1)..];

    protected override void Enter()
    {
        Log.Warning($"Question {QuestionNumber.Value} of dataset {SessionData.Instance.DataSetNum}{(Part == "" ? "" : $", “{Part}”,")} "
            + $"{(IsExtra ? "goes without a part" : "can't be asked, and is passed over")}: {Reason()}.");
        if (IsShared.Value) ProgressManager.Instance.Live?.EnterProgress(SetProgressByNumber.StateAfter(Misses.Value), true);
        else if (ProgressManager.Instance is { } progress && Steps.Value > 0)
        {
            for (var i = 0; i < Steps.Value; i++) progress.DropStep();
            if (progress.ProgressElements.Count == 0)
            {
                BeginSteps.FailActivity();
                return;
            }
        }
        Finish();
    }

    /// <summary>Where nobody has named a field, all are told: it has to be one of them.</summary>
    string Reason()
    {
        var reasons = _reasons.Value.ToList();
        if (Machine!.Fault != "") reasons.Add($"something failed ({Machine.Fault.TrimEnd('.')})");
        Forget(Machine); // further exercises of the question have reasons of their own
        var says = Texts.Select((text, i) => (Field: Fields.ElementAtOrDefault(i) ?? FieldOf(text), text.Value))
            .DistinctBy(text => text.Field).Where(text => !DatasetScript.IsSkill(text.Field)).ToList();
        if (!reasons.Exists(static reason => reason.Split('\'').Length > 2) && says.Count > 0)
            reasons.Add(string.Join(", ", says.Select(text => $"'{text.Field}' is {Shortened(text.Value)}")));
        return reasons.Count > 0 ? string.Join("; ", reasons) : "it has no right answer, or no wrong one";
    }

    static string Shortened(string text) =>
        text == "" ? "empty" : $"“{(text.Length > MostLetters ? text[..MostLetters] + "…" : text)}”";
}
