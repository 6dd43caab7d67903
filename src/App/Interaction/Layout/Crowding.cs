namespace NV.Common;

/// <summary>Room for more things than a scene has: copies stand among them, and all are smaller if need be.</summary>
static class Crowding
{
    /// <summary>As many things as are needed. Copies are made of the last one.</summary>
    public static SceneObject[] Grown(this SceneObject[] things, int count) => things.Length == 0 || things.Length >= count ? things
        : [.. things, .. Enumerable.Range(0, count - things.Length).Select(_ => things[^1].Copy(things[^1].Parent))];

    public static T[] Grown<T>(this T[] things, int count) where T : Component => things.Length >= count ? things
        : [.. things, .. Array.ConvertAll(things, thing => thing.Object).Grown(count).Skip(things.Length).Select(thing => thing.Get<T>()!)];

    /// <summary>Where this many things stand, and what part of their size they have there.</summary>
    /// <param name="homes">Of those that the scene has.</param>
    /// <param name="step">The distance from one to the next, if those that there are stand in the middle; 0 if each has its own
    /// place.</param>
    /// <param name="thing">How large one is.</param>
    public static (Vector3[] Places, float Size) Arranged(this Vector3[] homes, int count, float step, Vector2 thing)
    {
        var known = Math.Min(count, homes.Length);
        Vector3[] places = [.. homes.Take(known).Select((home, i) => step > 0 ? home with { X = (i - (known - 1) / 2f) * step } : home)];
        return known < count ? places.Crowded(count, thing) : (places, 1);
    }

    /// <summary>Places for more things, row by row, where the given ones leave room for fewer.</summary>
    public static (Vector3[] Places, float Size) Crowded(this Vector3[] places, int count, Vector2 thing)
    {
        const float Apart = 0.75f, Filled = 0.92f; // of the height: what is farther below begins a row; and of the way to the next
        var rows = new List<List<Vector3>>();
        foreach (var place in places.OrderByDescending(place => place.Y))
            if (rows.Count == 0 || rows[^1][^1].Y - place.Y > Apart * thing.Y) rows.Add([place]);
            else rows[^1].Add(place);
        if (rows.Count > 1 && rows.Count == places.Length) // one below the other: the same on its side
        {
            var (turned, part) = Array.ConvertAll(places, Turned).Crowded(count, new(thing.Y, thing.X));
            return ([.. turned.Select(Turned).Reverse()], part);
        }
        var (crowded, size) = (new List<Vector3>(), 1f);
        foreach (var (i, row) in rows.Index())
        {
            row.Sort((one, other) => one.X.CompareTo(other.X));
            var number = (count - crowded.Count + rows.Count - i - 1) / (rows.Count - i);
            var step = row.Count == 1 ? thing.X : (row[^1].X - row[0].X) / (row.Count - 1);
            size = Math.Min(size, Math.Max(Filled * step / thing.X, 1) * row.Count / number);
            crowded.AddRange(Enumerable.Range(0, number).Select(n => On(row, (n + 0.5f) * row.Count / number - 0.5f)));
        }
        return ([.. crowded], size);

        static Vector3 Turned(Vector3 place) => new(place.Y, place.X, place.Z);

        // Beyond the ends it goes on as far as to the next thing.
        Vector3 On(List<Vector3> row, float at)
        {
            if (row.Count == 1) return row[0] + new Vector3(at * thing.X, 0, 0);
            var from = Math.Clamp((int)MathF.Floor(at), 0, row.Count - 2);
            return row[from] + (at - from) * (row[from + 1] - row[from]);
        }
    }

    /// <summary>The size of what can be touched of a thing.</summary>
    public static Vector2 SizeOf(Component thing) => thing.Get<BoxCollider>()?.Size ?? Vector2.One;
}
