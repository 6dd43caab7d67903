using NV.Activities.RimasPractica;

namespace NV.Baker.Spanish;

static class RimasPracticaScene
{
    /// <summary>The child taps the picture whose word rhymes with the one it hears, and learns to listen to how Spanish words end.</summary>
    [Recipe]
    static Activity RimasPractica()
    {
        var play = new StateMachine("Gameplay");
        var script = new RimasPractica { _json = "questions", _gameplayFSM = play };
        return new("RimasPractica", datasets: "1-4", skills: "Rimas")
        {
            Stage.Background("sea"), script, play,
            Stage.TapThePicture(script, "¿Qué rima con … ?", "Tap the picture that rhymes with", es: "Toca el dibujo que rima con",
                play.Text("SkillName"), word: play.Text("Rhyme"), right: play.Text("Target"), play.Text("Distractor1"), play.Text("Distractor2")),
        };
    }
}
