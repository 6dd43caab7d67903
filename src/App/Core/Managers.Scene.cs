using AssetBundles;
using Manager;
using NV.Logging;
using NV.Managers;
using NVEAutomation;

namespace NV.Baker.Core;

static class ManagersScene
{
    /// <summary>
    /// What lasts for the whole run. The hub comes first, so that the others find it; the launch address last, because it speaks to all.
    /// </summary>
    [Recipe]
    static ProgramTemplate Managers() => new("Prefabs/Managers")
    {
        new SceneObject("Managers")
        {
            new UniqueObject { _guid = "Managers", _dontDestroyOnLoad = true },
            new GlobalEventManager(),
            new NetworkRequestManager(),
            new LogHandler(),
            new Diagnostics(),
            new MediaServerSelector(),
            new ActivityMetaManager(),
            new AssetBundleManager(),
            new SceneLoader(),
            new FlagManager(),
            new PermissionManager(),
            new SessionManager(),
            new SessionDataManager(),
            new StudentStateManager(),
            new AudioManager(),
            new CuePointManager(),
            new TrackingManager(),
            new FrameRateLogger(),
            new RewardsLogger(),
            new AutomationManager { IsOn = false },
            new UrlParameterProvider(),
        },
    };
}
