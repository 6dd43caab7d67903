namespace NV.App.Tests;

static class BakedContent
{
    /// <summary>What the build has baked: the program's scenes and all activities.</summary>
    public static readonly string Folder = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../content"));
}
