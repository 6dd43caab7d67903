using NV.Activities.MyWordBookReview;

namespace NV.Baker.English;

static class MyWordBookReviewScene
{
    /// <summary>The words of each dataset, whose pictures nobody would name otherwise.</summary>
    static readonly string[][] _datasets =
    [
        ["umbrella", "backpack", "hammer", "chair", "clock", "key", "bell", "spoon"],
        ["frog", "guitar", "tractor", "candle", "shoe", "carrot", "rocket", "owl"],
        ["kite", "pencil", "elephant", "banana", "drum", "camera", "turtle", "ladder"],
        ["volcano", "telescope", "octopus", "helicopter", "mushroom", "anchor", "violin", "cactus"],
    ];

    /// <summary>Where three pictures find room in the book.</summary>
    static readonly float[] _inBook = [925, 981, 1041];

    /// <summary>The child catches pictures of a word as they drift by, and fills its word book with them.</summary>
    [Recipe("K-1", Trains.Vocabulary)]
    static Activity MyWordBookReview()
    {
        var (play, picture) = (new StateMachine("Gameplay"), new Sketch());
        var script = new MyWordBookReview { _json = "questions" };
        Var<string> word = play.Text("Word"), given = play.Text("Given");
        Var<string[]> offered = play.Declare<string[]>("Offered", []);
        Var<SceneObject?> picked = play.Thing("Picked");
        Var<bool> isRight = play.Bool("IsRight"), isFull = play.Bool("IsFull");
        Var<Picture?> chosen = play.Declare<Picture?>("Chosen");
        var clip = play.Declare<AudioClip?>("WordClip");
        var theme = play.Declare("Theme", MyWordBookTheme.Waterfall);
        var (mascot, asks) = (picture.Mascot, picture.Mascot.Asks("Catch each …", BubbleAt.Above, 200, above: 90));

        var drift = Drift(script, picture);
        var catches = new Exercise(NV.Activities.MyWordBookReview.MyWordBookReview.Skill)
        {
            Show = [Call(asks, a => a.Show(word)), Call(drift, d => d.Ask(word))],
            Ask = [Call(asks, a => a.Clip, clip), .. Voice.Asks(play, "Catch each", es: "Atrapa cada", clip)],
            Answer = [new WaitForAnyInput { ParentObject = drift.Object, StoreClickedGameObject = picked }],
            Judge =
            [
                Call(drift, d => d.PictureOf(picked), chosen), Call(script, s => s.IsCurrentTarget(chosen), isRight),
                Call(drift, d => d.WordOf(picked), given),
                Call(drift, d => d.Words, offered), .. Exercises.Record(given, offered, word),
            ],
            Wrong = [Call(drift, d => d.ShowWrong(picked))],
            Found = [Call(drift, d => d.Catch(picked)), Call(drift, d => d.IsFull, isFull)], IsComplete = isFull,
            Tell = [Call(drift, d => d.Fill(asks))],
        };
        var rounds = new Rounds
        {
            Play = play, Total = play.Int("Words"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            CountAnswers = answers => Call(script, s => s.WordCount, answers), Next = _ => Call(script, s => s.PickNextWord(), word),
            Number = number => Call(script, s => s.WordNumber, number),
        };
        play.States = States.Questions(rounds, mascot, [catches], introduction: new State("Open")
        {
            new AutomationUseStrictChoiceMode { UseStrictChoiceMode = true }, Call(script, s => s.WordCount, play.Int("Words")),
            new BeginSteps { Count = play.Int("Words") }, // by now it is known which words have pictures
            Call(script, s => s.GetCurrentTheme(), theme), Call(drift, d => d.Open(theme)), Then("Next"),
        });
        return Stage.Activity("waterfall#!foam", script, play, Questionnaire.OfWhole(new MyWordBookReviewPOCO
            { Datasets = [.. _datasets.Select(words => new MyWordBookWords { Words = [.. words] })] }),
            [drift.Object, picture["book"], .. _inBook.Select(x => Dragging.GapOnLine(50, 50, 0).At(x, 515)),
                .. drift._caught.Select(caught => caught.Object), mascot.Object, asks.Object],
            NV.Activities.MyWordBookReview.MyWordBookReview.Skill);
    }

    /// <summary>Barrels on a waterfall or on the sea, and bubbles that rise from hot springs.</summary>
    static PictureDrift Drift(MyWordBookReview script, Sketch picture)
    {
        (float X, float Y)[] columns = [(480, 0), (645, 0), (810, 0), (520, 0), (690, 0), (850, 0)];
        var fall = Barrels(170, [.. columns.Select(column => (column.X, -10f))]);
        var sea = Barrels(120, [.. columns.Select((_, i) => (480f, i % 2 == 0 ? 366f : 408))]);
        var bubbles = Boards.Signs("bubble", 150, Motions.Pop, shows: Shows.Picture,
            layout: Layouts.Spots([.. columns.Select(column => (column.X, 760f))]), count: 6).OnTheMove();
        SceneObject[] places =
        [
            Stage.Group("Volcano", Art.Background("hot-springs"), bubbles.Object),
            Stage.Group("Island", Art.Background("shell-island"), sea.Object),
            Stage.Group("Waterfall", fall.Object, picture["foam"], picture["stone"]),
        ];
        foreach (var place in places[..2]) place.IsActive = false;
        var drift = new PictureDrift
        {
            _review = script, _places = places, _boards = [bubbles, sea, fall],
            _ways = [new(0, 820 / Stage.PixelsPerUnit, 0), new(576 / Stage.PixelsPerUnit, 0, 0), new(0, -680 / Stage.PixelsPerUnit, 0)],
            _caught = [.. _inBook
                .Select(x => new SceneObject("Caught") { new Sprite { Size = Stage.Units(46, 46) } }.At(x, 515).Get<Sprite>()!)],
        };
        Stage.Group("Drift", places).Add(drift);
        return drift;

        static ChoiceBoard Barrels(float height, (float, float)[] starts) =>
            Boards.Signs("barrel", height, Motions.Becomes("barrel-splash"), shows: Shows.Picture, layout: Layouts.Spots(starts), count: 6)
                .OnTheMove();
    }
}
