using NV.Activities.Fireball;
using NV.Scripts.Video;

namespace NV.Baker.English;

/// <summary>The game with the parts of words, wherever it takes place.</summary>
/// <param name="Picture">Its answers are named "answer".</param>
/// <param name="Base">What stands there for each word; <paramref name="Reached"/> once that has been found.</param>
/// <param name="BaseX">Where the first one stands, and how far it is to the next.</param>
sealed record WordPartGameScene(WordPartGame Script, Sketch Picture, string Base, string Reached, float Height, float BaseX, float Step)
{
    const int Bases = 9, FirstDataset = 32;

    /// <summary>Words by their last part, for a dataset each. The last two of them are never right.</summary>
    static readonly (string Part, string Words)[] _words =
    [
        ("er", "teacher painter singer farmer player helper writer runner swimmer baker driver dancer reader"),
        ("ful", "helpful careful joyful colorful playful thankful hopeful peaceful useful painful cheerful graceful wonderful"),
        ("ly", "slowly quickly loudly quietly softly kindly sadly happily bravely neatly safely gladly nicely"),
        ("y", "rainy windy cloudy sunny snowy salty dirty foggy sandy rocky messy muddy dusty"),
        ("est", "smallest fastest tallest biggest oldest softest longest warmest loudest kindest slowest coldest newest"),
        ("less", "fearless careless sleepless endless spotless harmless homeless useless helpless hopeless painless toothless cordless"),
        ("ness", "kindness darkness sadness happiness sickness sweetness softness goodness weakness loudness brightness illness fitness"),
        ("able", "washable breakable enjoyable bendable readable lovable drinkable fixable huggable foldable movable comfortable valuable"),
    ];

    /// <summary>What a reporter says in the end, to those who were right at once most often first.</summary>
    static readonly string[] _praise =
    [
        "Fantastic! You read like a champion!", "Great reading! Only a few words were tricky.",
        "Well done! You found more and more words.",
        "You kept going to the end! Play again to find even more.",
    ];

    readonly StateMachine _play = new("Gameplay"), _time = new("Time");

    /// <param name="meets">How an answer and what comes to it meet.</param>
    public Activity Of(ChoiceBoard words, string asks, string say, string es, Func<Exercise, Exercise> meets)
    {
        Var<string> word = _play.Text("Word"), skill = _play.Text("skillName"), film = _play.Text("rewardVideoName");
        Var<int> question = _play.Int("Question"), misses = _play.Int("Misses"), reached = _play.Int("Reached"),
            seconds = _time.Int("seconds");
        var (picked, isMissed) = (_play.Thing("Picked"), _play.Bool("IsAnyMissed"));
        _time.States =
        [
            new("Wait") { On("Start", "Count") }, new("Count") { new Delay(1), On("Stop", "Wait"), Then("Add") },
            new("Add") { new Add(seconds, 1), Then("Count") },
        ];

        words._isMixed = true;
        foreach (var (i, card) in words.Writable().Index())
        {
            var look = card.Get<ChoiceCard>()!;
            look._keepsName = true;
            card.Named($"card{i + 1}").Add(Memory(look));
            card.Get<CorrectAnswer>()!.IsOn = i == 0;
        }
        var tally = Art.Tally(Base, Reached, Height, [.. Enumerable.Range(0, Bases).Select(i => (BaseX + i * Step, 574f))]).Thing;
        var bases = new Bases { _tally = tally.Get<Tally>()! };
        tally.Add(bases);
        var (score, screen) = Score();
        (Script._json, Script._gameplayFsm, Script._timeFsm, Script._cardsParent, Script._basesParent) =
            ("questions", _play, _time, words.Object, tally.Children[0]);

        var rounds = new Rounds
        {
            Play = _play, First = 0, Total = _play.Int("AnswersInAll"), SetUp = dataset => Call(Script, s => s.Setup(dataset)),
            Next = question => Call(Script, s => s.SetupQuestion(WordPartGame.Game, question)),
            CountAnswers = answers => Call(Script, s => s.Questions, answers),
        };
        var asked = Picture.Mascot.Asks(asks);
        var clock = Clock();
        var part = Texts.Passage("", 42, alignment: TextAlignment.Center);
        var sign = Paper.Card(128, 66, 24, part.Object).Reads().At(1044, 166);
        Layer[] things = [.. Picture.Layers, clock, sign, tally];
        var (demo, tried, found, again) = (Ask("Demo"), Ask("Try"), Ask(""), Ask("Missed"));
        demo.IsPractice = tried.IsPractice = again.IsPractice = true;
        found.AfterWrong(Call(Script, s => s.OnIncorrectAnswer(question, picked, false)));
        tried.AfterShow(Call(words, w => w.OpenOnlyRight()));
        again.AfterShow(Call(Script, s => s.LetCardsLook()));
        again.AfterWrong(Call(Script, s => s.OnIncorrectAnswer(question, picked, true)));
        found.Found = again.Found = [Call(bases, b => b.Reach(misses))];

        _play.States = States.OneAfterTheOther(rounds with
        {
            Review =
            [
                new("Look back")
                {
                    Call(Script, s => s.ShouldContinueQuestionSegment(WordPartGame.Review, _play.Int(again.Name)), isMissed),
                    new If(isMissed, "Some", "None"), On("Some", "Announce"), On("None", "Score"),
                },
                new("Announce") { Voice.Say("Now the tricky words once more!", es: "¡Ahora otra vez las palabras difíciles!"),
                    Then(again.Name) },
                .. Segment(WordPartGame.Review, again, "Score"),
                new("Score")
                {
                    new Send("Stop", _time), Call(bases, b => b.Reached, reached), Call(Script, s => s.SetupOutro(reached)),
                    new Hide(words.Object, asked.Object, clock, sign, tally), new Show(score),
                    new PrepVideo { VideoPlayer = screen, VideoMediaName = film, ShowFirstFrame = true }, Then("Film"),
                },
                new("Film") { new Play_Video { VideoPlayer = screen }, Then("End") },
            ],
        }, Picture.Mascot, isTest: false,
        [
            new("Bases") { new PopulateMediaSet(), Call(words, w => w.TakeIn()), Call(Script, s => s.SetupBases(Bases)),
                Call(part, p => p.SetText(_play.Text("wordPartObjectString"), false)), Then("Demo") },
            .. Segment(WordPartGame.FirstDemo, demo, "Try"), .. Segment(WordPartGame.SecondDemo, tried, "Begin"),
            new("Begin") { new Send("Start", _time), Then("Next") },
        ], (_, number) => [new("Deal") { Then("Show") }, .. States.Attempts(_play, Picture.Mascot, found, number, isTest: false)]);
        score.IsActive = false;
        var activity = Stage.Activity(Picture.Place, Script, _play,
            Questionnaire.OfWhole(new FireBallDataset { Datasets = [.. Datasets()] }),
            [.. found.Things, score])
            .Showing([.. _praise.Select((praise, i) => Films.Film($"rewardVideo{i + 1}", Picture.Place, "reporter").Speaks(praise))]);
        activity.Add(new SceneObject("Time") { _time });
        activity.SkillsIn = dataset => Datasets().First(data => data.Dataset == dataset).Questions.Select(asked => "wba_" + asked.Target);
        return activity;

        Exercise Ask(string name)
        {
            var exercise = meets(words.Ask(rounds, asked, say, es, skill, word, Call(Script, s => s.Target, word),
                Call(words, w => w.DealMarked())).In(things));
            exercise.Name = name;
            return exercise;
        }
    }

    /// <summary>Goes through the words of a segment.</summary>
    State[] Segment(int segment, Exercise exercise, string next)
    {
        var name = exercise.Name;
        var number = _play.Int(name);
        var isThere = _play.Bool(name + " is there");
        exercise.Next = name + ": next";
        return
        [
            new(name)
            {
                Call(Script, s => s.ShouldContinueQuestionSegment(segment, number), isThere), new If(isThere, "More", "Over"),
                On("More", name + ": set up"), On("Over", next),
            },
            new(name + ": set up") { Call(Script, s => s.SetupQuestion(segment, number)), Then(name + ": Show") },
            .. segment == WordPartGame.FirstDemo ? States.ShowsHow(exercise)
                : States.Attempts(_play, Picture.Mascot, exercise, number, isTest: false),
            new(name + ": next") { new Add(number, 1), Then(name) },
        ];
    }

    SceneObject Clock()
    {
        var digits = Texts.Of("00:00", 38);
        var clock = Paper.Card(196, 84, 28, Art.Picture("hourglass", 60).Beside(-62, 0), digits.Beside(30, 0)).At(1010, 82);
        clock.Add(new GameClock { _time = _time, _digits = digits.Get<Label>()! });
        return clock;
    }

    /// <summary>Makes the card that shows what was reached, in what time, and a film about it.</summary>
    (SceneObject Card, SceneObject Film) Score()
    {
        const float Film = 416, FilmHeight = Film * 9 / 16, Digit = 40;
        var film = new SceneObject("Film") { new Sprite { Size = new Vector2(Film, FilmHeight) / Stage.PixelsPerUnit }, new VideoPlayer(),
            new ScreenReaderElement() };
        var bases = Stage.Group("Bases", Enumerable.Range(0, Bases).Select(i =>
            Art.Of(Reached, Height).Beside((i - (Bases - 1) / 2f) * Step, 0)));
        var digits = Stage.Group("Time", Enumerable.Range(0, 4).Select(i =>
        {
            var digit = Texts.Of("0", 64);
            digit.Add(new SmartText());
            return digit.Beside((i - 1.5f) * Digit + (i < 2 ? -8 : 8), 0);
        }));
        (Script._scoreBoardBaseParent, Script._timerParent) = (bases, digits);
        var card = Paper.Card(672, 420, 36, film.Beside(-106, -60), Art.Picture("hourglass", 90).Beside(222, -110),
            Stage.Group("Clock", digits, Texts.Of(":", 64)).Beside(222, 0), bases.Beside(0, 140));
        return (card.At(776, 330), film);
    }

    /// <summary>A card that was wrongly picked is out, and says so, when its word comes again.</summary>
    static StateMachine Memory(ChoiceCard card)
    {
        var machine = new StateMachine("Card");
        var isPrevious = machine.Bool("isPreviousAnswer");
        machine.States =
        [
            new("Wait") { On("Look", "Look") },
            new("Look") { new If(isPrevious, "Missed", "New"), On("Missed", "Missed"), On("New", "Wait") },
            new("Missed") { Call(card, c => c.ShowOut()), new Set(isPrevious, false), Then("Wait") },
        ];
        return machine;
    }

    static IEnumerable<FireBallDatasetData> Datasets() => _words.Select((set, i) =>
    {
        var (all, never) = (set.Words.Split(' '), 2);
        var words = all[..^never].InChanceOrder(set.Part).ToList();
        return new FireBallDatasetData
        {
            Dataset = FirstDataset + 2 * i, WordPart = set.Part, FirstDemoQuestions = [Question(0)],
            SecondDemoQuestions = [Question(1)], Questions = [.. Enumerable.Range(2, Bases).Select(Question)],
        };

        FireBallQuestionData Question(int at) => new()
            { Target = words[at], Distractor1 = words[2 + (at + 2) % Bases], Distractor2 = all[^(1 + at % never)] };
    });
}
