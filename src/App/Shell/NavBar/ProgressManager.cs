namespace NV.Managers;

/// <summary>How a question went.</summary>
public enum ProgressState { Incomplete, Correct, Almost, Incorrect }

/// <summary>The progress display of an activity, which turns progress into coins; so far without anything to see.</summary>
public class ProgressManager : Component
{
    public enum BoosterBit { Red, Yellow, Green, Blue, Purple, Silver, Orange }

    static readonly ManagerInstance<ProgressManager> _instance = new();

    /// <summary>The chance that a right answer earns a purple coin.</summary>
    public float PurpleCoinChance = 0.25f;

    public static ProgressManager? Instance => _instance.Value;

    /// <summary>The coins of the activity that has just ended.</summary>
    public List<BoosterBit> RewardedBits { get; } = [];

    public void SetupProgress(int num, bool useProgressBar) { }
    public void EnterProgress(ProgressState progressState, bool advanceToNext) { }
    public void GoToProgress(int index, bool onlyIfGreater) { }
    public void GoToPreviousProgress() { }
    public void HideAllProgress() { }
    public void AddOrangeCoins(int bonusValue, int numOfBonus) { }

    protected override void Created() => _instance.Claim(this);
}
