using System.Text.Json.Nodes;
using Script = SpecialEffectsScript;

namespace NV.Baker.English;

static class SpecialEffectsScriptScene
{
    /// <summary>
    /// The student kicks the ball with the missing signal word, then finds causes, effects and signal words in two passages, and learns how
    /// texts say that one thing leads to another.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity SpecialEffectsScript()
    {
        var play = new StateMachine("Gameplay");
        Var<string[]> missing = List("MissingWords"), said = List("Said"), phrases = List("Phrases"), tiles = List("Tiles"),
            right = List("Right");
        Var<string> sentence = play.Text("Sentence"), whole = play.Text("WholeSentence"), word = play.Text("Word"),
            summary = play.Text("Summary"), before = play.Text("Before"), after = play.Text("After"), text = play.Text("PassageText");
        Var<AudioClip?> firstPart = play.Declare<AudioClip?>("FirstPart"), gap = play.Declare<AudioClip?>("Gap", "drop"),
            lastPart = play.Declare<AudioClip?>("LastPart");

        var picture = new Sketch();
        Animator effect = Confetti(picture.Puppet("effect")), desk = Desk(picture.Puppet("desk"));
        var balls = picture.Answers("answer", _ => [], BouncesBack);
        var board = picture.Reading((724, 342, 296, 100), null, Boards.Labels(), new(Size: 36, LineHeight: 50, IsOneLine: true));
        var kick = new WordKick { _balls = balls, _sentence = board.Text.Get<SmartText>()!, _found = Colors.LeafText };
        balls.Object.Add(kick);
        FoundPhrases causes = Tag("script-tag", 54), effects = Tag("script-tag-blue", 146), signals = Tag("script-tag-sun", 238);
        foreach (var tag in (FoundPhrases[])[effects, signals]) causes.Object.Add(tag.Object);
        var page = picture.Reading((461, 72, 640, 88), causes, Boards.Labels(), new(MarksPhrases: true), "page");
        WordPicture first = Prompts.Heard(), last = Prompts.Heard();
        var words = balls._cards.Select((_, i) => play.Declare<AudioClip?>($"Word {i + 1}")).ToArray();
        var script = new SpecialEffectsScript { _json = "questions", _gameplayFsm = play };

        var (asked, ask) = Passage.Ask(play, board, "Kick the ball with the missing word.",
            es: "Patea la pelota con la palabra que falta.", heard: [firstPart, gap, lastPart, .. words]);
        var choose = Exercises.Choice(play, balls, ["Signal words"],
            [
                new Hide(page.Object, page.Paper._beside), new Show(board.Object, board.Paper._beside), .. asked,
                Passage.ShowBeside(board, balls.Object), Call(board.Text, t => t.Show(sentence)),
                Call(balls, b => b.DealAmong("Signal words", word, missing)), Call(first, f => f.Show(before)),
                Call(last, l => l.Show(after)),
            ],
            [
                Call(first, f => f.Clip, firstPart), Call(last, l => l.Clip, lastPart),
                .. balls._cards.Select((card, word) => Call(card, c => c.Clip, words[word])), .. ask,
            ]);
        choose.Name = "Sentence";
        choose.AfterTell(Call(board.Text, t => t.Show(whole)), Call(kick, k => k.Kick(word)),
            Call(effect, e => e.Play("right")), Call(desk, d => d.Play("right")), new Gather(said, whole, summary),
            Call(page.Guide, g => g.Say(said)));
        var findCause = Find("Causes", causes, "Cause and effect", "Tap the cause.", "Toca la causa.",
            Voice.Hint("The cause tells why it happened.", es: "La causa dice por qué pasó."));
        findCause.BeforeShow(Call(effects, e => e.Begin(0)), Call(signals, s => s.Begin(0)));
        Exercise[] exercises =
        [
            choose, findCause,
            Find("Effects", effects, "Cause and effect", "Now tap the effect.", "Ahora toca el efecto.",
                Voice.Hint("The effect is what the cause leads to.", es: "El efecto es lo que resulta de la causa.")),
            Find("Signals", signals, "Signal words", "Which words join cause and effect? Tap them.",
                "¿Qué palabras unen la causa y el efecto? Tócalas.",
                Voice.Hint("They aren't the cause or the effect. They join the two.", es: "No son la causa ni el efecto: unen los dos.")),
        ];
        var questions = Questionnaire.Beside<SpecialEffectsScript.Passage>();
        play.States = States.OneOfSeveral(new()
        {
            Play = play, First = 0, Total = play.Int("Steps"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = step => Call(script, s => s.SetupStep(step)), CountQuestions = count => Call(script, s => s.StepsInAll, count),
        }, board.Guide, exercises, play.Int("Kind"), new State("Words") { Call(script, s => s.MissingWords, missing), Then("Next") });
        return Stage.Activity(picture.Place, script, play,
            questions.With(Parts(questions)),
            [.. board.Things, page.Paper._beside, first.Object, last.Object], "Signal words, Cause and effect");

        Exercise Find(string name, FoundPhrases tag, string skill, string say, string es, MachineAction[] helps)
        {
            var find = Passage.Find(play, page, skill, say, es, Call(page.Text, t => t.Offer(text, right, phrases)));
            (find.Name, find.Helps) = (name, helps);
            find.BeforeShow(new Hide(board.Object, board.Paper._beside), new Show(page.Object, page.Paper._beside),
                new MoveTo { Target = page.Guide.Object, Position = Stage.OnScreen(958, 400) }, // below the tags
                Call(tag, t => t.Shorten(phrases, tiles)), Call(page.Text, t => t.KeepIn(tag)));
            return find;
        }

        static FoundPhrases Tag(string thing, float y) => Passage.Finds("", thing, 100, [(961, y)], tag => [Motions.Wobbles(tag.Body, 5)]);

        Var<string[]> List(string name) => play.Declare<string[]>(name, []);
    }

    /// <summary>How many seconds the effect is on.</summary>
    const float EffectTime = 2;

    /// <summary>Makes the confetti, which falls out of the cloud for a while and goes with any sentence.</summary>
    static Animator Confetti(Puppet cloud)
    {
        const float fall = 0.5f, way = 60;
        var confetti = Enumerable.Range(0, 2).Select(_ => cloud.Part("confetti", state: "confetti")).ToArray();
        var bright = cloud.Part("", 210, 0);
        return cloud.Object.Does(("right",
        [
            .. confetti.SelectMany((bits, i) => Falls(bits, i * fall / 2)),
            new AngleKeys(bright, (0, 0), (0.2f, 2), (0.5f, -2), (0.9f, 1), (1.3f, 0)),
        ]));

        // two layers take turns
        static IEnumerable<ClipKeys> Falls(SceneObject bits, float after)
        {
            var times = Enumerable.Range(0, (int)(EffectTime / fall)).Select(i => after + i * fall).ToArray();
            yield return Motions.Moves(bits, [.. times.SelectMany(at => ((float, float, float)[])
                [(at, way / 6, -way / 2), (at + fall - 0.01f, -way / 6, way / 2)])]);
            yield return Motions.Fades(bits, [(0, 0), .. times.SelectMany(at => ((float, float)[])
                [(at, 0), (at + fall / 4, 1), (at + fall * 3 / 4, 1), (at + fall - 0.01f, 0)])]);
        }
    }

    static Animator Desk(Puppet desk)
    {
        desk.Part("");
        var on = desk.Part("", state: "on");
        return desk.Object.Does(("right", [Motions.Fades(on, (0, 0), (0.1f, 1), (EffectTime, 1), (EffectTime + 0.3f, 0))]));
    }

    /// <summary>Bounces back from the lower edge of the board.</summary>
    static IEnumerable<ClipKeys> BouncesBack(Moving ball)
    {
        const float edge = 246;
        float right = (640 - ball.Feet.X) * 0.5f, up = edge - (ball.Feet.Y - ball.Size.Y);
        return
        [
            Motions.Moves(ball.Body, (0, 0, 0), (0.3f, right, up), (0.65f, right * 0.3f, 0), (0.8f, right * 0.1f, -50), (0.95f, 0, 0)),
            new ScaleKeys(ball.Body, (0.22f, Vector3.One), (0.32f, new(1.1f, 0.82f, 1)), (0.42f, Vector3.One)),
            new AngleKeys(ball.Body, (0, 0), (0.3f, -14), (0.65f, 8), (0.95f, 0)),
        ];
    }

    /// <summary>What stands in the gaps and around them.</summary>
    static IEnumerable<string> Parts(Questionnaire questions) =>
        JsonNode.Parse(questions.Data)!["Datasets"]!.AsObject().SelectMany(dataset => dataset.Value!["SignalWords"]!.AsArray())
            .Select(JsonRecord.Read<SpecialEffectsScript.SignalWord>)
            .SelectMany(word => word.Blanks.Concat(Script.PartsOf(Script.ReplaceWithBlanks(word.Text, word.Blanks))));
}
