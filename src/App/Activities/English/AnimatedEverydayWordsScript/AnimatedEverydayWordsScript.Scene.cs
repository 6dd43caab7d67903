using NV.Activities.AnimatedEverydayWordsScript;
using Script = NV.Activities.AnimatedEverydayWordsScript.AnimatedEverydayWordsScript;

namespace NV.Baker.English;

static class AnimatedEverydayWordsScriptScene
{
    /// <summary>How large the scenes are shown, and where.</summary>
    const float SceneScale = 0.82f, SceneY = 219, BookY = 518;
    const int Things = 6;

    /// <summary>Where pictures stand in the book, from its middle.</summary>
    static readonly float[] _places = [-392, -250, -108, 108, 250, 392];

    /// <summary>The scenes of the project, each with every other thing that can be found in it.</summary>
    static readonly (string Scene, TableRow[] Things)[] _datasets =
    [
        .. new Table(Path.Combine(Stage.Folder, "..", "Illustrations", "scenes", "scenes.tsv")).GroupBy(row => row["scene"])
            .Select(scene => (scene.Key, scene.Where(thing => !IsBehindTheQuestion(thing)).InChanceOrder().Take(Things).ToArray()))
            .Where(scene => scene.Item2.Length == Things),
    ];

    /// <summary>The child finds everyday things in a picture, and fills a book with them and their words.</summary>
    [Recipe("K-1", Trains.Vocabulary)]
    static Activity AnimatedEverydayWordsScript()
    {
        var play = new StateMachine("Gameplay");
        var script = new Script { Json = "questions", _gameplayFsm = play };
        Var<int> dataset = play.Int("Dataset"), question = play.Int("Question");
        Var<string> word = play.Text("Word"), given = play.Text("Given");
        Var<string[]> names = play.Declare<string[]>("Names", []);
        Var<Vector3[]> lights = play.Declare<Vector3[]>("AnimPositions", []);
        Var<Vector3> light = play.Declare<Vector3>("AnimPosition");
        Var<SceneObject?> picked = play.Thing("Picked");
        var clip = play.Declare<AudioClip?>("WordClip");

        var mascot = Cast.Mascot(112).At(216, 62).WithVisitor("butterfly", 64, 150);
        var asks = mascot.Asks("Find the …!", most: 230);
        var (book, masks, pages, scene) = Book();
        var finds = new Exercise(Script.Skill)
        {
            Subject = word,
            Show = [Call(book, b => b.Ask(question), word), Call(asks, a => a.Show(word)), new Pick(lights, question, light)],
            Ask = [Call(asks, a => a.Clip, clip), .. Voice.Asks(play, "Find the", es: "Busca", clip)],
            Answer = [new WaitForAnyInput { ParentObject = masks, StoreClickedGameObject = picked }],
            Judge =
            [
                Call(book, b => b.NumberOf(picked), play.Int("Response")), 
                new IsGameObjectCorrect { GameObject = picked, IsCorrect = play.Bool("IsRight") },
                Call(book, b => b.NameOf(picked), given), .. Exercises.Record(given, names, word),
            ],
            Wrong = [Call(book, b => b.ShowWrong(picked)), Call(mascot, m => m.Say(given))],
            Tell = [Call(book, b => b.ShowRight(light)), Call(asks, a => a.Say())],
        };
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("Things", Things), SetUp = _ => Call(script, s => s.Setup(masks, pages, dataset)),
        };
        play.States = States.Questions(rounds,
            mascot, [finds], introduction: new State("Open") { Call(book, b => b.Open()), Call(book, b => b.Names, names), Then("Next") });

        var activity = new Activity("AnimatedEverydayWordsScript", $"1-{_datasets.Length}", Script.Skill)
            { script, play, scene, mascot.Object, asks.Object };
        activity.Questions = Questionnaire.OfList(_datasets.Select(Locations), isBare: true);
        activity.Add(_datasets.Select((set, i) =>
        {
            var pictures = new ContentBundle($"{i + 1}");
            pictures.AddPicture("scene", "scenes/" + set.Scene);
            pictures.AddPicture("ground", $"scenes/{set.Scene}#scenery#!child");
            foreach (var (number, thing) in set.Things.Index())
                pictures.AddPicture($"thing{number + 1}", $"scenes/{set.Scene}/{thing["id"]}");
            return pictures;
        }));
        return activity;
    }

    static (WordBook Book, SceneObject Masks, SceneObject Pages, SceneObject Scene) Book()
    {
        string[] pictures = [.. Enumerable.Range(1, Things).Select(number => $"thing{number}")];
        var light = Art.Picture("halo", 260);
        var masks = Stage.Group("Things", pictures.Select((picture, i) => Controls.Touchable($"Thing {i + 1}", picture)));
        var found = pictures.Select(picture => new SceneObject("Found") { new Sprite(picture) { Order = 2 } }).ToArray();
        var names = _places.Select(x => Texts.Fitting(30, 136).Beside(x, 40)).ToArray();
        var pages = new SceneObject("Pages") { Art.Of("word-book", 212) }.At(640, BookY);
        pages.Children[0].Get<Sprite>()!.Size = Stage.Units(1000, 212);
        foreach (var part in found.Concat(names)) pages.Add(part);
        var next = Art.Shaped("Next", new(120, 104, 18, Color.Clear)
            { Edge = 5, EdgeColor = Colors.BlueColor, Ring = 4, RingColor = Colors.BlueColor.WithAlpha(0.2f) });
        var book = new WordBook
        {
            _things = [.. masks.Children], _found = [.. found.Select(thing => thing.Get<Sprite>()!)],
            _names = [.. names.Select(name => name.Get<Label>()!)],
            _light = light, _next = next, _pages = pages, _verdict = Boards.FloatingVerdict(),
        };
        light.IsActive = false;
        // without anybody, and without what can be found
        var beside = new SceneObject("Beside") { new Sprite("ground") { Order = -1 }, new PlaceBeyond() };
        var shown = Stage.Group("Shown", beside, new("Picture") { new Sprite("scene") }, light, masks).At(640, SceneY).Scaled(SceneScale);
        return (book, masks, pages, Stage.Group("Scene", Ground(), shown, pages,
            Stage.Group("Places", _places.Select(x => Dragging.GapOnLine(112, 96, 0).At(640 + x, BookY - 34))), next, book._verdict.Object,
            new("Book") { book }));
    }

    /// <summary>The scene ends above the book: its ground goes on below it, mirrored and drawn out.</summary>
    static SceneObject Ground()
    {
        const float Stretch = 3.2f, Half = 360 * SceneScale;
        var ground = new SceneObject("Ground") { new Sprite("ground") { Order = -1 }, new PlaceBeyond() }
            .At(640, SceneY + Half + Half * Stretch);
        ground.LocalScale = new(SceneScale, -SceneScale * Stretch, 1);
        return ground;
    }

    static bool IsBehindTheQuestion(TableRow thing) => thing["scene"].StartsWith("place-", StringComparison.Ordinal)
        || SceneThings.MiddleOf($"scenes/{thing["scene"]}/{thing["id"]}") is { X: < 600, Y: < 330 };

    static AnimatedEverydayWordsLocs Locations((string Scene, TableRow[] Things) set, int index)
    {
        const float Width = 96, Height = 80;
        Vector2[] sizes = [.. set.Things.Select(thing => SceneThings.SizeOf(NameOf(thing))!.Value)];
        Vector3[] places = [.. set.Things
            .Select(thing => (SceneThings.MiddleOf(NameOf(thing)) - new Vector2(640, 360)) / Stage.PixelsPerUnit)
            .Select(place => new Vector3(place.X, -place.Y, 0))];
        return new()
        {
            Dataset = index + 1, IconLocations = places, AnimLocations = places, Labels = [.. set.Things.Select(thing => thing["en"])],
            WordBookReviewIconLocations = [.. _places.Select(x => new Vector3(x, 34, 0) / Stage.PixelsPerUnit)],
            WordBookReviewIconScale = [.. sizes.Select(size => Math.Min(Width / size.X, Height / size.Y))],
        };

        string NameOf(TableRow thing) => $"scenes/{set.Scene}/{thing["id"]}";
    }
}
