namespace NV.Engine;

/// <summary>How a change is spread over its time. Out slows down at the end, In starts slowly, InOut does both.</summary>
public enum Ease
{
    /// <summary>The project's own: <see cref="OutQuad"/>.</summary>
    Default,
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
    InElastic, OutElastic, InOutElastic,
}

public static class Easing
{
    /// <summary>How far past its aim a Back easing goes; 1.7 is a tenth of the way.</summary>
    const float Overshoot = 1.70158f;

    /// <summary>How long one swing of an Elastic easing takes, as a part of the whole.</summary>
    const float Swing = 0.3f;

    /// <summary>The slow starts, in the order of the enumeration; each ends at (1, 1).</summary>
    static readonly Func<float, float>[] _starts =
    [
        t => 1 - MathF.Cos(t * MathF.PI / 2),
        t => t * t,
        t => t * t * t,
        t => t * t * t * t,
        t => t * t * ((Overshoot + 1) * t - Overshoot),
        t => 1 - Bounce(1 - t),
        t => t is 0 or 1 ? t : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1 - Swing / 4) * 2 * MathF.PI / Swing),
    ];

    /// <summary>Which part of the change is done after a part of the time, both from 0 to 1.</summary>
    public static float At(this Ease ease, float time)
    {
        if (ease == Ease.Linear) return time;
        var (family, kind) = Math.DivRem((ease == Ease.Default ? Ease.OutQuad : ease) - Ease.InSine, 3);
        var start = _starts[family];
        return kind switch
        {
            0 => start(time),
            1 => 1 - start(1 - time),
            _ => time < 0.5f ? start(time * 2) / 2 : 1 - start(2 - time * 2) / 2,
        };
    }

    /// <summary>A ball that falls and comes to rest: four arcs, each a quarter as high as the last.</summary>
    static float Bounce(float t)
    {
        const float Fall = 1 / 2.75f;
        if (t < Fall) return Arc(t, 0);
        if (t < 2 * Fall) return Arc(t - 1.5f * Fall, 0.75f);
        return t < 2.5f * Fall ? Arc(t - 2.25f * Fall, 0.9375f) : Arc(t - 2.625f * Fall, 0.984375f);

        static float Arc(float t, float height) => t * t / (Fall * Fall) + height;
    }
}
