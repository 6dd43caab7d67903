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

public sealed record CatalogueActivity(
    string Activity, string Product, int[] Datasets, CatalogueSkill[] Skills, Dictionary<string, string> ActivitySpecificData,
    JsonElement? TestSection = null);

public sealed record CatalogueSkill(string SkillId, string SkillType);
