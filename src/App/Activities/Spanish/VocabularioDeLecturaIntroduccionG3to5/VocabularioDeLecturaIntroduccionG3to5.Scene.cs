using NV.Activities.VocabularioDeLecturaIntroduccionG3to5;

namespace NV.Baker.Spanish;

static class VocabularioDeLecturaIntroduccionG3to5Scene
{
    const int Ground = 566;

    /// <summary>The looks of the balls: a colour for each word.</summary>
    static readonly string[] _balls = ["jelly-ball#=9A80FF", "jelly-ball#=55D088", "jelly-ball#=FFD75E", "jelly-ball#=FF8FB0"];

    /// <summary>
    /// The child hears what a word means and how it is used, answers a question with it aloud, and lets jelly drop into a crate for it.
    /// </summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity VocabularioDeLecturaIntroduccionG3to5() => Stage.Activity<VocabularioDeLecturaIntroduccionG3to5>(s =>
    {
        var (play, guide) = (s._gameplayFSM, Cast.Guide().At(222, 104));
        Var<string> word = s.Text(q => q.TargetWord), synonym = s.Text(q => q.TargetSynonym), sentence = s.Text(q => q.ExampleSentence),
            question = s.Text(q => q.TargetQuestion), skill = s.Text(q => q.SkillName);

        AskedQuestion answers = guide.Asks("Contesta.", most: 300), asks = guide.Asks("Toca un tubo.", most: 300);
        var picture = new WordPicture { _picture = new() { Size = new(0.9f) }, _word = Prompts.Heard()._word };
        picture._word.IsOn = false;
        WordPicture named = Shown(52), meaning = Shown(33), used = Shown(32, 360, 96), asked = Shown(28, 372, 90);
        var card = Paper.Card(408, 548, 36,
            new SceneObject("Picture") { picture._picture }.Beside(0, -74), picture._word.Object, named._word.Object.Beside(0, 1),
            s._synonymPlace = Paper.Panel(250, 46, 18, "#E3EDFF").Beside(0, 62), meaning._word.Object.Beside(0, 62),
            used._word.Object.Beside(0, 138), asked._word.Object.Beside(0, 224));
        foreach (var text in (WordPicture[])[picture, named, meaning, used, asked]) card.Add(text);

        SceneObject[] tubes = [.. new[] { 690, 860, 1030 }.Select(Tube)];
        var pipes = Stage.Group("Tubes", tubes);
        s.jellyBallPrefab = new("Jelly") { Art.Of(_balls[0], 72), new CircleCollider(0.27f),
            new Weight { _gravity = 0.45f, _bounce = 0.55f, _friction = 0.1f } };
        s.jellyBallPrefab.IsActive = false;
        s._jellyLooks = [.. _balls.Select(ball => Art.Of(ball, 72).Get<Sprite>()!.Picture!)];
        SceneObject[] crates = [.. new[] { 680, 800, 920, 1040 }.Select(Crate)];
        s._availableSlots = [.. crates.Select(crate => crate.Get<JellyCrate>()!)];

        var picked = play.Thing("Picked");
        var clips = Enumerable.Range(1, 4).Select(i => play.Declare<AudioClip?>($"Clip{i}")).ToArray();
        WordPicture connection = Prompts.Heard(), explanation = Prompts.Heard();
        SceneObject[] page = [card.At(364, 314), connection.Object, explanation.Object];
        var speaks = Recordings.Speaks(s, asked, "Listen. Then tap the microphone, and answer.",
            es: "Escucha. Luego toca el micrófono y contesta.", skill, question, called: word);
        speaks.BeforeShow(new Hide(pipes), Call(picture, p => p.Show(s.Text(q => q.TargetWordGraphicAltText))),
            Call(picture, p => p.Describe(s.Text(q => q.TargetWordGraphicAltText))), Call(named, n => n.Show(word)),
            Call(meaning, m => m.Show(synonym)), Call(used, u => u.Show(sentence)),
            Call(connection, c => c.Show(s.Text(q => q.SynonymConnection))),
            Call(explanation, e => e.Show(s.Text(q => q.TargetExplanation))));
        speaks.Ask =
        [
            Call(connection, c => c.Clip, clips[0]), Call(explanation, e => e.Clip, clips[1]), Call(used, u => u.Clip, clips[2]),
            Call(asked, a => a.Clip, clips[3]),
            .. Voice.Asks(play, "Listen. Then tap the microphone, and answer.", es: "Escucha. Luego toca el micrófono y contesta.", clips),
        ];
        var machine = Stage.Group("Machine",
        [
            Paper.Panel(520, 560, 36, "#FFF5F8").At(860, 318), Paper.Panel(488, 528, 24, "#FFE3EA").At(860, 318), .. Bumpers(), .. crates,
            s.jellyBallPrefab.At(860, 150),
            Stage.Group("Fronts", new[] { 680, 800, 920, 1040 }.Select(x => Art.Of("jelly-crate#front", 112).At(x, 518))),
            .. crates.Select(crate => crate.Get<JellyCrate>()!._lid), pipes, .. Walls(),
        ]);
        var drops = new Exercise(skill)
        {
            Name = "Drop", IsJudged = false, Ask = Voice.Asks(play, "Very good! Now tap a tube.", es: "¡Muy bien! Ahora toca un tubo."),
            Answer = [new WaitForAnyInput { ParentObject = pipes, StoreClickedGameObject = picked }],
            Judge = Exercises.RecordFree(word, word), Tell = [Call(s, s => s.Drop(picked))],
            Things = [.. page, machine, asks.Object],
        };
        drops.BeforeShow(new Show(pipes)); // nobody comes to them with keys before
        SceneObject microphone = Art.Of("studio-microphone", 380).At(860, 330),
            veil = Paper.Panel(488, 528, 24, ((Color)"#FFE3EA").WithAlpha(0.88f)).At(860, 318);
        microphone.Records();
        return Stage.Play(s, guide, speaks.In([.. page, machine, veil, microphone, answers]), drops);
    });

    static WordPicture Shown(float size, float width = 340, float height = 0) =>
        new() { _word = Texts.Fitting(size, width, height).Reads().Get<Label>()! };

    static SceneObject Tube(int x, int i)
    {
        var tube = Controls.Touchable($"Tubo {i + 1}", 92, 74, 18);
        foreach (var part in (SceneObject[])[Paper.Panel(92, 74, 14, "#DCE5F3"), Paper.Panel(64, 16, 8, "#B9C7DE").Beside(0, 38)])
            tube.Add(part);
        return tube.Reads($"Tubo {i + 1}").At(x, 88);
    }

    static SceneObject Crate(int x)
    {
        var crate = Stage.Group("Crate", Art.Of("jelly-crate#back", 112)).At(x, 518);
        var lid = Art.Of("jelly-crate-closed#lid", 112).At(x, 518);
        lid.Add(new BoxCollider(1, 0.2f) { Offset = new(0, 0.36f) });
        lid.Add(new Weight { _isFixed = true, _bounce = 0.6f });
        lid.IsActive = false;
        crate.Add(new JellyCrate { _lid = lid });
        return crate;
    }

    static IEnumerable<SceneObject> Bumpers() =>
        new[] { (775, 216), (945, 216), (690, 298), (860, 298), (1030, 298), (710, 380), (1010, 380) }
        .Select(place => new SceneObject("Bumper")
        {
            Art.Of("jelly-bumper", 61), new CircleCollider(0.2f), new Weight { _isFixed = true, _bounce = 0.7f },
        }.At(place.Item1, place.Item2));

    /// <summary>Makes the walls around the board, and between the crates.</summary>
    static IEnumerable<SceneObject> Walls()
    {
        foreach (var x in (int[])[606, 1114]) yield return Wall(0.2f, 6, x, 300);
        foreach (var x in (int[])[740, 860, 980]) yield return Wall(0.06f, 0.6f, x, 510);
        yield return Wall(5, 0.2f, 860, Ground);

        static SceneObject Wall(float width, float height, int x, int y) =>
            new SceneObject("Wall") { new BoxCollider(width, height), new Weight { _isFixed = true, _bounce = 0.2f } }.At(x, y);
    }
}
