using NV.Engine;
using NV.FSMActions.AssetBundle;
using Xunit;

namespace NV.App.Tests;

public class AssetActionTests
{
    [Fact]
    public void Assets_come_in_the_order_of_their_names_with_gaps_for_what_is_missing()
    {
        using var content = new ContentFixture();
        using var stream = new MemoryStream();
        new AudioClip("", new float[OpusSound.Rate / 10], 1, OpusSound.Rate).Write(stream);
        var tree = new SceneWriter().Write([new SceneObject("card") { new SceneObject("face") }]);
        content.Serve("one",
            new BundleFile("one/one", [], [new("card", nameof(Template), tree), new("text", nameof(TextAsset), "hello"u8.ToArray()),
            new("card", nameof(TextAsset), "cue"u8.ToArray()),
            new("sun", nameof(Picture), PictureData.Write(new Texture(2, 2).Encode(), default, 100)),
            new("word", nameof(AudioClip), stream.ToArray())]));
        Assert.True(content.Load("One"));
        var parent = Scenes.Active.Add(new SceneObject("board") { LocalPosition = new(5, 0, 0) });

        var machine = new StateMachine("loader");
        var (one, none, text) = (machine.Thing("one"), machine.Thing("none", parent), machine.Declare<TextAsset?>("text"));
        var (all, free) = (machine.Declare<SceneObject?[]>("all", []), machine.Declare<SceneObject?[]>("free", [parent]));
        var (alone, pictures, clips) = (machine.Thing("alone"), machine.Declare<Picture?[]>("pictures", []),
            machine.Declare<AudioClip?[]>("clips", []));
        string[] names = ["card", "missing", "Card"];
        machine.States =
        [
            new("load")
            {
                new LoadGameObjectFromAssetBundle { PrefabName = "card", Parent = parent, SpawnPosition = new(new(1, 2, 0)),
                    ResultObject = one },
                new LoadGameObjectFromAssetBundle { PrefabName = "card", ResultObject = none },
                new LoadGameObjectsFromAssetBundle { PrefabNames = names, Parent = parent, ResultObjects = all },
                new LoadPrefabsFromAssetBundle { PrefabNames = System.Array.Empty<string>(), ResultObjects = free },
                new LoadJsonFromAssetBundle { JsonName = "card.json", ResultJson = text },
                new LoadAudioFromAssetBundle { AudioName = "silent", SupressFileNotFound = true },
                new LoadPrefabFromAssetBundle { PrefabName = "card", SpawnPosition = new(new(3, 4, 0)), ResultObject = alone },
                new LoadSpritesFromAssetBundle { SpriteNames = new(["sun", "moon"]), ResultSprites = pictures, SupressFileNotFound = true },
                new LoadAudiosFromAssetBundle { AudioNames = new(["silent", "word"]), ResultAudioClips = clips,
                    SupressFileNotFound = true },
                Flow.Then("done"),
            },
            new("done"),
        ];
        Scenes.Active.Add(new SceneObject("machine") { machine });
        Assert.True(content.Stepped.PlayUntil(() => machine.ActiveStateName == "done", 5));

        Assert.Equal((1f, 2f, parent, 1), (one.Value!.Position.X, one.Value.Position.Y, one.Value.Parent, one.Value.Children.Count));
        Assert.Same(parent, none.Value); // nothing was placed, and nothing overwritten
        Assert.Contains("No parent provided, failed to create prefab!", content.Log);
        Assert.Equal([true, false, true], all.Value.Select(copy => copy != null));
        Assert.Equal((0f, "cue", 0), (all.Value[2]!.Position.X, text.Value!.Text, free.Value.Length));
        Assert.Equal((new(3, 4, 0), null), (alone.Value!.Position, alone.Value.Parent));
        Assert.Equal(["sun", null, null, "word"], pictures.Value.Select(picture => picture?.Name)
            .Concat(clips.Value.Select(clip => clip?.Name)));
        Assert.Single(content.Log, "One or more assets were not found in the asset bundle");
        Assert.DoesNotContain(content.Log, line => line.Contains("silent"));
    }

    /// <summary>A large picture of the question before may take longer than the small one of this one.</summary>
    [Fact]
    public void What_is_asked_for_last_is_what_stays()
    {
        using var test = new ActionFixture();
        Var<string> loaded = new("");
        Loader loader = new() { Frames = 5, Name = "old", Result = loaded };
        var machine = new StateMachine("Test") { States = [new("Load") { loader, Flow.Then("Done") }, new("Done")] };
        test.Scene.Add(new SceneObject("machine") { machine });
        test.Step();
        (loader.Frames, loader.Name) = (1, "new");
        machine.Force("Load");
        for (var i = 0; i < 9; i++) test.Step();
        Assert.Equal(("new", "Done"), (loaded.Value, machine.ActiveStateName));
    }

    sealed class Loader : AssetBundleLoader<TextAsset>
    {
        public int Frames;
        public string Name = "";
        public Var? Result;

        protected override void Enter() => Load(Wait(Frames, Name));

        IEnumerator<Wait> Wait(int frames, string name)
        {
            for (; frames > 0; frames--) yield return Engine.Wait.Frame;
            Store(Result, name);
        }
    }
}
