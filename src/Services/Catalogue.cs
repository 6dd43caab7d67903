using System.Text.Json;

namespace NV.Services;

/// <summary>The activities that the sequencer may deal, in that order.</summary>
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
public sealed record CatalogueActivity(
    string Activity, string Product, int[] Datasets, CatalogueSkill[] Skills, Dictionary<string, string> ActivitySpecificData,
    Dictionary<string, JsonElement>? TestSections = null)
{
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
