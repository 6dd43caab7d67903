namespace NV.Managers;

/// <summary>Opens web products in the system's browser, and signs the student out here.</summary>
public class ExternalProductLauncher : Component
{
    static readonly ManagerInstance<ExternalProductLauncher> _instance = new();

    public static ExternalProductLauncher? Instance => _instance.Value;

    public void SetProductToLaunch(ExternalProduct product) { }
    public void SetOverrideURL(string url) { }

    /// <summary>False when none waits to be launched.</summary>
    public bool LaunchQueuedExternalProduct() => false;

    protected override void Created() => _instance.Claim(this);
}
