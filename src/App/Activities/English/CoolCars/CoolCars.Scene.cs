using NV.Activities.CoolCars;

namespace NV.Baker.English;

static class CoolCarsScene
{
    /// <summary>
    /// The child taps the car with the word that it hears, which then drives off, and learns to read short words to their last letter.
    /// </summary>
    [Recipe("K-1", Trains.Words)]
    static Activity CoolCars() => Stage.Activity<CoolCars>("road", s =>
    {
        var (mascot, word) = (Cast.Mascot(), s.Text(q => q.TargetWord));
        return Stage.Play(s, mascot, Boards.Signs("race-car-back", 160, right: Motions.DriveAhead, layout: Layouts.InARow(604), above: true)
            .Ask(s, mascot.Asks("Which car says …?", shows: Shows.Picture), "Tap the car with the word", es: "Toca la palabra",
                s.Text(q => q.SkillName), word, right: word, s.Text(q => q.Distractor1), s.Text(q => q.Distractor2)));
    });
}
