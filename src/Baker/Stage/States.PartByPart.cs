namespace NV.Baker;

// Words that come out of something part by part, whenever the child taps it.
public static partial class States
{
    /// <summary>
    /// The states from "Parts" on: with each tap on the thing, the next part of the word appears. Then they lead to another state.
    /// </summary>
    /// <param name="count">The variable with their number.</param>
    /// <param name="bring">Brings the part of that number, counted from 0.</param>
    /// <param name="comesAlong">Finds out whether the next part comes with the one before it.</param>
    internal static State[] PartByPart(StateMachine play, SceneObject thing, Var<int> count, MachineAction[] ask,
        Func<Var<int>, MachineAction[]> bring, string next, Func<Var<int>, Var<bool>, MachineAction>? comesAlong = null)
    {
        var (part, isAlong) = (play.Int("PartNumber"), play.Bool("ComesAlong"));
        return
        [
            new("Parts") { new Set(part, 0), ask, Then("Tap") },
            new("Tap") { new WaitForAnyInput { ParentObject = thing }, Then("Bring") },
            new("Bring") { bring(part), new Add(part, 1), Then("Count") },
            new("Count") { new If(part, "<", count, "More", "All"), On("More", comesAlong == null ? "Tap" : "Along"), On("All", next) },
            .. comesAlong == null ? [] : (State[])
                [new("Along") { comesAlong(part, isAlong), new If(isAlong, "Bring", "Tap"), On("Bring", "Bring"), On("Tap", "Tap") }],
        ];
    }
}
