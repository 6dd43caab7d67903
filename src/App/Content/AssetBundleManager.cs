namespace AssetBundles;

/// <summary>Finds, loads and unloads the bundles of activities; so far none.</summary>
public class AssetBundleManager : Component
{
    static readonly ManagerInstance<AssetBundleManager> _instance = new();

    public static AssetBundleManager? Instance => _instance.Value;

    public bool ManifestAvailable => false;

    /// <summary>False once anything failed in a run that loads bundles.</summary>
    public bool BundlesLoadedCorrectly { get; set; } = true;

    /// <summary>Chooses the variant of a bundle by the dataset's number.</summary>
    public void SetVariants(string ds) { }

    public IEnumerator<Wait> InitializeManifest(string scene, string version, bool ignoreBranch) { yield break; }
    public IEnumerator<Wait> LoadAssetBundles(string[] names) { yield break; }
    public void UnloadBundlesForScene(string scene) { }

    protected override void Created() => _instance.Claim(this);
}
