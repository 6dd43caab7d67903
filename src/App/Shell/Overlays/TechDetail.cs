namespace NV.Managers;

/// <summary>A line of the troubleshooting screen.</summary>
public record TechDetail
{
    /// <summary>The heading of a group, on its first line.</summary>
    public string Section = "";
    public string DetailKey = "", DetailValue = "";

    /// <summary>Whether the line shows how loud the microphone hears instead of a value.</summary>
    public bool HasVolumeVisualizer;

    /// <summary>Whether the group ends here.</summary>
    public bool SpaceBeneath;
}
