using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>The clock of this machine. Its time stamps go on while the machine sleeps, and nobody can set them.</summary>
public sealed partial class MachineTime : TimeProvider
{
    /// <summary>The system's number for the clock that goes on while the machine sleeps: on Linux, .NET's time stamps don't.</summary>
    const int SinceBoot = 7;

    static readonly bool _isLinux = OperatingSystem.IsLinux() && Environment.Is64BitProcess;

    public static MachineTime Instance { get; } = new();

    /// <summary>The time since the machine started: in nanoseconds on Linux, as the base class counts there.</summary>
    public override long GetTimestamp() =>
        _isLinux && ReadClock(SinceBoot, out var time) == 0 ? time.Seconds * 1_000_000_000 + time.Nanoseconds : base.GetTimestamp();

    readonly record struct ClockTime(long Seconds, long Nanoseconds);

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out ClockTime time);
}
