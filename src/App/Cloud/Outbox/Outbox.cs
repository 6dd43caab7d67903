using System.Text;
using System.Text.Json;
using Manager;
using NV.Cloud.DTO;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Cloud;

/// <summary>
/// Everything that students leave behind, until the cloud has it: reports, progress, recordings, texts, records of answers, and changes to
/// their records. Each <see cref="Parcel"/> is on the disk from the moment when it is added; the room for it was taken before. It is sent
/// under a sign-in of its own student: the one in which it was made, or the next. The other files of this class deal with activities and
/// with the students' records.
/// </summary>
public partial class Outbox
{
    const float StoreAgainTime = 5, SendAgainTime = 30; // seconds

    static readonly Dictionary<string, Type> _kinds = new()
    {
        [".changes"] = typeof(Parcel), [".activity"] = typeof(CompletedWork), [".answers"] = typeof(TrackedAnswers),
        [".text"] = typeof(WrittenWork), [".recording"] = typeof(SpokenWork), [".time"] = typeof(SessionTime),
        [".support"] = typeof(SupportReport),
    };

    readonly string _folder = Path.Combine(Run.Current.Options.DataFolder, "outbox");

    /// <summary>Spare files for texts: enough for a school day without a connection. Almost all texts are shorter than one file.</summary>
    readonly ReservedFiles _files;

    /// <summary>Spare files for recordings. Almost all are shorter than a minute and a half.</summary>
    readonly ReservedFiles _sounds;

    /// <summary>The parcels of all students, the oldest first.</summary>
    readonly List<Parcel> _waiting = [];

    /// <summary>What is on its way, by the sign-in that sends it.</summary>
    readonly HashSet<(Parcel Parcel, int SignIn)> _onTheirWay = [];

    readonly HashSet<(string Line, int SignIn)> _lines = [];

    /// <summary>
    /// The number of the last parcel: usually its time, but always higher than the numbers before, even if the clock was set back.
    /// </summary>
    long _last;

    /// <summary>How often everything was asked to be sent again.</summary>
    int _sendings;

    /// <summary>Whether the disk can't be written at the moment; it is tried again.</summary>
    bool _isStoringAgain;

    bool _isTellingSupport;

    public Outbox()
    {
        _files = new(_folder, count: 32, length: 64 * 1024);
        _sounds = new(Path.Combine(_folder, "sound"), count: 4, length: 2 * 1024 * 1024);
        GlobalEventManager.WhenPresent(hub => hub.OnInput += (_, _) =>
        {
            if (_gap is { IsOver: false, HasSlept: false }) KnowProgress();
        });
        try
        {
            if (!Directory.Exists(_folder)) return;
            foreach (var file in Directory.GetFiles(_folder).Order(StringComparer.Ordinal)) Read(file);
            ForgetLostSounds();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"What students have left can't be read: {exception.Message}");
        }
    }

    public static Outbox Instance => Singleton<Outbox>.Instance;

    /// <summary>Whether the present student has nothing here.</summary>
    public bool IsEmpty => !_waiting.Exists(static parcel => parcel.StudentId == Student);

    static string Student => SessionData.Instance.StudentId;
    static string Product => ProductSetting.Instance.LegacyProduct.ToString();

    /// <summary>
    /// Adds a parcel, which from now on can't get lost. Without a student it isn't added, since nobody would ever send it.
    /// </summary>
    public void Add(Parcel parcel)
    {
        if (Student == "" && parcel is not SupportReport) return;
        if (parcel is SessionTime { Session: var session })
            foreach (var earlier in _waiting.OfType<SessionTime>().Where(time => time.Session == session).ToList()) Forget(earlier);
        Begin(parcel);
        Store(parcel);
        if (parcel.Changes.Count > 0) SendChanges();
        if (parcel is SupportReport) TellSupport();
        else if (parcel is HandedIn { Line: var line }) Host(SendInTurn(line));
    }

    /// <summary>Sends what support has still to get, whoever is signed in.</summary>
    public void TellSupport()
    {
        if (!_isTellingSupport) Host(SendToSupport());
    }

    /// <summary>Takes the room for recordings, as soon as it is known that there will be some.</summary>
    public void ReserveSound() => Try(_sounds.Reserve);

    /// <summary>Sends what the present student still has here. Nothing waits for it.</summary>
    /// <param name="withReports">False if somebody wants the next activity as the answer to a report.</param>
    /// <param name="isLeaving">
    /// Sends all at once, while the student's token is still valid. Otherwise other requests may be sent in between.
    /// </param>
    public void SendAll(bool withReports = true, bool isLeaving = false)
    {
        if (TokenData.Instance.access_token == "") return;
        Try(_files.Reserve);
        _sendings++;
        if (withReports) SendReports();
        SendChanges();
        var left = _waiting.OfType<HandedIn>().Where(static parcel => parcel.StudentId == Student).ToList();
        if (isLeaving) left.ForEach(parcel => Host(Send(parcel)));
        else
            foreach (var line in left.Select(static parcel => parcel.Line).Distinct()) Host(SendInTurn(line));
    }

    /// <summary>The sound of a recording, from the disk if it is there. Null if it can't be had.</summary>
    internal byte[]? SoundOf(SpokenWork recording)
    {
        if (recording.Sound is { } kept) return kept;
        var file = new FileInfo(SoundFile(recording));
        byte[]? sound = null;
        if (!file.Exists || file.Length < recording.Length) PutAside(recording, "Its sound isn't whole.");
        else Try(() => sound = File.ReadAllBytes(file.FullName)[..recording.Length]);
        return sound;
    }

    /// <summary>
    /// Writes a parcel to the disk. If that fails, the parcel stays in memory: it is sent from there, or written as soon as that works.
    /// </summary>
    internal void Store(Parcel parcel)
    {
        parcel.IsStored = Try(() =>
        {
            if (parcel is SpokenWork { Sound: { } sound } recording)
            {
                _sounds.Write(SoundFile(recording), sound, survivesPowerCut: true);
                recording.Sound = null;
            }
            _files.Write(parcel.File, Encoding.UTF8.GetBytes(JsonRecord.Write(parcel)),
                survivesPowerCut: parcel is not (CompletedWork { Report: "" } or SessionTime));
            _answered.UnionWith(parcel.Made);
        });
        if (!parcel.IsStored && !_isStoringAgain) Host(StoreAgain());
    }

    internal void PutAside(Parcel parcel, string reason)
    {
        _waiting.Remove(parcel);
        Try(() => PutAside(parcel.File, reason));
    }

    /// <summary>Puts a file aside that can't be read, so that a person can look at it.</summary>
    static void PutAside(string file, string reason)
    {
        Log.Error($"'{Path.GetFileName(file)}', which a student has left, is damaged and put aside: {reason}");
        if (File.Exists(file)) File.Move(file, file + ".damaged", overwrite: true);
    }

    static void Host(IEnumerator<Wait> routine) => NetworkRequestManager.Instance?.HandleRequest(routine);

    /// <summary>The name of the file gives its place in the order, and says what it is.</summary>
    void Begin(Parcel parcel)
    {
        (parcel.StudentId, parcel.Product) = (parcel is SupportReport ? "" : Student, Product);
        parcel.File = NextFile(parcel);
        _waiting.Add(parcel);
    }

    /// <summary>Lets a parcel come after all others, also after a restart.</summary>
    void MoveToEnd(Parcel parcel)
    {
        _waiting.Remove(parcel);
        _waiting.Add(parcel);
        var file = NextFile(parcel);
        Try(() =>
        {
            if (File.Exists(parcel.File)) File.Move(parcel.File, file);
            parcel.File = file;
        });
    }

    string NextFile(Parcel parcel)
    {
        _last = Math.Max(_last + 1, Clock.Wall.GetUtcNow().Ticks);
        return Path.Combine(_folder, $"{_last:D19}-{parcel.CallId}{_kinds.First(kind => kind.Value == parcel.GetType()).Key}");
    }

    void Read(string file)
    {
        if (!_kinds.TryGetValue(Path.GetExtension(file), out var kind)) return;
        try
        {
            var (record, apply) = JsonRecord.Parse(File.ReadAllText(file), kind);
            apply();
            var parcel = (Parcel)record;
            if (parcel.IsDamaged || (parcel.StudentId == "") != (parcel is SupportReport) || !file.Contains(parcel.CallId)
                || parcel.Changes.Exists(static change => change.Key == "")) throw new JsonException("It isn't whole.");
            parcel.File = file;
            if (long.TryParse(Path.GetFileName(file).Split('-')[0], out var number)) _last = Math.Max(_last, number);
            _waiting.Add(parcel);
        }
        catch (JsonException exception)
        {
            Try(() => PutAside(file, exception.Message));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) // it may be readable next time
        {
            Log.Error($"'{Path.GetFileName(file)}', which a student has left, can't be read: {exception.Message}");
        }
    }

    IEnumerator<Wait> SendInTurn(string line)
    {
        var signIn = SignIn.Number;
        if (!_lines.Add((line, signIn))) yield break; // the routine that is sending this line also sends what was added meanwhile
        try
        {
            var (tried, sendings, pause) = (new HashSet<Parcel>(), _sendings, SendAgainTime);
            double? again = null; // when what has failed is tried next
            while (signIn == SignIn.Number && Waiting().Any())
            {
                if (Waiting().FirstOrDefault(tried.Add) is { } next) // also what is new, whatever else waits
                    yield return NetworkRequestManager.Instance!.HandleRequest(Send(next));
                else if (Clock.RealNow < (again ??= Clock.RealNow + pause) && sendings == _sendings) yield return Wait.Frame;
                else
                {
                    tried.Clear();
                    (sendings, again) = (_sendings, null);
                    pause *= 2; // the service may never take some of it
                }
            }
        }
        finally { _lines.Remove((line, signIn)); }

        IEnumerable<HandedIn> Waiting() =>
            _waiting.OfType<HandedIn>().Where(parcel => parcel.Line == line && parcel.StudentId == Student);
    }

    IEnumerator<Wait> SendToSupport()
    {
        _isTellingSupport = true;
        while (_waiting.OfType<SupportReport>().ToList() is { Count: > 0 } reports)
        {
            foreach (var report in reports) yield return NetworkRequestManager.Instance!.HandleRequest(Send(report));
            if (reports.Exists(static report => !report.HasArrived)) yield return Wait.RealSeconds(SendAgainTime);
        }
        _isTellingSupport = false;
    }

    IEnumerator<Wait> Send(HandedIn parcel)
    {
        if (_onTheirWay.Any(other => other.Parcel == parcel && !SignIn.HasReturned(parcel.StudentId, other.SignIn))) yield break;
        var way = (parcel, SignIn.Number);
        _onTheirWay.Add(way);
        try
        {
            foreach (var wait in parcel.Send(this)) yield return wait;
            if (parcel.HasArrived) Settle(parcel);
        }
        finally { _onTheirWay.Remove(way); }
    }

    /// <summary>Stores a parcel of which something has arrived, or forgets it if that was all.</summary>
    void Settle(Parcel parcel)
    {
        if (!parcel.HasArrived || parcel.Changes.Count > 0) Store(parcel);
        else Forget(parcel);
    }

    void Forget(Parcel parcel)
    {
        _waiting.Remove(parcel);
        Try(() =>
        {
            _files.Delete(parcel.File);
            _answered.UnionWith(parcel.Made);
            if (parcel is SpokenWork recording) _sounds.Delete(SoundFile(recording));
        });
    }

    /// <summary>
    /// Deletes recordings of which no note says whose they are, because the program ended before it could write that: they could never be
    /// sent. Notes that can't be read now, or were put aside, still count.
    /// </summary>
    void ForgetLostSounds()
    {
        var sounds = new DirectoryInfo(Path.Combine(_folder, "sound"));
        if (!sounds.Exists) return;
        string[] notes = [.. Directory.GetFiles(_folder).Select(static file => Path.GetFileName(file))];
        foreach (var sound in sounds.GetFiles("*.wav"))
        {
            var callId = Path.GetFileNameWithoutExtension(sound.Name);
            var isKnown = Array.Exists(notes, note => note.Contains(callId, StringComparison.Ordinal));
            if (!isKnown && sound.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-1)) sound.Delete();
        }
    }

    string SoundFile(SpokenWork recording) => Path.Combine(_folder, "sound", recording.CallId + ".wav");

    IEnumerator<Wait> StoreAgain()
    {
        _isStoringAgain = true;
        while (_waiting.Exists(parcel => !parcel.IsStored))
        {
            yield return Wait.RealSeconds(StoreAgainTime);
            foreach (var parcel in _waiting.FindAll(parcel => !parcel.IsStored)) Store(parcel);
        }
        _isStoringAgain = false;
    }

    static bool Try(Action change)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"What students leave can't be kept on the disk: {exception.Message}");
            return false;
        }
    }
}
