namespace NV.Baker.Spanish;

static class VocabularioComicoScene
{
    /// <summary>For each comic a thing in each of its panels, with the middle and the radius of where it is drawn.</summary>
    static readonly (string Comic, (string Word, float X, float Y, float Radius)[] Things)[] _comics =
    [
        ("es-comic-01", [("lavadora", 80, 279, 64), ("sábana", 200, 270, 96), ("niña", 305, 262, 66), ("columpio", 150, 240, 120)]),
        ("es-comic-02", [("mapa", 145, 304, 90), ("hoyo", 205, 324, 90), ("lombriz", 202, 332, 46), ("limonero", 208, 236, 64)]),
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
        var (asks, speech) = (picture.Mascot.Asks("Busca: …", most: 200), Prompts.Written(822, 116, 480, 84, 28));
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
                    English = Voice.Say("That is something else. Look inside this circle."),
                    Spanish = Voice.Di("Eso es otra cosa. Busca dentro de este círculo."),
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
    static (SceneObject Open, SceneObject Thing) Panel(string name, (string Word, float X, float Y, float Radius) sought)
    {
        const float scale = 520 / 380f;
        var size = 2 * sought.Radius * scale;
        var thing = Controls.Touchable(sought.Word, size, size, size / 2);
        var ring = Art.Shaped("Ring", new(size, size, size / 2, Color.Clear) { Edge = 8, EdgeColor = "#37B26C" });
        ring.IsActive = false;
        thing.Add(ring);
        var panel = Art.Picture(name, 380 * scale).At(822, 350);
        CorrectAnswer.Mark(panel.Taps("Dibujo"), false);
        panel.Add(thing.Beside((sought.X - 200) * scale, (sought.Y - 190) * scale));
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
