using NV.Activities;

namespace NV.Baker.English;

static class NameThatWordScene
{
    const string Skill = "Vocabulary";

    /// <summary>Words that have a Spanish clue, too.</summary>
    static readonly TableRow[] _words =
    [
        .. new[]
        {
            "pocket", "storm", "seed", "recipe", "puddle", "neighbor", "harvest", "breeze",
            "fossil", "echo", "orbit", "predator", "shelter", "ingredient", "obstacle", "evidence",
        }.Select(word => Table.Of("en-vocabulary")[word]),
    ];

    /// <summary>The child finds out from clues what is under a cloth in the attic, and opens the hat box with that word.</summary>
    [Recipe("1-3", Trains.Vocabulary)]
    static Activity NameThatWord() => Stage.Activity<global::NameThatWord>(questions: Questions(), skills: Skill, play: s =>
    {
        var play = s._gameplayFSM;
        Var<AudioClip?> clue = play.Declare<AudioClip?>("AudioClue"), answer = play.Declare<AudioClip?>("AudioAnswer"),
            own = play.Declare<AudioClip?>("TargetL1"), target = play.Declare<AudioClip?>("TargetL2");
        play.Declare<AudioClip?>("TargetAudio");
        play.Text("Clue2Video");
        play.Bool("hasImageClue");
        play.Thing("CorrectButton");
        (s._wordAudio, s._questionAudio) = (Clips("word"), Clips("clue_1"));
        (s._questionCorrectAudio, s._targetL2ClueAudio) = (Clips("sentence"), Clips("clue_3"));
        s._targetL1ClueAudio = [.. _words.Select(row => (AudioClip)InSpanish(row))];
        s._clueSprite = [.. _words.Select(row => (Picture)row["word"])];
        s._distractorAudios = [.. _words.SelectMany(row => row.All("wrong_").Take(3)).Distinct().Select(word => (AudioClip)word)];

        var picture = new Sketch();
        var answers = picture.Answers("answer", Stage.Becomes("hat-box-open")).Spoken();
        s._answerSmartTextsFields = [.. answers.Writable().Select(card => card.GetBelow<SmartText>()!)];
        SceneObject found = Stage.Picture("storm", 176), card = Stage.Card(196, 196, 20, found).At(775, 368);
        s._clueSpriteRender = found.Get<Sprite>()!;

        Var<string> first = play.Text("Clue1"), second = play.Text("Clue2"), third = play.Text("Clue3");
        var clues = picture.Things("clue", right: Stage.TurnsOver("clue-tag"));
        var last = clues[2].As(new TargetClue());
        var cloth = picture.Thing("cloth", right: Stage.Becomes("cover-cloth-off").And(Stage.FallDown));
        return Stage.Play(s, picture.Mascot, answers
            .Ask(s, picture.Mascot.Asks("What is it?", BubbleAt.Right, 240), "What is it?", es: "¿Qué es?", Skill, "",
                Call(s, s => s.TextOf(clue), first), Call(s, s => s.TextOf(target), third), Call(last, l => l.Translate(own)),
                Call(answers, a => a.DealMarked()))
            .In([card, .. picture.Layers, cloth.JoinsIn()])
            .Helped(1, clues[0].Of(first), clues[1].Of(second), last.Of(third))
            .Knowing(second, s.Text(q => q.Target), _words.Select(row => (row["word"], row["clue_2"]))));

        static List<AudioClip?> Clips(string column) => [.. _words.Select(row => (AudioClip)row[column])];
    }).Saying(SpokenLanguage.Spanish, _words.Select(InSpanish));

    static string InSpanish(TableRow row) => Table.Of("es-vocabulary").First(other => other["en"] == row["word"])["clue_3"];

    static Questionnaire Questions() => Questionnaire.Of(_words.Select(row => new global::NameThatWord.namethatwordQuestionData
    {
        Target = row["word"], TargetMedia = row["word"], Distractor1 = row["wrong_1"], Distractor1Media = row["wrong_1"],
        Distractor2 = row["wrong_2"], Distractor2Media = row["wrong_2"], Distractor3 = row["wrong_3"], Distractor3Media = row["wrong_3"],
        GraphicName = row["word"],
    }), each: 8).With(_words.SelectMany(row => row.All("clue_").Append(row["sentence"])));
}
