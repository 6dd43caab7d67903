using NV.Activities.RimasPractica;

namespace NV.Baker.Spanish;

static class RimasPracticaScene
{
    /// <summary>
    /// The child taps the picture whose word rhymes with the one it hears, and learns to listen to how Spanish words end.
    /// </summary>
    [Recipe]
    static Activity RimasPractica() => Stage.Activity<RimasPractica>("sea", s =>
        Stage.TapThePicture(s, "¿Qué rima con … ?", "Tap the picture that rhymes with", es: "Toca el dibujo que rima con",
            s.Text(q => q.SkillName), word: s.Text(q => q.Rhyme), right: s.Text(q => q.Target), s.Text(q => q.Distractor1),
            s.Text(q => q.Distractor2)));
}
