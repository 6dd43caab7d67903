using NV.Activities;
using NV.Activities.CoolCars;

namespace NV.Baker.English;

static class CoolCarsScene
{
    /// <summary>The child taps the car with the word that it hears, which then drives off, and learns to read short words to their last letter.</summary>
    [Recipe]
    static Activity CoolCars()
    {
        var play = new StateMachine("Gameplay");
        var script = new CoolCars { _json = "questions", _gameplayFSM = play };
        Var<string> skill = play.Text("SkillName"), word = play.Text("TargetWord"), wrong1 = play.Text("Distractor1"), wrong2 = play.Text("Distractor2");
        var cars = Stage.Signs("race-car-back", 160, right: Stage.DriveAhead, layout: Stage.InARow(604), above: true);
        return new("CoolCars", datasets: "1-4", skills: "Word reading")
        {
            Stage.Background("road"), script, play,
            Stage.Tap(script, Stage.AsksFor("Which car says … ?", withLetters: false), cars, "Tap the car with the word", es: "Toca la palabra", [skill], word, [Call(cars, c => c.Deal(skill, word, wrong1, wrong2, ""))]),
        };
    }
}
