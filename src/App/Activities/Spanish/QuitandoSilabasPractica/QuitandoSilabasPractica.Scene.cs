using NV.Activities.QuitandoSilabasPractica;

namespace NV.Baker.Spanish;

static class QuitandoSilabasPracticaScene
{
    /// <summary>
    /// The child takes the first or last syllable away so that another word remains, and learns that words are made of syllables.
    /// </summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity QuitandoSilabasPractica() => Stage.Activity<QuitandoSilabasPractica>("stage", s =>
    {
        var mascot = Stage.LiveMascot();
        return TakingAway.Play(s, s._syllablesFSM = new("Syllables"), mascot, mascot.Asks("Quita una sílaba y forma: …", shows: Shows.Picture),
            TakingAway.Tiles(3), "Take away one syllable to make the word:", es: "Quita una sílaba y forma la palabra:", skill: "curSkillName",
            rest: "curShortenedWord", taken: "curRemovedSyllableIndex", parts: ["curFirstSyllable", "curSecondSyllable", "curThirdSyllable"]);
    });
}
