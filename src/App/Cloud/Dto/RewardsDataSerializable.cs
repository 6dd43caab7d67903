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
    /// The sum of all amounts taken off the balance. With it the balance is right even if the list of purchases was never written. Other
    /// programs may leave it out.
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
