using NV.Activities.QuitandoSilabasPractica;

namespace NV.Baker.Spanish;

static class QuitandoSilabasPracticaScene
{
    /// <summary>The child takes the first or last syllable away so that another word remains, and learns that words are made of syllables.</summary>
    [Recipe]
    static Activity QuitandoSilabasPractica()
    {
        StateMachine play = new("Gameplay"), syllables = new("Syllables");
        var script = new QuitandoSilabasPractica { _json = "questions", _gameplayFSM = play, _syllablesFSM = syllables };
        syllables.Int("curQuestion");
        play.Int("curRemovedSyllableIndex");
        return new("QuitandoSilabasPractica", datasets: "1-3", skills: "Quitar sílabas")
        {
            Stage.Background("stage"), script, play, syllables,
            Stage.TakeAway(script, syllables, "Quita una sílaba y forma: …", "Take away one syllable to make the word:", es: "Quita una sílaba y forma la palabra:",
                play.Text("curSkillName"), rest: play.Text("curShortenedWord"), taken: syllables.Int("curRemovedSyllableIndex"),
                syllables.Text("curFirstSyllable"), syllables.Text("curSecondSyllable"), syllables.Text("curThirdSyllable")),
        };
    }
}
