using System.Runtime.CompilerServices;

namespace NV.Baker;

// Parts of a place that take part in what happens.
public static partial class Art
{
    /// <summary>What moves in each place when an answer is right: a group of the background, and the point around which it turns.</summary>
    static readonly Dictionary<string, (string Part, float X, float Y, Motion Motion)> _joys = new()
    {
        ["above-the-clouds"] = ("balloons", 640, 600, Motions.Sink), ["art-studio"] = ("stool", 1228, 638, Motions.Hop),
        ["barn"] = ("fork", 1200, 590, Motions.Dance), ["bell-tower"] = ("doves", 640, 600, Motions.Rise),
        ["between-books"] = ("crumbs", 640, 638, Motions.Hop), ["cafe-table"] = ("cup", 79, 169, Motions.Spin),
        ["camper-van"] = ("lamps", 640, 0, Motions.Sway), ["castle"] = ("clouds", 640, 84, Motions.Drift),
        ["cave"] = ("crystals", 640, 560, Motions.Glow),
        ["chalk-yard"] = ("sunC", 88, 133, Motions.Spin), ["classroom"] = ("plant", 1174, 290, Motions.Dance),
        ["cloud-sea"] = ("balloon", 1240, 180, Motions.Drift), ["cockpit"] = ("lever", 132, 582, Motions.Dance),
        ["comic-page"] = ("burst", 78, 500, Motions.Spin), ["comic-rays"] = ("clouds", 640, 718, Motions.Drift),
        ["concert"] = ("spotlights", 640, 0, Motions.Sway), ["crayon-paper"] = ("sun", 54, 111, Motions.Spin),
        ["cutting-mat"] = ("tapes", 1228, 506, Motions.Hop), ["diner"] = ("notes", 66, 106, Motions.Dance),
        ["evening-clouds"] = ("aurora", 640, 150, Motions.Drift), ["fair-at-dusk"] = ("wheel", 56, 413, Motions.Spin),
        ["forest"] = ("hedgehog", 88, 598, Motions.Hop), ["fruit-bay"] = ("palm1", 113, 690, Motions.Sway),
        ["game-table"] = ("dice", 1219, 303, Motions.Spin),
        ["harbor"] = ("fishing-boat", 99, 548, Motions.Dance), ["ice-cream-parlor"] = ("sign", 65, 124, Motions.Sway),
        ["ice-pop-street"] = ("cart", 1160, 624, Motions.Hop), ["jelly-factory"] = ("kettles", 640, 612, Motions.Hop),
        ["kitchen"] = ("pot", 1177, 460, Motions.Hop), ["laboratory"] = ("bench-flasks", 1211, 486, Motions.Hop),
        ["lamp-room"] = ("buoy", 1226, 516, Motions.Dance), ["library"] = ("globe", 1205, 602, Motions.Dance),
        ["magic-stage"] = ("cards", 94, 480, Motions.Dance), ["meadow"] = ("flowers", 640, 620, Motions.Drift),
        ["metro"] = ("lights", 640, 0, Motions.Drift),
        ["misty-bay"] = ("mist", 640, 400, Motions.Drift), ["museum"] = ("vase", 91, 602, Motions.Dance),
        ["newsroom"] = ("microphone-and-papers", 1180, 560, Motions.Hop), ["old-archive"] = ("ladder", 1205, 594, Motions.Drift),
        ["photo-album"] = ("camera", 1232, 270, Motions.Hop), ["pool"] = ("ring", 249, 546, Motions.Drift),
        ["radio-studio"] = ("plant", 1201, 534, Motions.Dance), ["snow"] = ("sled", 1117, 594, Motions.Drift),
        ["space"] = ("planets", 640, 111, Motions.Drift),
        ["stage"] = ("drapes", 640, 0, Motions.Drift), ["study"] = ("plant", 1135, 552, Motions.Dance),
        ["train-compartment"] = ("curtains", 640, 18, Motions.Drift), ["train-station"] = ("suitcase", 1115, 468, Motions.Hop),
        ["treehouse"] = ("swing", 135, 128, Motions.Sway), ["underwater-deep"] = ("jellyfish", 640, 233, Motions.Drift),
        ["veranda"] = ("flowerpot", 50, 600, Motions.Dance), ["workshop"] = ("pots", 1189, 548, Motions.Hop),
    };

    /// <summary>Lets things in the places of a scene move for joy together with the one who asks there.</summary>
    internal static void JoinPlaces(IReadOnlyList<SceneObject> scene)
    {
        var mascots = scene.SelectMany(tree => tree.GetAllBelow<Mascot>(withInactive: true)).ToList();
        var asking = mascots.Except(mascots.SelectMany(mascot => mascot._friends)).ToList();
        if (asking.Count == 0) return;
        foreach (var picture in scene.SelectMany(tree => tree.GetAllBelow<Sprite>(withInactive: true)).ToList())
            if (picture is { Object.Name: "Background", Picture.Name: var name } && _joys.TryGetValue(name[(name.IndexOf('-') + 1)..],
                out var joy))
            {
                var thing = Scenery($"{name[(name.IndexOf('-') + 1)..]}#{joy.Part}", joy.X, joy.Y, joy.Motion);
                foreach (var part in picture.Object.GetAllBelow<Sprite>(withInactive: true)) part.Picture = $"{name}#!{joy.Part}";
                picture.Object.Add(thing.Object);
                picture.Get<PlaceBeyond>()?._moving = $"{name}#{joy.Part}";
                foreach (var mascot in asking) mascot.With(thing);
            }
    }

    /// <summary>
    /// A group of a background that moves for joy. It is left out of the background itself: <c>Background("sky#!kite-left")</c>,
    /// <c>Cast.Mascot().With(Scenery("sky#kite-left", 96, 204, Spin))</c>.
    /// </summary>
    /// <param name="x">Of the point around which it turns.</param>
    public static Animator Scenery(string part, float x, float y, Motion motion)
    {
        var thing = PartOfPlace(part, x, y);
        return Glad(thing, motion, new(x, y), thing.Children[0]);
    }

    /// <summary>A group of a background that moves as the recipe says: <see cref="Always"/>, when something is wrong.</summary>
    public static SceneObject PartOfPlace(string part, float x, float y)
    {
        var look = Picture("background-" + part).Beside(Stage.MiddleX - x, Stage.MiddleY - y);
        look.Get<Sprite>()!.Order = -99;
        return Stage.Group(part, look).At(x, y);
    }

    /// <summary>Lets a thing that stands in the scene be glad together with whoever asks: <c>mascot.With(car, Shake)</c>.</summary>
    public static Mascot With(this Mascot mascot, SceneObject thing, Motion motion) => mascot.With(Glad(thing, motion));

    /// <summary>Lets something small that flies across the scene be glad together with whoever asks.</summary>
    public static Mascot WithVisitor(this Mascot mascot, string visitor, float height, float y, [CallerFilePath] string recipe = "")
    {
        const float Away = 1100, Seconds = 1.8f; // in the picture for the second in which the mascot is glad
        var thing = Stage.Group(visitor, Picture(visitor, height, recipe)).At(Stage.MiddleX - Away, y);
        thing.LocalPosition -= mascot.Object.LocalPosition;
        mascot.Object.Add(thing);
        return mascot.With(thing, moving => [Motions.Moves(moving.Stand, [.. Enumerable.Range(0, 13).Select(step =>
            (step * Seconds / 12, step * Away / 6, 40 * MathF.Sin(step)))])]);
    }

    /// <summary>Moves a thing in its state "right".</summary>
    internal static Animator Glad(SceneObject thing, Motion motion, Vector2 feet = default, SceneObject? look = null)
    {
        Moving moving = new(thing, thing, look ?? thing, null, null, thing.Name, feet, Stage.Units(0, 0), 1);
        var game = new Animator { States = [new("waits"), new("right", Boards.Clip("Right", motion(moving)))] };
        thing.Add(game);
        return game;
    }

    /// <summary>Lets things of the scene be glad together with whoever asks.</summary>
    public static Mascot With(this Mascot mascot, params Animator[] things)
    {
        mascot._scenery = [.. mascot._scenery, .. things];
        return mascot;
    }

    /// <summary>Lets a thing be glad together with whoever asks, by its motion for right answers.</summary>
    public static Mascot With(this Mascot mascot, WordPicture thing) => mascot.With(thing.Object.Get<Animator>()!);

    /// <summary>Lets a thing of the art be glad together with whoever asks, if it has a happy look: "cub" becomes "cub-happy".</summary>
    public static Mascot With(this Mascot mascot, SceneObject thing)
    {
        var look = thing.Get<Sprite>()!;
        var parts = look.Picture!.Name.Split('#', 2);
        return mascot.With(thing, _ => [new PictureKeys(look, (0, string.Join('#', [parts[0] + "-happy", .. parts[1..]])))]);
    }
}
