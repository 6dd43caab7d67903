using NV.Activities.PreparacionParaLeerPractica;

namespace NV.Baker.Spanish;

static class PreparacionParaLeerPracticaScene
{
    /// <summary>The child hears and sees a written word, taps its picture, and learns that letters stand for what is said.</summary>
    [Recipe("K-1", Trains.Words)]
    static Activity PreparacionParaLeerPractica() => Stage.Activity<PreparacionParaLeerPractica>(s =>
    {
        var (picture, word) = (new Sketch(), s.Text(q => q.TargetWord));
        return Stage.Play(s, picture.Mascot, picture.Answers("answer", Stage.Becomes("snow-globe-snowing").And(Stage.Dance), shows: Shows.Picture)
            .AskAmongAll(s, picture.Mascot.Asks("Toca el dibujo:"), "Tap the picture of this word:", es: "Toca el dibujo de esta palabra:",
                s.Text(q => q.SkillName), word)
            .In(picture, picture.Thing("clue").Of(word)));
    });
}
