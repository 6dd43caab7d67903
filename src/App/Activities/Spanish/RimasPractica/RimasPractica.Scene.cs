using NV.Activities.RimasPractica;

namespace NV.Baker.Spanish;

static class RimasPracticaScene
{
    /// <summary>The child taps the picture whose word rhymes with the one it hears, and learns to listen to how Spanish words end.</summary>
    [Recipe]
    static Activity RimasPractica()
    {
        var play = new StateMachine("Gameplay");
        Var<string> skill = play.Text("SkillName"), word = play.Text("Rhyme"), right = play.Text("Target"), wrong = play.Text("Distractor1"), alsoWrong = play.Text("Distractor2");
        var clip = play.Declare<AudioClip?>("RhymeClip");
        var script = new RimasPractica { _json = "questions", _gameplayFSM = play };
        var (mascot, bubble, cards) = (Stage.LiveMascot(), Stage.AsksFor("¿Qué rima con"), Stage.Choices());
        play.States = Stage.Questions(script, mascot, cards, skill,
            show: [Call(bubble, b => b.Show(word)), Call(bubble, b => b.Clip, clip), Stage.Deal(cards, skill, right, wrong, alsoWrong)],
            ask: Stage.Ask(Stage.Di("Toca el dibujo que rima con"), Stage.Say("Tap the picture that rhymes with"), clip));

        return new("RimasPractica", datasets: "1-4", skills: "Rimas") { Stage.Background("sea"), mascot.Object, bubble.Object, cards.Object, script, play };
    }
}
