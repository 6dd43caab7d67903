using NV.Activities.DividiendoSilabasPractica;

namespace NV.Baker.Spanish;

static class DividiendoSilabasPracticaScene
{
    /// <summary>The child drags the syllables of a word into carts, in their order, and learns to divide words into syllables.</summary>
    [Recipe]
    static Activity DividiendoSilabasPractica()
    {
        var play = new StateMachine("Gameplay");
        var script = new DividiendoSilabasPractica { _json = "questions", _gameplayFSM = play };
        return new("DividiendoSilabasPractica", datasets: "1-3", skills: "Sílabas")
        {
            Stage.Background("cave"), script, play, Stage.SplitTheWord(script, "Pon cada sílaba en su carro.", "Put each syllable into its cart.", "NumberofSyllables"),
        };
    }
}
