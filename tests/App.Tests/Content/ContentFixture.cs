using System.Text;
using AssetBundles;
using Manager;
using NV.Cloud;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

/// <summary>
/// The managers that bring content, and a real media server with bundles of a test's own. Another one in the same folder is the same
/// program after a restart.
/// </summary>
sealed class ContentFixture : IDisposable
{
    readonly string _folder;
    bool _isStopped;

    /// <param name="before">Runs before the managers are there.</param>
    public ContentFixture(ContentFixture? earlier = null, Action<ContentFixture>? before = null)
    {
        _folder = earlier?._folder ?? Directory.CreateTempSubdirectory("nv-content").FullName;
        if (earlier == null)
        {
            Directory.CreateDirectory(Path.Combine(_folder, "content"));
            File.WriteAllText(Path.Combine(_folder, "content/catalogue.json"), CloudFixture.Catalogue);
            File.WriteAllText(Path.Combine(_folder, "cloud.json"), """{ "hosts": {}, "allowDeveloperHosts": true }"""); // several media servers on one machine
            Serve("activitymeta", Texts("activitymeta", [], ("ActivityMeta", """
                { "activityDetailsList": [
                  { "ActivityName": "One", "SequenceName": "FirstOne", "Datasets": [1, 2], "CompletedDatasets": [1], "Version": "v1" },
                  { "ActivityName": "Two", "SequenceName": "Two", "Datasets": [1], "Version": "v2", "Variants": [{ "VariantActivity": "TwoOld" }] },
                  { "ActivityName": "TwoOld", "SequenceName": "TwoOld", "Datasets": [] }, { "ActivityName": "Unused", "SequenceName": "Unused", "Datasets": [] },
                  { "ActivityName": "One", "SequenceName": "Again", "Datasets": [1], "Version": "v3" } ],
                  "appConfig": [{ "Key": "A", "Value": "1" }, { "Key": "A", "Value": "2" }] }
                """)));
        }
        var time = new SteppedTime();
        Cloud = LocalCloud.Start(new() { DataFolder = Path.Combine(_folder, "services"), ContentFolder = Path.Combine(_folder, "content"),
            Time = time }).GetAwaiter().GetResult();
        Stepped = new(new() { DataFolder = _folder, ContentFolder = Path.Combine(_folder, "content"), Seed = 1, Time = time });
        Engine.Log.Written += line => Log.Add(line.Message);
        before?.Invoke(this);
        Scenes.Create("Test").Add(new("Managers")
        {
            new GlobalEventManager(), new NetworkRequestManager(), new Diagnostics(), new MediaServerSelector(), new ActivityMetaManager(),
            new AssetBundleManager(), new SceneLoader(),
        });
        Stepped.Frame();
        CloudDeployment.UseLocal(Cloud.Address); // the services are there after the first picture
        if (before == null) Assert.True(Stepped.PlayUntil(() => ActivityMetaManager.Instance!.HasActivities, 10), "no activity list");
    }

    public LocalCloud Cloud { get; }
    public SteppedRun Stepped { get; }
    public List<string> Log { get; } = [];
    public AssetBundleManager Bundles => AssetBundleManager.Instance!;
    public MediaServerSelector Servers => MediaServerSelector.Instance!;

    public string[] Cached => Directory.Exists(CacheFolder) ? Directory.GetFiles(CacheFolder) : [];
    string CacheFolder => Path.Combine(_folder, "bundles");

    public static BundleFile Texts(string name, string[] dependsOn, params (string Name, string Text)[] texts) =>
        new(name, dependsOn, [.. texts.Select(text => new BundleItem(text.Name, nameof(TextAsset), Encoding.UTF8.GetBytes(text.Text)))]);

    public string FileInContent(string name) => Path.Combine(_folder, "content", name);

    public string FileOf(string root, string bundle) => Path.Combine(_folder, $"content/assetbundles/linux/{root}_root/{bundle}");

    public void Serve(string root, params BundleFile[] bundles)
    {
        var records = bundles.Select(bundle => new BundleRecord(bundle.Name, BundleFile.HashIn(bundle.Write()), bundle.DependsOn));
        foreach (var bundle in bundles.Append(new(root + "_root", [],
            [new("AssetBundleManifest", nameof(BundleManifest), new BundleManifest(records).Write())])))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(FileOf(root, bundle.Name))!);
            File.WriteAllBytes(FileOf(root, bundle.Name), bundle.Write());
        }
    }

    /// <summary>As a change of activity does it; answers whether all went well.</summary>
    public bool Load(string activity, string dataset = "1")
    {
        SessionData.Instance.Activity = activity;
        Bundles.BundlesLoadedCorrectly = false;
        Run(Bundles.InitializeManifest(activity, "", false));
        Bundles.SetVariants(dataset);
        Run(Bundles.LoadAssetBundles([SceneLoader.GetSceneBundleFullName(activity)]));
        return Bundles.BundlesLoadedCorrectly;
    }

    public void Run(IEnumerator<Wait> steps)
    {
        var routine = Bundles.Start(steps);
        Assert.True(Stepped.PlayUntil(() => routine.IsDone, 300), "it never ends");
    }

    public string? Text(string name)
    {
        var asset = Bundles.LoadAssetAsync<TextAsset>(name);
        Assert.True(Stepped.PlayUntil(asset.IsComplete, 5));
        return asset.Result?.Text;
    }

    public ContentFixture Restart(Action<ContentFixture>? before = null)
    {
        Stop();
        return new(this, before);
    }

    public void Dispose()
    {
        if (_isStopped) return;
        Stop();
        Directory.Delete(_folder, recursive: true);
    }

    void Stop()
    {
        _isStopped = true;
        Stepped.Dispose();
        Cloud.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }
}
