using System.Globalization;

namespace NV.Baker.Spanish;

static class VocabularioComicoScene
{
    /// <summary>A thing in each panel of each comic, with the outline of what is drawn.</summary>
    static readonly (string Comic, (string Word, string Outline)[] Things)[] _comics =
    [
        ("es-comic-01",
        [
            ("lavadora", "6,186 14,178 142,178 150,186 150,355 6,355"),
            ("sábana", "97,290 105,250 125,238 130,200 145,160 170,143 200,139 232,144 258,165 272,205 278,238 295,255 303,295 285,300 "
                + "292,355 110,355"),
            ("niña", "236,155 240,140 255,135 272,142 300,140 318,130 335,133 340,150 332,165 338,195 330,215 312,235 325,255 330,275 "
                + "318,300 332,340 316,345 316,366 272,366 276,345 252,340 268,300 255,275 255,260 275,235 250,200 248,170"),
            ("columpio", "18,120 298,120 298,134 286,134 290,260 270,353 8,353 26,140 18,134"),
        ]),
        ("es-comic-02",
        [
            ("mapa", "55,262 118,251 190,257 261,245 263,349 200,360 125,357 64,368"),
            ("hoyo", "68,325 85,308 130,296 205,291 280,296 325,308 340,325 325,345 280,360 205,366 130,360 85,345"),
            ("lombriz", "165,325 200,306 235,306 238,352 205,360 165,360"), // small fingers are thicker than it is
            ("limonero", "165,225 175,195 200,182 225,184 248,205 256,228 245,250 225,256 222,292 248,292 248,305 238,346 185,346 176,305 "
                + "176,292 204,292 200,256 175,248"),
        ]),
    ];

    /// <summary>The child looks through a magnifier for a thing in each panel of a comic, and reads what is said there.</summary>
    [Recipe("1-2", Trains.Vocabulary)]
    static Activity VocabularioComico()
    {
        var play = new StateMachine("Gameplay");
        Var<string> word = play.Text("Word"), text = play.Text("Text");
        var (tapped, isFound, misses) = (play.Thing("Tapped"), play.Bool("IsFound"), play.Int("SearchMisses"));
        var clip = play.Declare<AudioClip?>("WordClip");
        var panels = _comics.SelectMany(comic => comic.Things.Select((thing, i) =>
            Panel($"{comic.Comic}/panel-{i + 1}", thing))).ToArray();
        var magnifier = Glass();
        var search = new ComicSearch
        {
            _comics = [.. _comics.Select((comic, i) => Overview(comic.Comic, i + 1, play))],
            _open = [.. panels.Select(panel => panel.Open)],
            _things = [.. panels.Select(panel => panel.Thing)], _words = [.. _comics.SelectMany(comic => comic.Things).Select(thing =>
                thing.Word)],
            _texts = [.. _comics.SelectMany(comic => ComicText.Of(comic.Comic).Panels).Select(panel => panel.Text)],
            _magnifier = magnifier,
        };
        var open = Stage.Group("Open", search._open);
        open.Add(search);
        var picture = new Sketch();
        var (asks, speech) = (picture.Mascot.Asks("Busca: …", BubbleAt.Above, 290, 68), Prompts.Written(822, 116, 480, 84, 28));
        var rounds = new Rounds { Play = play, First = 0, Total = 4, SetUp = dataset => Call(search, s => s.Begin(dataset)) };
        play.States = States.OneAfterTheOther(rounds, picture.Mascot, isTest: false, [], (question, _) =>
        [
            new("Deal")
            {
                new Set(misses, 0), Call(picture.Mascot, m => m.Feel(MascotMood.Neutral)), Call(search, s => s.Open(question)),
                Call(search, s => s.Word, word), Call(search, s => s.Text, text), Call(speech, b => b.Show(text)),
                Call(asks, a => a.Show(word)), Then("Ask"),
            },
            new("Ask")
            {
                Call(asks, a => a.Clip, clip), Voice.Asks(play, "Find in the picture:", es: "Busca en el dibujo:", clip),
                new WaitForAnyInput { ParentObject = open, StoreClickedGameObject = tapped }, Then("Look"),
            },
            new("Look")
            {
                new IsGameObjectCorrect { GameObject = tapped, IsCorrect = isFound }, new If(isFound, "Found", "Missed"),
                On("Found", "Found"), On("Missed", "Missed"),
            },
            new("Missed")
            {
                new Add(misses, 1), Call(picture.Mascot, m => m.Feel(MascotMood.Thinking)), new If(misses, "<", 3, "Again", "Show"),
                On("Again", "Help"), On("Show", "Found"),
            },
            new("Help")
            {
                Call(search, s => s.Hint(misses)), new SayInstruction
                {
                    English = Voice.Say("That is something else. Look inside the green line."),
                    Spanish = Voice.Di("Eso es otra cosa. Busca dentro de la línea verde."),
                },
                Then("Ask"),
            },
            new("Found")
            {
                Call(picture.Mascot, m => m.Feel(MascotMood.Happy)), Call(search, s => s.Show()),
                new SetProgress { Value = ProgressState.Correct }, Then("Read"),
            },
            new("Read") { Call(speech, b => b.Say()), Then("Rest") },
            new("Rest") { new Delay(0.6f), Then("Following") },
        ]);
        var activity = new Activity("VocabularioComico", datasets: $"1-{_comics.Length}", skills: "")
        {
            Art.Background(picture.Place), play, search._comics.Select(comic => comic.Object!), Paper.Panel(563, 536, 20).At(822, 350),
            open, Paper.Card(520, 92, 24).At(822, 116), speech.Object,
            magnifier.Object!, picture.Mascot.Object, asks.Object,
        };
        return activity.Saying(SpokenLanguage.Spanish, [.. search._words, .. search._texts.SelectMany(said => said.Split('\n'))]);
    }

    /// <summary>All panels of a comic, small; a frame shows which one is open.</summary>
    static VocabularioComico Overview(string comic, int dataset, StateMachine play)
    {
        SceneObject[] panels = [.. Enumerable.Range(1, 4).Select(number => Art.Picture($"{comic}/panel-{number}", 380))],
            frames = [.. panels.Select(_ => Art.Shaped("Frame", new(424, 404, 24, Color.Clear) { Edge = 18, EdgeColor = "#2F6FED" }))];
        foreach (var (panel, frame) in panels.Zip(frames)) panel.Add(frame);
        var overview = new VocabularioComico
        {
            Dataset = dataset, panels = panels, panelHighlights = frames, _gameplayFSM = play, scale = 0.4f, startXPos = -3.38f,
            startYPos = 2.2f,
        };
        Stage.Group(comic, panels).Add(overview);
        return overview;
    }

    /// <summary>A large panel, and the thing that is looked for in it.</summary>
    static (SceneObject Open, SceneObject Thing) Panel(string name, (string Word, string Outline) sought)
    {
        const float scale = 520 / 380f;
        Vector2[] outline = [.. sought.Outline.Split(' ').Select(point => point.Split(','))
            .Select(point => new Vector2(float.Parse(point[0], CultureInfo.InvariantCulture),
                float.Parse(point[1], CultureInfo.InvariantCulture)))];
        Vector2 from = outline.Aggregate(Vector2.Min), to = outline.Aggregate(Vector2.Max), middle = (from + to) / 2;
        var (width, height) = ((to.X - from.X) * scale, (to.Y - from.Y) * scale);
        var (size, narrow) = (Math.Max(width, height), Math.Min(width, height));
        var thing = Controls.Touchable(sought.Word, size, size, size / 2);
        thing.Get<BoxCollider>()!.Destroy();
        thing.Add(new PolygonCollider([.. outline.Select(point => (point - middle) * scale).Select(at => Stage.Units(at.X, -at.Y))]));
        var ring = Art.Shaped("Ring", new(width, height, narrow / 2, Color.Clear) { Edge = 8, EdgeColor = "#37B26C" });
        ring.IsActive = false;
        thing.Add(ring);
        var panel = Art.Picture(name, 380 * scale).At(822, 350);
        CorrectAnswer.Mark(panel.Taps("Dibujo"), false);
        panel.Add(thing.Beside((middle.X - 200) * scale, (middle.Y - 190) * scale));
        panel.IsActive = false;
        return (panel, thing);
    }

    static Magnifier Glass()
    {
        const float radius = 82, artRadius = 158, scale = radius / artRadius;
        var seen = new SceneObject("Seen") { new Sprite() };
        var cut = seen.CutOut(2 * radius, 2 * radius, radius);
        var glass = cut.Child("Area")!;
        glass.Add(Art.Of("magnifier-large#!glass", 480 * scale).Beside(40 * scale, 40 * scale));
        var magnifier = new Magnifier { _seen = seen.Get<Sprite>()!, _glass = glass };
        cut.Add(magnifier);
        return magnifier;
    }
}
