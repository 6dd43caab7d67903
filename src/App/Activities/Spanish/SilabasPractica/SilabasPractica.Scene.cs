using NV.Baker.English;
using Script = SilabasPractica;

namespace NV.Baker.Spanish;

static class SilabasPracticaScene
{
    /// <summary>
    /// The child finds the syllable that it hears in the windows of a house, which then go to sleep: it learns to read syllables.
    /// </summary>
    [Recipe("K-1", Trains.Games)]
    static Activity SilabasPractica() => SleepyHouse.Of(new SilabasPractica(), Script.Skill,
        "Busca la sílaba que oyes.", "Find the syllable", es: "Busca la sílaba", size: 36);
}
