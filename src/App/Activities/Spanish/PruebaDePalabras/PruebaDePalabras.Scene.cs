using NV.Activities.pruebadepalabras;

namespace NV.Baker.Spanish;

static class PruebaDePalabrasScene
{
    /// <summary>The child taps the written word that it hears, and shows which words it can read.</summary>
    [Recipe("1-2", Trains.Words)]
    static Activity PruebaDePalabras() => Stage.Activity<PruebaDePalabras>("classroom", s =>
        Stage.TapAmongAll(s, Stage.AsksToHear("Toca la palabra que escuchas."), Stage.Words(4), "Tap the word that you hear:",
            es: "Toca la palabra que escuchas:",
            [s.Text(q => q.SkillName), s.Text(q => q.DatasetSkillName)], s.Text(q => q.TargetWord), isTest: true));
}
