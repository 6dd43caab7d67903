using NV.Activities.QuitandoSonidosPractica;

namespace NV.Baker.Spanish;

static class QuitandoSonidosPracticaScene
{
    /// <summary>
    /// The child takes the first or last sound away so that another word remains, and learns to hear the single sounds of words.
    /// </summary>
    [Recipe]
    static Activity QuitandoSonidosPractica() => Stage.Activity<QuitandoSonidosPractica>("laboratory", s =>
        Stage.TakeAway(s, s._soundsFSM = new("Sounds"), "Quita un sonido y forma: …", "Take away one sound to make the word:",
            es: "Quita un sonido y forma la palabra:", skill: "curSkillName", rest: "curShortenedWord", taken: "curRemovedPhonemeIndex",
            parts: ["curFirstPhoneme", "curSecondPhoneme", "curThirdPhoneme", "curForthPhoneme"]));
}
