namespace NV.Engine;

/// <summary>A colour without its opacity, at a place from 0 to 1.</summary>
public readonly record struct ColorKey(Color Color, float Time);

public readonly record struct AlphaKey(float Alpha, float Time);

/// <summary>Colours and opacities along a way from 0 to 1, each with keys of its own in rising order.</summary>
public sealed class Gradient
{
    public ColorKey[] Colors = [];
    public AlphaKey[] Alphas = [];

    /// <summary>Whether every key holds up to its place, without blending.</summary>
    public bool IsStepped;

    public static implicit operator Gradient(Color color) => new() { Colors = [new(color, 0)], Alphas = [new(color.A, 0)] };

    public Color At(float time)
    {
        var color = Color.White;
        if (Colors.Length > 0)
        {
            var (from, to, share) = Between(Colors, static key => key.Time, time);
            color = Color.Lerp(Colors[from].Color, Colors[to].Color, share);
        }
        if (Alphas.Length == 0) return color.WithAlpha(1);
        var (first, second, part) = Between(Alphas, static key => key.Time, time);
        return color.WithAlpha(Alphas[first].Alpha + (Alphas[second].Alpha - Alphas[first].Alpha) * part);
    }

    /// <summary>The keys on both sides, and how far the time lies on the way to the second.</summary>
    (int From, int To, float Share) Between<T>(T[] keys, Func<T, float> timeOf, float time)
    {
        var to = 0;
        while (to < keys.Length - 1 && timeOf(keys[to]) < time) to++;
        if (to == 0 || IsStepped || timeOf(keys[to]) <= time) return (to, to, 0);
        var before = timeOf(keys[to - 1]);
        return (to - 1, to, (time - before) / (timeOf(keys[to]) - before));
    }
}
