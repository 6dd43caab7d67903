using NV.Activities;
using NV.Activities.CoolCars;

namespace NV.Baker.English;

static class CoolCarsScene
{
    /// <summary>Where the lanes of the road meet, and where the cars wait.</summary>
    const float Horizon = 196, Start = 604;

    /// <summary>The child taps the car with the word that it hears, which then drives off, and learns to read short words to their last letter.</summary>
    [Recipe]
    static Activity CoolCars()
    {
        var play = new StateMachine("Gameplay");
        var script = new CoolCars { _json = "questions", _gameplayFSM = play };
        Var<string> skill = play.Text("SkillName"), word = play.Text("TargetWord"), wrong1 = play.Text("Distractor1"), wrong2 = play.Text("Distractor2");
        var cars = Stage.Board(Stage.Group("Cars", Car(-1), Car(0), Car(1)));
        return new("CoolCars", datasets: "1-4", skills: "Word reading")
        {
            Stage.Background("road"), script, play,
            Stage.Tap(script, Stage.AsksFor("Which car says … ?", withLetters: false), cars, "Tap the car with the word", es: "Toca la palabra", [skill], word, [Call(cars, c => c.Deal(skill, word, wrong1, wrong2, ""))]),
        };
    }

    /// <param name="lane">0 is the one in the middle.</param>
    static SceneObject Car(int lane)
    {
        const float SignY = 252, Step = 308;
        var body = Stage.Picture("race-car-back", 160).Beside(0, -76);
        body.Add(new BoxCollider());
        var car = Stage.Group("Car", Stage.Picture("ground-shadow", 30).Beside(0, -4), body).Beside(0, Start - SignY);
        var sign = Stage.Sign(272, 112, 56, car, new()
        {
            States =
            [
                new("waits"),
                new("right", new("Drive off") { new PositionKeys(car, (0, Ahead(0)), (0.2f, Ahead(-0.02f)), (1.5f, Ahead(0.9f))), new ScaleKeys(car, (0, 1), (0.2f, 1.02f), (1.5f, 0.1f)) }),
                new("wrong", new("Shake") { new AngleKeys(car, (0, 0), (0.08f, 3), (0.16f, -3), (0.24f, 3), (0.32f, 0)) }),
            ],
        });
        var answer = sign.Get<ChoiceCard>()!;
        (answer._body, answer._bodies) = (body.Get<Sprite>(), ["race-car-back", "race-car-back-grape", "race-car-back-leaf", "race-car-back-sun"]);
        return sign.At(640 + lane * Step, SignY);

        // A part of the way to the horizon, from the sign.
        Vector3 Ahead(float part) => new Vector3(-lane * Step * part, SignY - Start + (Start - Horizon) * part, 0) / Stage.PixelsPerUnit;
    }
}
