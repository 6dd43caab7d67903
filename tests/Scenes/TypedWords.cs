namespace NV.Baker.Tests;

static class TypedWords
{
    /// <summary>
    /// Words are typed on the drawn keyboard or the real one, and sent by the check or with Enter:
    /// <c>./run picture TypedWords 1 typed.png tap:n tap:i tap:ñ key:O key:Return</c>.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        var typed = Texts.Passage("", 64, alignment: TextAlignment.Center);
        var paper = Boards.JudgedCard(560, 110, typed.Object);
        var (module, play) = (new SpellAndSubmitModule(), new StateMachine("Spell"));
        Var<string> word = play.Text("Word"), key = play.Text("Key");
        Var<int> number = play.Int("Number");
        var isRight = play.Bool("IsRight");
        var words = play.Declare<string[]>("Words", ["niño", "árbol", "ice cream"]);
        play.States =
        [
            new("Begin") { new OpenKeyboardModule(), Then("Keys") }, // with its panel, the keyboard has a space bar
            new("Keys") { new DisplayKeyboard { Wait = false }, Then("Word") },
            new("Word")
            {
                new Pick(words, number, word), Call(paper, p => p.Forget()), Call(module, m => m.Setup(typed.Object, word, 12)),
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.SUBMIT }, Then("Wait"),
            },
            new("Wait")
            {
                new SetNavBarNextButtonEnabled { IsEnabled = true }, new SetNavbarNextButtonEvent { EventToCall = "Submit" },
                new WaitForKeyboardInput { StoreKey = key, EventToCall = "Typed" },
                new DesktopKeyPress { StoreValue = key, PermitBackspace = true, PermitEnter = true, EventToCall = "Typed" },
                On("Typed", "Type"), On("Submit", "Judge"),
            },
            new("Type") { Call(module, m => m.Type(key)), new If(key, "==", "Return", "Submit", "More"), On("Submit", "Judge"),
                On("More", "Wait") },
            new("Judge") { Call(module, m => m.IsRight, isRight), new If(isRight, "Right", "Wrong"), On("Right", "Right"),
                On("Wrong", "Wrong") },
            new("Wrong") { Call(paper, p => p.ShowWrong()), Then("Wait") },
            new("Right") { Call(paper, p => p.Mark()), new Add(number, 1), new Delay(1), Then("Next") },
            new("Next") { new If(number, "<", 3, "More", "Done"), On("More", "Word"), On("Done", "End") },
            new("End") { new HideKeyboard() },
        ];
        return new("TypedWords")
        {
            Art.Background("library"), Cast.Mascot().Object, Paper.Says("Write."), Texts.Of("niño · árbol · ice cream", 40)
                .At(810, 44),
            paper.Object.At(810, 132),
            new SceneObject("Module") { module, play },
        };
    }
}
