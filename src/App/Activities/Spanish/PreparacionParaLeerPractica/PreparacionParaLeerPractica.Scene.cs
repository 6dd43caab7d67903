using NV.Activities.PreparacionParaLeerPractica;

namespace NV.Baker.Spanish;

static class PreparacionParaLeerPracticaScene
{
    /// <summary>The child hears and sees a written word, taps its picture, and learns that letters stand for what is said.</summary>
    [Recipe("K-1", Trains.Words)]
    static Activity PreparacionParaLeerPractica() => Stage.Activity<PreparacionParaLeerPractica>("playground", s =>
    {
        var mascot = Stage.LiveMascot();
        return Stage.Play(s, mascot, Stage.Choices().AskAmongAll(s, mascot.Asks("Toca el dibujo: …"), "Tap the picture of this word:",
            es: "Toca el dibujo de esta palabra:", s.Text(q => q.SkillName), s.Text(q => q.TargetWord)));
    });
}
