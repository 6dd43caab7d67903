using NV.Activities.BrilliantBugs;

namespace NV.Baker.English;

static class BrilliantBugsScene
{
    /// <summary>The child hears a sentence and lights the ladybug whose word is in it, and learns to catch single words by ear.</summary>
    [Recipe("K-1", Trains.Sentences)]
    static Activity BrilliantBugs() => Stage.Activity<BrilliantBugs>("forest", s =>
    {
        Var<string> skill = s.Text(q => q.SkillName), word = s.Text(q => q.TargetWord), sentence = s.Text(q => q.TargetSentence);
        var others = s._gameplayFSM.Declare<string[]>("Others", []);
        var bugs = Boards.Signs("ladybug#!plate", 130, right: Motions.LightUp, shows: Shows.Picture, above: true);
        var mascot = Cast.Mascot();
        return Stage.Play(s, mascot, bugs.Ask(s, mascot.Asks("Which word did you hear?"), "Listen. Which word do you hear?",
            es: "Escucha. ¿Qué palabra oyes?", skill, sentence, right: word, among: others,
            Call(s, s => s.WordsNotIn(sentence), others)));
    }).SharingWords();
}
