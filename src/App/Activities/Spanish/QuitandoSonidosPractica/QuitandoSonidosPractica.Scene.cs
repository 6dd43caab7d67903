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
        var mascot = Cast.Mascot(120).At(1058, 270);
        var birds = Boards.Signs<PartsBoard>("wire-bird", 249, FliesOff, Flutters, count: 4,
            layout: new(count => [.. Enumerable.Range(0, count).Select(i => OnTheWire(616 + (i - (count - 1) / 2f) * Step))],
                HasShadows: false));
        birds._step = Step / Stage.PixelsPerUnit;
        return TakingAway.Play(s, s._soundsFSM = new("Sounds"), mascot, mascot.Asks("Quita un sonido y forma: …", BubbleAt.Above, 300,
            above: 96, shows: Shows.Picture), birds,
            "Take away one sound to make the word:", es: "Quita un sonido y forma la palabra:", skill: "curSkillName",
            rest: "curShortenedWord",
            taken: "curRemovedPhonemeIndex", parts: ["curFirstPhoneme", "curSecondPhoneme", "curThirdPhoneme", "curForthPhoneme"]);
    });

    const float Step = 190;

    static IEnumerable<ClipKeys> FliesOff(Moving bird) =>
    [
        new PictureKeys(bird.Look.Get<Sprite>()!, (0, bird.Name), (0.05f, Flying(bird))), .. Beats(bird, 9),
        Motions.Moves(bird.Body, (0.05f, 0, 0), (0.3f, -40, -110), (0.55f, -70, -260), (0.85f, -130, -bird.Feet.Y - 20)),
        new AngleKeys(bird.Body, (0.05f, 0), (0.3f, 8)),
    ];

    /// <summary>Lets the bird rise a little, and sit down again.</summary>
    static IEnumerable<ClipKeys> Flutters(Moving bird) =>
    [
        new PictureKeys(bird.Look.Get<Sprite>()!, (0, bird.Name), (0.05f, Flying(bird)), (0.6f, Flying(bird)), (0.61f, bird.Name)),
        .. Beats(bird, 5), Motions.Moves(bird.Body, (0.05f, 0, 0), (0.25f, 0, -26), (0.45f, 0, -18), (0.65f, 0, 0)),
    ];

    static string Flying(Moving bird) => bird.Name.Replace("bird", "bird-flying", StringComparison.Ordinal);

    static IEnumerable<ClipKeys> Beats(Moving bird, int count)
    {
        const float Beat = 0.09f;
        yield return new ScaleKeys(bird.Look, [(0, Vector3.One), .. Enumerable.Range(1, count).Select(beat =>
            (beat * Beat, new Vector3(1, beat % 2 == 0 || beat == count ? 1 : 0.9f, 1)))]);
    }

    /// <summary>A place on the wire, which sags as the background has it.</summary>
    static Spot OnTheWire(float x)
    {
        var part = (x - 142) / 996;
        return new(x, 320 + 440 * part * (1 - part) + 48);
    }
}
