using System.Diagnostics;
using System.Globalization;

namespace NV.Services;

/// <summary>
/// Content that is still being baked while the services run. The baker says in one file of the content folder what isn't ready yet, and
/// reads in another one what is wanted first.
/// </summary>
sealed class Baking(string contentFolder)
{
    readonly string _news = Path.Combine(contentFolder, ".baking"), _wanted = Path.Combine(contentFolder, ".wanted");

    public bool IsUnderWay => File.Exists(_news);

    /// <summary>How much of an activity is there, of 100; null when it is ready, or nobody bakes it.</summary>
    public int? Percent(string activity)
    {
        string[] lines;
        try { lines = IsUnderWay ? File.ReadAllLines(_news) : []; }
        catch (IOException) { return null; } // all is ready in this moment
        string? line = lines.Skip(1).FirstOrDefault(line => line.StartsWith(activity + ' ', StringComparison.OrdinalIgnoreCase));
        return line != null && IsRunning(lines[0]) ? int.Parse(line.AsSpan(activity.Length + 1), CultureInfo.InvariantCulture) : null;
    }

    /// <summary>The last one is baked first.</summary>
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
