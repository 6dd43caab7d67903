using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>
/// The C library keeps what was freed for each thread that used it. Decoded pictures are large, and many threads decode: after a school
/// morning it would hold several times as much as the program uses.
/// </summary>
public static partial class SystemMemory
{
    const int Threshold = -3, Pools = -8, LargePages = 14;

    /// <summary>How many bytes are much: what is larger goes back to the system as soon as it is freed.</summary>
    const int Large = 128 * 1024;

    /// <summary>Lets the system have back what is freed. Comes before the first thread that allocates.</summary>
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

    /// <summary>Returns the gaps, too, that lie between what is still used. It takes milliseconds: on another thread.</summary>
    internal static void ReturnGaps()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { Trim(0); }
        catch (EntryPointNotFoundException) { }
    }

    /// <summary>Asks for large pages for memory that is about to be filled: to get thousands of small ones takes long.</summary>
    internal static unsafe void UseLargePages(ReadOnlySpan<byte> memory)
    {
        const nint Page = 2 << 20;
        if (memory.Length < Page || !OperatingSystem.IsLinux()) return;
        fixed (byte* start = memory)
        {
            var first = ((nint)start + Page - 1) / Page * Page;
            Advise(first, ((nint)start + memory.Length - first) / Page * Page, LargePages);
        }
    }

    [LibraryImport("libc", EntryPoint = "madvise")] private static partial int Advise(nint memory, nint length, int advice);

    [LibraryImport("libc", EntryPoint = "malloc_trim")] private static partial int Trim(nint kept);

    [LibraryImport("libc", EntryPoint = "mallopt")] private static partial int SetOption(int option, int value);
}
