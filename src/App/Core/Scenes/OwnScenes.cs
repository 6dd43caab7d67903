namespace NV.Managers;

/// <summary>The application's own scenes, which are no activities.</summary>
static class OwnScenes
{
    /// <summary>Where every run begins, and every sign-out leads.</summary>
    public const string Start = "Root";

    /// <summary>Where the jobs of an automation server begin.</summary>
    public const string Automation = "Automation";

    /// <summary>Scenes in which developers try a part of an activity.</summary>
    public const string ModuleBench = "ModuleTest", CharacterBench = "CharacterTest";

    public static bool Contains(string scene) =>
        IsStart(scene) || IsReward(scene) || IsFarewell(scene) || IsBench(scene) || scene is "AvatarEditor" or "AvatarEditorEsp";

    /// <summary>Whether a scene has come with the program itself.</summary>
    public static bool NeedsNoContent(string scene) => IsStart(scene) || IsBench(scene);

    /// <summary>Whether it is a scene in which nobody is signed in.</summary>
    public static bool IsStart(string scene) => scene is Start or Automation;

    static bool IsBench(string scene) => scene is ModuleBench or CharacterBench;

    /// <summary>Whether it is a scene between two activities.</summary>
    public static bool IsReward(string scene) => scene is "RewardScreen" or "RewardScreenEsp";

    /// <summary>Whether it is a scene that ends a session whose time is used up.</summary>
    public static bool IsFarewell(string scene) => scene is "EndOfSession" or "EndOfSessionEsp";
}
