using System.Text;
using Xunit;

namespace NV.Engine.Tests;

public class BundleTests
{
    sealed class Reader : Component
    {
        internal TextAsset? _text;
        internal Picture? _picture;
        internal Template? _template;
        internal AudioClip? _clip;
    }

    [Fact]
    public void Assets_are_found_by_name_and_type_and_end_with_their_bundle()
    {
        using var run = new SteppedRun();
        var bundle =
            Load(run, new("a", [], [Text("Questions", "data"), Text("hello.json", "cues"), Text("hello", "plain"), Text("It’s", "me"),
                Picture("hello")]))!;

        Assert.Equal(("data", "data"), (Find<TextAsset>("questions")?.Text, Find<TextAsset>("QUESTIONS.json")?.Text));
        Assert.Equal(("cues", "plain"), (Find<TextAsset>("hello.json")?.Text, Find<TextAsset>("hello")?.Text));
        Assert.Equal((4, 2), (Find<Texture>("hello")!.Width, Find<Picture>("hello.png")!.Texture.Height));
        Assert.Equal(("me", "me"), (Find<TextAsset>("It's")?.Text, Find<TextAsset>("it’s.")?.Text));
        Assert.Null(Find<Picture>("questions"));
        Assert.True(bundle.Contains("hello") && bundle.Contains("hello", typeof(Picture)) && !bundle.Contains("hell")
            && !bundle.Contains("hello", typeof(Scene)));

        var text = Find<TextAsset>("questions");
        bundle.Unload();
        Assert.True(text == null && bundle == null);
        Assert.Empty(Bundle.Loaded);

        T? Find<T>(string name) where T : Asset
        {
            var loading = bundle.Load<T>(name);
            run.PlayUntil(() => loading.IsDone, 1);
            return loading.Result;
        }
    }

    [Fact]
    public void A_scene_finds_its_assets_in_its_bundle_and_the_variants_it_depends_on()
    {
        using var run = new SteppedRun();
        var tree = new SceneObject("root") { new Reader { _text = "words", _picture = "card", _template = "self" } };
        var data = new SceneWriter().Write([tree]);
        Load(run, new("other", [], [Text("words", "of another activity")]));
        Load(run, new("a/words.spanish_2", [], [Text("words", "palabras")]));
        Load(run, new("stage", [], [Picture("card")]));
        Load(run, new("a/a", ["a/words.1", "stage"], [new("Play", nameof(Scene), data), new("self", nameof(Template), data)]));

        var loading = Scenes.Load("play");
        run.PlayUntil(() => loading.IsDone, 1);
        var reader = loading.Scene!.Roots[0].Get<Reader>()!;

        Assert.Equal("palabras", reader._text!.Text);
        Assert.Equal(4, reader._picture!.Texture.Width);
        Assert.NotSame(reader, reader._template!.Place().Get<Reader>());
    }

    [Fact]
    public void A_broken_file_is_refused_with_one_line()
    {
        using var run = new SteppedRun();
        var lines = new List<string>();
        Log.Written += line => lines.Add(line.Message);
        var file = new BundleFile("a", [], [Text("words", "one two")]).Write();
        byte[] changed = (byte[])file.Clone();
        changed[^1]++;
        foreach (var broken in (byte[][])[file[..^1], file[..10], [], changed,
            Encoding.UTF8.GetBytes("<html>Not found, and this is long enough</html>")])
        {
            lines.Clear();
            var loading = Bundle.Load(broken, "a.bundle");
            Assert.True(run.PlayUntil(() => loading.IsDone, 1));
            Assert.Null(loading.Result);
            Assert.StartsWith("'a.bundle' is no whole bundle: ", Assert.Single(lines));
        }
    }

    [Fact]
    public void A_damaged_part_is_left_out_and_the_scene_comes()
    {
        using var run = new SteppedRun();
        var lines = new List<string>();
        Log.Written += line => lines.Add(line.Message);
        var data = new SceneWriter().Write([new("root") { new Reader { _clip = "hello", _picture = "card", _text = "words" } }]);
        Load(run,
            new("a", [], [new("Play", nameof(Scene), data), new("hello", nameof(AudioClip), new byte[] { 9, 9 }),
            new("card", nameof(Picture), new byte[60]), Text("words", "one")]));
        var loading = Scenes.Load("Play");
        run.PlayUntil(() => loading.IsDone, 1);
        Assert.Equal((null, null, "one"), loading.Scene!.Roots[0].Get<Reader>() is var reader
            ? (reader!._clip, reader._picture, reader._text!.Text) : default);
        Assert.Equal(["a, Play, 'root': the AudioClip 'hello'", "a, Play, 'root': the Picture 'card'"],
            lines.Select(line => line[..line.IndexOf(" is damaged")]).Order());
    }

    [Fact]
    public void A_damaged_bundle_of_the_program_is_told_once()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        try
        {
            using var run = new SteppedRun(new() { ContentFolder = folder });
            var lines = new List<string>();
            Log.Written += line => lines.Add(line.Message);
            SafeFile.Write(Path.Combine(folder, "program", "root"), "torn"u8);
            for (var i = 0; i < 2; i++) Assert.True(Scenes.Load("Root") is { IsDone: true, Scene: null });
            Assert.Single(lines, line => line.Contains("no whole bundle"));
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    [Fact]
    public void A_manifest_knows_variants_and_all_dependencies_in_order()
    {
        var written = new BundleManifest([new("a/a", "1", ["a/common", "a/words.1"]), new("a/common", "2", ["a/sound"]),
            new("a/words.1", "3", ["a/common"]),
            new("a/sound", "4", ["a/a"])]).Write();
        var manifest = BundleManifest.Read("AssetBundleManifest", written);
        Assert.Equal(["a/a", "a/common", "a/words.1", "a/sound"], manifest.Names);
        Assert.Equal(["a/words.1"], manifest.NamesWithVariants);
        Assert.Equal(["a/common", "a/sound", "a/words.1"], manifest.DependenciesOf("a/a"));
        Assert.Equal(("4", ""), (manifest.HashOf("a/sound"), manifest.HashOf("b")));
    }

    static Bundle? Load(SteppedRun run, BundleFile file)
    {
        var loading = Bundle.Load(file.Write(), file.Name);
        run.PlayUntil(() => loading.IsDone, 1);
        return loading.Result;
    }

    static BundleItem Text(string name, string text) => new(name, nameof(TextAsset), Encoding.UTF8.GetBytes(text));
    static BundleItem Picture(string name) => new(name, nameof(Picture), PictureData.Write(new Texture(4, 2).Encode(), new(0.5f), 100));
}
