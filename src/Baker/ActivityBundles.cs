using System.Text.Json;
using System.Text.Json.Nodes;
using NV.Network.MediaSet;

namespace NV.Baker;

/// <summary>
/// What clients download for an activity: its scene bundle, one bundle for each language and dataset of its own, and the manifest of
/// them. What it is made of is known before any of it is made, and so are the list of all activities and the catalogue for the sequencer.
/// </summary>
sealed class ActivityBundles
{
    const string Folder = "assetbundles/linux", ListName = "activitymeta";

    /// <summary>The list for programs of another version, which can't play these activities.</summary>
    const string OtherVersion = "otherversion";

    static readonly JsonSerializerOptions _json = new() { IncludeFields = true, WriteIndented = true,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly string _name;
    readonly List<BundlePlan> _plans;

    ActivityBundles(BakedRecipe recipe, IReadOnlyList<BakedRecipe> variants)
    {
        var activity = (Activity)recipe.Content;
        (Recipe, _name) = (recipe, activity.Name.ToLowerInvariant());
        _plans = PlansOf(_name, [recipe, .. variants]);
        var details = new ActivityDetails
        {
            ActivityName = activity.Name, SequenceName = activity.Sequence, Datasets = activity.Datasets,
            CompletedDatasets = activity.Dealt,
            // what has no scene is content for others, and nothing that a product offers
            Version = Part.KeyOf(string.Join('\n', _plans.Select(plan => plan.Key)))[..8],
            Product = activity.Roots.Count > 0 ? recipe.Product : "",
            Variants = [.. variants.Select(variant => new LinkedActivityVariant
            {
                VariantActivity = variant.Content.Name, VariantReason = "Grade Level", VariantValue = ((Activity)variant.Content).Grade,
                IsEnabled = true,
            })],
        };
        Entry = new(JsonSerializer.SerializeToNode(details, _json)!, activity.VariantOf == null ? Dealt(activity, recipe) : []);
    }

    public BakedRecipe Recipe { get; }

    public ActivityEntry Entry { get; }

    /// <summary>How many parts there are in all bundles.</summary>
    public int Size => _plans.Sum(plan => plan.Parts.Count);

    /// <param name="all">Others may stand in for it.</param>
    public static ActivityBundles Plan(BakedRecipe recipe, IEnumerable<BakedRecipe> all) =>
        new(recipe, [.. all.Where(other => ((Activity)other.Content).VariantOf == recipe.Content.Name)]);

    /// <summary>Writes the list of all activities, and answers the catalogue.</summary>
    /// <param name="write">Takes a path and what to write there, and answers the bundle's hash.</param>
    public static byte[] WriteLists(IReadOnlyList<ActivityEntry> entries, Func<string, BundlePlan, string> write)
    {
        var list = new JsonObject
        {
            [nameof(ActivityMeta.activityDetailsList)] = new JsonArray([.. entries.Select(entry => entry.Details.DeepClone())]),
        };
        WriteList(list, write);
        const string folder = $"{ListName}_root/";
        WriteList(new() { [nameof(ActivityMeta.appConfig)] = new JsonArray(new JsonObject
        {
            [nameof(KeyValue.Key)] = ForcedPopupUI.ConfigKeyHardError, [nameof(KeyValue.Value)] =
                $"{StaticData.UpdateError}\n\n{ShellTexts.Show(StaticData.UpdateError, Language.Spanish)}",
        }) }, (path, plan) => write(path.Replace(folder, $"{folder}{OtherVersion}/"), plan));
        return JsonSerializer.SerializeToUtf8Bytes(new JsonObject
        {
            ["activities"] = new JsonArray([.. entries.SelectMany(entry => entry.Dealt).Select(dealt => dealt!.DeepClone())]),
        }, _json);

        static void WriteList(JsonObject list, Func<string, BundlePlan, string> write) => Write(ListName, [new(ListName, [],
            [Part.Of("ActivityMeta", nameof(TextAsset), JsonSerializer.SerializeToUtf8Bytes(list, _json))])], write);
    }

    /// <summary>Writes all bundles of the activity, the manifest last.</summary>
    public void Write(Func<string, BundlePlan, string> write) => Write(_name, _plans, write);

    static void Write(string name, IReadOnlyList<BundlePlan> plans, Func<string, BundlePlan, string> write)
    {
        var own = plans.Select(plan => plan.Name).ToHashSet();
        var manifest = new BundleManifest([.. plans.Select(plan =>
            new BundleRecord(plan.Name, write(PathOf(name, plan), plan), [.. plan.DependsOn.Where(own.Contains)]))]);
        var root = new BundlePlan($"{name}_root", [], [Part.Of("AssetBundleManifest", nameof(BundleManifest), manifest.Write())]);
        write(PathOf(name, root), root);
    }

    static string PathOf(string name, BundlePlan plan) => $"{Folder}/{name}_root/{plan.Name}";

    /// <summary>The bundles of an activity with the scenes that may stand in for it.</summary>
    static List<BundlePlan> PlansOf(string name, IReadOnlyList<BakedRecipe> recipes)
    {
        var parts = recipes.SelectMany(recipe => recipe.Parts)
            .DistinctBy(entry => (entry.Part.Name.ToLowerInvariant(), entry.Part.Type, entry.Variant))
            .ToLookup(entry => entry.Variant, entry => entry.Part);
        var variants = parts.Where(group => group.Key != "")
            .Select(group => new BundlePlan($"{name}/{name}_{(char.IsDigit(group.Key[0]) ? "ds" : "lang")}.{group.Key}", [], [.. group]))
            .ToList();
        // what scripts load by name may be called like the bundle of a dataset, and is the same one then
        var further = recipes.SelectMany(recipe => recipe.Bundles).Select(bundle => new BundlePlan(bundle.Name, [], bundle.Parts));
        return
        [
            new($"{name}/{name}", [.. variants.Select(bundle => bundle.Name), .. recipes.SelectMany(recipe => recipe.Shared).Distinct()],
                [.. parts[""]]),
            .. variants.Concat(further).GroupBy(bundle => bundle.Name).Select(same => new BundlePlan(same.Key, [],
                [.. same.SelectMany(bundle => bundle.Parts).DistinctBy(part => (part.Name.ToLowerInvariant(), part.Type))])),
        ];
    }

    static JsonNode Json(SchoolGrades grades) => new JsonArray(grades.First, grades.Last);

    /// <summary>What it practises, and where that isn't the same in all datasets, in which of them.</summary>
    static JsonArray Skills(Activity activity, int[] datasets) =>
        [.. datasets.SelectMany(number => activity.SkillsIn(number).Distinct().Select(skill => (skill, number)))
            .GroupBy(entry => entry.skill, entry => entry.number).Select(practised =>
        {
            var skill = practised.Key.Split(':');
            var said = new JsonObject { ["skillId"] = skill[0], ["skillType"] = skill.ElementAtOrDefault(1)
                ?? (activity.AreSkillsWords ? "Mastery" : "Percentage") };
            if (activity.SkillsWith != null) said["with"] = activity.SkillsWith;
            if (practised.Count() < datasets.Length) said["datasets"] = new JsonArray([.. practised.Select(number => (JsonNode)number)]);
            return said;
        })];

    /// <summary>What the sequencer may deal to each product.</summary>
    static JsonArray Dealt(Activity activity, BakedRecipe recipe) =>
        [.. activity.Dealt.GroupBy(dataset => activity.Spanish.Contains(dataset) ? "Spanish" : recipe.Product)
            .Select(datasets => new JsonObject
        {
            ["activity"] = activity.Sequence, ["product"] = datasets.Key,
            ["datasets"] = new JsonArray([.. datasets.Select(number => (JsonNode)number)]),
            ["grades"] = Json(recipe.Recipe.Grades),
            ["datasetGrades"] = new JsonArray([.. datasets
                .Select(dataset => Json((activity.GradesOf(dataset) ?? recipe.Recipe.Grades).Within(recipe.Recipe.Grades)))]),
            ["tried"] = new JsonArray([.. datasets.Intersect(activity.Tried).Select(number => (JsonNode)number)]),
            ["trains"] = $"{recipe.Recipe.Trains}", ["after"] = recipe.Recipe.After,
            ["skills"] = Skills(activity, [.. datasets]),
            ["activitySpecificData"] = new JsonObject(activity.Data
                .Select(entry => KeyValuePair.Create(entry.Key, (JsonNode?)entry.Value))),
            ["testSections"] = activity.Tests.Count == 0 ? null : new JsonObject(activity.Datasets.Zip(activity.Tests,
                (dataset, section) => KeyValuePair.Create($"{dataset}", JsonNode.Parse(JsonRecord.Write(section))))),
        })];
}
