using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>
/// Marks a static method without parameters that builds a scene and returns it: an <see cref="Activity"/>, a <see cref="ProgramScene"/>
/// or a <see cref="ProgramTemplate"/>. It knows the file it stands in, because pictures, sounds and texts lie beside it.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RecipeAttribute([CallerFilePath] string file = "", [CallerLineNumber] int line = 0) : Attribute
{
    internal string File { get; } = file;
    internal int Line { get; } = line;
}
