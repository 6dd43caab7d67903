namespace NV.Baker.Tests;

/// <summary>Answers on things: what each motion of the kit looks like after a second, and each layout.</summary>
static class Signs
{
    [Recipe]
    static ProgramScene Motions()
    {
        (string Thing, Motion Motion)[] all =
        [
            ("snail", Stage.Hop), ("turtle", Stage.Shake), ("robot", Stage.Dance), ("star-word", Stage.Spin), ("ladybug", Stage.Grow),
            ("cloud-word", Stage.FallDown), ("hot-air-balloon", Stage.FlyAway), ("kite", Stage.Rise), ("fish", Stage.Splash),
            ("balloon", Stage.Pop),
            ("birdhouse", Stage.Swing), ("jar", Stage.LightUp), ("train-car", Stage.DriveLeft), ("present", Stage.Becomes("present-open")),
            ("lantern", Stage.Becomes("lantern-light", 200)), ("egg", Stage.Becomes("egg-hatched").And(Stage.Hop)),
            ("ball", Stage.RollOff), ("sailboat", Stage.DriveOff),
        ];
        var things = all.Select((entry, i) =>
        {
            Spot spot = new(120 + i % 6 * 208, 220 + i / 6 * 230);
            return Stage.Signs(entry.Thing, 195, entry.Motion, layout: new(_ => [spot]), count: 1)._cards[0];
        }).ToList();
        foreach (var thing in things) thing._word.Text = "cat";
        var play = new StateMachine("Play");
        play.States =
        [
            new("Wait") { new Delay(1), Then("Move") },
            new("Move") { things.Select(thing => Call(thing._game!, g => g.Play("right", 0))) },
        ];
        return new("Motions") { Stage.Background("sky"), things.Select(thing => thing.Object), play };
    }

    [Recipe]
    static ProgramScene OnShelves() =>
        Played("OnShelves", "kitchen", Stage.Signs("jar", 200, Stage.Becomes("jar-fireflies"), layout: Stage.OnShelves(), count: 4));

    [Recipe]
    static ProgramScene AlongAPath() =>
        Played("AlongAPath", "lagoon", Stage.Signs("stepping-stone", 130, layout: Stage.AlongAPath(), count: 5));

    [Recipe]
    static ProgramScene InACircle() =>
        Played("InACircle", "circus-tent", Stage.Signs("ball", 140, Stage.Spin, layout: Stage.InACircle(), count: 6));

    [Recipe]
    static ProgramScene OnTwoSides() =>
        Played("OnTwoSides", "castle", Stage.Signs("door", 320, Stage.Becomes("door-open"), layout: Stage.OnTwoSides(), count: 2));

    [Recipe]
    static ProgramScene Scattered() =>
        Played("Scattered", "library", Stage.Signs("sticky-note", 200, Stage.Grow, layout: Stage.Scattered(), count: 4));

    [Recipe]
    static ProgramScene WithPictures() =>
        Played("WithPictures", "train-station",
            Stage.Signs("mailbox", 200, Stage.Becomes("mailbox-open"), shows: Shows.Picture, above: true));

    [Recipe]
    static ProgramScene PicturesOnThings() =>
        Played("PicturesOnThings", "workshop", Stage.Signs("clipboard", 340, Stage.Hop, layout: Stage.InARow(560), shows: Shows.Picture));

    [Recipe]
    static ProgramScene WithSounds() =>
        Played("WithSounds", "snow", Stage.Signs("snowman", 220, Stage.Becomes("snowman-happy"), shows: Shows.Sound));

    [Recipe]
    static ProgramScene OnThingsOfTheirOwn() =>
        Played("OnThingsOfTheirOwn", "lagoon",
            Stage.Signs("frog", 220, Stage.Splash, layout: Stage.InARow(520).On("lily-pad", 96, sunk: 40)));

    [Recipe]
    static ProgramScene BecomingHigher()
    {
        var rocket = Stage.Signs("rocket", 320, Stage.Becomes("rocket-flying"), count: 1)._cards[0];
        var play = new StateMachine("Play");
        play.States = [new("Wait") { new Delay(1), Then("Move") }, new("Move") { Call(rocket._game!, g => g.Play("right", 0)) }];
        return new("BecomingHigher") { Stage.Background("city"), rocket.Object, play };
    }

    /// <summary>The question is below what hangs in the air.</summary>
    [Recipe]
    static ProgramScene Floating()
    {
        var mascot = Stage.LiveMascot().At(330, 540);
        var asks = mascot.Asks("Where is the …?");
        var balloons = Stage.Signs("hot-air-balloon", 300, Stage.FlyAway, layout: Stage.Floating(420), count: 4);
        var scene = Played("Floating", "sky", balloons, mascot.Object, asks.Object);
        scene.Add(new StateMachine("Ask") { States = [new("Ask") { Call(asks, a => a.Show("cat")) }] });
        return scene;
    }

    /// <summary>Shows the right answer after a second.</summary>
    static ProgramScene Played(string name, string place, ChoiceBoard board, params SceneObject[] question)
    {
        var play = new StateMachine("Play");
        play.States =
        [
            new("Deal") { Call(board, b => b.DealAll("", "cat", new[] { "cat", "elephant", "sun", "dog", "hat", "fish" })), Then("Wait") },
            new("Wait") { new Delay(1), Then("Right") }, new("Right") { Call(board, b => b.ShowRight()) },
        ];
        return new(name) { Stage.Background(place), question.Length > 0 ? question : [Stage.Asks("Tap the cat!")], board.Object, play };
    }
}
