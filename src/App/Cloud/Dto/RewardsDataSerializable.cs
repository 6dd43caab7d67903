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
    /// Everything that was bought, so that it is the student's even if the record that lists it was never written. Other programs may
    /// leave it out.
    /// </summary>
    public BoughtItem[]? BoughtItems;
}

/// <summary>Something that was bought; each kind has numbers of its own.</summary>
public class BoughtItem
{
    public string Kind = "";
    public int Id, Price;

    public bool IsSame(BoughtItem other) => (Kind, Id) == (other.Kind, other.Id);
}
