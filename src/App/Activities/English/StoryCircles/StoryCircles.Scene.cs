using NV.Activities.StoryCircles;
using Script = NV.Activities.StoryCircles.StoryCircles;

namespace NV.Baker.English;

static class StoryCirclesScene
{
    const string Skill = "Comparing stories";
    const int Tiles = 7;
    const float Width = 176, Height = 56;

    /// <summary>
    /// The child hears two stories, compares who and what is in them, and drops their details on two colors. What both have belongs where
    /// the colors mix.
    /// </summary>
    [Recipe("1-2", Trains.Texts)]
    static Activity StoryCircles()
    {
        var (play, picture) = (new StateMachine("Gameplay"), new Sketch());
        var script = new Script { _json = "questions", _gameplayFSM = play };
        var datasets = Table.Beside("stories").Datasets().ToList();
        Story[] stories = [.. datasets.Select(rows => new Story
        {
            Title = string.Join(" / ", rows.Select(row => row["title"])), Pages = [.. rows.Select(row => row["text"])],
            Pictures = [.. rows.Select(row => row["picture"])],
        })];
        foreach (var name in typeof(StoryCirclesTrayData).GetFields().Select(field => field.Name)) play.Text("TrayData/" + name);
        Var<string[]> texts = play.Declare<string[]>("Dealt", []), regions = play.Declare<string[]>("Belong", []),
            all = play.Declare<string[]>("Regions", []);

        var tiles = Boards.Tiles(Tiles, Width, Height, hasLines: true, size: 40);
        foreach (var (i, tile) in tiles.Children.Index())
            tile.Beside(i < 4 ? (i - 1.5f) * 200 : (i - 5) * 200, i < 4 ? -20 : 46);
        var places = Stage.Group("Places", Place("Yellow", 420, 230), Place("Green", 640, 150), Place("Blue", 866, 230));
        var board = Boards.PlacingBoard(tiles, places, 0);
        board._tileStep = 0;

        Rounds rounds = new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.Setup(dataset)), Total = 1,
            CountAnswers = answers => new Set(answers, play.Int("Tile/NumTiles")),
        };
        var (left, right) = (StoryPicture(232), StoryPicture(1048));
        var asks = picture.Mascot.Asks("Which story? Or both?", most: 400);
        var sorts = board.Ask(rounds, asks, "Which story does it belong to? Drag it there, or to the middle if it belongs to both.",
            es: "¿De qué cuento es? Arrástralo hasta allí, o al medio si es de los dos.", Skill, "",
                Call(board, b => b.DealGroupsOf(texts, regions, all)))
            .In([.. picture.Layers, left, right, board, asks]);
        sorts.CountTiles(play, board);
        foreach (var later in (SceneObject[])[left.Object, right.Object,
            .. tiles.Children]) later.IsActive = false; // until the stories are told
        sorts.BeforeShow(new Show(left.Object, right.Object), Call(script, s => s.Texts, texts),
            Call(script, s => s.RegionsOfTexts, regions), Call(script, s => s.AllRegions, all),
            Call(board, b => b.NameGroup("1", play.Text("TrayData/LeftTitle"))),
            Call(board, b => b.NameGroup("2", "both")), Call(board, b => b.NameGroup("3", play.Text("TrayData/RightTitle"))));
        sorts.AfterShow(Call(left, l => l.Show(play.Text("TrayData/LeftTitle"))),
                Call(right, r => r.Show(play.Text("TrayData/RightTitle"))));
        var tray = Tray(play);
        var questions = Questionnaire.OfList(datasets.Select((rows, i) => Record(rows, i + 1)))
            .SayingOnly(nameof(StoryCirclesButtonData.Text)).Telling(stories).With(datasets.SelectMany(rows => rows)
                .SelectMany(row => new[] { row["character"], row["setting"], row["problem"], row["solution"] }).Distinct());
        var things = Books.TellThenAsk(rounds, picture.Mascot, stories, sorts, after:
        [
            new("Compare") { Voice.Introduce("Compare the stories.", es: "Compara los cuentos."), Then("Tray") },
            .. States.Told("Tray", "Compared", Call(tray, t => t.Tell())),
            new("Compared") { new Hide(tray.Object), Then("Next") }, // whoever goes on early hears no more of it
        ]);
        var activity = Stage.Activity(picture.Place, script, play, questions, [.. things, tray.Object], Skill);
        activity.Add(datasets.Select((rows, i) =>
        {
            var told = new ContentBundle($"{i + 1}");
            foreach (var row in rows)
            {
                told.AddPicture(row["title"], row["picture"], radius: 16, width: 200);
                told.AddVoice(row["title"], row["text"], SpokenLanguage.English);
            }
            return told;
        }));
        return activity;

        static SceneObject Place(string name, float x, float width) => Boards.Place(new(name), width, 250, null,
            new(0, 0), new(0, 84), new(0, -84)).At(x, 316);
    }

    /// <summary>A table with a column for each story.</summary>
    static StoryTray Tray(StateMachine play)
    {
        const float Text = 316, Row = 88, Side = 276;
        SceneObject[] names = [.. new[] { "Who?", "Where?", "Problem", "Solution" }.Select((name, i) =>
        {
            var panel = Paper.Panel(196, 70, 22, Colors.LeafTint);
            panel.Add(Texts.Fitting(28, 180, 66, text: name));
            return panel.Beside(0, Down(i + 1));
        })];
        var (left, right) = (Column(-Side), Column(Side));
        var card = Paper.Card(Stage.WidestCard, 480, 36, [.. names, .. left, .. right]);
        card.Add(new SortingGroup { Order = 5 });
        var tray = new StoryTray { _gameplayFSM = play, _card = card, _names = names, _left = Labels(left), _right = Labels(right) };
        Stage.Group("Tray", card).At(640, 390).Add(tray);
        return tray;

        static float Down(int row) => (row - 2) * Row;
        static Label[] Labels(SceneObject[] column) => [.. column.Select(text => text.Get<Label>()!)];
        static SceneObject[] Column(float x) =>
            [.. Enumerable.Range(0, 5).Select(i =>
                Texts.Fitting(i == 0 ? 36 : 32, Text, 76, i == 0 ? Colors.GrapeColor : Colors.Ink).Beside(x, Down(i)))];
    }

    /// <summary>The picture of a story, which tells it again.</summary>
    static WordPicture StoryPicture(float x)
    {
        var title = Texts.Fitting(26, 116, 110); // for a story without a picture
        title.Get<Label>()!.IsOn = false;
        var shown = new WordPicture { _picture = new Sprite { Size = Stage.Units(116, 116), Order = 1 }, _word = title.Get<Label>()! };
        var button = Paper.Pressable("Hear the story again", new(132, 132, 24, Colors.CardPaint, Lip: 5, Shadow.Card), null,
            new SceneObject("Picture") { shown._picture }, title);
        button.Get<PressButton>()!.Calls = [Call(shown, s => s.Say())];
        button.At(x, 90).Reads(prefix: "Hear the story again").Add(shown); // and which one it is
        return shown;
    }

    static StoryCirclesDatasetData Record(TableRow[] rows, int number) => new()
    {
        DatasetNumber = number,
        Buttons = [.. Of(rows[0]["own"], 1), .. Of(rows[0]["both"], 2), .. Of(rows[1]["own"], 3)],
        StoryCirclesTrayData = new()
        {
            LeftTitle = rows[0]["title"], LeftCharacter = rows[0]["character"], LeftSetting = rows[0]["setting"],
            LeftProblem = rows[0]["problem"], LeftSolution = rows[0]["solution"], RightTitle = rows[1]["title"],
            RightCharacter = rows[1]["character"], RightSetting = rows[1]["setting"], RightProblem = rows[1]["problem"],
            RightSolution = rows[1]["solution"],
        },
    };

    static IEnumerable<StoryCirclesButtonData> Of(string texts, int region) =>
        texts.Split('|').Select(text => new StoryCirclesButtonData { Text = text, CorrectRegion = region });
}
