using NV.Activities.AffixAction2;

namespace NV.Baker.English;

static class AffixAction2Scene
{
    static readonly string[] _words =
    [
        "un comfort able uncomfortable", "- drum er drum|m|er", "re place ment replacement", "- silly ness sill|i|ness",
        "un event ful uneventful", "- thin est thin|n|est", "re think - rethink", "- angry ly angr|i|ly",
        "dis respect ful disrespectful", "- shop er shop|p|er", "re view er reviewer", "- cozy ness coz|i|ness",
        "un usual ly unusually", "- fun y fun|n|y", "mis treat ment mistreatment", "- dirty est dirt|i|est",
        "im polite ly impolitely", "- jog er jog|g|er", "un pack - unpack", "- noisy ly nois|i|ly",
        "un bear able unbearable", "- wet est wet|t|est", "in direct ly indirectly", "- lucky est luck|i|est",
        "dis order ly disorderly", "- plan er plan|n|er", "un thank ful unthankful", "- busy ly bus|i|ly",
        "un avoid able unavoidable", "- sad est sad|d|est", "re pay ment repayment", "- hungry ly hungr|i|ly",
    ];

    /// <summary>
    /// The child docks the parts of the word that it hears to a spacecraft, finds the letter that has changed, and learns how long words
    /// are built.
    /// </summary>
    [Recipe("3-5", Trains.Words)]
    static Activity AffixAction2()
    {
        var play = new StateMachine("Gameplay");
        foreach (var number in (string[])["int_maxPrefixTries", "int_maxSuffixTries"]) play.Int(number);
        Var<string> skill = play.Text("PartSkill"), first = play.Text("SkillOfQuestion");
        Var<int> column = play.Int("Column"), tries = play.Int("Tries");
        var isOver = play.Bool("IsOver");
        play.Text("string_PrefixSkillName");
        play.Text("string_SuffixSkillName");
        var picture = new Sketch();
        SceneObject[] docks = [.. new[] { 408f, 640, 872 }.Select(x => new SceneObject("Dock").At(x, 360))];
        var parts = new DockedParts { _columns = [.. ((string[])["prefix", "root", "ending"]).Select(name => picture.Answers(name))],
            _docks = docks };
        var wings = Stage.Group("Wings", Wing(560, 272, 0), Wing(720, 272, 0), Wing(560, 448, 180), Wing(720, 448, 180));
        wings.IsActive = false;
        var word = Texts.Passage("", 56, 480, TextAlignment.Center, isClickable: true);
        var whole = Paper.Card(520, 92, 30, word.Object).At(640, 560);
        var script = new AffixAction2();
        return Stage.Activity(picture.Place, script, play, AffixScene.Questions<AffixAction2.AffixAction2Data>(_words, question =>
            {
                question.SkillName = string.Join(", ", ((string[])[question.CorrectPrefix == "" ? "" : "prefix_" + question.CorrectPrefix,
                    question.CorrectSuffix == "" ? "" : "suffix_" + question.CorrectSuffix]).Where(skill => skill != ""));
                return question;
            }),
            AffixScene.Play(script, play, parts, picture.Mascot, BubbleAt.Right, word, whole, [.. docks, wings, .. picture.Layers], [],
                begin: [new Hide(wings)],
                move:
                [
                    Call(parts, p => p.Column, column), Call(parts, p => p.Tries, play.Int("Attempt")),
                    Call(script, s => s.SkillOf(column), skill), Call(script, s => s.SkillOfQuestion, first),
                ], done: [new Show(wings)], skill, (builds, finds) =>
                {
                    (builds.CountsParts, builds.SkillOfQuestion, builds.IsOver) = (true, first, isOver);
                    builds.Helps = [Call(script, s => s.TriesIn(column), tries), Call(parts, p => p.Help(tries))];
                    builds.Return = [Call(parts, p => p.IsWhole, isOver)];
                    finds.AfterShow(Call(script, s => s.SkillOf(2), skill)); // an ending has changed the letter
                }));
    }

    static SceneObject Wing(float x, float y, float angle) => Art.Of("solar-wing-open", 120).At(x, y).Turned(angle);
}
