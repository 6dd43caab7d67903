namespace NV.Baker;

// Words whose parts are heard from things of the scene, and that are then found among pictures.
public static partial class Stage
{
    /// <summary>Makes all that an activity needs in which things say the parts of a word, and the child taps the picture of it.</summary>
    /// <param name="group">The variable with the group that holds the things of the present question.</param>
    /// <param name="deal">Sets it, writes on the things, and deals the pictures.</param>
    /// <param name="tell">What the things do in the end.</param>
    /// <param name="wrong">What they do after a wrong answer.</param>
    /// <param name="place">
    /// The part of dealing that has to happen before the instruction, so that the things are there while it is heard.
    /// </param>
    public static IEnumerable<SceneObject> Blend(Rounds rounds, Mascot mascot, AskedQuestion asks, SpokenParts parts, ChoiceBoard board,
        string say, string es, Var<string> skill, Var<SceneObject?> group, MachineAction[] deal, MachineAction[] tell,
        Func<MachineAction[]>? place = null, Sketch? picture = null, params MachineAction[] wrong)
    {
        var choice = Exercises.Choice(rounds.Play, board, [skill], [.. place?.Invoke() ?? [], .. deal, Call(asks, a => a.Show(""))],
            ask: [Call(parts, p => p.Say(group!))]);
        choice.BeforeJudge(Call(parts, p => p.Stop()));
        (choice.Tell, choice.Wrong) = ([.. choice.Tell, .. tell], [.. choice.Wrong, .. wrong]);
        return Play(rounds with { Introduction = [new("Tell how") { place?.Invoke() ?? [], Voice.Introduce(say, es), Then("Next") }] },
            mascot, choice.In([.. picture?.Layers ?? [], asks, board, new SceneObject(nameof(SpokenParts)) { parts }]));
    }
}
