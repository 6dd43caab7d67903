using NV.Activities;

namespace NV.Baker.Tests;

/// <summary>Answers on things: what each motion of the kit looks like, and each layout.</summary>
static class Signs
{
    [Recipe]
    static ProgramScene Motions()
    {
        (string Thing, Motion Motion)[] all =
        [
            ("fox", Stage.Hop), ("snail", Stage.Shake), ("robot", Stage.Dance), ("star-word", Stage.Spin), ("ladybug", Stage.Grow), ("race-car", Stage.DriveOff),
            ("ball", Stage.RollOff), ("hot-air-balloon", Stage.FlyAway), ("kite", Stage.Rise), ("fish", Stage.Splash), ("balloon", Stage.Pop), ("target-board", Stage.Swing),
            ("cloud-word", Stage.FallDown), ("jar", Stage.LightUp), ("present", Stage.Becomes("present-open")), ("lantern", Stage.Becomes("lantern-light", 170)),
            ("egg", Stage.Becomes("egg-hatched").And(Stage.Hop)), ("train-car", Stage.DriveLeft),
        ];
        var things = all.Select((entry, i) => Stage.Signs(entry.Thing, entry.Thing == "target-board" ? 215 : 185, entry.Motion, layout: new(_ => [new(240 + i % 6 * 160, 200 + i / 6 * 190)]), count: 1)._cards[0]).ToList();
        foreach (var thing in things) thing._word.Text = "cat";
        var play = new StateMachine("Play");
        play.States = [new("Wait") { new Delay(1), Then("Move") }, new("Move") { things.Select(thing => Call(thing._game!, g => g.Play("right", 0))) }];
        return new("Motions") { Stage.Background("sky"), things.Select(thing => thing.Object), play };
    }

    [Recipe] static ProgramScene OnShelves() => Played("OnShelves", "kitchen", Stage.Signs("jar", 200, Stage.Becomes("jar-fireflies"), layout: Stage.OnShelves(), count: 4));
    [Recipe] static ProgramScene AlongAPath() => Played("AlongAPath", "lagoon", Stage.Signs("stepping-stone", 130, layout: Stage.AlongAPath(), count: 5));
    [Recipe] static ProgramScene InACircle() => Played("InACircle", "circus-tent", Stage.Signs("ball", 140, Stage.Spin, layout: Stage.InACircle(), count: 6));
    [Recipe] static ProgramScene OnTwoSides() => Played("OnTwoSides", "castle", Stage.Signs("door", 320, Stage.Becomes("door-open"), layout: Stage.OnTwoSides(), count: 2));
    [Recipe] static ProgramScene Floating() => Played("Floating", "sky", Stage.Signs("hot-air-balloon", 300, Stage.FlyAway, layout: Stage.Floating(), count: 4));
    [Recipe] static ProgramScene Scattered() => Played("Scattered", "workshop", Stage.Signs("sticky-note", 200, Stage.Grow, layout: Stage.Scattered(), count: 4));
    [Recipe] static ProgramScene WithPictures() => Played("WithPictures", "train-station", Stage.Signs("mailbox", 200, Stage.Becomes("mailbox-open"), shows: Shows.Picture, above: true));
    [Recipe] static ProgramScene WithSounds() => Played("WithSounds", "snow", Stage.Signs("snowman", 220, Stage.Becomes("snowman-happy"), shows: Shows.Sound));

    /// <summary>Shows the right answer after a second, and a wrong one after two more.</summary>
    static ProgramScene Played(string name, string place, params ChoiceBoard[] boards)
    {
        var play = new StateMachine("Play");
        play.States =
        [
            new("Deal") { boards.Select(board => Call(board, b => b.DealAll("", "cat", new[] { "cat", "elephant", "sun", "dog", "hat", "fish" }))), Then("Wait") },
            new("Wait") { new Delay(1), Then("Right") },
            new("Right") { boards.Select(board => Call(board, b => b.ShowRight())) },
        ];
        return new(name) { Stage.Background(place), Stage.Asks("Tap the cat!"), boards.Select(board => board.Object), play };
    }
}
