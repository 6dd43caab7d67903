using NV.Activities.QuitandoSonidosPractica;

namespace NV.Baker.Spanish;

static class QuitandoSonidosPracticaScene
{
    /// <summary>The child takes the first or last sound away so that another word remains, and learns to hear the single sounds of words.</summary>
    [Recipe]
    static Activity QuitandoSonidosPractica()
    {
        StateMachine play = new("Gameplay"), sounds = new("Sounds");
        var script = new QuitandoSonidosPractica { _json = "questions", _gameplayFSM = play, _soundsFSM = sounds };
        sounds.Int("curQuestion");
        play.Int("curRemovedPhonemeIndex");
        return new("QuitandoSonidosPractica", datasets: "1-2", skills: "Quitar sonidos")
        {
            Stage.Background("laboratory"), script, play, sounds,
            Stage.TakeAway(script, sounds, "Quita un sonido y forma: …", "Take away one sound to make the word:", es: "Quita un sonido y forma la palabra:",
                play.Text("curSkillName"), rest: play.Text("curShortenedWord"), taken: sounds.Int("curRemovedPhonemeIndex"),
                sounds.Text("curFirstPhoneme"), sounds.Text("curSecondPhoneme"), sounds.Text("curThirdPhoneme"), sounds.Text("curForthPhoneme")),
        };
    }
}
