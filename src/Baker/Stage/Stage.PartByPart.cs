using System.Runtime.CompilerServices;

namespace NV.Baker;

// Words that come out of something part by part, whenever the child taps it.
public static partial class Stage
{
    /// <summary>The row to which the parts of a word fly.</summary>
    /// <param name="source">What they come from; it can be tapped.</param>
    public static PartsRow PartsOf(SceneObject source, int most, float width, bool isUsedUp, Paint? paint = null, float x = 800,
        float y = 506)
    {
        var step = width / most;
        var tiles = Enumerable.Range(0, most).Select(_ => Raised("Part", new(step - 14, 112, 24, paint ?? Sun), FittingText(62, step - 34)));
        var row = new PartsRow { _tiles = [.. tiles], _source = source, _step = step / PixelsPerUnit, _isUsedUp = isUsedUp };
        Group("Parts", row._tiles).At(x, y).Add(row);
        return row;
    }

    /// <summary>Something of the art to be tapped, which shrinks towards its feet, with room for letters on it.</summary>
    public static SceneObject Source(string thing, float height, float x, float feet, float letters = 64, float lower = 0,
        [CallerFilePath] string recipe = "")
    {
        var look = Art(thing, height, recipe);
        var size = look.Get<Sprite>()!.Size;
        var text = FittingText(letters, size.X * PixelsPerUnit * 0.72f).Beside(0, lower);
        text.Add(new SmartText());
        var face = Group("Face", look, text).Beside(0, -height / 2);
        return new SceneObject(thing)
        {
            face, new BoxCollider(size.X, size.Y) { Offset = new(0, size.Y / 2) }, new Clickable(),
            new CorrectAnswer { AdvanceActivity = true },
            new PressButton { Looks = [new(face) { HoveredRise = 3 / PixelsPerUnit, PressedRise = -3 / PixelsPerUnit }] },
        }.At(x, feet);
    }

    /// <summary>
    /// From "Parts" on: whenever the child taps the thing, the next part of the word comes. Then the states lead to another one.
    /// </summary>
    /// <param name="count">The variable with their number.</param>
    /// <param name="bring">Brings the part of that number, counted from 0.</param>
    internal static State[] PartByPart(StateMachine play, SceneObject thing, Var<int> count, MachineAction[] ask,
        Func<Var<int>, MachineAction[]> bring, string next)
    {
        var part = play.Int("PartNumber");
        return
        [
            new("Parts") { new Set(part, 0), ask, Then("Tap") },
            new("Tap") { new WaitForAnyInput { ParentObject = thing }, Then("Bring") },
            new("Bring") { bring(part), new Add(part, 1), Then("Count") },
            new("Count") { new If(part, "<", count, "More", "All"), On("More", "Tap"), On("All", next) },
        ];
    }

    /// <summary>An introduction to words in parts: the child knocks them off a rock with the word, and whoever is behind it gets free.</summary>
    /// <param name="part">What a part is called in the script's variables: "Sounds".</param>
    /// <param name="friend">Who is behind the rock.</param>
    public static IEnumerable<SceneObject> BreakTheRock<T>(SplitIntroduction<T> script, string rock, string friend, string part, int most,
        string question, string say, string es, [CallerFilePath] string recipe = "") where T : new()
    {
        const float RockX = 318, RockHeight = 260, Feet = 600;
        var play = script._gameplayFSM;
        var count = play.Int("num" + part);
        Var<string> word = play.Text("targetWord"), rest = play.Text("Rest"), next = play.Text("Next");
        Var<string[]> parts = play.Declare<string[]>(part.ToLowerInvariant(), []);
        play.Int("questionNumber");
        var thing = Source(rock, RockHeight, RockX, Feet, lower: 24, recipe: recipe);
        var written = thing.GetBelow<SmartText>(withInactive: true)!;
        var row = PartsOf(thing, most, 620, isUsedUp: true);
        var mascot = LiveMascot().With(friend, 190, RockX, Feet - 16, recipe: recipe);
        var asks = mascot.Asks(question).WithPicture();
        var clip = play.Declare<AudioClip?>("WordClip");
        play.States = OneAfterTheOther(script, mascot, isTest: false, introduction: [], (_, _) =>
        [
            new("Deal")
            {
                Call(mascot, m => m.Feel(MascotMood.Neutral)), Call(row, r => r.Clear(count)), Call(written, t => t.SetText(word, true)),
                Call(asks, a => a.Show(word)), Then("Parts"),
            },
            .. PartByPart(play, thing, count, [Call(asks, a => a.Clip, clip), .. Asks(play, say, es, clip)], number =>
            [
                new Pick(parts, number, next), Call(script, s => s.ResetRockText(number), rest), Call(written, t => t.SetText(rest, true)),
                Call(row, r => r.Bring(next, Ink, false)),
            ], "Free"),
            new("Free")
            {
                new SetProgress { Value = ProgressState.Correct }, Call(mascot, m => m.Feel(MascotMood.Happy)),
                Call(row, r => r.Join(word)), new Delay(1.2f), Then("Following"),
            },
        ]);
        return [mascot.Object, asks.Object, thing, row.Object];
    }

    /// <summary>Words that are read syllable by syllable: each tap brings the next one, and then the child finds the word's picture.</summary>
    /// <param name="thing">What the syllables come from.</param>
    /// <param name="board">Pictures to choose from.</param>
    /// <param name="question">What the child does while the syllables come. From the second word on, nothing else is said.</param>
    /// <param name="say">What comes before that at first.</param>
    /// <param name="before">What comes before each word.</param>
    public static IEnumerable<SceneObject> Decode<T>(SyllableDecoder<T> script, Mascot mascot, SceneObject thing, PartsRow row, string question,
        string say, string es, params MachineAction[] before) where T : new()
    {
        const string Which = "Which word is it?";
        var play = script._gameplayFSM;
        Var<int> count = play.Int("NumSyllables"), number = play.Int("Question");
        Var<string> fragment = play.Text("CurrentFragment"), word = play.Text("Word"), skill = play.Text("Skill");
        Var<string[]> words = play.Declare<string[]>("AnswerText", []), skills = play.Declare<string[]>("skillNames", []),
            choices = play.Declare<string[]>("Choices", []);
        var color = play.Declare<Color>("CurrentColor");
        var isSilent = play.Bool("CurrentSilent");
        var speech = Speech(question);
        var pictures = Choices();
        pictures.Object.At(MiddleX, 290).Scaled(0.72f);
        var choice = Choice(play, pictures, [skill],
            show:
            [
                Call(speech, b => b.Show(Which)), new Show(pictures.Object), Call(script, s => s.TextsAround("TargetWord", 3), choices),
                Call(pictures, p => p.DealAll(skill, word, choices)),
            ],
            ask: Asks(play, Which, "¿Qué palabra es?"));
        choice.Tell = [.. choice.Tell, Call(row, r => r.Join())]; // the picture says the word
        play.States = OneAfterTheOther(Rounds.OverAll(script) with
        {
            Next = index => Call(script, s => s.StartQuestion(index)),
        }, mascot, isTest: false, introduction: [], (_, answer) =>
        [
            new("Deal")
            {
                new Hide(pictures.Object), Call(row, r => r.Clear(count)), Call(mascot, m => m.Feel(MascotMood.Neutral)), before,
                Then("Begin"),
            },
            new("Begin")
            {
                Call(speech, b => b.Show(question)),
                new Pick(words, number, word), new Pick(skills, number, skill), Then("Parts"),
            },
            .. PartByPart(play, thing, count, Asks(play, say, es, play.Declare<AudioClip?>("Invitation", Say(question))), part =>
                [Call(script, s => s.AssignSyllable(part)), Call(row, r => r.Bring(fragment, color, isSilent))], "Show"),
            .. Attempts(play, mascot, choice, answer, isTest: false),
        ]);
        return [mascot.Object, speech.Object, pictures.Object, thing, row.Object];
    }
}
