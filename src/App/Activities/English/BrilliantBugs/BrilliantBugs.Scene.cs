using NV.Activities.BrilliantBugs;

namespace NV.Baker.English;

static class BrilliantBugsScene
{
    /// <summary>The child hears a sentence and lights the ladybug whose word is in it, and learns to catch single words by ear.</summary>
    [Recipe]
    static Activity BrilliantBugs() => Stage.Activity<BrilliantBugs>("forest", s =>
    {
        var play = s._gameplayFSM;
        Var<string[]> words = play.Declare<string[]>("Words", []), sentences = play.Declare<string[]>("Sentences", []),
            skills = play.Declare<string[]>("Skills", []);
        Var<string> word = play.Text("Word"), sentence = play.Text("Sentence"), skill = play.Text("Skill");
        var question = play.Int("Question");
        var bugs = Stage.Signs("ladybug#!plate", 130, right: Stage.LightUp, shows: Shows.Picture, above: true);
        return Stage.Tap(s, Stage.AsksToHear("Which word did you hear?"), bugs, "Listen. Which word do you hear?",
            es: "Escucha. ¿Qué palabra oyes?", [skill], sentence,
            [
                new Pick(words, question, word), new Pick(sentences, question, sentence), new Pick(skills, question, skill),
                Call(bugs, b => b.DealAmong(skill, word, words)),
            ]);
    });
}
