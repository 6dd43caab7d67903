using NV.Activities.DividiendoSonidosPractica;

namespace NV.Baker.Spanish;

static class DividiendoSonidosPracticaScene
{
    /// <summary>The child drags the sounds of a word into carts, in their order, and learns to hear the single sounds in a word.</summary>
    [Recipe("1", Trains.Sounds)]
    static Activity DividiendoSonidosPractica() => Stage.Activity<DividiendoSonidosPractica>("castle", s =>
        RockSplitting.SplitTheWord(s, "Pon cada sonido en su carro.", "Put each sound into its cart.", "NumberofSounds"),
        Questionnaire.Beside<DividiendoSonidosPracticaQuestionData>().With("abcdefghijklmnñopqrstuvwxyz".Letters())); // for other words
}
