using NV.Activities.PreparacionParaLeerPractica;

namespace NV.Baker.Spanish;

static class PreparacionParaLeerPracticaScene
{
    /// <summary>The child hears and sees a written word, taps its picture, and learns that letters stand for what is said.</summary>
    [Recipe("K-1", Trains.Words)]
    static Activity PreparacionParaLeerPractica() => Stage.Activity<PreparacionParaLeerPractica>(s =>
    {
        var (picture, word) = (new Sketch(), s.Text(q => q.TargetWord));
        var sign = picture.Thing("clue");
        sign._word.MaxSize = 76 / Stage.PixelsPerFontSize;
        return Stage.Play(s, picture.Mascot, picture.Answers("answer", Snows, shows: Shows.Picture).Standing()
            .AskAmongAll(s, picture.Mascot.Asks("Toca el dibujo:", most: 420), "Tap the picture of this word:",
                es: "Toca el dibujo de esta palabra:", s.Text(q => q.SkillName), word)
            .In(picture, sign.Of(word)));
    }).SharingWords();

    /// <summary>Rocks the globe twice, and lets snow whirl around in it for a while.</summary>
    static IEnumerable<ClipKeys> Snows(Moving globe)
    {
        const float Glass = 133; // from its upper edge to the middle of the glass
        var down = Glass * globe.Scale - globe.Size.Y / 2;
        var snow = Stage.Group("Snow", Art.Of("snow-globe-snowing#snow", globe.Size.Y).Beside(0, -down)).Beside(0, down);
        snow.Always(new AngleKeys(snow, (0, 0), (2, -360)));
        globe.Body.Add(snow);
        return
        [
            .. Motions.Becomes("snow-globe-snowing#!snow")(globe),
            new AngleKeys(globe.Stand, (0, 0), (0.15f, 7), (0.4f, -7), (0.65f, 6), (0.9f, -5), (1.1f, 0)),
            new ScaleKeys(snow, (0, 0), (0.3f, 0), (0.31f, 1)),
        ];
    }
}
