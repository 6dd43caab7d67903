using NV.Actions.Engine;
using NV.Network.Cloud.Session;

namespace NV.Activities;

/// <summary>
/// Passes over a question that can't be asked. The log names the question, the reason, and what its fields say. The steps of the question
/// disappear from the bar; if none is left, the activity fails.
/// </summary>
public sealed class PassOver : MachineAction
{
    /// <summary>The most letters of a text that the log shows: passages are long.</summary>
    const int MostLetters = 40;

    static readonly PerRun<List<string>> _reasons = new(static () => []);

    /// <summary>The question's number in the data, by which its author finds it.</summary>
    public Var<int> QuestionNumber = 0;

    /// <summary>The number of steps to take off the bar; 0 if other exercises of the question earn its coin.</summary>
    public Var<int> Steps = 1;

    /// <summary>Whether another exercise has already shared this question's coin, which is still earned: with this many misses.</summary>
    public Var<bool> IsShared = false;
    public Var<int> Misses = 0;

    /// <summary>The name of the exercise, if the question has several.</summary>
    public string Part = "";

    /// <summary>Whether only something that is told is left out, and the question is complete without it.</summary>
    public bool IsExtra;

    /// <summary>The texts of the question, and the names of their fields in the data.</summary>
    public Var<string>[] Texts = [];
    public string[] Fields = [];

    /// <summary>
    /// Notes why the present question can't be asked: which field or which answers are wrong, and how. Call it wherever the fault is found.
    /// </summary>
    public static void Because(string reason)
    {
        if (!_reasons.Value.Contains(reason)) _reasons.Value.Add(reason);
    }

    /// <summary>Forgets what was noted, as another question begins.</summary>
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

    /// <summary>The noted reasons. If none names a field, all fields are listed, since one of them must be the cause.</summary>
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
