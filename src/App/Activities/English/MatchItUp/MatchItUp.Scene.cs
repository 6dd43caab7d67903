using NV.Activities.MatchItUp;

namespace NV.Baker.English;

static class MatchItUpScene
{
    const string Spanish = " in Spanish";
    const int MostExamples = 12;

    /// <summary>The words of each dataset, whose examples fit no other of them.</summary>
    static readonly TableRow[][] _datasets = [.. Table.Beside("words").Datasets()];

    /// <summary>The child lets the balloon with the missing word fly into the sentence that a plane pulls across the sky.</summary>
    [Recipe("2-3", Trains.Vocabulary)]
    static Activity MatchItUp()
    {
        var activity = Stage.Activity<MatchItUp>(questions: Questions(), play: Play).SharingWords().WithWordsAsSkills();
        activity.Add(_datasets.Select((words, i) => new ContentBundle($"{i + 1}")
            .WithVoices(words.SelectMany(row => row.All("Example")), SpokenLanguage.English)
            .WithVoices(words.SelectMany(row => row.All("Spanish")), SpokenLanguage.Spanish, Spanish)));
        return activity;
    }

    static IEnumerable<SceneObject> Play(MatchItUp s)
    {
        var play = s._gameplayFSM;
        foreach (var i in Enumerable.Range(1, MostExamples))
        {
            s._exampleAudioClips.Add($"example {i}");
            s._exampleAudioClipsL1.Add($"example {i}{Spanish}");
        }
        Var<string[]> examples = play.Declare<string[]>("IN_Examples", []), words = play.Declare<string[]>("Words", []);
        Var<AudioClip?[]> said = play.Declare<AudioClip?[]>("IN_WordExampleAudios", []),
            saidL1 = play.Declare<AudioClip?[]>("IN_WordExampleAudiosL1", []);
        Var<AudioClip?> clip = play.Declare<AudioClip?>("Example"), clipL1 = play.Declare<AudioClip?>("ExampleL1");
        var rounds = Rounds.OverList(play, dataset => Call(s, m => m.Begin(dataset)), examples);
        rounds = rounds with { Number = number => Call(s, m => m.NumberOfExample(rounds.Item), number) };
        Var<string> example = rounds.Item, word = play.Text("Word"), skill = play.Text("WordSkillName");
        Var<int> question = play.Int("Question"), index = play.Int("Index");
        var (picture, gap) = (new Sketch(), Dragging.GapOnLine(170, 54, 0));
        var sentence = picture.Sentence("banner", 32, gap);
        var balloons = picture.Answers("answer", Motions.TiedTo(637, 467, knot: 26).And(Motions.LeavesItsWord)).Spoken().GoTo(gap, 0.8f);
        var flies = balloons.Ask(rounds, sentence, "Which word fits?", es: "¿Qué palabra va aquí?", skill, example, right: word,
                among: words, Call(s, m => m.GetWords(), words), Call(s, m => m.GetIndexOfCorrectWord(example), index),
                new Pick(words, index, word), Call(s, m => m.Offered, words),
                Call(s, m => m.GetExampleSkillName(example), skill!))
            .In(picture);
        flies.AfterShow(Voice.SayOnce(play, "Which word fits? Tap its balloon.", es: "¿Qué palabra va aquí? Toca su globo."));
        flies.Ask =
        [
            new Pick(said, question, clip), new Pick(saidL1, question, clipL1),
            new SayInstruction { English = clip, Spanish = clipL1, WaitForCompletion = false }, flies.Ask[^1], // the words of the balloons
        ];
        flies.Wrong = [Call(s, m => m.Explain(balloons, play.Thing("Picked")!))];
        flies.ReadBy(picture.Mascot, play, sentence, word);
        return Stage.Play(rounds, picture.Mascot, flies);
    }

    static Questionnaire Questions() => Questionnaire.OfDatasets(_datasets.Select(words => words.Select(row => new MatchItUpWord
    {
        Word = row["Word"], WordDefinition = VocabularyWord.InEnglish(row["Word"]).Meaning, WordSkillName = row["Word"],
        WordExamples1 = row["Example_1"],
        WordExamples2 = row["Example_2"], WordExamples3 = row["Example_3"],
    }).ToArray())).With(_datasets.SelectMany(words => words)
        .SelectMany(row => row.All("Example").Select(example => example.Replace("…", row["Word"]))));

    static ContentBundle WithVoices(this ContentBundle bundle, IEnumerable<string> examples, SpokenLanguage language, string ending = "")
    {
        foreach (var (i, example) in examples.Index()) bundle.AddVoice($"example {i + 1}{ending}", example, language);
        return bundle;
    }
}
