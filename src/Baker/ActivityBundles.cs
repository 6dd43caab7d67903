using System.Text.Json;
using System.Text.Json.Nodes;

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

    /// <summary>Writes the bundles of an activity.</summary>
    /// <param name="all">Others may stand in for it.</param>
    public ActivityEntry Bake(BakedRecipe recipe, IEnumerable<BakedRecipe> all)
    {
        var activity = (Activity)recipe.Content;
        var variants = all.Where(other => ((Activity)other.Content).VariantOf == activity.Name).ToList();
        var version = Write(activity.Name.ToLowerInvariant(), [recipe, .. variants]);
        var details = new ActivityDetails
        {
            ActivityName = activity.Name, SequenceName = activity.Sequence, Datasets = activity.Datasets,
            CompletedDatasets = activity.Dealt,
            // what has no scene is content for others, and nothing that a product offers
            Version = version[..8], Product = activity.Roots.Count > 0 ? recipe.Product : "",
            Variants = [.. variants.Select(variant => new LinkedActivityVariant
            {
                VariantActivity = variant.Content.Name, VariantReason = "Grade Level", VariantValue = ((Activity)variant.Content).Grade,
                IsEnabled = true,
            })],
        };
        return new(JsonSerializer.SerializeToNode(details, _json)!, activity.VariantOf == null ? Dealt(activity, recipe.Product) : []);
    }

    /// <summary>Writes the list of all activities, and answers the catalogue.</summary>
    public byte[] BakeLists(IReadOnlyList<ActivityEntry> entries)
    {
        var list = new JsonObject
        {
            [nameof(ActivityMeta.activityDetailsList)] = new JsonArray([.. entries.Select(entry => entry.Details.DeepClone())]),
        };
        var part = Part.Of("ActivityMeta", nameof(TextAsset), JsonSerializer.SerializeToUtf8Bytes(list, _json));
        WriteRoot(ListName, [WriteBundle(ListName, new(ListName, [], [part]))]);
        return JsonSerializer.SerializeToUtf8Bytes(new JsonObject
        {
            ["activities"] = new JsonArray([.. entries.SelectMany(entry => entry.Dealt).Select(dealt => dealt!.DeepClone())]),
        }, _json);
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

    /// <summary>What the sequencer may deal to each product.</summary>
    static JsonArray Dealt(Activity activity, string product) =>
        [.. activity.Dealt.GroupBy(dataset => activity.Spanish.Contains(dataset) ? "Spanish" : product).Select(datasets => new JsonObject
        {
            ["activity"] = activity.Sequence, ["product"] = datasets.Key,
            ["datasets"] = new JsonArray([.. datasets.Select(number => (JsonNode)number)]),
            ["skills"] = new JsonArray([.. activity.Skills
                .Select(skill => new JsonObject { ["skillId"] = skill.Id, ["skillType"] = skill.Type })]),
            ["activitySpecificData"] = new JsonObject(activity.Data
                .Select(entry => KeyValuePair.Create(entry.Key, (JsonNode?)entry.Value))),
            ["testSections"] = activity.Tests.Count == 0 ? null : new JsonObject(activity.Datasets.Zip(activity.Tests,
                (dataset, section) => KeyValuePair.Create($"{dataset}", JsonNode.Parse(JsonRecord.Write(section))))),
        })];
}
