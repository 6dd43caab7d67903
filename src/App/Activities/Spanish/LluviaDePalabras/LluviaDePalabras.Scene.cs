using NV.Activities.LluviaDePalabras;

namespace NV.Baker.Spanish;

static class LluviaDePalabrasScene
{
    const string Skill = "Palabras";

    /// <summary>Words fall on clouds, faster and faster; the child taps the one that it hears, and learns to read words at a glance.</summary>
    [Recipe("1-2", Trains.Games)]
    static Activity LluviaDePalabras() => Stage.Activity<LluviaDePalabras>("farm", skills: Skill, play: s =>
    {
        var play = s._gameplayFSM;
        var words = play.Declare<string[]>("words", []);
        var picked = play.Thing("Picked");
        var given = play.Text("Given");
        var clip = play.Declare<AudioClip?>("WordClip");
        var mascot = Stage.LiveMascot();
        var asks = mascot.Asks("Atrapa la palabra …");

        var cloud = Stage.Signs("cloud-word", 130, right: Stage.Pop, layout: new(_ => [new(640, 360)], HasShadows: false), count: 1)._cards[0].Object;
        ObjectPool pool = new() { _templateObject = cloud, _minCopies = 12 };
        var rain = new WordRain { _objectPool = pool };
        SceneObject falling = new("Rain") { pool, rain };
        cloud.Add(new FallingWord { _rain = rain });
        cloud.IsActive = false;
        (s._objectPool, s._spawnLocations) = (pool, [.. new[] { 270, 640, 1010, 455, 825 }.Select(x => new SceneObject("Place").At(x, 190))]);

        var rounds = Rounds.OverList(play, dataset => Call(s, s => s.SetupDataset(dataset)), words) with
        {
            Introduction =
            [
                new("Rain") { new AutomationUseStrictChoiceMode { UseStrictChoiceMode = true }, Call(s, s => s.StartSpawn()), Then("Next") },
            ],
            Review = [new("Stop") { Call(s, s => s.StopSpawn()), Then("End") }],
        };
        var word = rounds.Item;
        var catches = new Exercise(Skill)
        {
            Show = [Call(asks, a => a.Show(word)), Call(rain, r => r.Ask(word, words))],
            Ask = [Call(asks, a => a.Clip, clip), .. Stage.Asks(play, "Catch the word", es: "Atrapa la palabra", clip)],
            Answer = [new WaitForAnyInput { ParentObject = falling, StoreClickedGameObject = picked }],
            Judge =
            [
                Call(rain, r => r.WordOf(picked), given), new IsGameObjectCorrect { GameObject = picked, IsCorrect = play.Bool("IsRight") },
                .. Stage.Record(given, words, word),
            ],
            Wrong = [Call(rain, r => r.ShowWrong(picked))], Tell = [Call(rain, r => r.ShowRight())],
        };
        return [falling, cloud, .. s._spawnLocations, asks.Object, .. Stage.Play(rounds, mascot, catches)];
    });
}
