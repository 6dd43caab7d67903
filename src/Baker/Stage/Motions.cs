using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>What a thing does once its answer has been judged: keys for the parts that move. Any method may be one.</summary>
public delegate IEnumerable<ClipKeys> Motion(Moving thing);

/// <summary>A thing that is about to move, in pixels of the screen.</summary>
/// <param name="Stand">All of it. It turns and grows around its feet, and takes its shadow along.</param>
/// <param name="Body">The same without the shadow, around its middle.</param>
/// <param name="Look">Its picture alone.</param>
/// <param name="Sign">What is written on it, if that goes along.</param>
/// <param name="Shadow">On the ground, if it casts one.</param>
/// <param name="Feet">Where it stands on the screen.</param>
/// <param name="Size">Of the picture.</param>
/// <param name="Scale">Pixels of the screen for one of the art.</param>
public sealed record Moving(SceneObject Stand, SceneObject Body, SceneObject Look, SceneObject? Sign, SceneObject? Shadow, string Name,
    Vector2 Feet, Vector2 Size, float Scale);

/// <summary>How things move when an answer is right, wrong or waits.</summary>
public static class Motions
{
    /// <summary>Makes two small leaps.</summary>
    public static IEnumerable<ClipKeys> Hop(Moving thing) =>
    [
        Moves(thing.Body, (0, 0, 0), (0.2f, 0, -54), (0.4f, 0, 0), (0.6f, 0, -36), (0.8f, 0, 0)),
        new ScaleKeys(thing.Stand, (0, One), (0.1f, new(0.96f, 1.06f, 1)), (0.4f, new(1.08f, 0.92f, 1)), (0.55f, One),
            (0.8f, new(1.05f, 0.95f, 1)), (0.95f, One)),
    ];

    /// <summary>Leaps as high as this, as fish do.</summary>
    public static Motion Leap(float height) => thing =>
    [
        Moves(thing.Body, (0, 0, 0), (0.15f, 0, -height * 0.75f), (0.3f, 0, -height), (0.45f, 0, -height * 0.75f), (0.6f, 0, 0)),
        new AngleKeys(thing.Body, (0, 0), (0.15f, 24), (0.45f, -24), (0.6f, 0)),
    ];

    /// <summary>Bounces all the time, for whoever waits; no two neighbours do so together.</summary>
    public static IEnumerable<ClipKeys> Bounce(Moving thing)
    {
        const float Flight = 0.45f, Height = 40;
        var rest = 0.5f + thing.Feet.X * 0.37f % 0.5f;
        return
        [
            new PositionKeys(thing.Body, [.. new[] { 0f, 0.15f, 0.5f, 0.85f, 1 }.Select(part =>
                (part * 2 * Flight, thing.Body.LocalPosition + new Vector3(0, 4 * part * (1 - part) * Height / Stage.PixelsPerUnit, 0)))]),
            new ScaleKeys(thing.Stand, (0, new(1.04f, 0.95f, 1)), (0.12f, One), (2 * Flight - 0.05f, One),
                (2 * Flight, new(1.04f, 0.95f, 1)), (2 * Flight + 0.15f, One), (2 * Flight + rest, One)),
        ];
    }

    /// <summary>Strolls a little to and fro all the time.</summary>
    public static IEnumerable<ClipKeys> Stroll(Moving thing)
    {
        var half = 1.1f + thing.Feet.X * 0.37f % 0.5f;
        return
        [
            Moves(thing.Body, (0, -14, 0), (half / 2, 0, -7), (half, 14, 0), (half * 1.5f, 0, -7), (half * 2, -14, 0)),
            new AngleKeys(thing.Body, (0, 1), (half, -1), (half * 2, 1)),
        ];
    }

    /// <summary>Tilts to both sides, as what is wrong does.</summary>
    public static IEnumerable<ClipKeys> Shake(Moving thing) =>
        [new AngleKeys(thing.Stand, (0, 0), (0.08f, 4), (0.16f, -4), (0.24f, 4), (0.32f, 0))];

    /// <summary>Tilts a part that stands or hangs less firmly, as what is wrong does.</summary>
    internal static AngleKeys Wobbles(SceneObject part, float degrees) => new(part,
        (0, 0), (0.1f, degrees), (0.25f, -degrees), (0.4f, degrees * 0.6f), (0.55f, -degrees * 0.4f), (0.7f, 0));

    /// <summary>Sways from side to side for joy.</summary>
    public static IEnumerable<ClipKeys> Dance(Moving thing) =>
    [
        new AngleKeys(thing.Stand, (0, 0), (0.2f, 9), (0.5f, -9), (0.8f, 9), (1.1f, -9), (1.3f, 0)),
        Moves(thing.Body, (0, 0, 0), (0.2f, 0, -14), (0.35f, 0, 0), (0.5f, 0, -14), (0.65f, 0, 0), (0.8f, 0, -14), (0.95f, 0, 0),
            (1.1f, 0, -14), (1.3f, 0, 0)),
    ];

    /// <summary>Turns once around its middle.</summary>
    public static IEnumerable<ClipKeys> Spin(Moving thing) =>
        [new AngleKeys(thing.Body, (0, 0), (0.9f, -360)), new ScaleKeys(thing.Body, (0, 1), (0.45f, 1.12f), (0.9f, 1))];

    /// <summary>Lets any part of the picture sink for a moment, as an arm does that has lost heart.</summary>
    public static IEnumerable<ClipKeys> Droop(SceneObject part) => [Moves(part, (0, 0, 0), (0.15f, 0, 24), (0.7f, 0, 24), (0.9f, 0, 0))];

    /// <summary>Becomes smaller, and stays so.</summary>
    public static Motion Shrink(float scale) => thing => [new ScaleKeys(thing.Stand, (0, 1), (0.6f, scale))];

    /// <summary>Drives off to the right.</summary>
    public static IEnumerable<ClipKeys> DriveOff(Moving thing) => Leaves(thing, 1);

    /// <summary>Drives off to the left.</summary>
    public static IEnumerable<ClipKeys> DriveLeft(Moving thing) => Leaves(thing, -1);

    /// <summary>Goes to where the lanes of a road meet, and becomes smaller on the way.</summary>
    public static IEnumerable<ClipKeys> DriveAhead(Moving thing)
    {
        const float horizonX = 640, horizonY = 196;
        return
        [
            Moves(thing.Stand, Ahead(0, 0), Ahead(0.2f, -0.02f), Ahead(1.5f, 0.9f)),
            new ScaleKeys(thing.Stand, (0, 1), (0.2f, 1.02f), (1.5f, 0.1f)),
        ];

        (float, float, float) Ahead(float at, float part) => (at, (horizonX - thing.Feet.X) * part, (horizonY - thing.Feet.Y) * part);
    }

    /// <summary>Rises out of the picture, swaying.</summary>
    public static IEnumerable<ClipKeys> FlyAway(Moving thing)
    {
        var way = thing.Feet.Y + 60;
        return
        [
            Moves(thing.Body, (0, 0, 0), (0.2f, 0, 10), (0.7f, 24, -way * 0.25f), (1.1f, -16, -way * 0.6f), (1.6f, 20, -way)),
            new AngleKeys(thing.Body, (0.2f, 0), (0.7f, -6), (1.1f, 5), (1.6f, -4)), .. LosesShadow(thing, 0.2f, 0.9f),
        ];
    }

    /// <summary>Rises a little, and stays there.</summary>
    public static IEnumerable<ClipKeys> Rise(Moving thing) =>
        [Moves(thing.Body, (0, 0, 0), (0.7f, 0, -46), (1.2f, 0, -38)), new AngleKeys(thing.Body, (0, 0), (0.4f, 4), (0.8f, -3), (1.2f, 0))];

    /// <summary>Sinks a little, as the ground does below a balloon, and stays there.</summary>
    public static IEnumerable<ClipKeys> Sink(Moving thing) => [Moves(thing.Body, (0, 0, 0), (1, 0, 60))];

    /// <summary>Bursts, and bits of it fly about.</summary>
    public static IEnumerable<ClipKeys> Pop(Moving thing) => Bursts(thing, thing.Body);

    /// <summary>Bursts, but what is written on it stays.</summary>
    public static IEnumerable<ClipKeys> PopAway(Moving thing) =>
        [.. Bursts(thing, thing.Look), .. thing.Sign is { } sign ? (ClipKeys[])[new ScaleKeys(sign, (0.24f, 1), (0.5f, 1.2f))] : []];

    static IEnumerable<ClipKeys> Bursts(Moving thing, SceneObject part)
    {
        const int Bits = 7;
        yield return new ScaleKeys(part, (0, 1), (0.18f, 1.18f), (0.24f, 0));
        foreach (var keys in LosesShadow(thing, 0.18f, 0.24f)) yield return keys;
        for (var i = 0; i < Bits; i++)
        {
            var bit = thing.Stand.Hides(Art.Picture("bit", 34));
            var (right, down) = MathF.SinCos(i * MathF.Tau / Bits);
            var reach = thing.Size.Y * 0.62f;
            var (middle, fall) = (-thing.Size.Y / 2, 70);
            yield return Moves(bit, (0.2f, 0, middle), (0.7f, right * reach, middle - down * reach),
                (1.1f, right * reach * 1.2f, middle - down * reach + fall));
            yield return new ScaleKeys(bit, (0.2f, 0), (0.24f, 1), (0.7f, 0.9f), (1.1f, 0));
        }
    }

    /// <summary>Swings like what hangs from above.</summary>
    public static IEnumerable<ClipKeys> Swing(Moving thing) => SwingBy(14)(thing);

    /// <summary>Swings this many degrees to each side.</summary>
    public static Motion SwingBy(float degrees) => thing =>
    {
        (float At, float Angle)[] keys = [(0, 0), (0.2f, degrees), (0.5f, -degrees * 0.85f), (0.8f, degrees * 0.65f),
            (1.1f, -degrees * 0.4f), (1.4f, 0)];
        return [new AngleKeys(thing.Body, keys), Moves(thing.Body, [.. keys.Select(Hang)])];

        (float, float, float) Hang((float At, float Angle) key)
        {
            var (right, down) = MathF.SinCos(key.Angle * MathF.PI / 180);
            return (key.At, thing.Size.Y / 2 * right, thing.Size.Y / 2 * (down - 1));
        }
    };

    /// <summary>Waves to both sides, as curtains, clouds and lamps on a wire do.</summary>
    public static IEnumerable<ClipKeys> Drift(Moving thing) =>
        [Moves(thing.Body, (0, 0, 0), (0.3f, 14, -3), (0.8f, -12, 2), (1.2f, 8, -2), (1.6f, 0, 0))];

    /// <summary>Sways a little around where it hangs, as wide or long things do.</summary>
    public static IEnumerable<ClipKeys> Sway(Moving thing) =>
        [new AngleKeys(thing.Body, (0, 0), (0.4f, 7), (1, -6), (1.6f, 4), (2.1f, 0))];

    /// <summary>Shines for a moment, and comes a little nearer.</summary>
    public static IEnumerable<ClipKeys> Glow(Moving thing) =>
        [new ScaleKeys(thing.Body, (0, 1), (0.25f, 1.05f), (0.5f, 1), (0.75f, 1.04f), (1, 1))];

    /// <summary>Drops from where it hangs or floats, and lies so that it can still be read.</summary>
    /// <param name="ground">How far down its feet come to lie.</param>
    public static Motion DropTo(float ground) => thing =>
    {
        var above = thing.Stand.LocalPosition;
        var below = above with { Y = above.Y - (ground - thing.Feet.Y) / Stage.PixelsPerUnit };
        return
        [
            new PositionKeys(thing.Stand, (0.1f, above), (0.45f, below), (0.6f, below with { Y = below.Y + 0.2f }), (0.75f, below)),
            new AngleKeys(thing.Body, (0, 0), (0.1f, 5), (0.45f, -12), (0.75f, -6)),
        ];
    };

    /// <summary>Tips over, and falls out of the picture.</summary>
    public static IEnumerable<ClipKeys> FallDown(Moving thing) =>
    [
        Moves(thing.Body, (0.15f, 0, 0), (0.9f, 30, 720 - thing.Feet.Y + thing.Size.Y + 40)),
        new AngleKeys(thing.Body, (0, 0), (0.15f, 5), (0.9f, -70)), .. LosesShadow(thing, 0.15f, 0.3f),
    ];

    /// <summary>Shines from now on.</summary>
    public static IEnumerable<ClipKeys> LightUp(Moving thing)
    {
        var light = thing.Stand.Hides(Art.Picture("halo", thing.Size.Y * 1.7f).Beside(0, -thing.Size.Y / 2), isBehind: true);
        return
        [
            new ScaleKeys(light, (0, 0), (0.35f, 1.1f), (0.8f, 0.95f), (1.2f, 1.05f)),
            new ScaleKeys(thing.Body, (0, 1), (0.25f, 1.08f), (0.6f, 1)),
        ];
    }

    /// <summary>After how many seconds another picture replaces a thing.</summary>
    internal const float Moment = 0.3f;

    /// <summary>Opens, wakes, lights up: another picture takes its place, after a short stir.</summary>
    /// <param name="height">How high the thing is then; left out, it stays as it is.</param>
    /// <param name="isTurned">It is seen from its other side then.</param>
    public static Motion Becomes(string picture, float height = 0, bool isTurned = false, [CallerFilePath] string recipe = "") => thing =>
    {
        var folder = Path.GetDirectoryName(recipe)!;
        var size = Ingredients.SizeOf(Ingredients.ThingOf(picture, folder), folder) * thing.Scale;
        var next = thing.Body.Hides(Art.Of(Boards.LikeBefore(picture, thing), size.Y, recipe).Beside(0, (thing.Size.Y - size.Y) / 2));
        next.Get<Sprite>()!.FlipX = isTurned;
        next.Index = thing.Look.Index + 1;
        List<ClipKeys> keys =
        [
            new AngleKeys(thing.Look, (0, 0), (0.1f, 4), (0.2f, -4), (Moment, 0)),
            new ScaleKeys(thing.Look, (Moment, 1), (Moment + 0.01f, 0)),
            new ScaleKeys(next, (Moment, 0), (Moment + 0.01f, 0.85f), (0.6f, 1)) { Ease = Ease.OutBack },
        ];
        if (height > 0) keys.Add(new ScaleKeys(thing.Stand, (Moment, 1), (0.7f, height / size.Y)) { Ease = Ease.OutBack });
        if (thing.Sign is { } sign && ArtPlace.Of(picture) is { } place)
        {
            var (middle, was) = (place.MiddleIn(size, thing.Scale) / Stage.PixelsPerUnit, sign.LocalPosition);
            var before = ArtPlace.Of(thing.Name)?.MiddleIn(thing.Size, thing.Scale) / Stage.PixelsPerUnit ?? new(was.X, -was.Y);
            keys.Add(new PositionKeys(sign, (Moment, was), // a picture may have a place of its own there
                (Moment + 0.01f, was + new Vector3((isTurned ? -middle.X : middle.X) - before.X, next.LocalPosition.Y - middle.Y + before.Y,
                    0))));
        }
        return keys;
    };

    /// <summary>Becomes what its picture shows in another state: "robot-leaf" becomes "robot-leaf-happy".</summary>
    public static Motion Turns(string state, [CallerFilePath] string recipe = "") =>
        thing => Becomes($"{thing.Name.Split('#')[0]}-{state}", recipe: recipe)(thing);

    /// <summary>Turns over, and shows its other side.</summary>
    public static Motion TurnsOver(string picture, [CallerFilePath] string recipe = "") => thing =>
    {
        const float Edge = 0.18f;
        var next = Art.Of(picture, thing.Size.Y, recipe);
        var narrow = new Vector3(0, 1, 1);
        next.LocalScale = narrow;
        thing.Body.Add(next);
        next.Index = thing.Look.Index + 1;
        return [new ScaleKeys(thing.Look, (0, One), (Edge, narrow)), new ScaleKeys(next, (Edge, narrow), (2 * Edge, One))];
    };

    /// <summary>Goes after a moment, but for what is written on it.</summary>
    public static IEnumerable<ClipKeys> LeavesItsWord(Moving thing)
    {
        const float Gone = 0.7f;
        var sign = thing.Sign!;
        return
        [
            new ScaleKeys(thing.Look, (Gone, 1), (Gone + 0.12f, 0)), .. LosesShadow(thing, 0, 0.1f),
            new PositionKeys(sign, (0.1f, sign.LocalPosition), (Gone, new(0, 0, sign.LocalPosition.Z))),
        ];
    }

    /// <summary>Hangs on a string until it goes its way.</summary>
    /// <param name="x">Of the other end, on the screen.</param>
    /// <param name="knot">How far above the feet it is tied.</param>
    public static Motion TiedTo(float x, float y, float knot = 0) => thing =>
    {
        float right = x - thing.Feet.X, down = y - thing.Feet.Y + knot;
        SceneObject tight = Art.Rope(3, "#6B7FA6", (0, 0), (right * 0.3f, down * 0.7f), (right * 0.75f, down), (right, down)),
            loose = Art.Rope(3, "#6B7FA6", (0, 0), (26, 36), (0, 60), (-8, 84), (26, 100));
        thing.Stand.AddBehind(tight.Beside(0, -knot));
        thing.Stand.Hides(loose.Beside(0, -knot), isBehind: true);
        return [new ScaleKeys(tight, (0, 1), (0.01f, 0)), new ScaleKeys(loose, (0, 0), (0.01f, 1), (0.7f, 1), (0.8f, 0))];
    };

    /// <summary>Makes both motions at the same time.</summary>
    public static Motion And(this Motion motion, Motion other) => thing => [.. motion(thing), .. other(thing)];

    /// <summary>Begins a motion later.</summary>
    public static Motion After(this Motion motion, float seconds) => thing => motion(thing).Select(keys => keys.After(seconds));

    static Vector3 One => Vector3.One;

    static IEnumerable<ClipKeys> Leaves(Moving thing, int direction)
    {
        const float Mark = 50; // its check stands out
        var way = (direction > 0 ? 2 * Stage.MiddleX - thing.Feet.X : thing.Feet.X) + thing.Size.X / 2 + Mark;
        return
        [
            Moves(thing.Stand, (0, 0, 0), (0.25f, -14 * direction, 0), (1.4f, way * direction, 0)),
            new AngleKeys(thing.Stand, (0, 0), (0.25f, -2 * direction), (0.5f, 2 * direction), (0.8f, 0)),
        ];
    }

    static IEnumerable<ClipKeys> LosesShadow(Moving thing, float from, float until)
    {
        if (thing.Shadow is { } shadow) yield return new ScaleKeys(shadow, (from, 1), (until, 0));
    }

    /// <summary>Adds something that is invisible until a motion makes it grow.</summary>
    internal static SceneObject Hides(this SceneObject thing, SceneObject part, bool isBehind = false)
    {
        thing.Add(part);
        if (isBehind) part.Index = 0;
        part.LocalScale = new(0, 0, 1);
        return part;
    }

    /// <summary>Lets a picture appear and vanish. Before the first key it looks as that key says.</summary>
    internal static ColorKeys Fades(SceneObject part, params (float At, float Alpha)[] keys)
    {
        var look = part.GetBelow<Sprite>()!;
        look.Color = Colors.White.WithAlpha(keys[0].Alpha);
        return new(look, [.. keys.Select(key => (key.At, Colors.White.WithAlpha(key.Alpha)))]);
    }

    /// <summary>Moves a part: its keys are pixels to the right and down from where it is now.</summary>
    internal static PositionKeys Moves(SceneObject part, params (float At, float Right, float Down)[] keys)
    {
        var place = part.LocalPosition;
        return new(part, [.. keys.Select(key => (key.At, place + new Vector3(key.Right, -key.Down, 0) / Stage.PixelsPerUnit))]);
    }
}
