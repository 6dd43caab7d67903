namespace NV.Baker.English;

static class PutItThereScene
{
    const float Size = 100;

    static readonly string[] _things = ["cat", "ball", "duck", "apple", "bear", "boot"];

    /// <summary>
    /// The child drags a thing to the place that it hears, and learns what "under", "behind" and other words of place mean.
    /// </summary>
    [Recipe("K-1", Trains.Sentences)]
    static Activity PutItThere()
    {
        var play = new StateMachine("Gameplay");
        Var<int> questions = play.Int("totalQuestions"), response = play.Int("Response");
        Var<string> skill = play.Text("scoreSkill"), sentence = play.Text("Sentence"), given = play.Text("GivenPlace"),
            right = play.Text("RightPlace");
        var offered = play.Declare<string[]>("OfferedPlaces", []);
        var asked = play.Declare<AudioClip?>("targetAudio");
        Var<SceneObject?> highlight = play.Thing("target"), placed = play.Thing("correctArtifact");

        var (mascot, bubble) = (Stage.LiveMascot(), Stage.SentenceBubble());
        var thing = Stage.Placeable(2 * Size);
        var card = Stage.Card(228, 228);
        SceneObject[] pieces = [.. Pieces("place-room-night", "scenery", "table"), .. Pieces("place-room", "box", "box-front", "basket", "basket-front"),
            .. Pieces("place-garden", "scenery", "tree", "bench", "basket", "basket-front")],
            places = [Stage.ScenePlace(Size), Stage.ScenePlace(Size), Stage.ScenePlace(Size)],
            halos = [.. _things.Select(_ => Stage.Picture("halo", 2.2f * Size))],
            corrects = [.. _things.Select(name => Stage.Picture("scenes/thing-" + name, Size))];
        foreach (var hidden in (SceneObject[])[.. halos, .. corrects]) hidden.IsActive = false;
        Picture[] looks = [.. _things.Select(name => (Picture)("scenes/thing-" + name))];
        var script = new PutItThere
        {
            Json = "questions", Word = bubble._word.Get<SmartText>()!, _gameplayFSM = play, Artifacts = looks,
            Slots = [.. looks.SelectMany(look => Enumerable.Repeat(look, 3))], DragObject = thing, ArtifactIcons = [card, thing],
            StaticPieces = pieces, TargetHighlights = halos, DropZones = places, Corrects = corrects,
            ArtifactAudio = [.. _things.Select(name => Stage.Say("the " + name))], TargetAudio = Clips("target", 1),
                PrepAudio = Clips("place", 3),
        };
        var group = Stage.Group("Places", [.. places, .. halos, .. corrects, card, thing]);
        var board = Stage.PlacesIn(group, thing, places);

        var puts = Stage.PutThere(play, board, skill,
            show:
            [
                new Hide([.. halos, .. corrects]), Call(script, s => s.SceneSetup()),
                Call(script, s => s.Sentence, sentence), Call(bubble, b => b.Show(sentence)),
            ],
            ask: [new SayInstruction { English = Stage.Say("Listen, and drag."), Spanish = Stage.Di("Escucha y arrastra."), Words = [asked],
                OnlyWords = true, WaitForCompletion = false }],
            name: [Call(script, s => s.NameOfSlot(response), given), Call(script, s => s.NamesOfSlots, offered),
                Call(script, s => s.NameOfSlot(0), right)], given, offered, right);
        puts.Wrong = [.. puts.Wrong, Call(script, s => s.SayNameOfSlot(response))];
        puts.Tell = [.. puts.Tell, new Show(highlight, placed), Call(script, s => s.SayNameOfSlot(0))];
        play.States = Stage.Questions(new()
        {
            Play = play, Total = questions, First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.LoadQuestion(question)),
        }, mascot, [puts]);
        return new("PutItThere", datasets: "1-3", skills: "in, on, under, beside, behind, in_front_of")
        {
            script, play, Stage.Group("Scene", pieces), group, mascot.Object, bubble.Object,
        };

        static AudioClip[] Clips(string name, int each) =>
            [.. Enumerable.Range(1, _things.Length * each).Select(number => (AudioClip)$"{name}{number}")];
    }

    static IEnumerable<SceneObject> Pieces(string place, params string[] groups) =>
        groups.Select(group => Stage.Picture($"scenes/{place}#{group}"));
}
