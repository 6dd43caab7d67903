using System.Text.Json.Nodes;

namespace NV.Baker.English;

static class SpecialEffectsScriptScene
{
    const int Sentences = 3;

    /// <summary>
    /// The student kicks the ball with the missing signal word, then finds causes, effects and signal words in two passages, and learns how
    /// texts say that one thing leads to another.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity SpecialEffectsScript()
    {
        const float ballsHeight = 190;
        var play = new StateMachine("Gameplay");
        Var<string[]> plain = List("signalWords/sentences"), blanked = List("signalWords/blankedSentences"),
            summaries = List("signalWords/soccerballTexts"),
            missing = List("MissingWords"), said = List("Said");
        Var<string> sentence = play.Text("Sentence"), whole = play.Text("WholeSentence"), word = play.Text("Word"),
            summary = play.Text("Summary"), before = play.Text("Before"), after = play.Text("After");
        Var<AudioClip?> firstPart = play.Declare<AudioClip?>("FirstPart"), gap = play.Declare<AudioClip?>("Gap", "drop"),
            lastPart = play.Declare<AudioClip?>("LastPart");

        var picture = new Sketch();
        Layer effect = picture.Thing("effect", right: Stage.Becomes("effect-cloud-rain")).JoinsIn(),
            desk = picture.Thing("desk", right: Stage.Becomes("effects-desk-on")).JoinsIn();
        var balls = picture.Answers("answer", Stage.RollOff);
        var board = picture.Reading((724, 342, 296, 100), null, Stage.Labels(), new(Size: 36, LineHeight: 50));
        var finds = Stage.Finds(Tags(112, 190), Tags(92, 110, 208));
        var page = picture.Reading((461, 72, 640, 88), finds, Stage.Labels(), new(MarksPhrases: true), "page");
        WordPicture first = Stage.Heard(), last = Stage.Heard();
        var words = balls._cards.Select((_, i) => play.Declare<AudioClip?>($"Word {i + 1}")).ToArray();
        var script = new SpecialEffectsScript { _json = "questions", _gameplayFsm = play };

        var exercises = new List<Exercise>();
        for (var i = 0; i < Sentences; i++)
        {
            List($"signalWords/sentence{i + 1}Blanks");
            var (asked, ask) = Stage.Ask(play, board, "Kick the ball with the missing word.",
                es: "Patea la pelota con la palabra que falta.", heard: [firstPart, gap, lastPart, .. words]);
            var kick = Stage.Choice(play, balls, ["Signal words"],
                [
                    new Hide(page.Object, page.Paper._below), new Show(board.Object, board.Paper._below), effect.Show!, desk.Show!,
                    new Pick(blanked, i, sentence), Call(script, s => s.WithEqualGaps(sentence), sentence), new Pick(plain, i, whole),
                    new Pick(missing, i, word), new Pick(summaries, i, summary), .. asked,
                    .. Stage.Below(board, balls.Object, ballsHeight), Call(board.Text, t => t.Show(sentence)),
                    Call(balls, b => b.DealAll("Signal words", word, missing)),
                    Call(script, s => s.PartBefore(sentence), before), Call(script, s => s.PartAfter(sentence), after),
                    Call(first, f => f.Show(before)), Call(last, l => l.Show(after)),
                ],
                [
                    Call(first, f => f.Clip, firstPart), Call(last, l => l.Clip, lastPart),
                    .. balls._cards.Select((card, word) => Call(card, c => c.Clip, words[word])), .. ask,
                ]);
            kick.Name = $"Sentence {i + 1}";
            kick.Tell = [.. kick.Tell, effect.Tell!, desk.Tell!, Call(board.Text, t => t.Show(whole)), new Gather(said, whole, summary),
                Call(page.Guide, g => g.Say(said))];
            exercises.Add(kick);
        }
        foreach (var passage in (string[])["passage1", "passage2"])
        {
            var text = play.Text(passage + "/text");
            Var<string[]> phrases = List(passage + "/selectablePhrases"), tiles = List(passage + "/tileSummaries"),
                causes = List(passage + "/causes"),
                effects = List(passage + "/effects"), signals = List(passage + "/signalWords");
            exercises.Add(Find("causes", "Cause and effect", "Tap the cause.", "Toca la causa.",
                Call(page.Text, t => t.Offer(text, causes, phrases))));
            exercises.Add(Find("effects", "Cause and effect", "Now tap the effect.", "Ahora toca el efecto.",
                Call(page.Text, t => t.Offer(text, effects, phrases))));
            exercises.Add(Find("signals", "Signal words", "Which words tell why? Tap them.", "¿Qué palabras dicen por qué? Tócalas.",
                Call(page.Text, t => t.OfferAll(text, signals))));

            Exercise Find(string name, string skill, string say, string es, MachineAction offer)
            {
                var find = Stage.Find(play, page, skill, say, es, offer);
                find.Name = $"{passage}, {name}";
                find.Show = [new Hide(board.Object, board.Paper._below), new Show(page.Object, page.Paper._below), Call(finds, f => f.Shorten(phrases, tiles)), .. find.Show];
                return find;
            }
        }
        var count = exercises.Count;
        var questions = Questionnaire.Beside<SpecialEffectsScript.Passage>();
        return Stage.Activity(picture.Place, script, play, questions.With(["so", "because", "due to", "since", "thanks to",
            .. Parts(questions)]), Stage.Search(new()
        {
            Play = play, Total = play.Int("Rounds", 1), SetUp = dataset => Call(script, s => s.Setup(dataset)), AnswersPerQuestion = count,
            CountAnswers = answers => new Set(answers, count),
        }, board, [.. exercises], new State("Words") { Call(script, s => s.MissingWords, missing), Then("Next") })
            .Concat([page.Paper._below, first.Object, last.Object]), "Signal words, Cause and effect");

        static IEnumerable<SceneObject> Tags(float height, params float[] places) =>
            places.Select(y => Stage.Find(Stage.Group("Empty"), "script-tag", height, 961, y));

        Var<string[]> List(string name) => play.Declare<string[]>(name, []);
    }

    /// <summary>What stands around the gaps.</summary>
    static IEnumerable<string> Parts(Questionnaire questions) =>
        JsonNode.Parse(questions.Data)!["Datasets"]!.AsObject().SelectMany(dataset => dataset.Value!["SignalWords"]!.AsArray())
            .Select(JsonRecord.Read<SpecialEffectsScript.SignalWord>)
            .SelectMany(word => global::SpecialEffectsScript.PartsOf(global::SpecialEffectsScript.ReplaceWithBlanks(word.Text, word.Blanks)));
}
