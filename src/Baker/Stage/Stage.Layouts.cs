namespace NV.Baker;

/// <summary>Where a thing stands: its feet on the screen, and how far it is turned.</summary>
public readonly record struct Spot(float X, float Feet, float Angle = 0);

/// <summary>Where as many things stand as there are answers. Things that hang or swim cast no shadow.</summary>
/// <param name="Under">What all of them stand on.</param>
public sealed record Layout(Func<int, Spot[]> Spots, bool HasShadows = true, Func<int, SceneObject[]>? Under = null)
{
    internal (string Picture, float Height, float Sunk)? Own { get; private init; }

    /// <summary>Each thing stands on something of its own: <c>InARow(500).On("island", 160, sunk: 60)</c>.</summary>
    /// <param name="sunk">How far below that picture's upper edge the feet are.</param>
    public Layout On(string picture, float height, float sunk) => this with { Own = (picture, height, sunk), HasShadows = false };
}

// Places for things other than a row of three. All stay clear of the question at the top and of the bar.
public static partial class Stage
{
    const float MostLeft = 160, MostRight = 1120, Ground = 590;

    /// <summary>Side by side.</summary>
    /// <param name="feet">Most backgrounds have their ground there; a counter, a pier or a track lies elsewhere.</param>
    public static Layout InARow(float feet = Ground, float step = 308) => new(count => Row(count, feet, step));

    /// <summary>On a board against the wall; more than four on two boards.</summary>
    public static Layout OnShelves(float feet = 576)
    {
        const float Between = 222;
        return new(count => count <= 4 ? Row(count, feet, 214) : [.. Row((count + 1) / 2, feet - Between, 214), .. Row(count / 2, feet, 214)], HasShadows: false, Under: count =>
            [.. (count <= 4 ? [feet] : (float[])[feet - Between, feet]).Select(y => Picture("shelf-board").At(MiddleX, y + 36))]);
    }

    /// <summary>One after another from the lower left to the upper right, as stones lie in a pond.</summary>
    public static Layout AlongAPath(float feet = Ground, float rise = 190) => new(count =>
    {
        var spots = Row(count, feet, 960f / count);
        return [.. spots.Select((spot, i) => spot with { Feet = feet - rise * i / Math.Max(1, count - 1) + (i % 2 == 0 ? 0 : 26) })];
    }, HasShadows: false);

    /// <summary>Around a middle that stays free for what is asked.</summary>
    public static Layout InACircle(float feet = 470, float width = 330, float height = 118) => new(count =>
        [.. Enumerable.Range(0, count).Select(i => MathF.SinCos((i + 0.5f) * MathF.Tau / count)).Select(way => new Spot(MiddleX + width * way.Sin, feet - height * way.Cos))], HasShadows: false);

    /// <summary>Left and right of what stands in the middle.</summary>
    public static Layout OnTwoSides(float feet = Ground) => new(count =>
        [.. Enumerable.Range(0, count).Select(i => new Spot(MiddleX + (i % 2 == 0 ? -1 : 1) * (count > 2 && i / 2 == 0 ? 385 : count > 2 ? 205 : 330), feet))]);

    /// <summary>In the air or in the water, at two heights.</summary>
    public static Layout Floating(float feet = 560, float step = 250) => new(count => [.. Row(count, feet, Math.Min(step, 960f / count)).Select((spot, i) => spot with { Feet = feet - (i % 2 == 0 ? 0 : 74) })], HasShadows: false);

    /// <summary>On a table, as if put down by hand, each a little turned.</summary>
    public static Layout Scattered(float feet = 520, float step = 280)
    {
        Spot[] chance = [new(-6, -12, 5), new(8, 14, -4), new(-4, -4, 3), new(10, 10, -6), new(0, -14, 4), new(-8, 6, -3)];
        return new(count => [.. Row(count, feet, Math.Min(step, 960f / count)).Select((spot, i) => new Spot(spot.X + chance[i % 6].X, spot.Feet + chance[i % 6].Feet, chance[i % 6].Angle))], HasShadows: false, Under: _ => [Picture("table-top").At(MiddleX, MiddleY)]);
    }

    static Spot[] Row(int count, float feet, float step) => [.. Enumerable.Range(0, count).Select(i => new Spot(MiddleX + (i - (count - 1) / 2f) * Math.Min(step, 960f / count), feet))];
}
