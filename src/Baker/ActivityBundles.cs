using System.Text.Json;
using System.Text.Json.Nodes;
using NV.Managers;

namespace NV.Baker;

/// <summary>
/// Writes what clients download for each activity (its scene bundle, one bundle for each language and dataset of its own, and the
/// manifest of them), the list of all activities, and the catalogue for the sequencer.
/// </summary>
sealed class ActivityBundles(Func<string, BundlePlan, string> write)
{
    const string Folder = "assetbundles/linux", ListName = "activitymeta";

    static readonly JsonSerializerOptions _json = new() { IncludeFields = true, WriteIndented = true,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Answers the catalogue.</summary>
    public byte[] Bake(IReadOnlyList<BakedRecipe> recipes)
    {
        var activities = recipes.OrderBy(recipe => recipe.Content.Name, StringComparer.Ordinal).ToList();
        var entries = new ActivityDetails[activities.Count];
        Parallel.For(0, entries.Length, i =>
        {
            var activity = (Activity)activities[i].Content;
            var variants = activities.Where(other => ((Activity)other.Content).VariantOf == activity.Name).ToList();
            var version = Write(activity.Name.ToLowerInvariant(), [activities[i], .. variants]);
            entries[i] = new()
            {
                ActivityName = activity.Name, SequenceName = activity.Sequence, Datasets = activity.Datasets,
                CompletedDatasets = activity.Dealt,
                Version = version[..8], Product = activities[i].Product,
                Variants = [.. variants.Select(variant => new LinkedActivityVariant
                {
                    VariantActivity = variant.Content.Name, VariantReason = "Grade Level", VariantValue = ((Activity)variant.Content).Grade,
                    IsEnabled = true,
                })],
            };
        });
        var list = JsonSerializer.SerializeToUtf8Bytes(new ActivityMeta { activityDetailsList = [.. entries] }, _json);
        WriteRoot(ListName, [WriteBundle(ListName, new(ListName, [], [Part.Of("ActivityMeta", nameof(TextAsset), list)]))]);
        return Catalogue(activities);
    }

    /// <summary>The bundles of an activity with the scenes that may stand in for it; answers the hash of them all.</summary>
    string Write(string name, IReadOnlyList<BakedRecipe> recipes)
    {
        var parts = recipes.SelectMany(recipe => recipe.Parts)
            .DistinctBy(entry => (entry.Part.Name.ToLowerInvariant(), entry.Part.Type, entry.Variant))
            .ToLookup(entry => entry.Variant, entry => entry.Part);
        var bundles = new List<BundleRecord>();
        foreach (var variant in parts.Where(group => group.Key != ""))
            bundles.Add(WriteBundle(name, new($"{name}/{name}_{(char.IsDigit(variant.Key[0]) ? "ds" : "lang")}.{variant.Key}", [],
                [.. variant])));
        bundles.Insert(0,
            WriteBundle(name,
            new($"{name}/{name}", [.. bundles.Select(bundle => bundle.Name), .. recipes.SelectMany(recipe => recipe.Shared).Distinct()],
            [.. parts[""]])));
        foreach (var (later, content) in recipes.SelectMany(recipe => recipe.Bundles))
            bundles.Add(WriteBundle(name, new(later, [], content)));
        return WriteRoot(name, bundles);
    }

    BundleRecord WriteBundle(string root, BundlePlan plan) => new(plan.Name, write($"{Folder}/{root}_root/{plan.Name}", plan),
        plan.DependsOn);

    string WriteRoot(string name, IReadOnlyList<BundleRecord> bundles)
    {
        var own = bundles.Select(bundle => bundle.Name).ToHashSet();
        var manifest = new BundleManifest(bundles.Select(bundle => bundle with { DependsOn = [.. bundle.DependsOn.Where(own.Contains)] }));
        return WriteBundle(name, new($"{name}_root", [], [Part.Of("AssetBundleManifest", nameof(BundleManifest), manifest.Write())])).Hash;
    }

    static byte[] Catalogue(IEnumerable<BakedRecipe> recipes)
    {
        var activities = new JsonArray();
        foreach (var recipe in recipes)
        {
            var activity = (Activity)recipe.Content;
            if (activity.VariantOf != null) continue;
            foreach (var datasets in activity.Dealt.GroupBy(dataset => activity.Spanish.Contains(dataset) ? "Spanish" : recipe.Product))
                activities.Add(new JsonObject
                {
                    ["activity"] = activity.Sequence,
                    ["product"] = datasets.Key,
                    ["datasets"] = new JsonArray([.. datasets.Select(number => (JsonNode)number)]),
                    ["skills"] =
                        new JsonArray([.. activity.Skills.Select(skill =>
                        new JsonObject { ["skillId"] = skill.Id, ["skillType"] = skill.Type })]),
                    ["activitySpecificData"] =
                        new JsonObject(activity.Data.Select(entry => KeyValuePair.Create(entry.Key, (JsonNode?)entry.Value))),
                    ["testSections"] = activity.Tests.Count == 0 ? null : new JsonObject(activity.Datasets.Zip(activity.Tests,
                        (dataset, section) => KeyValuePair.Create($"{dataset}", JsonNode.Parse(JsonRecord.Write(section))))),
                });
        }
        return JsonSerializer.SerializeToUtf8Bytes(new JsonObject { ["activities"] = activities }, _json);
    }
}
