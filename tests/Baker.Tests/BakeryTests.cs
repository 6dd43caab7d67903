using System.Reflection;
using System.Text.Json.Nodes;
using NV.Baker.Tests.Samples;
using NV.Baker.Tests.Samples.Wrong;
using NV.Network.MediaSet;
using Xunit;

namespace NV.Baker.Tests;

public sealed class BakeryTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("nv-bake-").FullName;

    static IReadOnlyList<Recipe> Recipes(Type type) => Recipe.FindAll(type.Assembly, type.Namespace!);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void An_activity_becomes_bundles_that_play_and_entries_in_both_lists()
    {
        Assert.True(new Bakery(_folder, Recipes(typeof(Rhymes))).Bake());
        Assert.True(File.Exists(FontFace.FileBelow(_folder, FontFace.Title.Name)));
        using var run = new SteppedRun(new() { ContentFolder = _folder });
        var lines = new List<string>();
        Log.Written += line => lines.Add(line.Message);

        var manifest = Load<BundleManifest>(Bundle("samplerhymes", "samplerhymes_root"), "AssetBundleManifest");
        Assert.Equal(["more/more_ds.1", "samplerhymes/samplerhymes", "samplerhymes/samplerhymes_ds.2",
            "samplerhymes/samplerhymes_lang.spanish_2"],
            manifest.Names.Order());
        Assert.Equal(["samplerhymes/samplerhymes_ds.2", "samplerhymes/samplerhymes_lang.spanish_2"],
            manifest.DependenciesOf("samplerhymes/samplerhymes").Order());
        var later = Bundle("samplerhymes", "more/more_ds.1");
        Assert.Equal("Highlight::ran",
            JsonNode.Parse(Load<TextAsset>(later, "page1_box1_line1.json").Text)!["cues"]![3]!["Name"]!.GetValue<string>());
        foreach (var word in (string[])["page1_box1_line2", "cat", "don_t"]) Assert.True(later.Contains(word, typeof(AudioClip)), word);
        Assert.True(later.Contains("page1", typeof(Picture)));

        var bundle = Bundle("samplerhymes", "samplerhymes/samplerhymes");
        Assert.Equal(manifest.HashOf(bundle.Name), bundle.Hash);
        Assert.True(bundle.Contains("sun", typeof(Template)) && bundle.Contains("SampleRhymes_Primary1", typeof(Scene))
            && !bundle.Contains("story"));
        var question = Voice.Say("Which word rhymes?").Name;
        Assert.StartsWith("which-word-rhymes", question);
        Assert.True(Load<AudioClip>(bundle, question).Length > 0.5f);
        Assert.Contains("Highlight::rhymes", Load<TextAsset>(bundle, question + ".json").Text);
        Assert.Contains("Subtitle::ger", Load<TextAsset>(bundle, "ger.json").Text); // which is read "gur"
        foreach (var word in (string[])["dog", "hint", "knight"]) Assert.True(bundle.Contains(word, typeof(AudioClip)), word);
        Assert.True(bundle.Contains("dog", typeof(Picture)));
        Assert.Contains("dos", Load<TextAsset>(Bundle("samplerhymes", "samplerhymes/samplerhymes_lang.spanish_2"), "story").Text);

        var scene = Scenes.Load("SampleRhymes");
        run.PlayUntil(() => scene.IsDone, 5);
        Assert.Equal(question, Scenes.Find<AudioSource>()!.Clip!.Name);
        Assert.NotNull(Camera.Main);

        var meta = JsonRecord.Read<ActivityMeta>(Load<TextAsset>(Bundle("activitymeta", "activitymeta"), "ActivityMeta").Text);
        var entry = meta.activityDetailsList[0];
        Assert.Equal(("SampleRhymes", "SampleRhymes", "NVE", "SampleRhymes_Primary1", "First"),
            (entry.ActivityName, entry.SequenceName, entry.Product, entry.Variants[0].VariantActivity, entry.Variants[0].VariantValue));
        Assert.Equal([1, 2, 3], entry.Datasets);
        Assert.Equal([1, 3], entry.CompletedDatasets);
        var dealt = JsonNode.Parse(File.ReadAllText(Path.Combine(_folder, "catalogue.json")))!["activities"]!.AsArray().Single()!;
        Assert.Equal("""{"activity":"SampleRhymes","product":"NVE","datasets":[1,3],"grades":[0,1],"datasetGrades":[[0,1],[0,1]],"tried":[1,3],"trains":"Sounds","after":"","skills":[{"skillId":"Rhymes","skillType":"Percentage"},{"skillId":"Sounds","skillType":"Level"}],"activitySpecificData":{"Mode":"easy"},"testSections":null}""",
            dealt.ToJsonString());
        Assert.Empty(lines);

        Bundle Bundle(string root, string name)
        {
            var loading = Engine.Bundle.Load(Path.Combine(_folder, "assetbundles/linux", root + "_root", name));
            run.PlayUntil(() => loading.IsDone, 5);
            return loading.Result!;
        }

        T Load<T>(Bundle bundle, string name) where T : Asset
        {
            var loading = bundle.Load<T>(name);
            run.PlayUntil(() => loading.IsDone, 5);
            return loading.Result!;
        }
    }

    [Fact]
    public void Only_what_changed_is_written_and_what_is_gone_is_removed()
    {
        Bake();
        var root = Path.Combine(_folder, "assetbundles/linux/samplerhymes_root");
        var (other, scene) = (Path.Combine(root, "more/more_ds.1"), Path.Combine(root, "samplerhymes/samplerhymes"));
        File.WriteAllText(other, "mark");
        File.Delete(scene);
        var version = Path.Combine(_folder, "version");
        File.WriteAllText(version, ""); // after a power cut
        Bake();
        Assert.NotEqual("", File.ReadAllText(version));
        Assert.Equal("mark", File.ReadAllText(other));
        Assert.True(File.Exists(scene));

        Assert.True(new Bakery(_folder, []).Bake());
        Assert.False(File.Exists(scene));

        void Bake() => Assert.True(new Bakery(_folder, Recipes(typeof(Rhymes))).Bake());
    }

    [Fact]
    public void Only_recipes_beside_which_something_changed_are_run_again()
    {
        var runs = new List<string>();
        _ran = runs.Add;
        var recipes = new[] { nameof(First), nameof(Second), nameof(Third) }.Select(name =>
        {
            var place = Directory.CreateDirectory(Path.Combine(_folder, "source", name)).FullName;
            File.WriteAllText(Path.Combine(place, "story.txt"), "old");
            var method = GetType().GetMethod(name, BindingFlags.Static | BindingFlags.NonPublic)!;
            return new Recipe(method, new("K-1", Trains.Sounds, file: Path.Combine(place, "recipe.cs")));
        }).ToList();
        var content = Path.Combine(_folder, "content");
        Assert.True(new Bakery(content, recipes).Bake());
        File.WriteAllText(Path.Combine(recipes[1].Folder, "story.txt"), "another one");
        runs.Clear();
        Assert.True(new Bakery(content, recipes).Bake());
        Assert.Equal([nameof(Second)], runs);
        var files = ReadAll();
        Assert.Contains("\"Second\"", files["catalogue.json"]);

        File.WriteAllText(Path.Combine(content, ".recipes"), ""); // after a power cut
        Assert.True(new Bakery(content, recipes, new(content, System.Environment.ProcessId)).Bake());
        Assert.Equal(4, runs.Count);
        Assert.Equal(files, ReadAll());

        foreach (var file in Directory.GetFiles(content, "*", SearchOption.AllDirectories))
            if (Path.GetFileName(file) != ".recipes") File.WriteAllText(file, "");
        Assert.True(new Bakery(content, recipes).Bake());
        Assert.Equal(files, ReadAll());

        Dictionary<string, string> ReadAll() => Directory.GetFiles(content, "*", SearchOption.AllDirectories)
            .Where(file => !file.Contains("/.", StringComparison.Ordinal))
            .ToDictionary(file => Path.GetRelativePath(content, file), File.ReadAllText);
    }

    /// <summary>Recipes themselves note the pictures that they use.</summary>
    [Fact]
    public void An_edited_text_in_any_folder_of_the_baker_counts_for_all_recipes()
    {
        var folder = Directory.CreateDirectory(Path.Combine(_folder, "baker", "Passages")).FullName;
        string text = Path.Combine(folder, "news.json"), picture = Path.Combine(folder, "news.svg");
        File.WriteAllText(text, "old");
        File.WriteAllText(picture, "old");
        var before = Stamp();

        File.WriteAllText(picture, "another one");
        Assert.Equal(before, Stamp());

        File.WriteAllText(text, "another one");
        Assert.NotEqual(before, Stamp());

        string Stamp() => BakeMemory.StampOfShared(Path.Combine(_folder, "baker"));
    }

    [Fact]
    public async Task Whoever_bakes_while_another_one_does_waits_and_finds_all_made()
    {
        using var isSeen = new ManualResetEventSlim();
        var runs = 0;
        _ran = _ =>
        {
            Interlocked.Increment(ref runs);
            isSeen.Wait();
        };
        var recipe = new Recipe(GetType().GetMethod(nameof(First), BindingFlags.Static | BindingFlags.NonPublic)!,
            new("K-1", Trains.Sounds, file: Path.Combine(_folder, "recipe.cs")));
        var both = Enumerable.Range(0, 2).Select(_ => Task.Run(() => new Bakery(Path.Combine(_folder, "content"), [recipe]).Bake())).ToArray();
        await Task.Delay(500, TestContext.Current.CancellationToken);
        isSeen.Set();
        var areMade = await Task.WhenAll(both);
        Assert.Equal((true, true, 1), (areMade[0], areMade[1], runs));
    }

    static Action<string> _ran = static _ => { };

    static Activity First() => Run(new Activity("First") { new SceneObject("thing") });
    static Activity Second() => Run(new Activity("Second") { new SceneObject("thing") });
    static ProgramTemplate Third() => Run(new ProgramTemplate("Prefabs/Third") { new SceneObject("thing") });

    static T Run<T>(T content) where T : Content
    {
        _ran(content.Name);
        return content;
    }

    /// <summary>A child's line brings the voices of the dataset that it plays, and not those of all others.</summary>
    [Fact]
    public void What_few_datasets_ask_for_comes_with_these_alone()
    {
        using var sounds = new Sounds(_folder);
        var parts = new BakedRecipe(Recipes(typeof(BakeryTests)).Single(), sounds, new(_folder)).Parts
            .ToLookup(entry => entry.Part.Name, entry => entry.Variant);
        foreach (var (text, datasets) in new[] { ("ant", "1"), ("I see an ant.", "1"), ("moon", "1 2"), ("sun", "all"), ("bear", "all"),
            ("Go!", "all") })
            Assert.Equal((text, datasets, datasets), (text, In(text), In(text + ".json"))); // captions lie beside their clips

        string In(string part) => string.Join(' ', parts[part].Distinct().Select(dataset => dataset == "" ? "all" : dataset));
    }

    /// <summary>Ten datasets: two have the moon, three the sun, and one the bear, which is in the scene, too.</summary>
    [Recipe]
    static Activity Sliced()
    {
        string[] words = ["ant", "bee", "cat", "dog", "eel", "fox", "gnu", "hen", "ibis", "jay"];
        string[] others = ["moon", "Moon", "sun", "sun", "sun", "bear", "kiwi", "leek", "mango", "nut"];
        var activity = new Activity("Sliced", datasets: "1-10", dealt: "") { Paper.PictureCard("bear") };
        activity.Questions = Questionnaire
            .Of(words.Zip(others, (word, other) => new QuestionnaireTests.Asked { Word = word, Other = other }), each: 1)
            .With<QuestionnaireTests.Asked>(q => [$"I see an {q.Word}."]).With(["Go!"]);
        return activity;
    }

    [Fact]
    public void A_wrong_recipe_fails_the_build_at_its_line()
    {
        var recipes = Recipes(typeof(WrongRecipes));
        using var sounds = new Sounds(_folder);
        var errors = recipes.SelectMany(recipe => new BakedRecipe(recipe, sounds, new(_folder)).Errors).ToList();

        var file = Path.Combine(recipes[0].Folder, "WrongRecipes.cs");
        var wrong = File.ReadLines(file).Index().Where(line => line.Item.EndsWith("// here", StringComparison.Ordinal))
            .Select(line => $"{file}({line.Index + 1}): error BAKE");
        Assert.Equal(wrong, errors.Select(error => error[..(error.IndexOf("BAKE", StringComparison.Ordinal) + 4)]).Distinct());
    }
}
