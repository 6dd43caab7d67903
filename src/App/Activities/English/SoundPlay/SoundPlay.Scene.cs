using NV.Activities.SoundPlay;

namespace NV.Baker.English;

static class SoundPlayScene
{
    /// <summary>The child lights one lantern for each sound of a word, and learns that words are made of single sounds.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity SoundPlay()
    {
        var play = new StateMachine("Gameplay");
        var script = new SoundPlay { _json = "questions", _gameplayFSM = play };
        return Stage.CountSounds("night", script, play, dataset => Call(script, s => s.Setup(dataset)), "NumberOfSoundsPerQuestion",
            Stage.Lights("lantern", "lantern-light", 210), "Tap one lamp for each sound.", "Tap one lamp for each sound in the word:",
            es: "Toca un farol por cada sonido de la palabra:", among: word => word.Grade == "K" && word.Sounds.Length <= 4);
    }
}
