using NV.Network.Response;

namespace NV.Cloud.DTO;

/// <summary>A student's rewards as they are stored.</summary>
public class RewardsDataSerializable
{
    public int BoosterBits, XP, BananasLoaded;
    public bool TimeForRewards, JungleHabitatTutorialFinished, RewardsTutorialFinished;
    public TeacherAssignedBoosterBits[]? TeacherAssigned;
    public string? NibbitCoasterData;

    /// <summary>
    /// All that the balance has been lowered for, so that it is the student's even if the record that lists it was never written. Others
    /// may leave it out.
    /// </summary>
    public BoughtItem[]? BoughtItems;
}

/// <summary>Something of the avatar editor; each kind has numbers of its own.</summary>
public class BoughtItem
{
    public string Kind = "";
    public int Id, Price;

    public bool IsSame(BoughtItem other) => (Kind, Id) == (other.Kind, other.Id);
}
