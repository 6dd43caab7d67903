using NV.Activities.CoolCars;

namespace NV.Baker.English;

static class CoolCarsScene
{
    /// <summary>
    /// The child taps the car with the word that it hears, which then drives off, and learns to read short words to their last letter.
    /// </summary>
    [Recipe("K-1", Trains.Words)]
    static Activity CoolCars() => Stage.Activity<CoolCars>("road", s =>
        Stage.Tap(s, Stage.AsksFor("Which car says … ?", withLetters: false),
            Stage.Signs("race-car-back", 160, right: Stage.DriveAhead, layout: Stage.InARow(604), above: true), "Tap the car with the word",
            es: "Toca la palabra",
            s.Text(q => q.SkillName), word: s.Text(q => q.TargetWord), right: s.Text(q => q.TargetWord), s.Text(q => q.Distractor1),
            s.Text(q => q.Distractor2)));
}
