using AssetBundles;
using Manager;
using NV.Logging;
using NV.Network.MediaSet;
using NV.Recording;
using NVEAutomation;

namespace NV.Baker.Core;

static class ManagersScene
{
    /// <summary>
    /// What lasts for the whole run. The hub comes first, so that the others find it; the launch address last, because it speaks to all.
    /// </summary>
    [Recipe]
    static ProgramTemplate Managers()
    {
        var clickMarker = new Sprite(Shapes.Picture(new(36, 36, 18, "#FF6B5E"))) { SortingLayer = int.MaxValue };
        var hidden = new SceneObject("ClickMarker") { clickMarker };
        hidden.IsActive = false;
        return new("Prefabs/Managers")
        {
            new SceneObject("Managers")
            {
                new UniqueObject { _guid = "Managers", _dontDestroyOnLoad = true },
                new GlobalEventManager(),
                new NetworkRequestManager(),
                new LogHandler(),
                new MachineTrace(),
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
                new FsmEventManager(),
                new AudioManager { _rightSound = "right", _wrongSound = "wrong" },
                new CuePointManager(),
                new RecordingManager(),
                new TrackingManager(),
                new ExternalProductLauncher(),
                new FrameRateLogger(),
                new RewardsLogger(),
                new KeyboardInputManager(),
                new MemoryPressureWarning(),
                new AutomationManager { IsOn = false, _marker = clickMarker },
                new AutomationServerManager { IsOn = false },
                new AutomationNotificationListener(),
                new WebViewManager(),
                new UrlParameterProvider(),
                hidden,
            },
        };
    }
}
