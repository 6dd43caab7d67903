using System.Globalization;
using SkiaSharp;

namespace NV.Player;

/// <summary>
/// How fast this machine is, by two pieces of work that stay as they are whatever becomes of the program. Budgets of time grow with them,
/// so that what is over its budget on a slow machine would be so on any other.
/// </summary>
/// <param name="Thinking">Milliseconds for the work of one thread.</param>
/// <param name="Drawing">Milliseconds for a screen that all processors draw together.</param>
sealed record Machine(double Thinking, double Drawing)
{
    const int Bands = 8;

    /// <summary>The machine that the budgets are made for.</summary>
    static readonly Machine _usual = new(1.5, 1.2);

    /// <summary>Measures this machine in the best of several rounds: it has other things to do, too.</summary>
    public static Machine Take() => new(Best(Think), Best(DrawBand) * Bands / Math.Min(Bands, System.Environment.ProcessorCount));

    static double Best(Action work) => Enumerable.Range(0, 4).Min(_ => Measure.Milliseconds(1, work));

    /// <summary>A faster machine has the usual budgets: films and the frames of a window come no sooner there.</summary>
    public double BudgetOf(Measure measure) => measure.Budget
        * (!measure.IsOfTime ? 1 : Math.Max(1, measure.IsDrawn ? Drawing / _usual.Drawing : Thinking / _usual.Thinking));

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"This machine thinks for {Thinking:0.##} ms and draws for {Drawing:0.##}, the usual one {_usual.Thinking} and {_usual.Drawing}.");

    /// <summary>Sorts, looks up and adds, through more memory than the nearest cache has.</summary>
    static void Think()
    {
        var numbers = new int[20_000];
        var number = 1u;
        for (var i = 0; i < numbers.Length; i++) numbers[i] = (int)((number = number * 1_664_525 + 1_013_904_223) >> 8);
        var places = new Dictionary<int, int>();
        for (var i = 0; i < numbers.Length; i++) places[numbers[i]] = i;
        Array.Sort(numbers);
        var sum = 0L;
        foreach (var sorted in numbers) sum += places[sorted];
        GC.KeepAlive(sum);
    }

    /// <summary>
    /// A part of a screen of 1280 × 720, with round shapes on it. One thread draws it: with all of them, this would tell how busy the
    /// machine is, and not how fast.
    /// </summary>
    static void DrawBand()
    {
        using var surface = SKSurface.Create(new SKImageInfo(1280, 90));
        using var paint = new SKPaint { IsAntialias = true, Color = new(0x80FFC53D) };
        surface.Canvas.Clear(SKColors.White);
        for (var i = 0; i < 100; i++) surface.Canvas.DrawRoundRect(i * 12, i % 10 - 5, 100, 90, 30, 30, paint);
    }
}
