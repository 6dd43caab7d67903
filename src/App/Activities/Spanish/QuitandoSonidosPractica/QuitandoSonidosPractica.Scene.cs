using NV.Activities.QuitandoSonidosPractica;

namespace NV.Baker.Spanish;

static class QuitandoSonidosPracticaScene
{
    /// <summary>
    /// The child takes the first or last sound away so that another word remains, and learns to hear the single sounds of words.
    /// </summary>
    [Recipe("1-2", Trains.Sounds)]
    static Activity QuitandoSonidosPractica() => Stage.Activity<QuitandoSonidosPractica>("rooftops", s =>
    {
        var mascot = Stage.LiveMascot(130).At(1050, 270);
        var birds = Stage.Signs<PartsBoard>("wire-bird", 249, Stage.Becomes("wire-bird-flying").And(Stage.FlyAway), count: 4,
            layout: new(count => [.. Enumerable.Range(0, count).Select(i => OnTheWire(640 + (i - (count - 1) / 2f) * Step))], HasShadows: false));
        birds._step = Step / Stage.PixelsPerUnit;
        return TakingAway.Play(s, s._soundsFSM = new("Sounds"), mascot, mascot.Asks("Quita un sonido y forma: …", BubbleAt.Above, 260, above: 96), birds,
            "Take away one sound to make the word:", es: "Quita un sonido y forma la palabra:", skill: "curSkillName", rest: "curShortenedWord",
            taken: "curRemovedPhonemeIndex", parts: ["curFirstPhoneme", "curSecondPhoneme", "curThirdPhoneme", "curForthPhoneme"]);
    });

    const float Step = 190;

    /// <summary>The wire sags as the background has it.</summary>
    static Spot OnTheWire(float x)
    {
        var part = (x - 142) / 996;
        return new(x, 320 + 440 * part * (1 - part) + 48);
    }
}
