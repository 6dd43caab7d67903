using NV.Activities.AffixAction;

namespace NV.Baker.English;

static class AffixActionScene
{
    const float Row = 58;
    const string Skill = "Word parts";

    static readonly string[] _words =
    [
        "un happy ness unhapp|i|ness", "- run er run|n|er", "dis agree ment disagreement", "- sun y sun|n|y", "un help ful unhelpful",
        "re build - rebuild",
        "- happy ly happ|i|ly", "un break able unbreakable",
        "- swim er swim|m|er", "un kind ness unkindness", "mis place - misplace", "- big est big|g|est", "un friend ly unfriendly",
        "- lazy ness laz|i|ness",
        "dis honest ly dishonestly", "re play able replayable",
        "un lucky ly unluck|i|ly", "- fog y fog|g|y", "im patient ly impatiently", "pre pay ment prepayment", "- win er win|n|er",
        "un wash able unwashable",
        "- heavy est heav|i|est", "dis trust ful distrustful",
        "- hot est hot|t|est", "in correct ly incorrectly", "un tidy ness untid|i|ness", "re fill able refillable", "- mud y mud|d|y",
        "dis agree able disagreeable",
        "- empty ness empt|i|ness", "un fair ness unfairness",
    ];

    /// <summary>
    /// The child turns the wheels of a machine until they show the parts of the word that it hears, finds the letter that has changed, and
    /// learns how long words are built.
    /// </summary>
    [Recipe("3-5", Trains.Words)]
    static Activity AffixAction()
    {
        var play = new StateMachine("Gameplay");
        var picture = new Sketch();
        var machine = picture.Thing("machine", right: Motions.Becomes("word-machine-on")).Object.Get<Animator>()!;
        ChoiceBoard[] wheels = [.. new[] { 353f, 626, 898 }.Select(x => Boards.Lines(236, 52, 40, (x, 297 - Row), (x, 297),
            (x, 297 + Row)))];
        SceneObject[] tiles = [.. Enumerable.Range(0, 3).Select(i => Paper.WordTile("", 176, 60, 38).Beside((i - 1) * 184, 0))];
        var parts = new TurnedParts { _columns = wheels, _tiles = tiles };
        var card = Paper.Card(572, 84, 26, tiles).At(640, 556);
        var word = Texts.Passage("", 54, 420, TextAlignment.Center, isClickable: true);
        var whole = Paper.Card(460, 84, 26, word.Object).At(640, 556);
        var markers = new MoveMarkers();
        SceneObject few = Box(7), many = Box(9), moves = new("Moves") { few, many, markers };
        moves.LocalPosition = Stage.OnScreen(1030, 196);
        var script = new AffixAction { _popUpBox1 = few, _popUpBox2 = many };
        Var<SceneObject?> box = play.Thing("popUpBox");
        var isOver = play.Bool("IsOver");
        return Stage.Activity(picture.Place, script, play, AffixScene.Questions<AffixAction.AffixActionData>(_words, question =>
            {
                question.AvailableMoves = question is { CorrectPrefix: "" } or { CorrectSuffix: "" } ? 6 : 8;
                return question;
            }),
            AffixScene.Play(script, play, parts, picture.Mascot, BubbleAt.Left, word, whole,
                [.. picture.Layers, card, moves], [card, moves],
                begin: [Call(parts, p => p.Clear()), Call(markers, m => m.Begin()), Call(machine, m => m.Play("waits"))],
                move: [Call(markers, m => m.Use(box))], done: [Call(machine, m => m.Play("right"))], Skill, (builds, _) =>
                {
                    builds.IsOver = isOver;
                    builds.Return = [Call(markers, m => m.IsUsedUp, isOver)];
                }), Skill);
    }

    /// <summary>A marker for each move, where scripts expect them.</summary>
    static SceneObject Box(int count) => Stage.Group("Box", Enumerable.Range(0, count).Select(i =>
        Paper.Panel(15, 15, 7.5f, Colors.SunColor).Beside((i - (count - 1) / 2f) * 20, 360)));
}
