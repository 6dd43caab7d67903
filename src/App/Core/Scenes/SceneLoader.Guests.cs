using AssetBundles;

namespace NV.Managers;

// Scenes of other activities that lie within the present one, such as a book.
public partial class SceneLoader
{
    /// <summary>Within how many seconds the scripts of a guest have to be ready.</summary>
    const float GuestPatience = 30;

    /// <summary>
    /// Brings the scene of another activity into the scene whose script asks, without its camera, and waits until it is ready. The guest
    /// goes together with its host, wherever the student goes. If the guest can't come, the student is told, and can have the whole
    /// activity loaded again.
    /// </summary>
    /// <param name="arrived">Gets the scene, or null.</param>
    public IEnumerator<Wait> LoadGuest(string activity, int dataset, Action<Scene?> arrived)
    {
        var host = Scenes.Home;
        var set = AssetBundleManager.Instance!.Use(activity, Text(dataset));
        ContentOf(host).Sets.Add(set);
        foreach (var wait in set.Open()) yield return wait;
        if (set.HasManifest)
            foreach (var wait in set.Load(GetSceneBundleFullName(activity))) yield return wait;
        if (set.IsClosed) yield break;
        var (guest, isMissing) = ((Scene?)null, set.HasFailed);
        if (set.IsWhole)
        {
            var loading = Scenes.LoadGuest(GetVariantSceneName(activity), host);
            yield return loading;
            guest = loading.Scene;
        }
        if (guest != null)
        {
            ContentOf(host).Sets.Remove(set);
            ContentOf(guest).Activity = activity;
            ContentOf(guest).Sets.Add(set);
            var late = Clock.Now + GuestPatience;
            while (!IsReady(guest) && Clock.Now < late) yield return Wait.Frame;
            if (!IsReady(guest))
            {
                UnloadGuest(guest);
                (guest, isMissing) = (null, true);
            }
        }
        if (guest == null && host.IsLoaded) GlobalEventManager.Instance.Live?.Activities.Fail($"'{activity}' doesn't come.", isMissing);
        Callbacks.Run(() => arrived(guest));
    }

    /// <summary>Takes the guest away before its host goes.</summary>
    public void UnloadGuest(Scene guest)
    {
        if (guest.IsLoaded) Unload(guest);
    }

    static bool IsReady(Scene scene) => scene.Roots.SelectMany(root => root.GetAllBelow<WaitForLoading>()).All(flag => flag.IsDone);

    /// <summary>The host's own camera shows the guest, too.</summary>
    static void DropCamera(Scene guest) =>
        guest.Roots.SelectMany(root => root.GetAllBelow<Camera>(withInactive: true)).FirstOrDefault()?.Object.Destroy();
}
