using System.Text.Json;
using System.Text.Json.Nodes;
using Manager;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common.Yieldables;
using NV.Network.Cloud.Session;
using NV.Network.Response;

namespace NV.Managers;

/// <summary>
/// The student's rewards: booster bits to spend, and experience, which only grows. What is earned here stays in memory until somebody
/// saves it. Then it is a change to the student's record, to which other machines may add at the same time.
/// </summary>
public class RewardsData
{
    const int LEVEL_UP_THRESHOLD = 1000, TIME_FOR_REWARDS_THRESHOLD = 1000;

    /// <summary>What a record begins with that is made within a session.</summary>
    const int BitsWithoutSignIn = 26500;

    /// <summary>The record with all that was saved here.</summary>
    RewardsDataSerializable _saved = new();

    int _boosterBits, _xp, _oldXPSubLevel, _newXPSubLevel, _oldLevel, _signIn;
    bool _isDownloaded, _isReading;

    public RewardsData()
    {
        if (SessionData.Instance.SessionActive)
        {
            _boosterBits = _xp = BitsWithoutSignIn;
            EarnedRewardsVisit = RewardSystemTutorialFinished = true;
        }
        _saved = GetRewardsDataAsSerializableClass();
        Outbox.Instance.RecordRead += OnRecordRead;
    }

    public RewardsData(RewardsDataSerializable? data, bool downloaded) => UpdateSerializedData(data, downloaded);

    /// <summary>Raised when the balance or the experience was written.</summary>
    public event EventHandler? BoosterBitsChanged;

    /// <summary>Raised once for each change, with its reason.</summary>
    public event EventHandler<BoosterBitsOperationEventArgs>? BoosterBitsOperationPerformed;

    public static int LevelUpThreshold => LEVEL_UP_THRESHOLD;
    public static int RewardsThreshold => TIME_FOR_REWARDS_THRESHOLD;

    public int BoosterBits { get => _boosterBits; set => Set(ref _boosterBits, value); }
    public int XP { get => _xp; set => Set(ref _xp, value); }

    public int Level => LevelAtXP(XP);
    public int XPInCurrentLevel => XP % LEVEL_UP_THRESHOLD;

    /// <summary>How much of the next level is reached, from 0 up to 1.</summary>
    public float PercentageOfNextLevelCompleted => XPInCurrentLevel / (float)LEVEL_UP_THRESHOLD;

    public float PercentageOfMuseumVisitCompleted => PercentageOfNextLevelCompleted + (_newXPSubLevel - _oldXPSubLevel);
    public bool StudentGainedLevel => Level > _oldLevel;
    public bool SuccessfullyDownloaded => _isDownloaded && _signIn == SignIn.Number;

    /// <summary>The things that were bought, whatever the balance was lowered for.</summary>
    internal List<BoughtItem> Bought { get; } = [];

    public int BananasLoaded { get; set; }
    public bool RewardSystemTutorialFinished { get; set; }
    public bool JungleHabitatTutorialFinished { get; set; }
    public string? NibbitCoasterSaveData { get; set; }

    /// <summary>Whether another thousand of experience has been earned, and no reward game was played since.</summary>
    public bool EarnedRewardsVisit { get; set; }

    /// <summary>The teacher's grants that are still to be shown and paid.</summary>
    public TeacherAssignedBoosterBits[]? BitsAssignedFromTeacher { get; set; }

    public static int LevelAtXP(int xp) => xp / LEVEL_UP_THRESHOLD + 1;

    /// <param name="downloaded">The store has answered; without it nothing is sold.</param>
    public void UpdateSerializedData(RewardsDataSerializable? data, bool downloaded)
    {
        data ??= new();
        (_signIn, _isDownloaded) = (SignIn.Number, downloaded);
        Take(data);
        _saved = GetRewardsDataAsSerializableClass();
        _oldXPSubLevel = _newXPSubLevel = XP / LEVEL_UP_THRESHOLD;
        _oldLevel = Level;
    }

    public RewardsDataSerializable GetRewardsDataAsSerializableClass() => new()
    {
        BoosterBits = BoosterBits, XP = XP, BananasLoaded = BananasLoaded, TimeForRewards = EarnedRewardsVisit,
        JungleHabitatTutorialFinished = JungleHabitatTutorialFinished,
        RewardsTutorialFinished = RewardSystemTutorialFinished, TeacherAssigned = BitsAssignedFromTeacher,
        NibbitCoasterData = NibbitCoasterSaveData, BoughtItems = Bought.Count > 0 ? [.. Bought] : null,
    };

    /// <summary>Saves the changes, so that nothing gets lost from now on. Without any, it asks what has come from elsewhere.</summary>
    public void SaveChanges()
    {
        if (TakeUnsaved() is { } change) Outbox.Instance.Change(change);
        else if (!_isReading && !Outbox.Instance.IsChanging(StudentDataKey.StudentData))
            NetworkRequestManager.Instance?.HandleRequest(UpdateTeacherBits());
    }

    /// <summary>Saves, whatever becomes of the scene.</summary>
    /// <param name="answered">Is told whether the cloud has it, or will get it later.</param>
    public Routine Save(Action<bool>? answered = null)
    {
        SaveChanges();
        return NetworkRequestManager.Instance!.HandleRequest(WaitForAnswer());

        IEnumerator<Wait> WaitForAnswer()
        {
            var outbox = Outbox.Instance;
            while (!outbox.IsCutOff(StudentDataKey.StudentData) && outbox.IsChanging(StudentDataKey.StudentData)) yield return Wait.Frame;
            Callbacks.Run(answered, !Outbox.Instance.IsChanging(StudentDataKey.StudentData));
        }
    }

    /// <summary>What has changed since the last time, for whoever sees to it that it is saved.</summary>
    internal RecordChange? TakeUnsaved()
    {
        var (old, now) = (_saved, GetRewardsDataAsSerializableClass());
        var change = ToRecord();
        if (now.BoosterBits != old.BoosterBits) change.Add(nameof(old.BoosterBits), now.BoosterBits - old.BoosterBits);
        if (now.XP != old.XP) change.Add(nameof(old.XP), now.XP - old.XP);
        if (now.BananasLoaded != old.BananasLoaded) change.Add(nameof(old.BananasLoaded), now.BananasLoaded - old.BananasLoaded);
        if (now.TimeForRewards != old.TimeForRewards) change.Set(nameof(old.TimeForRewards), now.TimeForRewards);
        if (now.JungleHabitatTutorialFinished != old.JungleHabitatTutorialFinished)
            change.Set(nameof(old.JungleHabitatTutorialFinished), now.JungleHabitatTutorialFinished);
        if (now.RewardsTutorialFinished != old.RewardsTutorialFinished)
            change.Set(nameof(old.RewardsTutorialFinished), now.RewardsTutorialFinished);
        SetCoaster(change, old.NibbitCoasterData, now.NibbitCoasterData);
        _saved = now;
        return change.Edits.Count > 0 ? change : null;
    }

    /// <summary>Spends bits on something, if there are enough: it is the student's in the same moment. Null if there are not.</summary>
    /// <param name="along">Made with it or not at all.</param>
    internal Parcel? Buy(BoughtItem item, RecordChange? along = null)
    {
        if (!SuccessfullyDownloaded || BoosterBits < item.Price || Bought.Exists(item.IsSame)) return null;
        SaveChanges();
        Bought.Add(item); // whoever hears of the new balance finds it
        RemoveBoosterBits(item.Price, BoosterBitsOperation.ItemBought);
        return Keep(ToRecord().Add(nameof(_saved.BoosterBits), -item.Price, least: 0).Append(nameof(_saved.BoughtItems), item), along);
    }

    /// <summary>
    /// Buys a piece of the coaster for a place, of which its kind tells; what lay there is sold. Both and the new layout are one change.
    /// Null if there are not enough bits.
    /// </summary>
    internal Parcel? BuyTrack(BoughtItem piece, int refund, string layout)
    {
        if (!SuccessfullyDownloaded || BoosterBits < piece.Price) return null;
        SaveChanges();
        var change = ToRecord().Add(nameof(_saved.BoosterBits), -piece.Price, least: 0);
        if (Bought.Find(item => item.Kind == piece.Kind) is { } old)
        {
            change.Take(nameof(_saved.BoughtItems), old);
            Bought.Remove(old);
        }
        else change.Lack(nameof(_saved.BoughtItems), OfKind(piece.Kind)); // another machine may have filled the place
        RemoveBoosterBits(piece.Price, BoosterBitsOperation.ItemBought);
        if (refund > 0) RefundOldBoosterBits(refund, BoosterBitsOperation.ItemSold);
        Bought.Add(piece);
        SetCoaster(change.Add(nameof(_saved.BoosterBits), refund).Append(nameof(_saved.BoughtItems), piece), NibbitCoasterSaveData, layout);
        NibbitCoasterSaveData = layout;
        return Keep(change);
    }

    /// <summary>What a student earns counts as experience, too.</summary>
    public void AddNewBoosterBits(int bitsToAdd, BoosterBitsOperation boosterBitsOperation) =>
        AddBoosterBits(bitsToAdd, true, boosterBitsOperation);

    public void RefundOldBoosterBits(int bitsToAdd, BoosterBitsOperation boosterBitsOperation) =>
        AddBoosterBits(bitsToAdd, false, boosterBitsOperation);

    public void AddBoosterBits(int bitsToAdd, bool newBits, BoosterBitsOperation boosterBitsOperation) => Change(boosterBitsOperation, () =>
    {
        BoosterBits += bitsToAdd;
        if (!newBits) return;
        XP += bitsToAdd;
        _newXPSubLevel = XP / LEVEL_UP_THRESHOLD;
        if (_oldXPSubLevel >= _newXPSubLevel) return;
        EarnedRewardsVisit = true;
        _oldXPSubLevel = _newXPSubLevel;
    });

    /// <summary>Takes bits away. Callers see to it that the student can afford it.</summary>
    public void RemoveBoosterBits(int bitsToRemove, BoosterBitsOperation boosterBitsOperation) =>
        Change(boosterBitsOperation, () => BoosterBits -= bitsToRemove);

    public void OverwriteBoosterBitsAndXP(int boosterBits, int xp, BoosterBitsOperation boosterBitsOperation) =>
        Change(boosterBitsOperation, () =>
    {
        (BoosterBits, XP) = (boosterBits, xp);
        SaveChanges();
    });

    /// <summary>Closes the reward games until the next level, as something was thrown, flown, ridden or placed in one.</summary>
    /// <param name="payment">What was placed had to be bought. If that comes to nothing, the games stay open.</param>
    public void ArrivedAtRewards(Parcel? payment = null)
    {
        if (!EarnedRewardsVisit) return;
        if (payment != null) SaveChanges();
        EarnedRewardsVisit = false;
        if (TakeUnsaved() is { } change) Outbox.Instance.Change(change, after: payment);
    }

    public void Clear()
    {
        OverwriteBoosterBitsAndXP(0, 0, BoosterBitsOperation.AdminOverride);
        BananasLoaded = 0;
        JungleHabitatTutorialFinished = false;
        NibbitCoasterSaveData = null;
    }

    /// <summary>
    /// Gives back the price of a thing of which a student can have many, once another record has let it go: also for one that was bought
    /// before purchases were noted.
    /// </summary>
    internal void Refund(string kind, int bits, RecordChange from)
    {
        SaveChanges();
        if (Bought.Find(item => item.Kind == kind) is { } item) Bought.Remove(item);
        RefundOldBoosterBits(bits, BoosterBitsOperation.ItemSold);
        Keep(from, ToRecord().Add(nameof(_saved.BoosterBits), bits), ToRecord().Take(nameof(_saved.BoughtItems), OfKind(kind)));
    }

    /// <summary>Forgets a student who has left, with or without signing out: nothing stays for the next one.</summary>
    public void Forget() => UpdateSerializedData(null, downloaded: false);

    public void Debug()
    {
        Log.Info("\n================= STUDENT DATA DUMP ==================\n");
        Log.Info($"BoosterBits: {BoosterBits} - XP: {XP} - Level: {Level}");
        Log.Info($"Bananas Loaded in Bananapult: {BananasLoaded}");
        Log.Info($"Tutorial is finished?: {JungleHabitatTutorialFinished}");
        Log.Info($"\n{new string('=', 54)}\n");
    }

    /// <summary>Pays the teacher's grants: each once, on whatever machine the student sees them first.</summary>
    /// <param name="bits">What they come to.</param>
    public void PayTeacherBits(int bits)
    {
        SaveChanges();
        var change = ToRecord().Add(nameof(_saved.BoosterBits), bits).Add(nameof(_saved.XP), bits);
        foreach (var grant in BitsAssignedFromTeacher ?? []) change.Take(nameof(_saved.TeacherAssigned), grant);
        AddNewBoosterBits(bits, BoosterBitsOperation.TeacherAssigned);
        BitsAssignedFromTeacher = null;
        Keep(change.Set(nameof(_saved.TimeForRewards), EarnedRewardsVisit));
    }

    /// <summary>
    /// Asks what the teacher has granted meanwhile, and what was earned elsewhere. Without an answer, all stays as it is.
    /// </summary>
    public IEnumerator<Wait> UpdateTeacherBits()
    {
        if (!SessionData.Instance.SessionActive) yield break;
        var request = CloudCommunication.GetStudentDataValue<RewardsDataSerializable>(nameof(StudentDataKey.StudentData));
        foreach (var wait in TakeOver(request)) yield return wait;
    }

    /// <summary>Takes the record as soon as it is there. What was earned before comes on top.</summary>
    public IEnumerator<Wait> TakeOver(NetworkRequestYieldable<RewardsDataSerializable> request)
    {
        var signIn = SignIn.Number;
        _isReading = true;
        yield return request;
        _isReading = false;
        if (signIn != SignIn.Number || !request.Success) yield break;
        if (SuccessfullyDownloaded && Outbox.Instance.IsChanging(StudentDataKey.StudentData)) yield break; // soon it will be told anew
        TakeOver(request.Result ?? new());
    }

    /// <summary>Writes what is new of the coaster: a piece from another machine stays, and none comes that couldn't be paid.</summary>
    static void SetCoaster(RecordChange change, string? old, string? now)
    {
        if (now == null && old != null) change.Set(nameof(_saved.NibbitCoasterData), null);
        foreach (var part in PartedText.Changes(old, now)) change.SetPart(nameof(_saved.NibbitCoasterData), now!, part, old);
    }

    static JsonObject OfKind(string kind) => new() { [nameof(BoughtItem.Kind)] = kind };
    static RecordChange ToRecord() => RecordChange.To(StudentDataKey.StudentData, new RewardsDataSerializable());

    /// <summary>Sends what has changed; it shows here already.</summary>
    Parcel Keep(params RecordChange?[] changes)
    {
        _saved = GetRewardsDataAsSerializableClass();
        var parcel = new Parcel { Changes = [.. changes.OfType<RecordChange>()] };
        Outbox.Instance.Add(parcel);
        return parcel;
    }

    void OnRecordRead(object? sender, RecordEventArgs args)
    {
        if (args.Key != nameof(StudentDataKey.StudentData)) return;
        try { TakeOver(JsonRecord.Read<RewardsDataSerializable>(args.Json)); }
        catch (JsonException exception) { Log.Warning($"The student's rewards can't be read: {exception.Message}"); }
    }

    /// <summary>The record as it is now, perhaps changed elsewhere. What was not saved here yet comes on top.</summary>
    void TakeOver(RewardsDataSerializable data)
    {
        var (old, now) = (_saved, GetRewardsDataAsSerializableClass());
        var (level, subLevel) = (Level, XP / LEVEL_UP_THRESHOLD);
        (_signIn, _isDownloaded) = (SignIn.Number, true);
        Take(new()
        {
            BoosterBits = data.BoosterBits + now.BoosterBits - old.BoosterBits, XP = data.XP + now.XP - old.XP,
            BananasLoaded = data.BananasLoaded + now.BananasLoaded - old.BananasLoaded,
            TimeForRewards = now.TimeForRewards != old.TimeForRewards ? now.TimeForRewards : data.TimeForRewards,
            JungleHabitatTutorialFinished = data.JungleHabitatTutorialFinished || now.JungleHabitatTutorialFinished,
            RewardsTutorialFinished = data.RewardsTutorialFinished || now.RewardsTutorialFinished,
            NibbitCoasterData = PartedText.Changes(old.NibbitCoasterData, now.NibbitCoasterData)
                .Aggregate(data.NibbitCoasterData, (layout, part) => PartedText.With(layout, now.NibbitCoasterData!, part)),
            TeacherAssigned = data.TeacherAssigned, BoughtItems = data.BoughtItems,
        });
        (_saved, data.NibbitCoasterData) = (data, TextOrNull(data.NibbitCoasterData));
        _oldLevel += Level - level; // reached elsewhere
        _oldXPSubLevel += XP / LEVEL_UP_THRESHOLD - subLevel;
        _newXPSubLevel += XP / LEVEL_UP_THRESHOLD - subLevel;
    }

    /// <summary>Takes the stored data, so that whoever hears of the balance finds all else as it is now.</summary>
    void Take(RewardsDataSerializable data)
    {
        BananasLoaded = data.BananasLoaded;
        EarnedRewardsVisit = data.TimeForRewards;
        JungleHabitatTutorialFinished = data.JungleHabitatTutorialFinished;
        RewardSystemTutorialFinished = data.RewardsTutorialFinished;
        BitsAssignedFromTeacher = data.TeacherAssigned;
        Bought.Clear();
        Bought.AddRange(data.BoughtItems ?? []);
        NibbitCoasterSaveData = TextOrNull(data.NibbitCoasterData);
        BoosterBits = data.BoosterBits;
        XP = data.XP;
    }

    static string? TextOrNull(string? text) => text is { Length: > 0 } ? text : null;

    void Set(ref int field, int value)
    {
        field = value;
        BoosterBitsChanged.RaiseEvent(this, EventArgs.Empty);
    }

    void Change(BoosterBitsOperation operation, Action change)
    {
        var (bits, xp) = (BoosterBits, XP);
        change();
        BoosterBitsOperationPerformed.RaiseEvent(this, new() { OldBits = bits, OldXP = xp, NewBits = BoosterBits, NewXP = XP,
            BoosterBitsOperation = operation });
    }
}
