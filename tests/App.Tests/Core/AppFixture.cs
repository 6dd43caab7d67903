using NV.Cloud;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Services;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

/// <summary>
/// The application as it starts, and activities of a test's own beside the program's content. It has a cloud only if asked for.
/// </summary>
sealed class AppFixture : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("nv-app").FullName;
    readonly SteppedTime _time = new();

    /// <param name="flag">A feature that is on, although the sample school has it off.</param>
    /// <param name="deployment">What <c>cloud.json</c> says.</param>
    public AppFixture(string launchAddress = "", string firstScene = "Root", bool hasCloud = false, bool readsContentFolder = true,
        bool hasSignIn = false, float[]? voice = null, string flag = "", string deployment = "", string cameraPicture = "")
    {
        if (deployment != "") File.WriteAllText(Path.Combine(_folder, "cloud.json"), deployment);
        Directory.CreateDirectory(Path.Combine(_folder, "content"));
        Directory.CreateSymbolicLink(Path.Combine(_folder, "content/program"), Path.Combine(BakedContent.Folder, "program"));
        Stepped = new(new() { DataFolder = _folder, ContentFolder = Path.Combine(_folder, "content"), Seed = 1, Time = _time,
            LaunchAddress = launchAddress, Voice = voice ?? [], CameraPicture = cameraPicture });
        EnginePreferencesProvider.Instance.SetBoolean(PreferenceKeys.UseStreamingAssetsPath, readsContentFolder);
        AddBundles("activitymeta", new BundleFile("activitymeta", [], [new("ActivityMeta", nameof(TextAsset), "[]"u8.ToArray())]));
        if (hasCloud)
        {
            File.WriteAllText(Path.Combine(_folder, "content/catalogue.json"), CloudFixture.Catalogue);
            if (flag != "") SwitchOn(flag);
            Cloud =
                LocalCloud.Start(new() { DataFolder = Path.Combine(_folder, "services"), ContentFolder = Path.Combine(_folder, "content"),
                Time = _time }).GetAwaiter().GetResult();
            CloudDeployment.UseLocal(Cloud.Address);
        }
        Engine.Log.Written += line => Log.Add(line.Message);
        if (firstScene != "Root") AddActivity(firstScene, new SceneObject("Bootstrapper") { new Bootstrapper() });
        _ = firstScene == "Root" ? Scenes.Load("Root") : Scenes.Load(Load(firstScene));
        Assert.True(Stepped.PlayUntil(() => NavBarManager.Instance != null, 5), "the application has not started");
        if (!hasSignIn) Scenes.FindAll<LoginManager>().ForEach(manager => manager.Destroy()); // most tests sign in by themselves
    }

    public SteppedRun Stepped { get; }
    public LocalCloud? Cloud { get; }
    public List<string> Log { get; } = [];
    public GlobalEventManager Hub => GlobalEventManager.Instance!;
    public SessionData Session => SessionData.Instance;
    public string SceneNames => string.Join(' ', Scenes.Loaded.Select(scene => scene.Name));

    /// <summary>Writes the bundles of an activity, with a scene for it and for each of its variants.</summary>
    public void AddActivity(string name, params SceneObject[] roots) => AddActivity([name], roots);

    public void AddActivity(string[] scenes, params SceneObject[] roots)
    {
        var name = scenes[0].ToLowerInvariant();
        roots = [new("Main Camera") { new Camera() }, .. roots];
        AddBundles(name,
            new BundleFile($"{name}/{name}", [],
            [.. scenes.Select(scene => new BundleItem(scene, nameof(Scene), new SceneWriter().Write(roots)))]));
    }

    public void GoTo(string activity, bool waits = true)
    {
        Hub.ChangeActivity(activity, 1, 0, Common.Language.None, null);
        if (waits) WaitFor(activity);
    }

    /// <summary>Plays until the scene is the only one.</summary>
    public void WaitFor(string scenes, double mostSeconds = 5) =>
        Assert.True(Stepped.PlayUntil(() => SceneNames == scenes, mostSeconds), $"'{SceneNames}' instead of '{scenes}'");

    public void SignIn(string name, string password)
    {
        var answer = CloudCommunication.Authenticate(name, password);
        Stepped.PlayUntil(answer.IsComplete, 10);
        Assert.True(answer.Success);
    }

    /// <summary>The machine sleeps: the clock on the wall goes on alone.</summary>
    public void Sleep(double seconds) => _time.Advance(TimeSpan.FromSeconds(seconds));

    public void Dispose()
    {
        Stepped.Dispose();
        Cloud?.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Directory.Delete(_folder, recursive: true);
    }

    void SwitchOn(string flag)
    {
        using var school = new StreamReader(typeof(LocalCloud).Assembly.GetManifestResourceStream("School.json")!);
        var off = $"\"{flag}\", \"variant\": \"Disabled\"";
        Directory.CreateDirectory(Path.Combine(_folder, "services"));
        File.WriteAllText(Path.Combine(_folder, "services/school.json"), school.ReadToEnd()
            .Replace(off, off.Replace("Disabled", "Enabled")));
    }

    void AddBundles(string name, BundleFile bundle)
    {
        var root = Path.Combine(_folder, $"content/assetbundles/linux/{name}_root");
        var file = bundle.Write();
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(root, bundle.Name))!);
        File.WriteAllBytes(Path.Combine(root, bundle.Name), file);
        var manifest = new BundleManifest([new(bundle.Name, BundleFile.HashIn(file), [])]).Write();
        File.WriteAllBytes(Path.Combine(root, name + "_root"),
            new BundleFile(name + "_root", [], [new("AssetBundleManifest", nameof(BundleManifest), manifest)]).Write());
    }

    string Load(string activity)
    {
        var loading =
            Bundle.Load(Path.Combine(_folder, $"content/assetbundles/linux/{activity}_root/{activity}/{activity}".ToLowerInvariant()));
        Stepped.PlayUntil(() => loading.IsDone, 5);
        return activity;
    }
}
