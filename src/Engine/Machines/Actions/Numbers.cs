/*
 * Lets the machine actions treat int and float variables alike by working in double. TryRead
 * widens a value, Holds compares two of them, and Write brings a result back to the variable's own
 * type; a variable of another type is refused by TryRead and left unchanged by Write.
 */
namespace NV.Engine;

/// <summary>Reads and writes variables as numbers, without a box.</summary>
static class Numbers
{
    public static bool IsNumber(Type type) => type == typeof(int) || type == typeof(float);

    public static bool TryRead(Var variable, out double number)
    {
        number = variable switch { Var<int> whole => whole.Value, Var<float> real => real.Value, _ => double.NaN };
        return variable is Var<int> or Var<float>;
    }

    public static bool IsComparison(string text) => text is "==" or "!=" or "<" or "<=" or ">" or ">=";

    /// <summary>
    /// The last arm takes every other text as "&gt;=", so a comparison has to pass IsComparison
    /// first.
    /// </summary>
    public static bool Holds(double left, string comparison, double right) => comparison switch
    {
        "==" => left == right,
        "!=" => left != right,
        "<" => left < right,
        "<=" => left <= right,
        ">" => left > right,
        _ => left >= right,
    };

    /// <summary>A whole number takes the nearest one.</summary>
    public static void Write(Var variable, double number)
    {
        // Halves go to the even number: 2.5 becomes 2 and 3.5 becomes 4.
        if (variable is Var<int> whole) whole.Value = (int)Math.Round(number);
        else if (variable is Var<float> real) real.Value = (float)number;
    }
}
