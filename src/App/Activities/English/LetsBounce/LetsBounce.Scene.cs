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
        var (skills, skill, found) = (play.Declare<string[]>("skillNames", []), play.Text("Skill"), play.Int("Found"));
        var balls = Boards.Signs("ball#!band", 150, Motions.Shrink(0.78f), Motions.Hop, Layouts.InARow(592, 190), count: 4)
            .GoTo([.. new[] { 700f, 820, 940, 1060 }.Select(Place)]);
        balls._way!._isThrown = true;
        play.Declare("bouncers", balls.Writable());
        var rounds = Rounds.OverList(play, dataset => Call(s, s => s.Setup(dataset)), words) with
        {
            AreMixed = false, // the script hands out the sounds of one word after the other
        };
        var mascot = Cast.Mascot();
        var rolling = new RollingBalls { _board = balls, _middle = Stage.OnScreen(640, 508), _step = 180 / Stage.PixelsPerUnit };
        balls.Object.Add(rolling);
        var bounces = balls.AskInOrder(rounds, mascot.Asks("Tap its sounds in order.", most: 250).WithPicture(640, 310, known: 1.35f),
            "Tap the sounds of this word in order:", es: "Toca en orden los sonidos de esta palabra:", skill, rounds.Item, sounds,
            Call(s, s => s.NumBouncers()), Call(s, s => s.SetupNextQuestions()), Call(rolling, r => r.ShowPlaces(sounds)));
        bounces.CountsParts = true;
        bounces.BeforeJudge(Call(balls.Object.Get<NV.Activities.SeveralAnswers>()!, a => a.Found, found), new Pick(skills, found, skill));
        bounces.AfterTell(Call(rolling, r => r.RollDown()));
        return Stage.Play(rounds, mascot, bounces);
    }, Questionnaire.OfDatasets(Words().Chunk(6).Select(set => set.SelectMany(word => word.Sounds.Select((sound, i) =>
        new LetsBounceQuestion { Word = i == 0 ? word.Text : "", Sound = sound.Letters, SkillName = "Phonemes" })).ToArray())));

    /// <summary>Makes a place. It is round, and a ball that shrinks to its feet lies lower than its own middle.</summary>
    static SceneObject Place(float x)
    {
        const float lower = 16;
        var place = Dragging.PlaceFor("ball", 118).At(x, 122 - lower);
        foreach (var look in place.Children) look.Beside(0, lower);
        return place;
    }

    static IEnumerable<PictureWord> Words() => PictureWord.English.Where(word => word is { Grade: "K", IsSpelledAsHeard: true }
        && word.Sounds.Length is 3 or 4).InChanceOrder("bounce").Take(30).OrderBy(word => word.Sounds.Length);
}
