using NV.Managers;

namespace NV.Baker.Shell;

static class NavBarScene
{
    /// <summary>The frame around every screen; so far without anything to see.</summary>
    [Recipe]
    static ProgramTemplate NavBar() => new("Prefabs/NavBar")
    {
        new SceneObject("NavBar")
        {
            new UniqueObject { _guid = "NavBar", _dontDestroyOnLoad = true },
            new NavBarManager(),
            new TimerManager(),
            new ProgressManager(),
        },
    };
}
