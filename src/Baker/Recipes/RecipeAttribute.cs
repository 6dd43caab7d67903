using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>
/// Marks a static method without parameters that builds a scene and returns it: an <see cref="Activity"/>, a <see cref="ProgramScene"/>
/// or a <see cref="ProgramTemplate"/>. It knows the file it stands in, because pictures, sounds and texts lie beside it.
/// </summary>
/// <param name="grades">For whom an activity is: "K", "1-2", "3-5". The sequencer deals it to nobody else.</param>
/// <param name="trains">The sequencer deals the kinds in turn.</param>
/// <param name="after">The activity that has to come before it, if their names don't tell: an introduction comes before its practice, and
/// a practice before its test.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RecipeAttribute(string grades = "", Trains trains = Trains.Unsaid, string after = "",
    [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) : Attribute
{
    internal string Grades { get; } = grades;
    internal Trains Trains { get; } = trains;
    internal string After { get; } = after;
    internal string File { get; } = file;
    internal int Line { get; } = line;
}
