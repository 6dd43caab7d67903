using NV.Rewards;

namespace NV.Baker.Rewards;

static class EndOfSessionScene
{
    static readonly (Color Color, string Name)[] _bitColors =
    [
        ("#4C9BFF", "Blue bits"), ("#5CD68D", "Green bits"), ("#FF7B6E", "Red bits"), ("#C9D3E4", "Silver bits"),
        ("#FFD05A", "Yellow bits"), ("#FF9F45", "Orange bits"),
    ];

    [Recipe]
    static Activity EndOfSession() => Farewell("EndOfSession", Voice.Say, "Good-bye{0}!", "See you soon!", ["word", "book", "activity"],
        "time", "words", "books", "activities");

    [Recipe]
    static Activity EndOfSessionEsp() =>
        Farewell("EndOfSessionEsp", Voice.Di, "¡Adiós{0}!", "¡Hasta pronto!", ["palabra", "libro", "actividad"],
            "tiempo", "palabras", "libros", "actividades");

    /// <summary>
    /// Where a session ends when its time is used up: the student sees itself, and what it has done today. "Next" signs it out.
    /// </summary>
    static Activity Farewell(string name, Func<string, AudioClip> say, string farewell, string soon, string[] ones,
        params string[] names)
    {
        var title = Texts.Title("", 60, Colors.White, alignment: TextAlignment.Left).Fits(460, 80);
        title.Get<Label>()!.Wrap = true; // long names take two lines
        var totals = new SessionTotals();
        StateMachine controller = new("Controller"), boxes = new("Boxes"), bar = new("Bar");
        var figure = AvatarParts.Figure(new EOS_AvatarLoader
        {
            _controllerFSM = controller, _completedBoxesFSM = boxes, _tallyingBarBitsFSM = bar, _titleText = title.Get<Label>(),
            _farewell = farewell,
        }, 410);

        var time = controller.Text("TimeSpent");
        controller.States =
        [
            new("Tally") { Call(figure, f => f.GetSessionData()), Call(totals, t => t.ShowTime(time)), new Send("Show", boxes),
                new Send("Show", bar), Then("Stay") },
            new("Stay") { new SetTimeoutInterval(), new SetNavBarNextButtonDisplay(),
                new NavBarPulsateButton { Button = NavButtons.CenterButton, StopPluseOn = NavBarPulsateButton.ClickPoint.ON_CLICK },
                Then("Leave") },
            new("Leave") { Call(figure, f => f.ExitComplete()) },
        ];
        Var<int> words = boxes.Int("Input_Words_Int"), books = boxes.Int("Input_Books_Int"), activities = boxes.Int("Input_Activities_Int");
        boxes.States = [new("Wait") { On("Show", "Shown") }, new("Shown") { Call(totals, t => t.ShowWork(words, books, activities)) }];
        Var<int> blue = bar.Int("BlueBitsEarned_Int"), green = bar.Int("GreenBitsEarned_Int"), red = bar.Int("RedBitsEarned_Int"),
            silver = bar.Int("SilverBitsEarned_Int"), yellow = bar.Int("YellowBitsEarned_Int"), orange = bar.Int("OrangeBitsEarned_Int");
        bar.Int("BarMax_Int", 1);
        bar.States = [new("Wait") { On("Show", "Shown") },
            new("Shown") { Call(totals, t => t.ShowBits(blue, green, red, silver, yellow, orange)) }];

        var voice = say(string.Format(null, farewell, "") + " " + soon);
        var bubble = Paper.Bubble(soon, height: 80);
        bubble.Get<Sprite>()!.FlipX = true;
        SceneObject[] signs = [Art.Picture("stopwatch", 62), Paper.Panel(58, 54, 14, "#FFF3CF"), Art.Picture("badge-reading", 66),
            Art.Of("star", 60)];
        signs[1].Add(Texts.Of("abc", 27));
        Label[] numbers = [totals._time = Number(), totals._words = Number(), totals._books = Number(), totals._activities = Number()];
        SceneObject[] called = [.. names.Select(name => Texts.Of(name, 27, Colors.SoftInk, width: 165, alignment: TextAlignment.Left))];
        (totals._names, totals._ones) = ([.. called[1..].Select(name => name.Get<Label>()!)], ones);
        return new(name, dealt: "")
        {
            Art.Background("night"), Art.Picture("reward-stage").At(330, 350), figure.Object.At(330, 335), title.At(400, 77),
            bubble.At(942 - bubble.Get<Sprite>()!.Size.X * Stage.PixelsPerUnit / 2, 86), Art.Mascot("happy", 136).At(1047, 92),
            Paper.Card(584, 418, 40, [.. signs.Select((sign, i) => Stage.Group(names[i], Paper.Panel(258, 110, 28, "#EFF2FB"),
                sign.Beside(-79, 0),
                    Stage.Group("Total", numbers[i].Object.Beside(48, -18), called[i].Beside(48, 26)).Reads())
                    .Beside(i % 2 * 270 - 135, i / 2 * 124 - 126)), Bits(totals)]).At(828, 385),
            new ScreenVoice { _english = voice, _spanish = voice },
            totals, controller, boxes, bar,
        };

        static Label Number() => Texts.Title("0", 42, alignment: TextAlignment.Left).Fits(165, 56).Get<Label>()!;
    }

    static SceneObject Bits(SessionTotals totals)
    {
        const float Width = 524, Height = 28;
        var parts = _bitColors.Select(bit => Paper.Panel(Width, Height, 1, bit.Color)).ToArray();
        totals._parts = [.. parts.Select(part => part.Get<Sprite>()!)];
        totals._bits = [.. parts.Select(_ => Texts.Title("0", 28, alignment: TextAlignment.Left).Fits(48, 40).Get<Label>()!)];
        return Stage.Group("Bits", [Paper.Panel(Width, Height, Height / 2, Colors.Track),
            Stage.Group("Parts", parts).CutOut(Width, Height, Height / 2),
            .. _bitColors.Select((bit, i) =>
            {
                var gem = Art.Picture("reward-bit", 42);
                gem.Get<Sprite>()!.Color = bit.Color;
                gem.Add(Art.Picture("reward-bit-facets", 42));
                return Stage.Group("Bit", gem.Beside(-20, 0), totals._bits[i].Object.Beside(28, 0)).Reads(prefix: bit.Name)
                    .Beside((i - 2.5f) * 88, 62);
            })]).Beside(0, 93);
    }
}
