namespace NV.Engine;

/// <summary>
/// Marks a variable that the action writes; it only reads the others. By this the kit knows which texts a scene finds out itself. The build
/// refuses an action that writes into a field without the mark.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class OutputAttribute : Attribute;
