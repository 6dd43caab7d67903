using System.Globalization;
using System.Runtime.CompilerServices;
using AssetBundles;
using NV.Input;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;

namespace NV.Managers;

/// <summary>
/// Loads the scene of an activity with its content, and removes the earlier scenes once it is there. Content belongs to the scene for which
/// it was loaded and is released with it. That includes content that a scene loads later, such as a book.
/// </summary>
public partial class SceneLoader : Component
{
    const int DelayedSession = 30000; // milliseconds
    const string ByGrade = "Grade Level";

    static readonly ManagerInstance<SceneLoader> _instance = new();

    readonly SessionData _sessionData = SessionData.Instance;

    readonly ConditionalWeakTable<Scene, SceneContent> _content = [];

    /// <summary>The content that was fetched for scenes that don't exist yet.</summary>
    readonly Dictionary<string, BundleSet> _fetched = [];

    List<Scene> _outgoing = [];
    string _incoming = "";
    Camera? _outgoingCamera;
    bool _mustBeReady, _isReplacing;

    public static SceneLoader? Instance => _instance.Value;

    /// <summary>Whether the last change has brought its scene. If not, the earlier scenes are still there.</summary>
    public bool HasLoaded { get; private set; }

    /// <summary>The name of a scene's bundle.</summary>
    public static string GetSceneBundleFullName(string scene) => $"{scene.ToLowerInvariant()}/{scene.ToLowerInvariant()}";

    public static List<Scene> GetCurrentScenes() => [.. Scenes.Loaded];

    /// <summary>Fetches the content of an activity, which may be another one than the session's.</summary>
    public IEnumerator<Wait> PreloadScene(string activityOverride, int datasetOverride, bool ignoreBranch)
    {
        var activity = activityOverride != "" ? activityOverride : _sessionData.Activity;
        UnloadScenesOf(activity);
        if (OwnScenes.NeedsNoContent(activity)) yield break;
        var started = Clock.Wall.GetTimestamp();
        var set = AssetBundleManager.Instance!.Use(activity, Text(datasetOverride > 0 ? datasetOverride : _sessionData.DataSetNum));
        DropContent(activity);
        _fetched[activity] = set;
        foreach (var wait in set.Open("", ignoreBranch)) yield return wait;
        if (set.IsClosed) yield break;
        LogDownload((int)Clock.Wall.GetElapsedTime(started).TotalMilliseconds);
        foreach (var wait in set.Load(GetSceneBundleFullName(activity))) yield return wait;
    }

    /// <summary>Whether all that the activity's scene needs has been fetched.</summary>
    public bool HasContent(string activity) =>
        OwnScenes.NeedsNoContent(activity) || _fetched.GetValueOrDefault(activity) is { IsWhole: true };

    /// <summary>
    /// Whether a file that the media servers have did not arrive, so that another try may help. Otherwise another try would fail in the
    /// same way.
    /// </summary>
    public bool IsMissing(string activity) => _fetched.GetValueOrDefault(activity) is { HasFailed: true };

    /// <summary>Releases what was fetched for a scene that isn't wanted any more.</summary>
    public void DropContent(string activity)
    {
        if (_fetched.Remove(activity, out var set)) set.Close();
    }

    /// <summary>Releases the content of an activity that is to be loaded again. Its scene stays on the screen until then.</summary>
    public IEnumerator<Wait> UnloadConflictingScenesAndBundles(string activity)
    {
        UnloadScenesOf(activity);
        yield break;
    }

    /// <summary>Loads an activity in the place of whatever is there.</summary>
    public IEnumerator<Wait> TransitionToScene(string activity)
    {
        _incoming = activity;
        _outgoing = GetCurrentScenes();
        _mustBeReady = true;
        AudioManager.Instance.Live?.RecreateAudioSources();
        var isReload = _outgoing.Count == 1 && ActivityOf(_outgoing[0]) == _incoming;
        foreach (var wait in isReload ? LoadNextScene(false) : LoadNewSceneInBackground()) yield return wait;
        HasLoaded = Scenes.Loaded.Any(scene => !_outgoing.Contains(scene));
        if (isReload || !HasLoaded) yield break;
        foreach (var wait in WaitForNewSceneToBeReady()) yield return wait;
        foreach (var scene in _outgoing)
        {
            if (scene.Name == "") continue;
            Log.Info("Unloading previous scene: " + scene.Name);
            Unload(scene);
        }
    }

    public IEnumerator<Wait> LoadNewSceneInBackground()
    {
        var started = Clock.Wall.GetTimestamp();
        foreach (var wait in LoadNextScene(true)) yield return wait;
        LogHandler.ForceLog(new MeasurementDetails
        {
            Message = "Load next scene elapsed time", Elapsed = (int)Clock.Wall.GetElapsedTime(started).TotalMilliseconds,
        });
    }

    /// <summary>Waits until the new scene's scripts have loaded everything. Earlier scenes may hang, so they aren't waited for.</summary>
    public IEnumerator<Wait> WaitForNewSceneToBeReady()
    {
        var indicators = Scenes.FindAll<WaitForLoading>().FindAll(indicator => !_outgoing.Contains(indicator.Object.Scene!));
        while (_mustBeReady && indicators.Exists(indicator => indicator is { IsDestroyed: false, IsDone: false })) yield return Wait.Frame;
    }

    /// <summary>Waits no longer until the scene is ready, since another one has been requested.</summary>
    public void StopWaiting() => _mustBeReady = false;

    public IEnumerator<Wait> LoadNextScene(bool isAdditive)
    {
        if (NVEAutomation.AutomationManager.Instance is { } player) player.Options.MaxIncorrectAttempts = -1;
        TimerManager.Instance.Live?.PauseTimeoutTimer(false);
        if (NavBarManager.Instance.Live?.nextButton.Live?.Get<CorrectAnswer>() is { } marker) (marker.IsOn, marker.AdvanceActivity) =
            (true, true);
        (_outgoingCamera, _isReplacing) = (Camera.Main, true);
        foreach (var wait in LoadScene(_incoming, isAdditive)) yield return wait;
        (_outgoingCamera, _isReplacing) = (null, false);
    }

    /// <summary>Loads an activity's scene, or the one that suits the student's grade.</summary>
    public IEnumerator<Wait> LoadScene(string scene, bool isAdditive)
    {
        var loading = Scenes.Load(GetVariantSceneName(scene), isAdditive);
        yield return loading;
        if (loading.Scene == null) yield break;
        ContentOf(loading.Scene).Activity = scene;
        if (_fetched.Remove(scene, out var set)) ContentOf(loading.Scene).Sets.Add(set);
    }

    /// <summary>
    /// Loads further bundles for the scene whose script asks. They are released with the scene. If one of them is missing, the activity
    /// can't go on.
    /// </summary>
    public IEnumerator<Wait> LoadBundles(string manifestBundleName, string[] bundles)
    {
        var set = AssetBundleManager.Instance!.Use(manifestBundleName, Text(_sessionData.DataSetNum));
        ContentOf(Scenes.Home).Sets.Add(set);
        return Load();

        IEnumerator<Wait> Load()
        {
            foreach (var wait in set.Open()) yield return wait;
            if (set.HasManifest)
                foreach (var wait in set.Load(bundles)) yield return wait;
            if (set is { HasFailed: true, IsClosed: false })
                GlobalEventManager.Instance.Live?.Activities.Fail($"Not all of '{manifestBundleName}' comes.");
        }
    }

    public string GetVariantSceneName(string parentSceneName)
    {
        var variants = ActivityMetaManager.Instance.Live?.ActivityCollection.GetActivityInfo(parentSceneName)?.Variants ?? [];
        var best = GetBestGradeLevelVariant(variants.Where(variant => variant is { VariantReason: ByGrade, IsEnabled: true }));
        _sessionData.VariantSceneName = best?.VariantActivity ?? "";
        return best?.VariantActivity ?? parentSceneName;
    }

    /// <summary>Among the scene's variants for the student's grade or a lower one, the one for the lowest grade.</summary>
    public static LinkedActivityVariant? GetBestGradeLevelVariant(IEnumerable<LinkedActivityVariant> variants)
    {
        LinkedActivityVariant? best = null;
        var lowest = GradeLevel.Other;
        foreach (var variant in variants)
        {
            if (!Enum.TryParse<GradeLevel>(variant.VariantValue, out var grade) || grade >= lowest
                || grade > SessionData.Instance.GradeLevel) continue;
            (best, lowest) = (variant, grade);
        }
        return best is { IsEnabled: true, VariantActivity: not "" } ? best : null;
    }

    protected override void Created()
    {
        if (_instance.Claim(this)) Scenes.WasLoaded += StopOutgoing;
    }

    protected override void Destroyed() => Scenes.WasLoaded -= StopOutgoing;

    /// <summary>
    /// Stops the old scenes, after the new one is created and before its first frame, so that its scripts find their own camera, input and
    /// play.
    /// </summary>
    void StopOutgoing(Scene scene)
    {
        if (scene.Host != null) DropCamera(scene);
        if (!_isReplacing || scene.Host != null) return;
        _outgoingCamera.Live?.Object.Destroy();
        (_outgoingCamera, _isReplacing) = (null, false);
        foreach (var old in _outgoing) AudioManager.Instance.Live?.Silence(old);
        GlobalEventManager.Instance.Live?.Departure.Arrive(_incoming);
    }

    void UnloadScenesOf(string activity)
    {
        foreach (var scene in GetCurrentScenes())
            if (ActivityOf(scene) == activity) Unload(scene);
    }

    void Unload(Scene scene)
    {
        foreach (var guest in GetCurrentScenes().FindAll(guest => guest.Host == scene)) Unload(guest);
        Scenes.Unload(scene);
        AudioManager.Instance.Live?.Silence(scene);
        foreach (var set in ContentOf(scene).Sets) set.Close();
        ContentOf(scene).Sets.Clear(); // the last scene itself stays
    }

    SceneContent ContentOf(Scene scene) => _content.GetValue(scene, static scene => new() { Activity = scene.Name });

    string ActivityOf(Scene scene) => ContentOf(scene).Activity;

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    static void LogDownload(int elapsed)
    {
        LogHandler.ForceLog(new MeasurementDetails { Message = "Asset bundles download request", Elapsed = elapsed });
        if (elapsed > DelayedSession)
            LogHandler.ForceLog(new MeasurementDetails { Message = "Delayed Session", DelayedSession = true,
                MediaServer = MediaServerSelector.CurrentServer });
    }

    sealed class SceneContent
    {
        /// <summary>The activity that a scene belongs to. A variant of the scene has another name.</summary>
        public required string Activity;

        public readonly List<BundleSet> Sets = [];
    }
}
