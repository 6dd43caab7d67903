using NV.Network.Response;

namespace NV.Cloud.DTO;

/// <summary>A student's rewards as they are stored.</summary>
public class RewardsDataSerializable
{
    public int BoosterBits, XP, BananasLoaded;
    public bool TimeForRewards, JungleHabitatTutorialFinished, RewardsTutorialFinished;
    public TeacherAssignedBoosterBits[]? TeacherAssigned;
    public string? NibbitCoasterData;

    /// <summary>The last completed activities that were paid, so that none is paid twice. Others may leave it out.</summary>
    public PaidActivity[]? PaidActivities;
}

/// <summary>What a completed activity has earned, by the number under which it is reported.</summary>
public class PaidActivity
{
    public string Id = "";
    public int Amount;
}
