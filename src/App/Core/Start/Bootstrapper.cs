using NV.Network.Cloud;
using NV.Settings;

/// <summary>
/// Starts the application, in whichever scene: makes the managers and the navigation bar, which last for the whole run. If they exist
/// already, it only applies the environment.
/// </summary>
public class Bootstrapper : Component
{
    const string Managers = "Prefabs/Managers", NavBar = "Prefabs/NavBar";
    static readonly Vector3 _navBarPosition = new(0, 0, -20);

    /// <summary>Reads the managers' templates while the first scene is being read.</summary>
    public static Task Warm() => ProgramContent.Warm(Managers, NavBar);

    public void InstantiateNavBar() => Start(WaitForScreenToInstantiateNavbar());

    public IEnumerator<Wait> WaitForScreenToInstantiateNavbar()
    {
        while (Screen.Width == 0 || Screen.Height == 0) yield return Wait.Frame;
        InstantiateNavbarAndDestroyBootstrapper(true);
    }

    public void InstantiateNavbarAndDestroyBootstrapper(bool startHidden)
    {
        var bar = ProgramContent.Place(NavBar, _navBarPosition);
        if (startHidden) NavBarManager.Instance.Live?.HideNavBarInterface(true);
        bar.Add(new SceneObject("AndroidCameraFixCamera") { new Camera { IsMain = false, Background = Color.Black, Depth = -4,
            Far = 0.4f, Mask = 0 } });
        Object.Destroy();
    }

    protected override void Created()
    {
        if (GlobalEventManager.Instance == null)
        {
            using var settings = Preferences.Together(); // each manager writes its own settings: they are saved together
            ProgramContent.Place(Managers);
            InstantiateNavBar();
        }
        var environment = EnginePreferencesProvider.Instance.GetString(PreferenceKeys.Environment);
        CloudUrlProvider.Instance.SetEnvironmentPrefix(Enum.TryParse<Environment>(environment, ignoreCase: true, out var known) ? known
            : Environment.PRODUCTION);
    }
}
