namespace NV.Baker;

/// <summary>
/// A stretch of one channel on which soft instruments play. In a loop, what rings on past the end is heard at the beginning.
/// </summary>
sealed class Score(double seconds, bool isLoop = false)
{
    public const int Rate = NV.Engine.OpusSound.Rate;

    /// <summary>Overtones of struck wood: how many times the pitch, how loud, and how much sooner gone.</summary>
    static readonly (double Times, double Volume, double Haste)[] _wood = [(1, 1, 1), (3.93, 0.18, 3), (9.2, 0.05, 8)];
    static readonly (double Times, double Volume, double Haste)[] _bell = [(1, 1, 1), (2.01, 0.3, 1.6), (3.02, 0.12, 2.5), (5.4, 0.04, 5)];

    public bool IsLoop => isLoop;

    public float[] Samples { get; } = new float[(int)(seconds * Rate)];

    /// <summary>How many times a second a note swings; notes count half tones, and 69 is the A of 440 Hz.</summary>
    public static double Pitch(double note) => 440 * Math.Pow(2, (note - 69) / 12);

    public Score Wood(double at, double note, double volume = 1, double ring = 0.25) => Strike(_wood, at, note, volume, ring);
    public Score Bell(double at, double note, double volume = 1, double ring = 0.5) => Strike(_bell, at, note, volume, ring);

    /// <summary>A tone that swells and fades, like a breath.</summary>
    public Score Pad(double at, double note, double length, double volume)
    {
        double pitch = Pitch(note), phase = 0;
        return Add(at, length, (time, part) =>
        {
            phase += pitch * (1 + 0.0015 * Math.Sin(2 * Math.PI * 0.7 * time + note)) / Rate;
            var swell = Math.Pow(Math.Sin(Math.PI * part), 1.5);
            return volume * swell * (Math.Sin(2 * Math.PI * phase) + 0.2 * Math.Sin(4 * Math.PI * phase) + 0.06
                * Math.Sin(6 * Math.PI * phase));
        });
    }

    /// <summary>A round tone that glides from one pitch (in Hz) to another and dies away.</summary>
    public Score Glide(double at, double from, double to, double length, double volume = 1)
    {
        var phase = 0.0;
        return Add(at, length, (time, part) =>
        {
            phase += from * Math.Pow(to / from, Math.Sqrt(part)) / Rate;
            return volume * Attack(time) * Math.Pow(1 - part, 2) * Math.Sin(2 * Math.PI * phase);
        });
    }

    /// <summary>Air that rushes past: noise around a pitch that rises to the highest in the middle and falls again.</summary>
    public Score Air(double at, double lowest, double highest, double length)
    {
        var noise = new Random(1);
        double soft = 0, low = 0, band = 0;
        return Add(at, length, (_, part) =>
        {
            var swell = Math.Sin(Math.PI * Math.Pow(part, 0.8));
            var step = 2 * Math.Sin(Math.PI * (lowest + (highest - lowest) * swell) / Rate);
            soft += 0.1 * (noise.NextDouble() * 2 - 1 - soft);
            low += step * band;
            band += step * (soft - low - 0.7 * band);
            return swell * swell * band;
        });
    }

    Score Strike((double Times, double Volume, double Haste)[] overtones, double at, double note, double volume, double ring)
    {
        var pitch = Pitch(note);
        return Add(at, ring * 6, (time, part) =>
        {
            var sum = 0.0;
            foreach (var (times, loud, haste) in overtones) sum += loud * Math.Exp(-time * haste / ring)
                * Math.Sin(2 * Math.PI * pitch * times * time);
            return volume * Attack(time) * (1 - part) * sum;
        });
    }

    /// <summary>How loud a tone is as it begins: none comes so suddenly that it clicks.</summary>
    static double Attack(double time) => Math.Min(1, time / 0.003);

    Score Add(double at, double length, Func<double, double, double> wave)
    {
        int first = (int)(at * Rate), count = (int)(length * Rate);
        for (var i = 0; i < count && (isLoop || first + i < Samples.Length); i++)
            Samples[(first + i) % Samples.Length] += (float)wave(i / (double)Rate, i / (double)count);
        return this;
    }
}
