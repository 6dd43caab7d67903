using NV.Activities;
using NV.Activities.InferenceInvestigations;

namespace NV.Baker.English;

static class InferenceInvestigationsScene
{
    /// <summary>What tiles say of long clues.</summary>
    static readonly Dictionary<string, string> _short = new()
    {
        ["She saw that swallows tilt one wing just before they turn"] = "swallows tilt one wing",
        ["It was blue, lopsided, and clearly built in a hurry"] = "clearly built in a hurry",
        ["you will hear him crow the first four notes of a march"] = "he will crow a march",
        ["The staircase was wide, empty, and dreadfully quiet"] = "an empty, quiet staircase",
        ["Neighbors who had talked for three days nodded politely and walked by"] = "neighbors walked by",
    };

    /// <summary>The student finds the clues in a passage that answer a question, and learns to infer what a text doesn't say.</summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity InferenceInvestigations() => Stage.Activity<InferenceInvestigations>(s =>
    {
        var finds = Stage.Finds("paw-place", "paw-clue", 108, [(320, 342), (326, 450), (320, 558)]);
        var picture = new Sketch();
        var den = picture.Thing("den", right: Stage.Becomes("snow-den-open")).JoinsIn(); // who lives there comes out
        var page = picture.Reading((830, 69, 580, 102), finds, Stage.Labels(78, (322, 306), (322, 392), (322, 478), (322, 564)));
        var things = Infer(s, s._introFSM = new("Introduction"), page, den,
            Call(finds, f => f.Shorten(_short.Keys.ToArray(), _short.Values.ToArray())));
        s._gameplayFSM.States = [.. s._gameplayFSM.States, new("HoverAndLeave") { Stage.Say("There are more clues. Tap them in the text.",
            es: "Hay más pistas. Tócalas en el texto."), Then("Find: More") }];
        return things;
    });

    /// <summary>Before the first passage two examples are tried out; then its clues are found, and what follows from them is
    /// chosen.</summary>
    /// <param name="end">Plays along once the answer is known.</param>
    /// <param name="begin">Comes before the clues are looked for.</param>
    internal static IEnumerable<SceneObject> Infer(DatasetScript s, StateMachine intro, Reading page, Layer? end = null,
        params MachineAction[] begin)
    {
        var play = s._gameplayFSM;
        Var<string> skill = play.Text("SkillName"), passage = play.Text("Passage"), question = play.Text("InferencePrompt");
        var clues = play.Declare<string[]>("Clues", []);
        var find = Stage.Find(play, page, skill, "Tap the clues.", es: "Toca las pistas.",
            Call(page.Text, t => t.OfferAll(passage, clues)),
            question);
        var infer = Stage.Choose(play, page, skill, "What do the clues tell you?", es: "¿Qué te dicen las pistas?", question,
            play.Text("CorrectAnswer"), play.Text("Distractor1"), play.Text("Distractor2"), play.Text("Distractor3"));
        var isOnClues = play.Bool("isOnCueSelectionScreen");
        find.Show = [.. begin, .. find.Show];
        if (end is { } plays) (find.Show, infer.Tell) = ([plays.Show!, .. find.Show], [.. infer.Tell, plays.Tell!]);
        find.Answer = [new Set(isOnClues, true), .. find.Answer];
        find.Judge = [new Set(isOnClues, false), .. find.Judge];
        var things = Stage.Search(s, page, [find, infer], Stage.TriesOut(play, intro, page, "Next", [Call(s, s => s.SetupQuestion(1))],
            "Tap the clues.", es: "Toca las pistas.", Example(1, ""), Example(2, Of(2, "Passage"))));
        return [.. things, new(intro.Name) { intro }];

        LessonExample Example(int number, Var<string> text) => new(Of(number, "InferenceQuestion"), text,
            [.. new[] { 1, 2, 3 }.Select(i => (Of(number, $"Clue{i}"), Of(number, $"Knowledge{i}")))], Of(number, "InferenceAnswer"));
        Var<string> Of(int number, string part) => intro.Text($"IntroExample{number}{part}");
    }
}
