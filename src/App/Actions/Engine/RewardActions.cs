namespace NV.Actions.Engine;

/// <summary>Grants coins beyond those for answers; they are paid when the activity is complete.</summary>
public class AddOrangeCoins : OneShotAction
{
    public Var<int> OrangeCoinValue = 0, NumberOfCoins = 0;

    protected override void Act() => ProgressManager.Instance.Live?.AddOrangeCoins(OrangeCoinValue.Value, NumberOfCoins.Value);
}

/// <summary>How many coins the activity that has just ended has earned.</summary>
public class BoosterBitsToCollect : OneShotAction
{
    [Output] public Var<int>? Coins;

    protected override void Act() => Coins?.Value = ProgressManager.Instance?.RewardedBits.Count ?? 0;
}

/// <summary>Whether the student still has to see how rewards work.</summary>
public class NeedsTheTutorialVideo : OneShotAction
{
    [Output] public Var<bool>? SaveTo;

    protected override void Act() => SaveTo?.Value = !Singleton<RewardsData>.Instance.RewardSystemTutorialFinished;
}
