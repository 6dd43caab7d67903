using System.Diagnostics;
using System.Globalization;

namespace NV.Services;

/// <summary>
/// What the baker says of the content, which it may still be baking while the services run: in one file of the content folder for which
/// program it is made, in one what isn't ready yet. In another one it reads what is wanted first.
/// </summary>
sealed class Baking(string contentFolder)
{
    readonly string _news = Path.Combine(contentFolder, ".baking"), _wanted = Path.Combine(contentFolder, ".wanted"),
        _version = Path.Combine(contentFolder, "version");

    public bool IsUnderWay => File.Exists(_news);

    /// <summary>
    /// Whether the content is made for that version of the program. One that doesn't tell its version is trusted; so is content that a
    /// power cut has left without one.
    /// </summary>
    public bool Suits(string? program) =>
        string.IsNullOrEmpty(program) || !File.Exists(_version)
        || File.ReadAllText(_version) is var made && (made == "" || made == program);

    /// <summary>How much of an activity is there, of 100; null when it is ready, or nobody bakes it.</summary>
    public int? Percent(string activity)
    {
        string[] lines;
        try { lines = IsUnderWay ? File.ReadAllLines(_news) : []; }
        catch (IOException) { return null; } // all is ready in this moment
        var line = lines.Skip(1).FirstOrDefault(line => line.StartsWith(activity + ' ', StringComparison.OrdinalIgnoreCase));
        return line != null && IsRunning(lines[0]) ? int.Parse(line.AsSpan(activity.Length + 1), CultureInfo.InvariantCulture) : null;
    }

    /// <summary>Asks for activities to be baked before others, the last one first.</summary>
    public void Want(params IEnumerable<string> activities)
    {
        if (!IsUnderWay) return;
        try { File.AppendAllLines(_wanted, activities); }
        catch (UnauthorizedAccessException) { } // another user bakes, in an order of its own
    }

    static bool IsRunning(string process)
    {
        try { using (Process.GetProcessById(int.Parse(process, CultureInfo.InvariantCulture))) return true; }
        catch (ArgumentException) { return false; }
    }
}
