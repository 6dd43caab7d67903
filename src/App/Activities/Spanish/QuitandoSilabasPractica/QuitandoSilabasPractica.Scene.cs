using NV.Activities.QuitandoSilabasPractica;

namespace NV.Baker.Spanish;

static class QuitandoSilabasPracticaScene
{
    /// <summary>
    /// The child takes the first or last syllable away so that another word remains, and learns that words are made of syllables.
    /// </summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity QuitandoSilabasPractica() => Stage.Activity<QuitandoSilabasPractica>(s =>
    {
        const float Step = 164;
        var picture = new Sketch();
        var parts = Stage.Signs<PartsBoard>("caterpillar-part", 195, Stage.Becomes("syllable-butterfly").And(Stage.FlyAway),
            layout: new(count => [.. Enumerable.Range(0, count).Select(i => new Spot(640 + (i - (count - 1) / 2f) * Step, 593))], HasShadows: false));
        (parts._step, parts._head) = (Step / Stage.PixelsPerUnit, picture["head"]);
        return TakingAway.Play(s, s._syllablesFSM = new("Syllables"), picture.Mascot,
            picture.Mascot.Asks("Quita una sílaba y forma: …", BubbleAt.Above, 300, shows: Shows.Picture), parts,
            "Take away one syllable to make the word:", es: "Quita una sílaba y forma la palabra:", skill: "curSkillName",
            rest: "curShortenedWord", taken: "curRemovedSyllableIndex", parts: ["curFirstSyllable", "curSecondSyllable", "curThirdSyllable"], picture);
    });
}
