using NV.Activities;
using NV.Activities.PreparacionParaLeerPractica;

namespace NV.Baker.Spanish;

static class PreparacionParaLeerPracticaScene
{
    /// <summary>The child hears and sees a written word, taps its picture, and learns that letters stand for what is said.</summary>
    [Recipe]
    static Activity PreparacionParaLeerPractica()
    {
        var play = new StateMachine("Gameplay");
        var script = new PreparacionParaLeerPractica { _json = "questions", _gameplayFSM = play };
        Var<string> skill = play.Text("SkillName"), word = play.Text("TargetWord");
        return new("PreparacionParaLeerPractica", datasets: "1-3", skills: "Palabras y dibujos")
        {
            Stage.Background("playground"), script, play,
            Stage.TapAmongAll(script, Stage.AsksFor("Toca el dibujo: …", withPicture: false), Stage.Choices(3), "Tap the picture of this word:", es: "Toca el dibujo de esta palabra:", [skill], word),
        };
    }
}
