using NV.Cloud.DTO;

namespace NV.Managers;

/// <summary>The student's rewards; so far only what was stored.</summary>
public class RewardsData
{
    public int BoosterBits { get; private set; }
    public int XP { get; private set; }

    /// <summary>Only a record that was read may be saved.</summary>
    public bool SuccessfullyDownloaded { get; private set; }

    public void UpdateSerializedData(RewardsDataSerializable? data, bool downloaded)
    {
        data ??= new();
        (BoosterBits, XP, SuccessfullyDownloaded) = (data.BoosterBits, data.XP, downloaded);
    }
}
