using NV.Activities.IdentifyRhymingWords;

namespace NV.Baker.English;

static class IdentifyRhymingWordsScene
{
    /// <summary>The child taps the picture whose word rhymes with the one it hears, and learns to listen to how words end.</summary>
    [Recipe("K-1", Trains.Sounds, after: "IntroductionToRhyme")]
    static Activity IdentifyRhymingWords() => Stage.Activity<IdentifyRhymingWords>("meadow", skills: "Rhymes", play: s =>
    {
        var mascot = Stage.LiveMascot();
        return Stage.Play(s, mascot, Stage.Choices().Spoken().Ask(s, mascot.Asks("What rhymes with …?", shows: Shows.Picture),
            "Tap the picture that rhymes with", es: "Toca el dibujo que rima con", "Rhymes", s.Text(q => q.TargetWord),
            right: s.Text(q => q.RhymingWord), s.Text(q => q.Distractor1), s.Text(q => q.Distractor2)));
    });
}
