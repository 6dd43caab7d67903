namespace NV.Baker.English;

static class LetsBounceScene
{
    /// <summary>The child hears a word and lets the balls with its sounds bounce one after the other, and learns to spell by ear.</summary>
    [Recipe("1-2", Trains.Sounds)]
    static Activity LetsBounce() => Stage.Activity<LetsBounce>("bouncy-castle", s =>
    {
        var play = s._gameplayFSM;
        Var<string[]> words = play.Declare<string[]>("targetWords", []), sounds = play.Declare<string[]>("targetWordSounds", []);
        play.Int("questionNumber");
        var balls = Stage.Signs("ball#!band", 150, Stage.Shrink(0.78f), layout: Stage.InARow(592, 190), count: 4)
            .GoTo([.. new[] { 700, 820, 940, 1060 }.Select(x => Stage.Target(118, 118).At(x, 105))]);
        play.Declare("bouncers", balls.Writable());
        var rounds = Rounds.OverList(play, dataset => Call(s, s => s.Setup(dataset)), words);
        var mascot = Stage.LiveMascot();
        return Stage.Play(rounds, mascot, balls.AskInOrder(rounds, mascot.Asks("Tap its sounds in order.", most: 250).WithPicture(y: 310),
            "Tap the sounds of this word in order:", es: "Toca en orden los sonidos de esta palabra:", "Phonemes", rounds.Item, sounds,
            Call(s, s => s.NumBouncers()), Call(s, s => s.SetupNextQuestions())));
    }, Questionnaire.OfDatasets(Words().Chunk(6).Select(set => set.SelectMany(word => word.Sounds.Select((sound, i) =>
        new LetsBounceQuestion { Word = i == 0 ? word.Text : "", Sound = sound.Letters, SkillName = "Phonemes" })).ToArray())));

    static IEnumerable<PictureWord> Words() => PictureWord.English.Where(word => word is { Grade: "K", IsSpelledAsHeard: true }
        && word.Sounds.Length is 3 or 4).InChanceOrder("bounce").Take(30).OrderBy(word => word.Sounds.Length);
}
