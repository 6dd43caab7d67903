namespace NV.Actions.Data;

public class GetCurrentBoosterBits : OneShotAction
{
    [Output] public Var<int>? CurrentBoosterBits;

    protected override void Act() => CurrentBoosterBits?.Value = Singleton<RewardsData>.Instance.BoosterBits;
}

public class GetPlayerLevel : OneShotAction
{
    [Output] public Var<int>? PlayerLevel;

    protected override void Act() => PlayerLevel?.Value = Singleton<RewardsData>.Instance.Level;
}

/// <summary>Gives the student bits: new ones, or some of those that they have spent.</summary>
public class AddBoosterBits : OneShotAction
{
    public Var<int> BitsToAdd = 0;
    public Var<bool> AreNewBits = true;

    /// <summary>Takes whether spent bits could not be given back: nobody gets back more than they ever earned.</summary>
    [Output] public Var<bool>? AddFailed;
    public BoosterBitsOperation BoosterBitsOperation;

    protected override void Act()
    {
        var rewards = Singleton<RewardsData>.Instance;
        if (AreNewBits.Value)
        {
            rewards.AddNewBoosterBits(BitsToAdd.Value, BoosterBitsOperation);
            return;
        }
        var fails = rewards.XP < rewards.BoosterBits + BitsToAdd.Value;
        if (!fails) rewards.RefundOldBoosterBits(BitsToAdd.Value, BoosterBitsOperation);
        AddFailed?.Value = fails;
    }
}

/// <summary>Lets the student spend bits, if there are enough.</summary>
public class RemoveBoosterBits : OneShotAction
{
    public Var<int> BitsToRemove = 0;
    [Output] public Var<bool>? RemoveFailed;
    public BoosterBitsOperation BoosterBitsOperation;

    protected override void Act()
    {
        var rewards = Singleton<RewardsData>.Instance;
        var fails = rewards.BoosterBits < BitsToRemove.Value;
        if (!fails) rewards.RemoveBoosterBits(BitsToRemove.Value, BoosterBitsOperation);
        RemoveFailed?.Value = fails;
    }
}

/// <summary>The chance that a right answer earns a purple coin, until the activity is complete. Left out, it stays as it is.</summary>
public class SetPurpleBoosterBitChance : OneShotAction
{
    public Var<float>? PurpleBitChance;

    protected override void Act()
    {
        if (PurpleBitChance != null) ProgressManager.Instance.Live?.PurpleCoinChance = PurpleBitChance.Value;
    }
}
