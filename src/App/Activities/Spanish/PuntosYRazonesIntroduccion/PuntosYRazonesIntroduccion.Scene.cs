using NV.Activities.PuntosYRazonesIntroduccion;

namespace NV.Baker.Spanish;

static class PuntosYRazonesIntroduccionScene
{
    const string Skill = "Puntos y razones";

    /// <summary>A child before a tent says what it thinks, or why. The student raises the flag for one or the other.</summary>
    [Recipe("2-4", Trains.Texts)]
    static Activity PuntosYRazonesIntroduccion() => Stage.Activity<PuntosYRazonesIntroduccion>(skills: Skill, play: s =>
    {
        var picture = new Sketch();
        var (child, tent) = (picture.Mascot, picture.Thing("tent", size: 32));
        tent._isSilent = true;
        var flags = picture.Answers("answer", Motions.Dance);
        var exercise = flags.Ask(s, child.Asks("…", most: 330), "Is that a point, or a reason?",
            es: "¿Es un punto o una razón? Un punto dice qué piensa alguien. Una razón dice por qué.",
            Skill, s.Text(q => q.TextSpanish), right: s.Text(q => q.ChoiceAText), s.Text(q => q.ChoiceBText));
        return Stage.Play(s, child, exercise.In(picture, tent.Of("¿Punto o razón?")));
    });
}
