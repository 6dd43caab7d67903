namespace NV.Player;

/// <summary>One figure of <c>./run bench</c>: what is measured, how much it may be, and how it is taken.</summary>
/// <param name="Budget">In the unit; more than this is over.</param>
sealed record Measure(string Name, double Budget, string Unit, Func<double> Take);
