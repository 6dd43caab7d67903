using System.Globalization;

namespace NV.Player;

/// <summary>Takes all measures, or those whose names contain a word given, and prints each beside its budget.</summary>
static class BenchCommand
{
    public static int Run(string[] names)
    {
        int within = 0, over = 0;
        foreach (var measure in Measures.All)
        {
            if (names.Length > 0 && !names.Any(name => measure.Name.Contains(name, StringComparison.OrdinalIgnoreCase))) continue;
            var value = measure.Take();
            var isWithin = value <= measure.Budget;
            if (isWithin) within++;
            else over++;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{(isWithin ? "  " : "! ")}{measure.Name,-64} {value,9:0.###} {measure.Unit,-4} of {measure.Budget:0.###}"));
        }
        Console.WriteLine($"{within} within budget, {over} over");
        return over == 0 ? 0 : 1;
    }
}
