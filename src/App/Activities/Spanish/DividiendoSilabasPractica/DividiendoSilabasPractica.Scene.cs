using NV.Activities.DividiendoSilabasPractica;

namespace NV.Baker.Spanish;

static class DividiendoSilabasPracticaScene
{
    /// <summary>The child drags the syllables of a word into carts, in their order, and learns to divide words into syllables.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity DividiendoSilabasPractica() => Stage.Activity<DividiendoSilabasPractica>("cave", s =>
    {
        s._known = [.. Table.Beside("questions").Select(row => row["Parts"])];
        return RockSplitting.SplitTheWord(s, "Pon cada sílaba en su carro.", "Put each syllable into its cart.", "NumberofSyllables");
    });
}
