using NV.Activities.AcentuacionPractica;

namespace NV.Baker.Spanish;

/// <summary>A kind of stress that a dataset is about.</summary>
/// <param name="Name">In the data.</param>
/// <param name="Label">On the bear that takes its words.</param>
/// <param name="Title">What the child reads about it, in English and Spanish.</param>
public sealed record StressKind(string Name, string Label, (string En, string Es) Title, (string En, string Es) Rule);

/// <summary>Words whose stressed syllable is heard.</summary>
static class StressedSyllables
{
    /// <summary>What is told of words of any other kind.</summary>
    static readonly (string En, string Es) _rest = ("All other words go to the other bear.", "Las demás palabras van con el otro oso.");

    /// <summary>The words of a dataset, first those with the stress that it is about.</summary>
    static readonly string[] _stressed = ["CorrectWord1", "CorrectWord2", "CorrectWord3", "Incorrect1", "Incorrect2"];

    /// <summary>
    /// The syllables of a word are on logs, and the child chooses the strong one, which the bear can lift. Then it takes the word to the
    /// bear for words of that kind, or to the one for all others.
    /// </summary>
    /// <param name="which">Asks for the strong syllable, and <paramref name="where"/> for the bear; both are said in two languages.</param>
    /// <param name="task">Stands above all that in the student's language.</param>
    public static IEnumerable<SceneObject> Play<T>(StressPractice<T> script, Language taught, string others, StressKind[] kinds,
        (string Question, string Say, string Es) which, (string Question, string Say, string Es) where, (string En, string Es) task)
        where T : StressQuestion, new()
    {
        var mascot = Cast.Mascot().At(236, 118); // below the task
        var logs = Boards.Signs("bear-log", 355, Motions.Becomes("bear-lifting"), Pulls, layout: Layouts.InARow(603, 292), count: 4);
        var play = script._gameplayFSM;
        Var<string> skill = play.Text(nameof(StressQuestion.SkillName)), word = play.Text("Word"), written = play.Text("WrittenWord"),
            type = play.Text(nameof(StressQuestion.AccentType)), label = play.Text("KindLabel");
        Var<int> index = play.Int("Index"), strong = play.Int("Strong"), bear = play.Int("Bear");
        Var<string[]> syllables = play.Declare<string[]>("Syllables", []);
        var words = play.Declare<string[][]>("Words", []);
        Var<int[]> strongs = play.Declare<int[]>("StrongSyllables", []), order = play.Declare<int[]>("Order", []);
        var (isEnglish, own) = (play.Bool("IsEnglish"), play.Declare<Language>("OwnLanguage"));

        var lifts = logs.Ask(script, mascot.Asks(which.Question + " …", shows: Shows.Picture), which.Say, which.Es, skill, word,
            new Gather(words, [.. _stressed.Select(name => play.Declare<string[]>(name + "Syllables", []))]),
            new Gather(strongs, [.. _stressed.Select(name => play.Int(name.Replace("Incorrect", "IncorrectWord", StringComparison.Ordinal)
                + "StrongSyllable"))]),
            new Set(index, play.Int("Question")), new Add(index, -1), new Pick(order, index, index), new Pick(words, index, syllables),
            new Pick(strongs, index, strong), new Add(strong, -1), new Join(syllables, word),
            Call(script, s => s.Written(syllables, strong), written), Call(script, s => s.GroupOf(index), bear),
            Call(logs, l => l.DealInOrder(skill, syllables, strong)));

        var log = Prompts.Thing("log-word", 84, 640, 250);
        var bears = Boards.Signs("bear-log", 400, Motions.Becomes("bear-lifting"), Pulls, layout: Layouts.Spots((286, 603), (994, 603)),
            count: 2).Bring(log, above: -60);
        var (labels, notice) = (play.Declare<string[]>("BearLabels", []), Notice(script));
        var sorts = bears.Ask(script, mascot.Asks(where.Question), where.Say, where.Es, skill, word, new Gather(labels, [label, others]),
            Call(bears, b => b.DealInOrder(skill, labels, bear))).In(notice, log.Of(written)).Recorded(word);

        return Stage.Play(Rounds.OverAll(script) with
        {
            AreMixed = false, // the script does that
            Next = turn => Call(script, s => s.SetupWord(order, turn)),
            Number = number => Call(script, s => s.NumberOf(order, number), number),
            Introduction =
            [
                new("Kind")
                {
                    new Hide([.. lifts.Things.Union(sorts.Things).Except([mascot.Object, notice])]),
                    new GetPlayerLanguage { StoreLanguage = own, DefaultLanguage = taught },
                    Call(script, s => s.IsInEnglish(own), isEnglish),
                    Call(script, s => s.SetTopBarText(task.En, task.Es, isEnglish)),
                    Call(script, s => s.Order, order), new Set(label, type), kinds.Select(kind => new If(type, "==", kind.Name, kind.Name)),
                    kinds.Select(kind => On(kind.Name, kind.Name)), Then("Next"),
                },
                .. kinds.SelectMany(kind => States.Told(kind.Name, "Next", new Set(label, kind.Label),
                    Call(script, s => s.SetAccentSpecificText(isEnglish, kind.Title.Es, kind.Rule.Es, _rest.Es,
                        kind.Title.En, kind.Rule.En, _rest.En)),
                    Voice.Introduce($"{kind.Rule.En} {_rest.En}", $"{kind.Rule.Es} {_rest.Es}"))),
            ],
        }, mascot, lifts, sorts).Prepend(TopBar(script));
    }

    /// <summary>Makes the bar along the upper edge.</summary>
    static SceneObject TopBar<T>(StressPractice<T> script) where T : StressQuestion, new()
    {
        var text = Texts.Fitting(28, 800, 56);
        script.navbarText = new() { _autoResizeCollider = false };
        text.Add(script.navbarText);
        return Stage.Group("Task", Paper.Panel(2000, 62, 0, Colors.White.WithAlpha(0.62f)).Beside(0, -3), text.Reads()).At(640, 34);
    }

    /// <summary>What the child reads about the words that it sorts.</summary>
    static SceneObject Notice<T>(StressPractice<T> script) where T : StressQuestion, new()
    {
        SceneObject[] lines = [Line(38, 60, -84), Line(32, 116, 0), Line(28, 88, 90)];
        (script.toptext, script.middletext, script.bottomtext) = (lines[0].Get<SmartText>(), lines[1].Get<SmartText>(),
            lines[2].Get<SmartText>());
        lines[0].Get<Label>()!.Bold = true;
        return Paper.Card(440, 272, 32, lines).At(640, 462);

        static SceneObject Line(float size, float height, float y)
        {
            var line = Texts.Fitting(size, 400, height).Beside(0, y);
            line.Add(new SmartText { _autoResizeCollider = false });
            return line.Reads();
        }
    }

    /// <summary>Lets the bear pull with all its strength, while the log stays where it is.</summary>
    static IEnumerable<ClipKeys> Pulls(Moving bear) =>
    [
        new ScaleKeys(bear.Stand, (0, Vector3.One), (0.15f, new Vector3(1.03f, 0.95f, 1)), (0.4f, new Vector3(0.98f, 1.04f, 1)),
            (0.65f, new Vector3(1.03f, 0.95f, 1)), (0.9f, Vector3.One)),
    ];

    /// <summary>
    /// Datasets of words whose stressed syllable is heard: three with one kind of stress, and two with another. Syllables are written
    /// "ti-ger".
    /// </summary>
    /// <param name="sets">The kind, then the words, each with the number of its strong syllable.</param>
    /// <param name="labels">What the bears take.</param>
    public static Questionnaire Words<T>(string skill, string[] labels, IEnumerable<(string Kind, (string Word, int Strong)[] Words)> sets)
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
            .Concat(labels).Distinct());

        static List<string> Parts((string Word, int Strong) word) => [.. word.Word.Split('-')];
    }
}
