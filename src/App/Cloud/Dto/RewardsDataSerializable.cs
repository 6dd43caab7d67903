using NV.Network.Response;

namespace NV.Cloud.DTO;

/// <summary>A student's rewards as they are stored.</summary>
public class RewardsDataSerializable
{
    public int BoosterBits, XP, BananasLoaded;
    public bool TimeForRewards, JungleHabitatTutorialFinished, RewardsTutorialFinished;
    public TeacherAssignedBoosterBits[]? TeacherAssigned;
    public string? NibbitCoasterData;
}
