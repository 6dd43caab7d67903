using NV.Activities.FireballRebuildTest;

namespace NV.Baker.English;

static class FireballRebuildTestScene
{
    /// <summary>
    /// The child lets a penguin slide through the gate with the word that it hears, and learns to read words with the same ending.
    /// </summary>
    [Recipe("1-2", Trains.Words, after: "Fireball")]
    static Activity FireballRebuildTest()
    {
        var picture = new Sketch();
        var gates = picture.Answers("answer", Motions.Becomes("ski-gate-light"))
            .Bring(picture.Thing("skier", right: Motions.Becomes("penguin-sled-happy")), to: () => Dragging.Target(200, 120).Beside(0, 84),
                seconds: 0.8f);
        foreach (var gate in gates._cards) gate.Object.Add(new InteractiveAudio { AudioClips = [null] });
        return new WordPartGameScene(new FireballRebuildTest(), picture, "slope-flag", "slope-flag-on", Height: 62, BaseX: 330, Step: 56)
            .Of(gates, "Slide to the word you hear.", "Slide to the word", es: "Deslízate hasta la palabra", exercise => exercise);
    }
}
