namespace NV.Engine;

public sealed record RunOptions
{
    /// <summary>The one folder for all that a run writes.</summary>
    public string DataFolder { get; init; } = "";

    /// <summary>Where the baked content lies.</summary>
    public string ContentFolder { get; init; } = "";

    /// <summary>The address that the program was started with, or empty.</summary>
    public string LaunchAddress { get; init; } = "";

    /// <summary>A picture file that stands in for the camera, or empty.</summary>
    public string CameraPicture { get; init; } = "";

    /// <summary>What a headless run hears instead of a microphone, over and over; nothing for a machine without one.</summary>
    public float[] Voice { get; init; } = [];

    /// <summary>The same seed gives the same run.</summary>
    public int Seed { get; init; } = Environment.TickCount;

    /// <summary>The clock on the wall. A stepped run has one that advances with its frames.</summary>
    public TimeProvider Time { get; init; } = MachineTime.Instance;

    /// <summary>Whether nobody watches: it has no window, no sound device and no browser.</summary>
    public bool IsHeadless { get; init; }
}
