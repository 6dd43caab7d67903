using NV.Activities.BrilliantBugs;

namespace NV.Baker.English;

static class BrilliantBugsScene
{
    /// <summary>The child hears a sentence and lights the ladybug whose word is in it, and learns to catch single words by ear.</summary>
    [Recipe("K-1", Trains.Sentences)]
    static Activity BrilliantBugs() => Stage.Activity<BrilliantBugs>("forest", s =>
    {
        Var<string> skill = s.Text(q => q.SkillName), word = s.Text(q => q.TargetWord);
        var bugs = Stage.Signs("ladybug#!plate", 130, right: Stage.LightUp, shows: Shows.Picture, above: true);
        return Stage.Tap(s, Stage.AsksToHear("Which word did you hear?"), bugs, "Listen. Which word do you hear?",
            es: "Escucha. ¿Qué palabra oyes?", [skill], s.Text(q => q.TargetSentence),
            [Call(bugs, b => b.DealAmong(skill, word, s._gameplayFSM.Declare<string[]>("Words")))]);
    });
}
