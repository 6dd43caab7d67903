using System.Globalization;

namespace NV.Player;

/// <summary>Takes all measures, or those whose names contain a word given, and prints each beside its budget on this machine.</summary>
static class BenchCommand
{
    public static int Run(string[] names)
    {
        int within = 0, over = 0;
        var machine = Machine.Take();
        Console.WriteLine(machine);
        foreach (var measure in Measures.All)
        {
            if (names.Length > 0 && !names.Any(name => measure.Name.Contains(name, StringComparison.OrdinalIgnoreCase))) continue;
            var budget = machine.BudgetOf(measure);
            var value = measure.Take();
            if (value > budget && measure.IsOfTime) value = Math.Min(value, measure.Take()); // the machine may have been busy for a while
            var isWithin = value <= budget;
            if (isWithin) within++;
            else over++;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{(isWithin ? "  " : "! ")}{measure.Name,-64} {value,9:0.###} {measure.Unit,-4} of {budget:0.###}"));
        }
        Console.WriteLine($"{within} within budget, {over} over");
        return over == 0 ? 0 : 1;
    }
}
