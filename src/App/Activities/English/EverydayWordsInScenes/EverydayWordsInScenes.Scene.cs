using NV.Activities.EverydayWordsInScenes;

namespace NV.Baker.English;

static class EverydayWordsInScenesScene
{
    const float SceneScale = 0.85f;

    /// <summary>The child drags the thing that it hears to its place in a picture, and learns what everyday things are called.</summary>
    [Recipe("K-1", Trains.Vocabulary, after: "RecognizeEverydayWords")]
    static Activity EverydayWordsInScenes()
    {
        var play = new StateMachine("Gameplay");
        Var<int> dataset = play.Int("Dataset"), question = play.Int("Question"), asked = play.Int("AskedIcon");
        Var<string[]> names = play.Declare<string[]>("IconNames", []), offered = play.Declare<string[]>("Offered", []);
        Var<string> word = play.Text("Word"), given = play.Text("GivenWord"), text = play.Text("Text");
        Var<SceneObject?> thing = play.Thing("Thing"), spot = play.Thing("Spot");
        var clips = play.Declare<AudioClip?[]>("IconClips", []);
        Var<SceneObject?[]> things = play.Declare<SceneObject?[]>("Icons", []), places = play.Declare<SceneObject?[]>("Spots", []);
        var isThere = play.Bool("IsThere");
        var clip = play.Declare<AudioClip?>("WordClip");
        var script = new EverydayWordsInScenesScript { _json = "questions", _gameplayFSM = play };

        var icons = Stage.Group("Icons", Icon()).At(554, 444).Scaled(SceneScale);
        SceneObject spots = Stage.Group("Spots", Spot()),
            extras = Stage.Group("Extras", Art.Picture("scenes/thing-cat", 150).Beside(0, 4000)),
            scene = Stage.Group("Scene", new("Picture") { new Sprite("scene") { Order = -1 }, new PlaceBeyond { _isRow = true } }, spots,
                extras).At(680, 414).Scaled(SceneScale),
            way = new SceneObject("Way").At(640, 420);
        var board = new PictureBoard { _icons = icons, _places = spots, _verdict = Boards.FloatingVerdict() };
        way.Add(board);
        var (mascot, speech, hand) = (Cast.Mascot().WithVisitor("hummingbird", 90, 190), Paper.Speech(), Dragging.HelpingHand());

        var puts = new Exercise("Everyday Words")
        {
            IsAskable = isThere, Show =
            [
                Call(board, b => b.Forget()), Call(board, b => b.Ask(question), asked),
                Call(board, b => b.IsThere, isThere), new Pick(names, asked, word),
                new Pick(clips, asked, clip),
                new Format(text, "Where does the {0} belong?", word), Call(speech, b => b.Show(text)),
            ],
            Ask = [Call(board, b => b.LetTake(true)), .. Voice.Asks(play, "Drag this to its place in the picture:",
                es: "Arrastra esto a su lugar en el dibujo:", clip), Call(hand, h => h.ShowOnce(icons.Children[0], way))],
            Answer = [new WaitForDragAndDropInput { Dragables = things, DropZones = places,
                InteractionType = DragInteractionStates.DropOnZone, Dragable = thing, DropZone = spot, HoverColor = null }],
            Judge =
            [
                Call(board, b => b.LetTake(false)), Call(board, b => b.NumberOf(thing), play.Int("Response")),
                Call(board, b => b.IsRight(thing, spot), play.Bool("IsRight")), Call(board, b => b.Describe(thing, spot, names), given),
                Call(board, b => b.Left(names), offered), .. Exercises.Record(given, offered, word),
            ],
            Wrong = [Call(board, b => b.ShowWrong(thing, spot))], Tell = [Call(board, b => b.ShowRight()), Call(mascot, m => m.Say(clip))],
        };
        var tray = Paper.Panel(122, 430, 32).At(222, 393);
        var rounds = Rounds.OverList(play, dataset => Call(script, s => s.Begin(dataset), names), names) with
        {
            Number = number => Call(board, b => b.NumberAt(question), number),
            Review = [new("Clear up") { new Hide(tray), Then("End") }],
        };
        play.States = States.Questions(rounds, mascot, [puts], isTest: false,
            new State("Draw") { Call(board, b => b.Draw(names)), Then("Arrange") },
            new State("Arrange")
            {
                Call(script, s => s.PositionTheIcons(icons, dataset)), Call(script, s => s.InitHotSpots(spots, extras, dataset)),
                Call(script, s => s.EnablePlayAudioOnMouseDown(icons)), Call(board, b => b.Begin(names)), Call(board, b => b.Icons, things),
                Call(board, b => b.Spots, places), Call(board, b => b.Clips, clips), Then("Next"),
            });
        var activity = new Activity("EverydayWordsInScenes", datasets: "1-3", skills: "Everyday Words")
        {
            new SceneObject("Sky") { new Sprite("sky") { Size = new(40, 20), Order = -100 } }, scene, tray,
            script, play, icons, way, mascot.Object, speech.Object, board._verdict.Object,
            hand.Object,
        };
        activity.Questions = Questionnaire.Beside<everydaywordsinscenesQuestionData>();
        return activity;
    }

    /// <summary>Makes an icon, as small as its place beside the scene until it is in the scene.</summary>
    static SceneObject Icon() => new SceneObject("Icon")
    {
        new Sprite { Order = 1 }, new BoxCollider(), new Clickable(), Dragging.Free(),
        new PlayAudioOnClick { _mode = InteractionStates.PointerDown, IsOn = false },
    }.Reads("Picture");

    static SceneObject Spot() => new SceneObject("Spot") { new Sprite { IsOn = false }, new PolygonCollider(), new DropZone() }
        .Reads("Place", prefix: "shadow");
}
