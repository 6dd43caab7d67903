using NV.Activities.FreeTheAliens;

namespace NV.Baker.English;

/// <summary>Craters out of which aliens look, each with a letter.</summary>
static class AliensScene
{
    const int MostRight = 33, MostTicks = 24, FastestSpeed = 12;

    /// <summary>How many seconds lie between two looks at how the game goes.</summary>
    const float Tick = 5;

    /// <param name="skill">What answers count for, if no question says it.</param>
    /// <param name="datasets">All, and those that the auto-player plays.</param>
    /// <param name="asks">Stands before the letter.</param>
    /// <param name="questions">For a game that reads its letters.</param>
    public static Activity Of(AlienGame script, string skill, string asks, (string All, string Tried) datasets,
        Questionnaire? questions = null)
    {
        StateMachine play = new("Gameplay"), manager = new("AlienManager") { IsOn = false }, progress = new("Progress");
        (script._gameplayFSM, script._alienManagerFSM, script._progressFSM) = (play, manager, progress);
        (script._speedIncreaseSfx, script._speedDecreaseSfx) = ("faster", "slower");
        var craters = Craters();
        var (speed, tallies) = (SpeedMeter(out script._progressBar), Tallies());
        var mascot = Cast.Mascot();
        var (sign, letterText, heard) = Sign(asks);
        var template = Alien(script, speed, mascot, [new Hide(heard), new Show(letterText.Object)]);
        var spawner = new Spawner { _objectPool = new() { _templateObject = template, _minCopies = 6 }, _spawnLocations = craters._craters,
            IsOn = false };

        Play(play, script, manager, mascot, letterText, craters, spawner);
        Launch(manager, script, spawner, craters);
        Count(progress, tallies);

        Activity activity = new(script.GetType().Name, datasets.All, skill, tried: datasets.Tried)
        {
            Art.Background("space"), script, play, spawner, spawner._objectPool,
            new InCoinsPlace { _shown = tallies.Object, _width = TallyPlace(MostRight) / Stage.PixelsPerUnit },
            new SceneObject("Progress") { progress }, new SceneObject("AlienManager") { manager }, craters.Object, template, mascot.Object,
            sign, speed.Object, tallies.Object,
        };
        if (questions != null) (activity.Questions, activity.SkillsIn) = (questions, questions.SkillsIn);
        script._skill = skill;
        return activity;
    }

    static void Play(StateMachine play, AlienGame script, StateMachine manager, Mascot mascot, SmartText sign, Craters craters,
        Spawner spawner)
    {
        Var<int> dataset = play.Int("Dataset"), ticks = play.Int("Ticks"), corrects = play.Int("int_numCorrects");
        Var<string> letter = play.Text("Letter"), name = play.Text("LetterName");
        var letters = play.Declare<string[]>("Letters", []);
        var clip = play.Declare<AudioClip?>("LetterClip");
        var (isSilent, isKnown, skill) = (play.Bool("bool_isLetterH"), play.Bool("IsKnown"), play.Text("Skill"));
        play.States =
        [
            new("Start")
            {
                new GetDataset { Dataset = dataset }, new AnswersSetup(), new AutomationUseStrictChoiceMode { UseStrictChoiceMode = true },
                Call(script, s => s.Setup(dataset)),
                Call(script, s => s.CorrectLetter, letter), Call(sign, s => s.SetText(letter, false)),
                new Format(name, "letter-{0}", letter),
                new LoadAudioFromAssetBundle { AudioName = name, ResultClip = clip }, new EnterQuestion { QuestionNumber = 1 },
                Call(script, s => s.Letters, letters), new AnswerOffered { Offered = letters, RightNames = [letter] }, Then("Ask"),
            },
            new("Ask")
            {
                Call(script, s => s.SetLetterSound(clip)),
                new SayInstruction { English = Voice.Say("Catch every"), Spanish = Voice.Di("Atrapa cada letra"), Words = [clip] },
                Then("Asked"),
            },
            new("Asked") { new If(isSilent, "Explain", "Play"), On("Explain", "Explain"), On("Play", "Play") },
            new("Explain")
            {
                new SayInstruction { English = Voice.Say("In Spanish, h makes no sound."), Spanish = Voice.Di("La hache no suena.") },
                Then("Play"),
            },
            new("Play") { new Turn(manager, true), Then("Wait") },
            new("Wait") { new Delay(Tick), Then("Tick"), On("Won", "Won") },
            new("Tick")
            {
                new Add(ticks, 1), Call(script, s => s.UpdateTimer(ticks)), Call(script, s => s.SetMaxProgress()),
                new If(ticks, "<", MostTicks, "More", "Over"), On("More", "Wait"), On("Over", "Won"),
            },
            new("Won")
            {
                new Turn(manager, false), Call(script, s => s.EndCatching()), Call(script, s => s.Skill, skill),
                Call(script, s => s.IsKnown, isKnown), new ScoreTurn { IdString = skill, IsCorrect = isKnown, QuestionNumber = 1 },
                new AddOrangeCoins { OrangeCoinValue = 5, NumberOfCoins = corrects }, Call(mascot, m => m.Feel(MascotMood.Happy)),
                new Delay(1), Then("Clear"),
            },
            new("Clear") { Call(script, s => s.StopAliens()), new Delay(0.5f), Then("Cheer") },
            new("Cheer") { Call(craters, c => c.Celebrate(spawner, letter)), Then("End") },
            new("End") { States.Complete() },
        ];
    }

    /// <summary>Lets one alien after the other look out of a free crater.</summary>
    static void Launch(StateMachine manager, AlienGame script, Spawner spawner, Craters craters)
    {
        var wait = manager.Float("float_waitTime", 1.5f);
        var crater = manager.Int("Crater");
        var alien = manager.Thing("Alien");
        manager.States =
        [
            new("Choose") { Call(script, s => s.GetRandomAlienNotInUse(), crater), new If(crater, ">=", 0, "Free", "Full"),
                On("Free", "Launch"), On("Full", "Wait") },
            new("Launch")
            {
                Call(spawner, s => s.SpawnNewObject(), alien), Call(script, s => s.SetLetterOnAlien(alien!)),
                Call(craters, c => c.Settle(alien!, crater)), Then("Wait"),
            },
            new("Wait") { new Delay(wait), Then("Choose") },
        ];
    }

    static void Count(StateMachine progress, StepGauge tallies)
    {
        var corrects = progress.Int("int_numCorrects");
        var tally = progress.Thing("go_currentTally");
        progress.States = [new("Show") { Call(tallies, t => t.Show(corrects), tally), new WaitForChange(corrects), Then("Again") },
            new("Again") { Then("Show") }];
    }

    /// <summary>An alien that waits in its crater, to be copied.</summary>
    /// <param name="reveal">Who has caught the letter that was heard may see it.</param>
    static SceneObject Alien(AlienGame script, StepGauge speed, Mascot mascot, MachineAction[] reveal)
    {
        var play = new StateMachine("Alien");
        Var<int> frame = play.Int("int_speedFrame"), corrects = play.Int("int_numCorrects"), crater = play.Int("Crater"),
            reached = play.Int("Speed");
        var skill = play.Text("Skill");
        SceneObject colored = Art.Picture("alien#!eyes,mouth", 232), face = Art.Picture("alien#eyes,mouth", 232),
            letter = Texts.Passage("m", 82, alignment: TextAlignment.Center).Object.Named("Letter"),
            right = Art.Picture("check", 92).Beside(92, -70), wrong = Art.Picture("cross", 92).Beside(92, -70);
        letter.Get<Label>()!.Face = new("Andika Bold");
        foreach (var part in (SceneObject[])[colored, face, letter, right, wrong]) part.Get<Visual>()!.MaskInteraction =
            MaskInteraction.InsideMask;
        var clickable = new Clickable { _answersToPress = true }; // it soon hides again
        var body = new SceneObject("Body")
        {
            clickable, new BoxCollider(1.5f, 1.75f), new CorrectAnswer(), colored, face, letter.Beside(0, 56), right, wrong,
        }.Beside(0, Hidden);
        var animator = Moves(body);
        var look = new Alien
        {
            _animator = animator, _body = colored.Get<Sprite>()!, _face = face.Get<Sprite>()!, _right = right, _wrong = wrong,
            _bodies = ["alien#!eyes,mouth", "alien-grape#!eyes,mouth", "alien-sun#!eyes,mouth"], _calm = "alien#eyes,mouth",
            _happy = "alien-happy#eyes,mouth",
        };
        var alien = new SceneObject("Alien") { play, animator, look, new SortingGroup(), body, Above(32) };
        alien.IsActive = false;
        play.States =
        [
            new("Out")
            {
                new WaitForInput { ClickableObject = clickable, EventToCall = "Tapped", Wait = false }, Call(look, l => l.LookOut(frame)),
                On("Tapped", "Judge"), Then("Down"),
            },
            new("Judge")
            {
                Call(script, s => s.Skill, skill), new ScoringAttempt { SkillName = skill, GameObject = body },
                new IsGameObjectCorrect { GameObject = body, TrueEvent = "Right", FalseEvent = "Wrong" }, On("Right", "Right"),
                On("Wrong", "Wrong"),
            },
            new("Right")
            {
                reveal, Call(script, s => s.OnCorrect(alien)), Call(script, s => s.SetMaxProgress()), Call(script, s => s.SayLetter()),
                Call(script, s => s.Speed, reached),
                Call(speed, s => s.Show(reached)), Call(mascot, m => m.Feel(MascotMood.Happy)),
                new If(corrects, "==", MostRight, "Won", "Free"), On("Won", "Won"), On("Free", "Free"),
            },
            new("Won") { new Send("Won", script._gameplayFSM), Then("Free") },
            new("Free") { Call(look, l => l.BeFreed()), Then("Gone") },
            new("Wrong")
            {
                Call(script, s => s.OnIncorrect(alien)), Call(script, s => s.SetMaxProgress()), Call(script, s => s.Speed, reached),
                Call(speed, s => s.Show(reached)),
                Call(mascot, m => m.Feel(MascotMood.Thinking)),
                Call(script, s => s.SayLetterOn(alien)), Call(look, l => l.BeWrong()), Then("Remind"),
            },
            new("Remind") { Call(script, s => s.SayLetter()), Then("Down") },
            new("Down") { Call(look, l => l.GoDown()), Then("Gone") },
            new("Cheer") { Call(look, l => l.Cheer()) },
            new("Gone") { Call(script, s => s.RemoveActiveAlien(crater)), new Hide(alien) },
        ];
        play.Always = [On("Stop", "Down"), On("Cheer", "Cheer")];
        return alien;
    }

    /// <summary>How far the middle of an alien is below that of its crater.</summary>
    const float Hidden = 152, Out = -80;

    static Animator Moves(SceneObject body) => new()
    {
        States =
        [
            new("hidden"),
            new("up", new("Up") { new PositionKeys(body, (0, At(Hidden)), (0.3f, At(Out))) { Ease = Ease.OutBack } }),
            new("down", new("Down") { new PositionKeys(body, (0, At(Out)), (0.25f, At(Hidden))) { Ease = Ease.InQuad } }),
            new("shake",
                new("Shake") { new PositionKeys(body, (0, At(Out)), (0.05f, At(Out, -9)), (0.12f, At(Out, 9)), (0.2f, At(Out, -9)),
                (0.27f, At(Out, 9)), (0.32f, At(Out)), (0.7f, At(Out))) }),
            new("cheer",
                new("Cheer", loops: true) { new PositionKeys(body, (0, At(Out)), (0.25f, At(Out - 34)), (0.5f, At(Out)),
                (0.9f, At(Out))) }),
            new("free",
                new("Free") { new PositionKeys(body, (0, At(Out)), (0.15f, At(Out - 40)), (0.3f, At(Out)), (0.5f, At(Out)),
                (1.2f, At(-1500))) { Ease = Ease.InQuad } }),
        ],
    };

    static Vector3 At(float down, float right = 0) => new(right / Stage.PixelsPerUnit, -down / Stage.PixelsPerUnit, 0);

    /// <summary>Makes a mask that hides what is still in the crater, below a line.</summary>
    static SceneObject Above(float line)
    {
        const float Height = 1800;
        var mask = Paper.Panel(320, Height, 1).Get<Sprite>()!;
        return new SceneObject("Mask") { new SpriteMask(mask.Picture) { Mode = mask.Mode, Size = mask.Size } }.Beside(0, line - Height / 2);
    }

    /// <summary>Makes three rows of craters, each shifted by half a step, the nearest ones before the others.</summary>
    static Craters Craters()
    {
        (float Left, float Y, float Size)[] rows = [(262, 293, 0.6f), (360, 431, 0.636f), (262, 568, 0.68f)];
        var craters = rows.SelectMany((row, number) => Enumerable.Range(0, 4).Select(i =>
        {
            SceneObject back = Art.Picture("crater#back"), front = Art.Picture("crater#front");
            front.LocalPosition = new(0, 0, -0.2f);
            var crater = Stage.Group("Crater", back, front).At(row.Left + 222 * i, row.Y).Scaled(row.Size);
            crater.LocalPosition += new Vector3(0, 0, rows.Length - number);
            return crater;
        })).ToArray();
        var group = Stage.Group("Craters", craters);
        var places = new Craters { _craters = craters };
        group.Add(places);
        return places;
    }

    /// <summary>Makes the sign for the letter, which is only heard at first.</summary>
    static (SceneObject Sign, SmartText Letter, SceneObject Heard) Sign(string asks)
    {
        var letter = Texts.Passage("m", 50, alignment: TextAlignment.Center);
        letter.Object.Get<Label>()!.Face = new("Andika Bold");
        var sign = Paper.Bubble("", 330).At(501, 94);
        sign.Add(Texts.Of(asks, 33, alignment: TextAlignment.Left).Beside(-144, 0));
        sign.Add(Paper.Panel(74, 68, 16, "#FFE9AE").Beside(108, -2));
        var heard = Art.Icon("speaker", Colors.BlueColor, 44).Beside(108, -2);
        sign.Add(heard);
        sign.Add(letter.Object.Beside(108, -2));
        letter.Object.IsActive = false;
        return (sign, letter, heard);
    }

    /// <param name="progress">How much of the game is over, below the speed.</param>
    static StepGauge SpeedMeter(out Slider progress)
    {
        const float Baseline = 12, ProgressLine = 35;
        var panel = Paper.Card(320, 112, 34).At(946, 104).Named("Speed");
        panel.Add(Texts.Title("»", 78, Colors.BlueColor).Beside(-118, Baseline - 34));
        panel.Add(Art.Picture("hourglass", 34).Beside(-118, ProgressLine));
        var bar = Controls.LiveBar(222, 16);
        panel.Add(bar.Beside(27, ProgressLine));
        progress = bar.GetBelow<Slider>()!;
        var bars = Enumerable.Range(0, FastestSpeed)
            .Select(i => Step(13, 16 + 42f / 11 * i, 6.5f, Colors.Track, i * 19 - 78, Baseline - (16 + 42f / 11 * i) / 2)).ToArray();
        return Gauge(panel, bars, null);
    }

    static StepGauge Tallies()
    {
        var ring = Paper.Ring(20, 28, 8);
        return Gauge(new("Tallies"),
            [.. Enumerable.Range(0, MostRight)
            .Select(i => Step(12, 20, 6, Colors.White.WithAlpha(0.9f), TallyPlace(i) - TallyPlace(MostRight - 1) / 2, 0))], ring);
    }

    /// <summary>Where a mark of the tally is. They stand in fives.</summary>
    static float TallyPlace(int number) => 20 * number + number / 5 * 12;

    static SceneObject Step(float width, float height, float radius, Color color, float x, float y)
    {
        var step = Paper.Panel(width, height, radius, color).Named("Step").Beside(x, y);
        step.Add(Paper.Panel(width, height, radius, Colors.SunColor));
        return step;
    }

    static StepGauge Gauge(SceneObject place, SceneObject[] steps, SceneObject? ring)
    {
        foreach (var step in steps) place.Add(step);
        if (ring is not null) place.Add(ring);
        var gauge = new StepGauge { _reached = [.. steps.Select(step => step.Children[0])], _ring = ring };
        foreach (var reached in gauge._reached) reached.IsActive = false;
        place.Add(gauge);
        return gauge;
    }
}
