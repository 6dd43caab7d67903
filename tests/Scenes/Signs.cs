namespace NV.Baker.Tests;

/// <summary>Answers on things: what each motion of the kit looks like after a second, and each layout.</summary>
static class Signs
{
    [Recipe]
    static ProgramScene AllMotions()
    {
        (string Thing, Motion Motion)[] all =
        [
            ("snail", Motions.Hop), ("turtle", Motions.Shake), ("robot", Motions.Dance), ("star-word", Motions.Spin),
            ("cloud-word", Motions.FallDown), ("hot-air-balloon", Motions.FlyAway), ("kite", Motions.Rise), ("balloon", Motions.Pop),
            ("birdhouse", Motions.Swing), ("jar", Motions.LightUp), ("train-car", Motions.DriveLeft),
            ("present", Motions.Becomes("present-open")),
            ("lantern", Motions.Becomes("lantern-light", 200)), ("egg", Motions.Becomes("egg-hatched").And(Motions.Hop)),
            ("sailboat", Motions.DriveOff),
        ];
        var things = all.Select((entry, i) =>
        {
            Spot spot = new(120 + i % 6 * 208, 220 + i / 6 * 230);
            return Boards.Signs(entry.Thing, 195, entry.Motion, layout: new(_ => [spot]), count: 1)._cards[0];
        }).ToList();
        foreach (var thing in things) thing._word.Text = "cat";
        var play = new StateMachine("Play");
        play.States =
        [
            new("Wait") { new Delay(1), Then("Move") },
            new("Move") { things.Select(thing => Call(thing._game!, g => g.Play("right", 0))) },
        ];
        return new("AllMotions") { Art.Background("sky"), things.Select(thing => thing.Object), play };
    }

    [Recipe]
    static ProgramScene OnTwoSides() =>
        Played("OnTwoSides", "castle", Boards.Signs("door", 320, Motions.Becomes("door-open"), layout: Layouts.OnTwoSides(), count: 2));

    [Recipe]
    static ProgramScene WithPictures() =>
        Played("WithPictures", "train-station",
            Boards.Signs("mailbox", 200, Motions.Becomes("mailbox-open"), shows: Shows.Picture, above: true));

    [Recipe]
    static ProgramScene PicturesOnThings() =>
        Played("PicturesOnThings", "workshop", Boards.Signs("clipboard", 340, Motions.Hop, layout: Layouts.InARow(560),
            shows: Shows.Picture));

    [Recipe]
    static ProgramScene WithSounds() =>
        Played("WithSounds", "snow", Boards.Signs("snowman", 220, Motions.Becomes("snowman-happy"), shows: Shows.Sound));

    [Recipe]
    static ProgramScene OnThingsOfTheirOwn() =>
        Played("OnThingsOfTheirOwn", "lagoon",
            Boards.Signs("frog", 220, Motions.Hop, layout: Layouts.InARow(520).On("lily-pad", 96, sunk: 40)));

    [Recipe]
    static ProgramScene BecomingHigher()
    {
        var rocket = Boards.Signs("rocket", 320, Motions.Becomes("rocket-flying"), count: 1)._cards[0];
        var play = new StateMachine("Play");
        play.States = [new("Wait") { new Delay(1), Then("Move") }, new("Move") { Call(rocket._game!, g => g.Play("right", 0)) }];
        return new("BecomingHigher") { Art.Background("city"), rocket.Object, play };
    }

    /// <summary>The question is below what hangs in the air.</summary>
    [Recipe]
    static ProgramScene Floating()
    {
        var mascot = Cast.Mascot().At(330, 540);
        var asks = mascot.Asks("Where is the …?");
        var balloons = Boards.Signs("hot-air-balloon", 300, Motions.FlyAway, layout: Layouts.Floating(420), count: 4);
        var scene = Played("Floating", "sky", balloons, mascot.Object, asks.Object);
        scene.Add(new StateMachine("Ask") { States = [new("Ask") { Call(asks, a => a.Show("cat")) }] });
        return scene;
    }

    /// <summary>Shows the right answer after a second.</summary>
    internal static ProgramScene Played(string name, string place, ChoiceBoard board, params SceneObject[] question)
    {
        var play = new StateMachine("Play");
        play.States =
        [
            new("Deal") { Call(board, b => b.DealAll("", "cat", new[] { "cat", "elephant", "sun", "dog", "hat", "fish" })), Then("Wait") },
            new("Wait") { new Delay(1), Then("Right") }, new("Right") { Call(board, b => b.ShowRight()) },
        ];
        return new(name) { Art.Background(place), question.Length > 0 ? question : [Paper.Asks("Tap the cat!")], board.Object, play };
    }
}
