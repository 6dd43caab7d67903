using NV.Activities.RecognizeLetterSounds;

namespace NV.Baker.English;

static class RecognizeLetterSoundsScene
{
    /// <summary>The child hears a sound and opens the present with its letters, and learns which letters make it.</summary>
    [Recipe("K-1", Trains.Letters)]
    static Activity RecognizeLetterSounds() => Stage.Activity<RecognizeLetterSounds>(s =>
    {
        var picture = new Sketch();
        return Stage.Play(s, picture.Mascot, picture.Answers("answer", Motions.Becomes("present-open"))
            .AskAmongAll(s, picture.Mascot.Asks("Which letters make this sound?"), "Open the present with this sound:",
                es: "Abre el regalo con este sonido:", s.Text(q => q.SkillName), s.Text(q => q.Letters)).In(picture));
    });
}
