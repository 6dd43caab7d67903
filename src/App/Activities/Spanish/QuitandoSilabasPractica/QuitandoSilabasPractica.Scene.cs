using NV.Activities.QuitandoSilabasPractica;
using NV.Activities.QuitandoSonidosPractica;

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
        var parts = Boards.Signs<PartsBoard>("caterpillar-part", 195, FliesOff, ShakesHead,
            layout: new(count => [.. Enumerable.Range(0, count).Select(i => new Spot(640 + (i - (count - 1) / 2f) * Step, 593))],
                HasShadows: false));
        (parts._step, parts._head) = (Step / Stage.PixelsPerUnit, picture["head"]);
        return TakingAway.Play(s, s._syllablesFSM = new("Syllables"), picture.Mascot,
            picture.Mascot.Asks("Quita una sílaba y forma: …", BubbleAt.Above, 300, shows: Shows.Picture), parts,
            "Take away one syllable to make the word:", es: "Quita una sílaba y forma la palabra:", skill: "curSkillName",
            rest: "curShortenedWord", taken: "curRemovedSyllableIndex",
            parts: ["curFirstSyllable", "curSecondSyllable", "curThirdSyllable"], picture);

        IEnumerable<ClipKeys> ShakesHead(Moving part) =>
            [new AngleKeys(picture["head"], (0, 0), (0.12f, 8), (0.3f, -8), (0.48f, 8), (0.66f, -6), (0.8f, 0))];
    });

    /// <summary>Lets the part become a butterfly, and leave.</summary>
    static IEnumerable<ClipKeys> FliesOff(Moving part)
    {
        const float Start = 0.3f, End = 1.2f, Beat = 0.09f;
        var height = 230 * part.Scale;
        var wings = part.Body.Hides(Art.Of("syllable-butterfly#wingL,wingR", height).Beside(0, (part.Size.Y - height) / 2),
            isBehind: true);
        return
        [
            .. Motions.Becomes("syllable-butterfly#!wingL,wingR")(part),
            new ScaleKeys(wings, [(0, new(0, 0, 1)), (Start, new(0, 0, 1)), .. Enumerable.Range(1, 12).Select(beat =>
                (Start + beat * Beat, new Vector3(beat % 2 == 0 ? 0.5f : 1, 1, 1)))]),
            Motions.Moves(part.Body, (Start, 0, 0), (0.6f, 24, -150), (0.9f, -20, -340), (End, 24, -part.Feet.Y - 40)),
        ];
    }
}
