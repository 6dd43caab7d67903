using static System.Environment;
using static System.Environment.SpecialFolderOption;
using static SDL.SDL3;

namespace NV.Player;

/// <summary>Where the program reads and writes.</summary>
static class Folders
{
    /// <summary>
    /// All that a run writes: <c>NV_DATA</c>, or the user's own folder for the program. Where that can't be made, a screen will say so.
    /// </summary>
    public static string Data => GetEnvironmentVariable("NV_DATA") is { Length: > 0 } folder ? Path.GetFullPath(folder, Called)
        : SDL_GetPrefPath("Nuvela", "Student")
            ?? Path.Combine(GetFolderPath(SpecialFolder.LocalApplicationData, DoNotVerify), "Nuvela", "Student");

    /// <summary>The picture that stands in for the camera: <c>NV_CAMERA</c>.</summary>
    public static string CameraPicture => GetEnvironmentVariable("NV_CAMERA") is { Length: > 0 } file ? Path.GetFullPath(file, Called) : "";

    /// <summary>The folder where a command was typed, which <c>./run</c> tells: it runs in the project's own.</summary>
    public static string Called => GetEnvironmentVariable("NV_CALLED") ?? Environment.CurrentDirectory;

    public static string Content => Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>A folder for one run, gone after it.</summary>
    public static TemporaryFolder Temporary() => new(Directory.CreateTempSubdirectory("nuvela-").FullName);

    public sealed record TemporaryFolder(string Path) : IDisposable
    {
        public void Dispose() => Directory.Delete(Path, recursive: true);
    }
}
