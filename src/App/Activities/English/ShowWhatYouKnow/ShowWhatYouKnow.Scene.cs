using Script = ShowWhatYouKnow;

namespace NV.Baker.English;

static class ShowWhatYouKnowScene
{

    /// <summary>The words of each dataset, which a film can show.</summary>
    static readonly string[][] _datasets =
    [
        ["pond", "blanket", "garden", "pocket", "seed", "puddle", "roof", "sneeze"],
        ["storm", "tunnel", "lantern", "meadow", "village", "recipe", "slippery", "breeze"],
    ];

    /// <summary>The child sees a film, chooses the word that its sentence lacks, and hears in the end how many words it knows.</summary>
    [Recipe("1-2", Trains.Vocabulary)]
    static Activity ShowWhatYouKnow()
    {
        var (play, picture) = (new StateMachine("Gameplay"), new Sketch());
        var answers = picture.Answers("answer", Motions.Becomes("popcorn-box-pop"));
        foreach (var card in answers._cards) card._word.BoxSize = card._word.BoxSize with { Y = 50 / Stage.PixelsPerUnit };
        var (mascot, (screen, line)) = (picture.Mascot, Screen());
        SceneObject[] options = answers.Writable(), speakers = [.. options.Select(option => Speaker(option, screen.Film))];
        var (numbers, result) = Result();
        var script = new Script
        {
            _json = "questions", _gameplayFSM = play, _answerOptions = options, _answerSpeakers = speakers, _outroText = numbers,
            _answerTexts = [.. options.Select(option => option.GetBelow<SmartText>(withInactive: true)!)],
            _questionAudio = [.. Enumerable.Range(1, _datasets[0].Length).SelectMany(NamesOf).Select(name => (AudioClip?)name)],
            _numberAudios = [.. Numbers().Select(number => Voice.Say(number))],
            _outofAudios = [.. Numbers().Skip(1).Select(number => Voice.Say("out of " + number))],
            _rewardAudios = [Voice.Say("Great job!"), Voice.Say("Wonderful!"), Voice.Say("You are a word star!")],
        };

        Var<string> film = play.Text("Film"), name = play.Text("FilmName"), sentence = play.Text("Sentence"), word = play.Text("Word"),
            skill = play.Text("scoreSkill");
        var all = play.Declare<string[][]>("Sentences",
            [.. _datasets.Select(words => words.Select(word => VocabularyWord.InEnglish(word).Gapped).ToArray())]);
        Var<string[]> sentences = play.Declare<string[]>("SentencesOfSet", []);
        Var<AudioClip?[]> score = play.Declare<AudioClip?[]>("Score", []);

        var choice = Exercises.Choice(play, answers, [skill], show: [Call(answers, a => a.DealMarked()), new Show([.. speakers])],
            ask:
            [
                .. Voice.SayOnce(play, "Which word fits? The speakers say the words.",
                    es: "¿Qué palabra va ahí? Los altavoces dicen las palabras."),
                Call(screen, s => s.PlayWhenQuiet()),
            ]);
        choice.BeforeJudge(Call(screen, s => s.Hold()));
        choice.AfterJudge(Call(script, s => s.SetMasteryData(play.Bool("IsRight"))));
        choice.BeforeTell(Call(script, s => s.GetCorrect()));
        choice.Next = "See it all";
        var rounds = new Rounds
        {
            Play = play, Total = play.Int("NumQuestions"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.StartQuestion(question)),
            Number = turn => Call(script, s => s.NumberOf(turn), turn),
            Review =
            [
                new("Result")
                {
                    new Hide([answers.Object, screen.Object, line.Object, .. speakers]), new Show(result),
                    Call(script, s => s.SetupOuttro(), score!), Then("Tell the result"),
                },
                new("Tell the result") { new PlayLanguageAudio { L2AudioClips = score }, Then("End") },
            ],
        };
        play.States = States.OneAfterTheOther(rounds, mascot, isTest: false,
            [
                new("Films")
                {
                    new PopulateMediaSet(), new Pick(all, play.Int("Dataset"), sentences) { First = 1 }, Then("Next"),
                },
            ], (_, number) =>
        [
            new("Deal")
            {
                new Hide([.. speakers]), Call(answers, a => a.Clear()),
                new Pick(sentences, play.Int(States.OwnNumber), sentence) { First = 1 }, Call(line, l => l.Show(sentence)),
                Call(screen, s => s.Describe(sentence)), Call(script, s => s.GetQuestionVideoName(), film), Opens(), Then("Show"),
            },
            .. States.Attempts(play, mascot, choice, number, isTest: false),
            new("See it all")
            {
                Call(answers, a => a.Right, word), Call(line, l => l.Fill(word, "#FFE9AE")),
                Call(script, s => s.GetQuestionCorrectVideoName(), film), Opens(), Then("Hear it"),
            },
            .. States.Told("Hear it", next: "Heard", new Play_Video { VideoPlayer = screen.Film }),
            new("Heard") { new Pause_Video { VideoPlayer = screen.Film }, Then("Following") },
        ]);

        var activity = Stage.Activity(picture.Place, script, play, Questions(),
                [screen.Object, line.Object, answers.Object, .. speakers, mascot.Object, result])
            .Showing([.. _datasets.SelectMany((words, i) => words.SelectMany((word, j) => FilmsOf(word, j + 1, i + 1)))]);
        activity.Add(_datasets.Select((words, i) => VoicesOf(words, $"{i + 1}")));
        return activity.WithWordsAsSkills();

        MachineAction[] Opens() =>
        [
            new Format(name, "{0}-{1}", film, play.Int("Dataset")),
            new PrepVideo { VideoPlayer = screen.Film, VideoMediaName = name, ShowFirstFrame = true },
        ];
    }

    static string[] Numbers() => ["zero", "one", "two", "three", "four", "five", "six", "seven", "eight"];

    static string[] NamesOf(int question) => [$"target_q{question}", $"distractor1_q{question}", $"distractor2_q{question}"];

    static ContentBundle VoicesOf(string[] words, string dataset)
    {
        var voices = new ContentBundle(dataset);
        foreach (var (i, word) in words.Select(VocabularyWord.InEnglish).Index())
            foreach (var (clip, text) in NamesOf(i + 1).Zip([word.Text, .. word.Wrong]))
                voices.AddVoice(clip, text, SpokenLanguage.English);
        return voices;
    }

    /// <summary>Says an answer without choosing it.</summary>
    static SceneObject Speaker(SceneObject option, SceneObject film)
    {
        var (speaker, machine) = (Controls.RoundButton("speaker", size: 44).Reads("Hear it"), new StateMachine("Speaker"));
        speaker.GetOrAdd<Clickable>();
        speaker.Add(machine);
        var clip = machine.Declare<AudioClip?>("ClickAudio");
        machine.States =
        [
            new("Wait") { new WaitForAnyInput { ParentObject = speaker, IsOptional = true }, Then("Say") },
            new("Say") { new Pause_Video { VideoPlayer = film }, new PlayAudioClip { AudioClip = clip }, Then("Wait") },
        ];
        speaker.LocalPosition = option.LocalPosition + new Vector3(0, -88 / Stage.PixelsPerUnit, -0.2f);
        speaker.IsActive = false; // until there is an answer to be said
        return speaker;
    }

    /// <summary>The film on the screen of the cinema, and its sentence below.</summary>
    static (FilmScreen Screen, GappedSentence Line) Screen()
    {
        const float Width = 712, Height = 288;
        var (screen, film, rewind, hold) = Films.FilmWithButtons(Width, Width * 9 / 16);
        Stage.Group("Screen", film.CutOut(Width, Height, 1).At(640, 178), rewind.At(216, 388), hold.At(216, 300)).Add(screen);
        var (words, gap) = (Texts.Fitting(28, Width - 24, 84), Dragging.GapOnLine(110, 40, 0));
        var line = new GappedSentence { _word = words.Get<Label>()!, _gap = gap, _room = "nnnnnnn" };
        Stage.Group("Sentence", words, gap).Reads().At(640, 366).Add(line);
        return (screen, line);
    }

    static (SmartText[] Numbers, SceneObject Shown) Result()
    {
        SmartText known = Texts.Passage("", 120), all = Texts.Passage("", 120);
        var shown = Stage.Group("Result", Texts.Title("Words you know", 44).Beside(0, -110), known.Object.Beside(-120, 20),
            Texts.Of("of", 60).Beside(0, 30), all.Object.Beside(120, 20)).At(640, 235);
        foreach (var number in (SmartText[])[known, all]) number.Alignment = TextAlignment.Center;
        shown.IsActive = false;
        return ([known, all], shown);
    }

    /// <summary>What the word means comes nearer, while a voice says its sentence: first without the word, then with it.</summary>
    static Film[] FilmsOf(string text, int question, int dataset)
    {
        var word = VocabularyWord.InEnglish(text);
        return [Film($"Cloze{question}-{dataset}", word.Gapped), Film($"ClozeAnswer{question}-{dataset}",
            word.Gapped.Replace("…", word.Text))];

        Film Film(string name, string sentence)
        {
            var shown = Films.Photo("words/en-" + text, 430);
            shown.Add(new Animator { States = [new("waits", new AnimationClip("Nearer") { new ScaleKeys(shown, (0, 0.92f),
                (7, 1.06f)) { Ease = Ease.Linear } })] });
            return new Film(name) { Films.Wall, shown }.Tells(sentence);
        }
    }

    static Questionnaire Questions() => Questionnaire.OfDatasets(_datasets.Select(words => words.Select(VocabularyWord.InEnglish)
        .Select(word =>
        new Script.ShowWhatYouKnowQuestionData { SkillName = word.Text, TargetWord = word.Text, Distractor1 = word.Wrong[0],
            Distractor2 = word.Wrong[1] }).ToArray()))
        .With(_datasets.SelectMany(words => words).Select(word => VocabularyWord.InEnglish(word).Gapped));
}
