/*
 * Changes variables from a machine: Set replaces a value, Add changes a number and Format builds a
 * text. Each does its work in Enter and finishes at once. ErrorCheck judges an action by its types
 * and literals, and returns the fault as text or null if there is none.
 */
using System.Globalization;

namespace NV.Engine;

/// <summary>Gives a variable the value of another, or of a literal; without one it is emptied.</summary>
public sealed class Set : MachineAction
{
    [Output] public Var Variable = null!;
    public Var? To;

    internal Set() { }
    public Set(Var variable, Var? to) => (Variable, To) = (variable, to);

    protected override void Enter()
    {
        // Numbers go through double, so an int variable can take a float: 2.6 is stored as 3.
        // Other types are left to Take.
        if (To == null) Variable.Boxed = null;
        else if (Numbers.IsNumber(Variable.Type) && Numbers.TryRead(To, out var number)) Numbers.Write(Variable, number);
        else Variable.Take(To);
        Finish();
    }

    /// <summary>
    /// Distance gives 8, not null, for no value and a value type, so emptying such a variable needs
    /// a test of its own.
    /// </summary>
    protected internal override string? ErrorCheck() =>
        Variable.IsLiteral ? "Nothing but a variable can be set"
        : Conversion.Distance(To?.Type, Variable.Type) == null || (To == null && Variable.Type.IsValueType)
            ? $"'{Variable.Name}' takes {Variable.Type.Name}, not {To?.Type.Name ?? "none"}" : null;
}

/// <summary>Adds to a number; a negative amount takes away.</summary>
public sealed class Add : MachineAction
{
    [Output] public Var Variable = null!;
    public Var Amount = null!;

    internal Add() { }
    public Add(Var variable, Var amount) => (Variable, Amount) = (variable, amount);

    protected override void Enter()
    {
        // The sum is made in double and rounded only when stored: an int of 3 plus 0.6 becomes 4,
        // but plus 0.4 it stays 3.
        if (Numbers.TryRead(Variable, out var number) && Numbers.TryRead(Amount, out var amount)) Numbers.Write(Variable, number + amount);
        Finish();
    }

    protected internal override string? ErrorCheck() =>
        Variable.IsLiteral ? "Nothing but a variable can be added to"
        : !Numbers.IsNumber(Variable.Type) || !Numbers.IsNumber(Amount.Type) ? $"{Variable.Type.Name} and {Amount.Type.Name} can't be added"
            : null;
}

/// <summary>Puts values into a text with places for them: <c>new Format(text, "Question {0} of {1}", question, questions)</c>.</summary>
public sealed class Format : MachineAction
{
    [Output] public Var<string> Into = null!;
    public Var<string> Text = "";
    public Var[] Values = [];

    internal Format() { }
    public Format(Var<string> into, Var<string> text, params Var[] values) => (Into, Text, Values) = (into, text, values);

    protected override void Enter()
    {
        // The invariant culture keeps 1.5 written with a point whatever the system's language.
        Into.Value = string.Format(CultureInfo.InvariantCulture, Text.Value, [.. Values.Select(value => value.Boxed)]);
        Finish();
    }

    protected internal override string? ErrorCheck()
    {
        // A text from a variable is known only when the action runs, so only a literal can be
        // tried beforehand.
        if (!Text.IsLiteral) return null;
        // Nulls are enough to test the places: "{2}" with two values throws. Whether a format such
        // as "{0:X}" suits its value isn't tested.
        try { string.Format(CultureInfo.InvariantCulture, Text.Value, new object[Values.Length]); }
        catch (FormatException) { return $"'{Text.Value}' doesn't fit {Values.Length} values"; }
        return null;
    }
}
