using NV.Activities.FrasesDeLugarPrueba;
using NV.Effects;

namespace NV.Baker.Spanish;

static class FrasesDeLugarPruebaScene
{
    /// <summary>The child puts a frog wherever it is told to, and shows which phrases of place it knows.</summary>
    [Recipe("K-1", Trains.Sentences)]
    static Activity FrasesDeLugarPrueba()
    {
        const int MostPlaces = 6;
        const float Size = 84;
        var play = new StateMachine("Gameplay");
        Var<int> question = play.Int("Question"), response = play.Int("Response"), total = play.Int("Total");
        Var<string> skill = play.Text("SkillName"), sentence = play.Text("Sentence"), given = play.Text("GivenPhrase"),
            right = play.Text("RightPhrase");
        var skills = play.Declare<string[]>("skillNames", []);
        var phrases = play.Declare<string[]>("Phrases", []);
        var clip = play.Declare<AudioClip?>("SentenceClip");

        SceneObject thing = Stage.Placeable(2 * Size, held: 0.5f).At(990, 282), card = Stage.Card(228, 228).At(990, 282);
        thing.Get<Sprite>()!.Picture = "scenes/thing-frog";
        SceneObject[] spots = [.. Enumerable.Range(0, MostPlaces).Select(_ => Stage.ScenePlace(Size))],
            frogs = [.. spots.Select(_ => Stage.Picture("scenes/thing-frog", Size))],
            backgrounds = [.. Enumerable.Range(1, 3).Select(number => new SceneObject("Background") { new Sprite($"background{number}") })];
        foreach (var (spot, frog) in spots.Zip(frogs)) spot.Add(frog);
        foreach (var hidden in (SceneObject[])[.. spots, .. frogs, .. backgrounds]) hidden.IsActive = false;
        var script = new FrasesDeLugarPrueba { _json = "questions", _gameplayFSM = play, _backgroundGraphics = backgrounds,
            _hotspots = spots, _placedGraphics = frogs };
        var places = Stage.Group("Places", [.. spots, card, thing]);
        var board = Stage.PlacesIn(places, thing, spots, frogs);
        var (mascot, speech, heard) = (Stage.LiveMascot(), Stage.Speech(), Stage.Heard());

        var puts = Stage.PutThere(play, board, skill,
            show:
            [
                new MoveTo { Target = thing, Position = thing.Position, Seconds = 0 },
                Call(script, s => s.Sentence(question), sentence), Call(speech, b => b.Show(sentence)), Call(heard, h => h.Show(sentence)),
            ],
            ask: [Call(heard, h => h.Clip, clip), .. Stage.Asks(play, "Listen and drag.", es: "Escucha y arrastra.", clip)],
            name: [Call(script, s => s.Phrase(response), given), Call(script, s => s.Phrases, phrases),
                Call(script, s => s.Phrase(question), right)], given, phrases, right, question);
        play.States = Stage.Questions(new()
        {
            Play = play, Total = total, First = 0, SetUp = dataset => Call(script, s => s.Begin(dataset), total),
            Next = question => new Pick(skills, question, skill),
        }, mascot, [puts], isTest: true);
        var activity = new Activity("FrasesDeLugarPrueba", datasets: "1-2", skills: "Frases de lugar")
        {
            Stage.Background("quiet"), Stage.Group("Backgrounds", backgrounds), script, play, places, mascot.Object, speech.Object,
                heard.Object,
        };
        activity.Questions = Questionnaire.Beside<FrasesDeLugarPruebaQuestionData>();
        return activity;
    }
}
