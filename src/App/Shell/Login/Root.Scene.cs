namespace NV.Baker.Shell;

static class RootScene
{
    /// <summary>The first scene, where students sign in. So far it only starts the application.</summary>
    [Recipe]
    static ProgramScene Root() => new("Root")
    {
        Stage.Background("meadow"),
        Stage.Mascot("neutral", 260).At(640, 330),
        new SceneObject("Bootstrapper") { new Bootstrapper() },
    };
}
