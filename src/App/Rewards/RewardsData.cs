using NV.Cloud;
using NV.Cloud.DTO;

namespace NV.Managers;

/// <summary>The student's rewards: booster bits to spend, and experience, which only grows.</summary>
public class RewardsData
{
    const int LEVEL_UP_THRESHOLD = 1000;

    RewardsDataSerializable _stored = new();

    public event EventHandler? BoosterBitsChanged;

    public int BoosterBits { get; private set; }
    public int XP { get; private set; }
    public int Level => XP / LEVEL_UP_THRESHOLD + 1;

    /// <summary>From 0 up to 1.</summary>
    public float PercentageOfNextLevelCompleted => XP % LEVEL_UP_THRESHOLD / (float)LEVEL_UP_THRESHOLD;

    /// <summary>Only a record that was read may be saved.</summary>
    public bool SuccessfullyDownloaded { get; private set; }

    public void UpdateSerializedData(RewardsDataSerializable? data, bool downloaded)
    {
        _stored = data ?? new();
        (BoosterBits, XP, SuccessfullyDownloaded) = (_stored.BoosterBits, _stored.XP, downloaded);
        BoosterBitsChanged.RaiseEvent(this, EventArgs.Empty);
    }

    /// <summary>What a student earns counts as experience, too.</summary>
    public void AddNewBoosterBits(int bitsToAdd, BoosterBitsOperation boosterBitsOperation)
    {
        BoosterBits += bitsToAdd;
        XP += bitsToAdd;
        BoosterBitsChanged.RaiseEvent(this, EventArgs.Empty);
    }

    /// <summary>Teachers can't give any yet.</summary>
    public IEnumerator<Wait> UpdateTeacherBits()
    {
        yield break;
    }

    public void SaveChanges()
    {
        if (!SuccessfullyDownloaded) return;
        (_stored.BoosterBits, _stored.XP) = (BoosterBits, XP);
        CloudCommunication.SetStudentDataValue(nameof(StudentDataKey.StudentData), _stored);
    }
}
