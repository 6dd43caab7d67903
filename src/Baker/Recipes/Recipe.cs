using System.Reflection;

namespace NV.Baker;

/// <summary>A recipe in the source, and the messages that the build shows for its lines.</summary>
sealed class Recipe(MethodInfo method, RecipeAttribute place)
{
    string[]? _lines;

    public string Folder { get; } = Path.GetDirectoryName(place.File)!;

    /// <summary>Whether it belongs to the program; otherwise it is for trials and tests.</summary>
    public bool IsOfProgram { get; } =
        place.File.StartsWith(Path.GetFullPath(Path.Combine(Stage.Folder, "..", "..", "App")), StringComparison.Ordinal);

    public Trains Trains => place.Trains;

    /// <summary>The activity that comes before it, or empty.</summary>
    public string After => place.After;

    /// <summary>The grades that it is for; all if the recipe doesn't say.</summary>
    public SchoolGrades Grades => place.Grades == "" ? SchoolGrades.All : SchoolGrades.Parse(place.Grades);

    public string Name => $"{method.DeclaringType!.FullName}.{method.Name}";

    /// <summary>Changes with the code that it is compiled with.</summary>
    public string Version => $"{method.Module.ModuleVersionId}";

    /// <param name="space">The namespace to look in, or null for all.</param>
    public static IReadOnlyList<Recipe> FindAll(Assembly assembly, string? space = null) =>
        [.. assembly.GetTypes()
            .Where(type => space == null || type.Namespace == space)
            .SelectMany(type =>
                type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            .Select(method => (Method: method, Place: method.GetCustomAttribute<RecipeAttribute>()))
            .Where(entry => entry.Place != null)
            .Select(entry => new Recipe(entry.Method, entry.Place!))];

    public Content Run()
    {
        try
        {
            return method.Invoke(null, null) as Content
                ?? throw new RecipeException(
                    $"'{method.Name}' returns no {nameof(Activity)}, {nameof(ProgramScene)} or {nameof(ProgramTemplate)}.");
        }
        catch (TargetInvocationException exception)
        {
            throw new RecipeException(exception.InnerException!.Message, exception.InnerException);
        }
    }

    /// <summary>
    /// An error as the build understands it, at the line where one of the texts stands in the recipe; the first that is found counts.
    /// </summary>
    public string Error(string message, params IEnumerable<string> texts) => Tell("error", message, texts);

    public string Warning(string message, params IEnumerable<string> texts) => Tell("warning", message, texts);

    string Tell(string kind, string message, IEnumerable<string> texts)
    {
        _lines ??= File.ReadAllLines(place.File);
        foreach (var text in texts)
            for (var i = place.Line; i < _lines.Length; i++)
                if (_lines[i].Contains(text, StringComparison.Ordinal)) return Tell(kind, i + 1, message);
        return Tell(kind, place.Line, message);
    }

    /// <summary>An exception as the build understands it: at the line of this file that it passed.</summary>
    public string Error(RecipeException exception)
    {
        var frame = new System.Diagnostics.StackTrace(exception.InnerException ?? exception, true).GetFrames()
            .FirstOrDefault(frame => frame.GetFileName() == place.File);
        return Tell("error", frame?.GetFileLineNumber() ?? place.Line, exception.Message);
    }

    string Tell(string kind, int line, string message) => $"{place.File}({line}): {kind} BAKE: {message}";
}

/// <summary>A fault of a recipe; the message says what to mend.</summary>
sealed class RecipeException(string message, Exception? inner = null) : Exception(message, inner)
{
    const int MostNames = 12;

    /// <summary>A name that isn't there, with those that are.</summary>
    public static RecipeException Unknown(string message, string name, IEnumerable<string> known) => new(Likest(message, name, known));

    /// <summary>The message, followed by the names that there are: the likest ones first, and no more than one can read.</summary>
    public static string Likest(string message, string name, IEnumerable<string> known)
    {
        var names = known.Where(other => other != "").Distinct().OrderBy(other => Differences(name, other)).ToList();
        return names.Count == 0 ? message
            : $"{message} {(names.Count <= MostNames ? "There are" : "Likest are")}: {string.Join(", ", names.Take(MostNames))}.";
    }

    /// <summary>How many letters have to be changed, added or left out.</summary>
    static int Differences(string one, string other)
    {
        var row = Enumerable.Range(0, other.Length + 1).ToArray();
        for (var i = 1; i <= one.Length; i++)
        {
            var diagonal = row[0]++;
            for (var j = 1; j <= other.Length; j++)
                (diagonal, row[j]) = (row[j], Math.Min(Math.Min(row[j], row[j - 1]) + 1, diagonal + (one[i - 1] == other[j - 1] ? 0 : 1)));
        }
        return row[^1];
    }
}
