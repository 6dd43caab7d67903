using static SDL.SDL3;

namespace NV.Player;

/// <summary>Where the program reads and writes.</summary>
static class Folders
{
    /// <summary>All that a run writes: <c>NV_DATA</c>, or the user's own folder for the program.</summary>
    public static string Data => System.Environment.GetEnvironmentVariable("NV_DATA") is { Length: > 0 } folder ? Path.GetFullPath(folder)
        : SDL_GetPrefPath("Nuvela", "Student") ?? throw new CommandException("The user has no folder for the program's data; set NV_DATA.");

    /// <summary>Stands in for the camera: <c>NV_CAMERA</c>.</summary>
    public static string CameraPicture => System.Environment.GetEnvironmentVariable("NV_CAMERA") ?? "";

    public static string Content => Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>A folder for one run, gone after it.</summary>
    public static TemporaryFolder Temporary() => new(Directory.CreateTempSubdirectory("nuvela-").FullName);

    public sealed record TemporaryFolder(string Path) : IDisposable
    {
        public void Dispose() => Directory.Delete(Path, recursive: true);
    }
}
