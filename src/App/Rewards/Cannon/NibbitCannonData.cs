namespace NV.Rewards.Cannon;

/// <summary>What can be improved between two flights.</summary>
public enum NibbitCannonUpgrade { CannonPower, BalloonClipCapacity, BalloonPopPower, BalloonsInAir, BoosterArrowsInAir }

public class UpgradeRanks
{
    public int CannonPower, BalloonClipCapacity, BalloonPopPower, BalloonsInAir, BoosterArrowsInAir;
}

/// <summary>The student's record of the cannon game.</summary>
public class NibbitCannonDataSerializable
{
    public UpgradeRanks UpgradeRanks = new();
    public bool EasterEggBalloonCollected;
    public float BestDistance = 100;
}
