using NV.Activities.IdentifyRhymingWords;

namespace NV.Baker.English;

static class IdentifyRhymingWordsScene
{
    /// <summary>The child taps the picture whose word rhymes with the one it hears, and learns to listen to how words end.</summary>
    [Recipe]
    static Activity IdentifyRhymingWords()
    {
        var play = new StateMachine("Gameplay");
        var script = new IdentifyRhymingWords { _json = "questions", _gameplayFSM = play };
        return new("IdentifyRhymingWords", datasets: "1-4", skills: "Rhymes")
        {
            Stage.Background("meadow"), script, play,
            Stage.TapThePicture(script, "What rhymes with … ?", "Tap the picture that rhymes with", es: "Toca el dibujo que rima con",
                "Rhymes", word: play.Text("TargetWord"), right: play.Text("RhymingWord"), play.Text("Distractor1"), play.Text("Distractor2")),
        };
    }
}
