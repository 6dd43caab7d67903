using NV.Activities.LluviaDePalabras;

namespace NV.Baker.Spanish;

static class LluviaDePalabrasScene
{
    const string Skill = "Palabras";

    /// <summary>
    /// Words fall from the clouds; the child taps the one that it hears, which waters a flower, and learns to read words at a glance.
    /// </summary>
    [Recipe("1-2", Trains.Games)]
    static Activity LluviaDePalabras() => Stage.Activity<LluviaDePalabras>(skills: Skill, play: s =>
    {
        var play = s._gameplayFSM;
        var picture = new Sketch();
        Var<string[]> words = play.Declare<string[]>("words", []), falling = play.Declare<string[]>("FallingWords", []),
            offered = play.Declare<string[]>("Offered", []);
        var picked = play.Thing("Picked");
        var given = play.Text("Given");
        var clip = play.Declare<AudioClip?>("WordClip");
        var mascot = picture.Mascot.With("duck-umbrella", 280, 1007, 610, hasShadow: false);
        var asks = mascot.Asks("Toca la palabra que oyes.");
        var (rain, flowers, clouds) = (picture["rain"], picture.Tally("flower", "bed-flower-bloom"), picture["cloud"].Children);

        var drop = Boards.Signs("rain-drop", 161, right: Bursts, layout: new(_ => [new(640, 360)], HasShadows: false),
            count: 1).OnTheMove()._cards[0].Object;
        WordRain dealer = new()
        {
            _spawner = s, _flowers = flowers.Thing.Get<Tally>()!, _clouds = [.. clouds.Select(cloud => cloud.Get<Sprite>()!)],
            _calmCloud = "rain-cloud", _happyCloud = "rain-cloud-happy", _umbrella = new SceneObject("Umbrella").At(1040, 268),
            _water = [.. Enumerable.Range(0, 6).Select(i => Paper.Panel(18 - i, 18 - i, 9, "#4E8DF0"))],
        };
        drop.Add(new FallingWord { _rain = dealer });
        drop.IsActive = false;
        foreach (var water in dealer._water) water.IsActive = false;
        ObjectPool pool = new() { _templateObject = drop, _minCopies = 8 };
        rain.Add(pool);
        rain.Add(dealer);
        (s._objectPool, s._spawnLocations) = (pool, [.. new[] { 283, 620, 845 }.Select(x => new SceneObject("Place").At(x, 280))]);

        var rounds = Rounds.OverList(play, dataset => Call(s, s => s.SetupDataset(dataset)), words) with
        {
            Introduction =
            [
                new("Rain") { new AutomationUseStrictChoiceMode { UseStrictChoiceMode = true }, Call(s, s => s.StartSpawn()),
                    Then("Next") },
            ],
            Review = [new("Stop") { Call(s, s => s.StopSpawn()), Then("End") }],
        };
        var word = rounds.Item;
        var catches = new Exercise(Skill)
        {
            Show =
            [
                Call(asks, a => a.Show(word)), Call(s, s => s.AllTexts("TargetWord1"), falling), Call(dealer, r => r.Ask(word, falling)),
            ],
            Ask = [Call(asks, a => a.Clip, clip), .. Voice.Asks(play, "Tap the word that you hear", es: "Toca la palabra que oyes", clip)],
            Answer = [new WaitForAnyInput { ParentObject = rain, StoreClickedGameObject = picked }],
            Judge =
            [
                Call(dealer, r => r.WordOf(picked), given), new IsGameObjectCorrect { GameObject = picked,
                    IsCorrect = play.Bool("IsRight") },
                Call(dealer, r => r.WordsBeside(picked), offered), .. Exercises.Record(given, offered, word),
            ],
            Wrong = [Call(dealer, r => r.ShowWrong(picked))], Tell = [Call(dealer, r => r.ShowRight())],
        }.In(picture, flowers);
        return [drop, dealer._umbrella, .. dealer._water, .. s._spawnLocations, .. Stage.Play(rounds, mascot, catches), asks.Object];
    }).SharingWords();

    /// <summary>Lets nothing be left of the drop and its word but a splash.</summary>
    static IEnumerable<ClipKeys> Bursts(Moving drop)
    {
        const float Moment = 0.12f, After = Moment + 0.02f;
        var splash = drop.Body.Hides(Art.Of("rain-drop-splash", drop.Size.Y));
        return
        [
            new ScaleKeys(drop.Look, (0, 1), (Moment, 1.1f), (After, 0)), new ScaleKeys(drop.Sign!, (Moment, 1), (After, 0)),
            new ScaleKeys(splash, (Moment, 0), (After, 0.7f), (0.3f, 1.1f), (0.6f, 1), (0.7f, 0)),
        ];
    }
}
