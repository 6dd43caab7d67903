namespace NV.Baker.Tests;

static class Modules
{
    /// <summary>A module deals cards and tells which one is tapped; whoever uses it shows that, and only then lets it go on.</summary>
    [Recipe]
    static ProgramScene ModuleScene()
    {
        var cards = Stage.Row("Cards", 368, 308, Paper.PictureCard("fish"), Paper.PictureCard("bear"), Paper.PictureCard("sun"));
        StateMachine module = new("Pick"), play = new("Play");
        Var<SceneObject?> picked = module.Thing("public/Picked"), shown = play.Thing("Shown");
        var question = module.Text("data/Question");
        var speech = Paper.Speech();
        SceneObject inside = new("Module") { module, cards, speech.Object };
        module.States =
        [
            new("Wait"),
            new("Deal") { Call(speech, s => s.Show(question)), Stage.Deal(cards), Then("Tell") },
            new("Tell") { new SendModuleEvent { SendSetupCompleteEvent = true }, Then("Listen") },
            new("Listen") { new WaitForAnyInput { ParentObject = cards, StoreClickedGameObject = picked }, Then("Picked") },
            new("Picked") { new SendModuleEvent { eventName = "Picked", data = [picked] }, Then("Again") },
            new("Again") { new ScaleTo { Target = picked, Scale = Vector3.One, Seconds = 0.2f }, Then("Listen") },
        ];
        module.Always = [On("SETUP", "Deal")];
        play.States =
        [
            new("Set up")
            {
                new SetupModule
                {
                    Module = inside, moduleFSM = module, WaitForSetupComplete = true, fsmVars = ["Tap a card!"],
                    variableNames = ["Question"], moduleVariableNames = [question.Name],
                },
                Then("Listen"),
            },
            new("Listen")
            {
                new WaitForModuleEvent
                {
                    Module = inside, eventSender = module, eventName = "Picked", PauseModule = true, actionVars = [shown],
                    moduleVariableNames = [picked.Name],
                },
                Then("Show"),
            },
            new("Show") { new ScaleTo { Target = shown, Scale = new Vector3(1.15f, 1.15f, 1), Seconds = 0.2f }, new Delay(0.8f),
                Then("Go on") },
            new("Go on") { new ResumeModule { Module = inside, TargetFSM = module }, Then("Listen") },
        ];
        return new("ModuleScene") { Art.Background("meadow"), Cast.Mascot().Object, inside, play };
    }
}
