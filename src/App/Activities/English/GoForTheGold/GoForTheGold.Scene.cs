using System.Globalization;
using System.Text.RegularExpressions;
using NV.Activities.GoForTheGold;
using NV.Activities.GoForTheGold_Simple;

namespace NV.Baker.English;

static partial class GoForTheGoldScene
{
    const int Columns = 10, Rows = 6, Cell = 96, Left = 208, Bottom = 556;

    /// <summary>
    /// The child lights the lantern with the word that a sentence lacks, and then gathers gold in the mine: it learns what words mean
    /// by what stands around them.
    /// </summary>
    [Recipe("1-3", Trains.Games)]
    static Activity GoForTheGold() => Stage.Activity<GoForTheGold>("gold-mine", questions: Questions(), play: s =>
    {
        var play = s._gameplayFSM;
        play.Float("PlayerSpeed", 130 / Stage.PixelsPerUnit);
        play.Int("MapIndex");
        (s._gameFSM, s._playerFSM, s._scoreboardFSM, s._outroFSM) = (play, new("Player"), play, play);
        var (mascot, exercise) = Asks(s, "lantern", "lantern-light", "mole", s.Text(q => q.SkillName), s.Text(q => q.Target),
            s.Text(q => q.Distractor_1), s.Text(q => q.Distractor_2));
        var isTold = play.Bool("Knows the gold");
        exercise.Remark =
        [
            new SayInstruction
            {
                English = Voice.Say("Now hold your finger on the gold until the mole is there!"),
                Spanish = Voice.Di("¡Ahora deja el dedo sobre el oro hasta que llegue el topo!"), OnlyWords = isTold, WaitForCompletion = false,
            },
            new Set(isTold, true), Call(s, s => s.Walk()),
        ];

        s._player = new("Player") { Art.Of("mole", 76), new CircleCollider(0.2f), new Body() };
        s._gold = [.. Enumerable.Range(0, 14).Select(_ => Art.Of("gold-nugget", 55))];
        s._maps = [.. Enumerable.Range(1, 5).Select(Map)];
        s._goldSpawn = Stage.Group("Places", Enumerable.Range(0, Columns * Rows).Where(i => !IsCorner(i % Columns, i / Columns) && i != 35)
            .Select(i => new SceneObject("Place").At(Left + i % Columns * Cell, Bottom - i / Columns * Cell)));
        s._corridors = new() { _columns = Columns, _rows = Rows, StepSize = new(Cell / Stage.PixelsPerUnit),
            BottomLeftOrigin = new SceneObject("Origin").At(Left, Bottom), CollisionLayers = Layers.Mask(Layers.Walls) };
        var floor = new SceneObject("Floor") { new BoxCollider(984 / Stage.PixelsPerUnit, 612 / Stage.PixelsPerUnit), new Clickable() };
        s._playerClickable = floor.Get<Clickable>()!;
        var portals = Portals(s);
        s._playerFSM.Thing("CurrentPortal");
        s._playerFSM.Thing("DestinationPortal");
        Var<Vector3> place = s._playerFSM.Declare<Vector3>("PortalPosition");
        s._playerFSM.States =
        [
            new("Wait") { On("PlayerWarp", "Vanish"), On("PlayerMapTransition", "Map") },
            new("Vanish") { Call(s, s => s.Travel(place)), Then("Wait") }, new("Map") { Call(s, s => s.ShowMap()), Then("Wait") },
        ];
        (s._hand, s._pile) = (Dragging.HelpingHand(), Pile());
        s._goldText = Texts.Passage($"0 / {s._gold.Length}", 30);
        var count = Paper.Card(156, 42, 21, Art.Of("gold-nugget", 32).Beside(-52, 0), s._goldText.Object.Beside(-26, 2)).At(640, 25);
        s._question = Stage.Group("Question", exercise.Things.Append(mascot.Object));
        s._mine = Stage.Group("Mine", [floor.At(640, 322), .. s._maps, .. portals, .. s._gold, s._player, count,
            new("Corridors") { s._corridors }, s._corridors.BottomLeftOrigin, s._goldSpawn, s._hand.Object,
                new("Walker") { s._playerFSM }]);
        s._mine.IsActive = false;
        foreach (var measure in (string[])["GoldYPos", "PileMoveDuration"]) play.Float(measure);
        play.Int("GoldAmount");
        var hasGold = play.Bool("HasGold");
        var rounds = (Rounds)s with
        {
            Review =
            [
                new("Count") { Call(s, s => s.HasGold, hasGold), new If(hasGold, "Pile", "End"), On("Pile", "Pile"), On("End", "End") },
                new("Pile")
                {
                    new SayInstruction { English = Voice.Say("Look at all your gold!"), Spanish = Voice.Di("¡Mira cuánto oro!"),
                        WaitForCompletion = false },
                    Call(s, s => s.ShowPile()), Then("End"),
                },
            ],
        };
        return [s._pile, .. Stage.Play(rounds, mascot, exercise).Where(thing => thing.Parent == null), s._question, s._mine];
    });

    /// <summary>Broad as the mine, with the mole on top; how much of it is seen depends on the gold.</summary>
    static SceneObject Pile()
    {
        const int Layers = 7;
        List<SceneObject> nuggets = [Art.Of("mole-happy", 120).Beside(0, -96)];
        for (var layer = 0; layer < Layers; layer++)
            for (var i = 0; i <= 3 + 2 * layer; i++)
                nuggets.Add(Art.Of("gold-nugget", 76).Beside((i - (3 + 2 * layer) / 2f) * 62, layer * 42).Turned(i * 67 + layer * 41));
        var pile = Stage.Group("Pile", nuggets).At(640, 641);
        pile.IsActive = false;
        return pile;
    }

    /// <summary>The child taps the word that a sentence lacks, and fireflies come to the jar with it.</summary>
    [Recipe("1-3", Trains.Vocabulary)]
    static Activity GoForTheGoldSimple() => Stage.Activity<GoForTheGold_Simple>("night",
        questions: Questions("fireflies"),
        play: s =>
        {
            var (mascot, exercise) = Asks(s, "jar#!label", "jar-fireflies#!label", "fox", s.Text(q => q.SkillName), s.Text(q => q.Target),
                s.Text(q => q.Distractor_1), s.Text(q => q.Distractor_2));
            return Stage.Play(s, mascot, exercise);
        });

    /// <param name="light">It goes on, and becomes "lit".</param>
    static (Mascot, Exercise) Asks(Rounds rounds, string light, string lit, string friend, Var<string> skill, Var<string> right,
        params Var<string>[] wrong)
    {
        var mascot = Cast.Mascot().With(friend, 170, 980, 590);
        var (sentence, gapped) = (mascot.Tells(150), rounds.Play.Text("Gapped"));
        sentence._mayBeWhole = true; // of a word that no table has
        var lanterns = Boards.Signs(light, 210, Motions.Becomes(lit), Motions.Swing,
            Layouts.Spots((300, 580), (540, 580), (780, 580)), above: true);
        return (mascot, lanterns.Ask(rounds, sentence, "Which word fits?", es: "¿Qué palabra va aquí?", skill, gapped, right, wrong)
            .Fills(sentence, right).ReadBy(mascot, rounds.Play, sentence, right)
            .Knowing(gapped, right, Words.Select(word => (word.Text, word.Gapped)),
                otherwise: "Find the word “…”."));
    }

    static bool IsCorner(int column, int row) => column is 0 or Columns - 1 && row is 0 or Rows - 1;

    /// <summary>Makes the portals; opposite corners belong together.</summary>
    static SceneObject[] Portals(GoForTheGold s)
    {
        var portals = new (string Art, int X, int Y)[]
            { ("portal", 208, 76), ("portal", 1072, 556), ("portal-sun", 1072, 76), ("portal-sun", 208, 556) }.Select(entry =>
            {
                var portal = Art.Of(entry.Art, 88).At(entry.X, entry.Y);
                portal.Add(new CircleCollider(0.25f) { IsTrigger = true });
                portal.Add(new Portal { _goForTheGold = s });
                return portal;
            }).ToArray();
        for (var i = 0; i < portals.Length; i++) portals[i].Get<Portal>()!._portalDestination = portals[i ^ 1].Get<Portal>()!;
        return portals;
    }

    /// <summary>Makes a maze of the art, with its walls as they are drawn.</summary>
    internal static SceneObject Map(int number)
    {
        var map = Stage.Group($"Map {number}", Art.Of($"maze-{number}", 612)).At(640, 322);
        var drawing = File.ReadAllText(Path.Combine(Stage.Folder, "Art", $"maze-{number}.svg"));
        foreach (Match line in WallLine.Matches(Walls.Match(drawing).Groups[1].Value))
        {
            float x = Number(line, 1), y = Number(line, 2), end = Number(line, 4);
            var isFlat = line.Groups[3].Value == "H";
            var wall = new SceneObject("Wall")
            {
                new BoxCollider((isFlat ? end - x : 22) / Stage.PixelsPerUnit, (isFlat ? 22 : end - y) / Stage.PixelsPerUnit)
                    { IsTrigger = true },
            };
            wall.Layer = Layers.Walls;
            map.Add(wall.Beside((isFlat ? (x + end) / 2 : x) - 492, (isFlat ? y : (y + end) / 2) - 306));
        }
        map.IsActive = false;
        return map;
    }

    static float Number(Match match, int group) => float.Parse(match.Groups[group].Value, CultureInfo.InvariantCulture);

    static IEnumerable<VocabularyWord> Words => VocabularyWord.English.Where(word => word.Grade is "1" or "2" or "3");

    internal static Questionnaire Questions(string order = "gold") => Questionnaire.Of(Words
        .InGrades(word => word.Grade, 8, order).SelectMany(words => words)
        .Select(word => new GoForTheGold.GoForTheGoldQuestionData
        {
            SkillName = "Vocabulary", Target = word.Text, Distractor_1 = word.Wrong[0], Distractor_2 = word.Wrong[1],
        }), each: 8, first: 0).With<GoForTheGold.GoForTheGoldQuestionData>(
            q => new[] { "…", q.Target }.Select(word => VocabularyWord.InEnglish(q.Target).Gapped.Replace("…", word)));

    [GeneratedRegex("id=\"walls\" d=\"([^\"]*)\"")]
    private static partial Regex Walls { get; }

    [GeneratedRegex(@"M(\d+) (\d+)([HV])(\d+)(?=M|$)")]
    private static partial Regex WallLine { get; }
}
