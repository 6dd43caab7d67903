namespace NV.Baker.Spanish;

/// <summary>The train of the activities with words of books.</summary>
static class Metro
{
    /// <summary>Where a leaf of a door ends, from the middle of its car, in the art.</summary>
    const float Leaf = 122, Overlap = 2;

    const float Way = 1300 / Stage.PixelsPerUnit, Seconds = 0.9f;

    /// <summary>Lets the doors of a car shut.</summary>
    public static IEnumerable<ClipKeys> Shuts(Moving car) => Slide(car, (0, 0), (0.4f, 1));

    /// <summary>Lets the doors of a car open.</summary>
    public static IEnumerable<ClipKeys> Opens(Moving car) => Slide(car, (0, 1), (0.4f, 0));

    /// <summary>Lets another train come in with each word, and leave when its door was found.</summary>
    /// <param name="passenger">Leaves with it.</param>
    public static Exercise RollsOn(this Exercise exercise, SceneObject passenger, params SceneObject[] train)
    {
        const float Moment = 0.4f;
        exercise.BeforeShow(Roll(train, Way, 0, 0));
        exercise.AfterShow(Roll(train, 0, Seconds, 0.05f));
        exercise.AfterTell(Roll([.. train, passenger], -Way, Seconds, Moment));
        return exercise;
    }

    /// <summary>Lets the train bring the passenger back from the right, after the last word.</summary>
    public static State[] ComesBack(SceneObject passenger, params SceneObject[] train) =>
    [
        new("Turn") { Roll([.. train, passenger], Way, 0, 0), Then("Come back") },
        new("Come back") { Roll([.. train, passenger], 0, Seconds, 0.05f), Then("End") },
    ];

    static IEnumerable<MachineAction> Roll(SceneObject[] things, float right, float seconds, float after) =>
        things.Select(thing => new MoveTo
        {
            Target = thing, Position = thing.Position + new Vector3(right, 0, 0), Seconds = seconds, After = after, Ease = Ease.InOutSine,
        });

    /// <param name="keys">How much of the door is shut, and when.</param>
    static IEnumerable<ClipKeys> Slide(Moving car, params (float At, float Shut)[] keys)
    {
        foreach (var (leaf, side) in new[] { ("leafL", -1), ("leafR", 1) })
        {
            var door = Art.Of("metro-doors#" + leaf, car.Size.Y);
            car.Body.Add(door);
            (door.LocalScale, door.LocalPosition) = (Narrowed(keys[0].Shut), Place(keys[0].Shut));
            yield return new ScaleKeys(door, [.. keys.Select(key => (key.At, Narrowed(key.Shut)))]);
            yield return new PositionKeys(door, [.. keys.Select(key => (key.At, Place(key.Shut)))]);

            static Vector3 Narrowed(float shut) => new(shut, 1, 1);
            Vector3 Place(float shut) => new(side * (Leaf * (1 - shut) - Overlap) * car.Scale / Stage.PixelsPerUnit, 0, 0);
        }
    }
}
