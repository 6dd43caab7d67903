using NV.Activities.DividiendoSonidosPractica;

namespace NV.Baker.Spanish;

static class DividiendoSonidosPracticaScene
{
    /// <summary>The child drags the sounds of a word into carts, in their order, and learns to hear the single sounds in a word.</summary>
    [Recipe]
    static Activity DividiendoSonidosPractica()
    {
        var play = new StateMachine("Gameplay");
        var script = new DividiendoSonidosPractica { _json = "questions", _gameplayFSM = play };
        return new("DividiendoSonidosPractica", datasets: "1-3", skills: "Sonidos")
        {
            Stage.Background("cave"), script, play, Stage.SplitTheWord(script, "Pon cada sonido en su carro.", "Put each sound into its cart.", "NumberofSounds"),
        };
    }
}
