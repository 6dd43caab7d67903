using NV.Activities.IdentifyRhymingWords;

namespace NV.Baker.English;

static class IdentifyRhymingWordsScene
{
    /// <summary>The child taps the picture whose word rhymes with the one it hears, and learns to listen to how words end.</summary>
    [Recipe]
    static Activity IdentifyRhymingWords()
    {
        var play = new StateMachine("Gameplay");
        Var<string> word = play.Text("TargetWord"), right = play.Text("RhymingWord"), wrong = play.Text("Distractor1"), alsoWrong = play.Text("Distractor2");
        var clip = play.Declare<AudioClip?>("TargetClip");
        var script = new IdentifyRhymingWords { _json = "questions", _gameplayFSM = play };
        var (mascot, bubble, cards) = (Stage.LiveMascot(), Stage.AsksFor("What rhymes with"), Stage.Choices());
        play.States = Stage.Questions(script, mascot, cards, "Rhymes",
            show: [Call(bubble, b => b.Show(word)), Call(bubble, b => b.Clip, clip), Stage.Deal(cards, "Rhymes", right, wrong, alsoWrong)],
            ask: Stage.Ask(Stage.Say("Tap the picture that rhymes with"), Stage.Di("Toca el dibujo que rima con"), clip));

        return new("IdentifyRhymingWords", datasets: "1-4", skills: "Rhymes") { Stage.Background("meadow"), mascot.Object, bubble.Object, cards.Object, script, play };
    }
}
