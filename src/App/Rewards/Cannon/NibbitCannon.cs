using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Cloud.DTO;

namespace NV.Rewards.Cannon;

/// <summary>
/// Remembers how good the student's cannon is, how far a flight went, and whether the hidden balloon was found. A record that couldn't be
/// read is never written over; then nothing is sold, either.
/// </summary>
public class NibbitCannon : Component
{
    public const int TopRank = 5;

    /// <summary>What the first rank costs; each further one costs as much more.</summary>
    const int FirstPrice = 30;

    internal StateMachine GameStateFsm = null!;
    internal string LoadCompleteEventName = "Loaded", SaveCompleteEventName = "Saved";

    /// <summary>What the record says, or is going to say.</summary>
    (bool HasEasterEgg, float Distance) _saved;

    /// <summary>The payments for ranks that were bought in this visit.</summary>
    readonly List<(Parcel Payment, NibbitCannonUpgrade Upgrade, int Rank)> _payments = [];

    bool _loadSuccess;

    public NibbitCannonDataSerializable StudentData { get; set; } = new();

    public IEnumerator<Wait> LoadStudentData()
    {
        LoadDefaultData();
        _loadSuccess = false;
        _saved = (StudentData.EasterEggBalloonCollected, StudentData.BestDistance);
        if (TokenData.Instance.id != "")
        {
            var taking = Start(TakeRecord());
            yield return Start(YieldableHelpers.WaitShortly(() => taking.IsDone));
        }
        GameStateFsm.Send(LoadCompleteEventName);
    }

    /// <summary>Saves what has changed, which then doesn't get lost, whatever becomes of the connection.</summary>
    public IEnumerator<Wait> SaveStudentData()
    {
        var (record, change) = (StudentData, ToRecord());
        if (record.EasterEggBalloonCollected != _saved.HasEasterEgg)
            change.Set(nameof(record.EasterEggBalloonCollected), record.EasterEggBalloonCollected);
        if (record.BestDistance > _saved.Distance) change.Raise(nameof(record.BestDistance), record.BestDistance);
        if (_loadSuccess)
        {
            if (change.Edits.Count > 0) Outbox.Instance.Change(change);
            _saved = (record.EasterEggBalloonCollected, record.BestDistance);
        }
        GameStateFsm.Send(SaveCompleteEventName);
        yield return Wait.Frame;
    }

    public void Initialize(NibbitCannonDataSerializable data)
    {
        var ranks = data.UpgradeRanks;
        StudentData = new()
        {
            UpgradeRanks = new()
            {
                CannonPower = ranks.CannonPower, BalloonClipCapacity = ranks.BalloonClipCapacity, BalloonPopPower = ranks.BalloonPopPower,
                BalloonsInAir = ranks.BalloonsInAir, BoosterArrowsInAir = ranks.BoosterArrowsInAir,
            },
            EasterEggBalloonCollected = data.EasterEggBalloonCollected, BestDistance = data.BestDistance,
        };
    }

    public void LoadDefaultData() => StudentData = new();

    public int GetUpgradeLevel(NibbitCannonUpgrade upgradeType) => StudentData.UpgradeRanks is var ranks ? upgradeType switch
    {
        NibbitCannonUpgrade.CannonPower => ranks.CannonPower,
        NibbitCannonUpgrade.BalloonClipCapacity => ranks.BalloonClipCapacity,
        NibbitCannonUpgrade.BalloonPopPower => ranks.BalloonPopPower,
        NibbitCannonUpgrade.BalloonsInAir => ranks.BalloonsInAir,
        NibbitCannonUpgrade.BoosterArrowsInAir => ranks.BoosterArrowsInAir,
        _ => 0,
    } : 0;

    /// <summary>Raises an upgrade to a rank; ranks never go down.</summary>
    public void SetUpgradeLevel(NibbitCannonUpgrade upgradeType, int value) =>
        WriteRank(upgradeType, Math.Max(value, GetUpgradeLevel(upgradeType)));

    public bool GetEasterEggBalloonObtained() => StudentData.EasterEggBalloonCollected;
    public void SetEasterEggBalloonObtained(bool value) => StudentData.EasterEggBalloonCollected = value;
    public float GetBestDistance() => StudentData.BestDistance;
    public void SetBestDistance(float value) => StudentData.BestDistance = Math.Max(StudentData.BestDistance, value);

    /// <summary>The rank as it counts in the game, whatever is stored.</summary>
    public int RankOf(NibbitCannonUpgrade upgrade) => Math.Clamp(GetUpgradeLevel(upgrade), 0, TopRank);

    /// <summary>What the next rank costs.</summary>
    public int PriceOf(NibbitCannonUpgrade upgrade) => FirstPrice * (RankOf(upgrade) + 1);

    public bool CanBuy(NibbitCannonUpgrade upgrade) => _loadSuccess && RankOf(upgrade) < TopRank
        && Singleton<RewardsData>.Instance.BoosterBits >= PriceOf(upgrade);

    /// <summary>Pays for the next rank; false if the student can't.</summary>
    public bool Buy(NibbitCannonUpgrade upgrade)
    {
        var rank = RankOf(upgrade) + 1;
        if (!CanBuy(upgrade) || Purchase.Make(upgrade.ToString(), rank, PriceOf(upgrade)) is not { } payment) return false;
        SetUpgradeLevel(upgrade, rank);
        _payments.Add((payment, upgrade, rank));
        Outbox.Instance.Change(ToRecord().Raise(nameof(StudentData.UpgradeRanks), new JsonObject { [upgrade.ToString()] = rank }),
            after: payment);
        return true;
    }

    protected override void Created() => Singleton<RewardsData>.Instance.BoosterBitsChanged += TakeBackRefused;
    protected override void Destroyed() => Singleton<RewardsData>.Instance.BoosterBitsChanged -= TakeBackRefused;

    /// <summary>Takes ranks back for which another machine has spent the bits.</summary>
    void TakeBackRefused(object? sender, EventArgs args)
    {
        foreach (var refused in _payments.FindAll(static bought =>
            Purchase.IsLost(bought.Payment, bought.Upgrade.ToString(), bought.Rank)).AsEnumerable().Reverse())
        {
            _payments.Remove(refused);
            if (GetUpgradeLevel(refused.Upgrade) == refused.Rank) WriteRank(refused.Upgrade, refused.Rank - 1);
        }
    }

    /// <summary>Reads the record. What was reached before it came counts, too.</summary>
    IEnumerator<Wait> TakeRecord()
    {
        var request = CloudCommunication.GetStudentDataValue<NibbitCannonDataSerializable>(nameof(StudentDataKey.NibbitCannonData));
        yield return request;
        _loadSuccess = request.Success;
        if (!_loadSuccess) yield break;
        var (before, begunAt) = (StudentData, _saved.Distance);
        if (request.Result is { } record) Initialize(record);
        foreach (var upgrade in Enum.GetValues<NibbitCannonUpgrade>())
            SetUpgradeLevel(upgrade, Purchase.Paid(upgrade.ToString()).DefaultIfEmpty().Max()); // paid is paid
        _saved = (StudentData.EasterEggBalloonCollected, StudentData.BestDistance);
        StudentData.EasterEggBalloonCollected |= before.EasterEggBalloonCollected;
        if (before.BestDistance > begunAt) SetBestDistance(before.BestDistance);
    }

    void WriteRank(NibbitCannonUpgrade upgradeType, int value)
    {
        var ranks = StudentData.UpgradeRanks;
        switch (upgradeType)
        {
            case NibbitCannonUpgrade.CannonPower: ranks.CannonPower = value; break;
            case NibbitCannonUpgrade.BalloonClipCapacity: ranks.BalloonClipCapacity = value; break;
            case NibbitCannonUpgrade.BalloonPopPower: ranks.BalloonPopPower = value; break;
            case NibbitCannonUpgrade.BalloonsInAir: ranks.BalloonsInAir = value; break;
            case NibbitCannonUpgrade.BoosterArrowsInAir: ranks.BoosterArrowsInAir = value; break;
        }
    }

    static RecordChange ToRecord() => RecordChange.To(StudentDataKey.NibbitCannonData, new NibbitCannonDataSerializable());
}
