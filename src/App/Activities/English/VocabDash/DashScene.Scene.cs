namespace NV.Baker.English;

/// <summary>A run with all that lies over its course: the question, its answers on the gate, and what has been gathered.</summary>
static class DashScene
{
    /// <summary>What the words of all runs count for.</summary>
    public const string Skill = "Vocabulary";

    /// <summary>The seed from which on most of the first courses begin with fruit and not with a log.</summary>
    const int GentleStart = 19409;

    /// <summary>Interface units from the middle of the screen: where fruit is counted, and where coins come in.</summary>
    const float Fruit = -262, Coins = 1600, Height = 238;

    /// <param name="run">Its question and its choices are set.</param>
    /// <param name="board">The choices.</param>
    /// <param name="say">Said before the text of the first question.</param>
    /// <param name="asked">Stands in the bubble.</param>
    public static Activity Of(VocabDash run, StateMachine play, Questionnaire questions, ChoiceBoard board, string say, string es,
        DashLand land, params SceneObject[] asked) => Of(run, play, questions, board, (say, es), (say, es), land, asked);

    /// <param name="ofMeanings">Said where the dataset asks for meanings.</param>
    public static Activity Of(VocabDash run, StateMachine play, Questionnaire questions, ChoiceBoard board, (string Say, string Es) say,
        (string Say, string Es) ofMeanings, DashLand land, params SceneObject[] asked)
    {
        (run._json, run.SeedOffset) = ("questions", GentleStart);
        var touched = new Clickable();
        var course = new DashCourse(run, touched, land);
        var mascot = Cast.Mascot(132).At(490, 96).With(land.Friend, 170, 306, 584);
        var bubble = Paper.Bubble("", 548, 134).At(842, 90);
        foreach (var text in asked) text.MoveTo(bubble); // the screen reader reads it as one
        var question = Stage.Group("Question", mascot.Object, bubble);
        question.IsActive = false;
        var fruit = Counter(land.Fruit[0], Fruit);
        fruit._fruitParticles = DashCourse.Sparks(land.Fruit[0], new(0.25f, 0.35f), 3);
        run._scoreCounter = fruit;
        var coins = new TikiCoins
        {
            _counter = fruit, _coinCounter = Counter("coin", Coins), _monkeyAnimator = course.Runner, _coinPool = CoinPool(out var coin),
            _particle = new() { Picture = "star", PlaysAtStart = false, Rate = 24, Duration = 10, Life = new(0.4f, 0.8f),
                Speed = new(1, 2.5f), Size = new(0.12f, 0.22f), Gravity = 2 },
        };
        var way = Way(run).Reads("Arrow keys: left and right change lanes, up jumps.");
        play.States = StatesOf(run, play, mascot, board, question, way, coins, Ask(run, play, question, say, ofMeanings));

        var badges = new SceneObject("Badges") { fruit.Object, coins._coinCounter.Object };
        badges.LocalScale = new(0.01f);
        SceneObject[] over =
        [
            new("Touch") { touched, new BoxCollider(60, 30) }, Hints(), question, board.Object, way, badges, coin, coins._coinPool.Object,
            Stage.Group("Fruit sparks", new SceneObject("Lost") { fruit._fruitParticles }, new SceneObject("Paid") { coins._particle })
                .Beside(Fruit * 1.2f - 36, -Height * 1.2f),
        ];
        over[0].LocalPosition = new(0, 0, 50); // behind everything that can be touched
        foreach (var thing in over) Raise(thing);
        var activity = new Activity(run.GetType().Name, string.Join(',', questions.Datasets))
        {
            run, play, coins, course.Things,
            new SceneObject("Main Camera") { new Camera { Mask = Layers.Mask(Layers.Interface), Depth = 2 } },
            over,
        };
        (activity.Questions, activity.SkillsIn) = (questions, questions.SkillsIn);
        return activity;
    }

    /// <summary>Finds the voice of the question's text, then says it.</summary>
    static (MachineAction[] Show, MachineAction[] Ask) Ask(VocabDash run, StateMachine play, SceneObject question,
        (string Say, string Es) say, (string Say, string Es) ofMeanings)
    {
        var kind = play.Int("EvenOdd");
        Var<AudioClip?> taught = play.Declare<AudioClip?>("Instruction"), own = play.Declare<AudioClip?>("InstructionInSpanish");
        var text = play.Text("Text");
        var clip = play.Declare<AudioClip?>("TextClip");
        var words = Texts.Of("");
        words.IsActive = false;
        var said = new WordPicture { _word = words.Get<Label>()! };
        question.Add(new SceneObject("Said") { said, words });
        return ([Call(run._question!, q => q.Text, text), Call(said, s => s.Show(text))],
            [
                new Pick(play.Declare<AudioClip?[]>("Instructions", [Voice.Say(say.Say), Voice.Say(ofMeanings.Say)]), kind, taught),
                new Pick(play.Declare<AudioClip?[]>("InstructionsInSpanish", [Voice.Di(say.Es), Voice.Di(ofMeanings.Es)]), kind, own),
                Call(said, s => s.Clip, clip),
                .. Voice.Once(play, say.Say, new() { English = taught, Spanish = own, Words = [clip], WaitForCompletion = false }),
            ]);
    }

    static State[] StatesOf(VocabDash run, StateMachine play, Mascot mascot, ChoiceBoard board, SceneObject question,
        SceneObject way, TikiCoins coins, (MachineAction[] Show, MachineAction[] Ask) asks)
    {
        Var<int> dataset = play.Int("Dataset"), questions = play.Int("TotalQuestions"), number = play.Int("Question"),
            misses = play.Int("Misses"), times = play.Int("TimesPlayed");
        var isMore = play.Bool("IsMore");
        var choice = Exercises.Choice(play, board, [],
            [Call(run, r => r.SetupQuestion()), .. asks.Show, new Show(board.Object), Call(board, b => b.DealMarked())],
                asks.Ask).CountsAsMarked(play);
        choice.AreNamed = true; // some are pictures
        return
        [
            new("Start")
            {
                new GetDataset { Dataset = dataset, TimesPlayed = times }, new AnswersSetup(), Call(run, r => r.Setup(dataset), questions),
                new BeginSteps { Count = questions }, new SetNavBarNextButtonDisplay(), Then("Explain"),
            },
            new("Explain")
            {
                Runs(isKnown: false), new If(times, "==", 0, "New", "Known"), On("New", "Look ahead"), On("Known", "Set off"),
            },
            new("Look ahead") { new Delay(3), Then("Set off") }, // or the first obstacle comes while the voice still explains
            new("Set off") { Call(run, r => r.Begin()), Then("Run") },
            new("Run") { On("RESTART", "Gate") },
            new("Gate") { Call(run, r => r.QuestionNumber, number), new Hide(way), new Show(question), Then("Show") },
            .. States.Attempts(play, mascot, choice, number, isTest: false),
            new("Following") { new Hide(question), new Hide(board.Object), Call(run, r => r.GenerateSegment(misses)), Then("Open") },
            new("Open") { Call(run, r => r.EndGate()), new Show(way), Runs(isKnown: true), Then("Look") },
            new("Look") { Call(run, r => r.MoreQuestions, isMore), new If(isMore, "Run", "Home"), On("Run", "Run"), On("Home", "Home") },
            new("Home") { Call(run, r => r.ReachGate()), Then("Pay") },
            new("Pay") { new Hide(way), Call(coins, c => c.Spawn()), Then("End") },
            new("End") { States.Complete() },
        ];

        // help says it between all gates
        static SayInstruction Runs(bool isKnown) => new()
        {
            English = Voice.Say("Run! Tap beside the monkey to change lanes. Tap the monkey to jump."),
            Spanish = Voice.Di("¡A correr! Toca al lado del mono para cambiar de carril. Toca al mono para saltar."),
            OnlyWords = isKnown, WaitForCompletion = false,
        };
    }

    /// <summary>Makes the arrows where the child can tap, which are there for the first seconds.</summary>
    static SceneObject Hints()
    {
        const float Shown = 0.6f, Gone = 5.5f;
        var clip = new AnimationClip("Hints");
        var hints = Stage.Group("Hints", new[] { (374f, 500f, 180f), (640f, 372f, 90f), (906f, 500f, 0f) }.Select(place =>
        {
            var arrow = Paper.Panel(92, 92, 46, Colors.BlueColor.WithAlpha(0.82f)).Named("Arrow").At(place.Item1, place.Item2);
            arrow.Add(Art.Icon("next", Colors.White, 52));
            arrow.LocalAngle = place.Item3;
            clip.Add(new ScaleKeys(arrow, (0, 0f), (Shown, 1), (2, 1), (2.3f, 1.15f), (2.6f, 1), (Gone, 1), (Gone + 0.3f, 0)));
            return arrow;
        }));
        hints.Add(new Animator { States = [new("hints", clip)] });
        return hints;
    }

    /// <summary>Makes the bar that shows how far it is to the next gate, and how far the runner has come.</summary>
    static SceneObject Way(VocabDash run)
    {
        var (bar, distance) = (Controls.LiveBar(300), Texts.Passage("0.0", 40, alignment: TextAlignment.Center));
        run._timer = bar.GetBelow<Slider>()!;
        run._distanceRunText = distance;
        distance.Object.Get<Label>()!.Face = new("Andika Bold");
        distance.TextComponent.Color = "#FFEB04";
        return Stage.Group("Way", Paper.Panel(486, 64, 32, Colors.Ink.WithAlpha(0.55f)).At(836, 74), bar.At(770, 74),
            distance.Object.At(1002, 74));
    }

    static VocabFruitCounter Counter(string picture, float x)
    {
        var number = Texts.Passage("0", 44, alignment: TextAlignment.Center);
        number.Object.Get<Label>()!.Face = new("Andika Bold");
        var card = Paper.Card(172, 80, 40, Art.Of(picture, 58).Beside(-40, 0), number.Object.Beside(30, 0));
        card.LocalScale = new(100, 100, 1);
        var counter = new VocabFruitCounter { _scoreText = number };
        _ = new SceneObject("Counter") { new Rectangle(172 / 1.2f, 80 / 1.2f, x, Height), card, counter };
        return counter;
    }

    /// <summary>Coins that fly from one counter to the other, which is where the pool's depth leads.</summary>
    static ObjectPool CoinPool(out SceneObject coin)
    {
        const float Way = (182 - Fruit) / 100, FlightStart = 0.9f, FlightEnd = 0.95f;
        var look = Art.Of("coin", 52);
        look.LocalAngles = new(0, -90, 0);
        look.LocalScale = new(FlightEnd / Way, 1, 1);
        coin = new("Coin") { look };
        coin.IsActive = false;
        var pool = new ObjectPool { _templateObject = coin, _minCopies = 8 };
        var place = new SceneObject("Coin pool") { pool };
        (place.LocalPosition, place.LocalAngles, place.LocalScale) = (new((Fruit - 34) / 100, Height / 100 - FlightStart, 1), new(0, 90, 0),
            new(1, 1, Way / FlightEnd));
        return pool;
    }

    /// <summary>A question of one line or several, which keeps within the bubble.</summary>
    public static SmartText Question(float width = 510)
    {
        var question = new SmartText();
        Texts.Fitting(30, width, 120).Add(question);
        return question;
    }

    /// <summary>The texts on a board, for scripts to write on.</summary>
    public static SmartText[] Choices(ChoiceBoard board) =>
        [.. board.Writable().Select(card => card.GetBelow<SmartText>(withInactive: true)!)];

    /// <summary>Lets only the camera over the course show a thing.</summary>
    static void Raise(SceneObject thing)
    {
        thing.Layer = Layers.Interface;
        foreach (var child in thing.Children) Raise(child);
    }
}
