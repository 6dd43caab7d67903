namespace NV.Baker;

// Parts of a place that take part in what happens.
public static partial class Stage
{
    /// <summary>
    /// A group of a background that moves for joy. It is left out of the background itself: <c>Background("sky#!kite-left")</c>,
    /// <c>LiveMascot().With(Scenery("sky#kite-left", 96, 204, Spin))</c>.
    /// </summary>
    /// <param name="x">Of the point around which it turns.</param>
    public static Animator Scenery(string part, float x, float y, Motion motion)
    {
        var look = Picture("background-" + part).Beside(MiddleX - x, MiddleY - y);
        look.Get<Sprite>()!.Order = -99;
        var thing = Group(part, look).At(x, y);
        Moving moving = new(thing, thing, look, null, null, part, new(x, y), Units(0, 0), 1);
        var game = new Animator { States = [new("waits"), new("right", Clip("Right", motion(moving)))] };
        thing.Add(game);
        return game;
    }

    /// <summary>Lets things of the scene be glad together with whoever asks.</summary>
    public static Mascot With(this Mascot mascot, params Animator[] things)
    {
        mascot._scenery = [.. mascot._scenery, .. things];
        return mascot;
    }
}
