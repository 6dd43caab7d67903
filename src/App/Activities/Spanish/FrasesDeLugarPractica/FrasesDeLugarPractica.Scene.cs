using NV.Activities.FrasesDeLugarPractica;

namespace NV.Baker.Spanish;

static class FrasesDeLugarPracticaScene
{
    /// <summary>The first dataset is played in a place of its own, the second one in a place that its questions bring.</summary>
    static readonly string[] _scenes = ["dog-park", "doll-house"];

    /// <summary>The sentence that asks for a place where the questions don't.</summary>
    const string AnySentence = "Pon la pelota ….";

    /// <summary>The child drags a toy to the place that it hears, and learns phrases such as "debajo de la mesa".</summary>
    [Recipe("K-1", Trains.Sentences)]
    static Activity FrasesDeLugarPractica()
    {
        const int MostQuestions = 6;
        const float BoxMoves = 1.2667f; // from shelf to shelf, for each unit of the script
        var play = new StateMachine("Gameplay");
        Var<int> questions = play.Int("TotalQuestions"), question = play.Int("Question"), response = play.Int("Response");
        Var<string> skill = play.Text("SkillName"), sentence = play.Text("Sentence"), given = play.Text("GivenPlace"),
            right = play.Text("RightPlace");
        string[] places = Activities.FrasesDeLugarPractica.FrasesDeLugarPractica.Places;
        foreach (var (i, place) in places.Index())
        {
            play.Declare<Vector3>(place);
            play.Declare<NV.Input.DropZone?>($"dropZone{i}");
        }
        Var<string[]> phrases = play.Declare<string[]>("Phrases", []), asked = play.Declare<string[]>("Asked", []);
        var scene = play.Int("Scene");
        var clip = play.Declare<AudioClip?>("SentenceClip");

        var thing = Furniture.Placeable();
        var box = Stage.Group("ItemBox", thing);
        SceneObject[] hotspots = [.. places.Select(_ => Furniture.PinnedPlace(isFitted: true))],
            placed = [.. Enumerable.Range(0, MostQuestions).Select(_ => Furniture.StandingThing())],
            backgrounds = [.. Enumerable.Range(0, 3).Select(_ => new SceneObject("Background") { new Sprite() })];
        backgrounds[0].Add(new PlaceBeyond());
        var park = Furniture.LayeredScene(_scenes[0]);
        var script = new FrasesDeLugarPractica
        {
            _json = "questions", _gameplayFSM = play, _hotspots = hotspots, _pin = "place-pin", _backgroundImages = backgrounds,
            _targetItemBox = box, _item = thing.Get<Sprite>()!, _anyItem = "scenes/thing-ball",
            _ownPlace = park,
        };
        var spots = Stage.Group("Hotspots", [.. hotspots, .. placed]);
        var board = Furniture.PlacesToStand(spots, thing, hotspots, placed, stays: true, SpokenLanguage.Spanish, _scenes);
        board._anySentence = AnySentence;
        var (mascot, bubble, heard) = (Cast.Mascot(136).At(240, 126).WithVisitor("butterfly", 64, 220), Prompts.SentenceBubble(),
            Prompts.Heard());

        var puts = Furniture.StandThere(play, board, skill, sentence, phrases,
            show:
            [
                Call(board, b => b.PutBack()), Call(script, s => s.Scene(question), scene), Call(board, b => b.Enter(scene)),
                Call(script, s => s.Sentence(question), sentence), Call(script, s => s.Phrases(question), phrases),
                new Gather(asked, sentence), Call(board, b => b.Name(phrases, asked), phrases), new Pick(phrases, 0, right),
                Call(board, b => b.Say(sentence, right), sentence), Call(bubble, b => b.Show(sentence, right)),
                Call(heard, h => h.Show(sentence)),
            ],
            ask: [Call(heard, h => h.Clip, clip), .. Voice.Asks(play, "Listen and drag.", es: "Escucha y arrastra.", clip)]);
        puts.AfterWrong(Call(mascot, m => m.Say(given)));
        puts.AfterTell(Call(mascot, m => m.Say(right)));
        play.States = States.Questions(new()
        {
            Play = play, Total = questions, First = 0, SetUp = dataset => Call(script, s => s.SetupDataset(dataset)),
            Next = question => Call(script, s => s.ShowQuestion(question)),
        }, mascot, [puts]);
        var activity = new Activity("FrasesDeLugarPractica", datasets: "1-2", skills: "Frases de lugar")
        {
            Art.Background(_scenes[1]), park, Stage.Group("Backgrounds", backgrounds), script, play, spots,
            Stage.Group("Items", box.Scaled(1 / BoxMoves)).At(686, 605).Scaled(BoxMoves), mascot.Object, bubble.Object, heard.Object,
        };
        activity.Questions = Questionnaire.OfDatasets(Table.Beside("questions").Datasets().Zip(_scenes)
            .Select(dataset => Placed(dataset.First, new(dataset.Second), isOwnPlace: dataset.Second == _scenes[0])))
            .With(board._phrases.Distinct().Select(phrase => AnySentence.Replace("…", phrase, StringComparison.Ordinal)));
        return activity;
    }

    static FrasesDeLugarPracticaQuestionData[] Placed(TableRow[] rows, FurniturePlaces free, bool isOwnPlace) => [.. rows.Select(row =>
    {
        string[] phrases = row["Phrases"].Split('|');
        string[][] at = [.. phrases.Select(free.TextsOf)];
        free.Take(phrases[0]);
        return new FrasesDeLugarPracticaQuestionData
        {
            SkillName = "Frases de lugar", Sentence = row["Sentence"], ItemPicture = row["ItemPicture"], Phrases = [.. phrases],
            TargetHotspotX = at[0][0], TargetHotspotY = at[0][1], TargetHotspotZ = at[0][2],
            Distractor1HotspotX = at[1][0], Distractor1HotspotY = at[1][1], Distractor1HotspotZ = at[1][2],
            Distractor2HotspotX = at[2][0], Distractor2HotspotY = at[2][1], Distractor2HotspotZ = at[2][2],
            BackgroundObjectsZindex = isOwnPlace ? [] : FurniturePlaces.DepthTexts,
        };
    })];
}
