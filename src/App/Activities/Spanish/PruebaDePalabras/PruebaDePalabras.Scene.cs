using NV.Activities.pruebadepalabras;

namespace NV.Baker.Spanish;

static class PruebaDePalabrasScene
{
    /// <summary>The child taps the written word that it hears, and shows which words it can read.</summary>
    [Recipe("1-2", Trains.Words)]
    static Activity PruebaDePalabras() => Stage.Activity<PruebaDePalabras>("classroom", s =>
    {
        var mascot = Cast.Mascot();
        var taps = Boards.Words(4).AskAmongAll(s, mascot.Asks("Toca la palabra que escuchas."), "Tap the word that you hear:",
            es: "Toca la palabra que escuchas:", s.Text(q => q.SkillName), s.Text(q => q.TargetWord));
        (taps.Skills, taps.IsTest) = ([s.Text(q => q.SkillName), s.Text(q => q.DatasetSkillName)], true);
        return Stage.Play(s, mascot, taps);
    }).SharingWords();
}
