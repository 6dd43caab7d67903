namespace NV.Managers;

/// <summary>The application's own scenes, which are no activities.</summary>
static class OwnScenes
{
    /// <summary>Where every run begins, and every sign-out leads.</summary>
    public const string Start = "Root";

    /// <summary>The same for the jobs of an automation server.</summary>
    public const string Automation = "Automation";

    public static bool Contains(string scene) =>
        IsStart(scene) || IsReward(scene) || IsFarewell(scene) || scene is "AvatarEditor" or "AvatarEditorEsp";

    /// <summary>Nobody is signed in there.</summary>
    public static bool IsStart(string scene) => scene is Start or Automation;

    /// <summary>Between two activities.</summary>
    public static bool IsReward(string scene) => scene is "RewardScreen" or "RewardScreenEsp";

    /// <summary>Where a session ends whose time is used up.</summary>
    public static bool IsFarewell(string scene) => scene is "EndOfSession" or "EndOfSessionEsp";
}
