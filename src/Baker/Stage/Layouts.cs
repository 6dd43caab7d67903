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

/// <summary>Where several things of one kind stand.</summary>
public static class Layouts
{
    internal const float MostLeft = 160, MostRight = 1120, Ground = 590;

    /// <summary>Side by side.</summary>
    /// <param name="feet">Most backgrounds have their ground there; a counter, a pier or a track lies elsewhere.</param>
    public static Layout InARow(float feet = Ground, float step = 308) => new(count => Row(count, feet, step));

    /// <summary>On a board against the wall; more than four on two boards.</summary>
    public static Layout OnShelves(float feet = 576)
    {
        const float Between = 222;
        return new(count => [.. Boards(count).SelectMany(board => Row(board.Things, board.Feet, 214))], HasShadows: false,
            Under: count => [.. Boards(count).Select(board => Art.Picture("shelf-board").At(Stage.MiddleX, board.Feet + 36))]);

        (int Things, float Feet)[] Boards(int count) =>
            count <= 4 ? [(count, feet)] : [((count + 1) / 2, feet - Between), (count / 2, feet)];
    }

    /// <summary>One after another from the lower left to the upper right, as stones lie in a pond.</summary>
    public static Layout AlongAPath(float feet = Ground, float rise = 190) => new(count =>
    {
        var spots = Row(count, feet, MostRight - MostLeft);
        return [.. spots.Select((spot, i) => spot with { Feet = feet - rise * i / Math.Max(1, count - 1) + (i % 2 == 0 ? 0 : 26) })];
    }, HasShadows: false);

    /// <summary>Around a middle that stays free for what is asked.</summary>
    public static Layout InACircle(float feet = 470, float width = 330, float height = 118) => Each(false, (i, count) =>
    {
        var (right, up) = MathF.SinCos((i + 0.5f) * MathF.Tau / count);
        return new(Stage.MiddleX + width * right, feet - height * up);
    });

    /// <summary>Left and right of what stands in the middle.</summary>
    public static Layout OnTwoSides(float feet = Ground) => Each(true, (i, count) =>
    {
        var beside = count <= 2 ? 330 : i < 2 ? 385 : 205;
        return new(Stage.MiddleX + (i % 2 == 0 ? -beside : beside), feet);
    });

    /// <summary>In the air or in the water, at two heights.</summary>
    public static Layout Floating(float feet = 560, float step = 250) =>
        Each(false, (i, count) => new(RowPlace(i, count, step), feet - (i % 2 == 0 ? 0 : 74)));

    /// <summary>On a table, as if put down by hand, each a little turned.</summary>
    public static Layout Scattered(float feet = 520, float step = 280)
    {
        Spot[] chance = [new(-6, -12, 5), new(8, 14, -4), new(-4, -4, 3), new(10, 10, -6), new(0, -14, 4), new(-8, 6, -3)];
        return Each(false, Put) with { Under = _ => [Art.Picture("table-top").At(Stage.MiddleX, Stage.MiddleY)] };

        Spot Put(int i, int count)
        {
            var (right, down, angle) = chance[i % chance.Length];
            return new(RowPlace(i, count, step) + right, feet + down, angle);
        }
    }

    /// <param name="spot">Of each thing, by its number and how many there are.</param>
    static Layout Each(bool hasShadows, Func<int, int, Spot> spot) =>
        new(count => [.. Enumerable.Range(0, count).Select(i => spot(i, count))], hasShadows);

    static Spot[] Row(int count, float feet, float step) =>
        [.. Enumerable.Range(0, count).Select(i => new Spot(RowPlace(i, count, step), feet))];

    /// <summary>However many there are, all find room in the play area.</summary>
    static float RowPlace(int number, int count, float step) =>
        Stage.MiddleX + (number - (count - 1) / 2f) * Math.Min(step, (MostRight - MostLeft) / count);

    /// <summary>Where each thing stands: x of its middle, y of its feet.</summary>
    public static Layout Spots(params (float X, float Feet)[] spots) =>
        new(count => [.. spots.Take(count).Select(spot => new Spot(spot.X, spot.Feet))], HasShadows: false);
}
