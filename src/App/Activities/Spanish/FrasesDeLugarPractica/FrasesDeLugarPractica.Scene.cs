using NV.Activities.FrasesDeLugarPractica;
using NV.Effects;

namespace NV.Baker.Spanish;

static class FrasesDeLugarPracticaScene
{
    /// <summary>The child drags a thing to the place that it hears, and learns phrases such as "debajo de la mesa".</summary>
    [Recipe("K-1", Trains.Sentences)]
    static Activity FrasesDeLugarPractica()
    {
        const float Size = 84;
        var play = new StateMachine("Gameplay");
        Var<int> questions = play.Int("TotalQuestions"), question = play.Int("Question"), response = play.Int("Response");
        Var<string> skill = play.Text("SkillName"), sentence = play.Text("Sentence"), given = play.Text("GivenPhrase"),
            right = play.Text("RightPhrase");
        Var<Vector3>[] places = [play.Declare<Vector3>("targetVector"), .. Enumerable.Range(1, 3)
            .Select(number => play.Declare<Vector3>($"distractor{number}Vector"))];
        for (var i = 0; i < places.Length; i++) play.Declare<NV.Input.DropZone?>($"dropZone{i}");
        var phrases = play.Declare<string[]>("Phrases", []);
        var clip = play.Declare<AudioClip?>("SentenceClip");

        var thing = Stage.Placeable(2 * Size, held: 0.5f);
        var box = Stage.Group("ItemBox", Stage.Card(228, 228), thing);
        SceneObject[] hotspots = [.. places.Select(_ => Stage.ScenePlace(Size, isFitted: true))],
            backgrounds = [.. Enumerable.Range(0, 3).Select(_ => new SceneObject("Background") { new Sprite() })];
        var garden = Stage.LayeredScene("place-garden", far: 4.9f, step: 0.1f, "scenery,bench", "tree,basket", "basket-front");
        var script = new FrasesDeLugarPractica
        {
            _json = "questions", _gameplayFSM = play, _hotspots = hotspots, _backgroundImages = backgrounds, _targetItemBox = box,
            _item = thing.Get<Sprite>()!, _ownPlace = garden,
        };
        var spots = Stage.Group("Hotspots", hotspots);
        var board = Stage.PlacesIn(spots, thing, hotspots);
        var (mascot, speech, heard) = (Stage.LiveMascot(), Stage.Speech(), Stage.Heard());

        var puts = Stage.PutThere(play, board, skill,
            show:
            [
                Call(board, b => b.PutBack()), .. hotspots.Zip(places)
                    .Select(spot => new MoveTo { Target = spot.First, Position = spot.Second,
                    Seconds = 0, IsLocal = true }),
                Call(script, s => s.Sentence(question), sentence), Call(speech, b => b.Show(sentence)), Call(heard, h => h.Show(sentence)),
            ],
            ask: [Call(heard, h => h.Clip, clip), .. Stage.Asks(play, "Listen and drag.", es: "Escucha y arrastra.", clip)],
            name: [Call(script, s => s.Phrase(question, response), given), Call(script, s => s.Phrases(question), phrases),
                Call(script, s => s.Phrase(question, 0), right)], given, phrases, right);
        puts.Wrong = [.. puts.Wrong, Call(mascot, m => m.Say(given))];
        puts.Tell = [.. puts.Tell, Call(mascot, m => m.Say(right))];
        play.States = Stage.Questions(new()
        {
            Play = play, Total = questions, First = 0, SetUp = dataset => Call(script, s => s.SetupDataset(dataset)),
            Next = question => Call(script, s => s.ShowQuestion(question)),
        }, mascot, [puts]);
        var activity = new Activity("FrasesDeLugarPractica", datasets: "1-2", skills: "Frases de lugar")
        {
            Stage.Background("quiet"), garden, Stage.Group("Backgrounds", backgrounds), script, play, spots,
            Stage.Group("Items", box.Scaled(4)).At(930, 340).Scaled(0.25f), // so that the box moves a little, not far
            mascot.Object, speech.Object, heard.Object,
        };
        activity.Questions = Questionnaire.Beside<FrasesDeLugarPracticaQuestionData>();
        return activity;
    }
}
