namespace NV.Managers;

/// <summary>The progress display of an activity, which turns progress into coins.</summary>
public class ProgressManager : Component
{
    public enum BoosterBit { Red, Yellow, Green, Blue, Purple, Silver, Orange }

    static readonly ManagerInstance<ProgressManager> _instance = new();

    public static ProgressManager? Instance => _instance.Value;

    /// <summary>The coins of the activity that has just ended.</summary>
    public List<BoosterBit> RewardedBits { get; } = [];

    protected override void Created() => _instance.Claim(this);
}
