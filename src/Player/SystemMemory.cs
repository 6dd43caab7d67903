using System.Runtime.InteropServices;

namespace NV.Player;

/// <summary>
/// The C library keeps what was freed for each thread that used it. Decoded pictures are large, and many threads decode: after a school
/// morning it would hold several times as much as the program uses.
/// </summary>
static partial class SystemMemory
{
    const int Threshold = -3, Pools = -8;

    /// <summary>Bytes. What is larger goes back to the system as soon as it is freed.</summary>
    const int Large = 128 * 1024;

    /// <summary>Comes before the first thread that allocates.</summary>
    public static void ReturnWhatIsFreed()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            SetOption(Threshold, Large);
            SetOption(Pools, 2);
        }
        catch (EntryPointNotFoundException) { } // another C library, which has no such pools
    }

    [LibraryImport("libc", EntryPoint = "mallopt")] private static partial int SetOption(int option, int value);
}
