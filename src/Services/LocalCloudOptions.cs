namespace NV.Services;

/// <summary>Where a local cloud keeps its data and finds its content.</summary>
public sealed record LocalCloudOptions
{
    /// <summary>Gets the database, and may hold a school.json that takes the sample school's place.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The folder with what the baker wrote: the catalogue and the bundles.</summary>
    public required string ContentFolder { get; init; }

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>The port; 0 is that of the last run if it is free, so that what clients cached stays valid; else any free one.</summary>
    public int Port { get; init; }
}
