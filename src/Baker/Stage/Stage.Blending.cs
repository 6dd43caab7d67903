using NV.Activities;

namespace NV.Baker;

// Words whose parts are heard from things of the scene, and that are then found among pictures.
public static partial class Stage
{
    /// <summary>All that an activity needs in which things say the parts of a word, and the child taps the picture of the whole.</summary>
    /// <param name="group">The variable with the group that holds the things of the present question.</param>
    /// <param name="deal">Sets it, writes on the things, and deals the pictures.</param>
    /// <param name="tell">What the things do in the end.</param>
    public static IEnumerable<SceneObject> Blend(Rounds rounds, SpokenParts parts, ChoiceBoard board, string question, string say, string es,
        Var<string> skill, Var<SceneObject?> group, MachineAction[] deal, MachineAction[] tell)
    {
        var mascot = LiveMascot();
        var choice = Choice(rounds.Play, board, [skill], deal, ask: [Call(parts, p => p.Say(group!))]);
        choice.Tell = [.. choice.Tell, .. tell];
        rounds.Play.States = Questions(rounds, mascot, [choice], isTest: false,
            new State("Tell how") { Say(say, es), Then("Next") });
        return [mascot.Object, Says(question), board.Object, new(nameof(SpokenParts)) { parts }];
    }
}
