using NV.Activities.dividiendosonidosintroduccion;


namespace NV.Baker.Spanish;

/// <summary>Words that are taken apart, part by part.</summary>
static class TakingApart
{
    /// <summary>
    /// An introduction to words in parts, short ones first: with each tap the next one comes off, and in the end the whole word is seen.
    /// </summary>
    /// <param name="end">Where the whole word is seen then.</param>
    /// <param name="part">What a part is called in the script's variables: "Sounds".</param>
    /// <param name="glad">What else shows the word, or plays along in the end.</param>
    public static IEnumerable<SceneObject> TakeApart<T>(SplitIntroduction<T> script, Sketch picture, TakenApart apart, string part,
        (float X, float Y) end, AskedQuestion asks, string say, string es, params Layer[] glad) where T : new()
    {
        var play = script._gameplayFSM;
        var count = play.Int("num" + part);
        Var<string> word = play.Text("targetWord"), rest = play.Text("Rest");
        Var<string[]> parts = play.Declare<string[]>(part.ToLowerInvariant(), []);
        play.Int("questionNumber");
        var written = Texts.Fitting(64, 250);
        written.Add(new SmartText());
        var (mascot, whole) = (picture.Mascot, Boards.JudgedCard(290, 104, written));
        whole.Object.At(end.X, end.Y);
        var clip = play.Declare<AudioClip?>("WordClip");
        play.States = States.OneAfterTheOther(script.InOrder(), mascot, isTest: false, introduction: [], (_, _) =>
        [
            new("Deal")
            {
                Call(mascot, m => m.Feel(MascotMood.Neutral)), new Hide(whole.Object), Call(apart, a => a.Begin(word, parts)),
                Call(asks, a => a.Show(word)), glad.Select(layer => layer.Show).OfType<MachineAction>(), Then("Parts"),
            },
            .. States.PartByPart(play, apart._rest, count, [Call(asks, a => a.Clip, clip), .. Voice.Asks(play, say, es, clip)],
                number => [Call(script, s => s.ResetRockText(number), rest), Call(apart, a => a.TakeOff(rest))], "Whole"),
            new("Whole")
            {
                new SetProgress { Value = ProgressState.Correct }, Call(mascot, m => m.Feel(MascotMood.Happy)), new Show(whole.Object),
                Call(written.Get<SmartText>()!, t => t.SetText(word, true)), Call(whole, w => w.ShowRight()),
                glad.Select(layer => layer.Tell).OfType<MachineAction>(), Call(asks, a => a.Say()), new Delay(2), Then("Following"),
            },
        ]);
        return [.. picture.Layers.Select(layer => layer.Root), asks.Object, apart.Object, whole.Object];
    }

    /// <summary>A thing of the art in its own size, with room for a part of a word.</summary>
    public static SceneObject PartOn(string thing)
    {
        var (look, place) = (Art.Of(thing), ArtPlace.Of(thing)!);
        var middle = place.MiddleIn(look.Get<Sprite>()!.Size * Stage.PixelsPerUnit, scale: 1);
        var letters = Texts.Fitting(place.Height * 0.86f, place.Width - 20);
        letters.Get<Label>()!.Bold = true;
        return Stage.Group("Part", look, letters.Beside(middle.X, middle.Y));
    }

    /// <summary>Lets parts be tapped as one, and finds room for them and for their row.</summary>
    /// <param name="place">Of the middle of what is whole, where it stands.</param>
    /// <param name="size">Of a part.</param>
    /// <param name="color">Of the chips that fly off.</param>
    /// <param name="steps">From one part to the next: see <see cref="TakenApart"/>.</param>
    public static TakenApart Together(this TakenApart apart, string name, (float X, float Feet) place, Vector2 size, Color color,
        float[] steps, params SceneObject[] parts)
    {
        const float Room = 520, RowStart = 168, RowWidth = 528, RowStep = 169;
        apart._rest = new SceneObject(name)
        {
            Stage.Group("Face", parts), new BoxCollider(), new Clickable(), new CorrectAnswer { AdvanceActivity = true },
        }.At(place.X, place.Feet).Reads();
        (apart._first, apart._between, apart._last) = (parts[0], parts[1..^1], parts[^1]);
        (apart._size, apart._steps, apart._room) = (size / Stage.PixelsPerUnit, [.. steps.Select(step => step / Stage.PixelsPerUnit)],
            Room / Stage.PixelsPerUnit);
        (apart._rowStart, apart._rowWidth, apart._rowStep) = ((RowStart - Stage.MiddleX) / Stage.PixelsPerUnit,
            RowWidth / Stage.PixelsPerUnit, RowStep / Stage.PixelsPerUnit);
        apart._chips = Chips(color, size.X / 2);
        Stage.Group("Parts", apart._rest, apart._chips.Object).Add(apart);
        return apart;
    }

    /// <summary>Makes the chips, which fly to all sides, and fall.</summary>
    static Animator Chips(Color color, float reach)
    {
        const int Count = 8;
        const float Out = 0.25f, End = 0.8f, Fall = 130;
        SceneObject[] chips = [.. Enumerable.Range(0, Count)
            .Select(i => Paper.Panel(12 + i % 3 * 4, 12 + i % 2 * 5, 3, color).Turned(i * 35))];
        foreach (var chip in chips) chip.LocalScale = new(0, 0, 1);
        return Stage.Group("Chips", chips).Does(("right", [.. chips.SelectMany((chip, i) =>
        {
            var (right, up) = MathF.SinCos((i + 0.5f) * MathF.Tau / Count);
            var far = new Vector3(right, up, 0) * reach * (1 + i % 3 * 0.25f) / Stage.PixelsPerUnit;
            return (ClipKeys[])
            [
                new ScaleKeys(chip, (0, 0), (0.01f, 1), (Out, 1), (End, 0)),
                new PositionKeys(chip, (0, default), (Out, far), (End, far * 1.2f - new Vector3(0, Fall / Stage.PixelsPerUnit, 0))),
            ];
        })]));
    }
}
