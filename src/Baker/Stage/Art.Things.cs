namespace NV.Baker;

public static partial class Art
{
    internal static Color RopeColor => "#7A5238";

    /// <summary>A rope through points, from the middle of what holds it.</summary>
    internal static SceneObject Rope(float width, Color color, params (float X, float Y)[] points)
    {
        const int Steps = 10;
        var at = points.Select(point => new Vector2(point.X, -point.Y) / Stage.PixelsPerUnit).ToArray();
        var smooth = Enumerable.Range(0, (at.Length - 1) * Steps + 1).Select(step =>
        {
            var (i, part) = (Math.Min(step / Steps, at.Length - 2), step / (float)Steps - Math.Min(step / Steps, at.Length - 2));
            Vector2 from = at[i], to = at[i + 1], leaves = (to - at[Math.Max(i - 1, 0)]) / 2,
                comes = (at[Math.Min(i + 2, at.Length - 1)] - from) / 2;
            float square = part * part, cube = square * part;
            return new Vector3((2 * cube - 3 * square + 1) * from + (cube - 2 * square + part) * leaves + (3 * square - 2 * cube) * to
                + (cube - square) * comes, 0);
        });
        return new("Rope") { new Line([.. smooth]) { Width = width / Stage.PixelsPerUnit, Color = color } };
    }

    /// <summary>The same thing at several places.</summary>
    public static SceneObject Each(string thing, float height, params (float X, float Y)[] places) =>
        Stage.Group(thing, places.Select(place => Of(thing, height).At(place.X, place.Y)));

    /// <summary>Things in a row, of which one more becomes another with each question that is done.</summary>
    public static Layer Tally(string thing, string becomes, float height, params (float X, float Y)[] places)
    {
        SceneObject waiting = Each(thing, height, places), awake = Each(becomes, height, places);
        foreach (var one in awake.Children) one.IsActive = false;
        var tally = new Tally { _waiting = [.. waiting.Children], _awake = [.. awake.Children] };
        return new(new("Tally") { waiting, awake, tally }, Tell: Call(tally, t => t.Add()));
    }
}
