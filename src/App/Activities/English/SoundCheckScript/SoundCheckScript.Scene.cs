namespace NV.Baker.English;

static class SoundCheckScene
{
    /// <summary>
    /// The child switches one speaker on for each sound of a word, also where two consonants meet, and so hears every one of them.
    /// </summary>
    [Recipe("K-1", Trains.Sounds, after: "SoundPlay")]
    static Activity SoundCheckScript()
    {
        var play = new StateMachine("Gameplay");
        var script = new SoundCheckScript { Json = "questions", _gameplayFsm = play };
        return Stage.CountSounds(new(), script, play, dataset => Call(script, s => s.LoadJson(dataset)), "numberOfSoundsPerWord",
            Boards.Lights(["stage-speaker"], ["stage-speaker-on"], 210, Layouts.InARow(592, 180)), "Tap one speaker for each sound.",
            "Tap one speaker for each sound in the word:", es: "Toca un altavoz por cada sonido de la palabra:",
            among: word => word.Sounds.Length <= 5);
    }
}
