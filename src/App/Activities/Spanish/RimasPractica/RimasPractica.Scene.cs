using NV.Activities.RimasPractica;

namespace NV.Baker.Spanish;

static class RimasPracticaScene
{
    /// <summary>
    /// The child hangs the mitten whose word rhymes with the one it hears beside its partner, and learns to listen to how Spanish words
    /// end.
    /// </summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity RimasPractica() => Stage.Activity<RimasPractica>(s =>
    {
        var (picture, word) = (new Sketch(), s.Text(q => q.Rhyme));
        return Stage.Play(s, picture.Mascot, picture
            .Answers("answer", right: Motions.Becomes("mitten-pair", isTurned: true), wrong: Motions.Swing, Shows.Picture)
            .Spoken().GoTo(picture.PlaceFor("place"))
            .Ask(s, picture.Mascot.Asks("¿Qué rima con …?", BubbleAt.Left, 220), "Tap the picture that rhymes with",
                es: "Toca el dibujo que rima con", s.Text(q => q.SkillName), word, right: s.Text(q => q.Target),
                s.Text(q => q.Distractor1), s.Text(q => q.Distractor2))
            .In(picture, picture.Thing("partner", Shows.Picture).Of(word)));
    });
}
