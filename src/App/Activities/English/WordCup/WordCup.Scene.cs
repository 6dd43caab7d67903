namespace NV.Baker.English;

static class WordCupScene
{
    const string Skill = "Vocabulary";
    const int Each = 9, Datasets = 5;

    /// <summary>
    /// The child shoots at the hole with the word that a sentence lacks, and learns what words mean by what stands around them.
    /// </summary>
    [Recipe("2-3", Trains.Vocabulary)]
    static Activity WordCup()
    {
        StateMachine play = new("Gameplay"), intro = new("Intro");
        intro.Int("dataset");
        Var<string> sentence = play.Text("Sentence"), skill = play.Text("skillName"), scored = play.Text("Scored");
        Var<int> question = play.Int("Question"), attempt = play.Int("Attempt"), next = play.Int("NextAttempt");
        var picture = new Sketch();
        var gap = Dragging.GapOnLine(226, 46, 0);
        gap.Get<DropZone>()!.Destroy(); // the ball goes to the words
        var text = Texts.Passage("", 33).Within(756, 100);
        text.TextComponent.LineSpacing = 54 / 33f / FontFace.Reading.LineHeight; // a word in the gap covers nothing
        var asks = new WordCupSentence { _gap = gap, _word = new Label("") { IsOn = false } };
        var board = Stage.Group("Sentence", text.Object, gap, new SceneObject("Said") { asks._word }).At(700, 92);
        board.ReadsFirst().Add(asks);
        var holes = Boards.Labels(184, 52, (400, 363), (640, 399), (880, 363))
            .Bring(picture.Thing("ball"), to: () => Dragging.Target(114, 114).Beside(0, -89), seconds: 0.6f);
        holes._isMixed = true;
        foreach (var (i, hole) in holes.Writable().Index()) hole.Get<NV.Input.CorrectAnswer>()!.IsOn = i == 0;
        SmartText[] words = [.. holes._cards.Select(card => card._word.Get<SmartText>()!)];
        var script = new WordCup
        {
            Json = "questions", _fsm = play, _introFsm = intro, SentenceText = text, TargetWordText = words[0], Distractor1Text = words[1],
            Distractor2Text = words[2], BlankOffset = new(0, 0.12f, 0),
        };
        asks._script = script;

        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("totalQuestions"), SetUp = dataset => Call(script, s => s.Begin(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question, 1)),
            Number = number => Call(script, s => s.NumberOf(number), number),
        };
        var mascot = Cast.Person("reporter").At(236, 92);
        Layer[] things = [.. picture.Layers, board];
        var (model, shots) = (Ask(), Ask());
        model.Name = "Model";
        model.Next = "Next";
        shots.Helps = // so that the voice has the other sentence, too
        [
            new Set(next, attempt), new Add(next, 1), Call(script, s => s.SetupQuestion(question, next)),
            Call(script, s => s.SpokenSentence, sentence), Call(asks, a => a.Show(sentence)),
        ];
        var hasModel = play.Bool("HasModel");
        var shown = States.ShowsHow(model);
        play.States = States.Questions(rounds, mascot, [shots], isTest: false,
            [new("Look for a model") { Call(script, s => s.HasModel, hasModel), new If(hasModel, "Show how", "Begin"),
                On("Show how", shown[0].Name), On("Begin", "Next") }, .. shown]);
        return Stage.Activity(picture.Place, script, play, Questions(), [.. shots.Things, mascot.Object, new("Intro") { intro }], Skill);

        Exercise Ask()
        {
            var asked = holes.Ask(rounds, asks, "Shoot the missing word!", es: "¡Tira a la palabra que falta!", skill, sentence,
                Call(script, s => s.SpokenSentence, sentence), Call(holes, h => h.DealMarked())).In(things);
            asked.Skills = [skill, Skill];
            asked.AfterTell(Call(holes, h => h.Right, scored), Call(asks, a => a.Fill(scored)));
            return asked;
        }
    }

    /// <summary>The questions. After a mistake comes the other sentence that the table has for a word.</summary>
    static Questionnaire Questions()
    {
        var datasets = VocabularyWord.English.Where(word => word.Grade is "2" or "3").Chunk(Each).Take(Datasets).ToList();
        return Questionnaire.OfList(datasets.Select((set, i) => new WordCupDatasetData
        {
            Dataset = i + 1, ModelQuestion = Question(set[0]), Questions = [.. set.Skip(1).Select(Question)],
        })).With(datasets.SelectMany(set => set).SelectMany(word => new[] { word.Gapped, Other(word) }));

        static WordCupQuestion Question(VocabularyWord word) => new()
        {
            Target = word.Text, Distractor1 = word.Wrong[0], Distractor2 = word.Wrong[1],
            SentenceWithBlank = word.Gapped.Replace("…", "____"),
            RedoSentenceWithBlank = Other(word).Replace("…", "____"),
        };
    }

    /// <summary>
    /// The sentence that shows the word, without it; where it stands there in another form, the first sentence comes again.
    /// </summary>
    static string Other(VocabularyWord word)
    {
        var start = word.Sentence.IndexOfWordOccurrence(word.Text);
        return start < 0 ? word.Gapped : word.Sentence.Remove(start, word.Text.Length).Insert(start, "…");
    }
}
