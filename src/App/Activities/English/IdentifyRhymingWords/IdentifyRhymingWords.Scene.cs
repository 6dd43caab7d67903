using NV.Activities.IdentifyRhymingWords;

namespace NV.Baker.English;

static class IdentifyRhymingWordsScene
{
    /// <summary>
    /// The child hangs the mitten whose word rhymes with the one it hears beside its partner, and learns to listen to how words end.
    /// </summary>
    [Recipe("K-1", Trains.Sounds, after: "IntroductionToRhyme")]
    static Activity IdentifyRhymingWords() => Stage.Activity<IdentifyRhymingWords>(skills: "Rhymes", play: s =>
    {
        var (picture, word) = (new Sketch(), s.Text(q => q.TargetWord));
        return Stage.Play(s, picture.Mascot, picture.Answers("answer", Motions.Becomes("mitten-pair", isTurned: true), Motions.Swing,
            Shows.Picture)
            .Spoken().GoTo(picture.PlaceFor("place"))
            .Ask(s, picture.Mascot.Asks("What rhymes with …?", BubbleAt.Left, 220), "Tap the picture that rhymes with",
                es: "Toca el dibujo que rima con", "Rhymes", word, right: s.Text(q => q.RhymingWord), s.Text(q => q.Distractor1),
                s.Text(q => q.Distractor2))
            .In(picture, picture.Thing("partner", Shows.Picture).Of(word)));
    });
}
