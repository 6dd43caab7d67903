using NV.Activities.SoundPlay;

namespace NV.Baker.English;

static class SoundPlayScene
{
    /// <summary>The child lights one candle for each sound of a word, and learns that words are made of single sounds.</summary>
    [Recipe("K-1", Trains.Sounds)]
    static Activity SoundPlay()
    {
        var play = new StateMachine("Gameplay");
        var script = new SoundPlay { _json = "questions", _gameplayFSM = play };
        var candles = Boards.Lights(["candle"], ["candle-light"], 198, Layouts.InARow(370, 110));
        candles._isBlownOut = true;
        return Stage.CountSounds(new(), script, play, dataset => Call(script, s => s.Setup(dataset)), "NumberOfSoundsPerQuestion", candles,
            "Tap one candle for each sound.", "Tap one candle for each sound in the word:",
            es: "Toca una vela por cada sonido de la palabra:",
            among: word => word.Sounds.Length == 2 || word.Grade == "K" && word.Sounds.Length <= 4);
    }
}
