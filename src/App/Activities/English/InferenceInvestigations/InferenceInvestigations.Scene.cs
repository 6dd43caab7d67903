using NV.Activities.InferenceInvestigations;

namespace NV.Baker.English;

static class InferenceInvestigationsScene
{
    /// <summary>What tiles say of long clues.</summary>
    static readonly Dictionary<string, string> _short = new()
    {
        ["She saw that swallows tilt one wing just before they turn"] = "swallows tilt one wing",
        ["something rose from behind the roof"] = "it rose behind the roof",
        ["It was blue, lopsided, and clearly built in a hurry"] = "clearly built in a hurry",
        ["Bruno listened with his head tilted"] = "Bruno tilted his head",
        ["you will hear him crow the first four notes of a march"] = "he will crow a march",
        ["The staircase was wide, empty, and dreadfully quiet"] = "an empty, quiet staircase",
        ["Neighbors who had talked for three days nodded politely and walked by"] = "neighbors walked by",
    };

    /// <summary>The student finds the clues in a passage that answer a question, and learns to infer what a text doesn't say.</summary>
    [Recipe("3-12", Trains.Texts)]
    static Activity InferenceInvestigations() => Stage.Activity<InferenceInvestigations>("polar-night#!flakes", s =>
    {
        (float X, float Y)[] steps = [(320, 558), (326, 450), (320, 342)]; // the last one is always beside the den
        var finds = Passage.Finds([.. steps.Select((_, i) => steps[^(i + 1)..].Select(step =>
            Passage.Find(Art.Of("paw-place", 108), "paw-clue", 108, step.X, step.Y)))]);
        var picture = new Sketch();
        var den = Den(picture.Puppet("den"));
        finds.With(den);
        var page = picture.Reading((818, 61, 556, 102), finds, Boards.Labels(78, (322, 306), (322, 392), (322, 478), (322, 564)),
            new(MarksPhrases: true));
        var things = Infer(s, s._introFSM = new("Introduction"), page, den,
            Call(finds, f => f.Shorten(_short.Keys.ToArray(), _short.Values.ToArray())));
        s._gameplayFSM.States = [.. s._gameplayFSM.States, new("HoverAndLeave") { Voice.Say("There are more clues. Tap them in the text.",
            es: "Hay más pistas. Tócalas en el texto."), Then("Find: More") }];
        return things.Prepend(Snow());
    });

    /// <summary>Makes the snow, which falls all the time: below the flakes that leave the picture come the same again.</summary>
    static SceneObject Snow()
    {
        const float way = 600, seconds = 16;
        SceneObject near = Art.PartOfPlace("polar-night#flakes", 640, 360),
            next = Art.PartOfPlace("polar-night#flakes", 640, 360 - way),
            snow = Stage.Group("Snow", near, next);
        var falls = Motions.Moves(snow, (0, 0, 0), (seconds, 0, way));
        falls.Ease = Ease.Linear;
        return snow.Always(falls);
    }

    /// <summary>
    /// Before the first passage two examples are tried out; then its clues are found, and what follows from them is chosen.
    /// </summary>
    /// <param name="home">Of whoever is looked for. It "opens" once the answer is known.</param>
    /// <param name="begin">Comes before the clues are looked for.</param>
    internal static IEnumerable<SceneObject> Infer(DatasetScript s, StateMachine intro, Reading page, Animator? home = null,
        params MachineAction[] begin)
    {
        var play = s._gameplayFSM;
        Var<string> skill = play.Text("SkillName"), passage = play.Text("Passage"), question = play.Text("InferencePrompt");
        Var<string[]> clues = play.Declare<string[]>("Clues", []), others = play.Declare<string[]>("NoClues", []);
        var find = Passage.Find(play, page, skill, "Tap the clues.", es: "Toca las pistas.",
            Call(page.Text, t => t.OfferClues(passage, clues, others)),
            question);
        var infer = Passage.Choose(play, page, skill, "What do the clues tell you?", es: "¿Qué te dicen las pistas?", question,
            play.Text("CorrectAnswer"), play.Text("Distractor1"), play.Text("Distractor2"), play.Text("Distractor3"));
        var isOnClues = play.Bool("isOnCueSelectionScreen");
        find.Helps = Voice.Hint("A clue helps to answer the question.", es: "Una pista ayuda a contestar la pregunta.");
        infer.Helps = Voice.Hint("Which answer fits all the clues?", es: "¿Qué respuesta va con todas las pistas?");
        find.BeforeShow(begin);
        if (home is not null)
            (infer.Wrong, infer.Tell) = ([.. infer.Wrong, Call(home, h => h.Play("wrong"))],
                [.. infer.Tell, Call(home, h => h.Play("opens"))]);
        find.BeforeAnswer(new Set(isOnClues, true));
        find.BeforeJudge(new Set(isOnClues, false));
        var things = Passage.Search(s, page, [find, infer], Passage.TriesOut(play, intro, page, "Next", [Call(s, s => s.SetupQuestion(1))],
            "Tap the clues.", es: "Toca las pistas.", Example(1, ""), Example(2, Of(2, "Passage"))));
        return [.. things, new(intro.Name) { intro }];

        LessonExample Example(int number, Var<string> text) => new(Of(number, "InferenceQuestion"), text,
            [.. new[] { 1, 2, 3 }.Select(i => (Of(number, $"Clue{i}"), Of(number, $"Knowledge{i}")))], Of(number, "InferenceAnswer"));
        Var<string> Of(int number, string part) => intro.Text($"IntroExample{number}{part}");
    }

    /// <summary>Makes the den: somebody blinks in there at each clue, hides from whatever is wrong, and comes out in the end.</summary>
    static Animator Den(Puppet den)
    {
        const float hidden = 1;
        den.Part("snow,hole");
        var eyes = den.Part("eyes", 165, 176);
        var yeti = den.Part("yeti,snowballs", 165, 244, "open");
        yeti.LocalScale = new(0, 0, 1);
        Vector3 open = Vector3.One, shut = new(1, 0.1f, 1);
        return den.Object.Does(
            ("right", [new ScaleKeys(eyes, (0, open), (0.08f, shut), (0.16f, open), (0.35f, open), (0.43f, shut), (0.51f, open))]),
            ("wrong", [new ScaleKeys(eyes, (0, open), (0.1f, shut), (0.11f, default), (hidden, default), (hidden + 0.01f, shut),
                (hidden + 0.15f, open))]),
            ("opens", [new ScaleKeys(yeti, (0, 0.3f), (0.45f, 1)) { Ease = Ease.OutBack }, new ScaleKeys(eyes, (0, 0))]));
    }
}
