using System.Globalization;
using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>What is known of the machine; what isn't is empty or 0.</summary>
public static class Device
{
    const int Megabyte = 1 << 20;

    static readonly Lazy<(string Name, int Speed)> _processor = new(ReadProcessor);

    public static string Name => System.Environment.MachineName;
    public static string Model { get; } = ReadLine("/sys/devices/virtual/dmi/id/product_name") ?? "Unknown";
    public static string OperatingSystem => RuntimeInformation.OSDescription;
    public static string Processor => _processor.Value.Name;

    /// <summary>The processor's speed in MHz.</summary>
    public static int ProcessorSpeed => _processor.Value.Speed;

    public static int ProcessorCount => System.Environment.ProcessorCount;

    public static GraphicsCard Graphics { get; } = GraphicsCard.Find();

    /// <summary>How much memory there is, in MB.</summary>
    public static int TotalMemory => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte);

    /// <summary>How much memory the program holds, in MB.</summary>
    public static int UsedMemory => (int)(System.Environment.WorkingSet / Megabyte);

    /// <summary>The system's way to the screen, such as "x11"; empty without a window.</summary>
    public static string GraphicsPlatform => SDL.SDL3.SDL_GetCurrentVideoDriver() ?? "";

    /// <summary>Whether the machine has hardly any memory left for anybody; runs that nobody watches don't mind.</summary>
    public static bool IsLowOnMemory => !Run.Current.Options.IsHeadless
        && GC.GetGCMemoryInfo() is { HighMemoryLoadThresholdBytes: > 0 } memory
            && memory.MemoryLoadBytes >= memory.HighMemoryLoadThresholdBytes;

    /// <summary>
    /// Lets go of what a scene has left: pictures and sounds hold much memory that the runtime doesn't count, so that it would wait too
    /// long. All at once it takes some 10 ms; in steps, the runtime would keep what it has emptied.
    /// </summary>
    public static void Tidy()
    {
        if (Run.Current.Options.IsHeadless) return;
        Task.Run(SystemMemory.ReturnGaps); // those of the scenes before: this one's are there once its pictures are collected
        Raster.Tidy();
        GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    /// <summary>Whether something that records sound is connected.</summary>
    public static bool HasMicrophone => Run.Current.Options.Voice.Length > 0
        || ReadLines("/proc/asound/pcm").Any(line => line.Contains("capture"));

    /// <summary>Whether there is a touch screen, as the window's system says; a run without a window has none.</summary>
    public static bool HasTouchScreen
    {
        get
        {
            using var devices = SDL.SDL3.SDL_GetTouchDevices();
            return devices is { Count: > 0 };
        }
    }

    public static bool HasCamera => Run.Current.Options.CameraPicture != "" || File.Exists("/dev/video0");

    static (string Name, int Speed) ReadProcessor()
    {
        string name = RuntimeInformation.ProcessArchitecture.ToString(), speed = "0";
        if (File.Exists("/proc/cpuinfo"))
            foreach (var line in File.ReadLines("/proc/cpuinfo").TakeWhile(line => line != ""))
                if (line.StartsWith("model name", StringComparison.Ordinal)) name = line[(line.IndexOf(':') + 1)..].Trim();
                else if (line.StartsWith("cpu MHz", StringComparison.Ordinal)) speed = line[(line.IndexOf(':') + 1)..].Trim();
        return (name, double.TryParse(speed, CultureInfo.InvariantCulture, out var megahertz) ? (int)megahertz : 0);
    }

    static string? ReadLine(string file) => ReadLines(file).FirstOrDefault();

    internal static string[] ReadLines(string file)
    {
        try { return File.Exists(file) ? File.ReadAllLines(file) : []; }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { return []; }
    }
}
