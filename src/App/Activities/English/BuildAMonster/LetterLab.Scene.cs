using NV.Activities.BuildAMonster;

namespace NV.Baker.English;

/// <summary>A place where letters that are found bring a figure together.</summary>
static class LetterLab
{
    /// <summary>How high the middle of each part is above the figure's feet, and its size, in pixels of the art.</summary>
    static readonly (string Part, float Up, float Height)[] _parts =
        [("legs", 65, 130), ("body", 210, 200), ("arms", 213, 190), ("head", 375, 210)];

    /// <param name="kind">"monster" or "robot".</param>
    /// <param name="feet">Where it stands, and how large it is.</param>
    /// <param name="prompts">What is said for each part.</param>
    public static IEnumerable<SceneObject> Play(StateMachine play, BuildAMonster script, Sketch picture, string kind, float feet,
        float size, Motion right, AskedQuestion asks, AskedQuestion picks, string[] prompts)
    {
        const int Each = 5;
        var slots = _parts.Select(part => Art.Of($"{kind}-{part.Part}-1", part.Height * size).Beside(0, -part.Up * size)).ToArray();
        var figure = Stage.Group("Figure", slots[2], slots[0], slots[1], slots[3]).At(640, feet);
        var letters = picture.Answers("answer", right);
        letters._isMixed = true;
        foreach (var card in letters._cards) (card._isSilent, card._word.Face) = (true, new("Andika Bold")); // the script says them
        var parts = Boards.Figures<ChoiceBoard>(Motions.Hop, [.. letters._cards
            .Select(card => card.Object.LocalPosition * Stage.PixelsPerUnit)
            .Select(place => new Figure(kind + "-head-1", 134, 640 + place.X, 360 - place.Y + 86))]);
        foreach (var card in parts._cards)
        {
            card._isSilent = true;
            if (kind == "robot") card.Object.FindBelow("ground-shadow")!.IsActive = false; // its parts float
        }
        SceneObject above = Circle("#DCE9FF"), place = new("Place") { Circle(Colors.White.WithAlpha(0.25f)), above,
            new BoxCollider(1.6f, 1.4f), new DropZone(), new ShownWhileAbove { _shown = above } };
        above.IsActive = false;
        parts.GoTo(place);

        (script.MonsterMode, script._words, script._sprites) = (kind == "monster", letters, parts);
        (script._completeMonster, script._origin, script._place) = (slots, figure, place.Get<DropZone>()!);
        (script._legs, script._bodies, script._arms, script._heads) = (All("legs"), All("body"), All("arms"), All("head"));
        script._happyHeads = All("head", "-happy");

        Var<string> name = play.Text("LetterName"), skill = play.Text("Skill"), given = play.Text("GivenName"),
            prompt = play.Text("Prompt"), remark = play.Text("Remark");
        Var<int> turn = play.Int("Question"), round = play.Int("Round");
        var picked = play.Thing("Picked");
        Var<string[]> said = play.Declare<string[]>("Prompts", ["", .. prompts]), names = play.Declare<string[]>("PartNames", []),
            none = play.Declare<string[]>("None", []);
        Rounds rounds = new()
        {
            Play = play, SetUp = dataset => Call(script, s => s.SetupData(dataset)), Total = play.Int("Turns"),
            CountQuestions = turns => Call(script, s => s.Turns, turns), CountAnswers = answers => Call(script, s => s.Turns, answers),
            Number = number => Call(script, s => s.NumberOf(number), number),
        };

        var finds = letters.Ask(rounds, asks, "Find the letter", es: "Busca", skill, name, Call(script, s => s.SetChoices()),
            Call(script, s => s.SkillName, skill), Call(script, s => s.TargetAudioName, name));
        finds.AfterWrong(Call(script, s => s.SoundOf(picked!), given), Call(picture.Mascot, m => m.Say(given)));
        finds.AfterTell(Call(picture.Mascot, m => m.Say(name)), Call(script, s => s.Remark, remark));
        finds.Remark = [Call(picture.Mascot, m => m.Say(remark))];

        var builds = parts.Ask(rounds, picks, "Pick a part", es: "Elige una parte", skill, prompt,
            Call(script, s => s.RoundOf(turn), round), new Pick(said, round, prompt), Call(script, s => s.SetupDragPartMode(round)),
            Call(script, s => s.PartNames, names), Call(parts, p => p.DealSeveral("", names, none)));
        var clip = play.Declare<AudioClip?>("WordClip");
        builds.IsPractice = true; // whichever the child likes
        builds.Ask =
        [
            Call(picks, p => p.Clip, clip), new SayInstruction { English = Voice.Say("Pick a part"), Spanish = Voice.Di("Elige una parte"),
                Words = [clip], OnlyWords = true, WaitForCompletion = false },
        ];
        builds.Tell = [Call(script, s => s.AddPart(picked))];
        return Stage.Play(rounds, picture.Mascot, finds.In(picture, figure),
            builds.In([.. picture.Layers.Where(layer => layer.Thing != letters.Object), figure]));

        static SceneObject Circle(Color color) =>
            Art.Shaped("Circle", new(184, 184, 92, color) { Edge = 5, EdgeColor = Colors.BlueColor, IsDotted = true });

        Picture[] All(string part, string state = "") => [.. Enumerable.Range(1, Each).Select(i => (Picture)$"{kind}-{part}-{i}{state}")];
    }
}
