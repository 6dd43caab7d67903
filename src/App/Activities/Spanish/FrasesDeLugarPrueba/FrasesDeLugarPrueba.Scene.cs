using NV.Activities.FrasesDeLugarPrueba;

namespace NV.Baker.Spanish;

static class FrasesDeLugarPruebaScene
{
    static readonly string[] _scenes = ["doll-house-turned", "doll-house"];

    const string AnySentence = "Pon la rana ….";

    /// <summary>The child puts a frog wherever it is told to, and shows which phrases of place it knows.</summary>
    [Recipe("K-1", Trains.Sentences)]
    static Activity FrasesDeLugarPrueba()
    {
        const int MostPlaces = 6;
        var play = new StateMachine("Gameplay");
        Var<int> question = play.Int("Question"), total = play.Int("Total"), dataset = play.Int("Dataset");
        Var<string> skill = play.Text("SkillName"), sentence = play.Text("Sentence"), right = play.Text("RightPlace");
        var skills = play.Declare<string[]>("skillNames", []);
        Var<string[]> phrases = play.Declare<string[]>("Phrases", []), asked = play.Declare<string[]>("Asked", []);
        var clip = play.Declare<AudioClip?>("SentenceClip");
        Var<Vector3> shelf = play.Declare<Vector3>("Shelf");
        Var<Vector3[]> shelves = play.Declare("Shelves", FurniturePlaces.ShelvesOf(_scenes));

        var thing = Furniture.Placeable("scenes/thing-frog");
        SceneObject[] spots = [.. Enumerable.Range(0, MostPlaces).Select(_ => Furniture.PinnedPlace())],
            frogs = [.. spots.Select(_ => Furniture.StandingThing("scenes/thing-frog"))];
        foreach (var (spot, frog) in spots.Zip(frogs)) spot.Add(frog);
        var room = Furniture.Layered("Backgrounds", "background1", "background2", "background3");
        foreach (var hidden in (SceneObject[])[.. spots, .. room.Children]) hidden.IsActive = false;
        var script = new FrasesDeLugarPrueba { _json = "questions", _gameplayFSM = play, _backgroundGraphics = [.. room.Children],
            _hotspots = spots, _placedGraphics = frogs };
        var places = Stage.Group("Places", [.. spots, thing]);
        var board = Furniture.PlacesToStand(places, thing, spots, frogs, stays: false, SpokenLanguage.Spanish, _scenes);
        board._anySentence = AnySentence;
        var (mascot, bubble, heard) = (Cast.Mascot(136).At(240, 126), Prompts.SentenceBubble(), Prompts.Heard());

        var puts = Furniture.StandThere(play, board, skill, sentence, phrases,
            show:
            [
                new Pick(shelves, dataset, shelf), new MoveTo { Target = thing, Position = shelf, Seconds = 0 },
                Call(board, b => b.Enter(dataset)), Call(script, s => s.Sentence(question), sentence),
                Call(script, s => s.Phrases, phrases), Call(script, s => s.Sentences, asked),
                Call(board, b => b.Name(phrases, asked), phrases), new Pick(phrases, question, right),
                Call(board, b => b.Say(sentence, right), sentence),
                Call(bubble, b => b.Show(sentence, right)), Call(heard, h => h.Show(sentence)),
            ],
            ask: [Call(heard, h => h.Clip, clip), .. Voice.Asks(play, "Listen and drag.", es: "Escucha y arrastra.", clip)], question);
        play.States = States.Questions(new()
        {
            Play = play, Total = total, First = 0, SetUp = dataset => Call(script, s => s.Begin(dataset), total),
            Next = question => new Pick(skills, question, skill),
        }, mascot, [puts], isTest: true);
        var activity = new Activity("FrasesDeLugarPrueba", datasets: "1-2", skills: "Frases de lugar")
        {
            room, script, play, places, mascot.Object, bubble.Object, heard.Object,
        };
        activity.Questions = Questionnaire.OfDatasets(Table.Beside("questions").Datasets().Zip(_scenes, (rows, scene) => rows
            .Select((row, i) => Placed(row["Phrase"], new FurniturePlaces(scene).TextsOf(row["Phrase"]), isFirst: i == 0)).ToList()));
        return activity;
    }

    static FrasesDeLugarPruebaQuestionData Placed(string phrase, string[] at, bool isFirst) => new()
    {
        SkillName = "Frases de lugar", Phrase = phrase, Sentence = AnySentence.Replace("…", phrase, StringComparison.Ordinal),
        HotspotX = at[0], HotspotY = at[1], HotspotZ = at[2], PlacedGraphicZ = "-0.01",
        BackgroundGraphicsZ = isFirst ? FurniturePlaces.DepthTexts : [],
    };
}
