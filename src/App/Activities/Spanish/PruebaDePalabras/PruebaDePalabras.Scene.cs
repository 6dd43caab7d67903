using NV.Activities.pruebadepalabras;

namespace NV.Baker.Spanish;

static class PruebaDePalabrasScene
{
    /// <summary>The child taps the written word that it hears, and shows which words it can read.</summary>
    [Recipe]
    static Activity PruebaDePalabras()
    {
        var play = new StateMachine("Gameplay");
        var script = new PruebaDePalabras { _json = "questions", _gameplayFSM = play };
        Var<string> all = play.Text("DatasetSkillName"), skill = play.Text("SkillName"), word = play.Text("TargetWord");
        return new("PruebaDePalabras", datasets: "1-3", skills: "Lectura de palabras, Palabras cortas, Palabras largas")
        {
            Stage.Background("classroom"), script, play,
            Stage.TapAmongAll(script, Stage.AsksToHear("Toca la palabra que escuchas."), Stage.Words(4), "Tap the word that you hear:", es: "Toca la palabra que escuchas:", [skill, all], word, isTest: true),
        };
    }
}
