using NV.Activities.SayWhat;

namespace NV.Baker.English;

static class SayWhatScene
{
    const string Skill = "Polite phrases";

    /// <summary>Situations of the project's own table, each with who is in its film.</summary>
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
        Var<string[]> missing = play.Declare<string[]>("IN_MissingPhraseVideos", []), said = play.Declare<string[]>("IN_TargetPhraseVideos", []),
            skills = play.Declare<string[]>("IN_SkillNames", []), texts = play.Declare<string[]>("Phrases", []);
        var situations = play.Declare<string[][]>("Situations",
            [.. _datasets.Select(dataset => dataset.Select(phrase => phrase.Situation).ToArray())]);
        var ofSet = play.Declare<string[]>("SituationsOfSet", []);
        var set = play.Int("Set");
        Var<string> told = play.Text("Told"), film = play.Text("Film"), whole = play.Text("WholeFilm"), skill = play.Text("SkillName"), right = play.Text("Right");

        var (mascot, screen, board) = (Stage.LiveMascot(), Stage.Screen(), Stage.Phrases());
        var choice = Stage.Choice(play, board, [skill],
            show: [new Pick(texts, 0, right), Call(board, b => b.DealAll(skill, right, texts))],
            ask: Stage.Asks(play, "What do you say? Tap it.", es: "¿Qué dices? Tócalo.", board));
        choice.Next = "See it all";
        play.States = Stage.OneAfterTheOther(Rounds.OverList(play, dataset => Call(script, s => s.Setup(dataset)), missing), mascot,
            isTest: false, [new("Films") { new PopulateMediaSet(), Then("Next") }], (question, number) =>
        [
            new("Deal")
            {
                new Set(set, play.Int("Dataset")), new Add(set, -1), new Pick(situations, set, ofSet), new Pick(ofSet, question, told),
                Call(screen, s => s.Describe(told)),
                Call(board, b => b.Clear()), new Pick(missing, question, film), new Pick(said, question, whole),
                new Pick(skills, question, skill), Call(script, s => s.GetPhraseTexts(question), texts),
                new PrepVideo { VideoPlayer = screen.Film, VideoMediaName = film, ShowFirstFrame = true }, Then("Watch"),
            },
            new("Watch") { new Play_Video { VideoPlayer = screen.Film }, Then("Show") },
            .. Stage.Attempts(play, mascot, choice, number, isTest: false),
            new("See it all")
            {
                new PrepVideo { VideoPlayer = screen.Film, VideoMediaName = whole, ShowFirstFrame = true }, Then("Hear it"),
            },
            new("Hear it") { new Play_Video { VideoPlayer = screen.Film }, Then("Following") },
        ]);
        return Stage.Activity("cockpit", script, play, Questionnaire.OfWhole(new SayWhatPOCO { Datasets = [.. _datasets.Select(Dataset)] }),
            [mascot.Object, Stage.Says("What do you say?"), screen.Object.At(436, 390), board.Object.Parent!], Skill)
            .Showing([.. _datasets.SelectMany((dataset, i) => dataset.SelectMany((phrase, j) => Films(Name(i, j), phrase)))]);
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

    static Film[] Films(string name, (string Situation, string Place, string Speaker, string Listener, string Thing) phrase) =>
    [
        Stage.Film(name, phrase.Place, phrase.Speaker, phrase.Listener, phrase.Thing).Tells(phrase.Situation).LeavesOut(),
        Stage.Film(name + "-said", phrase.Place, phrase.Speaker, phrase.Listener, phrase.Thing).Speaks(Row(phrase.Situation)["right"]),
    ];

    static string Name(int dataset, int phrase) => $"say-{dataset + 1}-{phrase + 1}";
    static SayWhatPhraseItem Item(string phrase) => new() { PhraseName = phrase, PhraseAudioName = phrase };
    static TableRow Row(string situation) => Table.Of("en-talk").First(row => row["prompt"] == situation);
}
