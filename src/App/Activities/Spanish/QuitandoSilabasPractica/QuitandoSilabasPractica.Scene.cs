using NV.Activities.QuitandoSilabasPractica;

namespace NV.Baker.Spanish;

static class QuitandoSilabasPracticaScene
{
    /// <summary>
    /// The child takes the first or last syllable away so that another word remains, and learns that words are made of syllables.
    /// </summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity QuitandoSilabasPractica() => Stage.Activity<QuitandoSilabasPractica>("stage", s =>
        Stage.TakeAway(s, s._syllablesFSM = new("Syllables"), "Quita una sílaba y forma: …", "Take away one syllable to make the word:",
            es: "Quita una sílaba y forma la palabra:", skill: "curSkillName", rest: "curShortenedWord", taken: "curRemovedSyllableIndex",
            parts: ["curFirstSyllable", "curSecondSyllable", "curThirdSyllable"]));
}
