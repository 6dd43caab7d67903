namespace NV.Baker.English;

static class SoundCheckScene
{
    /// <summary>
    /// The child hatches one egg for each sound of a word, also where two consonants meet, and so hears every one of them.
    /// </summary>
    [Recipe("K-1", Trains.Sounds, after: "SoundPlay")]
    static Activity SoundCheckScript()
    {
        var play = new StateMachine("Gameplay");
        var script = new SoundCheckScript { Json = "questions", _gameplayFsm = play };
        return Stage.CountSounds("farm", script, play, dataset => Call(script, s => s.LoadJson(dataset)), "numberOfSoundsPerWord",
            Stage.Lights("egg", "egg-hatched", 190, under: null), "Tap one egg for each sound.", "Tap one egg for each sound in the word:",
            es: "Toca un huevo por cada sonido de la palabra:", among: word => word.Sounds.Length is 3 or 4);
    }
}
