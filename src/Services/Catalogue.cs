using System.Text.Json;

namespace NV.Services;

/// <summary>The activities that the sequencer may deal.</summary>
public sealed record Catalogue(CatalogueActivity[] Activities)
{
    public static Catalogue Load(string contentFolder)
    {
        using var file = File.OpenRead(Path.Combine(contentFolder, "catalogue.json"));
        return JsonSerializer.Deserialize(file, Json.Default.Catalogue)!;
    }

    public List<CatalogueActivity> Of(string product) => [.. Activities.Where(activity => activity.Product == product)];
}

/// <param name="TestSections">What a test asks, by dataset.</param>
/// <param name="Grades">The first and the last one that it is for, kindergarten being 0.</param>
/// <param name="Trains">Its kind: these are dealt in turn.</param>
/// <param name="After">The activity that comes before it.</param>
public sealed record CatalogueActivity(
    string Activity, string Product, int[] Datasets, CatalogueSkill[] Skills, Dictionary<string, string> ActivitySpecificData,
    Dictionary<string, JsonElement>? TestSections = null, int[]? Grades = null, string? Trains = null, string? After = null)
{
    public int FirstGrade => Grades?[0] ?? 0;
    public int LastGrade => Grades?[1] ?? int.MaxValue;

    /// <summary>How many grades lie between a student and those that it is for.</summary>
    public int DistanceTo(int grade) => Math.Max(0, Math.Max(FirstGrade - grade, grade - LastGrade));

    /// <summary>
    /// What is sent along when the activity was played so often. Values with "|" between them take turns, and meet each dataset in time.
    /// </summary>
    public IEnumerable<KeyValuePair<string, string>> DataAt(int times) => ActivitySpecificData.Select(data =>
    {
        string[] values = data.Value.Split('|');
        return KeyValuePair.Create(data.Key, values[(times + times / Datasets.Length) % values.Length]);
    });
}

public sealed record CatalogueSkill(string SkillId, string SkillType);
