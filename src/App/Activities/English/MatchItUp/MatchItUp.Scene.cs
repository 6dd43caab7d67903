using NV.Activities.MatchItUp;

namespace NV.Baker.English;

static class MatchItUpScene
{
    /// <summary>The child lets the balloon with the missing word fly into the sentence that a plane pulls across the sky.</summary>
    [Recipe]
    static Activity MatchItUp() => Stage.Activity<MatchItUp>(skills: "Vocabulary", questions: Questions(), play: s =>
    {
        var play = s._gameplayFSM;
        Var<string[]> examples = play.Declare<string[]>("IN_Examples", []), words = play.Declare<string[]>("Words", []);
        var rounds = Rounds.OverList(play, dataset => Call(s, m => m.Begin(dataset)), examples);
        Var<string> example = rounds.Item, word = play.Text("Word");
        var index = play.Int("Index");
        play.Declare<AudioClip[]>("IN_WordExampleAudios", []);
        play.Declare<AudioClip[]>("IN_WordExampleAudiosL1", []);
        var (picture, gap) = (new Sketch(), Stage.GapOnLine(196, 54, 0));
        var banner = picture.Sentence("banner", 32, gap);
        return Stage.Play(rounds, picture.Mascot, picture
            .Answers("answer", Stage.TiedTo(637, 467, knot: 26).And(Stage.LeavesItsWord)).GoTo(gap, 0.8f)
            .Ask(rounds, banner, "Which word fits?", es: "¿Qué palabra va aquí?", "Vocabulary", example, right: word, among: words,
                Call(s, m => m.GetWords(), words), Call(s, m => m.GetIndexOfCorrectWord(example), index), new Pick(words, index, word))
            .In(picture));
    });

    static Questionnaire Questions() => Questionnaire.Of(Table.Of("en-vocabulary").Where(row => row["grade"] == "2").Select(row => new MatchItUpWord
    {
        Word = row["word"], WordDefinition = row["meaning"], WordSkillName = "Vocabulary",
        WordExamples1 = row["gap_sentence"].Replace("___", "…"),
    }).Take(24), each: 4);
}
