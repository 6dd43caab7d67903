using NV.Activities.SayWhat;

namespace NV.Baker.English;

static class SayWhatScene
{
    const string Skill = "Polite phrases", Question = "What do you say?";

    /// <summary>The situations from the project's own table, each with who is in its film.</summary>
    static readonly (string Situation, string Place, string Speaker, string Listener, string Thing)[][] _datasets =
    [
        [
            ("You want to play with a ball that another child has.", "playground", "child-2", "child-1", "ball"),
            ("You come into your classroom in the morning.", "classroom", "child-5", "teacher", ""),
            ("You bump into a friend by mistake.", "meadow", "child-1", "child-6", ""),
            ("A friend is leaving after a visit.", "garden", "child-4", "child-3", ""),
        ],
        [
            ("A new child joins your class.", "classroom", "child-1", "child-4", ""),
            ("Your friend fell and hurt her knee.", "playground", "child-3", "child-2", ""),
            ("You did not hear what your teacher said.", "library", "child-6", "teacher", ""),
            ("Your team lost, and the other team is happy.", "meadow", "child-2", "child-5", "trophy"),
        ],
    ];

    /// <summary>
    /// The child sees in a film that somebody says something, but not what: it picks that from three phrases, and then hears it said.
    /// </summary>
    [Recipe("K-2", Trains.Sentences)]
    static Activity SayWhat()
    {
        var play = new StateMachine("Gameplay");
        var script = new SayWhat { _json = "questions", _sayWhatFsm = play };
        Var<string[]> missing = play.Declare<string[]>("IN_MissingPhraseVideos", []),
            said = play.Declare<string[]>("IN_TargetPhraseVideos", []),
            skills = play.Declare<string[]>("IN_SkillNames", []), texts = play.Declare<string[]>("Phrases", []),
            clips = play.Declare<string[]>("PhraseClips", []);
        var situations = new WordTexts
        {
            _words = [.. _datasets.SelectMany((dataset, i) => dataset.Select((_, j) => Name(i, j)))],
            _texts = [.. _datasets.SelectMany(dataset => dataset.Select(phrase => phrase.Situation))],
        };
        Var<string> told = play.Text("Told"), film = play.Text("Film"), whole = play.Text("WholeFilm"), skill = play.Text("SkillName"),
            right = play.Text("Right");

        var picture = new Sketch();
        var (mascot, screen, board) = (picture.Mascot, Screen(picture["screen"]),
            picture.Answers("answer", Motions.Becomes("phrase-key-on")));
        foreach (var key in board._cards)
            key._word.BoxSize = new Vector2(190, 84) / Stage.PixelsPerUnit; // all of the paper beside the speaker
        var call = new VideoCall { _screen = screen, _phrases = board };
        screen.Object.Add(call);
        screen.Object.Add(situations);
        var speakers = Boards.Speakers(board, -93, -9, isPale: true);
        foreach (var speaker in speakers.Children) speaker.Get<PressButton>()!.Calls = [Call(call, c => c.HangUp())];
        var choice = Exercises.Choice(play, board, [skill],
            show: [new Pick(texts, 0, right), Call(board, b => b.DealAll(skill, right, texts))],
            ask: // the film does so
            [
                Call(script, s => s.GetPhraseAudioNames(play.Int("Question")), clips), Call(board, b => b.TakeVoices(texts, clips)),
                new SayInstruction { English = Voice.Say("What do you say? Tap it."), Spanish = Voice.Di("¿Qué dices? Tócalo."),
                    OnlyWords = true },
                Call(call, c => c.Listen()),
            ]);
        board.Spoken();
        var asks = mascot.Asks(Question, BubbleAt.Above, most: 150, above: 106);
        asks._bubble._mostHeight = 160 / Stage.PixelsPerUnit; // the farewell is rather over the film than in many short lines
        choice.Recalls(play, told);
        choice.BeforeJudge(Call(call, c => c.HangUp()));
        choice.Tell = [Call(board, b => b.Mark()), Opens(whole)];
        choice.Next = "Hear it";
        play.States = States.OneAfterTheOther(Rounds.OverList(play, dataset => Call(script, s => s.Setup(dataset)), missing) with
        {
            Number = turn => Call(script, s => s.NumberOf(turn), turn),
        }, mascot, isTest: false, [new("Films") { new PopulateMediaSet(), Then("Next") }], (question, number) =>
        [
            new("Deal")
            {
                new Pick(missing, question, film), Call(situations, s => s.Find(film), told), Call(screen, s => s.Describe(told)),
                Call(board, b => b.Clear()), new Pick(said, question, whole),
                new Pick(skills, question, skill), Call(script, s => s.GetPhraseTexts(question), texts),
                Opens(film), Call(call, c => c.Ring()), Then("Show"),
            },
            .. States.Attempts(play, mascot, choice, number, isTest: false),
            new("Hear it") { new Play_Video { VideoPlayer = screen.Film }, Then("Following") },
        ]);
        return Stage.Activity(picture.Place, script, play,
            Questionnaire.OfWhole(new SayWhatPOCO { Datasets = [.. _datasets.Select(Dataset)] })
                .With(_datasets.SelectMany(dataset => dataset.Select(phrase => phrase.Situation))),
            [.. choice.Things, screen.Object, asks.Object, board.Object, speakers,
                mascot.Object])
            .Showing([.. _datasets.SelectMany((dataset, i) => dataset.SelectMany((phrase, j) => FilmsOf(Name(i, j), phrase)))]);

        PrepVideo Opens(Var<string> name) => new() { VideoPlayer = screen.Film, VideoMediaName = name, ShowFirstFrame = true };
    }

    /// <summary>The film is a call, with its buttons in the corners.</summary>
    static FilmScreen Screen(SceneObject frame)
    {
        const float Width = 620, Height = 350, X = 704, Y = 233;
        var (screen, film, rewind, hold) = Films.FilmWithButtons(Width, Height);
        Stage.Group("Call", frame, film.CutOut(Width, Height, 30).At(X, Y), rewind.At(X - 268, Y + 133), hold.At(X + 268, Y + 133))
            .Add(screen);
        return screen;
    }

    static SayWhatDataset Dataset((string Situation, string, string, string, string)[] phrases, int index) => new()
    {
        DatasetNum = index + 1,
        Phrases = [.. phrases.Select((phrase, i) =>
        {
            var row = Row(phrase.Situation);
            return new SayWhatPhrase
            {
                PhraseNum = i + 1, PhraseStillShot = Name(index, i), MissingPhraseVideoName = Name(index, i),
                TargetPhraseVideoName = Name(index, i) + "-said", SkillName = Skill, CorrectPhrase = [Item(row["right"])],
                DistracterPhrases = [Item(row["wrong_1"]), Item(row["wrong_2"])],
            };
        })],
    };

    static Film[] FilmsOf(string name, (string Situation, string Place, string Speaker, string Listener, string Thing) phrase) =>
    [
        Films.Film(name, phrase.Place, phrase.Speaker, phrase.Listener, phrase.Thing).Tells(phrase.Situation).LeavesOut().Tells(Question),
        Films.Film(name + "-said", phrase.Place, phrase.Speaker, phrase.Listener, phrase.Thing).Speaks(Row(phrase.Situation)["right"]),
    ];

    static string Name(int dataset, int phrase) => $"say-{dataset + 1}-{phrase + 1}";
    static SayWhatPhraseItem Item(string phrase) => new() { PhraseName = phrase, PhraseAudioName = phrase };
    static TableRow Row(string situation) => Table.Of("en-talk").First(row => row["prompt"] == situation);
}
