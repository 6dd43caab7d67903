namespace NV.Baker;

/// <summary>Where a thing stands: its feet on the screen, and how far it is turned.</summary>
public readonly record struct Spot(float X, float Feet, float Angle = 0);

/// <summary>The places for as many things as there are answers. Things that hang or swim cast no shadow.</summary>
public sealed record Layout(Func<int, Spot[]> Spots, bool HasShadows = true)
{
    internal (string Picture, float Height, float Sunk)? Own { get; private init; }

    /// <summary>Lets each thing stand on something of its own: <c>InARow(500).On("island", 160, sunk: 60)</c>.</summary>
    /// <param name="sunk">How far below that picture's upper edge the feet are.</param>
    public Layout On(string picture, float height, float sunk) => this with { Own = (picture, height, sunk), HasShadows = false };
}

/// <summary>Where several things of one kind stand.</summary>
public static class Layouts
{
    internal const float MostLeft = 160, MostRight = 1120, Ground = 590;

    /// <summary>Places them side by side.</summary>
    /// <param name="feet">Most backgrounds have their ground there; a counter, a pier or a track lies elsewhere.</param>
    public static Layout InARow(float feet = Ground, float step = 308) => new(count => Row(count, feet, step));

    /// <summary>Places them left and right of what stands in the middle.</summary>
    public static Layout OnTwoSides(float feet = Ground) => Each(true, (i, count) =>
    {
        var beside = count <= 2 ? 330 : i < 2 ? 385 : 205;
        return new(Stage.MiddleX + (i % 2 == 0 ? -beside : beside), feet);
    });

    /// <summary>Places them in the air or in the water, at two heights.</summary>
    public static Layout Floating(float feet = 560, float step = 250) =>
        Each(false, (i, count) => new(RowPlace(i, count, step), feet - (i % 2 == 0 ? 0 : 74)));

    /// <param name="spot">Of each thing, by its number and how many there are.</param>
    static Layout Each(bool hasShadows, Func<int, int, Spot> spot) =>
        new(count => [.. Enumerable.Range(0, count).Select(i => spot(i, count))], hasShadows);

    static Spot[] Row(int count, float feet, float step) =>
        [.. Enumerable.Range(0, count).Select(i => new Spot(RowPlace(i, count, step), feet))];

    /// <summary>Where one of a row stands: however many there are, all find room in the play area.</summary>
    static float RowPlace(int number, int count, float step) =>
        Stage.MiddleX + (number - (count - 1) / 2f) * Math.Min(step, (MostRight - MostLeft) / count);

    /// <summary>Where each thing stands: x of its middle, y of its feet.</summary>
    public static Layout Spots(params (float X, float Feet)[] spots) =>
        new(count => [.. spots.Take(count).Select(spot => new Spot(spot.X, spot.Feet))], HasShadows: false);
}
