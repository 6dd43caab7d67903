namespace NV.Baker.English;

/// <summary>Balls that hop about, and two rings in which they belong.</summary>
static class CourtScene
{
    const float HoopWidth = 375, HoopHeight = 206, HoopsAt = 511;

    /// <param name="script">Its questions are set.</param>
    /// <param name="asks">Stands in the bubble.</param>
    /// <param name="isHeardFirst">All balls are heard first, and two examples are shown.</param>
    /// <param name="names">How large the names of the rings are.</param>
    public static Activity Of(SortCourt script, string place, Questionnaire questions, string? skill, string asks, string say, string es,
        bool isHeardFirst, float names = 30)
    {
        StateMachine play = new("Gameplay");
        foreach (var name in (string[])["isLetterDataset", "playEnglishInstruction"]) play.Bool(name);
        var examples = play.Declare<SceneObject?[]>("introOptions", []);
        Var<int> toClick = play.Int("numOptionsToClick"), toSubmit = play.Int("numOptionsToSubmit");
        (script._json, script._gameplayFSM) = ("questions", play);
        (script._optionTemplate, script._textTemplate, script._letterTemplate) =
            (Ball("ball#!band", Shows.Picture), Ball("ball", Shows.Word, 148), Ball("ball#!band", Shows.Word));
        script._optionsParent = new("Balls");
        SceneObject[] rings = [Ring(349, names), Ring(933, names)], panels = [Panel(400), Panel(754)];
        (script._dropZoneParent, script._outroParent) = (Stage.Group("Rings", rings), Stage.Group("Panels", panels));
        for (var i = 0; i < rings.Length; i++) rings[i].Get<CorrectAnswer>()!.Id = $"category{i + 1}";
        var court = new Court { _script = script, _rings = [.. rings.Select(hoop => hoop.Get<TilePlace>()!)],
            _looks = [.. rings.Select(hoop => hoop.Get<SortRing>()!)], _hand = Dragging.HelpingHand(), _way = new SceneObject("Way")
                .At(640, 440) };

        var mascot = Cast.Mascot(146).At(1041, 93).With("kangaroo", 263, 633, 565, hasShadow: false);
        var kangaroo = mascot._friends[0].Object;
        var question = mascot.Asks(asks, BubbleAt.Left);
        Var<SceneObject?> ball = play.Thing("Ball"), ring = play.Thing("Ring");
        Var<SceneObject?[]> balls = play.Declare<SceneObject?[]>("Balls", []), places = play.Declare<SceneObject?[]>("Places", []);
        var isHeard = play.Bool("IsHeard");
        MachineAction[] open = [Call(court, c => c.Balls, balls), Call(court, c => c.Rings, places), Call(court, c => c.Open(true))];
        var sorts = new Exercise(play.Text("skillName", skill ?? ""))
        {
            IsChosen = true,
            Show = [Call(question, q => q.Show("")), Call(court, c => c.Fill()), .. open],
            Ask = [.. Voice.Asks(play, say, es), Call(court, c => c.ShowHow())],
            Answer =
            [
                new WaitForDragAndDropInput { Dragables = balls, DropZones = places, InteractionType = DragInteractionStates.DropOnZone,
                    Dragable = ball, DropZone = ring, HoverColor = null },
            ],
            Judge =
            [
                Call(court, c => c.NumberOf(ball), play.Int("AnswerNumber")), Call(court, c => c.Try(ball), play.Int("Attempt")),
                Call(court, c => c.Drop(ball, ring), play.Bool("IsRight")), Call(court, c => c.Open(false)),
            ],
            Wrong = [Call(court, c => c.Refuse())], Helps = [Call(court, c => c.NameRings())],
            Return = [Call(court, c => c.Open(true))], Tell = [Call(court, c => c.ShowRight())],
        };
        State[] hears =
        [
            new("Lay")
            {
                new Hide(script._dropZoneParent, kangaroo), Call(question._bubble, b => b.Show("Tap each ball.")),
                Call(script, s => s.EnableClickToListenMode(true)),
                Call(court, c => c.Lay(examples)), Voice.Introduce("Tap each ball and listen.", es: "Toca cada pelota y escucha."),
                Then("Hear"),
            },
            new("Hear")
            {
                new WaitForAnyInput { ParentObject = script._optionsParent, StoreClickedGameObject = ball, TakesEarly = true },
                Then("Heard"),
            },
            new("Heard") { Call(court, c => c.Hear(ball), isHeard), new If(isHeard, "All", "More"), On("All", "All heard"),
                On("More", "Hear") },
            new("All heard") { new Delay(0.9f), Then("Hear out") },
            new("Hear out") { new WaitForAudioInChannel { Channel = AudioChannel.SingleSound }, Then("Examples") },
            new("Examples")
            {
                new Show(script._dropZoneParent, kangaroo), Call(script, s => s.EnableClickToListenMode(false)),
                Call(question, q => q.Show("")), Call(court, c => c.ShowExamples(examples)), Then("Next"),
            },
        ];
        var rounds = new Rounds
        {
            Play = play, SetUp = dataset => Call(script, s => s.Setup(dataset)), Total = toSubmit,
            CountQuestions = total => Call(court, c => c.Count, total),
            Prepare = isHeardFirst ? [] : [Call(court, c => c.NameRings())], Introduction = isHeardFirst ? hears : [],
            Review =
            [
                new("Review")
                {
                    new Hide(script._dropZoneParent, kangaroo, question.Object), new Show(script._outroParent),
                    Call(script, s => s.SetupOutro()), new Delay(2), Then("End"),
                },
            ],
        };
        script._outroParent.IsActive = false;
        return Stage.Activity(place, script, play, questions,
        [
            script._optionTemplate, script._textTemplate, script._letterTemplate, script._dropZoneParent,
            .. Stage.Play(rounds, mascot, sorts), question.Object,
            script._outroParent, script._optionsParent, new("Court") { court }, court._way, court._hand.Object,
        ], skill);
    }

    /// <summary>A ball that waits to be copied.</summary>
    static SceneObject Ball(string art, Shows shows, float size = 122)
    {
        var card = Boards.Signs(art, size, layout: new(_ => [new(640, 360)], HasShadows: false), count: 1, shows: shows)._cards[0];
        var thing = card.Object;
        var shadow = Art.Picture("ground-shadow", 16);
        var look = new BouncingBall { _body = card._body!, _bodies = card._bodies, _shadow = shadow };
        card.ToBeDragged();
        var play = new StateMachine("Ball");
        play.Float("xPos");
        play.Float("zIndex");
        var container = play.Thing("reviewContainer");
        Var<Vector3> lies = play.Declare<Vector3>("clickLayoutPosition"), end = play.Declare<Vector3>("outroPosition");
        play.States =
        [
            new("Waits"), new("Lies") { Call(look, l => l.LieAt(lies)) }, new("Bounces") { Call(look, l => l.Bounce()) },
            new("Stops") { Call(look, l => l.Stop()) }, new("Is seen") { Call(look, l => l.Review(container!, end)) },
        ];
        play.Always = [On("Lie", "Lies"), On("Start", "Bounces"), On("Stop", "Stops"), On("Outro Setup", "Is seen")];
        thing.Add(play);
        thing.Add(look);
        thing.Add(new SortingGroup());
        thing.AddBehind(shadow);
        shadow.IsActive = thing.IsActive = false;
        thing.Get<Dragable>()!.ShouldReturnToStartPosition = false;
        return thing;
    }

    static SceneObject Ring(float x, float size)
    {
        const float NameWidth = 200, NameHeight = 54, NameAt = 55;
        SceneObject back = Art.Picture("word-hoop#!front", HoopHeight), front = Art.Picture("word-hoop#front", HoopHeight),
            name = Texts.Fitting(size, NameWidth).Named("Name"),
            above = Art.Shaped("Above", new(NameWidth + 6, NameHeight + 6, 18, "#E3EDFF") { Edge = 5, EdgeColor = Colors.BlueColor },
                Color.Clear);
        name.Add(new SmartText());
        (front.Get<Sprite>()!.Order, above.Get<Sprite>()!.Order, name.Get<Label>()!.Order) = (2, 2, 2);
        var (heading, ring) = (name.Get<Label>()!, Stage.Group("Ring", back, front, above.Beside(0, NameAt), name.Beside(0, NameAt)));
        ring.Add(new BoxCollider(HoopWidth / Stage.PixelsPerUnit, HoopHeight / Stage.PixelsPerUnit));
        ring.Add(new DropZone { IsOn = false });
        ring.Add(new CorrectAnswer());
        ring.Add(new Clickable());
        ring.Add(new TilePlace
        {
            _above = above.Get<Sprite>()!,
            _spots = [.. new Vector2[] { new(-74, 34), new(74, 30), new(-70, 128), new(76, 124),
                new(2, 215) }.Select(spot => spot / Stage.PixelsPerUnit)],
        });
        ring.Add(new SortRing
        {
            _back = back.Get<Sprite>()!, _front = front.Get<Sprite>()!, _calm = ["word-hoop#!front", "word-hoop#front"],
            _gold = ["word-hoop-happy#!front", "word-hoop-happy#front"],
        });
        return ring.At(x, HoopsAt);
    }

    /// <summary>Makes the panel on which all balls of a ring are seen at the end.</summary>
    static SceneObject Panel(float x)
    {
        const float Width = 330, Height = 520;
        var name = Texts.Fitting(42, Width - 48);
        name.Add(new SmartText());
        return Paper.Card(Width, Height, 36, name.Beside(0, 46 - Height / 2), new SceneObject("ReviewObjects").Beside(0, 50)).At(x, 322);
    }
}
