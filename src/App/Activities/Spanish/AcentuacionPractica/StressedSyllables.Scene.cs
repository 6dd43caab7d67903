namespace NV.Baker.Spanish;

/// <summary>Words whose stressed syllable is heard.</summary>
static class StressedSyllables
{
    /// <summary>The words of a dataset, first those with the stress that it is about. Others come between them.</summary>
    static readonly string[] _stressed = ["CorrectWord1", "Incorrect1", "CorrectWord2", "Incorrect2", "CorrectWord3"];

    /// <summary>The syllables of a word are on logs, and the child chooses the strong one, which the bear can lift.</summary>
    public static IEnumerable<SceneObject> Play<T>(StressPractice<T> script, string question, string say, string es)
        where T : StressQuestion, new()
    {
        var mascot = Stage.LiveMascot();
        var logs = Stage.Signs("bear-log", 355, Stage.Becomes("bear-lifting"), Pulls, layout: Stage.InARow(603, 292), count: 4);
        var play = script._gameplayFSM;
        Var<string> skill = play.Text(nameof(StressQuestion.SkillName)), word = play.Text("Word");
        Var<int> index = play.Int("Index"), strong = play.Int("Strong");
        Var<string[]> syllables = play.Declare<string[]>("Syllables", []);
        var words = play.Declare<string[][]>("Words", []);
        var strongs = play.Declare<int[]>("StrongSyllables", []);
        var rounds = Rounds.OverAll(script);
        return Stage.Play(rounds, mascot, logs.Ask(rounds, mascot.Asks(question + " …", shows: Shows.Picture), say, es, skill, word,
            new Gather(words, [.. _stressed.Select(name => play.Declare<string[]>(name + "Syllables", []))]),
            new Gather(strongs, [.. _stressed.Select(name => play.Int(name.Replace("Incorrect", "IncorrectWord", StringComparison.Ordinal)
                + "StrongSyllable"))]),
            new Set(index, play.Int("Question")), new Add(index, -1), new Pick(words, index, syllables), new Pick(strongs, index, strong),
            new Add(strong, -1), new Join(syllables, word), Call(logs, l => l.DealInOrder(skill, syllables, strong))));
    }

    /// <summary>It does all it can, and the log stays where it is.</summary>
    static IEnumerable<ClipKeys> Pulls(Moving bear) =>
    [
        new ScaleKeys(bear.Stand, (0, Vector3.One), (0.15f, new Vector3(1.03f, 0.95f, 1)), (0.4f, new Vector3(0.98f, 1.04f, 1)),
            (0.65f, new Vector3(1.03f, 0.95f, 1)), (0.9f, Vector3.One)),
    ];

    /// <summary>
    /// Datasets for that, each of three words with one kind of stress and two with another. Syllables are written "ti-ger".
    /// </summary>
    /// <param name="sets">The kind, then the words, each with the number of its strong syllable.</param>
    public static Questionnaire Words<T>(string skill, IEnumerable<(string Kind, (string Word, int Strong)[] Words)> sets)
        where T : StressQuestion, new()
    {
        var all = sets.ToList();
        return Questionnaire.OfDatasets(all.Select(set => _stressed.Select(_ => new T
        {
            SkillName = skill, AccentType = set.Kind, CorrectWord1Syllables = Parts(set.Words[0]),
            CorrectWord2Syllables = Parts(set.Words[1]), CorrectWord3Syllables = Parts(set.Words[2]),
            Incorrect1Syllables = Parts(set.Words[3]), Incorrect2Syllables = Parts(set.Words[4]),
            CorrectWord1StrongSyllable = set.Words[0].Strong, CorrectWord2StrongSyllable = set.Words[1].Strong,
            CorrectWord3StrongSyllable = set.Words[2].Strong, IncorrectWord1StrongSyllable = set.Words[3].Strong,
            IncorrectWord2StrongSyllable = set.Words[4].Strong,
        }).ToArray())).With(all.SelectMany(set => set.Words).Select(word => word.Word.Replace("-", "", StringComparison.Ordinal))
            .Distinct());

        static List<string> Parts((string Word, int Strong) word) => [.. word.Word.Split('-')];
    }
}
