using Manager;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Network.Cloud.Session;
using NV.Network.Response;

namespace NV.Managers;

/// <summary>
/// The student's rewards: booster bits to spend, and experience, which only grows. Changes stay in memory until somebody saves them,
/// and only a record that was read in this sign-in is saved.
/// </summary>
public class RewardsData
{
    /// <summary>So many are remembered as paid; older ones have long been settled.</summary>
    const int MostPaid = 30;

    const int LEVEL_UP_THRESHOLD = 1000, TIME_FOR_REWARDS_THRESHOLD = 1000;

    /// <summary>Of a record that is made within a session.</summary>
    const int BitsWithoutSignIn = 26500;

    /// <summary>Grants that were paid and that the store may still hold.</summary>
    readonly List<TeacherAssignedBoosterBits> _awarded = [];

    readonly List<PaidActivity> _paid = [];
    int _boosterBits, _xp, _oldXPSubLevel, _newXPSubLevel, _oldLevel, _signIn;
    bool _isDownloaded, _isReading;

    /// <summary>Somebody wanted it saved, and it is neither stored nor on its way.</summary>
    bool _mustSave;

    public RewardsData()
    {
        if (SessionData.Instance.SessionActive)
        {
            _boosterBits = _xp = BitsWithoutSignIn;
            EarnedRewardsVisit = RewardSystemTutorialFinished = true;
        }
        GlobalEventManager.WhenPresent(hub => hub.OnLogout += OnLogout);
    }

    public RewardsData(RewardsDataSerializable? data, bool downloaded) => UpdateSerializedData(data, downloaded);

    /// <summary>The balance or the experience was written.</summary>
    public event EventHandler? BoosterBitsChanged;

    /// <summary>Once for each change, with its reason.</summary>
    public event EventHandler<BoosterBitsOperationEventArgs>? BoosterBitsOperationPerformed;

    public static int LevelUpThreshold => LEVEL_UP_THRESHOLD;
    public static int RewardsThreshold => TIME_FOR_REWARDS_THRESHOLD;

    public int BoosterBits { get => _boosterBits; set => Set(ref _boosterBits, value); }
    public int XP { get => _xp; set => Set(ref _xp, value); }

    public int Level => LevelAtXP(XP);
    public int XPInCurrentLevel => XP % LEVEL_UP_THRESHOLD;

    /// <summary>From 0 up to 1.</summary>
    public float PercentageOfNextLevelCompleted => XPInCurrentLevel / (float)LEVEL_UP_THRESHOLD;

    public float PercentageOfMuseumVisitCompleted => PercentageOfNextLevelCompleted + (_newXPSubLevel - _oldXPSubLevel);
    public bool StudentGainedLevel => Level > _oldLevel;
    public bool SuccessfullyDownloaded => _isDownloaded && _signIn == SignIn.Number;

    internal List<BoughtItem> Bought { get; } = [];

    /// <summary>The lower balance is still being stored. The student gets the bits back who leaves before that is done.</summary>
    internal List<BoughtItem> BeingPaid { get; } = [];

    public int BananasLoaded { get; set; }
    public bool RewardSystemTutorialFinished { get; set; }
    public bool JungleHabitatTutorialFinished { get; set; }
    public string? NibbitCoasterSaveData { get; set; }

    /// <summary>Another thousand of experience has been earned.</summary>
    public bool EarnedRewardsVisit { get; set; }

    /// <summary>The teacher's grants that are still to be shown and paid.</summary>
    public TeacherAssignedBoosterBits[]? BitsAssignedFromTeacher { get; set; }

    /// <summary>Grants were paid, and the store may not know it yet.</summary>
    public bool AwardedTeacherBits => _awarded.Count > 0;

    public static int LevelAtXP(int xp) => xp / LEVEL_UP_THRESHOLD + 1;

    /// <param name="downloaded">The store has answered; without it nothing is saved.</param>
    public void UpdateSerializedData(RewardsDataSerializable? data, bool downloaded)
    {
        data ??= new();
        if (_signIn != SignIn.Number) EarnedRewardsVisit = false; // another student's
        (_signIn, _isDownloaded) = (SignIn.Number, downloaded);
        BoosterBits = data.BoosterBits;
        XP = data.XP;
        BananasLoaded = data.BananasLoaded;
        JungleHabitatTutorialFinished = data.JungleHabitatTutorialFinished;
        RewardSystemTutorialFinished = data.RewardsTutorialFinished;
        BitsAssignedFromTeacher = data.TeacherAssigned;
        NibbitCoasterSaveData = data.NibbitCoasterData;
        _awarded.Clear();
        _paid.Clear();
        _paid.AddRange(data.PaidActivities ?? []);
        Bought.Clear();
        Bought.AddRange(data.BoughtItems ?? []);
        _oldXPSubLevel = _newXPSubLevel = XP / LEVEL_UP_THRESHOLD;
        _oldLevel = Level;
    }

    /// <summary>Adds what a completed activity has earned, unless the record has it already.</summary>
    public void Pay(CompletedWork work)
    {
        var paid = _paid.Find(entry => entry.Id == work.CallId);
        if (work.Earned <= (paid?.Amount ?? 0)) return;
        AddNewBoosterBits(work.Earned - (paid?.Amount ?? 0), BoosterBitsOperation.ActivityCompleted);
        if (paid == null) _paid.Add(paid = new() { Id = work.CallId });
        paid.Amount = work.Earned;
        if (_paid.Count > MostPaid) _paid.RemoveAt(0);
    }

    /// <summary>Pays what the student has earned in earlier runs, or while the record couldn't be read.</summary>
    public void PayWhatIsOwed()
    {
        if (!SuccessfullyDownloaded || Outbox.Instance.Unpaid is not { Count: > 0 } owed) return;
        foreach (var work in owed.Take(MostPaid)) Pay(work); // the rest when these are stored, or at the next sign-in
        Save();
    }

    public RewardsDataSerializable GetRewardsDataAsSerializableClass() => new()
    {
        BoosterBits = BoosterBits, XP = XP, BananasLoaded = BananasLoaded, TimeForRewards = EarnedRewardsVisit,
        JungleHabitatTutorialFinished = JungleHabitatTutorialFinished,
        RewardsTutorialFinished = RewardSystemTutorialFinished, TeacherAssigned = BitsAssignedFromTeacher,
        NibbitCoasterData = NibbitCoasterSaveData,
        PaidActivities = _paid.Count > 0 ? [.. _paid] : null,
        BoughtItems = Bought.Count + BeingPaid.Count > 0 ? [.. Bought, .. BeingPaid] : null,
    };

    public void SaveChanges()
    {
        if (SuccessfullyDownloaded) Save();
        else if (SessionData.Instance.SessionActive && !_isReading) NetworkRequestManager.Instance!.HandleRequest(ReadAgain());
    }

    /// <summary>
    /// Writes the whole record, with what the teacher has granted meanwhile, whatever becomes of the scene. Only for one that was
    /// downloaded.
    /// </summary>
    /// <param name="answered">Is told whether the record has been stored.</param>
    public Routine Save(Action<bool>? answered = null) => NetworkRequestManager.Instance!.HandleRequest(MergeAndWrite(answered));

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

    /// <summary>Callers see to it that the student can afford it.</summary>
    public void RemoveBoosterBits(int bitsToRemove, BoosterBitsOperation boosterBitsOperation) =>
        Change(boosterBitsOperation, () => BoosterBits -= bitsToRemove);

    public void OverwriteBoosterBitsAndXP(int boosterBits, int xp, BoosterBitsOperation boosterBitsOperation) =>
        Change(boosterBitsOperation, () =>
    {
        (BoosterBits, XP) = (boosterBits, xp);
        SaveChanges();
    });

    public void ArrivedAtRewards()
    {
        EarnedRewardsVisit = false;
        SaveChanges();
    }

    public void Clear()
    {
        OverwriteBoosterBitsAndXP(0, 0, BoosterBitsOperation.AdminOverride);
        BananasLoaded = 0;
        JungleHabitatTutorialFinished = false;
        NibbitCoasterSaveData = null;
    }

    /// <summary>The student has left, with or without signing out: nothing stays for the next one.</summary>
    public void Forget()
    {
        SendWaiting();
        UpdateSerializedData(null, downloaded: false);
    }

    public void Debug()
    {
        Log.Info("\n================= STUDENT DATA DUMP ==================\n");
        Log.Info($"BoosterBits: {BoosterBits} - XP: {XP} - Level: {Level}");
        Log.Info($"Bananas Loaded in Bananapult: {BananasLoaded}");
        Log.Info($"Tutorial is finished?: {JungleHabitatTutorialFinished}");
        Log.Info($"\n{new string('=', 54)}\n");
    }

    /// <summary>Hands out the teacher's grants, to be paid: each comes once, even if the store goes on to hold it.</summary>
    public TeacherAssignedBoosterBits[] TakeTeacherBits()
    {
        var grants = BitsAssignedFromTeacher ?? [];
        _awarded.AddRange(grants);
        BitsAssignedFromTeacher = null;
        return grants;
    }

    /// <summary>Asks what the teacher has granted meanwhile. Without an answer, all stays as it is.</summary>
    public IEnumerator<Wait> UpdateTeacherBits()
    {
        if (!SessionData.Instance.SessionActive) yield break;
        var signIn = SignIn.Number;
        var request = CloudCommunication.GetStudentDataValue<RewardsDataSerializable>(nameof(StudentDataKey.StudentData));
        yield return request;
        if (signIn == SignIn.Number && request is { Success: true, Result: { } stored })
            BitsAssignedFromTeacher = RemoveCollectedTeacherBits(stored.TeacherAssigned, _awarded);
    }

    /// <summary>Of equal grants, each that was paid takes away one.</summary>
    public static TeacherAssignedBoosterBits[]? RemoveCollectedTeacherBits(TeacherAssignedBoosterBits[]? loadedFromData,
        IEnumerable<TeacherAssignedBoosterBits> previouslyLoaded)
    {
        var kept = new List<TeacherAssignedBoosterBits>(loadedFromData ?? []);
        foreach (var grant in previouslyLoaded) kept.Remove(grant);
        return kept.Count > 0 ? [.. kept] : null;
    }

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

    /// <summary>The record couldn't be read at sign-in. What was earned since then is added to it.</summary>
    IEnumerator<Wait> ReadAgain()
    {
        _isReading = true;
        var signIn = SignIn.Number;
        var request = CloudCommunication.GetStudentDataValue<RewardsDataSerializable>(nameof(StudentDataKey.StudentData));
        yield return request;
        _isReading = false;
        if (!request.Success || signIn != SignIn.Number) yield break;
        UpdateSerializedData(request.Result, downloaded: true);
        PayWhatIsOwed();
    }

    IEnumerator<Wait> MergeAndWrite(Action<bool>? answered)
    {
        var signIn = SignIn.Number;
        _mustSave = true;
        for (var steps = UpdateTeacherBits(); steps.MoveNext();) yield return steps.Current;
        if (signIn != SignIn.Number) yield break; // written when the student signed out
        for (var steps = Write(answered); steps.MoveNext();) yield return steps.Current;
    }

    IEnumerator<Wait> Write(Action<bool>? answered)
    {
        var signIn = SignIn.Number;
        var settled = new HashSet<object>(_awarded, ReferenceEqualityComparer.Instance);
        var paid = _paid.ToDictionary(entry => entry.Id, entry => entry.Amount);
        var request = CloudCommunication.SetStudentDataValue(nameof(StudentDataKey.StudentData), GetRewardsDataAsSerializableClass());
        _mustSave = false;
        yield return request;
        if (request.Success) Outbox.Instance.MarkPaid(paid);
        if (signIn == SignIn.Number)
        {
            if (request.Success) _awarded.RemoveAll(settled.Contains);
            else _mustSave = true;
        }
        Callbacks.Run(answered, request.Success);
    }

    void OnLogout(object? sender, EventArgs args) => SendWaiting();

    /// <summary>What still waits for the teacher's grants, or could not be stored, goes out while the student's token is there.</summary>
    void SendWaiting()
    {
        if (BeingPaid.Count > 0)
        {
            RefundOldBoosterBits(BeingPaid.Sum(item => item.Price), BoosterBitsOperation.GeneralOperation);
            BeingPaid.Clear();
            _mustSave = true;
        }
        if (_mustSave && SuccessfullyDownloaded) NetworkRequestManager.Instance!.HandleRequest(Write(null));
        _mustSave = false;
    }
}
